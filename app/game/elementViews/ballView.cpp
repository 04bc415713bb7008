/*
 * Shows a sack with two looks, both taken from one layout clip: the frame at rest follows the hit
 * points, and a hit that isn't the last plays the clip. After that, update() sets the frame at
 * rest again.
 */
#include "app/game/elementViews/ballView.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/levelView.h"
#include "app/sound/sound.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"

namespace {
constexpr auto LAYOUT = "gameEffect/newyuansu/applebag.csb";
constexpr int FULL = 2; // hit points
constexpr int FULL_FRAME = 0;
constexpr int HALF_FRAME = 45;
} // namespace

// The player works on the sack's nodes, so `sack` must stay declared before `player`.
BallView::BallView(LevelView& board, const EntityPtr& shown)
    : EntityView(board, shown),
      sack(add(engine().layouts.make(LAYOUT))),
      player(*sack, LAYOUT) {
    showAtRest();
}

void BallView::showAtRest() {
    player.showFrame(entity->getHp() >= FULL ? FULL_FRAME : HALF_FRAME);
}

// Only the hit that empties the sack counts for a goal.
void BallView::clear(Callback done) {
    sound().playElementClearEffect(entity->getType());
    // The rules go on after `clearTime`, whether or not the animation has ended.
    scheduleOnce(clearTime, std::move(done));
    if (entity->getLastStatus().isDead) {
        playClearAnimation(&animationConfig().get("ball_clear"));
        checkFlyToTarget();
    } else {
        player.play();
        raise(player.seconds(), BoardOrder::JUMPING); // an apple jumps out, over the piece above
    }
}

void BallView::update(const EntityPtr& newEntity) {
    EntityView::update(newEntity);
    showAtRest();
}
