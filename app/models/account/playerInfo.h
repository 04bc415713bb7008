// The player's record, loaded from the account's folder, with what only asks it or sets a mark in it.
// Currencies and the bag have rules of their own (itemModelHelper.h), as have energy (strengthHelper.h) and
// daily routines.
#pragma once

#include "app/models/account/playerRecord.h"
#include "base/current.h"
#include "engine/files/keptFile.h"

class PlayerInfo final : public Current<PlayerInfo> {
public:
    // Without a file it is a new player.
    explicit PlayerInfo(const Files::Path& accountFolder);

    PlayerRecord record;
    // What is changed without this call is saved within ten seconds.
    void saveToFile();

    // The level being played; 0 when there is none.
    int getCurrentLevelId() const { return currentLevelId; }
    void setCurrentLevelId(int levelId) { currentLevelId = levelId; }

    // An item is offered before a level that was failed several times since the last offer.
    bool isRecommendProp(int levelId) const;
    void increaseRecommendPropCount(int levelId) { ++record.recommendPropCounts[levelId]; }
    void resetRecommendPropCount(int levelId) { record.recommendPropCounts.erase(levelId); }

    // Gold leaves that lie on boards: each can be taken once.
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

    // Names an award, so that the units that come of it can be told apart from all others.
    std::string nextAwardName() { return std::to_string(loadTime) + "_" + std::to_string(++awardCount); }

    const std::string& getUpdateVersion() const { return record.lastUpdateVersion; }
    void setUpdateVersion(std::string version) { record.lastUpdateVersion = std::move(version); }

private:
    KeptFile file;
    int currentLevelId = 0;
    const int64_t loadTime;
    int awardCount = 0;
};

inline PlayerInfo& playerInfo() {
    return PlayerInfo::alive();
}

PlayerRecord getNewPlayerData();
