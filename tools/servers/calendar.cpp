#include "tools/servers/calendar.h"

#include <cmath>
#include <ctime>

Day Calendar::today() const {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    ::localtime_r(&now, &local);
    const double days = static_cast<double>(now + local.tm_gmtoff) / length;
    const int number = static_cast<int>(days) + skipped;
    const double restTime = (1 - std::fmod(days, 1)) * length;
    constexpr int WEEK = 7, MONDAY = 3; // days from a Monday to January 1, 1970
    const int laterDays = WEEK - 1 - (number + MONDAY) % WEEK;
    return {.number = number,
            .restTime = static_cast<int>(std::ceil(restTime)),
            .week = (number + MONDAY) / WEEK,
            .weekRestTime = static_cast<int>(std::ceil(restTime + laterDays * length))};
}
