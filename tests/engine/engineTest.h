// An engine without a window, with a scene on its stage. The clock only moves in frames.
#pragma once

#include "engine/engine.h"

#include "tests/engine/temporaryFolder.h"
#include "tests/engine/waitUntil.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

class EngineTest : public testing::Test {
protected:
    EngineTest() { machine.stage.replace(scene); }

    // Runs whole frames of 1/60 second.
    void frames(int count) {
        for (int i = 0; i < count; ++i)
            machine.advance(1.0 / 60);
    }
    void seconds(double time) { frames(static_cast<int>(time * 60 + 0.5)); }
    void framesUntil(const std::function<bool()>& isDone) {
        EXPECT_TRUE(waitUntil(isDone, [this] { frames(1); }));
    }

    // Returns a callback that records this text, for tests of the order in which things happen.
    std::function<void()> note(std::string text) {
        return [this, text] { notes.push_back(text); };
    }

    TemporaryFolder playerFolder;
    Engine machine{{.clock = std::make_unique<ManualClock>(), .writableFolder = playerFolder.path}};
    std::shared_ptr<Scene> scene = std::make_shared<Scene>();
    std::vector<std::string> notes;
};
