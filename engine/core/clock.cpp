#include "engine/core/clock.h"

#include <chrono>
#include <ctime>

namespace {

template <typename Duration>
double inSeconds(Duration duration) {
    return std::chrono::duration<double>(duration).count();
}

} // namespace

LocalTime Clock::local(int64_t secondsSinceEpoch) const {
    const auto time = static_cast<std::time_t>(secondsSinceEpoch);
    std::tm parts{};
    localtime_r(&time, &parts);
    return {parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday, parts.tm_hour, parts.tm_min, parts.tm_sec};
}

double SystemClock::now() const {
    return inSeconds(std::chrono::system_clock::now().time_since_epoch());
}

double SystemClock::steady() const {
    return inSeconds(std::chrono::steady_clock::now().time_since_epoch());
}

double SystemClock::processor() const {
    return static_cast<double>(std::clock()) / CLOCKS_PER_SEC;
}
