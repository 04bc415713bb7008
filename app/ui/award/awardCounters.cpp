/*
 * Keeps one layer with the three counters on the scene while rewards fly. The first flight creates
 * it, the currency events refresh its numbers through show(), and the end of the last flight
 * starts a timer that takes it away. The layer hangs on the scene's root and not on the window, so
 * the destructor has to remove it.
 */
#include "app/ui/award/awardCounters.h"

#include "app/models/bag/strengthHelper.h"
#include "app/screens/life.h"
#include "app/screens/sceneManager.h"
#include "app/ui/award/awardAnimation.h"
#include "app/ui/award/currencyCounters.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

#include <fmt/format.h>

namespace {
constexpr int ORDER = 99; // just below the rewards
// Seconds after the last reward has landed. A counter still needs a moment to reach its new value.
constexpr double STAYS = 0.5;
} // namespace

AwardCounters::AwardCounters(Life& windowLife) : life(windowLife) {
    for (const auto* changed :
         {&eventType::update_silver_value, &eventType::update_gold_value, &eventType::update_strength_value})
        life.on(*changed, [this] { show(); });
}

AwardCounters::~AwardCounters() {
    if (layer)
        layer->removeFromParent();
}

void AwardCounters::show() {
    if (!layer)
        return;
    const CurrencyCounters& counters = currencyCounters();
    part<Label>(*layer, "coins/text").setText(std::to_string(counters.shown(Currency::SILVER)));
    part<Label>(*layer, "diamond/text").setText(std::to_string(counters.shown(Currency::GOLD)));
    part<Label>(*layer, "strength/text")
        .setText(fmt::format("{}/{}", counters.shown(Currency::ENERGY), strengthHelper().getMaxStrength()));
}

void AwardCounters::fly(const std::vector<AwardItem>& awards, Vec2 start) {
    if (awards.empty() || (awards.front().count == 0 && awards.front().cdkey == 0))
        return;
    if (!layer) {
        layer = engine().layouts.make("ui/mirc/awardLayer.csb");
        sceneManager().getCurrentScene()->rootView->add(layer, ORDER);
    }
    // Flights may overlap: with two under way, the first end leaves 1 and the layer stays.
    // Stopping the timer keeps a layer that was about to go.
    ++flights;
    leaving.stop();
    playAwardAnimation(awards, start, life.whileOpen([this] {
        // `layer` is emptied before the removal, so the next flight makes a new one.
        if (--flights == 0)
            leaving = layer->after(STAYS, [this] { std::exchange(layer, {})->removeFromParent(); });
    }));
    show(); // without what flies now
}
