/*
 * Derives the player's energy from elapsed time rather than from counted ticks. The amounts and
 * the time of the last recovery live in the player record, while this class keeps two flags from
 * its last check. One timer turns elapsed time into points, the other takes seconds off the
 * unlimited energy. Whatever changes the energy or its maximum here goes through `recover`, which
 * decides when a wait begins.
 */
#include "app/models/bag/strengthHelper.h"

#include "app/event/eventBus.h"
#include "app/models/account/playerInfo.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "engine/engine.h"

#include <algorithm>
#include <limits>

namespace {

constexpr int RAISED_MAXIMUM = 30;
constexpr double RECOVERY_CHECK = 0.5; // seconds

PlayerRecord& player() {
    return playerInfo().record;
}

} // namespace

// `wasFull` is still false here, so the first `recover` keeps the recorded time and pays out the
// absence.
StrengthHelper::StrengthHelper() {
    recover();
    recovering = engine().timers.every(RECOVERY_CHECK, [this](double) { recover(); });
    countingDown = engine().timers.every(1, [this](double) { countDown(); });
}

int StrengthHelper::getStrength() const {
    return player().strength;
}

int StrengthHelper::getMaxStrength() const {
    return player().maxStrength;
}

int64_t StrengthHelper::getLastRecoverTime() const {
    return player().lastStrengthRecoverTime;
}

void StrengthHelper::addStrength(int count) {
    // Summed in 64 bits, since a large gift could overflow an int. A negative count spends energy,
    // down to 0 at the least.
    const int64_t sum = int64_t{player().strength} + count;
    player().strength = static_cast<int>(std::clamp<int64_t>(sum, 0, std::numeric_limits<int>::max()));
    recover();
}

void StrengthHelper::consumeStrengthForLevel() {
    addStrength(-CONSUME_STENGTH_FOR_LEVEL);
}

void StrengthHelper::increaseMaxStrength() {
    player().maxStrength = RAISED_MAXIMUM;
    recover();
}

void StrengthHelper::recover() {
    int& strength = player().strength;
    const int maximum = player().maxStrength;
    int64_t& base = player().lastStrengthRecoverTime;
    const int64_t now = engine().clock->seconds();

    // The wait for the next point begins when the energy falls below the maximum. It also begins anew when
    // the last recovery lies in the future, since the phone's clock has been set back.
    const bool isFull = strength >= maximum;
    if (!isFull && (wasFull || base > now))
        base = now;
    wasFull = isFull;
    if (isFull)
        return;

    // With 20 of 25 points and 600 seconds gone, 600 / 240 gives 2 points.
    const auto points = static_cast<int>(std::min<int64_t>((now - base) / RECOVER_TIME, maximum - strength));
    if (points == 0)
        return;
    strength += points;
    // Moves on by whole points only: of those 600 seconds 480 are used up, and 120 count toward
    // the next point.
    base += int64_t{points} * RECOVER_TIME;
    // Without this, energy spent before the next check would not begin a new wait.
    wasFull = strength >= maximum;
    eventBus().dispatch(eventType::update_strength_value, strength);
}

// ---- Unlimited energy ----

void StrengthHelper::setUnlimitStrengthRemainTime(int seconds) {
    player().unlimitStrengthRemainTime = seconds;
    wasUnlimited = isUnlimitStrength(); // whoever receives it tells that it begins
}

int StrengthHelper::getUnlimitStrengthRemainTime() const {
    return newbieGiftHelper::getUnlimitedStrengthTime() + player().unlimitStrengthRemainTime;
}

void StrengthHelper::countDown() {
    int& left = player().unlimitStrengthRemainTime;
    left = std::max(left - 1, 0);
    const bool isUnlimited = isUnlimitStrength();
    // Tells only of a beginning or an end, not of each second.
    if (std::exchange(wasUnlimited, isUnlimited) != isUnlimited)
        eventBus().dispatch(eventType::update_max_strength);
}
