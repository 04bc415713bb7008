// What steers an infinite run: its steps, its chain of maps, and what they bring. The game's own
// configuration is `config/infiniteModeConfig.json` of the assets; a server may send another one for a run.
#pragma once

#include "app/boot/bootloader.h"
#include "base/current.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

struct InfiniteModeConfig {
    int limit = 0;                        // steps for the whole run
    std::vector<std::vector<int>> levels; // groups of map designs, of which one is drawn
    std::vector<int> scores;              // by finished map; the last one holds for all later ones
    std::map<int, int> rewardLevelLimits; // the reward maps, and their rounds

    // Green leaves by day, and gold leaves by place of the week; a server's configuration has none.
    struct RankBand {
        int fromRank, toRank, gold;
    };
    std::vector<int> dayAward;
    std::vector<RankBand> weekAward;

    bool isRewardLevel(int designId) const { return rewardLevelLimits.contains(designId); }
    int scoreOf(int levelNo) const; // for finishing that map of the run
    // After the last group the chain goes on with the ninth.
    int groupAfter(int group) const;
    int drawLevel(int group) const; // from 1 on
};
using InfiniteModeConfigPtr = std::shared_ptr<const InfiniteModeConfig>;

class InfiniteModeTable final : public Current<InfiniteModeTable> {
public:
    // The game's own, without the maps that this installation lacks.
    const InfiniteModeConfigPtr& get() const { return own; }

private:
    void read();

    InfiniteModeConfigPtr own;
    Connection reading = bootloader().readAssets([this] { read(); });
};
inline const InfiniteModeConfigPtr& infiniteModeConfig() {
    return InfiniteModeTable::alive().get();
}

// What a server tells of a run: a map for each group.
struct InfiniteModeReply {
    int limit = 0;
    std::vector<int> levelIds;
    std::vector<int> scores;
    std::vector<int> rewardLevelIds;
};
// The game's own configuration when any of it can't be played; the log says why.
InfiniteModeConfigPtr makeInfiniteModeConfig(const InfiniteModeReply& reply);
