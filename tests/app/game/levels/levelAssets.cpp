/*
 * Holds the check of the level files against levels whose faults are known. One group changes a
 * single place in a copy of the game's own levels and expects the fault that follows from it; the
 * other writes small levels of its own into a temporary folder. For the counts of the goals, the
 * level is also played, so that the check and the rules of the game have to agree. Faults are
 * compared by their text, so whoever rewords a message has to change it here too.
 */
#include "tests/engine/temporaryFolder.h"
#include "tools/levelAssets/levelAssetsCheck.h"
#include "tools/levelAssets/levelFiles.h"
#include "tools/levelPlayers/randomGame.h"

#include <fstream>
#include <sstream>

using namespace testing;
namespace fs = std::filesystem;

namespace {

// A copy of the game's levels, in which the test makes mistakes.
class LevelAssets : public Test {
protected:
    LevelAssets() {
        // The folder has to exist before the two files are copied into it, while copying the
        // levels makes their folder by itself.
        fs::create_directory(folder / "config");
        fs::copy("assets/res/levels", folder / "levels");
        for (const std::string name : {"config/levelConfig.json", "config/mapConfig.json"})
            fs::copy("assets/res/" + name, folder / name);
    }

    // The faults that are found after this change.
    std::vector<std::string> checkWith(const std::string& name, const std::string& text,
                                       const std::string& replacement) {
        std::ostringstream content;
        content << std::ifstream(folder / name).rdbuf();
        std::string changed = content.str();
        // Replaces only the first place where the text stands. When it stands nowhere, find()
        // gives npos and replace() throws, so a test whose level has been edited meanwhile fails
        // instead of checking an unchanged file.
        changed.replace(changed.find(text), text.size(), replacement);
        // The stream is a temporary, closed at the end of this statement, so the check reads the
        // whole text.
        std::ofstream(folder / name) << changed;
        const auto faults = checkLevelAssets(folder.path);
        // Puts the old text back, so that the next call in the same test starts without this
        // mistake.
        std::ofstream(folder / name) << content.str();
        return faults;
    }

    TemporaryFolder folder;
};

TEST_F(LevelAssets, AreSound) {
    // The tests below rely on this: ElementsAre allows just the one fault they bring in, so a
    // fault in the levels themselves would fail them as well.
    EXPECT_THAT(checkLevelAssets(folder.path), IsEmpty());
}

TEST_F(LevelAssets, NameWhatNoPlayerMayMeet) {
    const std::string list = "config/levelConfig.json";
    // The space in front keeps the text from matching the end of a longer number, such as 11.
    EXPECT_THAT(checkWith(list, " 1, 2, 3,", " 99999, 2, 3,"),
                ElementsAre("levelConfig.json: level 1: design 99999 doesn't exist"));
    EXPECT_THAT(
        checkWith(list, " 1, 2, 3,", " 3113, 2, 3,"),
        ElementsAre("levelConfig.json: level 1: design 3113 is a stream map, whose goals can't be met"));
    EXPECT_THAT(checkWith(list, " 1, 2, 3,", " 1, 2, 1,"),
                ElementsAre("levelConfig.json: level 3: design 1 was level 1 already, and each level has a "
                            "board of its own"));
    // Contains, unlike ElementsAre, lets this exchange cause other faults too.
    EXPECT_THAT(
        checkWith(list, " 1, 2, 3,", " 1, 614, 3,"),
        Contains("levelConfig.json: level 2: design 614 brings FENG_CHE and PEAPOD at once; each should come "
                 "alone first"));
    EXPECT_THAT(
        checkWith(list, " 258, 5000,", " 3, 5000,"),
        ElementsAre("levelConfig.json: level 10000: design 3 was level 3 already, and each level has a board "
                    "of its own"));
    // The list loses an entry, and all behind it move up by one, so only the presence of a fault
    // is asked for, not its words.
    EXPECT_THAT(checkWith(list, " 1, 2, 3,", " 1, 2,"), Not(IsEmpty())); // there are too few levels
    EXPECT_THAT(checkWith("config/mapConfig.json", "\"tail\": 15", "\"tail\": 14"), Not(IsEmpty()));
    EXPECT_THAT(checkWith("levels/11.json", "\"cdkey\": 2", "\"cdkey\": 1"),
                ElementsAre("11.json: the gold leaf 1 lies in 10.json already"));
    // The windmill of 4 blades stays while the fourth colour goes. EndsWith leaves open what the
    // message says before the file's name.
    EXPECT_THAT(checkWith("levels/166.json", "3.7x4 3.5 3.3x3", "3.7x4 3.5 3"),
                ElementsAre(EndsWith(
                    "166.json: goals: a windmill of 4 blades needs as many colours, and only 3 may fall")));
    EXPECT_THAT(checkWith("levels/175.json", "\"num\": 22", "\"num\": 23"),
                ElementsAre(EndsWith("175.json: goals: 23 PIG are asked for, and there are only 22")));
    EXPECT_THAT(checkWith("levels/2.json", "\"color\": \"YELLOW\"", "\"color\": \"RED\""),
                ElementsAre(EndsWith("2.json: goals: no jewel is RED")));
    EXPECT_THAT(
        checkWith("levels/111.json", "\"gather\": \"9:1-9\",", ""),
        ElementsAre(EndsWith("111.json: goals: peapods leave the board at the cells of \"gather\", and "
                             "there are none")));
    EXPECT_THAT(checkWith("levels/2.json", "[8000, 16000,", "[8000, 6000,"),
                ElementsAre(EndsWith("2.json: stars: each needs a higher score than the one before")));
    // Here the number asked for is just one more than the 20 that stand there at first.
    EXPECT_THAT(
        checkWith("levels/22.json", "\"num\": 18", "\"num\": 21"),
        ElementsAre(EndsWith("22.json: goals: whoever clears fast loses, since 21 POISON are asked for, "
                             "and only 20 stand there at first")));
    EXPECT_THAT(checkWith("levels/304.json", "\"ROW_COLUMN_BOMB\", \"num\": 2",
                          "\"JEWEL\", \"color\": \"BLUE\", \"num\": 30"),
                ElementsAre(EndsWith("304.json: goals: one piece can fill two of them, and the display shows "
                                     "only one")));
}

// The check must know how often each piece counts for a goal, so this plays until all of them are gone.
TEST(LevelFile, MayAskForAllThatThePlayerCanClear) {
    const struct {
        // Pasted in behind "type":, so it brings its own quotes and may carry further fields, as
        // the windmills do with "hp".
        std::string goal;
        std::string piece;
        // How often the one piece counts for the goal: ice with 3 hp counts 3 times, but a slime
        // with 3 hp only once. It is 0 where the piece doesn't fit the goal, as with 3 blades for
        // a goal of 4.
        int count;
    } cases[] = {
        {R"("ICE")", R"("ICE", "hp": 3)", 3},
        {R"("SNOW")", R"("SNOW", "hp": 2)", 2},
        {R"("COLOR_SNOW")", R"("COLOR_SNOW", "color": "RED", "hp": 2)", 2},
        {R"("ZHA_LAN")", R"("ZHA_LAN", "hp": 2)", 2},
        {R"("PIG")", R"("PIG", "hp": 2)", 2},
        {R"("HEDGEHOG")", R"("HEDGEHOG", "hp": 2)", 2},
        {R"("LOTUS")", R"("LOTUS", "hp": 2)", 2},
        {R"("DOOR")", R"("DOOR", "hp": 2)", 2},
        {R"("PEAPOD")", R"("PEAPOD", "hp": 2)", 1},
        {R"("BALL")", R"("BALL", "hp": 2)", 1},
        {R"("SLIME")", R"("SLIME", "hp": 3)", 1},
        {R"("BOSS")", R"("BOSS", "hp": 9, "cast": {"type": "SNOW"})", 1},
        {R"("FENG_CHE", "hp": 3)", R"("FENG_CHE", "hp": 3)", 1},
        {R"("FENG_CHE", "hp": 4)", R"("FENG_CHE", "hp": 3)", 0},
        {R"("RANDOM_JEWEL")", R"("JEWEL", "random": true)", 1},
        {R"("BEAR")", R"("SNOW")", 2}, // hides below each of these boards
        {R"("INFINITE")", R"("SNOW")", 0},
    };
    const TemporaryFolder folder;
    const std::string file = folder / "100.json";
    for (const auto& [goal, piece, count] : cases) {
        // The goal asks for 99, more than any of the pieces can give, so the check has to complain
        // and name its count. The stream is closed before the file is read.
        std::ofstream(file) << R"({"id": 100, "steps": 9, "stars": [1, 2, 3], "size": [5, 5],
            "goals": [{"num": 99, "type": )"
                            << goal << R"(}], "colors": ["RED", "GREEN", "BLUE", "PINK"],
            "supply": [{"cells": "1:1-5"}], "gather": "5:1-5",
            "bears": {"list": [{"at": "3:4", "number": 1, "hp": 2}], "groups": [[1]]},
            "legend": {"x": [{"type": )"
                            << piece << R"(}]}, "board": [".....", ".....", ".x...", ".....", "....."]})";
        EXPECT_THAT(checkLevelFile(file), ElementsAre(EndsWith("there are only " + std::to_string(count))))
            << goal;
        RandomGame game(readLevelFile(file).design, 1);
        game.playThrough(300);
        // With ice of 3 hp, 99 - 3 = 96 must remain. A game that stops before all is cleared
        // leaves more, and fails as well.
        EXPECT_EQ(game.model().stats.goals[0].remainNum(), 99 - count) << goal;
    }
}

TEST(LevelFile, MayNotCatchPeapodsForGood) {
    // Cells are written as row:column. In the first case, the # at 3:1 ends the column, so the
    // peapod from 1:1 stops at 2:1, while the exits are at 3:2 and 3:3. In the second, 2:1 is an
    // exit itself, and in the third, the other peapod falls to 3:2, which is enough for a goal of
    // 1.
    const struct {
        const char* what;
        // All are pieces of JSON, pasted in as they stand. The legend only adds a field to the
        // hedgehog h, and more needs a comma at its end, because "legend" follows it.
        std::string board, legend, gather, more;
        std::string traps; // empty when there is none
    } cases[] = {
        {"a column ends above the exits", R"("p..", "...", "#..")", "", "3:2-3", "", "2:1"},
        {"each column has its exit", R"("p..", "...", "#..")", "", "2:1; 3:2-3", "", ""},
        {"another one can be spared", R"("pp.", "...", "#..")", "", "3:2-3", "", ""},
        {"it slides past snow", R"(".p.", "s..", "...")", "", "3:2", "", "3:1"},
        {"the snow comes later", R"("p..", ".h.", "...")", R"("drop": {"type": "SNOW"})", "3:1", "",
         "3:2, 3:3"},
        {"a hedgehog carries it", R"("...", ".h.", "...")", R"("drop": {"type": "PEAPOD"})", "3:1", "",
         "3:2, 3:3"},
        {"a belt brings it to the exit", R"("p..", "...", "...")", "", "3:3",
         R"("belts": [{"path": "3:1 > 3:3", "headMove": "RIGHT", "tailMove": "RIGHT"}],)", ""},
        {"a belt turns round beside the exit", R"("p..", "...", "...")", "", "3:3",
         R"("belts": [{"path": "2:1 > 2:2 > 3:2 > 3:1"}],)", "2:1, 2:2, 3:1, 3:2"},
    };
    const TemporaryFolder folder;
    const std::string file = folder / "100.json";
    // The names go by position, so they must keep the order of the fields above; carried is the
    // field legend.
    for (const auto& [what, board, carried, gather, more, traps] : cases) {
        // The comma before carried is written only when there is something to carry, since JSON
        // allows none before a closing brace.
        std::ofstream(file) << R"({"id": 100, "size": [3, 3], "steps": 9, "stars": [1, 2, 3],
            "goals": [{"type": "PEAPOD", "num": 1}], "colors": ["RED", "GREEN"],
            "supply": [{"cells": "1:1-3"}], "gather": ")"
                            << gather << "\", " << more << R"(
            "legend": {"p": [{"type": "PEAPOD"}], "s": [{"type": "SNOW"}], "h": [{"type": "HEDGEHOG")"
                            << (carried.empty() ? "" : ", ") << carried << R"(}]}, "board": [)" << board
                            << "]}";
        const auto faults = checkLevelFile(file);
        // Without traps, no fault of any kind may be found, so the small level has to be sound in
        // all other respects too.
        if (traps.empty())
            EXPECT_THAT(faults, IsEmpty()) << what;
        else
            EXPECT_THAT(faults, ElementsAre(HasSubstr("can get to " + traps + " and never"))) << what;
    }
}

} // namespace
