// Boards are drawn by hand, and one wrong letter can make a goal out of reach. So each level's pieces are
// also counted here, as its designer counted them.
#include "app/game/levels/boardCount.h"
#include "app/game/levels/levelReader.h"

#include <filesystem>
#include <fstream>
#include <sstream>

using namespace testing;

namespace {

// Relative to the working directory, so the tests have to be started in the folder that contains
// assets.
const std::filesystem::path LEVELS = "assets/res/levels";

// Doesn't check whether the file could be opened. A missing file leaves the text empty, which the
// reader reports as not being JSON, with a null design.
LevelReading readPackaged(int id) {
    // The same name opens the file and stands at the beginning of its faults, so a fault tells
    // which level it belongs to.
    const auto name = std::to_string(id) + ".json";
    std::ifstream file(LEVELS / name);
    std::ostringstream text;
    text << file.rdbuf();
    return readLevelDesign(text.str(), name);
}

// "SNOW/2 10 AIR 3"
std::map<std::string, int> elementCounts(const std::string& text) {
    // A map, so the order in which a row of the table names its elements doesn't matter.
    std::map<std::string, int> counts;
    std::istringstream words(text);
    // Takes a name and then its number: the text above gives SNOW/2 → 10 and AIR → 3. A name
    // without a number gets 0 and ends the loop, and a name given twice keeps its last number.
    for (std::string element; words >> element;)
        words >> counts[element];
    return counts;
}

// What one level should contain. The counts needn't add up to the number of cells, since elements
// can share one: level 271 has 81 random jewels and 81 ICE/2, and a board has at most 9 x 9 = 81
// cells.
struct PackagedLevel {
    int id;
    // Counted apart from the elements. Level 143 has 10 of these and also 27 under the plain name
    // JEWEL.
    int randomJewels;
    int emptyCells;
    // In the notation of elementCounts. A slash adds a number or a colour to the name, and SNOW
    // and SNOW/2 are separate entries. The names must match the keys of countBoard letter for
    // letter.
    std::string elements;
};

// Whoever changes the board of one of these levels has to change its row too. A level file without
// a row is still read by AreSoundAndFoundByTheirId, but nobody compares its pieces.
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
    {221, 34, 0, "AIR 26 SLIME 9 SNOW 8 SNOW/2 11 JEWEL/RED 2"},
    {222, 44, 0, "AIR 8 SLIME 12 SNOW 16 SNOW/2 13"},
    {231, 39, 0, "BOSS/16 2 SLIME 9 AIR 7 SNOW 22 SNOW/2 5"},
    {234, 44, 0, "JEWEL/BLUE 3 JEWEL/RED 2 JEWEL/YELLOW 2 JEWEL/GREEN 2 SNOW/2 20 SLIME 16 AIR 8"},
    {241, 75, 0, "AIR 4 ICE 77 SNOW/2 2"},
    {246, 80, 0, "AIR 1 ICE 70"},
    {251, 51, 0, "AIR 13 BALL 9 ZHA_LAN 9 BOSS/20 2"},
    {258, 42, 0, "AIR 10 SNOW 20"},
    {260, 40, 0, "AIR 16 BALL 18 BALL/2 4 SATCHEL_CHARGE 3"},
    {264, 32, 0, "AIR 12 SNOW/2 12 SNOW/3 8 EGG 8"},
    {267, 36, 0, "AIR 18 EGG 12 SNOW/2 6"},
    {268, 19, 24, "AIR 6 SNOW/3 16 SNOW/2 11 EGG 5"},
    {269, 24, 0, "AIR 20 SNOW/2 29 EGG 8"},
    {271, 81, 0, "ICE/2 81"},
    {278, 42, 0, "SNOW/2 20 PEAPOD 2"},
    {279, 72, 0, "AIR 9 ICE 60 ICE/2 12"},
    {285, 28, 0, "AIR 4 SNOW/2 32 ROCK_DOOR 8"},
    {289, 37, 0, "AIR 14 SNOW/2 27 SATCHEL_CHARGE 3 ZHA_LAN 4"},
    {529, 63, 0, "SNOW/2 18"},
    {572, 62, 0, "AIR 6 SNOW 8 SNOW/2 5"},
    {614, 60, 0, "PEAPOD 4 FENG_CHE/4 17"},
    {693, 62, 0, "PEAPOD 4 EGG 15"},
    {1501, 22, 0, "AIR 20 BALL 12 BALL/2 24 BUTTERFLY 3"},
    {1502, 27, 0, "AIR 30 ICE 51 SNOW/2 24"},
    {1504, 22, 0, "AIR 9 BALL 34 SNOW/2 16"},
    {1505, 39, 0, "AIR 15 SNOW/2 25 BALL/2 2"},
    {1506, 24, 0, "BALL 25 SNOW 32"},
    {1507, 51, 0, "AIR 15 ICE 66 SNOW/2 15"},
    {1509, 20, 0, "AIR 4 BALL 36 LOTUS 16 SATCHEL_CHARGE 5"},
    {1510, 32, 11, "AIR 14 ICE 61 SNOW/2 18 SATCHEL_CHARGE 6"},
    {1511, 29, 0, "AIR 12 EGG 17 SNOW/2 16 JEWEL/PURPLE 3 JEWEL/BLUE 2 JEWEL/PINK 2"},
    {1512, 30, 0, "AIR 12 SNOW 36 BUTTERFLY 3"},
    {1513, 58, 0, "AIR 14 ICE/2 46 SATCHEL_CHARGE 9"},
    {1514, 28, 0, "AIR 12 BUTTERFLY 10 SNOW/2 31 ICE/2 19"},
    {1516, 23, 0, "AIR 17 SNOW 23 SNOW/2 12 BUTTERFLY 6"},
    {1517, 60, 0, "ICE 68 SATCHEL_CHARGE 13 JEWEL/YELLOW 4 JEWEL/BLUE 3 JEWEL/PURPLE 1"},
    {1518, 20, 22, "BOSS/18 4 COLOR_SNOW/RED 11 SNOW/2 6 SATCHEL_CHARGE 4 JEWEL/RED 2"},
    {1519, 61, 0, "AIR 16 ICE/2 37 ICE 4 EGG 4"},
    {1520, 10, 0, "AIR 16 PEAPOD 3 FIRECRACKER 24 SNOW 4 SNOW/2 20 EGG 4"},
    {1521, 18, 32, "AIR 14 ICE 53 EGG 3 JEWEL/RED 14 ZHA_LAN 14"},
    {1522, 16, 0, "AIR 8 BALL/2 32 SNOW/3 8 SNOW/2 12 SATCHEL_CHARGE 5"},
    {1523, 0, 0, "FIRECRACKER 45 LOTUS 29 AIR 4 JEWEL/BLUE 3"},
    {1524, 11, 0, "FIRECRACKER 32 LOTUS 30 AIR 5 JEWEL/BLUE 2 JEWEL/YELLOW 1"},
    {1525, 34, 0, "SNOW 25 FIRECRACKER 8 AIR 14"},
    {1526, 21, 21, "SNOW 7 SNOW/2 15 FIRECRACKER 17 ICE 21"},
    {1527, 32, 0, "BALL/2 24 SNOW/2 14 EGG 4 AIR 7"},
    {1530, 34, 0, "AIR 11 BALL 34 ICE/2 68 SATCHEL_CHARGE 2"},
    {1531, 26, 21, "AIR 10 JEWEL/BLUE 2 SNOW 5 SNOW/2 17 ICE 38 ICE/2 15"},
    {1533, 52, 0, "AIR 12 BOSS/12 2 BOSS/14 2 SATCHEL_CHARGE 1"},
    {1535, 32, 9, "AIR 26 HEDGEHOG 8 BALL/2 5 ROCK_DOOR 8 SATCHEL_CHARGE 1"},
    {1536, 60, 0, "AIR 15 EGG 4 ICE/2 62 ROCK_DOOR 4"},
    {1537, 64, 0, "AIR 9 ICE 4 ICE/2 68 ROCK_DOOR 12"},
    {1541, 25, 0, "AIR 13 BALL 29 BALL/2 14 ROCK_DOOR 8"},
    {1543, 29, 9, "AIR 26 PEAPOD 3 SNOW/2 14"},
    {1545, 14, 14, "AIR 10 ICE 71 LOTUS 29 SNOW/2 14"},
    {2116, 43, 0, "AIR 4 SNOW/2 32 ROCK_DOOR 14"},
    {3113, 45, 0, "AIR 23 FENG_CHE/3 9 KEY 2 LOCK 2"},
    {3115, 41, 0, "AIR 12 DOOR 6 SNOW/2 8 KEY 4 LOCK 4 ZHA_LAN 1"},
    {3122, 18, 18, "AIR 32 SNOW/2 13"},
    {3126, 24, 0, "AIR 8 DOOR 5 BOX 5 SNOW 28 SNOW/2 6"},
    {3520, 51, 0, "LOTUS 17 AIR 13"},
    {5000, 58, 0, "AIR 23"},
    {5001, 32, 0, "BOSS/12 8"},
    {5002, 42, 0,
     "SNOW 28 BOX/GREEN 1 BOX/PURPLE 1 JEWEL/RED 1 JEWEL/BLUE 4 JEWEL/GREEN 1 JEWEL/PURPLE 2 ROW_BOMB/RED 1"},
    {5007, 28, 0, "AIR 2 SNOW/2 34 BALL 10 SURROUND_BOMB/BLUE 1 ROW_BOMB/BLUE 1 JEWEL/GREEN 5"},
};

} // namespace

// Goes through the folder rather than the table, so a new level file is checked without being
// listed anywhere.
TEST(PackagedLevels, AreSoundAndFoundByTheirId) {
    int files = 0;
    for (const auto& entry : std::filesystem::directory_iterator(LEVELS)) {
        // Each name in the folder has to begin with a number, because stoi throws on anything else
        // and that ends the test.
        const int id = std::stoi(entry.path().stem());
        // Opens the level by its number, not by the entry's path, as this also shows that the
        // number leads to the file. A file named 007.json would be looked for as 7.json.
        const auto [design, faults] = readPackaged(id);
        // Expects rather than asserts, so one bad file doesn't hide the faults of those after it.
        EXPECT_THAT(faults, IsEmpty());
        // The id inside the file must agree with its name. The design is tested first because it's
        // null when the file has faults.
        EXPECT_TRUE(design && design->id == id) << entry.path();
        ++files;
    }
    // Without this, an empty folder would pass, as the loop would check nothing.
    EXPECT_GT(files, 0);
}

// Reads each level of the table again and compares three separate counts, so a failure shows
// whether elements, random jewels or empty cells differ.
TEST(PackagedLevels, HoldWhatTheirDesignerCounted) {
    for (const auto& level : PACKAGED_LEVELS) {
        const auto design = readPackaged(level.id).design;
        // The next step needs the design, so a level that can't be read ends the test here, and
        // the rows after it aren't compared.
        ASSERT_TRUE(design) << "level " << level.id;
        const auto count = countBoard(*design);
        // Compares the maps as a whole. An element on the board that the row doesn't name fails
        // just like a wrong number, which is how a mistyped letter comes to light.
        EXPECT_EQ(count.elements, elementCounts(level.elements)) << "level " << level.id;
        EXPECT_EQ(count.randomJewels, level.randomJewels) << "level " << level.id;
        EXPECT_EQ(count.emptyCells, level.emptyCells) << "level " << level.id;
    }
}

// The colour draw eases off as the player fails, and stays at the end of each list.
TEST(ColorDraw, FollowsTheDifficulty) {
    // The numbers below come from this level's own lists, so a change to its difficulty record has
    // to be followed here.
    const auto level = readPackaged(121).design; // 5 weights at the start, 11 later
    // Returns the weight for the start first, then the one for later elements. The difficulty is
    // optional, as a draw can also be asked for without one.
    const auto weights = [&](std::optional<int> difficulty) {
        const auto draw = colorDrawOf(*level, difficulty);
        return std::pair(draw.initWeight, draw.dropWeight);
    };
    EXPECT_EQ(weights(0), std::pair(4.0, 4.0));
    // The two lists run out separately. Difficulty 7 is past the 5 weights for the start, so their
    // last one, 3.7, stays, while the 11 later weights still reach 7 and give 3.5.
    EXPECT_EQ(weights(7), std::pair(3.7, 3.5));
    // Now both lists have run out: 3.7 as before, and 3.0 as the last of the later weights.
    EXPECT_EQ(weights(99), std::pair(3.7, 3.0));
    // Without a difficulty, this level draws just as it does at difficulty 0.
    EXPECT_EQ(weights(std::nullopt), std::pair(4.0, 4.0));
    // Where the design has no such record, even difficulty 9 must give a usable weight, here 4.
    EXPECT_EQ(colorDrawOf(*readPackaged(119).design, 9).dropWeight, 4); // no record
}
