// A thing that the player can touch: the ground of buttons, pictures, panels, tick boxes and lists.
//
// A touch belongs to a control from its start on it until the finger leaves the glass. Released on the
// control, it is a click; released elsewhere, or taken away by a list that is dragged, it is cancelled. A
// control that takes no touches lets them pass to what lies below; switched off during a touch, it still
// hears how that one ends, but there is no click.
//
// Handlers are kept while the control is off the stage. A copy of a control starts without handlers.
#pragma once

#include "engine/graphics/picture.h"
#include "engine/stage/node.h"

#include <functional>
#include <optional>

class Control : public Node {
public:
    using TouchHandler = std::function<void(TouchPhase phase, const Touch& touch)>;

    // Called when the player clicks. There is one; a new one takes its place, and {} removes it.
    void setClickHandler(std::function<void()> handler) { clickHandler = std::move(handler); }
    // Hears of all phases of a touch, before the click. ENDED means a release on the control.
    void setTouchHandler(TouchHandler handler) { touchHandler = std::move(handler); }

    bool isTouchEnabled() const { return touchEnabled; }
    void setTouchEnabled(bool takesTouches);
    // Whether a touch that the control takes is kept from what lies below.
    bool swallowsTouches() const { return swallows; }
    void setSwallowsTouches(bool keepsFromBelow);
    // A disabled control takes no touches, whatever else is set; a button also shows it.
    bool isEnabled() const { return enabled; }
    void setEnabled(bool isUsable);
    // Whether a finger is on the control.
    bool isPressed() const { return pressed; }

    // Pictures are stretched to it. 0 by 0 stands for the control's own size, which is that of its picture.
    void setSize(Size newSize) override;
    // Whether the children are shown and touched only where they lie on the control.
    void setClipping(bool clipsChildren) { clips = clipsChildren; }

protected:
    Control(Size size, bool takesTouches) : Node(size), givenSize(size), touchEnabled(takesTouches) {}
    Control(const Control& other);

    void setOwnSize(Size newSize);
    static PicturePtr pictureOf(std::string_view name); // nothing for no name

    void onEnter() override;
    void onLeave() override;
    void list(DisplayList& displayList, const DrawState& inherited) const override;
    bool letsTouchThrough(Vec2 worldPoint) const override;
    // The control is pressed, released or disabled: its look may change.
    virtual void onStateChanged() {}
    // The player has clicked; the click handler has its turn after this.
    virtual void onClicked() {}

private:
    bool takesTouches() const { return touchEnabled && enabled; }
    void listen();
    bool begin(const Touch& touch);
    void move(const Touch& touch);
    void end(const Touch& touch);
    void cancel(const Touch& touch);
    void setPressed(bool isDown);
    void tell(TouchPhase phase, const Touch& touch);

    std::function<void()> clickHandler;
    TouchHandler touchHandler;
    TouchListening listening;
    Size givenSize, ownSize;
    std::optional<Touch> current; // the touch under way; other fingers mean nothing meanwhile
    bool touchEnabled;
    bool swallows = true;
    bool enabled = true;
    bool pressed = false;
    bool clips = false;
};
