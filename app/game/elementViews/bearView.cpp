/*
 * Shows a bear lying in its cells and, once it is cleared, its way out. clear() moves it aside
 * while it turns and grows, blow() swaps the still picture for an animated layout, and leave()
 * follows when that clip is over. The steps are chained by delays, so each one starts only after
 * the one before.
 */
#include "app/game/elementViews/bearView.h"

#include "app/game/elementModels/bear.h"
#include "app/game/levelView.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"

#include <array>

namespace {

constexpr auto LEAVING = "gameEffect/whale/whale.csb";
constexpr double TURN_SECONDS = 0.4;

// The picture is drawn for the largest bear.
Vec2 scaleOf(const Bear& bear) {
    constexpr std::array<Vec2, 3> scales{{{1.0 / 3, 0.4}, {2.0 / 3, 0.6}, {1, 1}}};
    // The number is clamped to 1 to 3 and then used as an index: 2 gives the second entry, two
    // thirds of the width and 0.6 of the height.
    return scales.at(std::clamp<size_t>(bear.getNumber(), 1, scales.size()) - 1);
}

} // namespace

BearView::BearView(LevelView& board, const EntityPtr& shown)
    : EntityView(board, shown),
      bear(add(std::make_shared<Sprite>("temp/whale.png"))) {
    const auto& whale = static_cast<const Bear&>(*shown);
    const Vec2 scale = scaleOf(whale);
    bear->setScale(scale.x, scale.y);
    bear->setRotation(whale.getHeading() == DoorHeading::PORTRAIT ? 0 : -90);
    bear->setOpacity(255 * 0.75);
    clearTime = 0.2;
}

void BearView::clear(Callback done) {
    scheduleOnce(clearTime, std::move(done));
    // A repeated call still gets its callback, but mustn't start the departure again, because
    // blow() removes the picture that `bear` points to.
    if (dying)
        return;
    dying = true;
    setOrder(BoardOrder::HIGH_EFFECT);
    // Moves towards the middle of the screen, where there is room to turn.
    constexpr double aside = 148, down = -80;
    const double centre = levelView.getCenterX(), x = position().x;
    // A bear right of the centre moves left and one on the left moves right; one exactly at the
    // centre only moves down.
    run(moveBy(TURN_SECONDS, {x > centre ? -aside : x < centre ? aside : 0, down}));
    bear->run(together(scaleTo(TURN_SECONDS, 1), rotateTo(TURN_SECONDS, -90), fadeIn(0.2)));
    run(sequence(delay(TURN_SECONDS), call([this] { blow(); })));
}

void BearView::blow() {
    bear->removeFromParent();
    const NodePtr whale = engine().layouts.make(LEAVING);
    add(whale);
    ClipPlayer player(*whale, LEAVING);
    player.play();
    run(sequence(delay(player.seconds()), call([this] { leave(); })));
}

// Shrinks to the size of the goal's icon while it flies there.
Action BearView::flyToTargetAction() {
    constexpr double width = 66.0 / 251, height = 13.0 / 66;
    const Action path = flightPath();
    const double seconds = path.duration();
    // The two scalings take 0.48 and 0.4 of the flight, so the last 12 percent is flown at the
    // final size. The first one stops at 1.2 times that size.
    return sequence(together(path, sequence(scaleTo(0.48 * seconds, width * 1.2, height * 1.2),
                                            scaleTo(0.4 * seconds, width, height))),
                    call([this] { removeSelf(); }));
}
