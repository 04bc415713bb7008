// An engine without a window and a game on it, stepped by hand.
#pragma once

#include "app/game.h"
#include "engine/engine.h"
#include "tests/engine/temporaryFolder.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

class GameTest : public testing::Test {
protected:
    explicit GameTest(SystemKind system = SystemKind::OTHER)
        : machine({.system = system,
                   .clock = std::make_unique<ManualClock>(),
                   .writableFolder = playerFolder.path}) {
        machine.log.setSink([this](std::string_view line) { logLines.emplace_back(line); });
    }

    void frames(int count) {
        for (int i = 0; i < count; ++i)
            machine.advance(1.0 / 60);
    }
    void seconds(double time) { frames(static_cast<int>(time * 60 + 0.5)); }

    std::vector<std::string> notes; // before the game, which may write some while it ends
    std::vector<std::string> logLines;
    TemporaryFolder playerFolder;
    Engine machine;
    Game quorvella;
};
