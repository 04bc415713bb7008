#include "app/models/cityBuildInfoHelper.h"

#include "app/config/levelConfig.h"
#include "app/models/levelInfo.h"
#include "app/models/tableText.h"
#include "engine/engine.h"

#include <algorithm>

CityBuildInfoHelper::CityBuildInfoHelper(const Files::Path& accountFolder)
    : file(engine().files, accountFolder / "city/city_build_info",
           [this](std::string_view text) { return read(text); }) {
    // The levels know it, too, as long as no star can be spent. They are right where the game was killed
    // between the two files, or this one is lost.
    std::map<int, int> won;
    for (const auto& [levelId, detail] : levelInfo().getAllLevelDetail())
        won[levelConfig().getMapIdByLevelId(levelId)] += detail.star;
    for (const auto& [cityId, count] : won)
        stars[cityId] = std::max(stars[cityId], count);
}

int CityBuildInfoHelper::getCityStarsNum(int cityId) const {
    const auto found = stars.find(cityId);
    return found == stars.end() ? 0 : found->second;
}

void CityBuildInfoHelper::setCityStarsNum(int cityId, int count) {
    stars[cityId] = count;
    save();
}

bool CityBuildInfoHelper::read(std::string_view text) {
    const auto table = readTable(text);
    if (!table)
        return false;
    for (const auto& [cityId, city] : table->members())
        stars[std::atoi(cityId.c_str())] = city["cityStars"].integer();
    return true;
}

void CityBuildInfoHelper::save() {
    Json cities;
    for (const auto& [cityId, count] : stars)
        cities.set(std::to_string(cityId), Json{{"mapId", cityId}, {"cityStars", count}});
    file.save(writeTable(cities, TableKeys::NUMBERS_BARE));
}
