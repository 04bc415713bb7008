/*
 * Turns the daily limits of the table into rows that are found by key. `read` refills the map from
 * fixed keys, and `at` only looks one up.
 */
#include "app/config/dailyRoutineConfig.h"

#include "app/config/dataTable.h"
#include "base/errors.h"

void DailyRoutineConfig::read() {
    rows.clear();
    readTable("config/dailyRoutineConfig.json", [this](const SourceValue& table, Faults& faults) {
        Properties routines(table, faults);
        for (const char* const key : {"signIn", "infiniteMode", "daytimeStrength", "eveningStrength"}) {
            // The subscript creates the row before the value is looked for, so `at` finds the key
            // even then.
            RoutineRow& routine = rows[key]; // one that is missing may be done no times a day
            if (const SourceValue* const value = routines.demand(key)) {
                Properties row(*value, faults);
                // Hours become seconds: an `endHour` of 24 gives 86400.
                routine = {row.whole("limitNumber", 1, 1000), row.whole("startHour", 0, 24) * 3600,
                           row.whole("endHour", 0, 24) * 3600};
            }
        }
    });
}

const RoutineRow& DailyRoutineConfig::at(std::string_view key) const {
    const auto found = rows.find(key);
    require(found != rows.end(), "There is no daily routine " + std::string(key));
    return found->second;
}
