/*
 * Shows a firecracker that swells, vanishes and throws sparks to two opposite sides. On the last
 * hit, clear also hits the targets listed for it and hands done on to clearTargets; after an
 * earlier hit it calls back at once. The delayed steps work with copies of what they need, since
 * the view may be gone by then.
 */
#include "app/game/elementViews/firecrackerView.h"

#include "app/game/elementModels/firecracker.h"
#include "app/game/elementViews/clearTargets.h"
#include "app/game/levelView.h"
#include "app/sound/sound.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/particles.h"

namespace {

double turnOf(const BaseEntity& entity) {
    return static_cast<const Firecracker&>(entity).isVertical() ? 0 : 90;
}

} // namespace

FirecrackerView::FirecrackerView(LevelView& board, const EntityPtr& shown)
    : EntityView(board, shown),
      firecracker(add(std::make_shared<Sprite>("gameEffect/baozhu/paozhu.png"))) {
    firecracker->setRotation(turnOf(*shown));
}

void FirecrackerView::clear(Callback done) {
    clearTime = 0.2;
    sound().playElementClearEffect(ElementType::SNOW);
    burst();
    if (!entity->getLastStatus().isDead) {
        EntityView::clear(std::move(done));
        return;
    }
    // Half of clearTime is 0.1 seconds, as long as the swelling in burst, so the targets are hit
    // when the sparks appear.
    scheduleOnce(clearTime / 2, [&board = levelView, burnt = entity, done = std::move(done)] {
        clearTargets(board, getClearInfos(*burnt), done);
    });
    checkFlyToTarget();
}

void FirecrackerView::burst() {
    constexpr double swellSeconds = 0.1;
    // Scales the sprite and not the view, whose own scale is changed by recoils and by the flight
    // to a goal.
    firecracker->run(sequence(scaleTo(swellSeconds, 1.3), hide()));
    scheduleOnce(swellSeconds, [&board = levelView, place = position(), turn = turnOf(*entity)] {
        // A vertical firecracker has its jets at 0 and 180 degrees, any other at 90 and 270.
        for (const double side : {0, 180}) {
            const auto jet = std::make_shared<Particles>("particles/particle_baozhu.plist");
            jet->blend = {BlendFactor::ONE, BlendFactor::ONE_MINUS_SOURCE_ALPHA};
            jet->setRotation(turn + side);
            board.add(jet, BoardOrder::HIGH_EFFECT)->setPosition(place);
        }
        board.add(std::make_shared<Particles>("particles/particle_danbao.plist"), BoardOrder::HIGH_EFFECT)
            ->setPosition(place);
    });
}
