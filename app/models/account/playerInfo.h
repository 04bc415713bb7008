// The player's record, loaded from the account's folder. Simple questions and changes are here. Currencies
// and the bag have their rules in itemModelHelper.h, energy in strengthHelper.h, and daily routines in
// dailyRoutine.h.
#pragma once

#include "app/models/account/playerRecord.h"
#include "base/current.h"
#include "engine/core/timers.h"
#include "engine/files/keptFile.h"

class PlayerInfo final : public Current<PlayerInfo> {
public:
    // Starts with a new player when there is no file.
    explicit PlayerInfo(const Files::Path& accountFolder);

    PlayerRecord record;
    // Saves at once. Without this call, changes are saved within ten seconds.
    void saveToFile();
    // Saves, and calls back in a later frame: with true as soon as the disk holds the record as it is now,
    // with false when the disk refuses it. A second call takes the place of the first.
    void saveToDisk(std::function<void(bool isSaved)> callback);
    bool isStorageFull() const { return file.hasFailed(); }

    // The level being played; 0 when there is none.
    int getCurrentLevelId() const { return currentLevelId; }
    void setCurrentLevelId(int levelId) { currentLevelId = levelId; }

    // Whether to offer an item before this level, since the player has failed it several times after the last
    // offer.
    bool isRecommendProp(int levelId) const;
    void increaseRecommendPropCount(int levelId) { ++record.recommendPropCounts[levelId]; }
    void resetRecommendPropCount(int levelId) { record.recommendPropCounts.erase(levelId); }

    // Gold leaves that lie on boards have a one-time key each, and can be taken only once.
    bool isUsedCdkeys(int cdkey) const { return record.usedCdkeys.contains(cdkey); }
    void setUsedCdkeys(int cdkey) { record.usedCdkeys.insert(cdkey); }

    bool wasShowGuide(int guide) const { return record.shownGuides.contains(guide); }
    void setShowGuide(int guide) { record.shownGuides.insert(guide); }
    bool wasShowStory(int story) const { return record.shownStories.contains(story); }
    void setShowStory(int story) { record.shownStories.insert(story); }

    bool getMusicState() const { return record.enableMusic; }
    void setMusicState(bool isOn) { record.enableMusic = isOn; }
    bool getEffectState() const { return record.enableSoundEffect; }
    void setEffectState(bool isOn) { record.enableSoundEffect = isOn; }

    // A new name for each award. The items of the award are named after it, so that no two are the same.
    std::string nextAwardName() { return std::to_string(loadTime) + "_" + std::to_string(++awardCount); }

    const std::string& getUpdateVersion() const { return record.lastUpdateVersion; }
    void setUpdateVersion(std::string version) { record.lastUpdateVersion = std::move(version); }

private:
    KeptFile file;
    Timer saving;
    int currentLevelId = 0;
    const int64_t loadTime;
    int awardCount = 0;
};

inline PlayerInfo& playerInfo() {
    return PlayerInfo::alive();
}

PlayerRecord getNewPlayerData();
