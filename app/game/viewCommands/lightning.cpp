/*
 * Draws lightning on two layers of the board: arcs and flashes on the lower one, sparks on the
 * upper one. `hold` lifts a view and remembers its id, `release` puts the remembered views back,
 * and `remove` does the same and then takes both layers away with whatever is still on them. After
 * that the layers are null, so callbacks that may run late have to ask `isRemoved` before they
 * draw.
 */
#include "app/game/viewCommands/lightning.h"

#include "app/event/eventBus.h"
#include "app/game/animationUtils.h"
#include "app/game/boardEvents.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/blasts.h"
#include "engine/layout/skeleton.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr auto SKELETON = "skeletons/youlingxiao/youlingxiao";
constexpr double ARC_LENGTH = 258; // length of the drawn arc
constexpr double ARC_MARGIN = 30;  // points between the arc and the middle of the elements

} // namespace

Lightning::Lightning(LevelView& board)
    : levelView(board),
      arcs(board.add(std::make_shared<Node>(), BoardOrder::EFFECT)),
      sparks(board.add(std::make_shared<Node>(), BoardOrder::HIGH_EFFECT)) {}

Lightning::Arc Lightning::sendArc(Vec2 from, Vec2 to, double speed) {
    const Vec2 way = to - from;
    const double length = way.length(), seconds = length / speed;
    Skeleton* const arc = arcs->add(std::make_shared<Skeleton>(SKELETON));
    arc->loop("dianliu");
    // A length of 0 would divide by zero, so such an arc starts right at `from`.
    arc->setPosition(length > 0 ? from + way * (ARC_MARGIN / length) : from);
    // With x before y, the angle is measured from straight up and grows clockwise: a way to the
    // right gives 90.
    arc->setRotation(std::atan2(way.x, way.y) * 180 / std::numbers::pi);
    // A short arc is also made narrower; otherwise its zigzag would look like a spring.
    const double stretch = std::max(0.0, length - 2 * ARC_MARGIN) / ARC_LENGTH;
    // A way of 318 points gives a stretch of (318 - 60) / 258 = 1 and the full width. At 60 points
    // or less the stretch is 0, and the width is held at 0.45.
    const double width = std::clamp(0.35 + 0.65 * stretch, 0.45, 1.0);
    arc->setScale(width, 0);
    arc->run(scaleTo(seconds, width, stretch));
    return {arc, seconds};
}

Node* Lightning::flash(Vec2 position) {
    return playSkeleton(*arcs, SKELETON, "jihuo", position, 0);
}

Node* Lightning::addSpark(Vec2 position, double scale, int order) {
    Skeleton* const spark = sparks->add(std::make_shared<Skeleton>(SKELETON), order);
    spark->loop("chixu");
    spark->setPosition(position);
    spark->setScale(scale);
    return spark;
}

Node* Lightning::hold(EntityView& view) {
    lift(levelView, view, GhostOrder::TARGET);
    heldIds.push_back(view.getEntity()->getId());
    view.crazy();
    flash(view.position());
    return addSpark(view.position());
}

void lift(LevelView& levelView, EntityView& view, int order) {
    view.changeParent(levelView);
    view.setOriginLocalZOrder(order);
}

void Lightning::release() {
    // Ids are kept because a view may be gone by now. The list is emptied first, so a second call
    // finds nothing to put back.
    for (const int id : std::exchange(heldIds, {}))
        if (EntityView* view = levelView.getEntityViewById(id); view && !view->isLeaving())
            levelView.putBack(*view);
}

void Lightning::remove() {
    release();
    // The loop goes over the addresses of the members, so that it sets the members themselves to
    // null. A second call then does nothing.
    for (Node** layer : {&arcs, &sparks})
        if (*layer)
            std::exchange(*layer, nullptr)->removeFromParent();
}

void burstGhost(LevelView& levelView, const ElementPtr& ghost) {
    const Vec2 place = levelView.getGridCenter(ghost->getGrid());
    eventBus().dispatch(eventType::ignite_bombs, {.num = 1, .x = place.x, .y = place.y, .level = 4});
    if (EntityView* view = levelView.getEntityViewById(ghost->getId()))
        view->removeSelf();
    levelView.playSparks("skeletons/dianxiao/dianxiao", place)->setScale(1.5);
}
