#include "app/ui/award/currencyCounters.h"

#include "app/models/account/playerInfo.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/screens/life.h"
#include "engine/engine.h"

#include <memory>

namespace {

constexpr double LONGEST_FLIGHT = 3; // seconds until a reward that flies to its counter has been counted up

} // namespace

// Not every reward flies: its answer may come when the window that would show it has closed.
CurrencyCounters::CurrencyCounters() {
    events.bind(eventType::update_item_count, [this] {
        settling = engine().timers.after(LONGEST_FLIGHT, [this] {
            for (const Currency currency : {Currency::ENERGY, Currency::SILVER, Currency::GOLD})
                show(currency);
        });
    });
}

void CurrencyCounters::countUp(Life& sceneLife, Currency currency, int count, double start, double duration) {
    // The scene may end before all has been counted.
    struct Share {
        int& sum;
        int left = 0;
        void set(int newLeft) {
            sum += newLeft - left;
            left = newLeft;
        }
        ~Share() { set(0); }
    };
    const auto share = std::make_shared<Share>(uncounted[static_cast<size_t>(currency)]);
    share->set(count);
    sceneLife.delayCall(start, [=, this, &sceneLife] {
        const auto counting = std::make_shared<Timer>();
        *counting = sceneLife.createTimer(0, [=, this, passed = 0.0](double frame) mutable {
            const bool isOver = passed > duration;
            share->set(isOver ? 0 : count - static_cast<int>(count * passed / duration));
            if (isOver)
                counting->stop();
            show(currency);
            passed += frame;
        });
    });
}

void CurrencyCounters::show(Currency currency) const {
    if (!PlayerInfo::current())
        return; // nobody has logged in since
    const int left = uncounted[static_cast<size_t>(currency)];
    switch (currency) {
    case Currency::ENERGY:
        return eventBus().dispatch(eventType::update_strength_value, strengthHelper().getStrength() - left);
    case Currency::SILVER:
        return eventBus().dispatch(eventType::update_silver_value, getSilver() - left);
    case Currency::GOLD:
        return eventBus().dispatch(eventType::update_gold_value, getGold() - left);
    }
}
