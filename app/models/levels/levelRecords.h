// How a player has fared in the levels. Times are whole seconds since the epoch.
#pragma once

#include "app/models/account/playerRecord.h"

#include <cstdint>
#include <map>
#include <vector>

struct LevelDetail {
    static constexpr int UNSET = -1;

    int levelId = 0;
    int star = 0;  // the best, 0 to 3
    int score = 0; // the best
    int failNumBeforeWin = 0;
    int failAndEscapeNumBeforeWin = 0;
    int factFail = UNSET; // tells the difficulty of the levels after it how hard this one was
    int difficulty = UNSET;

    bool operator==(const LevelDetail&) const = default;
};

// An improvement that the server doesn't know yet.
struct WinRecord {
    int levelId = 0;
    int fromStar = 0;
    int toStar = 0;
    int highScore = 0;
    int64_t time = 0;

    bool operator==(const WinRecord&) const = default;
};

// The failures in a level, as far as the server doesn't know them yet.
struct FailRecord {
    int levelId = 0;
    int failNumBeforeWin = 0;
    int failAndEscapeNumBeforeWin = 0;
    int factFail = LevelDetail::UNSET;
    int difficulty = LevelDetail::UNSET;

    bool operator==(const FailRecord&) const = default;
};

// What a phone keeps of a player's progress: what the server has agreed to, and apart from it what has
// happened since.
struct LevelProgress {
    std::map<int, LevelDetail> based; // by level id, as agreed
    std::vector<WinRecord> wins;      // since then, the oldest first
    std::map<int, FailRecord> fails;  // since then, by level id
    int totalFailNum = 0;             // losses, without escapes
    int lastStarAwardNum = 0;         // stars for which the last award was claimed

    // What the last rewarded win has earned. It stands beside the win, so that both are kept or neither; the
    // player's record tells by the number whether it has arrived there.
    std::vector<ItemRecord> rewards;
    int rewardNumber = 0;
};

// ---- With the server ----

// What the phone had when it told the server.
struct LevelSnapshot {
    std::map<int, LevelDetail> details; // as screens saw them
    std::map<int, FailRecord> fails;
    int winCount = 0; // of all wins since the player was loaded
    int totalFailNum = 0;
    int lastStarAwardNum = 0;
};

// What the server knows.
struct ServerLevels {
    std::map<int, LevelDetail> based;
    int lastStarAwardNum = 0;
    int totalFailNum = 0;
};
