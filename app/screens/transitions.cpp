/*
 * Plays the way in or out of a window and reports its end through `onEnd`. Panels move by chains
 * of node actions whose last step is that call, while clips hand it to the player. The victory
 * window differs on its way in: `onEnd` is called at once, and the clip runs on by itself.
 */
#include "app/screens/transitions.h"

#include "engine/layout/clipPlayer.h"
#include "engine/stage/scene.h"

namespace {

constexpr Vec2 CENTER{Scene::SIZE.width / 2, Scene::SIZE.height / 2};

// Designers give these times in thirtieths of a second.
constexpr double beat(int count) {
    // The divisor is 30.0 because integer division would turn beat(3), a tenth of a second, into
    // 0.
    return count / 30.0;
}

void popIn(Node& panel, std::function<void()> onEnd) {
    panel.setPosition(CENTER);
    panel.setScale(0.01);
    panel.setOpacity(255);
    // The size swings around 1 in ever smaller steps; the 3 + 3 + 4 + 5 beats take half a second.
    panel.run(sequence(scaleTo(beat(3), 1.04), scaleTo(beat(3), 0.98), scaleTo(beat(4), 1.01),
                       scaleTo(beat(5), 1), call(std::move(onEnd))));
}

void dropIn(Node& panel, std::function<void()> onEnd) {
    panel.setPosition({CENTER.x, 1150});
    panel.setOpacity(255);
    // The panel falls past its place to 582, bounces back to 662 and stays there while the last
    // two steps only settle its shape. In all that is 18 beats, or 0.6 seconds.
    panel.run(sequence(together(moveTo(beat(6), {CENTER.x, 652}), scaleTo(beat(6), 0.98, 1.03)),
                       together(moveTo(beat(3), {CENTER.x, 582}), scaleTo(beat(3), 1.02, 0.98)),
                       together(moveTo(beat(3), {CENTER.x, 662}), scaleTo(beat(3), 1.01, 0.99)),
                       scaleTo(beat(2), 0.99, 1.01), scaleTo(beat(4), 1), call(std::move(onEnd))));
}

void dropOut(Node& panel, std::function<void()> onEnd) {
    // The panel leaves from the column where it stands now, which need not be the centre. It dips
    // to 560 before it jumps up and out.
    const double x = panel.position().x;
    panel.run(sequence(together(moveTo(beat(4), {x, 560}), scaleTo(beat(4), 1.05, 0.97)),
                       together(moveTo(beat(2), {x, 710}), scaleTo(beat(2), 1.0433, 0.974)),
                       together(moveTo(beat(4), {x, 1600}), scaleTo(beat(4), 1)), call(std::move(onEnd))));
}

} // namespace

// POP and DROP use the part "panel" without a check, so the layout must have one.
// `UiManager::open` makes sure of that before it calls this.
void enterWindow(Node& view, Transition transition, std::string_view layout, std::function<void()> onEnd) {
    switch (transition) {
    case Transition::POP:
        return popIn(*view.child("panel"), std::move(onEnd));
    case Transition::DROP:
        return dropIn(*view.child("panel"), std::move(onEnd));
    case Transition::CLIPS:
        return ClipPlayer(view, layout).play("fadeIn", std::move(onEnd));
    case Transition::VICTORY: // the player can already act while the clip plays on
        view.setPosition({360, 664});
        ClipPlayer(view, layout).playFrames(0, 33);
        return onEnd();
    }
}

void leaveWindow(Node& view, Transition transition, std::string_view layout, std::function<void()> onEnd) {
    switch (transition) {
    case Transition::POP:
        view.child("panel")->run(call(std::move(onEnd)));
        return;
    case Transition::DROP:
        return dropOut(*view.child("panel"), std::move(onEnd));
    case Transition::CLIPS:
        return ClipPlayer(view, layout).play("fadeOut", std::move(onEnd));
    case Transition::VICTORY:
        view.run(sequence(fadeOut(0.2), call(std::move(onEnd))));
        return;
    }
}
