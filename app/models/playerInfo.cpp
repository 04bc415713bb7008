/*
 * Loads the player's record from the account's folder, or makes a fresh one when the file has no
 * content. Changes stay in memory until saveToFile() writes the whole record.
 */
#include "app/models/playerInfo.h"

#include "app/models/storedMessages.h"
#include "engine/engine.h"

namespace {

constexpr int HEAD_IMAGES = 6;

} // namespace

PlayerInfo::PlayerInfo(const Files::Path& accountFolder)
    : file(engine().files, accountFolder / "playerInfo", isWholeMessage),
      loadTime(engine().clock->seconds()) {
    record = file.content() ? decodePlayer(*file.content()) : getNewPlayerData();
}

void PlayerInfo::saveToFile() {
    file.save(encode(record));
}

bool PlayerInfo::isRecommendProp(int levelId) const {
    const auto found = record.recommendPropCounts.find(levelId);
    // A level without an entry counts as 0 failures. Two failures are enough up to level 100;
    // level 101 needs three.
    const int failures = found == record.recommendPropCounts.end() ? 0 : found->second;
    return failures >= (levelId <= 100 ? 2 : 3);
}

PlayerRecord getNewPlayerData() {
    PlayerRecord player;
    player.headImage = engine().random.integer(1, HEAD_IMAGES);
    player.lastStrengthRecoverTime = player.lastRoutineTime = engine().clock->seconds();
    player.needServerData = true;
    return player;
}
