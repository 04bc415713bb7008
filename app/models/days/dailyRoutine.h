// Things that may be done so many times a day, some of them only within certain hours. The routines stand in
// `config/dailyRoutineConfig.json`. A new day, by the player's calendar, sets every count back.
#pragma once

#include "app/config/dailyRoutineConfig.h"
#include "base/current.h"
#include "engine/core/timers.h"

#include <string>
#include <string_view>

class DailyRoutine final : public Current<DailyRoutine> {
public:
    DailyRoutine();

    // Ask `isRoutineOpen` before: once too often is a broken promise in the code.
    void completeRoutine(std::string_view key);
    bool isRoutineCompleted(std::string_view key) const; // as often as a day allows
    bool isRoutineOpenTime(std::string_view key) const;
    bool isRoutineOpen(std::string_view key) const {
        return isRoutineOpenTime(key) && !isRoutineCompleted(key);
    }

private:
    void checkDay();

    const DailyRoutineConfig config;
    Timer checking;
};

inline DailyRoutine& dailyRoutine() {
    return DailyRoutine::alive();
}
