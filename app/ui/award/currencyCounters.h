// Knows what the counters of energy, silver and gold show, wherever they are: what the player has, but for
// rewards that still fly to them, and for silver that he has only promised so far. Whoever shows a counter
// asks for its number when one of the events `update_strength_value`, `update_silver_value` and
// `update_gold_value` says that it has changed.
#pragma once

#include "app/event/eventBus.h"
#include "engine/core/timers.h"

#include <array>

class Life;

enum class Currency { ENERGY, SILVER, GOLD };

class CurrencyCounters final : public Current<CurrencyCounters> {
public:
    CurrencyCounters();

    int shown(Currency currency) const;

    // A part of what the player has that the counter leaves out, until it is set to 0 or ends. Whoever
    // changes it also sends the event.
    class LeftOut {
    public:
        LeftOut(CurrencyCounters& counters, Currency currency)
            : sum(counters.leftOut[static_cast<size_t>(currency)]) {}
        ~LeftOut() { set(0); }
        LeftOut(const LeftOut&) = delete;
        void set(int newCount) {
            sum += newCount - count;
            count = newCount;
        }

    private:
        int& sum;
        int count = 0;
    };

    // From now on, the counter leaves out what the player has just received. After `start` seconds, it counts
    // that up in `duration`. Several rewards may be counted at the same time.
    void countUp(Life& sceneLife, Currency currency, int count, double start, double duration);

private:
    void tell(Currency currency) const;

    std::array<int, 3> leftOut{}; // of each currency
    Timer settling;
    EventBindings events{eventBus()};
};
inline CurrencyCounters& currencyCounters() {
    return CurrencyCounters::alive();
}
