#include "app/config/dailyRoutineConfig.h"

#include "app/config/dataTable.h"
#include "base/errors.h"

DailyRoutineConfig::DailyRoutineConfig() {
    readTable("config/dailyRoutineConfig.json", [this](const SourceValue& table, Faults& faults) {
        for (const SourceValue& value : table.items) {
            Properties row(value, faults);
            rows[value.key] = {row.whole("limitNumber", 1, 1000), row.whole("startHour", 0, 24) * 3600,
                               row.whole("endHour", 0, 24) * 3600};
        }
    });
}

const RoutineRow& DailyRoutineConfig::at(std::string_view key) const {
    const auto found = rows.find(key);
    require(found != rows.end(), "There is no daily routine " + std::string(key));
    return found->second;
}
