#include "app/models/city/citySync.h"

#include "app/config/cityConfig.h"
#include "app/event/eventBus.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerInfo.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/city/cityFile.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/network/rpcService.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <algorithm>
#include <set>

using namespace clientToServerMsg;

namespace {

// The changes of which the servers don't know yet.
SynchronizeCityInfoRequest news() {
    SynchronizeCityInfoRequest request;
    for (const CityRecord& city : cityBuildInfoHelper().getCityInfos()) {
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

// What has been added since `told` was sent stays news.
void forget(const SynchronizeCityInfoRequest& told) {
    CityBuildInfoHelper& cities = cityBuildInfoHelper();
    for (const auto& event : told.events())
        cities.onGetBuildingInfo(event.cityid(), event.buildid()).buildStartTimes.erase(event.tolevel());
    for (const auto& stories : told.activestories())
        std::erase_if(cities.onGetCityInfo(stories.cityid()).activeStories,
                      [&](int story) { return std::ranges::count(stories.activestories(), story) > 0; });
}

// Calls `ask` once the servers know all stages that were begun, since they decide by them. Some may have been
// begun without a network, or only a moment ago. When the servers can't be told, the callback gets the
// reason.
void afterNews(const CitySync::Callback& callback, const std::function<void()>& ask) {
    if (news().events().empty())
        return ask();
    CitySync::sync(false, [=](ErrorCode code) { code == ErrorCode::SUCCESS ? ask() : callback(code); });
}

// A number for how far a building has come, for comparing the phone's state with the servers'.
int advanceOf(int process, bool isBuilding) {
    return 2 * process + isBuilding;
}

// The stars for stages of which the servers don't know yet.
int untoldStars(const CityRecord& city) {
    int stars = 0, buildingId = 0;
    for (const BuildingRecord& building : city.buildings) {
        ++buildingId;
        for (const auto& [stage, time] : building.buildStartTimes)
            if (const BuildingStage* const costs = cityConfig().getStage(city.mapId, buildingId, stage))
                stars += costs->costStar;
    }
    return stars;
}

// The servers lose what they were told since a backup if they have to go back to it. That becomes news again.
// Returns whether anything was lost.
bool findLost(const SynchronizeCityInfoResponse& reply) {
    bool isAnyLost = false;
    for (int cityId = 1; cityId <= std::ssize(cityBuildInfoHelper().getCityInfos()); ++cityId) {
        CityRecord& city = cityBuildInfoHelper().onGetCityInfo(cityId);
        const auto found =
            std::ranges::find(reply.cities(), cityId, &SynchronizeCityInfoResponse::City::cityid);
        const auto known = found == reply.cities().end() ? SynchronizeCityInfoResponse::City() : *found;
        int buildingId = 0;
        for (BuildingRecord& building : city.buildings) {
            const auto build = std::ranges::find(known.builds(), ++buildingId, &CityBuild::buildid);
            int stage = build == known.builds().end() ? 0 : build->level() + build->isbuilding();
            // For a finished stage, any time in the past will do.
            const double time = building.buildStatus && !building.speedUp ? building.startTime : 0;
            while (++stage <= building.process + building.buildStatus)
                isAnyLost |= building.buildStartTimes.emplace(stage, time).second;
        }
        for (const int story : city.storyMap) {
            const auto isIn = [story](const auto& stories) { return std::ranges::count(stories, story) > 0; };
            if (isIn(known.activestories()) || isIn(city.activeStories))
                continue;
            city.activeStories.push_back(story);
            isAnyLost = true;
        }
    }
    return isAnyLost;
}

} // namespace

CitySync::CitySync() {
    // Another phone may have built meanwhile.
    reaching = rpcService().logined.connect([] { cityBuildInfoHelper().setHasServerCities(false); });
    rpcService().registerModelHandler(rpc::synchronizeCityInfoRequest, take);
    const auto receiveReward = [](bool CityRecord::*flag) {
        return [flag](const GetCityRewardRequest& request, const AwardResponse& reply) {
            cityBuildInfoHelper().onGetCityInfo(request.cityid()).*flag = true;
            receiveOrder(reply.orderid(), recordsOf(reply.awarditems()));
            cityBuildInfoHelper().save(); // saved after the goods, so that none are lost
            eventBus().dispatch(eventType::diary_award_count_change);
        };
    };
    rpcService().registerModelHandler(rpc::getCityRewardRequest, receiveReward(&CityRecord::isAward),
                                      askAgain);
    rpcService().registerModelHandler(rpc::getCityLevelOneRewardRequest,
                                      receiveReward(&CityRecord::isLevelOneAward), askAgain);
}

// The request is sent after a login, which may have replaced the player's objects. So nothing of them is
// captured.
void CitySync::sync(bool needServerData, const Callback& callback) {
    const auto make = [needServerData] {
        SynchronizeCityInfoRequest request = news();
        request.set_needserverdata(needServerData && !cityBuildInfoHelper().hasServerCities());
        return request;
    };
    rpcService().actFresh(rpc::synchronizeCityInfoRequest, make,
                          [callback](const SynchronizeCityInfoResponse& reply) {
                              if (callback)
                                  callback(errorCodeOf(reply));
                          });
}

void CitySync::askAgain() {
    cityBuildInfoHelper().countWonStars();
    cityBuildInfoHelper().setHasServerCities(false);
    cityBuildInfoHelper().save();
    sync(true);
}

void CitySync::take(const SynchronizeCityInfoRequest& told, const SynchronizeCityInfoResponse& reply) {
    CityBuildInfoHelper& cities = cityBuildInfoHelper();
    forget(told);
    const bool isAnyLost = told.needserverdata() && findLost(reply);
    bool isAllKnown = true; // false when only a newer game knows all that is in the answer
    std::set<int> rebuilt;  // cities whose houses have changed
    for (const auto& answer : reply.cities()) {
        if (answer.cityid() < 1 || answer.cityid() > std::ssize(cities.getCityInfos())) {
            isAllKnown = false;
            continue;
        }
        CityRecord& city = cities.onGetCityInfo(answer.cityid());
        city.isAward |= answer.isaward();
        city.isLevelOneAward |= answer.isleveloneaward();
        city.storyMap.insert(answer.activestories().begin(), answer.activestories().end());
        for (const CityBuild& build : answer.builds()) {
            const auto found = buildingOf(answer.cityid(), build);
            isAllKnown &=
                found && found->process == build.level() && found->buildStatus == build.isbuilding();
            if (!found)
                continue;
            BuildingRecord& building = city.buildings[static_cast<size_t>(build.buildid()) - 1];
            // The account may already have a stage for which the player has paid while the answer was on its
            // way. Then he gets these stars back.
            const auto paidAgain = std::erase_if(building.buildStartTimes, [&](const auto& begun) {
                return begun.first <= build.level() + build.isbuilding();
            });
            // A stage that is under construction here will also be finished here, unless another phone has
            // come further.
            if (paidAgain == 0 && advanceOf(found->process, found->buildStatus) <=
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
        const int paidSince = untoldStars(city);
        city.cityProgress = answer.cityprogress() + paidSince;
        // Stars won since then are counted again below.
        city.cityStars = std::max(answer.citystars() - paidSince, 0);
    }
    cities.countWonStars();
    // What only a newer game knows is asked for again, until this one has been updated.
    if (told.needserverdata() && isAllKnown)
        cities.setHasServerCities(true);
    cities.save();
    eventBus().dispatch(eventType::update_city_stars);
    eventBus().dispatch(eventType::diary_award_count_change);
    for (const int mapId : rebuilt)
        eventBus().dispatch(eventType::city_rebuilt, mapId);
    if (isAnyLost)
        sync(false);
}

// ---- What the servers decide ----

void CitySync::claim(const RewardMethod& reward, int cityId, const RewardCallback& callback) {
    const auto ask = [=] {
        GetCityRewardRequest request;
        request.set_cityid(cityId);
        request.set_clienttime(engine().clock->seconds());
        rpcService().act(reward, request, [callback](const AwardResponse& reply) {
            callback(errorCodeOf(reply), countAwards(recordsOf(reply.awarditems())));
        });
    };
    afterNews([callback](ErrorCode code) { callback(code, {}); }, ask);
}

void CitySync::speedUp(int cityId, int buildingId, const Callback& callback) {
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
                taskInfoStatistics().setGoldLeafStatistics(*price);
                eventBus().dispatch(eventType::update_gold_value, getGold());
                eventBus().dispatch(eventType::building_complete, BuildingPlace{cityId, buildingId});
            }
            callback(errorCodeOf(reply));
        };
        rpcService().actFresh(rpc::reduceBuildCdRequest, make, pay);
    });
}
