// Energy: starting a level costs some, and it comes back point by point until the maximum is reached. Gifts
// may raise it above that. For some time it can also be unlimited.
#pragma once

#include "base/current.h"
#include "engine/core/timers.h"

#include <cstdint>

class StrengthHelper final : public Current<StrengthHelper> {
public:
    static constexpr int CONSUME_STENGTH_FOR_LEVEL = 5;
    static constexpr int RECOVER_TIME = 240; // seconds a point

    // Gives back at once what the time without the game has brought.
    StrengthHelper();

    int getStrength() const;
    int getMaxStrength() const;
    void addStrength(int count);
    void consumeStrengthForLevel(); // whoever has unlimited energy needn't
    void increaseMaxStrength();     // by the privilege pack, for good

    // The next point comes RECOVER_TIME after this time.
    int64_t getLastRecoverTime() const;

    // Seconds that pass only while the game runs; they replace what was left.
    void setUnlimitStrengthRemainTime(int seconds);
    // With those of the newbie gift, which always pass.
    int getUnlimitStrengthRemainTime() const;
    bool isUnlimitStrength() const { return getUnlimitStrengthRemainTime() > 0; }

private:
    void recover();
    void countDown();

    bool wasFull = false; // when it was looked at last; then nothing comes back for the time before
    Timer recovering;
    Timer countingDown;
};

inline StrengthHelper& strengthHelper() {
    return StrengthHelper::alive();
}
