/*
 * Draws the closed bud, and on clear plays the opening petals through the board, not as a child of
 * this view. If the lotus has a converted element, that element grows in and the petals follow it.
 */
#include "app/game/elementViews/lotusView.h"

#include "app/game/animationUtils.h"
#include "app/game/elementModels/lotus.h"
#include "app/game/elementViews/growIn.h"
#include "app/game/levelView.h"
#include "app/sound/sound.h"
#include "engine/layout/skeleton.h"

namespace {

constexpr auto SKELETON = "skeletons/xiangzi/xiangzi";

// Keeps the petals around the jewel, which may fall at once.
Action stayAround(LevelView& levelView, const EntityPtr& jewel) {
    constexpr double longer = 1; // than the petals can be seen
    return {longer, [&levelView, id = jewel->getId()](Node& petals) {
                // The view is looked up by id on each tick, because it may go away while the
                // petals still run. Once it is gone or leaving, the petals stay at their last
                // position.
                return [&levelView, id, &petals](double) {
                    if (const EntityView* view = levelView.getEntityViewById(id); view && !view->isLeaving())
                        petals.setPosition(view->position());
                };
            }};
}

} // namespace

LotusView::LotusView(LevelView& board, const EntityPtr& shown) : EntityView(board, shown) {
    add(std::make_shared<Skeleton>(SKELETON))->play("xiangzi");
}

void LotusView::clear(Callback done) {
    Node* const petals = playSkeleton(levelView, SKELETON, "baokai", position(), BoardOrder::HIGH_EFFECT);
    sound().playElementClearEffect(entity->getType());
    scheduleOnce(clearTime, std::move(done));
    checkFlyToTarget();
    // A lotus without a converted element just opens, and its petals stay where they are.
    if (const ElementPtr& jewel = static_cast<const Lotus&>(*entity).getConvertedElement()) {
        growIn(levelView, jewel, 0.1);
        petals->run(stayAround(levelView, jewel));
    }
}
