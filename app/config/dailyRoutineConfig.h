// What may be done a limited number of times a day: the table `config/dailyRoutineConfig.json`.
#pragma once

#include "app/boot/readAssets.h"
#include "base/current.h"

#include <map>
#include <string>
#include <string_view>

struct RoutineRow {
    int limitNumber = 0; // times a day
    int startTime = 0;   // seconds since midnight; open from `startTime` to `endTime`, both included
    int endTime = 0;
};

class DailyRoutineConfig final : public Current<DailyRoutineConfig> {
public:
    // An unknown key throws, since it can only be a mistake in the code.
    const RoutineRow& at(std::string_view key) const;

private:
    void read();

    std::map<std::string, RoutineRow, std::less<>> rows;
    Connection reading = readAssets([this] { read(); });
};
inline DailyRoutineConfig& dailyRoutineConfig() {
    return DailyRoutineConfig::alive();
}
