// Things that may be done a limited number of times a day, some of them only at certain hours. They are
// listed in `config/dailyRoutineConfig.json`. All counts begin again at midnight on the player's calendar.
#pragma once

#include "app/config/dailyRoutineConfig.h"
#include "base/current.h"
#include "engine/core/timers.h"

#include <string>
#include <string_view>

class DailyRoutine final : public Current<DailyRoutine> {
public:
    DailyRoutine();

    // Only allowed while `isRoutineOpen` is true; otherwise it throws.
    void completeRoutine(std::string_view key);
    bool isRoutineCompleted(std::string_view key) const; // done as often as a day allows
    const RoutineRow& rowOf(std::string_view key) const { return dailyRoutineConfig().at(key); }
    bool isRoutineOpenTime(std::string_view key) const;
    bool isRoutineOpen(std::string_view key) const {
        return isRoutineOpenTime(key) && !isRoutineCompleted(key);
    }

private:
    void checkDay();

    Timer checking;
};

inline DailyRoutine& dailyRoutine() {
    return DailyRoutine::alive();
}
