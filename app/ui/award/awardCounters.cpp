#include "app/ui/award/awardCounters.h"

#include "app/config/itemConfig.h"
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
constexpr auto COINS = "coins", DIAMOND = "diamond", STRENGTH = "strength";
} // namespace

AwardCounters::AwardCounters(Life& windowLife) : life(windowLife) {
    const auto follow = [this](const EventType<int>& event, std::string_view counter, Currency currency) {
        life.on(event, [this, counter, currency] { show(counter, currencyCounters().shown(currency)); });
    };
    follow(eventType::update_silver_value, COINS, Currency::SILVER);
    follow(eventType::update_gold_value, DIAMOND, Currency::GOLD);
    follow(eventType::update_strength_value, STRENGTH, Currency::ENERGY);
}

AwardCounters::~AwardCounters() {
    if (layer)
        layer->removeFromParent();
}

void AwardCounters::show(std::string_view counter, int value) {
    if (!layer)
        return;
    part<Label>(*layer, fmt::format("{}/text", counter))
        .setText(counter == STRENGTH ? fmt::format("{}/{}", value, strengthHelper().getMaxStrength())
                                     : std::to_string(value));
}

void AwardCounters::open(const std::vector<AwardItem>& awards) {
    if (!layer) {
        layer = engine().layouts.make("ui/mirc/awardLayer.csb");
        sceneManager().getCurrentScene()->rootView->add(layer, ORDER);
    }
    int silver = 0, gold = 0, strength = 0;
    for (const AwardItem& award : awards)
        switch (itemConfig().kindOf(award.itemId)) {
        case ItemKind::SILVER:
            silver = award.count;
            break;
        case ItemKind::GOLD:
            gold = award.count;
            break;
        case ItemKind::BOARD_GOLD:
            gold = itemConfig().goldAward(award.cdkey);
            break;
        case ItemKind::STRENGTH:
            strength = award.count;
            break;
        default:
            break;
        }
    show(COINS, currencyCounters().shown(Currency::SILVER) - silver);
    show(DIAMOND, currencyCounters().shown(Currency::GOLD) - gold);
    show(STRENGTH, currencyCounters().shown(Currency::ENERGY) - strength);
}

void AwardCounters::fly(const std::vector<AwardItem>& awards, Vec2 start) {
    if (awards.empty() || (awards.front().count == 0 && awards.front().cdkey == 0))
        return;
    open(awards);
    ++flights;
    leaving.stop();
    playAwardAnimation(awards, start, life.whileOpen([this] {
        if (--flights == 0)
            leaving = layer->after(STAYS, [this] { std::exchange(layer, {})->removeFromParent(); });
    }));
}
