// What floats over the houses of a city, as in the table `config/bubbleConfig.json`: a gift for each finished
// stage, and from then on one that the house grows by itself.
#pragma once

#include "app/boot/bootloader.h"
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
    int itemId = 0; // the item and its count; a story has neither
    int count = 0;
    int weight = 100; // how likely the draw picks this row

    bool operator==(const BubbleRow&) const = default;
};

// Over a house: from its place in the city, and how large.
struct BubblePlace {
    Vec2 offset;
    Vec2 scale{1, 1};
};

class BubbleConfig final : public Current<BubbleConfig> {
public:
    int createCD = 0; // seconds from a pop to the next bubble of the same house
    // Green leaves that a house has grown become more while they wait.
    struct Growth {
        int duration = 1; // seconds
        int amount = 0;   // for each duration that has passed
        int limit = 0;    // in all
    };
    Growth growth;

    BubblePlace placeOf(int cityId, int buildingId) const;
    // The gift for a finished stage. Nothing when that stage has none.
    std::optional<BubbleRow> getBubbleA(int stage) const;
    // One that a house grows by itself. Without stories when the city's are all collected.
    std::optional<BubbleRow> getBubbleB(bool hasStories) const;

private:
    using Pool = std::vector<BubbleRow>;
    void read();

    std::vector<Pool> stagePools; // from stage 1 on; the last one also serves later stages
    Pool repeatingPool;
    std::vector<std::vector<BubblePlace>> places; // by city and building
    Connection reading = bootloader().readAssets([this] { read(); });
};
inline BubbleConfig& bubbleConfig() {
    return BubbleConfig::alive();
}
