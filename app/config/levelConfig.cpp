#include "app/config/levelConfig.h"

#include "engine/engine.h"
#include "engine/files/json.h"

#include <algorithm>

void LevelConfig::read() {
    const Files& files = engine().files;
    table = readLevelTable(files.read("config/levelConfig.json").value_or(""),
                           files.read("config/mapConfig.json").value_or(""));
    for (const std::string& fault : table.faults)
        logLine(fault);
    failures.clear();
}

const LevelRow* LevelConfig::getRow(int levelId) const {
    const auto found = table.levels.find(levelId);
    return found == table.levels.end() ? nullptr : &found->second;
}

int LevelConfig::getMapIdByLevelId(int levelId) const {
    const auto holds = [levelId](const CityLevels& city) {
        return isNormalLevel(levelId) ? city.head <= levelId && levelId <= city.tail
                                      : std::ranges::find(city.hideLevels, levelId, &HideLevel::levelId) !=
                                            city.hideLevels.end();
    };
    const auto found = std::ranges::find_if(table.cities, holds);
    return found == table.cities.end() ? 1 : static_cast<int>(found - table.cities.begin()) + 1;
}

std::optional<int> LevelConfig::expectedFailures(int levelId) const {
    const LevelRow* const row = getRow(levelId);
    if (!row)
        return {};
    const auto [known, isNew] = failures.try_emplace(row->fileId);
    if (isNew) {
        const Json design = readJson(engine().files, "levels/" + std::to_string(row->fileId) + ".json");
        if (const Json& difficulty = design["difficulty"]; difficulty.isObject())
            known->second = difficulty["expectedFailures"].integer();
    }
    return known->second;
}
