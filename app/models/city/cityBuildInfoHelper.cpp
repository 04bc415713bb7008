#include "app/models/city/cityBuildInfoHelper.h"

#include "app/config/cityConfig.h"
#include "app/config/cityStories.h"
#include "app/config/levelConfig.h"
#include "app/event/eventBus.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerInfo.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/city/cityFile.h"
#include "app/models/levels/levelInfo.h"
#include "app/network/rpcService.h"
#include "base/errors.h"
#include "base/log.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <algorithm>
#include <cmath>
#include <set>

using namespace clientToServerMsg;

namespace {

double now() {
    return engine().clock->now();
}

// Seconds since `time`. When the player has set the clock back, `time` may lie in the future; then it is set
// to now.
double secondsSince(double& time) {
    time = std::min(time, now());
    return now() - time;
}

const BuildingStage* nextStage(int cityId, int buildingId, const BuildingRecord& building) {
    return cityConfig().getStage(cityId, buildingId, building.process + 1);
}

// The changes of which the server doesn't know yet.
SynchronizeCityInfoRequest newsOf(const std::vector<CityRecord>& cities) {
    SynchronizeCityInfoRequest request;
    for (const CityRecord& city : cities) {
        int buildingId = 0;
        for (const BuildingRecord& building : city.buildings) {
            ++buildingId;
            for (const auto& [stage, time] : building.buildStartTimes) {
                auto& event = *request.add_events();
                event.set_cityid(city.mapId);
                event.set_buildid(buildingId);
                event.set_tolevel(stage);
                event.set_buildtime(static_cast<int64_t>(time));
            }
        }
        if (city.activeStories.empty())
            continue;
        auto& stories = *request.add_activestories();
        stories.set_cityid(city.mapId);
        for (const int storyId : city.activeStories)
            stories.add_activestories(storyId);
    }
    return request;
}

// Calls `ask` once the server knows all stages that were begun, since it decides by them. Some may have been
// begun without a network, or only a moment ago. When the server can't be told, the callback gets the reason.
void afterNews(const CityBuildInfoHelper::Callback& callback, const std::function<void()>& ask) {
    if (newsOf(cityBuildInfoHelper().getCityInfos()).events().empty())
        return ask();
    CityBuildInfoHelper::sync(false,
                              [=](ErrorCode code) { code == ErrorCode::SUCCESS ? ask() : callback(code); });
}

// A number for how far a building has come, for comparing the phone's state with the server's.
int advanceOf(int process, bool isBuilding) {
    return 2 * process + isBuilding;
}

// The account may already have a stage that the player has paid for while the answer was on its way. Such
// stages are forgotten. Returns how many stars they have cost.
int forgetStagesPaidAgain(BuildingRecord& building, const BuildingRecord& told, const CityBuild& known,
                          int cityId) {
    int stars = 0;
    std::erase_if(building.buildStartTimes, [&](const auto& begun) {
        const int stage = begun.first;
        const bool isKnown = stage <= known.level() + known.isbuilding();
        if (!isKnown || told.buildStartTimes.contains(stage))
            return false;
        stars += cityConfig().getStage(cityId, known.buildid(), stage)->costStar;
        return true;
    });
    return stars;
}

} // namespace

CityBuildInfoHelper::CityBuildInfoHelper(const Files::Path& accountFolder)
    : state(newCities()),
      file(engine().files, accountFolder / "city/city_build_info", [this](std::string_view text) {
          auto found = decodeCities(text);
          if (found)
              state = std::move(*found);
          return found.has_value();
      }) {
    // When the game was killed between saving the levels and the cities, or the cities' file is lost, stars
    // are missing here. The levels are right, so they are counted again.
    countWonStars();

    const auto receiveReward = [this](bool CityRecord::*flag) {
        return [this, flag](const GetCityRewardRequest& request, const AwardResponse& reply) {
            onGetCityInfo(request.cityid()).*flag = true;
            receiveOrder(reply.orderid(), recordsOf(reply.awarditems()));
            save(); // saved after the goods, so that none are lost
            eventBus().dispatch(eventType::diary_award_count_change);
        };
    };
    rpcService().registerModelHandler(rpc::getCityRewardRequest, receiveReward(&CityRecord::isAward));
    rpcService().registerModelHandler(rpc::getCityLevelOneRewardRequest,
                                      receiveReward(&CityRecord::isLevelOneAward));
}

const CityRecord* CityBuildInfoHelper::find(int cityId) const {
    return cityId < 1 || cityId > std::ssize(state.cities) ? nullptr
                                                           : &state.cities[static_cast<size_t>(cityId) - 1];
}

CityRecord& CityBuildInfoHelper::onGetCityInfo(int cityId) {
    require(find(cityId) != nullptr, "There is no city " + std::to_string(cityId));
    return state.cities[static_cast<size_t>(cityId) - 1];
}

BuildingRecord& CityBuildInfoHelper::onGetBuildingInfo(int cityId, int buildingId) {
    std::vector<BuildingRecord>& buildings = onGetCityInfo(cityId).buildings;
    require(buildingId >= 1 && buildingId <= std::ssize(buildings),
            "There is no building " + std::to_string(buildingId));
    return buildings[static_cast<size_t>(buildingId) - 1];
}

void CityBuildInfoHelper::save() {
    file.save(encode(state));
}

// ---- Stars ----

int CityBuildInfoHelper::getCityStarsNum(int cityId) const {
    const CityRecord* const city = find(cityId);
    return city ? city->cityStars : 0;
}

void CityBuildInfoHelper::setCityStarsNum(int cityId, int stars) {
    onGetCityInfo(cityId).cityStars = stars;
    save();
}

int CityBuildInfoHelper::getCityProgress(int cityId) const {
    const CityRecord* const city = find(cityId);
    return city ? city->cityProgress : 0;
}

int CityBuildInfoHelper::getTotalCityProgress() const {
    int total = 0;
    for (const CityRecord& city : state.cities)
        total += city.cityProgress;
    return total;
}

void CityBuildInfoHelper::countWonStars() {
    std::map<int, int> won;
    for (const auto& [levelId, detail] : levelInfo().getAllLevelDetail())
        won[levelConfig().getMapIdByLevelId(levelId)] += detail.star;
    for (CityRecord& city : state.cities)
        city.cityStars = std::max(city.cityStars, won[city.mapId] - city.cityProgress);
}

// ---- Building ----

BuildAnswer CityBuildInfoHelper::ifCanStartBuild(int cityId, int buildingId) {
    const BuildingRecord& building = onGetBuildingInfo(cityId, buildingId);
    const BuildingStage* const stage = nextStage(cityId, buildingId, building);
    if (!stage)
        return BuildAnswer::BUILDING_PROCESS;
    if (stage->costStar > getCityStarsNum(cityId))
        return BuildAnswer::STARS_NOT_ENOUGH;
    return building.buildStatus ? BuildAnswer::BUILDING_PROCESS : BuildAnswer::START_BUILDING;
}

bool CityBuildInfoHelper::isCanBuild(int cityId) const {
    const CityRecord* const city = find(cityId);
    if (!city)
        return false;
    int buildingId = 0;
    return std::ranges::any_of(city->buildings, [&](const BuildingRecord& building) {
        const BuildingStage* const stage = nextStage(cityId, ++buildingId, building);
        return stage && stage->costStar <= city->cityStars;
    });
}

void CityBuildInfoHelper::delayBuild(int cityId, int buildingId) {
    eventBus().dispatch(eventType::delay_building, BuildingPlace{cityId, buildingId});
}

int CityBuildInfoHelper::updateCityStarNum(int cityId, int buildingId) {
    if (ifCanStartBuild(cityId, buildingId) != BuildAnswer::START_BUILDING)
        return 0;
    CityRecord& city = onGetCityInfo(cityId);
    BuildingRecord& building = onGetBuildingInfo(cityId, buildingId);
    const int cost = nextStage(cityId, buildingId, building)->costStar;
    building.startTime = building.buildStartTimes[building.process + 1] = now();
    building.endTime.reset();
    building.buildStatus = true;
    building.speedUp = false;
    city.cityStars -= cost;
    city.cityProgress += cost;
    save();
    eventBus().dispatch(eventType::update_city_stars);
    sync(false);
    return cost;
}

void CityBuildInfoHelper::onStartBuilding(int cityId, int buildingId) {
    eventBus().dispatch(eventType::start_building, BuildingPlace{cityId, buildingId});
}

double CityBuildInfoHelper::onCountDown(int cityId, int buildingId) {
    BuildingRecord& building = onGetBuildingInfo(cityId, buildingId);
    if (!building.buildStatus)
        return -1;
    return nextStage(cityId, buildingId, building)->costTime - secondsSince(building.startTime);
}

int CityBuildInfoHelper::speedUpPrice(int cityId, int buildingId) {
    const double left = std::max(onCountDown(cityId, buildingId), 0.0);
    const BuildingStage* const stage = nextStage(cityId, buildingId, onGetBuildingInfo(cityId, buildingId));
    return stage ? static_cast<int>(std::ceil(stage->costGold * left / stage->costTime)) : 0;
}

void CityBuildInfoHelper::speedUp(int cityId, int buildingId, const Callback& callback) {
    afterNews(callback, [=] {
        const auto price = std::make_shared<int>(0);
        const auto make = [=] {
            ReduceBuildCdRequest request;
            request.set_cityid(cityId);
            request.set_buildid(buildingId);
            request.set_costgold(*price = cityBuildInfoHelper().speedUpPrice(cityId, buildingId));
            request.set_clienttime(engine().clock->seconds());
            if (const auto& sum = playerInfo().record.agreedSum)
                request.set_newgold(getGold() - sum->gold);
            return request;
        };
        // When the stage has ended until the reply comes, no gold is taken.
        const auto pay = [=, began = cityBuildInfoHelper().onGetBuildingInfo(cityId, buildingId).startTime](
                             const PlainResponse& reply) {
            CityBuildInfoHelper& cities = cityBuildInfoHelper();
            BuildingRecord& building = cities.onGetBuildingInfo(cityId, buildingId);
            const bool isUnderWay = building.startTime == began && !building.speedUp &&
                                    cities.onCountDown(cityId, buildingId) > 0;
            if (errorCodeOf(reply) == ErrorCode::SUCCESS && isUnderWay) {
                building.speedUp = true;
                cities.save();
                minusGold(*price);
                eventBus().dispatch(eventType::update_gold_value, getGold());
                eventBus().dispatch(eventType::building_complete, BuildingPlace{cityId, buildingId});
            }
            callback(errorCodeOf(reply));
        };
        rpcService().actFresh(rpc::reduceBuildCdRequest, make, pay);
    });
}

void CityBuildInfoHelper::onEndBuilding(int cityId, int buildingId) {
    BuildingRecord& building = onGetBuildingInfo(cityId, buildingId);
    if (!building.buildStatus)
        return;
    building.endTime = now();
    building.buildStatus = building.speedUp = false;
    ++building.process;
    building.isActiveBubble = true;
    if (!nextStage(cityId, buildingId, building))
        onGetCityInfo(cityId).newCompletedBuildings.insert(buildingId);
    save();
    eventBus().dispatch(eventType::end_building, BuildingPlace{cityId, buildingId});
}

bool CityBuildInfoHelper::onGetCityBuildingStatus(int cityId) const {
    const CityRecord* const city = find(cityId);
    int buildingId = 0;
    return city && std::ranges::none_of(city->buildings, [&](const BuildingRecord& building) {
               return nextStage(cityId, ++buildingId, building) != nullptr;
           });
}

// ---- Bubbles ----

void CityBuildInfoHelper::onCreateBubble(int cityId, int buildingId, const BubbleRow& row, bool isAuto) {
    BuildingRecord& building = onGetBuildingInfo(cityId, buildingId);
    if (building.bubble)
        return;
    building.bubble = BubbleRecord{now(), row, isAuto};
    save();
}

std::optional<BubbleRow> CityBuildInfoHelper::onUpdateBubble(int cityId, int buildingId) {
    BuildingRecord& building = onGetBuildingInfo(cityId, buildingId);
    auto& lastPop = building.lastDestroyBubbleTime;
    if (building.buildStatus || !building.isActiveBubble || building.bubble ||
        (lastPop && secondsSince(*lastPop) < bubbleConfig().createCD))
        return {};
    const auto row = bubbleConfig().getBubbleB(!isFullActiveStory(cityId));
    if (row)
        onCreateBubble(cityId, buildingId, *row, false);
    return row;
}

std::vector<int> CityBuildInfoHelper::growBubbles(int cityId) {
    std::vector<int> grown;
    const int count = static_cast<int>(onGetCityInfo(cityId).buildings.size());
    for (int buildingId = 1; buildingId <= count; ++buildingId)
        if (onUpdateBubble(cityId, buildingId))
            grown.push_back(buildingId);
    return grown;
}

std::optional<BubbleRow> CityBuildInfoHelper::onDestroyBubble(int cityId, int buildingId) {
    BuildingRecord& building = onGetBuildingInfo(cityId, buildingId);
    if (!building.bubble)
        return {};
    BubbleRow award = building.bubble->config;
    if (!building.bubble->isAuto && award.type == BubbleAward::GREEN_LEAF) {
        const BubbleConfig::Growth& growth = bubbleConfig().growth;
        const double grown = secondsSince(building.bubble->startTime) / growth.duration * growth.amount;
        award.count += static_cast<int>(std::min<double>(grown, growth.limit));
    }
    building.bubble.reset();
    building.lastDestroyBubbleTime = now();
    return award;
}

// ---- Stories and the diary ----

void CityBuildInfoHelper::onActiveStory(int cityId, int storyId) {
    CityRecord& city = onGetCityInfo(cityId);
    if (city.storyMap.insert(storyId).second)
        city.activeStories.push_back(storyId);
}

bool CityBuildInfoHelper::isFullActiveStory(int cityId) const {
    const CityRecord* const city = find(cityId);
    return !city || std::ssize(city->storyMap) >= cityStories().countOf(cityId);
}

int CityBuildInfoHelper::onGetDiaryAwardCount() const {
    int count = 0;
    for (const CityRecord& city : state.cities) {
        count += !city.isAward && onGetCityBuildingStatus(city.mapId);
        int group = 0;
        for (const StoryGroup& stories : cityStories().groupsOf(city.mapId)) {
            const bool isComplete = std::ranges::all_of(
                stories.stories, [&](const Story& story) { return city.storyMap.contains(story.globalId); });
            count += !city.gotStoryAwards.contains(++group) && isComplete;
        }
    }
    return count;
}

// ---- With the server ----

void CityBuildInfoHelper::onLevelsReplaced() {
    countWonStars();
    state.hasServerCities = false;
    save();
    sync(true); // the houses that these levels have paid for
}

// What the server was told, and what was asked for since then.
struct CityBuildInfoHelper::Exchange {
    Cities told;
    bool isAsking = false;   // for all cities
    bool isOutdated = false; // the server has lost cities, and answers before it hears of them again

    std::vector<Callback> waiting; // for the next exchange; some are empty
    bool needServerData = false;   // in the next exchange
};

void CityBuildInfoHelper::tellAgain() {
    for (CityRecord& city : state.cities) {
        for (BuildingRecord& building : city.buildings) {
            // The latest stage implies those before it. For a finished one, any time in the past will do.
            const bool isWaiting = building.buildStatus && !building.speedUp;
            if (const int stage = building.process + building.buildStatus)
                building.buildStartTimes.emplace(stage, isWaiting ? building.startTime : 0);
        }
        for (const int storyId : city.storyMap)
            if (std::ranges::count(city.activeStories, storyId) == 0)
                city.activeStories.push_back(storyId);
    }
    save();
    if (const auto running = exchange.lock())
        running->isOutdated = true;
    sync(true);
}

void CityBuildInfoHelper::sync(bool needServerData, Callback callback) {
    if (const auto running = cityBuildInfoHelper().exchange.lock()) {
        running->needServerData |= needServerData;
        running->waiting.push_back(std::move(callback));
        return;
    }
    const auto exchange = std::make_shared<Exchange>();
    cityBuildInfoHelper().exchange = exchange;
    // The request is sent after a login, which may have replaced the player's objects. So nothing of them is
    // captured.
    const auto make = [exchange, needServerData] {
        const CityState& state = cityBuildInfoHelper().state;
        exchange->told = state.cities;
        exchange->isAsking = needServerData && !state.hasServerCities;
        SynchronizeCityInfoRequest request = newsOf(exchange->told);
        request.set_needserverdata(exchange->isAsking);
        return request;
    };
    const auto end = [exchange, callback](ErrorCode code) {
        cityBuildInfoHelper().exchange.reset();
        if (callback)
            callback(code);
        const auto tellAll = [waiting = exchange->waiting](ErrorCode result) {
            for (const Callback& each : waiting)
                if (each)
                    each(result);
        };
        if (code == ErrorCode::IO_ERROR)
            tellAll(code);
        else if (!exchange->waiting.empty())
            sync(exchange->needServerData, tellAll);
    };
    const auto onReply = [exchange, end](const SynchronizeCityInfoResponse& reply) {
        if (errorCodeOf(reply) == ErrorCode::SUCCESS && !exchange->isOutdated) {
            CityBuildInfoHelper& now = cityBuildInfoHelper();
            const bool isAllKnown = now.take(reply, exchange->told);
            // What only a newer game knows is asked for again, until this one has been updated.
            now.state.hasServerCities |= exchange->isAsking && isAllKnown;
            now.save();
        }
        end(errorCodeOf(reply));
    };
    rpcService().actFresh(rpc::synchronizeCityInfoRequest, make, onReply);
}

void CityBuildInfoHelper::claim(const RewardMethod& reward, int cityId, const Callback& callback) {
    afterNews(callback, [=] {
        GetCityRewardRequest request;
        request.set_cityid(cityId);
        request.set_clienttime(engine().clock->seconds());
        rpcService().act(reward, request,
                         [callback](const AwardResponse& reply) { callback(errorCodeOf(reply)); });
    });
}

// Takes over the server's answer, and keeps what has changed on the phone since `told` was sent. Returns
// false when only a newer game knows all that is in it.
bool CityBuildInfoHelper::take(const SynchronizeCityInfoResponse& reply, const Cities& told) {
    bool isAllKnown = true;
    std::set<int> rebuilt; // cities whose houses have changed
    for (const auto& answer : reply.cities()) {
        isAllKnown &= find(answer.cityid()) != nullptr;
        if (!find(answer.cityid()))
            continue;
        CityRecord& city = onGetCityInfo(answer.cityid());
        const CityRecord& before = told[static_cast<size_t>(answer.cityid()) - 1];
        int paidSince = city.cityProgress - before.cityProgress;
        city.isAward |= answer.isaward();
        city.isLevelOneAward |= answer.isleveloneaward();
        city.storyMap.insert(answer.activestories().begin(), answer.activestories().end());
        for (const CityBuild& build : answer.builds()) {
            const auto found = buildingOf(answer.cityid(), build);
            isAllKnown &=
                found && found->process == build.level() && found->buildStatus == build.isbuilding();
            if (!found)
                continue;
            const auto place = static_cast<size_t>(build.buildid()) - 1;
            BuildingRecord& building = city.buildings[place];
            const int doublyPaid =
                forgetStagesPaidAgain(building, before.buildings[place], build, city.mapId);
            paidSince -= doublyPaid;
            // A stage that is under construction here will also be finished here, unless another phone has
            // come further.
            if (doublyPaid == 0 && advanceOf(found->process, found->buildStatus) <=
                                       advanceOf(building.process + building.buildStatus, false))
                continue;
            building.process = found->process;
            building.buildStatus = found->buildStatus;
            building.startTime = found->startTime;
            building.endTime.reset();
            building.speedUp = false;
            building.isActiveBubble = found->isActiveBubble;
            rebuilt.insert(answer.cityid());
        }
        city.cityProgress = answer.cityprogress() + paidSince;
        // Stars won since then are counted again below.
        city.cityStars = std::max(answer.citystars() - paidSince, 0);
    }
    // The server now knows what it was told. What has been added since then must still be sent.
    for (const CityRecord& before : told) {
        CityRecord& city = onGetCityInfo(before.mapId);
        city.activeStories.erase(city.activeStories.begin(),
                                 city.activeStories.begin() + std::ssize(before.activeStories));
        for (size_t i = 0; i < city.buildings.size(); ++i)
            for (const auto& [stage, time] : before.buildings[i].buildStartTimes)
                city.buildings[i].buildStartTimes.erase(stage);
    }
    countWonStars();
    eventBus().dispatch(eventType::update_city_stars);
    eventBus().dispatch(eventType::diary_award_count_change);
    for (const int mapId : rebuilt)
        eventBus().dispatch(eventType::city_rebuilt, mapId);
    return isAllKnown;
}
