/*
 * Flies icons across a panel to a button and reports once when they have all arrived. Without
 * bottles a single energy icon flies. Otherwise the bottles leave the bag one after another,
 * sometimes joined by the energy icon, and a shared counter turns their separate landings into one
 * call. The icons are children of the panel and run their own action sequences, with the report as
 * the last step.
 */
#include "app/ui/game/strengthFlight.h"

#include "app/ui/levelEntrance.h"

#include "app/config/itemConfig.h"
#include "app/game/animationUtils.h"
#include "app/models/bag/strengthHelper.h"
#include "app/screens/utils.h"
#include "app/sound/sound.h"
#include "engine/graphics/sprite.h"

namespace {

// Places in the panel, from its middle
constexpr Vec2 COUNTER{-385, 1250}, COUNTER_BEFORE_BOTTLES{-358, 1250}, BAG{-300, -600};
constexpr double FLIGHT = 0.6, BOTTLE_GAP = 0.1; // seconds

void burst(Node& panel, Vec2 place, double size) {
    animationUtils().playAnimation(
        {.type = AnimationRecord::Type::TIMELINE, .assetName = "ui/animation/jiangLiBaoZha/tiLiUIBaoZha.csb"},
        {.parent = &panel, .position = place, .scale = {size, size}, .localZOrder = maxLocalZOrder});
}

void flyEnergy(Node& panel, Vec2 from, Vec2 button, double burstSize, std::function<void()> onLanded) {
    constexpr double SIZE = 0.43;
    Node& icon = *panel.add(std::make_shared<Sprite>("icon/item/large/tili.png"), maxLocalZOrder);
    icon.setPosition(from);
    icon.setScale(SIZE);
    const Vec2 to = button + Vec2{0, 6};
    // The icon lands after 0.6 s, swells and shrinks until 0.74 s, when the sound and burst come,
    // and reports at 1.4 s, after it has faded and been removed.
    icon.run(sequence(moveTo(FLIGHT, to), scaleTo(0.07, 0.5), scaleTo(0.07, SIZE),
                      call([&panel, to, burstSize] {
                          sound().playEffect("S_eliminate1");
                          burst(panel, to, burstSize * SIZE);
                      }),
                      fadeOut(0.2), delay(0.46), removeSelf(), call(std::move(onLanded))));
}

void flyBottles(Node& panel, Vec2 button, const StrengthBottles& bottles,
                const std::function<void()>& onLanded) {
    const ItemRow* const bottle = itemConfig().getById(bottles.itemId);
    Node& bag = *panel.add(std::make_shared<Sprite>("ui/main/bag.png"), maxLocalZOrder);
    bag.setPosition(BAG);
    // The bag leaves together with the last bottle. With 5 bottles that is 0.5 + 0.6 = 1.1 s, and
    // the fifth starts at 0.4 s, flies for 0.6 s and stays for 0.1 s.
    bag.run(sequence(delay(BOTTLE_GAP * bottles.count + FLIGHT), removeSelf()));
    for (int i = 0; i < bottles.count; ++i) {
        Node& icon = *panel.add(std::make_shared<Sprite>(bottle->icon), maxLocalZOrder);
        icon.setPosition(BAG);
        const Vec2 to = button + Vec2{7, 2};
        icon.run(sequence(delay(BOTTLE_GAP * i), moveTo(FLIGHT, to),
                          call([&panel, to] { burst(panel, to, 1); }), delay(0.1), removeSelf(),
                          call(onLanded)));
    }
}

} // namespace

void flyIntoButton(Node& panel, Vec2 button, const StrengthBottles& bottles, std::function<void()> onLanded) {
    if (bottles.count == 0)
        return flyEnergy(panel, COUNTER, button, 3, std::move(onLanded));
    // Small bottles may not be enough by themselves, so the player's remaining energy flies with them.
    const bool hasStrength =
        bottles.itemId == itemConfig().idEnum("xiaoTi") && strengthHelper().getStrength() > 0;
    // Each icon holds its own copy of this function, so the counter is shared through a pointer.
    // With 3 bottles and the energy it starts at 4: three landings return early, and the fourth
    // plays the sound and reports.
    const auto land = [onLanded = std::move(onLanded),
                       left = std::make_shared<int>(bottles.count + hasStrength)] {
        if (--*left > 0)
            return;
        sound().playButtonEffect();
        onLanded();
    };
    if (hasStrength)
        flyEnergy(panel, COUNTER_BEFORE_BOTTLES, button, 4, land);
    flyBottles(panel, button, bottles, land);
}
