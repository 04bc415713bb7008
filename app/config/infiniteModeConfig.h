// What steers an infinite run: its steps, its chain of maps, and what they bring. The game's own
// configuration is `config/infiniteModeConfig.json` of the assets; a server may send another one for a run.
#pragma once

#include "app/boot/readAssets.h"
#include "base/current.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

struct InfiniteModeConfig {
    int limit = 0;                        // steps for the whole run
    std::vector<std::vector<int>> levels; // groups of level designs; each map is drawn from one group
    std::vector<int> scores; // points for each finished map; the last number also counts for all later maps
    std::map<int, int> rewardLevelLimits; // the reward maps by design, and how many rounds each one lasts

    // Green leaves for each rank of a day, and gold leaves for ranks of a week. A server's configuration has
    // neither.
    struct RankBand {
        int fromRank, toRank, gold;
    };
    std::vector<int> dayAward;
    std::vector<RankBand> weekAward;

    bool isRewardLevel(int designId) const { return rewardLevelLimits.contains(designId); }
    int scoreOf(int levelNo) const; // points for finishing the map of this number
    // The group of the next map. After the last group the ninth follows again.
    int groupAfter(int group) const;
    int drawLevel(int group) const; // draws a design from a group; groups count from 1
};
using InfiniteModeConfigPtr = std::shared_ptr<const InfiniteModeConfig>;

class InfiniteModeTable final : public Current<InfiniteModeTable> {
public:
    // The configuration from the assets, without maps that are missing from this installation.
    const InfiniteModeConfigPtr& get() const { return own; }

private:
    void read();

    InfiniteModeConfigPtr own;
    Connection reading = readAssets([this] { read(); });
};
inline const InfiniteModeConfigPtr& infiniteModeConfig() {
    return InfiniteModeTable::alive().get();
}

// What a server sends for a run: one design for each map.
struct InfiniteModeReply {
    int limit = 0;
    std::vector<int> levelIds;
    std::vector<int> scores;
    std::vector<int> rewardLevelIds;
};
// Falls back to the game's own configuration when the reply can't be played, and logs why.
InfiniteModeConfigPtr makeInfiniteModeConfig(const InfiniteModeReply& reply);
