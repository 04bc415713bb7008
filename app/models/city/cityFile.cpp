/*
 * Translates the cities between records and the text of a table. Writing and reading mirror each
 * other, so a key has to keep the same name in both. Reading starts from the empty cities of the
 * config and lays the file's values over them, holding stars and finished stages within their
 * limits. Cities and buildings beyond the config stay raw tables and are written back as they
 * came. `buildingOf` makes the same kind of record from a server message, under the same limits on
 * stages.
 */
#include "app/models/city/cityFile.h"

#include "app/config/cityConfig.h"
#include "app/models/account/tableText.h"
#include "app/network/replyCheck.h"
#include "base/log.h"
#include "messages/client2server.pb.h"

#include <algorithm>
#include <cstdlib>

namespace {

// The file format has no lists. A list is written as a table with the keys 1, 2 and so on, and a set as a
// table of truth values.
template <typename Numbers>
Json fromList(const Numbers& numbers) {
    Json::Members members;
    // The size before adding gives the key, so 7 and 9 become "1": 7 and "2": 9.
    for (const int number : numbers)
        members.emplace_back(std::to_string(members.size() + 1), number);
    return members;
}

Json fromSet(const std::set<int>& numbers) {
    Json::Members members;
    for (const int number : numbers)
        members.emplace_back(std::to_string(number), true);
    return members;
}

// Reverses `fromSet`. A number marked false counts as absent: "3": true with "5": false gives only
// 3.
std::set<int> toSet(const Json& table) {
    std::set<int> numbers;
    for (const auto& [number, isIn] : table.members())
        if (isIn.boolean())
            numbers.insert(std::atoi(number.c_str()));
    return numbers;
}

// Keeps a missing time apart from the time 0, which would be a moment long ago.
std::optional<double> timeOf(const Json& value) {
    return value.isNumber() ? std::optional(value.number()) : std::nullopt;
}

Json fromBubble(const BubbleRecord& bubble) {
    const BubbleRow& row = bubble.config;
    return Json{{"startTime", bubble.startTime},
                {"isAuto", bubble.isAuto},
                {"config", Json{{"type", static_cast<int>(row.type)},
                                {"itemId", row.itemId},
                                {"count", row.count},
                                {"weight", row.weight}}}};
}

std::optional<BubbleRecord> toBubble(const Json& table) {
    const Json& row = table["config"];
    const int type = row["type"].integer();
    // Checked before the cast, which would turn any number in the file into a `BubbleAward`. A
    // type outside the range gives no bubble.
    if (type < static_cast<int>(BubbleAward::STORY) || type > static_cast<int>(BubbleAward::PROP))
        return {};
    return BubbleRecord{.startTime = table["startTime"].number(),
                        .config = {.type = static_cast<BubbleAward>(type),
                                   .itemId = row["itemId"].integer(),
                                   .count = row["count"].integer(),
                                   .weight = row["weight"].integer(100)},
                        .isAuto = table["isAuto"].boolean()};
}

Json fromBuilding(const BuildingRecord& building) {
    Json table{{"process", building.process},
               {"buildStatus", building.buildStatus},
               {"startTime", building.startTime},
               {"speedUp", building.speedUp},
               {"isActiveBubble", building.isActiveBubble}};
    // Optional values are written only when they are set, so that `toBuilding` finds them missing
    // and leaves them empty again.
    if (building.endTime)
        table.set("endTime", *building.endTime);
    if (building.lastDestroyBubbleTime)
        table.set("lastDestroyBubbleTime", *building.lastDestroyBubbleTime);
    if (building.bubble)
        table.set("bubble", fromBubble(*building.bubble));
    Json::Members starts;
    for (const auto& [stage, time] : building.buildStartTimes)
        starts.emplace_back(std::to_string(stage), time);
    table.set("buildStartTimes", starts);
    return table;
}

BuildingRecord toBuilding(const Json& table, int stageCount) {
    // A file may claim more stages than this config has: 5 finished of 3 known ones become 3.
    // Negative numbers become 0.
    BuildingRecord building{.process = std::clamp(table["process"].integer(), 0, stageCount),
                            .buildStatus = table["buildStatus"].boolean(),
                            .startTime = table["startTime"].number(),
                            .endTime = timeOf(table["endTime"]),
                            .speedUp = table["speedUp"].boolean(),
                            .isActiveBubble = table["isActiveBubble"].boolean(),
                            .bubble = toBubble(table["bubble"]),
                            .lastDestroyBubbleTime = timeOf(table["lastDestroyBubbleTime"])};
    // With all stages finished nothing can be under construction. `onCountDown` uses the next
    // stage unchecked and depends on this.
    building.buildStatus &= building.process < stageCount;
    for (const auto& [stage, time] : table["buildStartTimes"].members())
        building.buildStartTimes[std::atoi(stage.c_str())] = time.number();
    return building;
}

Json fromCity(const CityRecord& city) {
    Json table{{"mapId", city.mapId},
               {"cityStars", city.cityStars},
               {"cityProgress", city.cityProgress},
               {"isAward", city.isAward},
               {"isLevelOneAward", city.isLevelOneAward},
               {"storyMap", fromSet(city.storyMap)},
               {"activeStories", fromList(city.activeStories)},
               {"gotStoryAwards", fromSet(city.gotStoryAwards)},
               {"newCompletedBuildings", fromSet(city.newCompletedBuildings)}};
    // Buildings stand directly among the city's named fields, with their number as the key.
    // `readCity` tells the two apart by that.
    int buildingId = 0;
    for (const BuildingRecord& building : city.buildings)
        table.set(std::to_string(++buildingId), fromBuilding(building));
    for (const auto& [key, building] : city.unknown.members())
        table.set(key, building);
    return table;
}

// Expects a city fresh from `newCities`: its buildings must already have the size of the plan, and
// the active stories are appended to the list. The city's own number isn't read, since it comes
// from its place.
void readCity(const Json& table, const CityCosts& plan, CityRecord& city) {
    city.cityStars = std::clamp(table["cityStars"].integer(), 0, MOST_CITY_STARS);
    city.cityProgress = std::clamp(table["cityProgress"].integer(), 0, MOST_CITY_STARS);
    city.isAward = table["isAward"].boolean();
    city.isLevelOneAward = table["isLevelOneAward"].boolean();
    city.storyMap = toSet(table["storyMap"]);
    for (const auto& [place, story] : table["activeStories"].members())
        city.activeStories.push_back(story.integer());
    city.gotStoryAwards = toSet(table["gotStoryAwards"]);
    city.newCompletedBuildings = toSet(table["newCompletedBuildings"]);
    for (const auto& [key, value] : table.members()) {
        const int buildingId = std::atoi(key.c_str());
        // `atoi` gives 0 for names such as "cityStars", which leaves only the numbered buildings.
        if (buildingId < 1)
            continue;
        const size_t place = static_cast<size_t>(buildingId) - 1;
        // With 4 buildings in the plan, key "4" fills place 3, while key "5" is kept as raw data.
        // The test also guards the access to `plan.buildings`, which has the same size.
        if (place < city.buildings.size())
            city.buildings[place] = toBuilding(value, static_cast<int>(plan.buildings[place].stages.size()));
        else
            city.unknown.set(key, value);
    }
}

} // namespace

CityState newCities() {
    CityState state;
    for (const CityCosts& plan : cityConfig().getList()) {
        CityRecord& city = state.cities.emplace_back();
        // Taken after the city was added, so the first one gets number 1. `find` relies on number
        // and place differing by one.
        city.mapId = static_cast<int>(state.cities.size());
        // Gives each building an empty record with no finished stages, so that the later code can
        // index all buildings of the plan.
        city.buildings.resize(plan.buildings.size());
    }
    return state;
}

std::string encode(const CityState& state) {
    Json table{{"hasServerCities", state.hasServerCities}};
    for (const CityRecord& city : state.cities)
        table.set(std::to_string(city.mapId), fromCity(city));
    // Puts the cities set aside by `decodeCities` back under their old keys, so saving here
    // doesn't lose them.
    for (const auto& [key, city] : state.unknown.members())
        table.set(key, city);
    return writeTable(table, TableKeys::NUMBERS_BARE);
}

std::optional<CityState> decodeCities(std::string_view text) {
    const auto table = readTable(text);
    if (!table || !(*table)["1"].isObject()) // the player's settings have the same form, but hold no tables
        return {};
    CityState state = newCities();
    state.hasServerCities = (*table)["hasServerCities"].boolean();
    for (const auto& [key, value] : table->members()) {
        const int cityId = std::atoi(key.c_str());
        if (cityId < 1)
            continue;
        // A city in the config has a place in `state.cities`, because `newCities` adds one for
        // each entry. Others are kept raw.
        if (const CityCosts* const plan = cityConfig().getCity(cityId))
            readCity(value, *plan, state.cities[static_cast<size_t>(cityId) - 1]);
        else
            state.unknown.set(key, value);
    }
    if (!state.unknown.members().empty() ||
        std::ranges::any_of(state.cities, [](const CityRecord& city) { return city.unknown.isObject(); }))
        logLine("The city file knows more buildings than this game; they are kept");
    return state;
}

std::optional<BuildingRecord> buildingOf(int cityId, const clientToServerMsg::CityBuild& build) {
    const CityCosts* const plan = cityConfig().getCity(cityId);
    // The building's number comes from a message, so it is checked before it serves as an index
    // below.
    if (!plan || build.buildid() < 1 || build.buildid() > std::ssize(plan->buildings))
        return {};
    const int stageCount =
        static_cast<int>(plan->buildings[static_cast<size_t>(build.buildid()) - 1].stages.size());
    // Level 5 from a phone that knows more stages becomes 3 when only 3 are known here.
    BuildingRecord building{.process = std::min(build.level(), stageCount),
                            .startTime = static_cast<double>(build.lastbuildtime())};
    // Follows `toBuilding`: without a next stage the building can't be under construction.
    building.buildStatus = build.isbuilding() && building.process < stageCount;
    // Worked out from the level, in line with `onEndBuilding`, which turns bubbles on with the
    // first finished stage.
    building.isActiveBubble = building.process > 0;
    return building;
}
