// All that belongs to the player of the moment is one object. A login makes it anew from the files of the
// account's folder, and ends what was there before with all of its timers. Each part is reached through its
// own header, as `playerInfo()`, `levelInfo()` or `userDefault()`.
//
// What matters most is saved at once, everything else within ten seconds, and when the game leaves the
// screen.
#pragma once

#include "base/current.h"

#include <memory>
#include <string>

struct Identity;

class Models final : public Current<Models> {
public:
    Models();
    ~Models();

    // Lets a player in. An empty id is a guest.
    void initFromDisk(std::string socialId);
    bool isLoaded() const { return player != nullptr; }

    // The server has seen the social id for the first time: from now on, what the phone's guest has won is
    // the social player's.
    void onNewFacebookId();

    // Waits for the disk. Before the game is ended from outside, as for a restart.
    void save();

private:
    struct Player;
    void load(const Identity& identity);

    std::unique_ptr<Player> player;
};

inline Models& models() {
    return Models::alive();
}

// Keeps all that the player has, and starts the game again, where the system allows it.
void restartApplication();
