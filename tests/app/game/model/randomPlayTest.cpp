/*
 * Plays levels at random with taps and items and checks after each move that the game has come to
 * rest. Game joins a LevelControler with an environment that draws from a seed and a player
 * without a screen; play() makes one move, and playOn() repeats it until the moves run out, the
 * level is over or a check has failed fatally. The tests demand that the board settles, that no
 * error is logged, and that a copied model goes on as before if its source of chance is copied
 * too. Paths of level files, without extension, are the parameters.
 */
#include "app/game/elementModels/baseElement.h"
#include "app/game/levels/levelReader.h"
#include "app/game/model/boardText.h"
#include "app/game/model/headlessPlayer.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"
#include "app/game/model/water.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>

namespace {

// A cell may be empty only if nothing can come into it, neither a fresh piece from a supply point
// nor one that can drop from above. The ASSERT ends just this function; playOn() learns of it
// through HasFatalFailure().
void expectSettled(const ElementGrids& grids) {
    for (const ElementGrid& grid : grids.all()) {
        ASSERT_FALSE(grid.isEmpty() && (grid.isSuppliable() || grid.isAboveCanDropElement()))
            << grid.getRow() << "," << grid.getColumn();
    }
}

// A level, played without a plan: taps, and an item now and then.
class Game {
public:
    Game(const std::shared_ptr<const LevelDesign>& design, unsigned seed)
        : environment(seed),
          controler({design}, environment, player) {}

    LevelModel& model() { return controler.getModel(); }

    void play() {
        // One move in six, on average, is an item. A tap on a cell that can't be cleared does
        // nothing and still uses up the move, but the checks at the end hold for it too.
        if (environment.random(1, 6) == 1) {
            playItem();
        } else if (const GridPos grid = pickGrid(); model().canClear(grid)) {
            const int round = model().stats.round;
            controler.clear(grid);
            environment.runFrames();
            ASSERT_EQ(model().stats.round, round + 1);
        }
        ASSERT_TRUE(player.isIdle());
        ASSERT_EQ(*model().numFlyingGoods, 0);
    }

    // Items call back when they are through.
    template <typename... Parameters, typename... Arguments>
    void use(void (LevelControler::*item)(Parameters...), const Arguments&... arguments) {
        // The item's own parameters end with the callback, which the caller leaves out and this
        // method adds. The callback must come before use() returns: it writes to a local variable,
        // which is checked at once.
        bool isThrough = false;
        (controler.*item)(arguments..., [&isThrough] { isThrough = true; });
        ASSERT_TRUE(isThrough && player.isIdle());
    }

    // The order matters: members are built from top to bottom, and controler is given the two
    // above it.
    RepeatableEnvironment environment;
    HeadlessPlayer player;
    LevelControler controler;

private:
    GridPos pickGrid() {
        // Braces evaluate from left to right, so the row is drawn before the column, which a
        // repeatable game depends on.
        return {environment.random(1, model().getMaxRow()), environment.random(1, model().getMaxColumn())};
    }

    void playItem() {
        const GridPos grid = pickGrid();
        // This may lie below the last row, so the switch asks about both cells. Column clear,
        // shuffle and conversion are used without asking and must cope with whatever board they
        // find.
        const GridPos below = neighbour(grid, Direction::DOWN);
        switch (environment.random(1, 5)) {
        case 1:
            use(&LevelControler::useColumnClearProp, grid.column);
            break;
        case 2:
            use(&LevelControler::useRearrangeProp, std::vector<FixedExchange>{});
            break;
        case 3:
            use(&LevelControler::useConvert);
            break;
        case 4:
            if (isCanUseSwitch(model(), grid) && isCanUseSwitch(model(), below))
                use(&LevelControler::useSwitchProp, grid, below);
            break;
        default:
            if (isCanUseHammer(model(), grid))
                use(&LevelControler::useHammerProp, grid);
        }
    }
};

class RandomPlay : public testing::TestWithParam<std::string> {
protected:
    void SetUp() override {
        std::ifstream file(GetParam() + ".json");
        std::ostringstream text;
        text << file.rdbuf();
        const LevelReading level = readLevelDesign(text.str(), GetParam());
        ASSERT_TRUE(level.design) << testing::PrintToString(level.faults);
        design = level.design;
    }

    std::shared_ptr<const LevelDesign> design;
};

// Whatever is done to it, the board settles and the view has nothing left to play.
void playOn(Game& game, int moves) {
    // The level is over when it is dead or when the water has found the exit. After a fatal
    // failure, playing on would just pile up further ones.
    const auto isOver = [&game] { return game.model().isLevelDead() || isFindWaterExit(game.model()); };
    for (int move = 0; move < moves && !isOver() && !testing::Test::HasFatalFailure(); ++move) {
        game.play();
        if (game.model().stats.round > 1) // some designs begin with pieces over empty cells
            expectSettled(game.model().grids);
    }
}

TEST_P(RandomPlay, NeverBreaksALevel) {
    for (unsigned seed = 1; seed <= 3; ++seed) {
        Game game(design, seed);
        playOn(game, 1000);
        EXPECT_GT(game.model().stats.round, 50);
        // Winning and clearing are tried on whatever the random play has left. The second
        // clearAll() meets a board that has been cleared already, where pieces with several layers
        // may remain.
        game.use(&LevelControler::winGame, 10);
        expectSettled(game.model().grids);
        game.use(&LevelControler::clearAll);
        game.use(&LevelControler::clearAll);
        EXPECT_EQ(game.environment.getLogged(), std::vector<std::string>{});
        EXPECT_EQ(game.player.getErrors(), std::vector<std::string>{});
    }
}

// The overloads pick the fitting form: a cell as row and column, an entity by its state, a list
// item by item and ended by a line break. Without the one for shared_ptr, the first would print an
// address, and a copy would differ from its original.
class StateText {
public:
    template <typename Value>
    StateText& operator<<(const Value& value) {
        text << value << " ";
        return *this;
    }
    StateText& operator<<(GridPos grid) { return *this << grid.row << grid.column; }
    template <typename Entity>
    StateText& operator<<(const std::shared_ptr<Entity>& entity) {
        return entity ? *this << entity->getId() << entity->getGrid() << entity->getHp()
                              << entity->getStatusQueue().size() << entity->getStatus().state
                              << entity->getGoalIndex()
                      : *this << "none";
    }
    template <typename Item>
    StateText& operator<<(const std::vector<Item>& items) {
        for (const Item& item : items)
            *this << item;
        return *this << "\n";
    }
    std::string str() const { return text.str(); }

private:
    std::ostringstream text;
};

std::string describe(const LevelModel& model) {
    StateText text;
    const LevelStats& stats = model.stats;
    text << stats.round << stats.totalScore << stats.numNotClearGoals << model.isGameOver()
         << model.getNumOfBearCoveredGrids();
    for (const Goal& goal : stats.goals)
        text << goal.remainNum();
    for (const ElementGrid& grid : model.grids.all())
        text << describeGrid(grid) << grid.getElements();
    for (const ElementList& table : model.elementTables)
        text << table;
    for (const auto& vine : model.vines)
        text << vine << vine->getLength();
    text << model.ropes << model.allBombs << model.numForceDrop << model.numTotalColor
         << std::vector<int>(model.numColors.begin(), model.numColors.end()) << model.numClearedPoisons
         << model.reward.colletedBoxes.size();
    text << getWaters(model) << model.water.entries << model.water.cuttedWaters
         << model.water.waterGates.size() << getPathToExit(model);
    return text.str();
}

// The step back: a copy goes on as the original would have, whatever was played in between.
TEST_P(RandomPlay, GoesOnFromACopy) {
    Game game(design, 7);
    // Hides the playOn() above: this one records the state after each of up to 25 moves and isn't
    // stopped by the end of the level.
    const auto playOn = [&game] {
        std::vector<std::string> states;
        for (int move = 0; move < 25 && !HasFatalFailure(); ++move) {
            game.play();
            states.push_back(describe(game.model()));
        }
        return states;
    };
    for (int i = 0; i < 8 && !game.model().isLevelDead(); ++i) {
        const LevelModel copy = game.model();
        const RepeatableEnvironment chance = game.environment;
        const std::string before = describe(game.model());
        ASSERT_EQ(describe(copy), before);
        const std::vector<std::string> first = playOn();
        ASSERT_EQ(describe(copy), before) << "the abandoned line of play leaves no trace";

        game.controler.restoreModel(copy);
        game.use(&LevelControler::useBackStepProp);
        ASSERT_EQ(describe(game.model()), before);
        // Everything that was drawn comes again, but for the queues: the view has used those up.
        const int lastQueue = game.environment.nextQueueId();
        game.environment = chance;
        while (game.environment.nextQueueId() < lastQueue) {
        }
        ASSERT_EQ(playOn(), first);
    }
}

std::vector<std::string> in(const std::string& folder, const std::vector<std::string>& names) {
    std::vector<std::string> files;
    std::ranges::transform(names, std::back_inserter(files),
                           [&folder](const std::string& name) { return folder + "/" + name; });
    return files;
}

INSTANTIATE_TEST_SUITE_P(Levels, RandomPlay,
                         testing::ValuesIn(in("assets/res/levels", {"100", "101", "102", "104", "105", "108",
                                                                    "109", "110", "111"})));

// Small boards, each full of a few kinds of elements.
INSTANTIATE_TEST_SUITE_P(Designs, RandomPlay,
                         testing::ValuesIn(in("tests/app/game/levels/designs",
                                              {"bears", "belts", "bosses", "boxes", "creatures", "doors",
                                               "fliers", "goods", "obstacles", "rockDoors", "ropes", "vines",
                                               "water"})));

class PackagedLevel : public RandomPlay {};

TEST_P(PackagedLevel, SettlesAfterEachMove) {
    Game game(design, 1);
    playOn(game, 100);
}

std::vector<std::string> findPackaged() {
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::directory_iterator("assets/res/levels"))
        files.push_back("assets/res/levels/" + entry.path().stem().string());
    // A directory is listed in no fixed order. Sorting keeps each level at the same index, which
    // is part of the test's name.
    std::ranges::sort(files);
    return files;
}

INSTANTIATE_TEST_SUITE_P(All, PackagedLevel, testing::ValuesIn(findPackaged()));

} // namespace
