#include "tests/app/game/board.h"

#include "app/game/model/bombs.h"

namespace {

using enum ElementType;

int countOf(Board& board, ElementType type) {
    return static_cast<int>(board.model().getElementsByType(type).size());
}

TEST(Bombs, ChainBlastsShowTheirOwnScores) {
    Board board({"B S G", //
                 "R r c", //
                 "G Y S"},
                {{'S', snow(3)}, {'r', rowBomb(RED)}, {'c', columnBomb(BLUE)}});
    board.tap(2, 1);
    std::vector<int> scores;
    for (const ShowScore& score : board.played<ShowScore>())
        scores.push_back(score.score);
    // The group of two and the snow above it; then the row bomb, which hits the column bomb; then the column
    // bomb, which hits a jewel and snow.
    EXPECT_THAT(scores, testing::UnorderedElementsAre(3 * 60 + 240, 50 + 1200, 2 * 50 + 240 + 1200));
    EXPECT_EQ(board.at(3, 3), "SNOW/2");
}

// The elements in a line jump away one by one. Where two lines cross, at the corners of a ring, they jump
// diagonally.
TEST(Bombs, ShakeWhatStandsBesideTheirBlast) {
    struct Case {
        std::vector<std::string> board;
        std::string shaken;
    };
    const Legend legend{
        {'S', snow(3)}, {'r', rowBomb(RED)}, {'c', columnBomb(RED)}, {'s', surroundBomb(RED)}};
    for (const Case& blast : std::vector<Case>{
             {{"BSG", "RrY", "G#B"}, "UP 1; UP 3; DOWN 7; DOWN 9; "},
             {{"BRG", "YcB", "GYS"}, "LEFT 1; LEFT 4; LEFT 7; RIGHT 3; RIGHT 6; "},
             {{"sRB", "BYG", "YBY"}, "RIGHT 3 6; DOWN 7 8; DOWN_RIGHT 9; "},
         }) {
        Board board(blast.board, legend);
        const GridPos bomb = findBombs(getTopJewelsAndBombs(board.model().grids)).front()->getGrid();
        board.tap(bomb.row, bomb.column);
        const IgniteBomb ignition = board.played<IgniteBomb>().at(0);
        std::string shaken;
        for (const ShakenInfo& info : ignition.shakenInfos) {
            shaken += keyOf(info.direction);
            for (const ElementPtr& element : info.elements)
                shaken += " " + std::to_string(element->getId());
            shaken += "; ";
        }
        EXPECT_EQ(shaken, blast.shaken);
    }
}

struct Combination {
    std::vector<std::string> board; // snow with 9 layers in every cell without a bomb
    std::string kind;
    std::vector<std::string> hit; // `x` marks the cells that are hit
};

TEST(Bombs, CombinationsHitTheirArea) {
    const Legend legend{
        {'S', snow(9)}, {'r', rowBomb(RED)}, {'c', columnBomb(BLUE)}, {'s', surroundBomb(GREEN)}};
    const std::vector<Combination> combinations{
        {{"SSSSS", "SSSSS", "SSrcS", "SSSSS", "SSSSS"},
         "ONE_ROW_ONE_COLUMN_BOMB",
         {"..x..", "..x..", "xx..x", "..x..", "..x.."}},
        {{"SSSSS", "SSSSS", "SSrsS", "SSSSS", "SSSSS"},
         "THREE_ROW_BOMB",
         {".....", "xxxxx", "xx..x", "xxxxx", "....."}},
        {{"SSSSS", "SSSSS", "SScsS", "SSSSS", "SSSSS"},
         "THREE_COLUMN_BOMB",
         {".xxx.", ".xxx.", ".x...", ".xxx.", ".xxx."}},
        {{"sSSSS", "sSSSS", "SSSSS", "SSSSS", "SSSSS"},
         "FIVE_MULTIPLE_FIVE_BOMB",
         {".xxx.", ".xxx.", "xxxx.", "xxxx.", "....."}},
        {{"rSSSS", "cSSSS", "sSSSS", "SSSSS", "SSSSS"},
         "THREE_ROW_THREE_COLUMN_BOMB",
         {".xxxx", ".xxxx", ".x...", "xx...", "xx..."}},
    };
    for (const Combination& combination : combinations) {
        Board board(combination.board, legend);
        const ElementList bombs = findBombs(getTopJewelsAndBombs(board.model().grids));
        const GridPos tapped = bombs.front()->getGrid();
        EXPECT_EQ(keyOf(*board.model().testClear(tapped).type), combination.kind);
        board.tap(tapped.row, tapped.column);
        const CombineBombsAndIgnite blast = board.played<CombineBombsAndIgnite>().at(0);
        std::vector<std::string> hit(5, ".....");
        for (const ElementPtr& element : blast.levelTwoClearedElements)
            hit[element->getRow() - 1][element->getColumn() - 1] = 'x';
        EXPECT_EQ(hit, combination.hit) << combination.kind;
        EXPECT_EQ(blast.otherBombs.size(), bombs.size() - 1);
        EXPECT_TRUE(board.played<IgniteBomb>().empty()) << "the bombs go off as one";
    }
}

TEST(Bombs, GhostHopsInChainsThatLeadAway) {
    const auto targetsAt = [](std::initializer_list<GridPos> grids) {
        static RepeatableEnvironment environment;
        GhostTargets targets;
        for (const GridPos grid : grids) {
            targets.push_back({newElement(jewel(RED), {environment, {}})});
            targets.back().element->setGrid(grid);
        }
        return targets;
    };
    const auto hop = [&](GridPos ghost, std::initializer_list<GridPos> grids) {
        std::vector<std::vector<GridPos>> chains;
        for (const GhostTargets& chain : buildGhostHopChains(ghost, targetsAt(grids))) {
            chains.emplace_back();
            for (const GhostTarget& target : chain)
                chains.back().push_back(target.element->getGrid());
        }
        return chains;
    };
    using Chains = std::vector<std::vector<GridPos>>;
    EXPECT_EQ(hop({1, 1}, {{1, 4}, {1, 2}, {1, 3}}), (Chains{{{1, 2}, {1, 3}, {1, 4}}}));
    EXPECT_EQ(hop({5, 5}, {{5, 6}, {5, 4}}), (Chains{{{5, 6}}, {{5, 4}}}));
    EXPECT_EQ(hop({5, 5}, {}), Chains{});
}

// The ghost hits every cell with an element of its colour. The bomb among them has its own blast.
TEST(Bombs, GhostClearsItsColour) {
    Board board({"g B R", //
                 "B G i", //
                 "r Y C"},
                {{'g', ghostBomb(RED)},
                 {'r', rowBomb(RED)},
                 {'i', {ice(), jewel(RED)}},
                 {'C', {jewel(RED), cage()}}});
    EXPECT_EQ(board.model().testClear({1, 1}).type, ClearInfoType::SINGLE_GHOST_BOMB);
    board.tap(1, 1);
    const GhostJumpStart start = board.played<GhostJumpStart>().at(0);
    ASSERT_EQ(start.clearedElements.size(), 4);
    int numExtras = 0;
    for (const GhostTarget& target : start.clearedElements)
        numExtras += target.extra != nullptr;
    EXPECT_EQ(numExtras, 1) << "the ice goes with the jewel on it";
    EXPECT_EQ(board.played<GhostJump>().size() + board.played<GhostJumpEnd>().size(), 4);
    EXPECT_EQ(board.played<IgniteBomb>().size(), 1);
    // 20 for the ghost itself; then four targets, with 300 and 2500 extra for the cage; then the row with the
    // yellow jewel and the freed red one.
    EXPECT_EQ(board.score(), 20 + (4 * 50 + 300 + 2500) + (2 * 50 + 1200));
}

// The new bombs are never on the board, but they count for goals that ask for bombs.
TEST(Bombs, GhostTurnsItsColourIntoTheBombBesideIt) {
    Board board({"g s B B", //
                 "B B B R", //
                 "B R B G"},
                {{'g', ghostBomb(RED)}, {'s', surroundBomb(GREEN)}}, [](LevelDesign& design) {
                    design.goals = {{GoalType::SURROUND_BOMB, 9}};
                });
    board.tap(1, 2);
    const IgniteGhostAndBomb arcs = board.played<IgniteGhostAndBomb>().at(0);
    EXPECT_EQ(arcs.connectedBombs.size(), 1);
    ASSERT_EQ(arcs.clearedElements.size(), 3);
    EXPECT_EQ(arcs.clearedElements[1].convertedBomb->getType(), SURROUND_BOMB);
    EXPECT_EQ(board.played<IgniteBomb>().size(), 3);
    EXPECT_EQ(board.model().stats.goals[0].remainNum(), 6);
}

// Every bomb goes off, the board fills up, and then all of it is cleared.
TEST(Bombs, TwoGhostsClearTheBoard) {
    Board board({"g G S", //
                 "h B Y", //
                 "Y r B"},
                {{'g', ghostBomb(RED)}, {'h', ghostBomb(BLUE)}, {'r', rowBomb(PINK)}, {'S', snow(3)}},
                supplyTopRow);
    board.tap(1, 1);
    EXPECT_EQ(board.played<MoreGhostClearAll>().at(0).clearedElements.size(), 9);
    EXPECT_EQ(board.hp(1, 3), 2);
    // The two ghosts; then the row with two jewels; then all nine elements, of which the snow counts more.
    EXPECT_EQ(board.score(), (2 * 40 + 10000) + (2 * 50 + 1200) + (9 * 50 + 240));
    EXPECT_EQ(countOf(board, GHOST_BOMB), 0);
}

} // namespace
