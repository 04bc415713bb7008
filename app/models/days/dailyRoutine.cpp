/*
 * Counts how often each routine was done, in the player's record, and checks it against the
 * configured limit and hours. A timer compares the date of the last check that found a new day
 * with today's, and clears all counts when a later day has begun.
 */
#include "app/models/days/dailyRoutine.h"

#include "app/event/eventBus.h"
#include "app/models/account/playerInfo.h"
#include "engine/engine.h"

#include <tuple>

namespace {

constexpr double DAY_CHECK = 5; // seconds

// Tuples compare the year first, then month and day, so a smaller one is an earlier date.
auto dateOf(int64_t time) {
    const LocalTime local = engine().clock->local(time);
    return std::tuple(local.year, local.month, local.day);
}

} // namespace

DailyRoutine::DailyRoutine() {
    checking = engine().timers.every(DAY_CHECK, [this](double) { checkDay(); });
}

void DailyRoutine::completeRoutine(std::string_view key) {
    require(!isRoutineCompleted(key), "IllegalState!");
    ++playerInfo().record.routines[std::string(key)];
}

bool DailyRoutine::isRoutineCompleted(std::string_view key) const {
    const auto& counts = playerInfo().record.routines;
    const auto found = counts.find(key);
    return (found == counts.end() ? 0 : found->second) >= dailyRoutineConfig().at(key).limitNumber;
}

bool DailyRoutine::isRoutineOpenTime(std::string_view key) const {
    const RoutineRow& routine = dailyRoutineConfig().at(key);
    const LocalTime now = engine().clock->local();
    // Seconds since local midnight: 09:30:00 gives 34200. Both ends of the span count as open.
    const int second = (now.hour * 60 + now.minute) * 60 + now.second;
    return routine.startTime <= second && second <= routine.endTime;
}

void DailyRoutine::checkDay() {
    PlayerRecord& player = playerInfo().record;
    const int64_t now = engine().clock->seconds();
    const auto today = dateOf(now), lastDay = dateOf(player.lastRoutineTime);
    if (today == lastDay)
        return;
    // Stored even when the clock went back: from the 10th to the 8th the counts stay, and the 9th
    // clears them.
    player.lastRoutineTime = now;
    if (today < lastDay)
        return; // the clock was set back, so the next midnight begins a new day
    player.routines.clear();
    eventBus().dispatch(eventType::receive_strength_change);
}
