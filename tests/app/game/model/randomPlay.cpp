/*
 * Plays levels from files at random to show that games keep going and that a copied model goes on
 * exactly like the one it was taken from. The parameter of each test is the path of a level file
 * without its extension; SetUp() loads it into design, from which RandomGame runs a game by a
 * seed. For the comparison, describe() turns a model into text by way of StateText, so two states
 * count as equal when their texts are.
 */
#include "app/game/elementModels/baseElement.h"
#include "app/game/model/boardText.h"
#include "app/game/model/water.h"
#include "tools/levelAssets/levelFiles.h"
#include "tools/levelPlayers/randomGame.h"

#include <algorithm>
#include <iterator>
#include <sstream>

namespace {

class RandomPlay : public testing::TestWithParam<std::string> {
protected:
    void SetUp() override {
        const LevelReading level = readLevelFile(GetParam() + ".json");
        // A fatal failure here keeps the test body from running, so the tests may use design
        // unchecked.
        ASSERT_TRUE(level.design) << testing::PrintToString(level.faults);
        design = level.design;
    }

    std::shared_ptr<const LevelDesign> design;
};

TEST_P(RandomPlay, NeverBreaksALevel) {
    for (unsigned seed = 1; seed <= 3; ++seed) {
        RandomGame game(design, seed);
        game.playThrough(1000);
        // A game that dies early would prove little, so each seed must get past round 50.
        EXPECT_GT(game.model().stats.round, 50);
    }
}

// For a pointer or a list the more special overload is chosen over the first. Entities are written
// by their state: the general overload would print a pointer's address, which differs between a
// board and its copy. The blank after each value keeps 1 and 23 apart from 12 and 3.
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

// A part of the model that isn't written here can differ without GoesOnFromACopy noticing.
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

// For a step back: a copy of the board must continue like the original, whatever was played meanwhile.
TEST_P(RandomPlay, GoesOnFromACopy) {
    RandomGame game(design, 7);
    const auto playOn = [&game] {
        std::vector<std::string> states;
        for (int move = 0; move < 25; ++move) {
            game.play();
            states.push_back(describe(game.model()));
        }
        return states;
    };
    for (int i = 0; i < 8 && !game.model().isLevelDead(); ++i) {
        const LevelModel copy = game.model();
        // The source of chance is copied with the model, since the same moves come again only if
        // both are put back.
        const RepeatableEnvironment chance = game.environment;
        const std::string before = describe(game.model());
        ASSERT_EQ(describe(copy), before);
        const std::vector<std::string> first = playOn();
        ASSERT_EQ(describe(copy), before) << "the abandoned line of play leaves no trace";

        game.controler.restoreModel(copy);
        game.use(&LevelControler::useBackStepProp);
        ASSERT_EQ(describe(game.model()), before);
        // Everything random is repeated. Only the ids of the queues go on, since the view has already used
        // the old ones.
        const int lastQueue = game.environment.nextQueueId();
        game.environment = chance;
        while (game.environment.nextQueueId() < lastQueue) {
        }
        // The second run also leaves the game 25 moves further on, so each pass starts from a
        // later position.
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

// Small boards, each with many elements of a few kinds.
INSTANTIATE_TEST_SUITE_P(Designs, RandomPlay,
                         testing::ValuesIn(in("tests/app/game/levels/designs",
                                              {"bears", "belts", "bosses", "boxes", "creatures", "doors",
                                               "fliers", "goods", "obstacles", "rockDoors", "ropes", "vines",
                                               "water"})));

// A suite of its own, so that its levels don't run through the tests of RandomPlay.
class PackagedLevel : public RandomPlay {};

TEST_P(PackagedLevel, SettlesAfterEachMove) {
    // Each design gets games of its own: one by somebody new, and one by somebody who has won it before.
    for (const bool hasFoundLeaves : {false, true})
        RandomGame(design, static_cast<unsigned>(design->id), hasFoundLeaves).playThrough(100);
}

std::vector<std::string> findPackaged() {
    std::vector<std::string> files;
    for (const auto& file : findLevelFiles("assets/res"))
        files.push_back(file.parent_path() / file.stem());
    return files;
}

INSTANTIATE_TEST_SUITE_P(All, PackagedLevel, testing::ValuesIn(findPackaged()));

} // namespace
