/*
 * Shows a hedgehog in three layers: the body, the thing it carries, and the hand in front. walk
 * and stand both go through pose, which restarts the two sprite loops and brings the carried thing
 * to rest; walk then makes it swing. When the hedgehog dies, growIn shows the element that is left
 * in the cell.
 */
#include "app/game/elementViews/hedgehogView.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/elementModels/hedgehog.h"
#include "app/game/elementViews/growIn.h"
#include "app/game/levelView.h"
#include "engine/graphics/sprite.h"

namespace {

constexpr double CARRIED_SCALE = 0.4;

void loopOn(Sprite& sprite, std::string_view animation) {
    sprite.stopActions();
    const FrameAnimationPtr frames = animationUtils().getAnimationFromCache(animationConfig().get(animation));
    if (frames->frames.empty())
        return;
    sprite.setPicture(frames->frames.front());
    sprite.run(repeatForever(animate(frames)));
}

// What the hedgehog carries swings while it walks.
Action rock() {
    // One round takes 0.1 + 5 * 0.15 + 0.1 = 0.95 seconds and ends upright, so it repeats without
    // a jump.
    return repeatForever(sequence(rotateTo(0.1, -5), rotateTo(0.15, 5), rotateTo(0.15, -5), rotateTo(0.15, 5),
                                  rotateTo(0.15, -5), rotateTo(0.15, 5), rotateTo(0.1, 0)));
}

} // namespace

HedgehogView::HedgehogView(LevelView& board, const EntityPtr& shown)
    : EntityView(board, shown),
      body(add(std::make_shared<Sprite>(), 1)),
      hand(add(std::make_shared<Sprite>(), 3)) {
    body->setPosition({-4, 0});
    hand->setPosition({0, -16});
    // Without a view to carry, drop stays null, and the other methods skip it.
    if (const auto carried = board.createElementView(static_cast<const Hedgehog&>(*shown).getDropElement())) {
        drop = add(carried, 2);
        drop->setScale(CARRIED_SCALE);
        drop->setPosition({4, -15});
    }
    stand();
}

void HedgehogView::clear(Callback done) {
    die("hedgehog_clear", std::move(done));
    // Starts at the scale in which the thing was carried, so that it seems to grow out of the
    // paws, from 0.4 to full size.
    growIn(levelView, static_cast<const Hedgehog&>(*entity).getDropElement(), 0.2, CARRIED_SCALE);
}

void HedgehogView::walk() {
    pose("hedgehogWalkBody", "hedgehogWalkHand");
    // pose has just stopped the former swing, so repeated calls don't pile up.
    if (drop)
        drop->run(rock());
}

void HedgehogView::stand() {
    pose("hedgehogStandBody", "hedgehogStandHand");
}

void HedgehogView::pose(std::string_view bodyAnimation, std::string_view handAnimation) {
    loopOn(*body, bodyAnimation);
    loopOn(*hand, handAnimation);
    if (drop) {
        drop->stopActions();
        drop->setRotation(0);
    }
}
