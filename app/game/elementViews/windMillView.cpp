/*
 * Draws a windmill with one blade for each of its maximum hit points, coloured in the order in
 * which colours were cleared. Both clear and update rebuild the blades from a status. The blades
 * have a node of their own, so that removing them leaves the hub in place.
 */
#include "app/game/elementViews/windMillView.h"

#include "app/game/animationConfig.h"
#include "app/sound/sound.h"
#include "engine/graphics/sprite.h"

#include <array>
#include <string>

namespace {

std::string bladeOf(ElementColor color) {
    constexpr std::array<std::string_view, 8> syllables{"",      "hong", "lv",  "lan",
                                                        "huang", "zhi",  "fen", "bai"};
    // The colour's numeric value is the index, so the list must keep the order of ElementColor. A
    // value of 8 or more makes at() throw.
    return "icon/target/fengcheyezi" + std::string(syllables.at(static_cast<size_t>(color))) + ".png";
}

} // namespace

WindMillView::WindMillView(LevelView& board, const EntityPtr& shown)
    : EntityView(board, shown),
      leafs(add(std::make_shared<Node>())) {
    Sprite* const point = add(std::make_shared<Sprite>("icon/target/fengcheyuan.png"));
    if (shown->getMaxHp() == 3) { // three blades don't reach as far down
        leafs->setPosition({0, -4});
        point->setPosition({0, -4});
    }
    showBlades(shown->getStatus());
}

void WindMillView::showBlades(const EntityStatus& status) {
    leafs->removeChildren();
    for (int i = 0; i < status.maxHp; ++i) {
        // With maxHp 4 and two cleared colours, the blades at 0 and 90 degrees are coloured, and
        // those at 180 and 270 use NONE.
        const bool isTaken = i < static_cast<int>(status.clearedColors.size());
        const ElementColor color = isTaken ? status.clearedColors[i] : ElementColor::NONE;
        Sprite* const blade = leafs->add(std::make_shared<Sprite>(bladeOf(color)));
        blade->setAnchor({0.53, 0.24});
        blade->setRotation(i * 360.0 / status.maxHp);
    }
}

void WindMillView::clear(Callback done) {
    playClearAnimation(&animationConfig().get("fengChe_clear"));
    sound().playElementClearEffect(entity->getType());
    run(rotateBy(0.5, -360));
    const EntityStatus status = entity->getLastStatus();
    showBlades(status);
    // The callback comes before the half-second turn has ended, so the caller doesn't wait for it.
    scheduleOnce(status.isDead ? 0.2 : 0.1, std::move(done));
    if (status.isDead)
        checkFlyToTarget();
}

void WindMillView::update(const EntityPtr& newEntity) {
    EntityView::update(newEntity);
    showBlades(newEntity->getStatus());
}
