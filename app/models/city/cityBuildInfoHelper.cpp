/*
 * Turns won stars into finished buildings, and lets finished buildings grow bubbles. The state is
 * read once when the object is made, changed in memory and written back whole by `save`. Paying
 * for a stage moves its price from the unspent to the spent stars, so their sum stays the same,
 * and `countWonStars` builds on that to restore missing ones. The time left is worked out from the
 * start time and the clock. Nothing here finishes a stage by itself: the caller watches
 * `onCountDown` and then calls `onEndBuilding`.
 */
#include "app/models/city/cityBuildInfoHelper.h"

#include "app/config/cityConfig.h"
#include "app/config/cityStories.h"
#include "app/config/levelConfig.h"
#include "app/event/eventBus.h"
#include "app/models/city/cityFile.h"
#include "app/models/city/citySync.h"
#include "app/models/levels/levelInfo.h"
#include "base/errors.h"
#include "engine/engine.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace {

double now() {
    return engine().clock->now();
}

// Seconds since `time`. When the player has set the clock back, `time` may lie in the future; then it is set
// to now.
double secondsSince(double& time) {
    // Changes the caller's record: a start time of 1000 with the clock at 400 becomes 400, so the
    // wait begins anew instead of lasting 600 seconds longer.
    time = std::min(time, now());
    return now() - time;
}

// `process` counts finished stages and stages count from 1, so with 2 finished this is stage 3. It
// is also the stage under construction, because `process` rises only at the end. A null result
// marks a finished building.
const BuildingStage* nextStage(int cityId, int buildingId, const BuildingRecord& building) {
    return cityConfig().getStage(cityId, buildingId, building.process + 1);
}

} // namespace

// `state` is declared before `file`, so the empty cities already exist when the file's text
// arrives. Text that can't be decoded returns false and leaves them untouched.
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
}

// Cities count from 1 and the vector from 0. Numbers outside the list give null, which the const
// getters turn into 0 or false.
const CityRecord* CityBuildInfoHelper::find(int cityId) const {
    return cityId < 1 || cityId > std::ssize(state.cities) ? nullptr
                                                           : &state.cities[static_cast<size_t>(cityId) - 1];
}

CityRecord& CityBuildInfoHelper::onGetCityInfo(int cityId) {
    // The check must come before the index is made: city 0 would wrap around to a huge `size_t`.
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

// A city that the config doesn't know holds nobody up.
bool CityBuildInfoHelper::isBuiltEnough(int cityId) const {
    const CityCosts* const costs = cityConfig().getCity(cityId);
    return !costs || getCityProgress(cityId) >= costs->unlockCityProgress;
}

void CityBuildInfoHelper::countWonStars() {
    std::map<int, int> won;
    for (const auto& [levelId, detail] : levelInfo().getAllLevelDetail())
        won[levelConfig().getMapIdByLevelId(levelId)] += detail.star;
    // Won stars less spent ones are what should be left: 40 won and 25 spent make 15. A record of
    // 12 rises to 15, while one of 18 stays, since the maximum never takes stars away. A city
    // without won levels gets a sum of 0 or less and so keeps its stars.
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
    // The records don't carry their number, so it is counted along with them. The increment has to
    // happen once for each building.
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
    // Read before the record changes. `ifCanStartBuild` has just made sure that there is a next
    // stage, so the pointer isn't null.
    const int cost = nextStage(cityId, buildingId, building)->costStar;
    // One moment serves both: `startTime` drives the countdown, and the entry by stage remains for
    // the server.
    building.startTime = building.buildStartTimes[building.process + 1] = now();
    building.endTime.reset();
    building.buildStatus = true;
    building.speedUp = false;
    // With 10 unspent and 4 spent stars, a price of 3 leaves 7 and 7. Both lines belong together,
    // or `countWonStars` would work out a wrong remainder.
    city.cityStars -= cost;
    city.cityProgress += cost;
    // Saved before the event and the sync, so that the payment is already handed to the file when
    // others react to it.
    save();
    eventBus().dispatch(eventType::update_city_stars);
    CitySync::sync(false);
    return cost;
}

void CityBuildInfoHelper::onStartBuilding(int cityId, int buildingId) {
    eventBus().dispatch(eventType::start_building, BuildingPlace{cityId, buildingId});
}

double CityBuildInfoHelper::onCountDown(int cityId, int buildingId) {
    BuildingRecord& building = onGetBuildingInfo(cityId, buildingId);
    if (!building.buildStatus)
        return -1;
    // `buildStatus` implies a next stage: paying checks for one, and loading clears the flag when
    // none is left. Code that sets the flag elsewhere must keep to this, since the pointer is used
    // unchecked. A stage of 600 seconds begun 200 seconds ago gives 400.
    return nextStage(cityId, buildingId, building)->costTime - secondsSince(building.startTime);
}

int CityBuildInfoHelper::speedUpPrice(int cityId, int buildingId) {
    // Both an overdue stage and the -1 for no construction become 0 seconds, and so a price of 0.
    const double left = std::max(onCountDown(cityId, buildingId), 0.0);
    const BuildingStage* const stage = nextStage(cityId, buildingId, onGetBuildingInfo(cityId, buildingId));
    // Rounded up, so that remaining time isn't free: 50 gold for 600 seconds with 90 left is 7.5,
    // which makes 8.
    return stage ? static_cast<int>(std::ceil(stage->costGold * left / stage->costTime)) : 0;
}

// Doesn't look at the time left, so it also ends a stage early. A second call finds `buildStatus`
// cleared and returns, which keeps `process` from rising twice.
void CityBuildInfoHelper::onEndBuilding(int cityId, int buildingId) {
    BuildingRecord& building = onGetBuildingInfo(cityId, buildingId);
    if (!building.buildStatus)
        return;
    building.endTime = now();
    building.buildStatus = building.speedUp = false;
    ++building.process;
    building.isActiveBubble = true;
    // Asked after `process` has risen, so null means that the stage just finished was the last
    // one.
    if (!nextStage(cityId, buildingId, building))
        onGetCityInfo(cityId).newCompletedBuildings.insert(buildingId);
    save();
    eventBus().dispatch(eventType::end_building, BuildingPlace{cityId, buildingId});
}

// An unknown city isn't finished, but a known one without buildings is, as there is nothing left
// to build.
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
    // A building carries one bubble at most; the waiting one stays and the new one is dropped.
    if (building.bubble)
        return;
    building.bubble = BubbleRecord{now(), row, isAuto};
    save();
}

std::optional<BubbleRow> CityBuildInfoHelper::onUpdateBubble(int cityId, int buildingId) {
    BuildingRecord& building = onGetBuildingInfo(cityId, buildingId);
    auto& lastPop = building.lastDestroyBubbleTime;
    // Nothing grows during construction, before the first finished stage, while a bubble waits, or
    // within `createCD` seconds of the last pop. A house whose bubble was never popped has no such
    // wait.
    if (building.buildStatus || !building.isActiveBubble || building.bubble ||
        (lastPop && secondsSince(*lastPop) < bubbleConfig().createCD))
        return {};
    // Passes on whether the city still has stories to collect. When no row comes back, nothing is
    // recorded, and the next call tries again.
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
    // A copy, since the bubble it comes from is removed below.
    BubbleRow award = building.bubble->config;
    if (!building.bubble->isAuto && award.type == BubbleAward::GREEN_LEAF) {
        const BubbleConfig::Growth& growth = bubbleConfig().growth;
        const double grown = secondsSince(building.bubble->startTime) / growth.duration * growth.amount;
        // With an amount of 5 per 60 seconds and a limit of 20, 150 seconds give 12.5 and so 12
        // more leaves. The limit is applied before the cast, so a long absence can't exceed an
        // int.
        award.count += static_cast<int>(std::min<double>(grown, growth.limit));
    }
    building.bubble.reset();
    building.lastDestroyBubbleTime = now();
    return award;
}

// ---- Stories and the diary ----

void CityBuildInfoHelper::onActiveStory(int cityId, int storyId) {
    CityRecord& city = onGetCityInfo(cityId);
    // The set tells whether the story is new, so one met twice is listed for the server only once.
    // This changes memory only, and reaches the file with the next `save`.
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
            // Groups count from 1. `++group` must stay on the left of `&&`: on the right it would
            // be skipped for some groups, and the later ones would get wrong numbers.
            count += !city.gotStoryAwards.contains(++group) && isComplete;
        }
    }
    return count;
}
