/*
 * Shows a resting butterfly as a plain picture and, when it dies, sends out an animated one to
 * each of its targets. These belong to the level view and not to this view, so they can finish
 * their flight after it is gone. On arrival, clearTargets() plays the hits that the rules have
 * already worked out.
 */
#include "app/game/elementViews/butterflyView.h"

#include "app/game/elementViews/clearTargets.h"
#include "app/game/levelView.h"
#include "app/sound/sound.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/particles.h"

#include <cmath>
#include <numbers>

namespace {

constexpr auto FLYING = "gameEffect/newyuansu/hudie.csb";
constexpr double FLIGHT_SPEED = 650; // points a second

// Degrees clockwise from straight up.
double headingTo(Vec2 way) {
    // The arguments are swapped against the usual atan2(y, x), so that up gives 0, right 90 and
    // left -90.
    return std::atan2(way.x, way.y) * 180 / std::numbers::pi;
}

NodePtr makeFlying() {
    const NodePtr butterfly = engine().layouts.make(FLYING);
    ClipPlayer(*butterfly, FLYING).loop();
    const auto dust = std::make_shared<Particles>("particles/particle_hudielizi.plist");
    dust->blend = {BlendFactor::ONE, BlendFactor::ONE_MINUS_SOURCE_ALPHA};
    dust->setPosition({0, -28});
    dust->setScale(0.75);
    butterfly->add(dust);
    return butterfly;
}

// Clears the target even if the butterfly's picture has been removed meanwhile, since the rules wait for
// that.
void fly(LevelView& levelView, Vec2 start, const ClearInfo& target) {
    const Vec2 end = levelView.getGridCenter({target.row, target.column});
    // The speed is the same for all distances: 325 points take half a second.
    const double seconds = (end - start).length() / FLIGHT_SPEED;
    Node* const butterfly = levelView.add(makeFlying(), BoardOrder::NORMAL_UI);
    butterfly->setPosition(start);
    butterfly->setRotation(headingTo(end - start));
    butterfly->run(sequence(moveTo(seconds, end), removeSelf()));
    // `target` is copied, since the butterfly's entity may be gone when the timer fires.
    levelView.scheduleOnce(seconds, [&levelView, end, target] {
        levelView
            .add(std::make_shared<Particles>("particles/particle_hudiefeiru.plist"), BoardOrder::HIGH_EFFECT)
            ->setPosition(end);
        clearTargets(levelView, {&target, 1});
    });
}

} // namespace

ButterflyView::ButterflyView(LevelView& board, const EntityPtr& shown) : EntityView(board, shown) {
    add(std::make_shared<Sprite>("gameEffect/newyuansu/hudieref.png"));
}

void ButterflyView::clear(Callback done) {
    sound().playElementClearEffect(ElementType::BALL);
    if (!entity->getLastStatus().isDead) {
        EntityView::clear(std::move(done));
        return;
    }
    // The callback doesn't wait for the flight; only the hits on the targets do.
    scheduleOnce(clearTime, std::move(done));
    checkFlyToTarget();
    // The flying butterflies are separate nodes, so the resting picture has to disappear.
    setVisible(false);
    for (const ClearInfo& target : getClearInfos(*entity))
        fly(levelView, position(), target);
}
