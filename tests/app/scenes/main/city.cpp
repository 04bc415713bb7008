#include "app/scenes/main/city.h"

#include "app/config/cityAniNameConfig.h"
#include "app/config/levelConfig.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace {

using CityTest = GameTest;

TEST_F(CityTest, EachCityHasAGroundWithWhichItsBuildingsMove) {
    ASSERT_EQ(cityAniNameConfig().getList().size(), levelConfig().cities().size());
    for (const CityLook& city : cityAniNameConfig().getList()) {
        SCOPED_TRACE(city.skeleton);
        Skeleton skeleton(city.skeleton);
        skeleton.loop("dizuo");
        // Else all of its buildings would stand beside their places.
        EXPECT_NEAR(skeleton.bonePosition("dizuo").x, city.anchor.x, 0.01);
        EXPECT_NEAR(skeleton.bonePosition("dizuo").y, city.anchor.y, 0.01);
    }
    EXPECT_THAT(logLines, IsEmpty());
}

} // namespace
