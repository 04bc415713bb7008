/*
 * Feeds JSON texts to readLevelDesign and checks what comes back: a design, or a list of faults
 * that name a place and a reason. Most cases start from one small correct level that readWith
 * patches, so a case shows only what differs. The first test follows values from the text into the
 * design. The later ones go from faults on a line of the text, through levels whose parts don't
 * fit together, to broken JSON and values of the wrong kind. A null design and a non-empty list of
 * faults belong together.
 */
#include "app/game/levels/levelReader.h"

#include <nlohmann/json.hpp>

using namespace testing;

namespace {

// Many expected faults rest on this level's numbers: 3 rows, 4 columns, three colours, a hole at
// 2:3 and supply along the whole top row. Cells are written row:column, counted from 1, and blanks
// in a board row don't count. The goal of 4 SNOW has no snow on the board, and the reader accepts
// that.
const auto SOUND_LEVEL = nlohmann::json::parse(R"({
    "id": 7, "size": [3, 4], "steps": 20, "stars": [1, 2, 3],
    "goals": [{"type": "SNOW", "num": 4}],
    "colors": ["RED", "GREEN", "BLUE"],
    "supply": [{"cells": "1:1-4"}],
    "board": [". . . .", ". . # .", ". . . ."]
})");

// The correct level with some keys replaced. Null removes a key.
LevelReading readWith(const std::string& changes) {
    // A copy, because merge_patch works in place and the next case needs the level unchanged.
    auto level = SOUND_LEVEL;
    // Tables are merged key by key, but a list is replaced as a whole. So a change of "goals" or
    // "board" has to give the full list, while a "legend" is simply added.
    level.merge_patch(nlohmann::json::parse(changes));
    // dump() without an indent writes a single line. That's why the faults that name a line say
    // 7.json:1 in the tests that use this function.
    return readLevelDesign(level.dump(), "7.json");
}

} // namespace

// Uses the optional keys as well. The patch gives no "size", so its board must still have the 3
// rows and 4 columns of SOUND_LEVEL.
TEST(LevelReader, ReadsEveryKey) {
    const auto [design, faults] = readWith(R"j({
        "goals": [{"type": "JEWEL", "color": "RED", "num": 9}, {"type": "FENG_CHE", "hp": 4, "num": 1}],
        "difficulty": {"expectedFailures": 3, "sequence": ["BLUE", "RED", "GREEN", "PINK"],
                       "init": "3x2 2.5", "drop": "4"},
        "supply": [{"cells": "3:4; 1:1-2", "forced": [{"type": "JEWEL", "color": "PINK"}],
                    "options": [{"type": "PIG", "min": 3, "max": 2, "weight": 0}]}],
        "gather": "3:1,3-4", "gates": ["2:1 > 1:4"],
        "legend": {"h": [{"type": "HEDGEHOG", "drop": {"type": "BALL", "hp": 2}}],
                   "e": [{"type": "ICE", "hp": 3}, {"type": "EMPTY"}]},
        "board": ["h...", ". e # _", "  .  ...  "],
        "belts": [{"path": "1:1 > 1:3 > 1:4 > 2:4", "headMove": "DOWN", "tailMove": "LEFT"},
                  {"path": "3:3 > 3:4"}],
        "ropes": [{"at": "2:2", "heading": "PORTRAIT"}],
        "bears": {"list": [{"at": "1:1", "number": 1, "heading": "LANDSCAPE"},
                           {"at": "1:2", "number": 2, "hp": 2}],
                  "groups": [[1, 2], [2]]},
        "vines": {"start": [{"root": "4:3", "length": 1}],
                  "afterRound": {"15": [{"root": "3:1", "length": 2}]}},
        "stream": {"entries": ["1:3", "1:1"], "exit": "3:4", "next": 9, "rewardSteps": 10,
                   "special": {"limitSteps": 7, "rewardSteps": 5}},
        "gifts": [{"type": "ADD_STEPS", "weight": 2, "num": 5}],
        "specialGifts": {"rich": [{"type": "GHOST_BOMB", "weight": 1}]},
        "bossBlackList": "1:1-2", "forcedBombs": {"2": {"at": "2:2"}},
        "eggWeights": [{"cells": "1-2:1", "weight": 0}]
    })j");
    // Has to stop the test here: with a fault the design is null, and the checks below go through
    // its pointer.
    ASSERT_THAT(faults, IsEmpty());

    // What a goal leaves out gets a neutral value: hp 0 for the jewels, the colour NONE for
    // FENG_CHE.
    EXPECT_THAT(design->goals, ElementsAre(GoalSpec{GoalType::JEWEL, 9, ElementColor::RED, 0},
                                           GoalSpec{GoalType::FENG_CHE, 1, ElementColor::NONE, 4}));
    // "3x2 2.5" is short for 3 3 2.5: the number after the x says how often the weight is
    // repeated.
    EXPECT_THAT(design->difficulty->initWeights, ElementsAre(3, 3, 2.5));

    ASSERT_THAT(design->supply, SizeIs(3)); // row by row, whatever the order in the file
    EXPECT_EQ(design->supply[2].pos, (GridPos{3, 4}));
    // PINK is not among the level's three colours, yet a forced jewel may have it.
    EXPECT_EQ(design->supply[2].forced.at(0).color, ElementColor::PINK);
    // The file gives min 3 and max 2. The reader keeps such a pair as it stands, and a weight of 0
    // too.
    EXPECT_EQ(design->supply[2].options.at(0).max, 2);
    // After the colon come columns of the same row: "3:1,3-4" is column 1 and then columns 3 to 4
    // of row 3.
    EXPECT_THAT(design->gather, ElementsAre(GridPos{3, 1}, GridPos{3, 3}, GridPos{3, 4}));
    EXPECT_EQ(design->gates.at(0).to, (GridPos{1, 4}));

    // The letter h stands at 1:1. What the hedgehog drops is an element of its own, with its own
    // hp.
    EXPECT_EQ(design->cell({1, 1}).elements.at(0).drop->hp, 2);
    // Row 2 is ". e # _", so 2:2 takes the list under e. ICE comes through as an element, and
    // EMPTY in the same list shows up as the flag startsEmpty.
    EXPECT_EQ(design->cell({2, 2}).elements.at(0).type, ElementType::ICE);
    EXPECT_TRUE(design->cell({2, 2}).startsEmpty);
    // The signs # and _ need no legend: # gives AIR, and _ gives a cell that starts empty.
    EXPECT_EQ(design->cell({2, 3}).elements.at(0).type, ElementType::AIR);
    EXPECT_TRUE(design->cell({2, 4}).startsEmpty);

    // A path names only its corners. From 1:1 > 1:3 the reader fills in 1:2, and a corner where
    // two stretches meet appears once.
    EXPECT_THAT(design->belts.at(0).cells,
                ElementsAre(GridPos{1, 1}, GridPos{1, 2}, GridPos{1, 3}, GridPos{1, 4}, GridPos{2, 4}));
    EXPECT_EQ(design->belts[0].tailMove, Direction::LEFT);
    // This belt gives no moves, which is allowed because its ends 3:3 and 3:4 touch and so close a
    // ring. An open belt has to name both.
    EXPECT_FALSE(design->belts.at(1).headMove);
    EXPECT_EQ(design->ropes.at(0).heading, DoorHeading::PORTRAIT);
    // The file's groups hold positions in the list of bears, counted from 1, but the design holds
    // the bears themselves. Group [2] therefore begins with the second bear, the one with hp 2.
    EXPECT_EQ(design->bearGroups.at(0).size(), 2u);
    EXPECT_EQ(design->bearGroups.at(1).at(0).hp, 2);
    // The second bear names no heading, so it gets PORTRAIT.
    EXPECT_EQ(design->bearGroups[1][0].heading, DoorHeading::PORTRAIT);
    // A root may lie in the row just below the board: row 4 here, where the board has 3.
    EXPECT_EQ(design->vines.at(0).root, (GridPos{4, 3}));
    // JSON keys are strings, so the round "15" must have become the number 15.
    EXPECT_EQ(design->newVines.at(15).at(0).length, 2);
    // Unlike the supply, the entries keep the order of the file: 1:3 stays before 1:1.
    EXPECT_THAT(design->stream->entries, ElementsAre(GridPos{1, 3}, GridPos{1, 1}));
    EXPECT_EQ(design->stream->special->limitSteps, 7);
    EXPECT_EQ(design->gifts.at(0).num, 5);
    EXPECT_EQ(design->specialGifts.at("rich").at(0).type, GiftType::GHOST_BOMB);
    EXPECT_THAT(design->bossBlackList, SizeIs(2));
    EXPECT_EQ(design->forcedBombs.at(2).pos, (GridPos{2, 2}));
    // The forced bomb of round 2 gives only its place, and a bomb without a type becomes a
    // COLUMN_BOMB.
    EXPECT_EQ(design->forcedBombs.at(2).type, ElementType::COLUMN_BOMB);
    // "1-2:1" is a range of rows, and each cell gets an entry of its own. Index 1 is thus 2:1, and
    // weight 0 is a legal value.
    EXPECT_EQ(design->eggWeights.at(1).weight, 0);
}

TEST(LevelReader, NamesThePlaceAndTheReasonOfEachFault) {
    // A case should hold a single mistake, even when it's bound to upset other parts. With "size"
    // [10, 4] the board no longer has the right number of rows, but only the size may be reported.
    // A huge range such as 3:1-999999999 gives one fault that names its far end, not one for each
    // cell outside.
    const struct {
        std::string changes;
        std::string fault; // without the file's name at its beginning
    } cases[] = {
        {R"({"step": 3})", "\"step\" means nothing here"},
        {R"({"steps": 0})", "\"steps\" should be a whole number from 1 to 999"},
        {R"({"steps": 1e3})", "\"steps\" should be a whole number from 1 to 999"},
        {R"({"steps": null})", "\"steps\" is missing"},
        {R"({"stars": [1, 2]})", "\"stars\" should list three scores"},
        {R"({"goals": []})", "\"goals\" should list one to four goals"},
        {R"({"goals": [{"type": "JEWEL", "num": 3}]})", "a goal of jewels needs their color"},
        {R"({"size": [10, 4]})", "\"size\" should be [rows, columns], each from 1 to 9"},
        {R"({"colors": ["RED", "RED"]})",
         "\"colors\" should list the colours from RED to PINK that are in play, each once"},
        {R"({"board": ["....", "....", "..x."]})", "'x' is not in the legend"},
        {R"({"board": ["....", "...", "...."]})", "row 2 has 3 cells, not 4"},
        {R"({"board": ["....", "...."]})", "\"board\" has 2 rows, not 3"},
        {R"({"legend": {"s": [{"type": "SNOWY", "state": 1}]}})", "\"SNOWY\" is not known here"},
        {R"({"legend": {"s": [{"type": "SNOW", "state": 1}]}})",
         "\"state\" means nothing here; known are: color, hp, type"},
        {R"({"legend": {"s": [{"type": "ICE", "hp": 4}]}})", "\"hp\" should be a whole number from 1 to 3"},
        {R"({"legend": {"#": []}})", "\"#\" should be one letter, digit or sign other than . _ #"},
        {R"({"gather": "3:1-5"})", "gather: cell 3:5 lies outside the board of 3 rows and 4 columns"},
        {R"({"gather": "3:1-999999999"})",
         "gather: cell 3:999999999 lies outside the board of 3 rows and 4 columns"},
        {R"({"gather": "3:2,1-2"})", "gather: cell 3:2 is named twice"},
        {R"({"gather": "3 1"})", "gather: \"3 1\" has \"1\" where ':' belongs"},
        {R"({"supply": [{"cells": "1:1-2"}, {"cells": "1:2"}]})", "\"supply\" cell 1:2 is named twice"},
        {R"({"belts": [{"path": "1:1 > 2:2"}]})", "path: the way from 1:1 to 2:2 is no straight line"},
        {R"({"forcedBombs": {"0": {"type": "ROW_BOMB", "at": "1:1"}}})",
         "\"0\" should be the number of a round, from 1"},
        {R"({"bears": {"list": [], "groups": [[1]]}})",
         "a group lists positions in the list of bears, from 1"},
    };
    for (const auto& [changes, fault] : cases) {
        const auto level = readWith(changes);
        // ElementsAre with one matcher demands exactly one fault, so a follow-up complaint fails
        // the case. StartsWith leaves room for more words after the reason.
        EXPECT_THAT(level.faults, ElementsAre(StartsWith("7.json:1: " + fault))) << changes;
        EXPECT_EQ(level.design, nullptr) << changes;
    }
}

// Each part of these designs is correct, but the level would crash, hang or never end.
TEST(LevelReader, RefusesWhatWouldBreakTheLevel) {
    // Puts the letter p at 1:1, for the case's legend to explain. The text ends with a comma
    // because more keys follow; the outer braces are added in the loop below.
    const std::string firstCell = R"("board": ["p...", "....", "...."], )";
    // Puts p at 3:4, the bottom right corner, where anything larger than one cell reaches over the
    // edge.
    const std::string lastCell = R"("board": ["....", "....", "...p"], )";
    // Stops just before the value of "drop". The case supplies that value and also the brace that
    // closes the difficulty table.
    const std::string weights = R"("difficulty": {"expectedFailures": 0, "init": "3", "drop": )";
    // The gate cases look for rings without supply. With "3:1 > 1:2" and "3:2 > 1:1", what leaves
    // column 1 enters column 2 and the other way round, so the same elements would fall for ever.
    // A supply point elsewhere on the board helps only if its elements can get into the ring.
    const struct {
        std::string changes;
        std::string fault;
    } cases[] = {
        {firstCell + R"("legend": {"p": [{"type": "BOX"}]})", "board 1:1: BOX needs a list of gifts"},
        {firstCell + R"("legend": {"p": [{"type": "PIRATE_BOX", "weightsID": "rich"}]},
                        "specialGifts": {"poor": [{"type": "NONE", "weight": 1}]})",
         "board 1:1: PIRATE_BOX needs a list of gifts"},
        {R"("supply": [{"cells": "1:1", "options": [{"type": "BOX", "min": 0, "max": 1, "weight": 1}]}])",
         "supply 1:1: BOX needs a list of gifts"},
        {firstCell + R"("colors": ["RED"], "legend": {"p": [{"type": "JEWEL", "random": true}]})",
         "board 1:1: a jewel that changes its colour needs two colours, at every difficulty"},
        {firstCell + weights + R"("2 1"}, "legend": {"p": [{"type": "JEWEL", "random": true}]})",
         "board 1:1: a jewel that changes its colour needs two colours, at every difficulty"},
        {weights + R"("3 3.5"})",
         "difficulty, drop: every weight must lie between 1 and the 3 colours of the sequence"},
        {weights + R"("nan"})",
         "difficulty, drop: every weight must lie between 1 and the 3 colours of the sequence"},
        {lastCell + R"("legend": {"p": [{"type": "BOSS", "cast": {"type": "SNOW"}}]})",
         "board 3:4: BOSS reaches over the edge of the board"},
        {lastCell + R"("legend": {"p": [{"type": "DOOR"}]})",
         "board 3:4: DOOR reaches over the edge of the board"},
        {R"("bears": {"list": [{"at": "2:1", "number": 2, "heading": "PORTRAIT"}], "groups": [[1]]})",
         "board 2:1: BEAR reaches over the edge of the board"},
        {R"("vines": {"start": [{"root": "3:1", "length": 4}]})",
         "vines 3:1: the vine reaches over the edge of the board"},
        {R"("belts": [{"path": "1:1 > 1:2"}, {"path": "3:2 > 1:2", "headMove": "UP", "tailMove": "UP"}])",
         "belts 2: crosses belt 1 at 1:2"},
        {R"("stream": {"entries": ["2:3"], "exit": "3:1"})",
         "stream, entries: the water can't enter by the hole at 2:3"},
        {R"("supply": [{"cells": "1:1", "forced": [{"type": "ICE"}]}])",
         "supply 1:1: ICE doesn't fill the cell that supplies it"},
        {firstCell +
             R"("legend": {"p": [{"type": "HEDGEHOG", "drop": {"type": "BOSS", "cast": {"type": "SNOW"}}}]})",
         "board 1:1: BOSS can only stand on the board at the start"},
        {firstCell + R"("legend": {"p": [{"type": "VINE"}]})",
         "board 1:1: VINE is no element that a cell can hold"},
        {R"("supply": [{"cells": "1:2-4"}], "gates": ["3:1 > 1:1"])",
         "gates: what falls from 3:1 to 1:1 comes round again for ever: the ring needs a supply point"},
        {R"("supply": [], "gates": ["3:1 > 1:2", "3:2 > 1:1"])",
         "gates: what falls from 3:1 to 1:2 comes round again for ever: the ring needs a supply point"},
        // Below the hole, elements slide in from the left before any come from the right.
        {R"("supply": [{"cells": "1:4"}], "gates": ["3:3 > 1:2"])",
         "gates: what falls from 3:3 to 1:2 comes round again for ever: the ring needs a supply point"},
        // The snow holds up what would fill the ring.
        {R"("supply": [{"cells": "1:1"}], "gates": ["3:1 > 2:2"], "legend": {"s": [{"type": "SNOW"}]},
             "board": [".###", "s.##", ".###"])",
         "gates: what falls from 3:1 to 2:2 comes round again for ever: the ring needs a supply point"},
        {R"("gates": ["2:1 > 3:3", "2:2 > 3:3"])", "gates 2: shares an end with gate 1"},
        {R"("belts": [{"path": "2:1 > 2:4", "headMove": "RIGHT", "tailMove": "RIGHT"}])",
         "belts 1: runs over the hole at 2:3"},
        {R"("belts": [{"path": "1:1 > 1:3"}])",
         "belts 1: is no ring: 1:3 doesn't touch 1:1; an open belt names its headMove and tailMove"},
        {R"("forcedBombs": {"1": {"type": "SNOW", "at": "1:1"}})", "forcedBombs 1: SNOW is no bomb"},
    };
    // These faults concern the level as a whole, so they name no line: "7.json: " instead of
    // "7.json:1: ". The text is compared to its last letter here, and again exactly one fault may
    // come.
    for (const auto& [changes, fault] : cases)
        EXPECT_THAT(readWith("{" + changes + "}").faults, ElementsAre("7.json: " + fault)) << changes;
}

// A ring of gates comes to rest if it contains a supply point, or if nothing gets past the hole in it.
TEST(LevelReader, AllowsRingsThatSettle) {
    // The supply of SOUND_LEVEL includes 1:1, which lies in this ring and fills it up.
    EXPECT_THAT(readWith(R"({"gates": ["3:1 > 1:1"]})").faults, IsEmpty());
    // Here the hole at 2:3 parts 1:3 from 3:3, so nothing that enters at the top reaches the gate
    // again. The empty supply shows that the hole alone is enough.
    EXPECT_THAT(
        readWith(R"({"supply": [], "gates": ["3:3 > 1:3"], "board": ["##.#", "####", "##.#"]})").faults,
        IsEmpty());
}

// Calls the reader directly, because readWith would parse and rewrite the text first. That would
// lose the line breaks and the second "a", and throw on text that isn't JSON.
TEST(LevelReader, SurvivesTextsThatAreNoDesign) {
    const struct {
        std::string text;
        std::string fault;
    } cases[] = {
        {"", "7.json:1: not JSON at column"},
        {"{\"id\": 7,\n \"steps\" 3}", "7.json:2: not JSON at column 10"},
        {"{\"id\": \"\xff\"}", "7.json:1: not JSON at column"},
        {"[]", "7.json:1: this should be a table"},
        {R"({"legend": {"a": [], "a": []}})", "7.json:1: \"a\" is given twice"},
        {R"({"steps": 1e999})", "7.json:1: number overflow"},
        {std::string(100'000, '['), "7.json:1: nested too deeply"},
        {R"({"\nx.json: steps": 1})", "7.json:1: \" x.json: steps\" means nothing here"},
    };
    for (const auto& [text, fault] : cases) {
        const auto level = readLevelDesign(text, "7.json");
        EXPECT_EQ(level.design, nullptr);
        // Contains, not ElementsAre: several of these texts also lack required keys, so other
        // faults may stand beside the expected one. The shortened text keeps 100,000 brackets out
        // of the output.
        EXPECT_THAT(level.faults, Contains(StartsWith(fault))) << text.substr(0, 60);
    }
}

// With any single value wrong, the file must be refused or read, but nothing worse may happen.
TEST(LevelReader, SurvivesAnyValueInAnyPlace) {
    const auto full = nlohmann::json::parse(R"j({
        "id": 7, "size": [3, 4], "steps": 20, "stars": [1, 2, 3], "goals": [{"type": "SNOW", "num": 4}],
        "colors": ["RED", "GREEN", "BLUE"], "difficulty": {"expectedFailures": 3, "init": "3", "drop": "2"},
        "supply": [{"cells": "1:1-4", "options": [{"type": "PIG", "min": 1, "max": 2, "weight": 30}]}],
        "gates": ["2:1 > 1:4"], "legend": {"b": [{"type": "BOX", "weightsID": "rich"}]},
        "board": [". b . .", ". . # .", ". . . ."], "belts": [{"path": "3:3 > 3:4"}],
        "bears": {"list": [{"at": "1:1", "number": 1, "heading": "LANDSCAPE"}], "groups": [[1]]},
        "vines": {"start": [{"root": "4:3", "length": 1}], "afterRound": {"15": []}},
        "stream": {"entries": ["1:3"], "exit": "3:4"},
        "specialGifts": {"rich": [{"type": "NONE", "weight": 1}]}
    })j");
    // If this level had a fault of its own, every reading below would be refused for it, and the
    // loop would prove nothing.
    ASSERT_THAT(readLevelDesign(full.dump(), "7.json").faults, IsEmpty());
    // A value of each JSON kind, with some that are hard on a reader: a number too large for 64
    // bits, a fraction where a whole number belongs, and lists with nothing in them.
    const auto strange =
        nlohmann::json::parse(R"([null, true, -1, 99999999999999999999, 0.5, "", ":", [], {}, [[]]])");
    // flatten() gives one entry for each innermost value, keyed by its path, such as /goals/0/num.
    // Only these are replaced, not whole tables or filled lists.
    const auto places = full.flatten();
    for (const auto& [place, value] : places.items()) {
        for (const auto& replacement : strange) {
            // Starts afresh each time, so that just one value is wrong.
            auto level = full;
            // Sets the value even if it's null; merge_patch would remove the key instead.
            level[nlohmann::json::json_pointer(place)] = replacement;
            const auto reading = readLevelDesign(level.dump(), "7.json");
            // Some replacements may be legal where they land, so the test doesn't say which are
            // refused. It only demands that a design is missing exactly when there are faults.
            EXPECT_EQ(reading.design == nullptr, !reading.faults.empty()) << place << " " << replacement;
        }
    }
}
