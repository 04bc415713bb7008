#include "app/game/elementModels/baseElement.h"
#include "app/game/levels/levelReader.h"
#include "app/game/model/boardText.h"
#include "app/game/model/headlessPlayer.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <sstream>

namespace {

void expectSettled(const ElementGrids& grids) {
    for (const ElementGrid& grid : grids.all()) {
        ASSERT_FALSE(grid.isEmpty() && (grid.isSuppliable() || grid.isAboveCanDropElement()))
            << grid.getRow() << "," << grid.getColumn();
    }
}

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

struct Play {
    Play(const std::shared_ptr<const LevelDesign>& design, unsigned seed)
        : environment(seed),
          controler({design}, environment, player) {}

    // False when the cell that chance picks can't be tapped.
    bool tap() {
        LevelModel& model = controler.getModel();
        const GridPos grid{environment.random(1, model.getMaxRow()),
                           environment.random(1, model.getMaxColumn())};
        if (!model.canClear(grid)) {
            return false;
        }
        controler.clear(grid);
        environment.runFrames();
        return true;
    }

    RepeatableEnvironment environment;
    HeadlessPlayer player;
    LevelControler controler;
};

// Whatever is tapped, every move ends with a settled board and a view that has nothing left to play.
TEST_P(RandomPlay, NeverBreaksALevel) {
    for (unsigned seed = 1; seed <= 3; ++seed) {
        Play play(design, seed);
        LevelModel& model = play.controler.getModel();
        for (int tap = 0; tap < 1000 && !model.isLevelDead(); ++tap) {
            const int round = model.stats.round;
            if (!play.tap()) {
                continue;
            }
            ASSERT_EQ(model.stats.round, round + 1);
            ASSERT_TRUE(play.player.isIdle());
            ASSERT_EQ(*model.numFlyingGoods, 0);
            expectSettled(model.grids);
        }
        EXPECT_GT(model.stats.round, 50);
        EXPECT_EQ(play.environment.getLogged(), std::vector<std::string>{});
        EXPECT_EQ(play.player.getErrors(), std::vector<std::string>{});
    }
}

// All that later moves depend on, as far as it can be told in a few words.
std::string describe(const LevelModel& model) {
    std::ostringstream text;
    text << model.stats.round << " " << model.stats.totalScore << " " << model.numTotalColor << " "
         << model.numClearedPoisons << " " << model.getNumOfBearCoveredGrids();
    for (const Goal& goal : model.stats.goals) {
        text << " " << goal.remainNum();
    }
    for (const auto& vine : model.vines) {
        text << " " << vine->getId() << "/" << vine->getLength();
    }
    for (const ElementGrid& grid : model.grids.all()) {
        text << (grid.getColumn() == 1 ? "\n" : " ") << describeGrid(grid);
        for (const ElementPtr& element : grid.getElements()) {
            text << "#" << element->getId() << "." << element->getStatus().state;
        }
    }
    return text.str() + "\n";
}

TEST_P(RandomPlay, GoesOnFromACopyAsIfNothingHadHappened) {
    Play play(design, 4);
    const auto playOn = [&play] {
        std::string states;
        for (int i = 0; i < 40; ++i) {
            play.tap();
            states += describe(play.controler.getModel());
        }
        return states;
    };
    for (int i = 0; i < 3; ++i) {
        const LevelModel copy = play.controler.getModel();
        const RepeatableEnvironment chance = play.environment;
        const std::string before = describe(copy);
        const std::string first = playOn();
        ASSERT_EQ(describe(copy), before) << "the abandoned line of play leaves no trace";
        play.controler.restoreModel(copy);
        play.environment = chance;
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
                                               "fliers", "goods", "obstacles", "rockDoors", "ropes",
                                               "vines"})));

} // namespace
