// All that belongs to the current player is one object. A login creates it from the files in the account's
// folder, after destroying the former player's object with all of its timers. Each part is reached through
// its own header, as `playerInfo()`, `levelInfo()` or `userDefault()`.
//
// What matters most is saved at once, everything else within ten seconds, and when the game goes to the
// background.
#pragma once

#include "base/current.h"

#include <functional>
#include <memory>
#include <string>

struct Identity;

class Models final : public Current<Models> {
public:
    Models();
    ~Models();

    // Loads a player. An empty id stands for the phone's guest.
    void initFromDisk(std::string socialId);
    bool isLoaded() const { return player != nullptr; }

    // Called when the server has seen the social id for the first time: what the phone's guest has won now
    // belongs to the social player. First everything is saved, so `onEnd` is called in a later frame.
    void onNewFacebookId(std::function<void()> onEnd);

    // Saves everything and waits for the disk. Needed before the game is ended from outside.
    void save();
    // Whether the disk refuses what the player has won. It may still take a smaller file while a larger one
    // no longer fits.
    bool isStorageFull() const;

private:
    struct Player;
    void load(const Identity& identity);
    bool hasSynced() const; // whether the current player's record has ever been synchronised

    std::unique_ptr<Player> player;
};

inline Models& models() {
    return Models::alive();
}

// Save everything, and restart or end the game, if the system allows that.
void restartApplication();
void endApplication();
