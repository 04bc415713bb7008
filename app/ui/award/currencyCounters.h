// Keeps the counters of energy, silver and gold true, wherever they are shown. They show what the player has,
// but for rewards that still fly to them; the events `update_strength_value`, `update_silver_value` and
// `update_gold_value` tell the numbers.
#pragma once

#include "app/event/eventBus.h"
#include "engine/core/timers.h"

#include <array>

class Life;

enum class Currency { ENERGY, SILVER, GOLD };

class CurrencyCounters final : public Current<CurrencyCounters> {
public:
    CurrencyCounters();

    // After `start` seconds, sets a counter back by what the player has just received, and counts it up again
    // in `duration`. Several rewards may be counted at the same time.
    void countUp(Life& sceneLife, Currency currency, int count, double start, double duration);

private:
    void show(Currency currency) const;

    std::array<int, 3> uncounted{}; // of each currency, what is still to be counted up
    Timer settling;
    EventBindings events{eventBus()};
};
inline CurrencyCounters& currencyCounters() {
    return CurrencyCounters::alive();
}
