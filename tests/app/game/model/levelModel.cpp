/*
 * Checks the level model and its loading: what it answers about cells on and off the board, how a
 * level is filled, how colours are drawn, and how goals and stars are counted. Boards come from
 * the Board helper, except where a design or an environment is set up by hand before
 * LevelControler loads the level. Several tests write straight into the public state of the model,
 * such as the score or the colour counts, so that a rule can be tried without playing up to it.
 */
#include "tests/app/game/board.h"

#include "app/game/define/commands/boardCommands.h"
#include "app/game/elementModels/giftBox.h"
#include "app/game/model/boardText.h"
#include "app/game/model/elementCreation.h"

#include <set>

namespace {

using enum ElementType;

TEST(LevelModel, AnswersPastTheEdge) {
    Board board({"R #", //
                 "_ i"},
                {{'i', ice()}});
    const LevelModel& model = board.model();
    // Outside the board counts as air, but as neither null nor empty. The cell with ice alone
    // shows the difference between those two: it is empty, as nothing stands on the ice, yet not
    // null. Air within the board is null and not empty.
    EXPECT_TRUE(model.isAirGrid({0, 1}) && model.isAirGrid({1, 2}) && !model.isAirGrid({2, 1}));
    EXPECT_TRUE(!model.isNullGrid({0, 1}) && model.isNullGrid({1, 2}) && model.isNullGrid({2, 1}));
    EXPECT_TRUE(!model.isEmptyGrid({0, 1}) && !model.isEmptyGrid({1, 2}) && model.isEmptyGrid({2, 2}));
    EXPECT_TRUE(model.getElements({0, 1}).empty());
    EXPECT_EQ(model.getTopElement({3, 1}), nullptr);
    EXPECT_EQ(model.getNotNullGrids(), (std::vector<GridPos>{{1, 1}, {2, 2}}));
}

TEST(LevelModel, TellsWhyATapDoesNothing) {
    Board board({"R C # G G"}, {{'C', {jewel(RED), cage()}}});
    EXPECT_FALSE(board.model().canClear({1, 3}));
    EXPECT_TRUE(board.player.takePushed().empty());
    // A tap that is refused tells the view why: the caged jewel gives NotClickable with its place,
    // the lone one NotClearable with its id. A mere canClear(), as asked above, pushes nothing.
    EXPECT_FALSE(board.tap(1, 2));
    EXPECT_EQ(board.played<NotClickable>().at(0).column, 2);
    EXPECT_FALSE(board.tap(1, 1));
    EXPECT_EQ(board.played<NotClearable>().at(0).elementId, board.model().getTopElement({1, 1})->getId());
    board.model().stop();
    EXPECT_FALSE(board.model().canClear({1, 4}));
    board.model().resume();
    EXPECT_TRUE(board.model().canClear({1, 4}));
}

// A supply point may give boxes that weren't there at the start, so there may be more opened boxes than that.
TEST(LevelControler, HoldsBackTapsWhenARewardLevelIsOver) {
    RepeatableEnvironment environment;
    HeadlessPlayer player;
    auto design = std::make_shared<LevelDesign>();
    design->rows = 1;
    design->columns = 4;
    design->cells = {{{jewel(RED)}}, {{jewel(RED)}}, {{jewel(BLUE)}}, {{box(BLUE)}}};
    design->colors = {RED, BLUE};
    LevelControler controler({design, std::nullopt, true}, environment, player);
    LevelModel& model = controler.getModel();
    controler.clear({1, 1});
    EXPECT_EQ(model.stats.round, 1) << "no rounds left";
    controler.setRemainRound(5);
    model.reward.colletedBoxes.resize(2);
    controler.clear({1, 1});
    EXPECT_EQ(model.stats.round, 1) << "more boxes open than the level had";
    model.reward.colletedBoxes.clear();
    controler.clear({1, 1});
    EXPECT_EQ(model.stats.round, 2);
}

TEST(LevelLoading, FillsUntilThereIsAGroup) {
    for (unsigned seed = 1; seed <= 50; ++seed) {
        Board board(
            {"R G", //
             "B Y"},
            {},
            [](LevelDesign& design) {
                // The letters above give just the size; the four cells are replaced, row by row.
                // {1, 1} gets ice and still needs a jewel, while {1, 2} is marked to stay empty.
                // Of the three filled cells, {2, 1} is the one that touches both others, so a
                // group has to include it.
                design.cells.assign(4, {});
                design.cells[0] = {{ice()}};
                design.cells[1] = {{}, true};
            },
            seed);
        EXPECT_FALSE(board.model().isLevelDead());
        EXPECT_TRUE(board.model().canClear({2, 1})) << "the corner between the other two";
        EXPECT_THAT(board.at(1, 1), testing::StartsWith("ICE+JEWEL/"));
        EXPECT_EQ(board.at(1, 2), "");
    }
}

TEST(LevelLoading, GivesAGoldLeafOnlyOnce) {
    ElementSpec leaf = of(GOODS);
    leaf.goods = GoodsType::GOLDEN_LEAF;
    leaf.cdkey = 7;
    auto design = std::make_shared<LevelDesign>();
    design->rows = 1;
    design->columns = 2;
    design->cells = {{{jewel(RED), leaf}}, {{leaf}}};
    design->colors = {RED};
    const auto describeBoard = [&design](std::set<int> usedCdkeys) {
        RepeatableEnvironment environment;
        environment.usedCdkeys = std::move(usedCdkeys);
        HeadlessPlayer player;
        LevelControler controler({design}, environment, player);
        std::string text;
        for (const ElementGrid& grid : controler.getModel().grids.all())
            text += describeGrid(grid) + " ";
        return text;
    };
    EXPECT_EQ(describeBoard({}), "JEWEL/RED+GOODS GOODS ");
    // With key 7 used up the leaves are left out, and the second cell, which would otherwise hold
    // just the leaf, gets a jewel. RED is the sole colour, so the text is certain.
    EXPECT_EQ(describeBoard({7}), "JEWEL/RED JEWEL/RED ") << "one animal in each cell";
}

TEST(ColourDraw, FollowsTheWeights) {
    Board board({"R"});
    LevelModel& model = board.model();
    // Four of the five colours take part, with weights 1, 1, 1 and 0.7, together 3.7. Of 37000
    // draws a full colour gets 37000 / 3.7 = 10000, yellow 7000 and purple none.
    model.colorDraw = {{RED, GREEN, BLUE, YELLOW, PURPLE}, 4, 3.7};
    model.numColors = {};
    model.numTotalColor = 0;
    std::map<ElementColor, int> drawn;
    for (int i = 0; i < 37000; ++i)
        ++drawn[drawColor(model, Draw::LATER)];
    EXPECT_NEAR(drawn[RED], 10000, 400);
    EXPECT_NEAR(drawn[YELLOW], 7000, 400);
    EXPECT_EQ(drawn[PURPLE], 0);

    // Forty elements have a colour, but only one is blue and none is yellow. Both colours are below half of
    // their share.
    model.numTotalColor = 40;
    model.numColors[static_cast<size_t>(RED)] = 20;
    model.numColors[static_cast<size_t>(GREEN)] = 19;
    model.numColors[static_cast<size_t>(BLUE)] = 1;
    // A full colour's share of 40 elements is 40 / 3.7, about 10.8, and yellow's is about 7.6.
    // Half of that is 5.4 and 3.8, so blue with 1 and yellow with 0 are scarce.
    EXPECT_EQ(getScarceColors(model, Draw::START), (std::vector{BLUE, YELLOW}));
    drawn.clear();
    for (int i = 0; i < 10000; ++i)
        ++drawn[drawColor(model, Draw::START)];
    EXPECT_NEAR(drawn[BLUE] + drawn[YELLOW], 7500, 400) << "half of all draws, and half of the others";
}

struct GoalCase {
    GoalSpec goal;
    ElementSpec element;
    int hits;
    int counted;
};

TEST(Goals, CountWhatTheyAskFor) {
    // Snow counts with each layer, a ball when its last one goes. A windmill must match the last
    // number of the goal: one made with 5 doesn't count for a goal that says 4.
    const std::vector<GoalCase> cases{
        {{GoalType::JEWEL, 9, RED}, rowBomb(RED), 1, 1},
        {{GoalType::JEWEL, 9, RED}, jewel(BLUE), 1, 0},
        {{GoalType::ROW_COLUMN_BOMB, 9}, columnBomb(RED), 1, 1},
        {{GoalType::SNOW, 9}, snow(3), 2, 2},
        {{GoalType::BALL, 9}, ball(2), 1, 0},
        {{GoalType::BALL, 9}, ball(2), 2, 1},
        {{GoalType::FENG_CHE, 9, NONE, 4}, windMill(5), 5, 0},
        {{GoalType::FENG_CHE, 9, NONE, 4}, windMill(4), 4, 1},
        {{GoalType::INFINITE, 999999}, jewel(RED), 1, 0},
    };
    for (const GoalCase& goalCase : cases) {
        Board board({"E"}, {{'E', goalCase.element}},
                    [&](LevelDesign& design) { design.goals = {goalCase.goal}; });
        // Every case strikes at least once, since back() below needs an entry in the list.
        ElementList cleared;
        for (int hit = 0; hit < goalCase.hits; ++hit)
            board.model().grids.at({1, 1}).forceClearTopElement(cleared);
        EXPECT_EQ(goalCase.goal.num - board.model().stats.goals[0].remainNum(), goalCase.counted)
            << keyOf(goalCase.goal.type) << " " << keyOf(goalCase.element.type);
        EXPECT_EQ(cleared.back()->isGoal(), goalCase.counted > 0);
    }
}

TEST(Goals, PointAtWhatIsStillNeeded) {
    Board board({"S o R", //
                 "o S B"},
                {{'S', snow()}, {'o', ball(2)}}, [](LevelDesign& design) {
                    design.goals = {{GoalType::BALL, 2}, {GoalType::JEWEL, 0, RED}, {GoalType::SNOW, 1}};
                });
    std::vector<GridPos> grids;
    for (const ElementPtr& element : board.model().getGoalElements(true))
        grids.push_back(element->getGrid());
    // Balls stand first among the goals, then snow. Both snows are listed though one would do, and
    // the red jewel is left out, as its goal has 0 to go.
    EXPECT_EQ(grids, (std::vector<GridPos>{{1, 2}, {2, 1}, {1, 1}, {2, 2}}))
        << "goal by goal, but for the finished one";
    EXPECT_EQ(board.model().getGoalElements(false).size(), 2) << "those of one goal";
    EXPECT_FALSE(board.model().isGoalComplete());
}

TEST(Goals, GiveStarsByScore) {
    Board board({"R"}, {}, [](LevelDesign& design) { design.stars = {6000, 22000, 29000}; });
    for (const auto& [score, stars] :
         std::vector<std::pair<int, int>>{{5999, 0}, {6000, 1}, {28999, 2}, {29000, 3}}) {
        board.model().stats.totalScore = score;
        EXPECT_EQ(board.model().getStar(), stars) << score;
    }
}

} // namespace
