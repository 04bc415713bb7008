#include "app/config/worldMapConfig.h"

#include "app/config/dataTable.h"

std::vector<WorldMapRow> readWorldMapConfig() {
    constexpr int MOST = 100;
    std::vector<WorldMapRow> rows;
    readTable("config/worldMapConfig.json", [&](const SourceValue& table, Faults& faults) {
        for (const SourceValue& value : table.items) {
            const size_t faultsBefore = faults.lines.size();
            Properties entry(value, faults);
            const WorldMapRow row{entry.whole("cityId", 1, MOST),
                                  entry.whole("worldMapIdx", 1, WORLD_MAP_PANELS),
                                  entry.whole("idx", 1, MOST)};
            if (faults.lines.size() == faultsBefore)
                rows.push_back(row);
        }
    });
    return rows;
}
