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

// The colours become easier as the player fails. After the end of each list, its last weight is used.
TEST(ColorDraw, FollowsTheDifficulty) {
    // This design has 5 weights for the start, and 11 for later elements.
    const auto level = readPackaged(121).design;
    const auto weights = [&](std::optional<int> difficulty) {
        const auto draw = colorDrawOf(*level, difficulty);
        return std::pair(draw.initWeight, draw.dropWeight);
    };
    EXPECT_EQ(weights(0), std::pair(4.0, 4.0));
    EXPECT_EQ(weights(7), std::pair(3.7, 3.5));
    EXPECT_EQ(weights(99), std::pair(3.7, 3.0));
    EXPECT_EQ(weights(std::nullopt), std::pair(4.0, 4.0));
    // This design has no difficulty record.
    EXPECT_EQ(colorDrawOf(*readPackaged(119).design, 9).dropWeight, 4);
}
