// The maps of infinite runs. A map that can't be finished would end every run that reaches it.
#include "app/game/levels/levelReader.h"
#include "app/game/model/headlessPlayer.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"
#include "app/game/model/water.h"
#include "tools/levelAssets/levelFiles.h"
#include "tools/levelPlayers/levelPlayers.h"

namespace {

TEST(StreamMaps, LeadOnToOthersAndAreFinished) {
    int numMaps = 0;
    for (const auto& file : findLevelFiles("assets/res")) {
        const auto design = readLevelFile(file).design;
        if (!design || !design->stream)
            continue;
        ++numMaps;
        EXPECT_TRUE(std::filesystem::exists(file.parent_path() /
                                            (std::to_string(design->stream->nextLevel) + ".json")))
            << file;
        bool isFinished = false;
        for (unsigned seed = 1; seed <= 5 && !isFinished; ++seed)
            isFinished = playLevel(PlayerKind::PLANNER, design, 0, seed).isWon;
        EXPECT_TRUE(isFinished) << file;
    }
    EXPECT_EQ(numMaps, 50);
}

// On a reward map, the player doesn't open the way. The board clears itself, again and again.
TEST(StreamMaps, OpenByThemselvesWhenTheyAreRewards) {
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
