#include "engine/controls/control.h"

#include "engine/engine.h"
#include "engine/graphics/clip.h"
#include "engine/graphics/pictures.h"

Control::Control(const Control& other)
    : Node(other),
      givenSize(other.givenSize),
      ownSize(other.ownSize),
      touchEnabled(other.touchEnabled),
      swallows(other.swallows),
      enabled(other.enabled),
      clips(other.clips) {}

void Control::setSize(Size newSize) {
    givenSize = newSize;
    Node::setSize(givenSize == Size() ? ownSize : givenSize);
}

void Control::setOwnSize(Size newSize) {
    ownSize = newSize;
    setSize(givenSize);
}

void Control::setTouchEnabled(bool takesTouches) {
    touchEnabled = takesTouches;
    if (isOnStage())
        listen();
}

void Control::setSwallowsTouches(bool keepsFromBelow) {
    swallows = keepsFromBelow;
    listening.setSwallows(keepsFromBelow);
}

void Control::setEnabled(bool isUsable) {
    if (enabled == isUsable)
        return;
    enabled = isUsable;
    onStateChanged();
}

PicturePtr Control::pictureOf(std::string_view name) {
    return name.empty() ? nullptr : engine().pictures.get(name);
}

void Control::onEnter() {
    listen();
}

void Control::onLeave() {
    current.reset();
    setPressed(false);
}

// Listening ends when the node leaves its parent, so it must be started again each time the node comes on the
// stage.
void Control::listen() {
    if (!touchEnabled || listening.isListening())
        return;
    listening = onTouch({.began = [this](const Touch& touch) { return begin(touch); },
                         .moved = [this](const Touch& touch) { move(touch); },
                         .ended = [this](const Touch& touch) { end(touch); },
                         .cancelled = [this](const Touch& touch) { cancel(touch); },
                         .swallows = swallows});
}

bool Control::begin(const Touch& touch) {
    if (!takesTouches() || !isHit(touch.position))
        return false;
    if (current)
        return true;
    current = touch;
    setPressed(true);
    tell(TouchPhase::BEGAN, touch);
    return true;
}

void Control::move(const Touch& touch) {
    if (!current || current->finger != touch.finger)
        return;
    current = touch;
    setPressed(isHit(touch.position));
    tell(TouchPhase::MOVED, touch);
}

void Control::end(const Touch& touch) {
    if (!current || current->finger != touch.finger)
        return;
    bool isShown = true;
    for (const Node* node = this; node && isShown; node = node->parent())
        isShown = node->isVisible();
    if (!isShown || !isHit(touch.position)) {
        cancel(touch);
        return;
    }
    const NodePtr kept = shared_from_this(); // a handler may remove the control
    current.reset();
    setPressed(false);
    tell(TouchPhase::ENDED, touch);
    if (!takesTouches() || !isOnStage())
        return;
    onClicked();
    if (const auto handler = clickHandler) // a copy, since the call may set another handler
        handler();
}

void Control::cancel(const Touch& touch) {
    if (!current || current->finger != touch.finger)
        return;
    const NodePtr kept = shared_from_this();
    current.reset();
    setPressed(false);
    tell(TouchPhase::CANCELLED, touch);
}

void Control::setPressed(bool isDown) {
    if (pressed == isDown)
        return;
    pressed = isDown;
    onStateChanged();
}

void Control::tell(TouchPhase phase, const Touch& touch) {
    if (const auto handler = touchHandler)
        guarded([&] { handler(phase, touch); });
}

// ---- Clipping ----

void Control::list(DisplayList& displayList, const DrawState& inherited) const {
    if (!clips) {
        Node::list(displayList, inherited);
        return;
    }
    DrawState clipped = inherited;
    const Rect own = (inherited.world * toParent()).bounds({0, 0, size().width, size().height});
    clipped.clip = clipTo(inherited.clip, {own});
    Node::list(displayList, clipped);
}

bool Control::letsTouchThrough(Vec2 worldPoint) const {
    return !clips || Rect{0, 0, size().width, size().height}.contains(pointFromWorld(worldPoint));
}
