/*
 * Reads the gift pools and the places of the bubbles, and draws gifts by weight. `read` empties
 * the lists and refills them, with readPool dropping rows that give nothing; getBubbleA and
 * getBubbleB then choose a pool and leave the rest to `draw`. Item codenames are resolved while
 * reading, so itemConfig must be filled first.
 */
#include "app/config/bubbleConfig.h"

#include "app/config/dataTable.h"
#include "app/config/itemConfig.h"
#include "engine/engine.h"

#include <algorithm>

namespace {

using Pool = std::vector<BubbleRow>;

Pool readPool(const std::vector<SourceValue>& rows, Faults& faults) {
    Pool pool;
    for (const SourceValue& value : rows) {
        Properties row(value, faults);
        BubbleRow bubble{.type = row.member<BubbleAward>("type"),
                         .count = row.whole("count", 0, 100'000, 0),
                         .weight = row.whole("weight", 1, 10'000, 100)};
        const ItemRow* const item = itemConfig().getByCodename(row.text("itemId"));
        bubble.itemId = item ? item->id : 0;
        // A story is kept without an item. Other rows need a known item and a count of at least 1.
        if (bubble.type == BubbleAward::STORY || (item && bubble.count > 0))
            pool.push_back(bubble);
        else
            row.fault("itemId", "gives nothing");
    }
    return pool;
}

std::optional<BubbleRow> draw(const Pool& pool, bool hasStories) {
    const auto weightOf = [&](const BubbleRow& row) {
        return row.type == BubbleAward::STORY && !hasStories ? 0 : row.weight;
    };
    int sum = 0;
    for (const BubbleRow& row : pool)
        sum += weightOf(row);
    // Happens for an empty pool, or for one with nothing but stories when stories are left out;
    // there is then no range to draw from.
    if (sum == 0)
        return {};
    int drawn = engine().random.integer(1, sum);
    // With weights 100, 50 and 50, a drawn 120 falls to 20 at the first row and to -30 at the
    // second, which is returned. A row of weight 0 can't be hit, since `drawn` is still above 0
    // when its turn comes.
    for (const BubbleRow& row : pool)
        if ((drawn -= weightOf(row)) <= 0)
            return row;
    return {};
}

} // namespace

void BubbleConfig::read() {
    stagePools.clear();
    places.clear();
    readTable("config/bubbleConfig.json", [this](const SourceValue& table, Faults& faults) {
        Properties config(table, faults);
        createCD = config.whole("createCD", 0, 7 * 86400);
        growth = {config.whole("growDuration", 1, 86400), config.whole("growAmount", 0, 10'000),
                  config.whole("growLimit", 0, 100'000)};
        // A pool is added even if all its rows were dropped, so that later stages keep their
        // index.
        for (const SourceValue& pool : config.list("stagePools"))
            stagePools.push_back(readPool(pool.items, faults));
        repeatingPool = readPool(config.list("repeatingPool"), faults);
        for (const SourceValue& city : config.list("places")) {
            std::vector<BubblePlace>& houses = places.emplace_back();
            for (const SourceValue& place : city.items)
                if (place.isNumbers(4))
                    houses.push_back({{place.items[0].number, place.items[1].number},
                                      {place.items[2].number, place.items[3].number}});
                else
                    faults.add(place, "a place is an offset and a scale, four numbers");
        }
    });
}

BubblePlace BubbleConfig::placeOf(int cityId, int buildingId) const {
    // An id of 0 wraps round to a huge number and fails the same check as an id that is too large.
    const size_t city = static_cast<size_t>(cityId) - 1, building = static_cast<size_t>(buildingId) - 1;
    return city < places.size() && building < places[city].size() ? places[city][building] : BubblePlace();
}

std::optional<BubbleRow> BubbleConfig::getBubbleA(int stage) const {
    if (stage < 1 || stagePools.empty())
        return {};
    // With three pools, stage 7 becomes 3 and takes index 2, the last pool.
    return draw(stagePools[std::min(static_cast<size_t>(stage), stagePools.size()) - 1], true);
}

std::optional<BubbleRow> BubbleConfig::getBubbleB(bool hasStories) const {
    return draw(repeatingPool, hasStories);
}
