/*
 * Reads the costs and positions of the buildings, and finds them again by ids that count from 1.
 * `read` goes from city to building, and readStages turns the table's lists, one for each
 * property, into one record for each stage. Rewards are resolved through readAwards and the number
 * of cities is checked against levelConfig, so items and levels must be read first. The functions
 * at the end form texts and paths from the ids alone, without a look at the table.
 */
#include "app/config/cityConfig.h"

#include "app/config/awardList.h"
#include "app/config/dataTable.h"
#include "app/config/levelConfig.h"
#include "app/utils/commonUtil.h"

#include <fmt/format.h>

namespace {

// In the table each property is a list with one number for each stage.
std::vector<BuildingStage> readStages(Properties& building) {
    // The length of costStar decides how many stages there are. If it holds three numbers and
    // costTime two, costTime is reported and stays 0 in all three stages.
    std::vector<BuildingStage> stages(building.list("costStar").size());
    // `cost` names the field to fill, so one loop serves all the properties; `least` is the
    // smallest number accepted. A wrong entry is reported and leaves the field of that one stage
    // at 0.
    const auto read = [&](std::string_view key, int BuildingStage::*cost, int least) {
        const std::vector<SourceValue>& values = building.list(key);
        if (values.size() != stages.size())
            return building.fault(key, "needs a number for each stage");
        for (size_t i = 0; i < stages.size(); ++i)
            if (values[i].isWhole(least))
                stages[i].*cost = static_cast<int>(values[i].number);
            else
                building.fault(values[i], "is not a cost");
    };
    read("costStar", &BuildingStage::costStar, 1);
    read("costTime", &BuildingStage::costTime, 1);
    read("costGold", &BuildingStage::costGold, 1);
    // This list may be missing, and lockLevel then stays 0. Without the check, its absence would
    // be reported as a wrong length.
    if (building.has("lockLevel"))
        read("lockLevel", &BuildingStage::lockLevel, 0);
    return stages;
}

} // namespace

void CityConfig::read() {
    cities.clear();
    readTable("config/cityConfig.json", [this](const SourceValue& table, Faults& faults) {
        Properties all(table, faults);
        finished = readAwards(all, "awards");
        begun = readAwards(all, "levelOneAwards");
        for (const SourceValue& value : all.list("cities")) {
            Properties row(value, faults);
            CityCosts city{.unlockCityProgress = row.whole("unlockCityProgress", 0)};
            for (const SourceValue& part : row.list("buildings")) {
                Properties building(part, faults);
                const Vec2 place{building.number("posX", 0), building.number("posY", 0)};
                city.buildings.push_back({place, readStages(building)});
            }
            cities.push_back(std::move(city));
        }
        if (const size_t count = levelConfig().cities().size(); cities.size() != count)
            all.fault("cities", fmt::format("should hold {}, as config/mapConfig.json does", count));
    });
}

const CityCosts* CityConfig::getCity(int cityId) const {
    return cityId >= 1 && cityId <= std::ssize(cities) ? &cities[static_cast<size_t>(cityId) - 1] : nullptr;
}

// Gives null if any of the three ids is out of range; for a building with three stages, stage 4
// does so. The pointer leads into `cities` and ends with the next `read`.
const BuildingStage* CityConfig::getStage(int cityId, int buildingId, int stage) const {
    const CityCosts* const city = getCity(cityId);
    if (!city || buildingId < 1 || buildingId > std::ssize(city->buildings))
        return nullptr;
    const auto& stages = city->buildings[static_cast<size_t>(buildingId) - 1].stages;
    return stage >= 1 && stage <= std::ssize(stages) ? &stages[static_cast<size_t>(stage) - 1] : nullptr;
}

std::string cityName(int cityId) {
    return getStr(fmt::format("city_name_{}", cityId));
}

std::vector<std::string> cityWindowSheets(int cityId) {
    // {0} puts the id in both places: city 2 gives "ui/mainUi_cityMap/citymap2/citymap2.plist".
    return {fmt::format("ui/mainUi_cityMap/citymap{0}/citymap{0}.plist", cityId),
            fmt::format("ui/diaryUi/photos{}.plist", cityId),
            "ui/mainUi_cityMap/buildPanel.png",
            "ui/mainUi_cityMap/stageLight.png",
            "ui/diaryUi/diaryUi.plist",
            "ui/diaryUi/res/res.plist",
            "ui/diaryUi/writers/writers.plist",
            "skeletons/building/building.plist",
            "ui/diaryUi/cover.png",
            "ui/diaryUi/page.png",
            "ui/diaryUi/pageLined.png",
            "ui/diaryUi/screenshot.png"};
}

std::string buildingIcon(int cityId, int buildingId, int stage) {
    return fmt::format("ui/mainUi_cityMap/citymap{}/{}_{}.png", cityId, buildingId, stage);
}

std::string buildingSketch(int cityId, int buildingId, int stage) {
    return fmt::format("ui/mainUi_cityMap/citymap{}/sketchIcon{}_{}.png", cityId, buildingId, stage);
}
