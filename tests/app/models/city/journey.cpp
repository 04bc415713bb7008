/*
 * Checks which city the player has entered, which is the last one open and which one waits to be
 * entered. The tests win levels, call enterCity or replace the progress, and compare all three
 * numbers as one text, where 0 pending means that no city waits.
 */
#include "app/models/city/journey.h"

#include "app/models/account/accountInfo.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "tests/app/gameTest.h"

namespace {

class JourneyTest : public GameTest {
protected:
    JourneyTest() { models().initFromDisk(""); }

    // Goes on after the highest level passed, so repeated calls win new levels only, and a lower
    // target does nothing.
    static void passUpTo(int lastLevel) {
        for (int levelId = levelInfo().getMaxPassedLevelId() + 1; levelId <= lastLevel; ++levelId)
            levelInfo().win(levelId, 1, 1000);
    }
    static void startAgain() { models().initFromDisk(""); }
    static std::string cities() {
        return std::to_string(highestCityEntered()) + " entered, " + std::to_string(lastOpenCity()) +
               " open, " + std::to_string(pendingCity()) + " pending";
    }
};

TEST_F(JourneyTest, TheNextCityWaitsUntilThePlayerHasMovedThere) {
    EXPECT_EQ(cities(), "1 entered, 1 open, 0 pending");
    passUpTo(14);
    EXPECT_EQ(cities(), "1 entered, 1 open, 0 pending");
    passUpTo(15);
    EXPECT_EQ(cities(), "1 entered, 1 open, 2 pending");
    startAgain();
    accountInfo().setAccountId(4711); // the first login to the servers
    EXPECT_EQ(cities(), "1 entered, 1 open, 2 pending");
    enterCity(2);
    EXPECT_EQ(cities(), "2 entered, 2 open, 0 pending");
    startAgain();
    EXPECT_EQ(cities(), "2 entered, 2 open, 0 pending");
}

TEST_F(JourneyTest, ProgressFromElsewhereNeverLeavesAHole) {
    passUpTo(40);
    EXPECT_EQ(cities(), "2 entered, 2 open, 3 pending") << "on a new phone";
    enterCity(3);
    // The override leaves level 1 alone. City 3 stays entered though it is closed again, so
    // winning the levels back leaves nothing pending.
    levelInfo().setSyncResponse({.based = {{1, {.levelId = 1, .star = 1}}}}, SyncResult::OVERRIDE,
                                levelInfo().snapshot());
    EXPECT_EQ(cities(), "3 entered, 1 open, 0 pending");
    passUpTo(40);
    EXPECT_EQ(cities(), "3 entered, 3 open, 0 pending");
    // Cities 4 to 12 count as entered without a call of enterCity.
    passUpTo(420);
    EXPECT_EQ(cities(), "12 entered, 12 open, 0 pending") << "there is no thirteenth city";
}

} // namespace
