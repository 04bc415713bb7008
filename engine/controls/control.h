// Something that the player can touch: the base of buttons, pictures, panels, tick boxes and lists.
//
// A touch that begins on a control belongs to it until the finger lifts. What is smaller than a finger also
// reacts around its picture. If the finger lifts on the control, this is a click. Otherwise, or when a list
// that is being dragged takes the touch away, it is cancelled. A control that doesn't accept touches lets
// them pass to what lies below it. If that is switched off during a touch, the control still gets the end of
// the touch, but there is no click.
//
// A hand that rests on a control doesn't keep other fingers from using it. Fingers that are down together
// make one click, when the first of them lifts.
//
// Handlers are kept while the control is off the stage. A copy of a control has no handlers.
#pragma once

#include "engine/graphics/picture.h"
#include "engine/stage/node.h"

#include <functional>
#include <optional>
#include <string>

class Control : public Node {
public:
    using TouchHandler = std::function<void(TouchPhase phase, const Touch& touch)>;

    // Called when the player clicks. There is only one handler: a new one replaces it, and {} removes it.
    void setClickHandler(std::function<void()> handler) { clickHandler = std::move(handler); }
    // Called for all phases of a touch, before the click handler. ENDED means that the finger lifted on the
    // control. When another finger comes down, it takes over, and the earlier touch is cancelled.
    void setTouchHandler(TouchHandler handler) { touchHandler = std::move(handler); }

    bool isTouchEnabled() const { return touchEnabled; }
    void setTouchEnabled(bool takesTouches);
    // Whether things below the control don't get the touches that it accepts.
    bool swallowsTouches() const { return swallows; }
    void setSwallowsTouches(bool keepsFromBelow);
    // A disabled control accepts no touches at all. A button also looks disabled.
    bool isEnabled() const { return enabled; }
    void setEnabled(bool isUsable);
    // Lets the player read what a tap would cost him: until he can have done so, the control hears nothing.
    // For windows that open by themselves, where he may still be tapping what lay there before. The text,
    // such as the price, only tells one offer from another: a new one begins the wait anew, the same one
    // changes nothing, and {} ends it.
    void letRead(std::string_view newOffer);
    // Whether a finger is on the control.
    bool isPressed() const { return pressed; }

    // Pictures are stretched to this size. With 0 by 0, the control has its own size, which is that of its
    // picture.
    void setSize(Size newSize) override;
    // Whether the parts of children that lie outside of the control are hidden and can't be touched.
    void setClipping(bool clipsChildren) { clips = clipsChildren; }

    std::optional<double> missedBy(Vec2 worldPoint) const override;

protected:
    Control(Size size, bool takesTouches) : Node(size), givenSize(size), touchEnabled(takesTouches) {}
    Control(const Control& other);

    void setOwnSize(Size newSize);
    static PicturePtr pictureOf(std::string_view name); // null for an empty name

    void onEnter() override;
    void onLeave() override;
    void list(DisplayList& displayList, const DrawState& inherited) const override;
    bool letsTouchThrough(Vec2 worldPoint) const override;
    // Called when the control was pressed, released, enabled or disabled, so that its look may have to
    // change.
    virtual void onStateChanged() {}
    // Called for a click, before the click handler.
    virtual void onClicked() {}

private:
    bool takesTouches() const { return touchEnabled && enabled; }
    void listen();
    std::optional<double> distanceTo(Vec2 worldPoint) const;
    bool begin(const Touch& touch);
    void move(const Touch& touch);
    void end(const Touch& touch);
    void cancel(const Touch& touch);
    void release(const Touch& touch, TouchPhase phase);
    void setPressed(bool isDown);
    void tell(TouchPhase phase, const Touch& touch);

    std::function<void()> clickHandler;
    TouchHandler touchHandler;
    TouchListening listening;
    Size givenSize, ownSize;
    std::optional<Touch> current; // of the newest finger
    std::vector<int> clicking;    // the fingers that came down since the last click
    std::string offer;
    double readAt = 0; // when he can have read it, in seconds of the game's time
    bool touchEnabled;
    bool swallows = true;
    bool enabled = true;
    bool pressed = false;
    bool clips = false;
};
