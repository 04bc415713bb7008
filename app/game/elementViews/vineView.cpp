/*
 * Draws a vine as a stack of segment sprites and brings it step by step to the length that the
 * entity last reported. update stores the new target and moveOn picks the next step: grow, shrink
 * or, once the length fits, let waiting poison climb. Each finished step calls moveOn again, so
 * the chain runs until nothing is left to do. The head is separate from the segments and hangs
 * above the board.
 */
#include "app/game/elementViews/vineView.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/levelView.h"
#include "app/sound/sound.h"
#include "engine/graphics/sprite.h"

#include <string_view>
#include <utility>

namespace {

constexpr Vec2 ROOT{2, 22};
constexpr double BELOW_MIDDLE = 6;
constexpr double POISON_SPEED = 2;
constexpr int POISON_ORDER = 1; // drawn above all green parts

FrameAnimationPtr getAnimation(std::string_view name) {
    return animationUtils().getAnimationFromCache(animationConfig().get(name));
}

} // namespace

VineView::VineView(LevelView& board, const EntityPtr& shown) : EntityView(board, shown) {
    update(shown);
}

void VineView::update(const EntityPtr& newEntity) {
    EntityView::update(newEntity);
    const EntityStatus status = entity->getLastStatus();
    length = status.length;
    isArriveTop = status.isArriveTop;
    isCloseTop = status.isCloseTop;
    // Poison on the way up is taken off. If polluted is still set, moveOn starts the climb again
    // from the root once the new length is reached.
    for (Sprite* drop : std::exchange(poisons, {}))
        drop->removeFromParent();
    showHead();
    moveOn();
}

void VineView::onLeave() {
    // The head was added to the board's upper layer and not to this view, so it has to be removed
    // separately.
    if (head)
        std::exchange(head, nullptr)->removeFromParent();
    if (polluted)
        scheduleOnce(0, std::exchange(polluted, {}));
}

// While a segment moves, this returns at once; the end of that movement calls it again and sees
// the latest length.
void VineView::moveOn() {
    if (isMoving)
        return;
    if (getLength() < length)
        grow();
    else if (getLength() > length)
        shrink();
    else if (polluted)
        poison();
}

void VineView::grow() {
    // The new segment isn't counted yet. With length 3 and isArriveTop set, the calls draw the
    // root, a stem and then a half stem, the last one at a height of 2 * GRID_SIZE - 6.
    const bool isRoot = segments.empty(), isTip = getLength() + 1 == length;
    const FrameAnimationPtr growth = getAnimation(isRoot                 ? "vinesRoot"
                                                  : isTip && isArriveTop ? "vinesStemHalf"
                                                                         : "vinesStem");
    Sprite* const picture = add(std::make_shared<Sprite>());
    picture->setPosition(isRoot ? ROOT : Vec2{0, getLength() * LevelView::GRID_SIZE - BELOW_MIDDLE});
    segments.push_back({picture, growth});
    isMoving = true;
    picture->run(sequence(animate(growth), call([this, isRoot] {
                              isMoving = false;
                              if (!isRoot)
                                  sound().playEffect("S_Vines1");
                              moveOn();
                          })));
}

// Replays the growth stored with the last segment. That segment still counts in getLength until
// the animation ends, and isMoving keeps others from being added meanwhile, so back() is the same
// one in the callback.
void VineView::shrink() {
    const auto& [picture, growth] = segments.back();
    isMoving = true;
    picture->run(sequence(animate(growth, true), call([this] {
                              isMoving = false;
                              segments.back().picture->removeFromParent();
                              segments.pop_back();
                              sound().playEffect("S_Vines2");
                              moveOn();
                          })));
}

void VineView::pollute(Callback done) {
    polluted = std::move(done);
    moveOn();
}

// Each call adds one drop at the segment whose index equals the number of drops. With 3 segments,
// the fourth call finds none left and reports the end; a vine without segments reports at once.
void VineView::poison() {
    const size_t next = poisons.size();
    if (next == segments.size()) {
        // The callback is emptied before it runs, so it may itself call pollute again.
        std::exchange(polluted, {})();
        return;
    }
    const FrameAnimationPtr climb = getAnimation(next == 0                     ? "evilVinesRoot"
                                                 : next + 1 == segments.size() ? "evilVinesStemHalf"
                                                                               : "evilVinesStem");
    Sprite* const drop = add(std::make_shared<Sprite>(), POISON_ORDER);
    drop->setPosition(segments[next].picture->position());
    poisons.push_back(drop);
    drop->run(sequence(speed(POISON_SPEED, animate(climb)), call([this] { moveOn(); })));
}

void VineView::showHead() {
    // During construction the view isn't on stage yet, so onEnter calls this again. The second
    // test skips a head that is already as wanted.
    if (!isOnStage() || isCloseTop == static_cast<bool>(head))
        return;
    if (!isCloseTop) {
        // The pointer is cleared at once while the old head fades out, so a new one can appear in
        // the meantime.
        std::exchange(head, nullptr)->run(sequence(fadeOut(0.2), ::removeSelf()));
        return;
    }
    head = std::make_shared<Sprite>();
    head->run(sequence(animate(getAnimation("evilVinesAppear")),
                       repeatForever(animate(getAnimation("evilVinesIdle")))));
    const Vec2 aboveBoard = levelView.getGridCenter({0, entity->getColumn()}) + Vec2{0, 16};
    levelView.addAbove(head, levelView.pointToWorld(aboveBoard));
}
