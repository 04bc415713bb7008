
#include "app/boot/assetUpdate.h"
#include "app/models/models.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <set>

// A misspelt key or item in a table doesn't stop the game. Only the log tells of it.
TEST_F(GameTest, TheTablesReadAtTheStartHaveNoFaults) {
    models().initFromDisk(""); // the shop reads its table for a player
    bootloader().rereadAssets();
    EXPECT_THAT(logLines, testing::Not(testing::Contains(testing::HasSubstr(".json:"))));
}

// The game counts on these rows. `makeUpdate` refuses a table with a fault.
TEST_F(GameTest, ATableTellsWhichRowsItLacks) {
    const struct {
        const char* file;
        const char* content;
        const char* fault;
    } cases[] = {
        {"itemLock.json", R"([{"codename": "jia3Bu"}, {"codename": "chongPai"}])", "should hold 3 items"},
        {"dailyRoutineConfig.json", "{}", "\"eveningStrength\" is missing"},
        {"cityAniNameConfig.json", "[{}]", "should hold 12 cities"},
        {"cityAniNameConfig.json", "[{}]", "\"buildings\" should hold 5"},
        {"cityConfig.json", R"({"cities": []})", "\"cities\" should hold 12"},
    };
    for (const auto& [file, content, fault] : cases) {
        logLines.clear();
        setTable(file, content);
        EXPECT_THAT(logLines,
                    testing::Contains(testing::AllOf(testing::HasSubstr(file), testing::HasSubstr(fault))));
    }
}

// Whatever a service reads when the game starts would otherwise stay as it was before an update.
TEST(DataTable, AllThatIsReadAtTheStartIsReadAgainAfterAnUpdate) {
    const TemporaryFolder folder;
    std::set<std::string> told; // the damaged files that the log has named
    Engine machine({.clock = std::make_unique<ManualClock>(), .writableFolder = folder / "player"});
    const Files::Path own = machine.files.assets / "res", damaged = folder / "damaged";
    std::vector<std::string> names;
    for (const char* const kind : {"config", "language", "sound"}) {
        create_directories(damaged / kind);
        for (const std::string& name : machine.files.list(own / kind))
            if (name.ends_with(".json")) {
                std::ofstream(damaged / kind / name) << "{";
                names.push_back(name);
            }
    }
    machine.files.searchFirst(damaged);
    machine.log.setSink([&](std::string_view line) {
        for (const std::string& name : names)
            if (line.find(name) != line.npos)
                told.insert(name);
    });
    const Game quorvella;
    const std::set<std::string> atTheStart = std::exchange(told, {});
    EXPECT_GT(atTheStart.size(), 20u);
    changeToNewAssets();
    EXPECT_EQ(told, atTheStart);
}
