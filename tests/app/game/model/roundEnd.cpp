/*
 * Plays moves on small boards and checks what the end of a round does to the model and what it
 * tells the view. Letters in the rows stand for coloured jewels, and a legend explains the others.
 * A tap clears a group, and the drop, a shuffle if one is needed, and the counters of the round
 * follow from it. The commands that reached the player are then read back by type.
 */
#include "tests/app/game/board.h"

#include "app/game/define/commands/boardCommands.h"
#include "app/game/model/roundEnd.h"

namespace {

using enum ElementType;
using Names = std::vector<std::string_view>;

// The cast to a reference throws std::bad_cast if the command is no composite, so a wrong command
// fails the test and isn't taken for an empty list.
Names namesOf(const CommandPtr& composite) {
    Names names;
    for (const CommandPtr& command : dynamic_cast<const CompositeCommand&>(*composite).getCommands())
        names.push_back(command->getTypeName());
    return names;
}

TEST(RoundEnd, TellsTheViewInOrder) {
    Board board({"R R G B"});
    board.model().clear({1, 1});
    const auto pushed = board.player.takePushed();
    // This must stop the test, because the lines below index both commands.
    ASSERT_EQ(pushed.size(), 2);
    EXPECT_EQ(pushed[0]->getTypeName(), "StartClear");
    EXPECT_EQ(namesOf(pushed[1]),
              (Names{"DisableClearHint", "Parallax", "Parallax", "Parallax", "Rearrange", "UpdateDoorColors",
                     "UpdateBlendableBombTips", "UpdateBombTips", "UpdateClearHint", "EndClear"}));
    // Entry 1 is the first of the three Parallax commands above. Its own entry 0 is the Sequence,
    // which holds the tapped group.
    const auto& clears = dynamic_cast<const CompositeCommand&>(*pushed[1]).getCommands()[1];
    EXPECT_EQ(namesOf(clears), (Names{"Sequence", "Parallax", "Parallax"}))
        << "the group, other blasts, the water";
    const auto& group = dynamic_cast<const CompositeCommand&>(*clears).getCommands()[0];
    EXPECT_EQ(namesOf(group), (Names{"Parallax", "WaitCommandsFinish", "BaseCommand", "Parallax"}));
    EXPECT_TRUE(board.player.isIdle());
    EXPECT_EQ(board.model().stats.round, 2);
}

// The view plays the blast while the drop is being computed, but stops at the gate.
TEST(RoundEnd, BlastsEndOnALaterFrame) {
    Board board({"R r c", //
                 "B G B"},
                {{'r', rowBomb(RED)}, {'c', columnBomb(BLUE)}}, supplyTopRow);
    // Rounds count from 1, so 0 can only mean that EndClear hasn't been played yet.
    int ended = 0;
    board.player.players.on<EndClear>([&ended](EndClear& end, BaseCommand& command) {
        ended = end.round;
        command.finish();
    });
    board.model().clear({1, 2});
    EXPECT_EQ(board.at(1, 1), "") << "cleared, not yet filled";
    EXPECT_FALSE(board.player.isIdle());
    EXPECT_EQ(ended, 0);
    board.environment.runFrames();
    EXPECT_EQ(ended, 1);
    EXPECT_NE(board.at(1, 1), "");
    EXPECT_TRUE(board.player.isIdle());
}

TEST(RoundEnd, PraisesStrongMoves) {
    for (const auto& [score, rank] :
         std::vector<std::pair<int, int>>{{1500, 0}, {1501, 1}, {2400, 1}, {2401, 2}, {3501, 3}, {5001, 4}}) {
        Board board({"R R G B"});
        // A pair brings 80 points. For 1501 the score is set to 1421, and the tap ends one point
        // above the last score without praise, which is 1500.
        board.model().stats.roundScore = score - 80;
        board.tap(1, 1);
        const auto praise = board.played<AddSpecialScoreAnimation>();
        EXPECT_EQ(praise.empty() ? 0 : praise[0].rank, rank) << score;
        EXPECT_EQ(board.score(), score);
    }
}

TEST(RoundEnd, ShufflesADeadBoard) {
    Board board({"K K G B G S"}, {{'S', snow(9)}});
    board.tap(1, 1);
    // Without the pair, G B G is left, where no two equal jewels touch. The three jewels are
    // listed as moves, and the snow keeps its cell.
    EXPECT_EQ(board.played<Rearrange>().at(0).moveInfos.size(), 3);
    EXPECT_FALSE(board.model().isGameOver());
    EXPECT_EQ(board.at(1, 6), "SNOW/9");
}

// No arrangement of these jewels has a group. The view gets no moves, so the board must not change.
TEST(RoundEnd, LeavesABoardThatNoShuffleSaves) {
    Board board({"K K G B Y"});
    board.tap(1, 1);
    EXPECT_TRUE(board.played<Rearrange>().at(0).moveInfos.empty());
    EXPECT_EQ(board.row(1), (std::vector<std::string>{"", "", "JEWEL/GREEN", "JEWEL/BLUE", "JEWEL/YELLOW"}));
    EXPECT_TRUE(board.model().isLevelDead());
}

TEST(RoundEnd, TutorialsFixTheFirstExchanges) {
    Board board({"R G B Y P K"});
    // Six different colours can't form a group in any order, so the moves come from the given
    // exchange alone: R and K change places, one move for each.
    const auto moves = rearrangeElements(board.model(), {{{1, 1}, {1, 6}}});
    EXPECT_EQ(board.at(1, 1), "JEWEL/PINK");
    EXPECT_EQ(board.at(1, 6), "JEWEL/RED");
    EXPECT_EQ(moves.size(), 2);
}

TEST(RoundEnd, CountsMovesWithoutProgress) {
    const auto goal = [](GoalSpec spec) { return [spec](LevelDesign& design) { design.goals = {spec}; }; };
    Board board({"R R G G B B o"}, {{'o', ball(2)}}, goal({GoalType::BALL, 1}));
    board.tap(1, 1);
    board.tap(1, 3);
    EXPECT_EQ(board.model().getNumNotClearGoals(), 2);
    // The first two pairs lie away from the ball, and each adds one to the count. This pair
    // touches it. The ball survives with one of its two hit points, so the goal still wants 1, but
    // the count is back at 0.
    board.tap(1, 5);
    EXPECT_EQ(board.model().getNumNotClearGoals(), 0) << "a hit on a ball brings its goal on";
    EXPECT_EQ(board.model().stats.goals[0].remainNum(), 1);
    Board scored({"R R G"}, {}, goal({GoalType::SCORE, 5000}));
    scored.tap(1, 1);
    EXPECT_EQ(scored.model().getNumNotClearGoals(), 0);
    EXPECT_EQ(scored.model().stats.goals[0].remainNum(), 4920);
}

TEST(RoundEnd, LosesWhenThePoisonRunsOut) {
    Board board({"R R p G G"}, {{'p', of(POISON)}}, [](LevelDesign& design) {
        design.goals = {{GoalType::POISON, 2}};
    });
    // This kills the only poison. One of the two wanted is collected and none is left to spread,
    // though G G could still be tapped.
    board.tap(1, 1);
    EXPECT_TRUE(board.model().isPoisonGoalFail());
    EXPECT_FALSE(board.model().isLevelDead());
}

} // namespace
