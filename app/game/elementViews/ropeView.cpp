/*
 * Draws the rope as one sprite, unturned for a portrait heading and turned by 90 degrees
 * otherwise. Clearing hides it and plays the animation at the same angle, so the pieces match the
 * rope.
 */
#include "app/game/elementViews/ropeView.h"

#include "app/game/animationConfig.h"
#include "app/game/elementModels/rope.h"
#include "app/sound/sound.h"
#include "engine/graphics/sprite.h"

RopeView::RopeView(LevelView& board, const EntityPtr& shown)
    : EntityView(board, shown),
      rope(add(std::make_shared<Sprite>("gameEffect/gunzi/rope.png"))) {
    rope->setRotation(static_cast<const Rope&>(*shown).getHeading() == DoorHeading::PORTRAIT ? 0 : 90);
}

void RopeView::clear(Callback done) {
    rope->setVisible(false);
    playClearAnimation(&animationConfig().get("gunzi_clear"), {}, rope->rotation());
    sound().playElementClearEffect(entity->getType());
    scheduleOnce(clearTime, std::move(done));
    checkFlyToTarget();
}
