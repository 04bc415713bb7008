/*
 * Holds what the views of entities share: their place and drawing order, the recoil from a blast,
 * and the way they leave the board. After a last hit, checkFlyToTarget marks the view as dying,
 * and leave either sends it to its goal or fades it out; the flight built here and the fade both
 * end in removeSelf. Delayed callbacks go through scheduleOnce to the level, while movements are
 * actions of the view itself and end with stopActions.
 */
#include "app/game/elementViews/entityView.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/levelView.h"
#include "app/sound/sound.h"
#include "engine/stage/scene.h"

#include <algorithm>
#include <utility>

namespace {

// The steps in which an element jumps away from a blast and comes back. The sum of the moves is zero, and the
// scale ends where it began.
struct RecoilStep {
    double seconds;
    double scaleAlong;
    double scaleAcross;
    double way;
};

constexpr RecoilStep RECOIL[] = {{0.03, 0.9494, 1.0235, 2.7},
                                 {0.12, 0.9102, 1.01, 5.3},
                                 {0.09, 0.99, 1, -0.7},
                                 {0.12, 1.01, 0.9922, -8.3},
                                 {0.09, 1, 1, 1}};

// y gets the opposite sign of the row: a step of one row and no columns gives {0, -1}.
Vec2 wayOf(Direction direction) {
    const GridPos step = neighbour({0, 0}, direction);
    return {static_cast<double>(step.column), static_cast<double>(-step.row)};
}

constexpr double FLIGHT_SPEED = 1100; // points a second

} // namespace

EntityView::EntityView(LevelView& board, EntityPtr shown)
    : Node(Size{LevelView::GRID_SIZE, LevelView::GRID_SIZE}),
      levelView(board),
      entity(std::move(shown)),
      color(entity->getColor()) {
    setPosition(board.getGridsCenter(*entity));
}

void EntityView::clear(Callback done) {
    if (done)
        done();
}

void EntityView::playChange(const UpdateEntity& change, Callback done) {
    update(change.entity);
    done();
}

void EntityView::settle(const EntityPtr& newEntity) {
    // Also drops the pending end of a raise, which is why restoreOrder is called directly below.
    // update comes last, so that nothing here stops or resets what it starts.
    stopActions();
    setVisible(true);
    setOpacity(255);
    setScale(1);
    setRotation(0);
    setPosition(levelView.getGridsCenter(*newEntity));
    restoreOrder();
    update(newEntity);
}

void EntityView::setOriginLocalZOrder(int order) {
    originLocalZOrder = order;
    setOrder(order);
}

void EntityView::raise(double seconds, int height) {
    setOrder(std::max(order(), originLocalZOrder + height));
    // A raise that lasts long enough is kept: with 0.3 seconds left, a call for 0.2 doesn't change
    // the timing, while one for 0.45 replaces it, so the view doesn't come down too early.
    if (raised.isRunning() && raised.duration() - raised.elapsed() >= seconds)
        return;
    raised.stop();
    raised = run(sequence(delay(seconds), call([this] { restoreOrder(); })));
}

void EntityView::raiseLids(double seconds, Vec2 cell) const {
    for (const auto& [id, view] : levelView.getEntityViews())
        if (!view->isLeaving() && view->getOriginLocalZOrder() > originLocalZOrder &&
            (view->position() - cell).length() < LevelView::GRID_SIZE / 2)
            view->raise(seconds, BoardOrder::ELEMENT_MAX);
}

void EntityView::removeSelf() {
    // The level may give up its last reference to the view below; this one keeps the view alive
    // until the method ends.
    const NodePtr kept = shared_from_this();
    levelView.onClearElement(entity);
    levelView.removeEntityView(*this);
}

void EntityView::shake(Direction direction, double afterSeconds) {
    RunningAction& running = shakes[static_cast<size_t>(direction)];
    if (dying || running.isRunning())
        return;
    const Vec2 way = wayOf(direction);
    const bool isDiagonal = way.x != 0 && way.y != 0;
    std::vector<Action> steps{delay(afterSeconds)};
    for (const RecoilStep& step : RECOIL) {
        const double across = isDiagonal ? step.scaleAlong : step.scaleAcross;
        // The axes that the jump follows get scaleAlong. In the first step a jump to the side
        // scales x to 0.9494 and y to 1.0235, and a diagonal one scales both to 0.9494.
        steps.push_back(together(moveBy(step.seconds, way * step.way),
                                 scaleTo(step.seconds, way.x != 0 ? step.scaleAlong : across,
                                         way.y != 0 ? step.scaleAlong : across)));
    }
    const Action recoil = sequence(std::move(steps));
    // The duration includes the delay before the recoil, so the view stays raised until it is
    // back.
    raise(recoil.duration(), BoardOrder::ELEMENT_MAX);
    running = run(recoil);
}

void EntityView::checkFlyToTarget() {
    if (dying) {
        levelView.onClearElement(entity);
        return;
    }
    dying = true;
    leave();
}

void EntityView::leave() {
    if (entity->isGoal())
        flyToTarget();
    else
        run(sequence(fadeOut(clearTime), call([this] { removeSelf(); })));
}

void EntityView::flyToTarget() {
    stopActions();
    // Comes before the action is built, because flightPath works out the start and the icon's
    // place in the coordinates of the present parent.
    changeParent(levelView.flights(), BoardOrder::FLIGHT);
    run(flyToTargetAction());
}

Action EntityView::flightPath() const {
    const Vec2 start = position(),
               target = parent()->pointFromWorld(levelView.getTargetViewPosition(*entity));
    const Vec2 way = target - start;
    // A way of 550 points takes 550 / 1100 + 0.3 = 0.8 seconds; the fixed part keeps a very short
    // flight from being over at once.
    const double seconds = way.length() / FLIGHT_SPEED + 0.3;
    return easeSineInOut(
        bezierTo(seconds, {start.x + way.x / 3, start.y - 400}, {target.x, target.y - way.y / 3}, target));
}

Action EntityView::flyToTargetAction() {
    const Action path = flightPath();
    const double seconds = path.duration();
    // The two scalings take 0.88 of the flight together, so the view is back at its normal size
    // before it arrives.
    const Action swell = sequence(scaleTo(0.48 * seconds, 1.2), scaleTo(0.4 * seconds, 1));
    const Action flight = sequence(together(path, swell), call([this] { removeSelf(); }));
    return entity->getType() == ElementType::PEAPOD ? flight
                                                    : sequence(scaleTo(0.1, 0.5), delay(0.05), flight);
}

void EntityView::die(std::string_view animation, Callback done, std::string_view soundDetail) {
    // The effect needs the view's place on the board, so it starts before checkFlyToTarget, which
    // may move the view to another parent.
    playClearAnimation(&animationConfig().get(animation));
    sound().playElementClearEffect(entity->getType(), soundDetail);
    scheduleOnce(clearTime, std::move(done));
    checkFlyToTarget();
}

void EntityView::playClearAnimation(const AnimationRecord* record, Vec2 offset, double turned) {
    if (record) {
        animationUtils().playAnimation(*record, {.parent = &levelView,
                                                 .position = position() + offset,
                                                 .localZOrder = BoardOrder::EFFECT,
                                                 .rotation = turned});
    }
}

void EntityView::scheduleOnce(double seconds, Callback callback) {
    if (callback)
        levelView.scheduleOnce(seconds, std::move(callback));
}
