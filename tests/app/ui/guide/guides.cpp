// Tests the game's own guides. Each must highlight what its text explains, whatever the random board looks
// like, and a tap there must do what the guide says.
#include "app/attempt/gameArgs.h"
#include "app/boot/gameMode.h"
#include "app/config/levelConfig.h"
#include "app/game/elementModels/rockDoor.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/model/headlessPlayer.h"
#include "app/game/model/repeatableEnvironment.h"
#include "app/game/readDesign.h"
#include "app/preparedPlayer.h"
#include "app/scenes/game/gameScene.h"
#include "app/ui/guide/guideUI.h"
#include "tests/app/scenes/game/levelTest.h"
#include "tools/guidePlayer/guidePlayer.h"

#include <cmath>

namespace {

// The guides are checked in three ways. First come the list itself, the conditions under which a
// guide waits and the faults that its reader reports. Then GuidedLevel carries out the steps on a
// board without a screen, for many seeds, and compares the cells before and after. Last,
// GuidePlayer plays the guides in the real scene, where pieces are lifted and must return. Guides
// are numbered from 1 in their order in the list, so guide 1 is at index 0, and a number below 1
// has no guide.
const Guide& guideOf(int number) {
    return guideConfig().guides()[static_cast<size_t>(number) - 1];
}

// ---- The list ----

class GuideListTest : public GameTest {
protected:
    GuideListTest() { models().initFromDisk(""); }
};

TEST_F(GuideListTest, IsWithoutFaults) {
    // A list that failed to load would log no fault by this name if it were merely empty, so its
    // size is checked, too.
    EXPECT_GE(guideConfig().guides().size(), 30);
    EXPECT_THAT(logLines, testing::Not(testing::Contains(testing::HasSubstr("guideConfig"))));
}

TEST_F(GuideListTest, AGuideWaitsUntilItHasBeenSeen) {
    const GuideCondition first{.levelId = 1, .round = 1, .levelMapId = 1};
    EXPECT_TRUE(hasGuideInGame(first));
    EXPECT_FALSE(hasGuideInGame({.levelId = 1, .round = 9}));
    // The same condition is asked in both places. A guide of the home screen must not be found
    // from within a game, though all its values fit.
    EXPECT_FALSE(hasGuideInGame({.maxPassedLevelId = 3, .isCanBuild = true, .stageToBuild = 1}));
    EXPECT_TRUE(hasGuideInMainScene({.maxPassedLevelId = 3, .isCanBuild = true, .stageToBuild = 1}));
    EXPECT_FALSE(hasGuideInMainScene({.maxPassedLevelId = 3, .isCanBuild = true, .stageToBuild = 2}));
    EXPECT_FALSE(hasGuideInMainScene({.maxPassedLevelId = 3})) << "it would hold the build button back";

    int calls = 0;
    // With guides switched off, the caller must still be called back, once and at once, or the
    // game would wait for a guide that never plays. The guide isn't used up by this: it still
    // waits afterwards, until it is marked as shown.
    gameMode().guideEnabled = false;
    checkGuide(GuideTimePoint::GAME_BEGIN_ROUND, first, [&] { ++calls; });
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(hasGuideInGame(first));
    playerInfo().setShowGuide(1);
    EXPECT_FALSE(hasGuideInGame(first));
}

using PreparedPlayerTest = GameTest;

TEST_F(PreparedPlayerTest, HasSeenTheGuidesOfTheLevelsPassed) {
    // The record must be written before the models are loaded, as they take it from the disk.
    writePreparedPlayer(12);
    models().initFromDisk("");
    for (const int seen : {1, 3, 12, 14, 17, 19})
        EXPECT_TRUE(playerInfo().wasShowGuide(seen)) << seen;
    for (const int ahead : {15, 16, 18, 30})
        EXPECT_FALSE(playerInfo().wasShowGuide(ahead)) << ahead;
}

TEST(GuideFile, TellsWhatIsWrong) {
    const struct {
        const char* guide;
        const char* fault;
    } cases[] = {
        {R"("timePoint": "gameEndRound", "steps": [])", "no screen announces"},
        {R"("timePoint": "mainScene_afterPlayStarAnimation", "steps": [])", "isCanBuild"},
        {R"("timePoint": "victoryUI", "steps": [{"clickClear": "3:4"}])", "only a tap on a highlight"},
        {R"("timePoint": "victoryUI", "steps": [{"highLights": [{"type": "HIGH_LIGHT_BY_GRIDS", "grids": "x"}]}])",
         "\"grids\""},
        {R"("timePoint": "victoryUI", "steps": [{"clickHighLight": true, "event": {"type": "click_gift_bubble_button"}}])",
         "\"mapId\" is missing"},
        {R"("timePoint": "victoryUI", "steps": []}, {"timePoint": "victoryUI", "condition": {"levelId": 1}, "steps": [])",
         "an earlier guide"},
    };
    for (const auto& [guide, fault] : cases) {
        SCOPED_TRACE(guide);
        Faults faults("guideConfig.json");
        // The brackets complete each case to a list of guides. The last case closes its first
        // guide itself and opens a second one, so it yields two. ElementsAre with one matcher
        // demands exactly one fault, so a case that sets off a second complaint fails as well.
        readGuides(parseSource("[{" + std::string(guide) + "}]", faults), faults);
        EXPECT_THAT(faults.lines, testing::ElementsAre(testing::HasSubstr(fault)));
    }
}

// ---- What they light, by the rules alone ----

class GuidedLevel {
public:
    GuidedLevel(int designId, unsigned seed)
        : environment(seed),
          controler({readDesign(designId), 0}, environment, view) {}

    LevelModel& model() { return controler.getModel(); }
    int left(size_t goal = 0) { return model().stats.goals[goal].remainNum(); }
    size_t groupAt(GridPos grid) { return model().testClear(grid).grids.size(); }

    // Does what a tap on the highlighted part does.
    void act(const GuideStep& step) {
        if (step.clickClear)
            controler.clear(*step.clickClear);
        // The item calls want a handler for their end. It does nothing here, because the frames
        // run below and the caller looks at the board afterwards.
        if (const auto& use = step.useProp) {
            const auto done = [] {};
            switch (use->type) {
            case GuideProp::PROP_CHONGPAI:
                controler.useRearrangeProp(use->exchangePairs, done);
                break;
            case GuideProp::PROP_JIAOHUAN:
                // The guide names one cell, and the exchange is made with its right neighbour in
                // the same row: 4:2 changes places with 4:3.
                controler.useSwitchProp(use->grid, {use->grid.row, use->grid.column + 1}, done);
                break;
            case GuideProp::PROP_MUCHUI:
                controler.useHammerProp(use->grid, done);
                break;
            case GuideProp::PROP_HUOJIAN:
                controler.useColumnClearProp(use->column, done);
                break;
            }
        }
        // Lets everything that the tap has set off come to rest. Without this, the comparison
        // would see a board in the middle of its change.
        environment.runFrames();
    }

    // All elements in a cell, each with what a tap may change: its hit points, its colour, and whether a door
    // is open.
    using Contents = std::vector<std::pair<ElementPtr, std::tuple<int, ElementColor, bool>>>;
    // Two results differ when an element was replaced, moved or removed, and also when the same
    // element was merely changed. A piece whose hit points fall from 2 to 1 keeps its pointer but
    // differs in the tuple. The elements are held by their pointers, so one that leaves the board
    // still exists when the results are compared.
    Contents contentsOf(GridPos grid) {
        Contents contents;
        for (const ElementPtr& element : model().getElements(grid)) {
            // The cast gives null for everything that isn't a door, and then the last value is
            // false.
            const auto* const door = dynamic_cast<const RockDoor*>(element.get());
            contents.emplace_back(element,
                                  std::tuple(element->getHp(), element->getColor(), door && door->isOpen()));
        }
        return contents;
    }
    // The cells that the step highlights, with their elements.
    std::map<GridPos, Contents> litCells(const GuideStep& step) {
        std::map<GridPos, Contents> cells;
        for (const HighLight& highLight : step.highLights)
            for (const GridPos grid : highLight.grids)
                if (model().isValidGrid(grid)) // a vine may stand below the board
                    cells[grid] = contentsOf(grid);
        return cells;
    }

    // The controller receives the environment and the view when it is built. Members are built in
    // the order of their declaration, so it has to stay behind both.
    RepeatableEnvironment environment;
    HeadlessPlayer view;
    LevelControler controler;
};

// The parameter is the seed.
class GuidedLevels : public GuideListTest, public testing::WithParamInterface<unsigned> {};

TEST_P(GuidedLevels, HoldWhatTheirGuidesSay) {
    // The boards outlive the single guide. A second guide for the same design goes on where the
    // first one has left the board, so the guides of one design must stand in the list in the
    // order in which they are played.
    std::map<int, std::unique_ptr<GuidedLevel>> levels; // by number of the design
    for (int number = 1; number <= static_cast<int>(guideConfig().guides().size()); ++number) {
        const Guide& guide = guideOf(number);
        if (guide.timePoint != GuideTimePoint::GAME_BEGIN_ROUND || guide.condition.isInfiniteMode)
            continue;
        SCOPED_TRACE("guide " + std::to_string(number));
        // A guide names either a level, whose row leads to the design, or the design itself. One
        // that plays at the beginning of a round and has neither would fail here.
        const int design = guide.condition.levelId ? levelConfig().getRow(*guide.condition.levelId)->fileId
                                                   : *guide.condition.levelMapId;
        auto& level = levels[design];
        if (!level)
            level = std::make_unique<GuidedLevel>(design, GetParam());
        // Shows that the earlier guides of this design took as many rounds as the condition of
        // this one expects.
        EXPECT_EQ(level->model().stats.round, guide.condition.round);
        const int left = level->left();
        for (const GuideStep& step : guide.steps) {
            // Cells and group are taken before the tap, since act changes the board.
            const auto lit = level->litCells(step);
            const auto group = step.clickClear ? level->groupAt(*step.clickClear) : 0;
            level->act(step);
            // A step without a tap or an item just explains something, so its cells need not
            // change.
            if (!step.clickClear && !step.useProp)
                continue;
            for (const auto& [grid, contents] : lit)
                EXPECT_NE(level->contentsOf(grid), contents)
                    << "the tap does nothing to " << grid.row << ":" << grid.column;
            if (number == 1 || number == 2)
                EXPECT_EQ(group, 4);
            // The group is 0 when the step uses an item or when the tapped cell holds no group. A
            // real group must have at least five pieces.
            if (number == 4 || number == 9)
                EXPECT_TRUE(group == 0 || group >= 5) << group;
        }
        // Guide 11, for example, must lower the first goal by 7 over all its steps together. For a
        // guide that isn't listed here, the number isn't checked.
        const std::map<int, int> collected{{2, 4},  {7, 2},  {8, 1},  {10, 1}, {11, 7}, {17, 3},
                                           {18, 1}, {19, 3}, {20, 1}, {21, 2}, {22, 3}, {23, 1},
                                           {25, 1}, {27, 2}, {37, 1}}; // by guide, for its first goal
        if (const auto asked = collected.find(number); asked != collected.end())
            EXPECT_EQ(left - level->left(), asked->second);
        // The bomb must be left at row 5, column 4.
        if (number == 4)
            EXPECT_EQ(level->model().getTopElement({5, 4})->getType(), ElementType::ROW_BOMB);
        if (number == 12)
            EXPECT_GE(level->groupAt({4, 5}), 8);
    }
}

// The end of the range is excluded, so the seeds are 1 to 100. The test goes through the whole
// list of guides once for each of them.
INSTANTIATE_TEST_SUITE_P(Seeds, GuidedLevels, testing::Range(1U, 101U));

// The guide about stars explains scores, and the one about groups explains the first bombs. Whales stay
// hidden until they are found.
constexpr GoalType EXPLAINED_OTHERWISE[] = {GoalType::SCORE, GoalType::ROW_COLUMN_BOMB,
                                            GoalType::SURROUND_BOMB, GoalType::BEAR};

TEST_F(GuideListTest, NoLevelAsksForSomethingUnexplained) {
    std::set<GoalType> known(std::begin(EXPLAINED_OTHERWISE), std::end(EXPLAINED_OTHERWISE));
    // Ends at the first number without a row, so the level numbers must have no gap.
    for (int levelId = 1; levelConfig().getRow(levelId); ++levelId) {
        const int design = levelConfig().getRow(levelId)->fileId;
        const auto goals = readDesign(design)->goals;
        for (size_t goal = 0; goal < goals.size(); ++goal) {
            // The insertion fails for a type that is already known. So a type is examined at the
            // first level that asks for it, and a missing guide is reported once, not for all
            // later levels.
            if (!known.insert(goals[goal].type).second)
                continue;
            // A fresh board with one fixed seed. No step is carried out on it, so even a guide for
            // a later round is judged by what lies there at the start.
            GuidedLevel level(design, 1);
            // A step counts as an explanation if at least one element in its highlighted cells is
            // one that this goal collects. Highlighting just buttons or the goal display isn't
            // enough.
            const auto lightsWanted = [&](const GuideStep& step) {
                return std::ranges::any_of(level.litCells(step), [&](const auto& cell) {
                    return std::ranges::any_of(cell.second, [&](const auto& lit) {
                        return level.model().stats.goals[goal].hasClearElement(*lit.first);
                    });
                });
            };
            const bool isExplained = std::ranges::any_of(guideConfig().guides(), [&](const Guide& guide) {
                // A guide may be bound to the level or to its design. An empty value equals no
                // number, so the condition that is left out never matches.
                return (guide.condition.levelId == levelId || guide.condition.levelMapId == design) &&
                       std::ranges::any_of(guide.steps, lightsWanted);
            });
            EXPECT_TRUE(isExplained) << "level " << levelId << " is the first to ask for "
                                     << keyOf(goals[goal].type);
        }
    }
}

// ---- On the screen ----

class GuideInLevelTest : public LevelTest {
protected:
    // Begins with no guide seen, so none is skipped. A test that wants it otherwise fills the
    // record again.
    GuideInLevelTest() { playerInfo().record.shownGuides.clear(); }
};
constexpr int VINES = 16; // this guide only explains, and any tap ends it
class EachGuideTest : public GuideInLevelTest, public testing::WithParamInterface<int> {};

TEST_P(EachGuideTest, LeavesEachPieceInItsPlaceAndThePlayerInPlay) {
    GuidePlayer player([this] { step(); });
    ASSERT_TRUE(player.open(GetParam()));
    int round = scene().attempt->stats().round;
    player.play([&](const GuideLayer& guide) {
        EXPECT_TRUE(guide.step().finger || GetParam() == VINES) << "a step that leads nowhere";
        // A tap that clears must cost one round, while an item costs none. From round 1, a guide
        // with two such taps has to end in round 3. A tap on a cell where nothing happens leaves
        // the count behind.
        round += guide.step().clickClear.has_value();
        for (const HighLight& highLight : guide.step().highLights)
            for (const GridPos grid : highLight.grids)
                for (const EntityView* view : scene().getCurrentLevel()->getElementViewsByGrids({grid}))
                    if (highLight.type == HighLightType::HIGH_LIGHT_BY_GRIDS)
                        EXPECT_EQ(view->parent(), &guide) << grid.row << ":" << grid.column;
    });
    waitForRound();
    // Gives a further guide or a late change time to appear before the state is checked.
    pass(3);
    EXPECT_FALSE(isGuiding());
    EXPECT_EQ(inputState(), "enableInput");
    EXPECT_EQ(scene().attempt->stats().round, round) << "the finger pointed at a tap that does nothing";
    EXPECT_THAT(logLines, testing::Not(testing::Contains(testing::HasSubstr("has no part"))))
        << "a button would be dead from now on";
    LevelView& board = scene().attempt->level().getView();
    for (const auto& [id, view] : board.getEntityViews()) {
        // Lifting a piece and putting it back converts its position twice, so a tiny difference is
        // allowed. A piece that kept its place on the screen as its place on the board would be
        // far off.
        const Vec2 off = view->position() - board.getGridsCenter(*view->getEntity());
        EXPECT_LT(std::hypot(off.x, off.y), 0.001);
        EXPECT_TRUE(view->parent() == &board || view->parent() == &board.getElementClippingLayer());
    }
}

// The guides over other screens are tested in cityGuides.cpp and with their windows.
INSTANTIATE_TEST_SUITE_P(Guides, EachGuideTest,
                         testing::Values(1, 2, 4, 5, 6, 7, 8, 9, 10, 11, 12, VINES, 17, 18, 19, 20, 21, 22,
                                         23, 24, 25, 26, 27, 28, 29, 30, 32, 33, 34, 35, 36, 37, 38, 39, 40,
                                         41, 42));

// The level is busy and refuses the item. The guide must not wait for it.
TEST_F(GuideInLevelTest, ARefusedItemLeadsOn) {
    // None of the game's own guides may come up here, as the test starts one by itself.
    for (int guide = 1; guide <= 40; ++guide)
        playerInfo().setShowGuide(guide);
    open(makeLevelArgs(1));
    tap(3, 4);
    // The case depends on this state. If the board had already come to rest, it would accept the
    // item, and the test would prove nothing.
    ASSERT_EQ(state(), "clearElement");
    bool hasEnded = false;
    GuideLayer::start(
        scene(), 20,
        {{.clickHighLight = true,
          .useProp = UseProp{.type = GuideProp::PROP_MUCHUI, .grid = {1, 1}, .isResumeAfterUse = true}}},
        [&] { hasEnded = true; });
    pass(0.3);
    touch({360, 640});
    EXPECT_TRUE(hasEnded);
}

// The game was closed during the first guide of a level. Now the player begins the level without it.
TEST_F(GuideInLevelTest, TheSecondGuideOnlyPlaysOnABoardThatItIsTrueFor) {
    // cutOff is the guide that was seen before the game was closed, and the one after it is
    // expected in round 2. In the last case guide 4 has been seen, but the tap at 7:2 makes no
    // bomb, so guide 5 must neither play nor count as shown.
    const struct {
        int levelId;
        int cutOff;
        GridPos tapped;
        bool isShown;
    } cases[] = {
        {1, 1, {3, 4}, true},  // the pieces that the guide explains are still there
        {1, 1, {6, 4}, false}, // these pieces are gone
        {2, 4, {5, 4}, true},  // the player has made the bomb by himself
        {2, 4, {7, 2}, false}, // there is no bomb
    };
    for (const auto& [levelId, cutOff, tapped, isShown] : cases) {
        SCOPED_TRACE(testing::Message() << "level " << levelId << ", " << tapped.row << ":" << tapped.column);
        // Replaces the whole record, so that nothing seen in an earlier case remains.
        playerInfo().record.shownGuides = {cutOff};
        open(makeLevelArgs(levelId));
        tap(tapped.row, tapped.column);
        waitFor(
            [this] { return scene().attempt->stats().round == 2 && state() == "waitInputAtBeginGround"; });
        EXPECT_EQ(isGuiding(), isShown);
        EXPECT_EQ(playerInfo().wasShowGuide(cutOff + 1), isShown);
        // Also called when no guide came. In both cases the board must accept touches afterwards,
        // as a level without input would be stuck.
        hideGuide();
        EXPECT_EQ(inputState(), "enableInput");
    }
}

// The next round begins during a guide. The new guide isn't started, but gets another chance later.
TEST_F(GuideInLevelTest, NoGuideStartsDuringAnother) {
    openGameScene(makeLevelArgs(1));
    waitFor([] { return isGuiding(); });
    // These are the conditions of a guide in another level. It must not be marked as shown, or its
    // chance would be lost without the player having seen it.
    checkGuide(GuideTimePoint::GAME_BEGIN_ROUND, {.levelId = 2, .round = 1});
    EXPECT_FALSE(playerInfo().wasShowGuide(4));
    EXPECT_EQ(GuideLayer::playing()->number, 1);
}

} // namespace
