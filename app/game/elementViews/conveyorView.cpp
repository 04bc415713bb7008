/*
 * Draws a belt cell by cell and moves what lies on it. The constructor walks along the cells,
 * picks a straight or a corner piece for each from the directions in and out, and keeps the slats,
 * which playChange() runs later. An element that leaves at one end and comes back at the other
 * passes through carryRound(), which hangs it into a clipping node. land() takes it out again
 * before the callback runs.
 */
#include "app/game/elementViews/conveyorView.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/elementModels/conveyor.h"
#include "app/game/levelView.h"
#include "engine/graphics/clipping.h"
#include "engine/graphics/sprite.h"

#include <algorithm>

namespace {

constexpr double TURN_SECONDS = 0.3;
constexpr double MARGIN = 0.005; // seconds that are added, so that the last step is complete
constexpr int SLATS_ORDER = 1;
constexpr int END_ORDER = 2;

// The pictures show a belt that runs to the right; this turns them clockwise.
constexpr int rotationOf(Direction direction) {
    return 90 * (static_cast<int>(direction) - static_cast<int>(Direction::RIGHT));
}

// The two cells must be neighbours, as the result of the search is used without a check.
Direction directionTo(GridPos from, GridPos to) {
    return *std::ranges::find(NEIGHBOUR_DIRECTIONS, to,
                              [from](Direction direction) { return neighbour(from, direction); });
}

constexpr Direction opposite(Direction direction) {
    // The directions are numbered 1 to 4 clockwise, so the opposite is two steps on: 1 gives 3,
    // and 4 gives 2.
    return static_cast<Direction>((static_cast<int>(direction) + 1) % 4 + 1);
}

// A large area that ends at an edge of the cell. What crosses this edge becomes invisible.
Rect sideOf(Vec2 centre, Direction edge) {
    // `far` only has to be larger than the screen, so that no edge but the chosen one cuts
    // anything off.
    constexpr double far = 2000, half = LevelView::GRID_SIZE / 2;
    switch (edge) {
    case Direction::RIGHT:
        return {centre.x + half - far, centre.y - far / 2, far, far};
    case Direction::LEFT:
        return {centre.x - half, centre.y - far / 2, far, far};
    case Direction::UP:
        return {centre.x - far / 2, centre.y + half - far, far, far};
    default:
        return {centre.x - far / 2, centre.y - half, far, far};
    }
}

// Holds the id and not the view, because the view may be removed while the belt moves.
struct Entering {
    int id;
    Node* gate;
};

void land(LevelView& levelView, const Entering& entering) {
    EntityView* const view = levelView.getEntityViewById(entering.id);
    // The view must leave the gate before the gate is removed, or it would go with it. If
    // something else has moved the view meanwhile, it stays where it is.
    if (view && view->parent() == entering.gate)
        view->changeParent(levelView.getElementClippingLayer(), view->getOriginLocalZOrder());
    entering.gate->removeFromParent();
}

} // namespace

ConveyorView::ConveyorView(LevelView& board, const EntityPtr& shown) : EntityView(board, shown) {
    const auto& belt = static_cast<const Conveyor&>(*shown);
    const std::vector<GridPos> grids = belt.getGrids();
    const GridPos head = grids.front(), tail = grids.back();
    const bool isRing = belt.isHeadTailAdjacent();
    // A ring has no outer ends, so the step from its last cell to its first gives both directions.
    // The optional directions are only read for an open belt.
    const Direction enter = isRing ? directionTo(tail, head) : *belt.getHeadMoveDirection();
    const Direction leave = isRing ? enter : *belt.getTailMoveDirection();
    Direction in = enter;
    // The way out of one cell is the way into the next. An open belt through (0,0), (0,1) and
    // (1,1) that enters to the right and leaves downwards gets a straight piece, a right turn and
    // another straight piece.
    for (size_t i = 0; i < grids.size(); ++i) {
        const Direction out = i + 1 < grids.size() ? directionTo(grids[i], grids[i + 1]) : leave;
        addPiece(grids[i], in, out);
        in = out;
    }
    if (!isRing) {
        // The cap at the start sits on the side where the belt comes from, against its direction.
        addEnd(head, opposite(enter));
        addEnd(tail, leave);
    }
}

void ConveyorView::addPiece(GridPos grid, Direction in, Direction out) {
    // Adding 360 keeps the turn from being negative: from down (90) to right (0) gives 270, a left
    // turn.
    const int angle = rotationOf(in), turn = (rotationOf(out) - angle + 360) % 360;
    const bool isRight = turn == 90, isLeft = turn == 270;
    const Vec2 place = levelView.getGridCenter(grid) - position();

    // Loading this animation also loads the sheet with the bed's picture.
    const FrameAnimationPtr sliding =
        animationUtils().getAnimationFromCache(animationConfig().get(isRight  ? "conveyor_angular"
                                                                     : isLeft ? "conveyor_angular_anti"
                                                                              : "conveyor_line"));

    // The picture of a corner leads from the left side to the lower one.
    Sprite* const bed = add(
        std::make_shared<Sprite>(isRight || isLeft ? "temp/conveyor_angular.png" : "temp/conveyor_line.png"));
    bed->setPosition(place);
    // A left turn from a belt running right joins the left and upper sides. The corner picture
    // fits there after another quarter turn. The slats don't need this, since they have their own
    // animation for left turns.
    bed->setRotation(isLeft ? angle + 90 : angle);

    // The last frame shows the belt at rest.
    const PicturePtr atRest = sliding->frames.empty() ? nullptr : sliding->frames.back();
    Sprite* const picture = add(std::make_shared<Sprite>(atRest), SLATS_ORDER);
    picture->setPosition(place);
    picture->setRotation(angle);
    slats.push_back({picture, sliding});
}

void ConveyorView::addEnd(GridPos grid, Direction side) {
    constexpr double fromMiddle = 36;
    const GridPos step = neighbour({0, 0}, side);
    Sprite* const end = add(std::make_shared<Sprite>("temp/conveyor_end.png"), END_ORDER);
    // Rows count downwards but the screen's y goes up, hence the minus sign.
    end->setPosition(levelView.getGridCenter(grid) - position() +
                     Vec2{fromMiddle * step.column, -fromMiddle * step.row});
    end->setRotation(rotationOf(side));
}

void ConveyorView::playChange(const UpdateEntity& change, Callback done) {
    update(change.entity);
    for (const auto& [picture, sliding] : slats)
        picture->run(animate(sliding));
    std::vector<Entering> entering;
    for (const ConveyorMove& move : *change.moveInfos) {
        EntityView* const view = levelView.getEntityViewById(move.element->getId());
        if (!view)
            continue;
        // Another animation may still move this view, such as the end of a fall. The belt replaces it.
        view->stopActions();
        view->stand();
        view->setVisible(true);
        view->setScale(1);
        view->setRotation(0);
        view->restoreOrder();
        // carryRound() puts the view outside the belt's start, so it must come before the move
        // below, which starts from wherever the view is.
        if (move.isSpecialMove)
            entering.push_back({move.element->getId(), carryRound(move, *view)});
        view->run(moveTo(TURN_SECONDS, levelView.getGridCenter({move.row, move.column})));
    }
    // The margin lets the moves finish first. All views are back in their usual layer when `done`
    // is called.
    scheduleOnce(TURN_SECONDS + MARGIN, [&board = levelView, entering, done = std::move(done)] {
        std::ranges::for_each(entering, [&board](const Entering& one) { land(board, one); });
        done();
    });
}

Node* ConveyorView::carryRound(const ConveyorMove& move, EntityView& view) {
    const std::vector<GridPos> grids = entity->getGrids();
    const auto addGate = [&](GridPos grid, GridPos beyond) {
        // The clip ends at the edge that the element crosses, so it vanishes there on its way out
        // and appears there on its way in.
        const Rect side = sideOf(levelView.getGridCenter(grid), directionTo(grid, beyond));
        return levelView.getElementClippingLayer().add(std::make_shared<ClipNode>(std::vector{side}),
                                                       view.order());
    };
    Node* const exit = addGate(grids.back(), move.moveOut);
    EntityView* const leaving = exit->add(levelView.createElementView(move.element));
    // The copy takes over the view's place, so this must happen before the view is moved to the
    // entrance.
    leaving->setPosition(view.position());
    leaving->run(moveTo(TURN_SECONDS, levelView.getGridCenter(move.moveOut)));
    // The copy hangs in this gate and disappears with it. The entrance stays until land() has
    // taken the view out.
    exit->run(sequence(delay(TURN_SECONDS), ::removeSelf()));

    Node* const entrance = addGate(grids.front(), move.moveIn);
    view.setPosition(levelView.getGridCenter(move.moveIn));
    view.changeParent(*entrance);
    return entrance;
}
