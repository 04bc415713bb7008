#include "app/game/levels/levelReader.h"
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

class RandomPlay : public testing::TestWithParam<std::string> {};

// Whatever is tapped, every move ends with a settled board and a view that has nothing left to play.
TEST_P(RandomPlay, NeverBreaksALevel) {
    std::ifstream file(GetParam() + ".json");
    std::ostringstream text;
    text << file.rdbuf();
    const LevelReading level = readLevelDesign(text.str(), GetParam());
    ASSERT_TRUE(level.design) << testing::PrintToString(level.faults);

    for (unsigned seed = 1; seed <= 3; ++seed) {
        RepeatableEnvironment environment(seed);
        HeadlessPlayer player;
        LevelControler controler({level.design}, environment, player);
        LevelModel& model = controler.getModel();
        for (int tap = 0; tap < 1000 && !model.isLevelDead(); ++tap) {
            const GridPos grid{environment.random(1, model.getMaxRow()),
                               environment.random(1, model.getMaxColumn())};
            if (!model.canClear(grid)) {
                continue;
            }
            const int round = model.stats.round;
            controler.clear(grid);
            environment.runFrames();
            ASSERT_EQ(model.stats.round, round + 1);
            ASSERT_TRUE(player.isIdle());
            expectSettled(model.grids);
        }
        EXPECT_GT(model.stats.round, 50);
        EXPECT_EQ(environment.getLogged(), std::vector<std::string>{});
        EXPECT_EQ(player.getErrors(), std::vector<std::string>{});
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
