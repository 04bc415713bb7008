// The maps of infinite runs. A map that can't be finished would end every run that reaches it.
#include "app/game/levels/levelReader.h"
#include "app/game/model/headlessPlayer.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"
#include "app/game/model/water.h"
#include "tools/levelAssets/levelFiles.h"
#include "tools/levelPlayers/levelPlayers.h"

namespace {

std::vector<std::filesystem::path> findMaps() {
    std::vector<std::filesystem::path> maps = findLevelFiles("assets/res");
    std::erase_if(maps, [](const auto& file) {
        const auto design = readLevelFile(file).design;
        return !design || !design->stream;
    });
    return maps;
}

// Each part of this test plays some of the maps.
class StreamMapsTest : public testing::TestWithParam<size_t> {};

constexpr size_t PARTS = 10;
INSTANTIATE_TEST_SUITE_P(Part, StreamMapsTest, testing::Range(size_t{0}, PARTS));

TEST_P(StreamMapsTest, LeadOnToOthersAndAreFinished) {
    const auto maps = findMaps();
    EXPECT_EQ(maps.size(), 50u);
    for (size_t i = GetParam(); i < maps.size(); i += PARTS) {
        const auto design = readLevelFile(maps[i]).design;
        EXPECT_TRUE(std::filesystem::exists(maps[i].parent_path() /
                                            (std::to_string(design->stream->nextLevel) + ".json")))
            << maps[i];
        bool isFinished = false;
        for (unsigned seed = 1; seed <= 5 && !isFinished; ++seed)
            isFinished = playLevel(PlayerKind::PLANNER, design, 0, seed).isWon;
        EXPECT_TRUE(isFinished) << maps[i];
    }
}

// On a reward map, the player doesn't open the way. The board clears itself, again and again.
TEST(RewardMaps, OpenByThemselves) {
    for (const int id : {3128, 3523, 3525, 3527, 3721, 3722}) {
        RepeatableEnvironment environment;
        HeadlessPlayer view;
        LevelSetup setup{readLevelFile("assets/res/levels/" + std::to_string(id) + ".json").design};
        setup.isRewardLevel = true;
        LevelControler level(setup, environment, view);
        int passes = 0;
        for (; passes < 10 && !isFindWaterExit(level.getModel()); ++passes) {
            level.clearAll([] {});
            environment.runFrames();
        }
        EXPECT_LE(passes, 4) << id;
        EXPECT_THAT(level.getModel().reward.totalBoxes, testing::AllOf(testing::Ge(8), testing::Le(15)))
            << id;
    }
}

} // namespace
