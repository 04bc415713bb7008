/*
 * Checks when a daily routine is open: within the hours of its table, and again on the next day
 * once it was completed. The tests move the local clock, let the game run for some seconds so that
 * it can notice a new day, and ask isRoutineOpen.
 */
#include "app/models/days/dailyRoutine.h"

#include "app/event/eventBus.h"
#include "app/models/models.h"
#include "tests/app/gameTest.h"

namespace {

class DailyRoutineTest : public GameTest {
protected:
    DailyRoutineTest() {
        // The clock is set before the models load, so they begin at midnight.
        setTime(0, 0, 0);
        models().initFromDisk("");
    }

    // Today, by the local clock.
    void setTime(int hour, int minute, int second) {
        const LocalTime now = clock->local();
        // Hour 24 leads to the next midnight: from 23:59:06 it adds 3600 - 3540 - 6 = 54 seconds.
        clock->wall += (hour - now.hour) * 3600 + (minute - now.minute) * 60 + second - now.second;
    }
};

TEST_F(DailyRoutineTest, IsOpenWithinItsHours) {
    setTable("dailyRoutineConfig.json",
             R"({"daytimeStrength": {"limitNumber": 1, "startHour": 12, "endHour": 14},
                 "signIn": {"limitNumber": 1, "startHour": 0, "endHour": 24}})");
    // Built after setTable, so that it reads the table above.
    const DailyRoutine routine;
    struct {
        const char* key;
        int hour, minute, second;
        bool isOpen;
    } const cases[] = {
        {"daytimeStrength", 11, 59, 59, false},
        {"daytimeStrength", 12, 0, 0, true},
        {"daytimeStrength", 14, 0, 0, true},
        {"daytimeStrength", 14, 0, 1, false},
        {"signIn", 0, 0, 0, true},
        {"signIn", 23, 59, 59, true},
        {"infiniteMode", 12, 0, 0, false}, // missing in the table
    };
    for (const auto& [key, hour, minute, second, isOpen] : cases) {
        setTime(hour, minute, second);
        EXPECT_EQ(routine.isRoutineOpen(key), isOpen)
            << key << " at " << hour << ":" << minute << ":" << second;
    }
}

TEST_F(DailyRoutineTest, WhatIsDoneOpensAgainTheNextDay) {
    int notices = 0;
    EventBindings bindings(eventBus());
    bindings.bind(eventType::receive_strength_change, [&] { ++notices; });
    const auto isOpen = [] { return dailyRoutine().isRoutineOpen("infiniteMode"); };

    setTime(23, 59, 0);
    dailyRoutine().completeRoutine("infiniteMode");
    EXPECT_FALSE(isOpen());
    EXPECT_THROW(dailyRoutine().completeRoutine("infiniteMode"), std::logic_error);
    models().initFromDisk("");
    seconds(6);
    EXPECT_FALSE(isOpen());
    setTime(24, 0, 0);
    seconds(6);
    EXPECT_TRUE(isOpen());
    // One notice in all: neither the completion nor the restart sends one.
    EXPECT_EQ(notices, 1);

    dailyRoutine().completeRoutine("infiniteMode");
    clock->wall -= 86400; // the player sets the clock back
    seconds(6);
    EXPECT_FALSE(isOpen());
    // This is the date of the completion again, and still the routine opens, because a midnight
    // has passed since the date that the set-back clock showed.
    clock->wall += 86400; // the next midnight has passed
    seconds(6);
    EXPECT_TRUE(isOpen());
}

} // namespace
