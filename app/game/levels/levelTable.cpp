#include "app/game/levels/levelTable.h"

#include "app/game/levels/designSection.h"

#include <set>

namespace {

constexpr int MAX_NUMBER = 1'000'000;

class TableReader {
public:
    explicit TableReader(LevelTable& usedTable) : table(usedTable) {}

    void readLevels(std::string_view text) {
        FaultList faults("levelConfig.json");
        if (const auto root = parseDesignText(text, faults)) {
            DesignSection file(*root, "", faults);
            readIds(file, "levels", 1, NORMAL_LEVEL_ID_END, faults);
            readIds(file, "hideLevels", HIDE_LEVEL_ID_START, HIDE_LEVEL_ID_END, faults);
            file.eachEntry("names",
                           [&](const std::string& id, const nlohmann::json& name, const std::string& place) {
                               const auto level = table.levels.find(std::atoi(id.c_str()));
                               if (level == table.levels.end() || !name.is_string())
                                   faults.add(place, "must be the id of a level and the key of a text");
                               else
                                   level->second.levelName = name.get<std::string>();
                           });
        }
        keep(faults);
    }

    void readCities(std::string_view text) {
        FaultList faults("mapConfig.json");
        if (const auto root = parseDesignText(text, faults)) {
            DesignSection file(*root, "", faults);
            int next = 1;
            std::set<int> hidden;
            file.eachOf("cities", [&](const nlohmann::json& value, const std::string& place) {
                DesignSection section(value, place, faults);
                City city{.head = section.integer("head", next, next),
                          .tail = section.integer("tail", next, NORMAL_LEVEL_ID_END)};
                section.eachOf("hideLevels", [&](const nlohmann::json& level, const std::string& levelPlace) {
                    DesignSection row(level, levelPlace, faults);
                    city.hideLevels.push_back({row.integer("levelId", HIDE_LEVEL_ID_START, HIDE_LEVEL_ID_END),
                                               row.integer("limitLevelId", city.head, city.tail)});
                    if (!hidden.insert(city.hideLevels.back().levelId).second)
                        row.fault("levelId", "belongs to two cities");
                });
                next = city.tail + 1;
                table.cities.push_back(std::move(city));
            });
            if (next != NORMAL_LEVEL_ID_END + 1 ||
                hidden.size() != HIDE_LEVEL_ID_END - HIDE_LEVEL_ID_START + 1)
                faults.add("cities", "each level must belong to one");
        }
        keep(faults);
    }

private:
    // The ids stand one after the other.
    void readIds(DesignSection& file, const std::string& key, int first, int last, FaultList& faults) {
        int levelId = first;
        file.eachOf(key, [&](const nlohmann::json& value, const std::string& place) {
            if (!value.is_number_integer() || value < 1 || value > MAX_NUMBER || levelId > last)
                faults.add(place, "must be the id of a design, one for each level");
            else
                table.levels[levelId].fileId = value.get<int>();
            ++levelId;
        });
        if (levelId <= last)
            faults.add(key, "levels from " + std::to_string(levelId) + " on have no design");
    }

    void keep(const FaultList& faults) {
        table.faults.insert(table.faults.end(), faults.all().begin(), faults.all().end());
    }

    LevelTable& table;
};

} // namespace

LevelTable readLevelTable(std::string_view levels, std::string_view cities) {
    LevelTable table;
    TableReader reader(table);
    reader.readLevels(levels);
    reader.readCities(cities);
    return table;
}
