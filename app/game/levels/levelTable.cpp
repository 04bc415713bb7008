/*
 * Fills one LevelTable from the texts of two tables. Each text gets its own Faults with its file
 * name, and keep adds them to the table at the end, so a broken first text doesn't stop the second
 * from being read. Correct entries are stored even beside wrong ones.
 */
#include "app/game/levels/levelTable.h"

#include "base/dataFile.h"

#include <set>

namespace {

constexpr int MAX_NUMBER = 1'000'000;

class TableReader {
public:
    explicit TableReader(LevelTable& usedTable) : table(usedTable) {}

    void readLevels(std::string_view text) {
        Faults faults("levelConfig.json");
        const SourceValue source = parseSource(text, faults);
        if (faults.lines.empty()) {
            Properties file(source, faults);
            readIds(file, "levels", 1, NORMAL_LEVEL_ID_END);
            readIds(file, "hideLevels", HIDE_LEVEL_ID_START, HIDE_LEVEL_ID_END);
        }
        keep(faults);
    }

    void readCities(std::string_view text) {
        Faults faults("mapConfig.json");
        const SourceValue source = parseSource(text, faults);
        if (faults.lines.empty()) {
            Properties file(source, faults);
            int next = 1;
            std::set<int> hidden;
            for (const SourceValue& value : file.list("cities")) {
                Properties section(value, faults);
                // The range from next to next leaves one value, so cities must follow each other
                // without gap or overlap: after a tail of 15 the next head has to be 16. The tail
                // may equal the head.
                CityLevels city{.head = section.whole("head", next, next),
                                .tail = section.whole("tail", next, NORMAL_LEVEL_ID_END)};
                for (const SourceValue& level : section.list("hideLevels")) {
                    Properties row(level, faults);
                    city.hideLevels.push_back({row.whole("levelId", HIDE_LEVEL_ID_START, HIDE_LEVEL_ID_END),
                                               row.whole("limitLevelId", city.head, city.tail)});
                    // insert reports false when an earlier row has already taken this level.
                    if (!hidden.insert(city.hideLevels.back().levelId).second)
                        row.fault("levelId", "belongs to two cities");
                }
                next = city.tail + 1;
                table.cities.push_back(std::move(city));
            }
            // The last tail has to be 420, which makes next 421, and all 10023 - 10000 + 1 = 24
            // hidden levels must have turned up.
            if (next != NORMAL_LEVEL_ID_END + 1 ||
                hidden.size() != HIDE_LEVEL_ID_END - HIDE_LEVEL_ID_START + 1)
                file.fault("cities", "should hold each level once");
        }
        keep(faults);
    }

private:
    // Reads a list of design ids for the levels from `first` to `last`.
    void readIds(Properties& file, std::string_view key, int first, int last) {
        int levelId = first;
        for (const SourceValue& value : file.list(key)) {
            if (levelId > last)
                file.fault(value, "is one too many: the last level is " + std::to_string(last));
            else if (!value.isWhole(1, MAX_NUMBER))
                file.fault(value, "should be the id of a design");
            else
                table.levels[levelId].fileId = static_cast<int>(value.number);
            // Counts refused entries too, so the ones after them keep their level.
            ++levelId;
        }
        // With 418 ids levelId ends at 419, and the fault names the levels from 419 on.
        if (levelId <= last)
            file.fault(key, "names no design for the levels from " + std::to_string(levelId) + " on");
    }

    void keep(const Faults& faults) {
        table.faults.insert(table.faults.end(), faults.lines.begin(), faults.lines.end());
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
