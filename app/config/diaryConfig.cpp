/*
 * Builds each city's diary from the table and finds it by the city's number. `read` goes through
 * the rows in order, so a row's place decides its city. While reading, it asks the city
 * configuration about building stages, so that must be usable by then.
 */
#include "app/config/diaryConfig.h"

#include "app/config/cityConfig.h"
#include "app/config/dataTable.h"

void DiaryConfig::read() {
    cities.clear();
    readTable("config/diaryConfig.json", [this](const SourceValue& table, Faults& faults) {
        for (const SourceValue& value : table.items) {
            Properties row(value, faults);
            CityDiary& city = cities.emplace_back();
            // Taken after the row was added, so the first city gets 1.
            const int cityId = static_cast<int>(cities.size());
            for (const SourceValue& each : row.list("records")) {
                Properties record(each, faults);
                city.records.push_back({.maxPassedLevelId = record.whole("maxPassedLevelId", 0),
                                        .buildingId = record.whole("buildingId", 0),
                                        .buildingLevel = record.whole("buildingLevel", 0),
                                        .writer = record.text("writer"),
                                        .sketch = record.whole("sketch", 1),
                                        .text = readTwinText(record, "text")});
                const DiaryRecord& read = city.records.back();
                // A record without a building has no stage to check. One with a wrong stage is
                // logged but stays in the list.
                if (read.buildingId != 0 &&
                    !cityConfig().getStage(cityId, read.buildingId, read.buildingLevel))
                    record.fault("buildingLevel", "is no stage of that building");
            }
            for (const SourceValue& each : row.list("photos")) {
                Properties photo(each, faults);
                city.photos.push_back(
                    {readTwinText(photo, "name"), photo.text("friend"), readTwinText(photo, "text")});
            }
        }
    });
}

const CityDiary* DiaryConfig::getCity(int cityId) const {
    // City 1 is at index 0. The pointer leads into `cities`, so it is no longer valid after the
    // next `read`.
    return cityId < 1 || cityId > std::ssize(cities) ? nullptr : &cities[static_cast<size_t>(cityId) - 1];
}
