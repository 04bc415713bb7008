#include "app/config/cityAniNameConfig.h"

#include "app/config/dataTable.h"

void CityAniNameConfig::read() {
    cities.clear();
    readTable("config/cityAniNameConfig.json", [this](const SourceValue& table, Faults& faults) {
        for (const SourceValue& value : table.items) {
            Properties row(value, faults);
            CityLook city{.skeleton = row.text("cityJsonJsonSource"), .anchor = row.pair("anchor", {})};
            for (const SourceValue& part : row.list("buildings")) {
                Properties building(part, faults);
                const Vec2 size = building.pair("buildSize", {});
                city.buildings.push_back(
                    {building.text("aniName"),
                     building.whole("localZOrder", static_cast<int>(city.buildings.size()) + 1),
                     {size.x, size.y}});
            }
            cities.push_back(std::move(city));
        }
    });
}

const CityLook* CityAniNameConfig::getCity(int cityId) const {
    return cityId >= 1 && cityId <= std::ssize(cities) ? &cities[static_cast<size_t>(cityId) - 1] : nullptr;
}
