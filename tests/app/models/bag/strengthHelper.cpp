/*
 * Checks how energy comes back with time, what a level costs and how long unlimited energy lasts.
 * The tests set the shared player record or move the clock, then load the models again or let the
 * game run, and read the record afterwards. With these numbers a point takes 240 seconds, and the
 * maximum starts at 25.
 */
#include "app/models/bag/strengthHelper.h"

#include "app/models/account/playerInfo.h"
#include "app/models/models.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "tests/app/gameTest.h"

namespace {

class StrengthHelperTest : public GameTest {
protected:
    StrengthHelperTest() { models().initFromDisk(""); }

    static PlayerRecord& player() { return playerInfo().record; }
    int64_t waited() const { return clock->seconds() - player().lastStrengthRecoverTime; }
    // Lets time pass, and then lets the game check the energy.
    void wait(double time) {
        clock->wall += time;
        seconds(0.6);
    }
};

TEST_F(StrengthHelperTest, TimeWithoutTheGameCounts) {
    // In the first row 1000 seconds are four waits of 240 and 40 more, so 20 becomes 24. In the
    // third, 15 points use up 3600 of the 90000 seconds, which leaves 86400.
    struct {
        int strength;
        int64_t away;
        int after;
        int64_t waited;
    } const cases[] = {
        {20, 1000, 24, 40},                           // the remaining 40 seconds count for the next point
        {10, 3600, 25, 0},                            // exactly full
        {10, 90000, 25, 86400}, {30, 3600, 30, 3600}, // above the maximum, no energy comes back
        {3, -5000, 3, 0},                             // the clock was set back
    };
    for (const auto& [strength, away, after, waitedAfter] : cases) {
        player().strength = strength;
        player().lastStrengthRecoverTime = clock->seconds() - away;
        models().initFromDisk("");
        EXPECT_EQ(player().strength, after) << strength;
        EXPECT_EQ(waited(), waitedAfter) << strength;
    }
}

TEST_F(StrengthHelperTest, ALevelCostsFiveAndTheNextPointIsAWholeWaitAway) {
    clock->wall += 10000;
    strengthHelper().consumeStrengthForLevel();
    EXPECT_EQ(player().strength, 20);
    wait(238);
    EXPECT_EQ(player().strength, 20);
    // The energy is already below the maximum here, so the wait goes on: 15 points are left, and
    // two seconds later the sixteenth arrives.
    strengthHelper().consumeStrengthForLevel(); // keeps the time that has already passed
    wait(2);
    EXPECT_EQ(player().strength, 16);
    player().strength = 3;
    strengthHelper().consumeStrengthForLevel();
    EXPECT_EQ(player().strength, 0);
}

TEST_F(StrengthHelperTest, AHigherMaximumIsFilledFromNowOn) {
    clock->wall += 10000;
    strengthHelper().increaseMaxStrength();
    EXPECT_EQ(player().strength, 25);
    // The 10000 seconds spent at the old maximum must not count, or the energy would have jumped
    // at once.
    wait(241);
    EXPECT_EQ(player().strength, 26);
}

TEST_F(StrengthHelperTest, UnlimitedEnergyRunsDownOnlyInTheGame) {
    strengthHelper().setUnlimitStrengthRemainTime(3600);
    clock->wall += 3600;
    models().initFromDisk("");
    models().initFromDisk(""); // this must stop the countdown of the first player
    EXPECT_EQ(strengthHelper().getUnlimitStrengthRemainTime(), 3600);
    seconds(10.1);
    // Two countdowns running side by side would leave 3580.
    EXPECT_EQ(strengthHelper().getUnlimitStrengthRemainTime(), 3590);

    strengthHelper().setUnlimitStrengthRemainTime(0);
    // Unlike the time above, the gift runs by the clock, and at exactly 60 seconds it is over.
    player().newbieGift = {.remainStrengthTime = 60, .lastSyncTime = clock->seconds()};
    clock->wall += 59;
    EXPECT_TRUE(strengthHelper().isUnlimitStrength());
    clock->wall += 1;
    EXPECT_FALSE(strengthHelper().isUnlimitStrength());
}

TEST_F(StrengthHelperTest, AClockThatIsSetBackGivesNoEndlessEnergy) {
    newbieGiftHelper::getFirstNewbieGift();
    EXPECT_TRUE(strengthHelper().isUnlimitStrength());
    wait(-30 * 86400);
    EXPECT_LE(strengthHelper().getUnlimitStrengthRemainTime(), 3600);
    wait(3601);
    EXPECT_FALSE(strengthHelper().isUnlimitStrength());
}

} // namespace
