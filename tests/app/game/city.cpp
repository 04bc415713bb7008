#include "app/game/city.h"

#include "app/config/cityAniNameConfig.h"
#include "app/config/cityConfig.h"
#include "app/config/levelConfig.h"
#include "engine/graphics/pictures.h"
#include "engine/layout/layouts.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace {

using CityTest = GameTest;

TEST_F(CityTest, EachCityShowsItsGroundAndEveryStageOfItsBuildings) {
    ASSERT_EQ(cityAniNameConfig().getList().size(), levelConfig().cities().size());
    ASSERT_EQ(cityConfig().getList().size(), levelConfig().cities().size());
    for (int cityId = 1; cityId <= std::ssize(levelConfig().cities()); ++cityId) {
        const CityLook& look = *cityAniNameConfig().getCity(cityId);
        const CityCosts& costs = *cityConfig().getCity(cityId);
        SCOPED_TRACE(look.skeleton);
        Skeleton skeleton(look.skeleton);
        skeleton.loop("dizuo");
        // Otherwise, all buildings would be beside their places.
        EXPECT_NEAR(skeleton.bonePosition("dizuo").x, look.anchor.x, 0.01);
        EXPECT_NEAR(skeleton.bonePosition("dizuo").y, look.anchor.y, 0.01);
        skeleton.loop("dizuo2");
        skeleton.loop("finish");

        int stars = 0;
        ASSERT_EQ(look.buildings.size(), 5);
        ASSERT_EQ(costs.buildings.size(), 5);
        for (size_t building = 0; building < 5; ++building) {
            const int stages = static_cast<int>(costs.buildings[building].stages.size());
            for (int stage = 1; stage <= stages; ++stage) {
                skeleton.play(look.buildings[building].aniName + std::to_string(stage));
                EXPECT_TRUE(
                    machine.pictures.find(buildingIcon(cityId, static_cast<int>(building) + 1, stage)));
                EXPECT_TRUE(
                    machine.pictures.find(buildingSketch(cityId, static_cast<int>(building) + 1, stage)));
                stars += costs.buildings[building].stages[static_cast<size_t>(stage) - 1].costStar;
            }
        }
        // A player with all stars must be able to finish the whole city.
        const CityLevels& levels = levelConfig().cities()[static_cast<size_t>(cityId) - 1];
        EXPECT_LE(stars, (levels.tail - levels.head + 1) * 3);
        EXPECT_LT(costs.unlockCityProgress, stars);
    }
    EXPECT_THAT(logLines, IsEmpty());
}

// Other things wait for these animations, so each has a limit.
TEST_F(CityTest, TheShowsAroundBuildingsAreThereAndKeepTheirTimes) {
    const struct {
        const char* skeleton;
        const char* animation;
        double most; // seconds that the animation may take at most
    } shows[] = {{"skeletons/qiaoda/qiaoda", "in", 1},
                 {"skeletons/qiaoda/qiaoda", "work", 0.5}, // a finished stage waits for the end of this
                 {"skeletons/qiaoda/qiaoda", "out", 1},
                 {"skeletons/uigougou/uigogo", "doudong", 3}, // it is started again after this time
                 // The diary opens soon after this, and must find the finished stage.
                 {"skeletons/shenji/shenji", "star3", 1},
                 {"skeletons/paopao/paopao", "chuxian", 1.5}, // its contents grow for the same time
                 {"skeletons/paopao/paopao", "xuanfu", 5},
                 {"skeletons/paopao/paopao", "da_xuanfu", 5},
                 {"skeletons/paopao/paopao", "xiaoshi", 1},
                 {"skeletons/citypakage/citypakage", "start", 1},
                 {"skeletons/citypakage/citypakage", "hold", 5},
                 {"skeletons/huanyingqindian/huanyingqindian", "animation", 4},
                 {"skeletons/chenshijianman/csjianman", "chenping", 5},
                 {"skeletons/yanhua/yanhua", "yanghua", 5},
                 {"skeletons/yanhua/yanhuadanzhi", "yanghua_vio", 5},
                 {"skeletons/riji/write", "all", 2}};
    for (const auto& [skeleton, animation, most] : shows) {
        SCOPED_TRACE(std::string(skeleton) + " " + animation);
        const TimelineClip* const clip = machine.layouts.timeline(skeleton)->find(animation);
        ASSERT_TRUE(clip);
        EXPECT_LE(clip->length, most * 60);
        Skeleton(skeleton).play(animation);
    }
    EXPECT_THAT(logLines, IsEmpty());
}

} // namespace
