// How a player has done in the levels. Times are whole seconds since the epoch.
#pragma once

#include "app/models/account/playerRecord.h"

#include <cstdint>
#include <map>
#include <vector>

struct LevelDetail {
    static constexpr int UNSET = -1;

    int levelId = 0;
    int star = 0;  // the best result, from 0 to 3
    int score = 0; // the best result
    int failNumBeforeWin = 0;
    int failAndEscapeNumBeforeWin = 0;
    // How hard this level was for the player; the difficulty of later levels depends on it.
    int factFail = UNSET;
    int difficulty = UNSET;

    bool operator==(const LevelDetail&) const = default;
};

// A new best result that the server doesn't know yet.
struct WinRecord {
    int levelId = 0;
    int fromStar = 0;
    int toStar = 0;
    int highScore = 0;
    int64_t time = 0;

    bool operator==(const WinRecord&) const = default;
};

// Failures in a level that the server doesn't know yet.
struct FailRecord {
    int levelId = 0;
    int failNumBeforeWin = 0;
    int failAndEscapeNumBeforeWin = 0;
    int factFail = LevelDetail::UNSET;
    int difficulty = LevelDetail::UNSET;

    bool operator==(const FailRecord&) const = default;
};

// The player's progress as the phone saves it. Results that the server has confirmed are kept apart from
// later ones.
struct LevelProgress {
    std::map<int, LevelDetail> based; // confirmed results, by level id
    std::vector<WinRecord> wins;      // later wins, in the order in which they happened
    std::map<int, FailRecord> fails;  // later failures, by level id
    int totalFailNum = 0;             // all losses; leaving a level doesn't count
    int lastStarAwardNum = 0;         // how many stars the last claimed award needed

    // The rewards of the last win that had any. They are saved together with the win, so that neither can be
    // lost without the other. The player's record keeps the number of the last rewards that were received.
    std::vector<ItemRecord> rewards;
    int rewardNumber = 0;
};

// ---- With the server ----

// The phone's levels at the moment when they were sent to the server.
struct LevelSnapshot {
    std::map<int, LevelDetail> details; // confirmed and later results, merged
    std::map<int, FailRecord> fails;
    int winCount = 0; // how many wins there were since the player was loaded
    int totalFailNum = 0;
    int lastStarAwardNum = 0;
};

// The levels as the server has them.
struct ServerLevels {
    std::map<int, LevelDetail> based;
    int lastStarAwardNum = 0;
    int totalFailNum = 0;
};
