// An engine without a window, and a game on it. The test runs each frame.
#pragma once

#include "app/boot/bootloader.h"
#include "app/game.h"
#include "engine/engine.h"
#include "engine/files/files.h"
#include "tests/engine/notedAudio.h"
#include "tests/engine/temporaryFolder.h"

#include <gtest/gtest.h>

#include <fstream>
#include <string>
#include <vector>

class GameTest : public testing::Test {
protected:
    GameTest() : GameTest(Engine::Settings()) {}
    explicit GameTest(SystemKind system) : GameTest(Engine::Settings{.system = system}) {}
    explicit GameTest(Engine::Settings settings) : machine(forTest(std::move(settings))) {
        machine.log.setSink([this](std::string_view line) { logLines.emplace_back(line); });
    }

    void frames(int count) {
        for (int i = 0; i < count; ++i)
            machine.advance(1.0 / 60);
    }
    void seconds(double time) { frames(static_cast<int>(time * 60 + 0.5)); }

    // Replaces a table of the folder `config`, so that a test of a rule doesn't depend on the game's balance.
    void setTable(const std::string& name, std::string_view content) {
        const auto folder = playerFolder / "tables";
        create_directories(folder / "config");
        std::ofstream(folder / "config" / name) << content;
        machine.files.searchFirst(folder);
        bootloader().rereadAssets();
    }

    ManualClock* clock = nullptr;
    std::vector<std::string> notes; // a member before the game, which may still add notes while it ends
    std::vector<std::string> logLines;
    TemporaryFolder playerFolder;
    Engine machine;
    Game quorvella;

private:
    Engine::Settings forTest(Engine::Settings settings) {
        auto manual = std::make_unique<ManualClock>();
        clock = manual.get();
        settings.clock = std::move(manual);
        settings.writableFolder = playerFolder.path;
        if (!settings.audio) // reading and mixing the real sounds would take longer than most tests
            settings.audio = std::make_unique<NotedAudio>();
        return settings;
    }
};
