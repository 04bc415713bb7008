/*
 * Loads the level table, the names of the boards and, on demand, how hard a board is, and answers
 * questions about them. A level's id leads to its row, and the row's `fileId` to its design file.
 * Expected failures are kept by design and not by level, so levels that share a design share the
 * value too.
 */
#include "app/config/levelConfig.h"

#include "app/config/dataTable.h"
#include "engine/engine.h"
#include "engine/files/json.h"

#include <algorithm>

void LevelConfig::read() {
    const Files& files = engine().files;
    table = readLevelTable(files.read("config/levelConfig.json").value_or(""),
                           files.read("config/mapConfig.json").value_or(""));
    for (const std::string& fault : table.faults)
        logLine(fault);
    names.clear();
    readTable("config/levelNames.json", [this](const SourceValue& file, Faults& faults) {
        for (const SourceValue& name : file.items) {
            Properties texts(name, faults);
            names[std::atoi(name.key.c_str())] = {texts.text("english"), texts.text("chinese")};
        }
    });
    // These came from the design files of the earlier assets, and are read anew when asked for.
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
    // Both ends of a city's range belong to it. A level found at index 2 of the cities gives 3.
    const auto found = std::ranges::find_if(table.cities, holds);
    return found == table.cities.end() ? 1 : static_cast<int>(found - table.cities.begin()) + 1;
}

std::string LevelConfig::nameOf(int designId) const {
    const auto name = names.find(designId);
    return name == names.end() ? languageConfig().getString("default_level_name") : name->second.now();
}

std::optional<int> LevelConfig::expectedFailures(int levelId) const {
    const LevelRow* const row = getRow(levelId);
    if (!row)
        return {};
    // An empty entry goes in before the file is read, so a design without a difficulty is
    // remembered as well, and its file isn't read again at the next call.
    const auto [known, isNew] = failures.try_emplace(row->fileId);
    if (isNew) {
        const Json design = readJson(engine().files, "levels/" + std::to_string(row->fileId) + ".json");
        if (const Json& difficulty = design["difficulty"]; difficulty.isObject())
            known->second = difficulty["expectedFailures"].integer();
    }
    return known->second;
}
