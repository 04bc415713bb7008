/*
 * Redraws the counter from a timer and switches it between two looks: the amount out of the
 * maximum, or the time left with effects around it. The list of effects also tells which look is
 * on, so show can be called at any time and starts or removes them just once per change.
 */
#include "app/scenes/main/energyCounter.h"

#include "app/game/animationUtils.h"
#include "app/models/bag/strengthHelper.h"
#include "app/screens/life.h"
#include "app/ui/award/currencyCounters.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

#include <fmt/format.h>

namespace {

constexpr int BEHIND = -1, ON_ICON = 1, FLASH = 2;

} // namespace

EnergyCounter::EnergyCounter(Node& mainDisplay, Life& life)
    : display(mainDisplay),
      counter(part(display, "strength")),
      icon(part(counter, "icon")),
      text(part<Label>(counter, "text")),
      redrawing(life.createTimer(1, [this](double) { show(); })) {
    show();
}

void EnergyCounter::show() {
    const bool isUnlimited = strengthHelper().isUnlimitStrength();
    part(icon, "unlimited").setVisible(isUnlimited);
    if (!isUnlimited) {
        // The list is emptied as the nodes go, so the next unlimited time starts its effects
        // afresh.
        for (Node* effect : std::exchange(effects, {}))
            effect->removeFromParent();
        return text.setText(fmt::format("{}/{}", currencyCounters().shown(Currency::ENERGY),
                                        strengthHelper().getMaxStrength()));
    }
    if (effects.empty())
        startEffects();
    // Minutes aren't split into hours: 3725 seconds are shown as 62:05.
    const int left = strengthHelper().getUnlimitStrengthRemainTime();
    text.setText(fmt::format("{:02}:{:02}", left / 60, left % 60));
}

void EnergyCounter::startEffects() {
    part(icon, "flash").setOrder(FLASH);

    Node* const glow = counter.add(std::make_shared<Sprite>("gameEffect/wuXianTiLi/icoguang0.png"), BEHIND);
    glow->setPosition(icon.position());
    glow->setScale(0.78);
    glow->run(repeatForever(sequence(scaleTo(0.5, 0.86), scaleTo(0.5, 0.78))));

    const NodePtr flashes = animationUtils().createAnimation(animationConfig().get("flashEffect_1"));
    icon.add(flashes, ON_ICON)->setPosition({icon.size().width / 2, icon.size().height / 2});

    // A spark runs along the counter.
    const Vec2 place = counter.position(), start = place + Vec2{-13, -2};
    const FrameAnimationPtr spark =
        animationUtils().getAnimationFromCache(animationConfig().get("flashEffect_2"));
    const auto running = std::make_shared<Sprite>();
    // The leading colons pick the action that makes a node visible, as a plain show would be this
    // class's own method. Each round starts back at the left end.
    display.add(running)->run(repeatForever(sequence(
        placeAt(start), ::show(), together(animate(spark), moveBy(0.5, {48, 0})), hide(), delay(0.5))));

    const NodePtr light = animationUtils().createAnimation(animationConfig().get("flashEffect_3"));
    display.add(light)->setPosition(place + Vec2{-65, 4});
    // The parents own these nodes. The plain pointers are kept only so that show can remove them.
    effects = {glow, flashes.get(), running.get(), light.get()};
}
