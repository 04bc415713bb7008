/*
 * Builds one CityLook from each row of the table, so a city's id is its place in the list plus
 * one. The numbers of cities and buildings are compared with cityConfig, which must be filled
 * first; a mismatch is reported as a fault, but the rows stay.
 */
#include "app/config/cityAniNameConfig.h"

#include "app/config/cityConfig.h"
#include "app/config/dataTable.h"

#include <fmt/format.h>

void CityAniNameConfig::read() {
    cities.clear();
    readTable("config/cityAniNameConfig.json", [this](const SourceValue& table, Faults& faults) {
        for (const SourceValue& value : table.items) {
            Properties row(value, faults);
            CityLook city{.skeleton = row.text("cityJsonJsonSource"), .anchor = row.pair("anchor", {})};
            for (const SourceValue& part : row.list("buildings")) {
                Properties building(part, faults);
                const Vec2 size = building.pair("buildSize", {});
                // The size is taken before the building is added: the third one finds 2 in the
                // list and hands in 3 for its order.
                city.buildings.push_back(
                    {building.text("aniName"),
                     building.whole("localZOrder", static_cast<int>(city.buildings.size()) + 1),
                     {size.x, size.y}});
            }
            // Must come before the lookup below, which uses the new size of the list as this
            // city's id.
            cities.push_back(std::move(city));
            const CityCosts* const costs = cityConfig().getCity(static_cast<int>(cities.size()));
            if (costs && costs->buildings.size() != cities.back().buildings.size())
                row.fault("buildings", fmt::format("should hold {}, as config/cityConfig.json does",
                                                   costs->buildings.size()));
        }
        if (const size_t count = cityConfig().getList().size(); cities.size() != count)
            faults.add(table, fmt::format("should hold {} cities, as config/cityConfig.json does", count));
    });
}

const CityLook* CityAniNameConfig::getCity(int cityId) const {
    return cityId >= 1 && cityId <= std::ssize(cities) ? &cities[static_cast<size_t>(cityId) - 1] : nullptr;
}
