#include "app/config/dailyRoutineConfig.h"

#include "engine/engine.h"
#include "engine/files/json.h"

DailyRoutineConfig::DailyRoutineConfig() {
    const Json table = readJson(engine().files, "config/dailyRoutineConfig.json");
    const auto secondOfDay = [](const Json& hour) { return hour.integer() * 3600; };
    for (const auto& [key, row] : table.members())
        rows[key] = {row["limitNumber"].integer(), secondOfDay(row["startHour"]),
                     secondOfDay(row["endHour"])};
}

const RoutineRow& DailyRoutineConfig::at(std::string_view key) const {
    const auto found = rows.find(key);
    require(found != rows.end(), "There is no daily routine " + std::string(key));
    return found->second;
}
