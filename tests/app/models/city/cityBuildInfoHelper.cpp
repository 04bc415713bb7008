/*
 * Checks the record of the cities: paying for a stage with stars, finishing it, collecting
 * bubbles, and reading and writing the saved table. A stage goes through updateCityStarNum, which
 * takes the stars and starts the countdown, and onEndBuilding, which raises the building's
 * process. The tests win stars first, then move the clock or load the models again to see what
 * survives. The last test works on the text of the table alone, without a player.
 */
#include "app/models/city/cityBuildInfoHelper.h"

#include "app/config/cityConfig.h"
#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/models/account/tableText.h"
#include "app/models/city/cityFile.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

namespace {

constexpr double YEAR = 365 * 86400.0;

class CityRecordTest : public GameTest {
protected:
    CityRecordTest() { models().initFromDisk(""); }

    // The writable files are finished before the models are read from them again, so that the
    // latest changes are there to be read.
    void restart() {
        machine.files.finish(machine.files.writable);
        models().initFromDisk("");
    }
    // Three stars a level, with the rest in the last one: 7 stars are levels 1 to 3 with 3, 3 and
    // 1. It begins at level 1, so it suits a player who has won nothing yet.
    static void winStars(int count) {
        for (int level = 1; count > 0; ++level, count -= 3)
            levelInfo().win(level, std::min(count, 3), 1000);
    }
    static BuildingRecord& house() { return cityBuildInfoHelper().onGetBuildingInfo(1, 1); }
};

TEST_F(CityRecordTest, AStageGoesFromPaidToStandingByTheClock) {
    const BuildingStage first = *cityConfig().getStage(1, 1, 1);
    const double time = first.costTime;
    struct Case {
        const char* name;
        std::function<void()> happening;
        double left; // seconds until the stage is finished, right after it was paid
    };
    // The countdown follows the clock through a restart and can go below zero: a stage of 30
    // seconds would stand at -30 after 60. A clock that was set back can't make it longer than the
    // full time. A second tap takes no more stars.
    const Case cases[] = {
        {"time", [&] { clock->wall += 1; }, time - 1},
        {"a restart", [&] { restart(); }, time},
        {"a restart after its end", [&] { clock->wall += 60, restart(); }, time - 60},
        {"a clock that was set back", [&] { clock->wall -= YEAR; }, time},
        {"a second tap", [&] { EXPECT_EQ(cityBuildInfoHelper().updateCityStarNum(1, 1), 0); }, time},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        // Removing the saved player lets every case begin without stars or buildings.
        machine.files.remove(machine.files.writable / "usr");
        models().initFromDisk("");
        CityBuildInfoHelper* cities = &cityBuildInfoHelper();
        EXPECT_EQ(cities->ifCanStartBuild(1, 1), BuildAnswer::STARS_NOT_ENOUGH);
        EXPECT_FALSE(cities->isCanBuild(1));
        // One star more than the price, so that one is left over and shows how much was taken.
        winStars(first.costStar + 1);
        EXPECT_EQ(cities->updateCityStarNum(1, 1), first.costStar);
        each.happening();
        // The models may have been loaded again by now, so the helper is fetched anew.
        cities = &cityBuildInfoHelper();
        EXPECT_NEAR(cities->onCountDown(1, 1), each.left, 0.001);
        EXPECT_EQ(cities->getCityStarsNum(1), 1);
        EXPECT_EQ(cities->getCityProgress(1), first.costStar);

        int ends = 0;
        EventBindings bindings(eventBus());
        bindings.bind(eventType::end_building, [&](const BuildingPlace&) { ++ends; });
        // The helper doesn't wait for the countdown here: the stage ends even with time left. The
        // second call finds nothing being built and must not send the event again.
        cities->onEndBuilding(1, 1);
        cities->onEndBuilding(1, 1);
        EXPECT_EQ(ends, 1);
        EXPECT_EQ(house().process, 1);
        // -1 means that nothing is being built.
        EXPECT_EQ(cities->onCountDown(1, 1), -1);
        EXPECT_EQ(cities->ifCanStartBuild(1, 1), BuildAnswer::STARS_NOT_ENOUGH);
    }
}

TEST_F(CityRecordTest, AFinishedHouseTakesNoMoreStars) {
    int cost = 0;
    for (const CityBuilding& building : cityConfig().getCity(1)->buildings)
        for (const BuildingStage& stage : building.stages)
            cost += stage.costStar;
    // Exactly the price of all stages, so isCanBuild holds up to the last stage and the stars end
    // at 0.
    winStars(cost);
    CityBuildInfoHelper& cities = cityBuildInfoHelper();
    for (int building = 1; building <= 5; ++building)
        for (int stage = 1; stage <= 3; ++stage) {
            EXPECT_FALSE(cities.onGetCityBuildingStatus(1));
            EXPECT_TRUE(cities.isCanBuild(1));
            EXPECT_GT(cities.updateCityStarNum(1, building), 0);
            cities.onEndBuilding(1, building);
        }
    EXPECT_TRUE(cities.onGetCityBuildingStatus(1));
    EXPECT_FALSE(cities.isCanBuild(1));
    EXPECT_EQ(cities.getCityStarsNum(1), 0);
    EXPECT_EQ(cities.ifCanStartBuild(1, 1), BuildAnswer::BUILDING_PROCESS);
    EXPECT_THAT(cities.onGetCityInfo(1).newCompletedBuildings, testing::ElementsAre(1, 2, 3, 4, 5));
}

TEST_F(CityRecordTest, ABubbleGrowsWhileItWaits) {
    bubbleConfig().createCD = 3600;
    bubbleConfig().growth = {.duration = 3600, .amount = 100, .limit = 500};
    const int leaves = itemConfig().idEnum("lvYeZi");
    const BubbleRow gift{.type = BubbleAward::GREEN_LEAF, .itemId = leaves, .count = 500};
    struct Case {
        bool isAuto;
        double wait;
        int count;
    };
    // Growth is 100 for each 3600 seconds, up to 500 on top of the gift: one hour makes 600, a
    // year 1000. A clock set back takes nothing away, and an automatic bubble stays at 500.
    for (const auto& [isAuto, wait, count] :
         {Case{false, 0, 500}, Case{false, 3600, 600}, Case{false, YEAR, 1000}, Case{false, -YEAR, 500},
          Case{true, YEAR, 500}}) {
        cityBuildInfoHelper().onCreateBubble(1, 1, gift, isAuto);
        restart();
        clock->wall += wait;
        const auto award = cityBuildInfoHelper().onDestroyBubble(1, 1);
        ASSERT_TRUE(award);
        EXPECT_EQ(award->count, count) << wait;
        // The award is handed out once; a second call finds no bubble.
        EXPECT_FALSE(cityBuildInfoHelper().onDestroyBubble(1, 1));
    }
    EXPECT_FALSE(cityBuildInfoHelper().onUpdateBubble(1, 1)); // there is no finished building yet
    house().isActiveBubble = true;
    // The last bubble was made a year ago and removed just now, so the wait doesn't count from its
    // making.
    EXPECT_FALSE(cityBuildInfoHelper().onUpdateBubble(1, 1)); // too soon
    clock->wall += 3600;
    EXPECT_TRUE(cityBuildInfoHelper().onUpdateBubble(1, 1));
    EXPECT_FALSE(cityBuildInfoHelper().onUpdateBubble(1, 1));
}

TEST_F(CityRecordTest, FilesOfOlderAndNewerGamesAreRead) {
    const auto older = decodeCities("doload{ [1] = { [\"mapId\"] = 1, [\"cityStars\"] = 7, }, }");
    ASSERT_TRUE(older);
    // Cities and buildings that the text leaves out are filled in, so the lists have their full
    // length.
    EXPECT_EQ(older->cities.size(), cityConfig().getList().size());
    EXPECT_EQ(older->cities[0].cityStars, 7);
    EXPECT_EQ(older->cities[0].buildings.size(), 5u);

    const auto forged = decodeCities("doload{ [1] = { [\"cityProgress\"] = 2147483647, }, }");
    ASSERT_TRUE(forged);
    EXPECT_EQ(forged->cities[0].cityProgress, 1'000'000);

    // Process 9 is cut to the three stages there are, and a finished house can't be under
    // construction. Building 6 and city 13 are unknown here, but they must come out of encode
    // again, or a newer game would lose them.
    const auto newer = decodeCities("doload{ [1] = { [1] = { [\"process\"] = 9, [\"buildStatus\"] = true, },"
                                    " [6] = { [\"process\"] = 2, }, }, [13] = { [\"cityStars\"] = 4, }, }");
    ASSERT_TRUE(newer);
    EXPECT_EQ(newer->cities[0].buildings[0].process, 3);
    EXPECT_FALSE(newer->cities[0].buildings[0].buildStatus);
    const auto written = readTable(encode(*newer));
    ASSERT_TRUE(written);
    EXPECT_EQ((*written)["1"]["6"]["process"].integer(), 2);
    EXPECT_EQ((*written)["13"]["cityStars"].integer(), 4);
    EXPECT_THAT(logLines, testing::Contains(testing::HasSubstr("they are kept")));
}

} // namespace
