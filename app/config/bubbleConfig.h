// The gift bubbles that float over the houses of a city: the table `config/bubbleConfig.json`. Each finished
// stage brings one, and a finished house goes on growing bubbles by itself.
#pragma once

#include "app/boot/readAssets.h"
#include "base/current.h"
#include "base/enumKeys.h"
#include "base/geometry.h"

#include <array>
#include <optional>
#include <vector>

enum class BubbleAward { STORY = 1, GREEN_LEAF, PROP };

template <>
inline constexpr std::array enumKeys<BubbleAward>{
    EnumKey<BubbleAward>{BubbleAward::STORY, "STORY"},
    EnumKey<BubbleAward>{BubbleAward::GREEN_LEAF, "GREEN_LEAF"},
    EnumKey<BubbleAward>{BubbleAward::PROP, "PROP"},
};

struct BubbleRow {
    BubbleAward type = BubbleAward::GREEN_LEAF;
    int itemId = 0; // which item, and in `count` how many; both are 0 for a story
    int count = 0;
    int weight = 100; // the chance of this row, compared with the other rows' weights

    bool operator==(const BubbleRow&) const = default;
};

// Where a house's bubble floats, from the house's place in the city, and how large it is.
struct BubblePlace {
    Vec2 offset;
    Vec2 scale{1, 1};
};

class BubbleConfig final : public Current<BubbleConfig> {
public:
    int createCD = 0; // seconds after a bubble is popped until the house grows the next one
    // Green leaves in a bubble that a house grew by itself become more while they wait.
    struct Growth {
        int duration = 1; // seconds
        int amount = 0;   // leaves added after each `duration`
        int limit = 0;    // the most leaves that are added
    };
    Growth growth;

    BubblePlace placeOf(int cityId, int buildingId) const;
    // The gift for a finished stage; empty when that stage brings none.
    std::optional<BubbleRow> getBubbleA(int stage) const;
    // The next gift that a house grows by itself. Leave out stories once the player has all of the city's.
    std::optional<BubbleRow> getBubbleB(bool hasStories) const;

private:
    using Pool = std::vector<BubbleRow>;
    void read();

    std::vector<Pool> stagePools; // from stage 1 on; the last pool also serves all later stages
    Pool repeatingPool;
    std::vector<std::vector<BubblePlace>> places; // by city and building
    Connection reading = readAssets([this] { read(); });
};
inline BubbleConfig& bubbleConfig() {
    return BubbleConfig::alive();
}
