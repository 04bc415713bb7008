#include "tools/servers/cities.h"

#include "app/game/levels/levelTable.h"
#include "base/dataFile.h"
#include "tools/servers/assets.h"

#include <algorithm>
#include <map>
#include <vector>

using namespace clientToServerMsg;
using CityMessage = SynchronizeCityInfoResponse::City;

namespace {

const std::vector<SourceValue>& listIn(const SourceValue& table, std::string_view key) {
    static const std::vector<SourceValue> none;
    const auto found = std::ranges::find(table.items, key, &SourceValue::key);
    return found == table.items.end() ? none : found->items;
}

// By city, building and stage, each from 0 on.
using Costs = std::vector<std::vector<std::vector<int>>>;
Costs readCosts() {
    Faults faults("cityConfig.json");
    Costs costs;
    const SourceValue table = parseSource(readAsset("config/cityConfig.json"), faults);
    for (const SourceValue& city : listIn(table, "cities")) {
        auto& buildings = costs.emplace_back();
        for (const SourceValue& building : listIn(city, "buildings")) {
            auto& stages = buildings.emplace_back();
            for (const SourceValue& stars : listIn(building, "costStar"))
                stages.push_back(static_cast<int>(stars.number));
        }
    }
    return costs;
}

CityBuild& buildingOf(CityMessage& city, int buildingId) {
    auto& builds = *city.mutable_builds();
    const auto found = std::ranges::find(builds, buildingId, &CityBuild::buildid);
    if (found != builds.end())
        return *found;
    CityBuild& added = *builds.Add();
    added.set_buildid(buildingId);
    return added;
}

// What stands and what is under construction has been paid for.
int paidStars(const CityMessage& city) {
    static const auto COSTS = readCosts();
    const size_t place = static_cast<size_t>(city.cityid()) - 1;
    int paid = 0;
    for (const CityBuild& build : city.builds())
        if (place < COSTS.size() && build.buildid() >= 1 && build.buildid() <= std::ssize(COSTS[place])) {
            const auto& stages = COSTS[place][static_cast<size_t>(build.buildid()) - 1];
            const size_t begun = static_cast<size_t>(build.level()) + build.isbuilding();
            for (size_t stage = 0; stage < std::min(begun, stages.size()); ++stage)
                paid += stages[stage];
        }
    return paid;
}

int cityOf(int levelId) {
    static const auto CITIES = readLevelTable("{}", readAsset("config/mapConfig.json")).cities;
    int cityId = 0;
    for (const auto& city : CITIES) {
        ++cityId;
        if ((levelId >= city.head && levelId <= city.tail) ||
            std::ranges::find(city.hideLevels, levelId, &HideLevel::levelId) != city.hideLevels.end())
            return cityId;
    }
    return 1;
}

void takeEvent(CityMessage& city, const SynchronizeCityInfoRequest::Event& event) {
    CityBuild& build = buildingOf(city, event.buildid());
    // The stages before it stand. The phones decide when this one does.
    if (event.tolevel() - 1 < build.level() || (event.tolevel() - 1 == build.level() && build.isbuilding()))
        return;
    build.set_level(event.tolevel() - 1);
    build.set_isbuilding(true);
    build.set_lastbuildtime(event.buildtime());
}

} // namespace

void synchronizeCities(serverData::Account& account, const SynchronizeCityInfoRequest& request,
                       SynchronizeCityInfoResponse& response) {
    auto& cities = *account.mutable_cities();
    for (const auto& event : request.events())
        takeEvent(cities[event.cityid()], event);
    for (const auto& stories : request.activestories()) {
        auto& collected = *cities[stories.cityid()].mutable_activestories();
        for (const int story : stories.activestories())
            if (std::ranges::find(collected, story) == collected.end())
                collected.Add(story);
    }
    if (!request.needserverdata())
        return;
    std::map<int, int> won;
    for (const auto& [levelId, level] : account.levels())
        won[cityOf(levelId)] += level.star();
    for (const auto& [cityId, stars] : won)
        cities[cityId];
    for (auto& [cityId, city] : cities) {
        city.set_cityid(cityId);
        city.set_cityprogress(paidStars(city));
        city.set_citystars(std::max(won[cityId] - city.cityprogress(), 0));
        *response.add_cities() = city;
    }
}
