// Energy. Starting a level costs some, and it comes back point by point until the maximum is reached. Gifts
// may raise it above the maximum, or make it unlimited for some time.
#pragma once

#include "base/current.h"
#include "engine/core/timers.h"

#include <cstdint>

// Whether a maximum is at least that of a new player, and short enough for the screens.
constexpr bool isPossibleMaxStrength(int strength) {
    return strength >= 25 && strength <= 999;
}

class StrengthHelper final : public Current<StrengthHelper> {
public:
    static constexpr int CONSUME_STENGTH_FOR_LEVEL = 5;
    static constexpr int RECOVER_TIME = 240; // seconds until one point comes back

    // Adds at once the energy that came back while the game was closed.
    StrengthHelper();

    int getStrength() const;
    int getMaxStrength() const;
    void addStrength(int count);
    void consumeStrengthForLevel(); // callers skip this while energy is unlimited
    void increaseMaxStrength();     // for the privilege pack, which raises it for good

    // The next point comes RECOVER_TIME seconds after this time.
    int64_t getLastRecoverTime() const;

    // Replaces the time that was left. It passes only while the game runs.
    void setUnlimitStrengthRemainTime(int seconds);
    // Includes the unlimited energy of the newbie gift, whose time also passes while the game is closed.
    int getUnlimitStrengthRemainTime() const;
    bool isUnlimitStrength() const { return getUnlimitStrengthRemainTime() > 0; }

private:
    void recover();
    void countDown();

    bool wasFull = false, wasUnlimited = false; // at the last check
    Timer recovering;
    Timer countingDown;
};

inline StrengthHelper& strengthHelper() {
    return StrengthHelper::alive();
}
