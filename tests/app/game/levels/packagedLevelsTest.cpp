// Boards are drawn by hand, and one wrong letter can make a goal out of reach. So each level's pieces are
// also counted here, as its designer counted them.
#include "app/game/levels/boardCount.h"
#include "app/game/levels/levelReader.h"

#include <filesystem>
#include <fstream>
#include <sstream>

using namespace testing;

namespace {

const std::filesystem::path LEVELS = "assets/res/levels";

LevelReading readPackaged(int id) {
    const auto name = std::to_string(id) + ".json";
    std::ifstream file(LEVELS / name);
    std::ostringstream text;
    text << file.rdbuf();
    return readLevelDesign(text.str(), name);
}

// "SNOW/2 10 AIR 3"
std::map<std::string, int> elementCounts(const std::string& text) {
    std::map<std::string, int> counts;
    std::istringstream words(text);
    for (std::string element; words >> element;)
        words >> counts[element];
    return counts;
}

struct PackagedLevel {
    int id;
    int randomJewels;
    int emptyCells;
    std::string elements;
};

const PackagedLevel PACKAGED_LEVELS[] = {
    {100, 20, 0, "SNOW 24 ICE 24 AIR 9 JEWEL/RED 16 JEWEL/PINK 12"},
    {101, 54, 0, "ICE 54 AIR 27"},
    {102, 7, 19, "AIR 34 SNOW 9 SNOW/2 10 JEWEL/GREEN 2"},
    {104, 40, 0, "AIR 16 SNOW/2 15 SNOW 8 SURROUND_BOMB/RED 2"},
    {105, 31, 0, "BALL/2 31 AIR 13 JEWEL/BLUE 2 JEWEL/GREEN 2 JEWEL/PINK 2"},
    {108, 27, 0, "PEAPOD 4 SNOW/2 35 AIR 6"},
    {109, 32, 0, "PEAPOD 3 SNOW 18 SNOW/2 18 AIR 10"},
    {110, 26, 0, "PEAPOD 1 SNOW/2 42 AIR 12"},
    {111, 44, 6, "PEAPOD 1 SNOW/2 28 SNOW 2"},
    {112, 28, 0, "AIR 35 SNOW 9 SNOW/2 7 PEAPOD 2"},
    {113, 20, 12, "AIR 31 SNOW 4 SNOW/2 12 PEAPOD 2"},
    {115, 27, 0, "AIR 27 SNOW 18 JEWEL/BLUE 3 JEWEL/PURPLE 3 PEAPOD 3"},
    {116, 14, 40, "AIR 9 SNOW/2 16 JEWEL/PINK 2"},
    {117, 50, 0, "AIR 17 ICE 64 SNOW 14"},
    {119, 58, 0, "AIR 15 ICE/2 58 ICE 8 SNOW/2 8"},
    {120, 33, 0, "AIR 15 ICE 33 SNOW 33"},
    {121, 24, 0, "AIR 24 POISON 30 PEAPOD 3"},
    {122, 34, 0, "BALL 24 SNOW/2 23"},
    {124, 25, 0, "AIR 11 BALL 19 BALL/2 6 SNOW/2 20"},
    {125, 27, 7, "AIR 10 SNOW 7 SNOW/2 9 ICE/2 32 POISON 21"},
    {126, 24, 0, "POISON 27 SNOW/2 10 AIR 20"},
    {127, 15, 0, "SNOW 41 JEWEL/RED 16 ZHA_LAN 8 AIR 9"},
    {128, 45, 0, "AIR 16 ZHA_LAN 13 SNOW 6 SNOW/2 12 JEWEL/GREEN 2"},
    {130, 22, 0,
     "SNOW/2 18 SNOW 2 BALL/2 16 AIR 16 ROW_BOMB/BLUE 1 ROW_BOMB/GREEN 1 COLUMN_BOMB/RED 2 "
     "COLUMN_BOMB/PURPLE 1 ZHA_LAN 2 JEWEL/RED 1 JEWEL/PURPLE 1"},
    {131, 52, 0, "SNOW/2 12 SNOW/3 4 ZHA_LAN 12 BALL 4 POISON 5 AIR 4"},
    {132, 31, 0, "PEAPOD 1 ZHA_LAN 4 SNOW/2 9 AIR 40"},
    {133, 30, 0, "POISON 15 SNOW/2 12 AIR 24"},
    {135, 15, 31, "PIG 3 ZHA_LAN 6 AIR 32"},
    {136, 36, 0, "PIG 4 JEWEL/GREEN 4 JEWEL/BLUE 4 SURROUND_BOMB/GREEN 2 SURROUND_BOMB/BLUE 2 AIR 29"},
    {143, 10, 0, "BALL 12 JEWEL 27 SNOW/2 7 ZHA_LAN 12 AIR 25"},
    {144, 14, 0,
     "FENG_CHE/3 1 ZHA_LAN 8 JEWEL/PURPLE 2 JEWEL/RED 2 JEWEL/GREEN 2 JEWEL/BLUE 2 ROW_BOMB/PURPLE 1 "
     "ROW_BOMB/RED 1 ROW_BOMB/BLUE 1 ROW_BOMB/GREEN 1 SNOW 18 AIR 36"},
    {146, 26, 0, "AIR 31 BALL 24"},
    {149, 31, 0, "ICE 63 AIR 18 SNOW/2 14 BALL 18"},
    {150, 14, 0, "AIR 16 BALL 12 JEWEL/PURPLE 6 PIG 5 ZHA_LAN 1 SNOW 11 SNOW/2 17"},
    {151, 35, 7, "BOSS/30 1 POISON 18 SNOW/2 9 SNOW 2 AIR 6"},
    {152, 5, 33, "BOSS/15 1 SNOW/2 27 AIR 12"},
    {154, 40, 0, "DOOR 12 POISON 17"},
    {156, 36, 0, "DOOR 10 BALL 16 AIR 9"},
    {157, 0, 0, "LOTUS 67 AIR 12 ROW_BOMB/BLUE 1 COLUMN_BOMB/BLUE 1"},
    {158, 17, 0, "AIR 28 LOTUS 20 ZHA_LAN 8 SNOW 16"},
    {160, 38, 0, "DOOR 5 BALL 21 AIR 12"},
    {161, 53, 0, "DOOR 6 SNOW/2 16"},
    {163, 8, 0, "LOTUS 35 AIR 18 SNOW/2 11 PEAPOD 3 JEWEL/BLUE 3 JEWEL/RED 3"},
    {164, 15, 0, "AIR 36 SNOW/2 16 BALL 8 HEDGEHOG 6"},
    {165, 8, 0, "BALL 34 BALL/2 16 AIR 14 PIG 7 SNOW/2 2"},
    {166, 28, 0, "PIG 20 LOTUS 16 POISON 8 FENG_CHE/4 5 AIR 4"},
    {167, 17, 0, "ICE 53 SNOW 23 SNOW/2 13 AIR 28"},
    {169, 42, 0, "ICE 51 SNOW/2 14 HEDGEHOG 9 AIR 16"},
    {173, 13, 11, "AIR 31 SNOW/2 15 SNOW 4 HEDGEHOG 7"},
    {175, 47, 0, "PIG 22 AIR 12"},
    {176, 51, 0, "AIR 14 BALL/2 9 HEDGEHOG 7"},
    {187, 40, 3, "COLOR_SNOW 16 COLOR_SNOW/GREEN 2 DOOR 7 AIR 4 JEWEL/GREEN 2"},
    {194, 36, 0, "LOTUS 23 SNOW/2 22"},
};

} // namespace

TEST(PackagedLevels, AreSoundAndFoundByTheirId) {
    int files = 0;
    for (const auto& entry : std::filesystem::directory_iterator(LEVELS)) {
        const int id = std::stoi(entry.path().stem());
        const auto [design, faults] = readPackaged(id);
        EXPECT_THAT(faults, IsEmpty());
        EXPECT_TRUE(design && design->id == id) << entry.path();
        ++files;
    }
    EXPECT_GT(files, 0);
}

TEST(PackagedLevels, HoldWhatTheirDesignerCounted) {
    for (const auto& level : PACKAGED_LEVELS) {
        const auto design = readPackaged(level.id).design;
        ASSERT_TRUE(design) << "level " << level.id;
        const auto count = countBoard(*design);
        EXPECT_EQ(count.elements, elementCounts(level.elements)) << "level " << level.id;
        EXPECT_EQ(count.randomJewels, level.randomJewels) << "level " << level.id;
        EXPECT_EQ(count.emptyCells, level.emptyCells) << "level " << level.id;
    }
}

// The colour draw eases off as the player fails, and stays at the end of each list.
TEST(ColorDraw, FollowsTheDifficulty) {
    const auto level = readPackaged(121).design; // 5 weights at the start, 11 later
    const auto weights = [&](std::optional<int> difficulty) {
        const auto draw = colorDrawOf(*level, difficulty);
        return std::pair(draw.initWeight, draw.dropWeight);
    };
    EXPECT_EQ(weights(0), std::pair(4.0, 4.0));
    EXPECT_EQ(weights(7), std::pair(3.7, 3.5));
    EXPECT_EQ(weights(99), std::pair(3.7, 3.0));
    EXPECT_EQ(weights(std::nullopt), std::pair(4.0, 4.0));
    EXPECT_EQ(colorDrawOf(*readPackaged(119).design, 9).dropWeight, 4); // no record
}
