// A window on something larger, which the player drags. It glides on when the finger leaves it and comes back
// softly from beyond its edges.
//
// What scrolls hangs on `content()`, not on the view itself. A drag that begins on a button inside takes the
// touch away from the button once the finger has clearly moved along the view. A view whose content fits
// doesn't scroll.
#pragma once

#include "engine/controls/control.h"
#include "engine/controls/stack.h"

class ScrollView : public Control {
public:
    explicit ScrollView(Size size = {}, Axis axis = Axis::VERTICAL);
    NodePtr copy() const override;

    Node& content() const;

    Axis axis() const { return direction; }
    // The size of what scrolls, at least that of the view. What is shown at the top left stays there.
    Size innerSize() const { return inner->size(); }
    void setInnerSize(Size newSize);
    void setSize(Size newSize) override;

    // Where the content's bottom left corner stands in the view; kept within the edges.
    Vec2 innerPosition() const { return inner->position(); }
    void setInnerPosition(Vec2 position);
    // 0 shows the top or the left end, 100 the other one.
    double percent() const;
    void jumpToPercent(double percent);
    void scrollToPercent(double percent, double seconds);

protected:
    ScrollView(const ScrollView& other);

    void onEnter() override;
    void onLeave() override;

    // The finger has left the view, which it may have dragged with this speed, in points a second. True when
    // the view brings its content to rest itself, rather than to let it glide on.
    virtual bool settle(bool, double) { return false; }
    virtual void onScrolled() {}
    // From the content's top or left end.
    double scrolledWay() const { return offset(); }
    void glideTo(double way, double seconds); // at once where nobody sees it

private:
    // A way on which the content moves by itself.
    struct Glide {
        double from, to, seconds, elapsed;
    };

    bool watch(const Touch& touch);
    void drag(const Touch& touch);
    void release();
    void advance(double seconds);
    void startMoving();
    void stopMoving();

    void fitInner(double shownOffset);
    void keepWithinEdges();

    // Everything along the axis is one number: how far the content is scrolled from its top or left end.
    double along(Vec2 fingersWay) const;
    double longestOffset() const;
    double offset() const;
    void setOffset(double newOffset);

    NodePtr inner;
    Size wantedInnerSize;
    Axis direction;
    TouchListening watching; // asked before the content, so that it sees the touches that a button takes
    std::optional<Touch> watched;
    bool isDragging = false;
    double draggedSinceFrame = 0;
    double speed = 0; // of the offset, in points a second
    std::optional<Glide> glide;
    Timer moving;
};
