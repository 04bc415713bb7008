#include "tools/servers/calendar.h"

#include <cmath>
#include <ctime>

Day Calendar::today() const {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    ::localtime_r(&now, &local);
    const double days = static_cast<double>(now + local.tm_gmtoff) / length;
    return {static_cast<int>(days) + skipped, static_cast<int>(std::ceil((1 - std::fmod(days, 1)) * length))};
}
