#include "tools/servers/cities.h"

#include "app/game/levels/levelTable.h"
#include "app/messages/rpcEnum.h"
#include "app/network/replyCheck.h"
#include "base/dataFile.h"
#include "tools/servers/assets.h"
#include "tools/servers/orders.h"

#include <algorithm>
#include <ctime>
#include <map>
#include <vector>

using namespace clientToServerMsg;
using CityMessage = SynchronizeCityInfoResponse::City;

namespace {

const SourceValue& entry(const SourceValue& table, std::string_view key) {
    static const SourceValue NONE;
    const auto found = std::ranges::find(table.items, key, &SourceValue::key);
    return found == table.items.end() ? NONE : *found;
}

const SourceValue& cityTable() {
    static const SourceValue TABLE = [] {
        Faults faults("cityConfig.json");
        return parseSource(readAsset("config/cityConfig.json"), faults);
    }();
    return TABLE;
}

struct Stage {
    int costStar = 0;
    int costTime = 0;
    int costGold = 0;
};

// All stages of a building; empty for one that doesn't exist.
std::vector<Stage> stagesOf(int cityId, int buildingId) {
    const auto& cities = entry(cityTable(), "cities").items;
    if (cityId < 1 || cityId > std::ssize(cities))
        return {};
    const auto& buildings = entry(cities[static_cast<size_t>(cityId) - 1], "buildings").items;
    if (buildingId < 1 || buildingId > std::ssize(buildings))
        return {};
    const SourceValue& building = buildings[static_cast<size_t>(buildingId) - 1];
    std::vector<Stage> stages(entry(building, "costStar").items.size());
    for (size_t i = 0; i < stages.size(); ++i)
        stages[i] = {static_cast<int>(entry(building, "costStar").items[i].number),
                     static_cast<int>(entry(building, "costTime").items[i].number),
                     static_cast<int>(entry(building, "costGold").items[i].number)};
    return stages;
}

// The time by the clock of the phone, which also decided when its stages began. Older games don't send it.
template <typename Request>
int64_t timeOf(const Request& request) {
    return request.clienttime() != 0 ? request.clienttime() : std::time(nullptr);
}

// The start of a stage. If the phone's clock is ahead, the stage must not last longer once it is set right.
int64_t notAfterNow(int64_t phoneTime) {
    return std::min<int64_t>(phoneTime, std::time(nullptr));
}

// The seconds until the current stage is finished by this clock.
double restTime(const CityBuild& build, const std::vector<Stage>& stages, int64_t now) {
    const size_t stage = static_cast<size_t>(build.level());
    return !build.isbuilding() || stage >= stages.size()
               ? 0
               : static_cast<double>(build.lastbuildtime() + stages[stage].costTime - now);
}

// The same for the phone that began the stage. Its clock may have been set back since then. The stage is over
// in that case, since the phone alone knows how long it has lasted.
double restTimeOnPhone(const CityBuild& build, const std::vector<Stage>& stages, int64_t phoneTime) {
    return build.lastbuildtime() > phoneTime ? 0 : restTime(build, stages, phoneTime);
}

// Finishes a stage when its time is over. On the phone that began it, the player still has to tap it; another
// phone shows the result. The servers aren't told of the tap itself.
void standWhenReady(CityBuild& build, const std::vector<Stage>& stages) {
    if (!build.isbuilding() || build.level() >= std::ssize(stages) ||
        restTime(build, stages, std::time(nullptr)) > 0)
        return;
    build.set_level(build.level() + 1);
    build.set_isbuilding(false);
}

// Whether each building has this number of stages; 0 means all of them. A stage whose time is over counts,
// since only the phone knows whether it was tapped.
bool hasBuilt(const CityMessage& city, int stages, int64_t phoneTime) {
    constexpr int BUILDINGS = 5;
    int ready = 0;
    for (const CityBuild& build : city.builds()) {
        const auto all = stagesOf(city.cityid(), build.buildid());
        const int standing =
            build.level() + (build.isbuilding() && restTimeOnPhone(build, all, phoneTime) <= 0);
        ready += standing >= (stages > 0 ? stages : static_cast<int>(all.size()));
    }
    return ready == BUILDINGS;
}

void give(serverData::Account& account, bool isFull, bool wasGiven, std::string_view awards,
          AwardResponse& response) {
    if (wasGiven)
        return response.set_errorcode(static_cast<int>(ErrorCode::BUILD_ALREADY_RECEIVED));
    if (!isFull)
        return response.set_errorcode(static_cast<int>(ErrorCode::BUILD_NOT_FULL_CITY));
    *response.mutable_awarditems() = goodsOf(entry(cityTable(), awards));
    response.set_orderid(addOrder(account, response.awarditems()));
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

// All finished stages, and the one under construction, have been paid.
int paidStars(const CityMessage& city) {
    int paid = 0;
    for (const CityBuild& build : city.builds()) {
        const auto stages = stagesOf(city.cityid(), build.buildid());
        const size_t begun = static_cast<size_t>(build.level()) + build.isbuilding();
        for (size_t stage = 0; stage < std::min(begun, stages.size()); ++stage)
            paid += stages[stage].costStar;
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
    // The earlier stages must be finished. The phones decide when this one is.
    if (event.tolevel() - 1 < build.level() || (event.tolevel() - 1 == build.level() && build.isbuilding()))
        return;
    build.set_level(event.tolevel() - 1);
    build.set_isbuilding(true);
    build.set_lastbuildtime(notAfterNow(event.buildtime()));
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
    for (const auto& [cityId, city] : cities) {
        CityMessage told = cityNow(cityId, city);
        told.set_citystars(std::max(won[cityId] - told.cityprogress(), 0));
        if (settleReply(told).empty()) // a phone refuses the whole answer for one impossible city
            *response.add_cities() = std::move(told);
    }
}

CityMessage cityNow(int cityId, const CityMessage& stored) {
    CityMessage city = stored;
    city.set_cityid(cityId);
    city.set_cityprogress(paidStars(city));
    for (CityBuild& build : *city.mutable_builds())
        standWhenReady(build, stagesOf(cityId, build.buildid()));
    return city;
}

google::protobuf::RepeatedPtrField<GetFriendCityInfoResponse::City> madeUpCities(int maxPassedLevelId) {
    google::protobuf::RepeatedPtrField<GetFriendCityInfoResponse::City> cities;
    const int last = cityOf(std::min(maxPassedLevelId + 1, NORMAL_LEVEL_ID_END));
    for (int cityId = 1; cityId <= last; ++cityId) {
        GetFriendCityInfoResponse::City& city = *cities.Add();
        city.set_cityid(cityId);
        for (int buildingId = 1; !stagesOf(cityId, buildingId).empty(); ++buildingId) {
            const int stages = static_cast<int>(stagesOf(cityId, buildingId).size());
            CityBuild& build = *city.add_builds();
            build.set_buildid(buildingId);
            build.set_level(cityId < last ? stages : (maxPassedLevelId + buildingId * 3) % (stages + 1));
        }
    }
    return cities;
}

void giveCityReward(serverData::Account& account, const GetCityRewardRequest& request,
                    AwardResponse& response) {
    CityMessage& city = (*account.mutable_cities())[request.cityid()];
    city.set_cityid(request.cityid());
    give(account, hasBuilt(city, 0, timeOf(request)), city.isaward(), "awards", response);
    city.set_isaward(city.isaward() || response.errorcode() == 0);
}

void giveLevelOneReward(serverData::Account& account, const GetCityRewardRequest& request,
                        AwardResponse& response) {
    CityMessage& city = (*account.mutable_cities())[request.cityid()];
    city.set_cityid(request.cityid());
    give(account, hasBuilt(city, 1, timeOf(request)), city.isleveloneaward(), "levelOneAwards", response);
    city.set_isleveloneaward(city.isleveloneaward() || response.errorcode() == 0);
}

void speedUpBuilding(serverData::Account& account, const ReduceBuildCdRequest& request,
                     PlainResponse& response) {
    CityBuild& build = buildingOf((*account.mutable_cities())[request.cityid()], request.buildid());
    const auto stages = stagesOf(request.cityid(), request.buildid());
    if (!build.isbuilding() || static_cast<size_t>(build.level()) >= stages.size())
        return response.set_errorcode(static_cast<int>(ErrorCode::NOT_AVAILABLE));
    const Stage& stage = stages[static_cast<size_t>(build.level())];
    constexpr double LATE = 10; // seconds by which the clocks of phone and server may differ
    const int64_t now = timeOf(request);
    const double price = (restTimeOnPhone(build, stages, now) - LATE) / stage.costTime * stage.costGold;
    if (request.costgold() < price || request.costgold() > account.gold() + request.newgold())
        return response.set_errorcode(static_cast<int>(ErrorCode::BUILD_NOT_ENOUGH_GOLD));
    build.set_lastbuildtime(notAfterNow(now) - stage.costTime);
}
