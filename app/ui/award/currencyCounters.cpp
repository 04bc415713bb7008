#include "app/ui/award/currencyCounters.h"

#include "app/models/account/playerInfo.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/screens/life.h"
#include "engine/engine.h"

#include <algorithm>
#include <memory>

namespace {

constexpr double LONGEST_FLIGHT = 3; // seconds until a reward that flies to its counter has been counted up

} // namespace

// Not every reward flies: its answer may come when the window that would show it has closed.
CurrencyCounters::CurrencyCounters() {
    events.bind(eventType::update_item_count, [this] {
        settling = engine().timers.after(LONGEST_FLIGHT, [this] {
            for (const Currency currency : {Currency::ENERGY, Currency::SILVER, Currency::GOLD})
                tell(currency);
        });
    });
}

int CurrencyCounters::shown(Currency currency) const {
    const int owned = currency == Currency::ENERGY   ? strengthHelper().getStrength()
                      : currency == Currency::SILVER ? getSilver()
                                                     : getGold();
    // A reward may be spent while it still flies.
    return std::max(owned - leftOut[static_cast<size_t>(currency)], 0);
}

void CurrencyCounters::countUp(Life& sceneLife, Currency currency, int count, double start, double duration) {
    const auto uncounted =
        std::make_shared<LeftOut>(*this, currency); // ends with the scene, if that is earlier
    uncounted->set(count);
    sceneLife.delayCall(start, [=, this, &sceneLife] {
        const auto counting = std::make_shared<Timer>();
        *counting = sceneLife.createTimer(0, [=, this, passed = 0.0](double frame) mutable {
            const bool isOver = passed > duration;
            uncounted->set(isOver ? 0 : count - static_cast<int>(count * passed / duration));
            if (isOver)
                counting->stop();
            tell(currency);
            passed += frame;
        });
    });
}

void CurrencyCounters::tell(Currency currency) const {
    if (!PlayerInfo::current())
        return; // nobody has logged in since
    const auto& changed = currency == Currency::ENERGY   ? eventType::update_strength_value
                          : currency == Currency::SILVER ? eventType::update_silver_value
                                                         : eventType::update_gold_value;
    eventBus().dispatch(changed, shown(currency));
}
