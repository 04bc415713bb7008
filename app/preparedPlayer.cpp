/*
 * Builds a saved game from a single number, the count of passed levels, and writes it as three
 * encoded files into one identity's folder. The three builders call none of each other, but agree
 * because they start from the same number, and they stamp their entries with the engine's clock.
 * Rows and prices come from the configs, so the wins, items and city stages refer to ids that the
 * configs know.
 */
#include "app/preparedPlayer.h"

#include "app/config/cityConfig.h"
#include "app/config/cityStories.h"
#include "app/config/guideConfig.h"
#include "app/config/itemConfig.h"
#include "app/config/levelConfig.h"
#include "app/models/account/accountInfo.h"
#include "app/models/account/playerInfo.h"
#include "app/models/account/storedMessages.h"
#include "app/models/city/cityFile.h"
#include "engine/engine.h"
#include "engine/files/json.h"

#include <algorithm>

namespace {

struct Stock {
    const char* codename;
    int count;
};
constexpr Stock BAG[] = {
    {"xiaoTi", 8},
    {"zhongTi", 5},
    {"daTi", 2},
    {"muChui", 5},
    {"jiaoHuan", 4},
    {"chongPai", 3},
    {"houTui", 3},
    {"jia5Bu", 3},
    {"jia3Bu", 4},
    {"huoJian", 3},
    {"shengChengZhaDan", 2},
    {"yaoShi", 2},
    {"muChuiXianShi", 2},
    {"jiaoHuanXianShi", 1},
    {"chongPaiXianShi", 1},
    {"houTuiXianShi", 1},
    {"jia5BuXianShi", 1},
    {"huoJianXianShi", 1},
    {"shengChengZhaDanXianShi", 1},
};

constexpr double DAY = 86400; // seconds

// The lowest score that earns this many stars in the level.
int scoreFor(int levelId, int stars) {
    const LevelRow* const row = levelConfig().getRow(levelId);
    // A level without a row falls back to file 0, so the path can be formed in any case.
    const Json design = readJson(engine().files, "levels/" + std::to_string(row ? row->fileId : 0) + ".json");
    const Json::List& thresholds = design["stars"].items();
    // Stars count from 1 and the list from 0, so three stars read the third threshold. `stars`
    // must be 1 to 3. A list with fewer than three thresholds isn't indexed; 10000 serves for any
    // number of stars then.
    return thresholds.size() < 3 ? 10000 : thresholds[static_cast<size_t>(stars) - 1].integer();
}

LevelProgress passedUpTo(int lastLevel) {
    LevelProgress progress;
    // Numbers above NORMAL_LEVEL_ID_END are cut off here, and zero gives an empty progress.
    for (int levelId = 1; levelId <= std::min(lastLevel, NORMAL_LEVEL_ID_END); ++levelId) {
        // Outside the first map the stars go round with the id, so that each number occurs: level
        // 40 gets 1 + 40 % 3 = 2, level 41 gets 3 and level 42 gets 1.
        const int stars = levelConfig().getMapIdByLevelId(levelId) == 1 ? 3 : 1 + levelId % 3;
        progress.wins.push_back({levelId, 0, stars, scoreFor(levelId, stars), engine().clock->seconds()});
    }
    return progress;
}

// Whether a player who has passed these levels must have seen the guide.
bool isBehind(const GuideCondition& condition, int passedLevels) {
    const auto isPassed = [passedLevels](int levelId) { return levelId <= passedLevels; };
    // levelId goes first; maxPassedLevelId counts only when that one isn't set.
    if (const auto level = condition.levelId ? condition.levelId : condition.maxPassedLevelId)
        return isPassed(*level);
    // Looks through the passed levels for one that uses the wanted design. A missing row ends the
    // search with false, so a number far beyond the last level doesn't keep the loop going.
    for (int levelId = 1; condition.levelMapId && isPassed(levelId); ++levelId)
        if (const LevelRow* row = levelConfig().getRow(levelId); !row || row->fileId == condition.levelMapId)
            return row != nullptr;
    return false;
}

PlayerRecord wealthyPlayer(int passedLevels) {
    PlayerRecord player = getNewPlayerData();
    // shownGuides holds places in the config's list, counted from 1. The number must therefore go
    // up for guides that aren't behind the player too.
    int number = 0;
    for (const Guide& guide : guideConfig().guides())
        if (++number; isBehind(guide.condition, passedLevels))
            player.shownGuides.insert(number);
    player.gold = 500;
    player.silver = 250'000;
    for (const auto& [codename, count] : BAG) {
        const int itemId = itemConfig().idEnum(codename);
        // Each unit becomes an entry of its own with a count of 1, not one entry with the whole
        // count. The unit number keeps the object ids apart: the third unit of item 7 is
        // "prepared_7_3".
        for (int unit = 1; unit <= count; ++unit)
            player.items[itemId].push_back(
                {.itemId = itemId,
                 .count = 1,
                 .createTime = engine().clock->seconds(),
                 .objectId = "prepared_" + std::to_string(itemId) + "_" + std::to_string(unit)});
    }
    return player;
}

// The first city lacks one stage. The city in which the player lives has an example of everything: a stage
// under construction, a finished one to collect, each kind of bubble, and half of the stories.
CityState citiesOf(int passedLevels) {
    const double now = engine().clock->now();
    // Each stage that was paid for must be recorded, since the server gives back the stars of all others.
    const auto payStage = [](CityRecord& city, int buildingId, int stage, double startTime) {
        city.buildings[static_cast<size_t>(buildingId) - 1].buildStartTimes[stage] = startTime;
        city.cityProgress += cityConfig().getStage(city.mapId, buildingId, stage)->costStar;
    };
    // Records so many stages as finished, each begun a day ago. Building ids start at 1, their
    // places in the list at 0.
    const auto pay = [&](CityRecord& city, int buildingId, int stages) {
        city.buildings[static_cast<size_t>(buildingId) - 1].process = stages;
        for (int stage = 1; stage <= stages; ++stage)
            payStage(city, buildingId, stage, now - DAY);
    };
    CityState state = newCities();
    const int current = levelConfig().getMapIdByLevelId(passedLevels);
    // The first city is built up only once its tail has been reached. Buildings 1 to 4 then have
    // three stages and the fifth has two, which leaves one to build.
    if (passedLevels >= levelConfig().cities().front().tail)
        for (int building = 1; building <= 5; ++building)
            pay(state.cities.front(), building, building < 5 ? 3 : 2);
    // The first city has had its turn above. Going on would pay for its stages a second time and
    // count their stars twice in cityProgress.
    if (current == 1)
        return state;
    CityRecord& city = state.cities[static_cast<size_t>(current) - 1];
    // Buildings 1 and 2 get two stages because their third is begun below; the other three get
    // one.
    for (int building = 1; building <= 5; ++building)
        pay(city, building, building <= 2 ? 2 : 1);
    // Building 1 starts now and is still under construction, while building 2 began a day ago and
    // can be collected. `process` stays at 2 for both, though stage 3 is already recorded and paid
    // for.
    for (const auto& [building, startTime] : {std::pair(1, now), {2, now - DAY}}) {
        BuildingRecord& site = city.buildings[static_cast<size_t>(building) - 1];
        site.buildStatus = true;
        site.startTime = startTime;
        payStage(city, building, 3, startTime);
    }
    const BubbleRow bubbles[] = {{.type = BubbleAward::STORY},
                                 {BubbleAward::GREEN_LEAF, itemConfig().idEnum("lvYeZi"), 500},
                                 {BubbleAward::PROP, itemConfig().idEnum("muChuiXianShi"), 1}};
    // The bubbles go to places 2 to 4, which are buildings 3 to 5, so they don't meet the two
    // construction sites.
    for (size_t i = 0; i < std::size(bubbles); ++i) {
        city.buildings[i + 2].isActiveBubble = true;
        city.buildings[i + 2].bubble = BubbleRecord{now, bubbles[i]};
    }
    for (const StoryGroup& group : cityStories().groupsOf(current))
        for (size_t story = 0; story < group.stories.size(); story += 2)
            city.storyMap.insert(group.stories[story].globalId);
    return state;
}

} // namespace

void writePreparedPlayer(int passedLevels) {
    const Files::Path folder = identityOf("").folder();
    engine().files.write(folder / "level", encode(passedUpTo(passedLevels)));
    engine().files.write(folder / "city/city_build_info", encode(citiesOf(passedLevels)));
    engine().files.write(folder / "playerInfo", encode(wealthyPlayer(passedLevels)));
}
