/*
 * Loads the skeleton of each configured city and checks that looks, costs, pictures and levels
 * agree. For a city it sets up the ground, plays every stage of the five buildings while adding up
 * their stars, and then holds the sum against the city's levels. The animations get no check of
 * their own, so the empty log at the end has to cover them.
 */
#include "app/scenes/main/city.h"

#include "app/config/cityAniNameConfig.h"
#include "app/config/cityConfig.h"
#include "app/config/levelConfig.h"
#include "engine/graphics/pictures.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace {

using CityTest = GameTest;

TEST_F(CityTest, EachCityShowsItsGroundAndEveryStageOfItsBuildings) {
    // These stop the test at once, because the loop dereferences what getCity returns for each id.
    ASSERT_EQ(cityAniNameConfig().getList().size(), levelConfig().cities().size());
    ASSERT_EQ(cityConfig().getList().size(), levelConfig().cities().size());
    // Cities, buildings and stages are numbered from 1 but their lists from 0, hence the + 1 and -
    // 1 below.
    for (int cityId = 1; cityId <= std::ssize(levelConfig().cities()); ++cityId) {
        const CityLook& look = *cityAniNameConfig().getCity(cityId);
        const CityCosts& costs = *cityConfig().getCity(cityId);
        SCOPED_TRACE(look.skeleton);
        Skeleton skeleton(look.skeleton);
        skeleton.loop("dizuo");
        // Else all of its buildings would stand beside their places.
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
        // Whoever wins all stars can build all of it.
        const CityLevels& levels = levelConfig().cities()[static_cast<size_t>(cityId) - 1];
        // Head and tail both count: levels 1 to 15, for example, would allow 15 * 3 = 45 stars.
        EXPECT_LE(stars, (levels.tail - levels.head + 1) * 3);
        EXPECT_LT(costs.unlockCityProgress, stars);
    }
    EXPECT_THAT(logLines, IsEmpty());
}

} // namespace
