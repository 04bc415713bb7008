// The player's record: currencies, energy, settings. It exists from the login on, and is one file of the
// account.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>

// As a new player finds it.
struct PlayerRecord {
    int gold = 0;
    int silver = 50000;
    int strength = 25;
    int payAmount = 0; // paid in all, in cents
    bool enableMusic = true;
    bool enableSoundEffect = true;
    std::string lastUpdateVersion; // installed by the player, who can still claim the gift for it
    std::map<int, int> bag;        // count of each item, by its id
    std::set<int> usedCdkeys;      // gold leaves that lie on boards and have been taken
};

class PlayerInfo {
public:
    // Reads the record of the current account, or begins a new one.
    void init();
    bool isLoaded() const { return stored.has_value(); }

    PlayerRecord& record();
    const PlayerRecord& record() const;
    // Everything else that changes the record changes it in memory only.
    bool saveToFile() const;

    bool getMusicState() const { return record().enableMusic; }
    void setMusicState(bool isOn) { record().enableMusic = isOn; }
    bool getEffectState() const { return record().enableSoundEffect; }
    void setEffectState(bool isOn) { record().enableSoundEffect = isOn; }
    const std::string& getUpdateVersion() const { return record().lastUpdateVersion; }
    void setUpdateVersion(std::string version) { record().lastUpdateVersion = std::move(version); }
    bool isUsedCdkeys(int cdkey) const { return record().usedCdkeys.contains(cdkey); }

private:
    std::optional<PlayerRecord> stored;
};
