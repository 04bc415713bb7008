/*
 * Builds the configuration of an infinite run, either from the assets or from a server's reply,
 * and answers which map comes next and what it scores. `InfiniteModeTable::read` leaves out maps
 * that have no file, while `makeInfiniteModeConfig` rejects a whole reply for one bad value. Both
 * give a shared configuration that is not changed afterwards. During a run, `groupAfter` chooses a
 * group and `drawLevel` takes a map from it.
 */
#include "app/config/infiniteModeConfig.h"

#include "app/config/dataTable.h"
#include "app/game/levels/levelReader.h"
#include "engine/engine.h"
#include "engine/files/files.h"

#include <algorithm>

namespace {

constexpr int FIRST_REPEATED_GROUP = 9;
constexpr int REWARD_ROUNDS = 20;
constexpr int MOST_STEPS = 10'000, MOST_SCORE = 10'000'000;

std::string fileOf(int designId) {
    return "levels/" + std::to_string(designId) + ".json";
}

// Parses the whole design. A missing file, a design that can't be read and one without a stream
// all give false.
bool isStreamMap(int designId) {
    const auto text = engine().files.read(fileOf(designId));
    const auto design = text ? readLevelDesign(*text, fileOf(designId)).design : nullptr;
    return design && design->stream;
}

// Why a run couldn't be played with this reply; empty when it can.
std::string findFault(const InfiniteModeReply& reply) {
    if (reply.limit < 1 || reply.limit > MOST_STEPS)
        return "limit " + std::to_string(reply.limit);
    // With fewer maps there would be no ninth group to return to.
    if (reply.levelIds.size() < FIRST_REPEATED_GROUP)
        return "only " + std::to_string(reply.levelIds.size()) + " maps";
    if (reply.scores.empty())
        return "no scores";
    for (const int score : reply.scores)
        if (score < 0 || score > MOST_SCORE)
            return "score " + std::to_string(score);
    // `front` relies on the size check above.
    if (std::ranges::count(reply.rewardLevelIds, reply.levelIds.front()) > 0)
        return "a run can't begin with a reward map";
    for (const int id : reply.levelIds)
        if (!isStreamMap(id))
            return std::to_string(id) + " is no map";
    return {};
}

} // namespace

int InfiniteModeConfig::scoreOf(int levelNo) const {
    // Needs a `levelNo` from 1 on and at least one score. With the scores 10, 20 and 30, map 2
    // brings 20 and map 5 brings 30.
    return scores[std::min(static_cast<size_t>(levelNo), scores.size()) - 1];
}

int InfiniteModeConfig::groupAfter(int group) const {
    const int count = static_cast<int>(levels.size());
    // With 12 groups, 11 leads to 12 and 12 back to 9. With only 5, the fifth repeats.
    return group < count ? group + 1 : std::min(FIRST_REPEATED_GROUP, count);
}

int InfiniteModeConfig::drawLevel(int group) const {
    const std::vector<int>& maps = levels[static_cast<size_t>(group) - 1];
    // The group must hold at least one map; `read` keeps no empty ones.
    return maps[engine().random.integer(0, static_cast<int>(maps.size()) - 1)];
}

void InfiniteModeTable::read() {
    auto config = std::make_shared<InfiniteModeConfig>();
    readTable("config/infiniteModeConfig.json", [&](const SourceValue& table, Faults& faults) {
        Properties run(table, faults);
        config->limit = run.whole("limit", 1, MOST_STEPS);
        for (const SourceValue& group : run.list("levels")) {
            std::vector<int> maps;
            for (const SourceValue& id : group.items)
                if (engine().files.exists(fileOf(static_cast<int>(id.number))))
                    maps.push_back(static_cast<int>(id.number));
            // A group without any map left is dropped, so the groups after it move up by one
            // number.
            if (!maps.empty())
                config->levels.push_back(std::move(maps));
        }
        for (const SourceValue& score : run.list("scores"))
            config->scores.push_back(static_cast<int>(score.number));
        // The key is the design's number as text, the value its rounds.
        for (const SourceValue& rounds : run.entries("rewardLevels"))
            config->rewardLevelLimits[std::atoi(rounds.key.c_str())] = static_cast<int>(rounds.number);
        for (const SourceValue& leaves : run.list("dayAward"))
            config->dayAward.push_back(static_cast<int>(leaves.number));
        // A band that isn't three numbers is skipped without a fault.
        for (const SourceValue& band : run.list("weekAward"))
            if (band.isNumbers(3))
                config->weekAward.push_back({static_cast<int>(band.items[0].number),
                                             static_cast<int>(band.items[1].number),
                                             static_cast<int>(band.items[2].number)});
    });
    // Replaces the pointer rather than the contents, so a run that holds the former configuration
    // keeps it unchanged. Even without a file, `get` then gives an empty configuration and not
    // null.
    own = std::move(config);
}

InfiniteModeConfigPtr makeInfiniteModeConfig(const InfiniteModeReply& reply) {
    if (const std::string fault = findFault(reply); !fault.empty()) {
        logLine("The server's infinite run can't be played: " + fault);
        return infiniteModeConfig();
    }
    auto config = std::make_shared<InfiniteModeConfig>();
    config->limit = reply.limit;
    // Each map becomes a group of its own, so `drawLevel` has no choice and the run follows the
    // server's order.
    for (const int id : reply.levelIds)
        config->levels.push_back({id});
    config->scores = reply.scores;
    for (const int id : reply.rewardLevelIds)
        config->rewardLevelLimits[id] = REWARD_ROUNDS;
    return config;
}
