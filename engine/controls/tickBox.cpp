#include "engine/controls/tickBox.h"

#include "engine/graphics/canvas.h"

namespace {

constexpr double PALE = 0.45; // opacity of a disabled box

} // namespace

TickBox::TickBox(std::string_view box, std::string_view tick) : Control({}, true) {
    setAnchor({0.5, 0.5});
    setPictures(box, tick);
}

NodePtr TickBox::copy() const {
    return std::shared_ptr<Node>(new TickBox(*this));
}

void TickBox::setPictures(std::string_view box, std::string_view tick) {
    boxPicture = pictureOf(box);
    tickPicture = pictureOf(tick);
    setOwnSize(boxPicture ? boxPicture->size : Size());
}

void TickBox::list(DisplayList& displayList, const DrawState& inherited) const {
    DrawState changed = inherited;
    if (!isEnabled())
        changed.opacity = inherited.opacity * PALE;
    Control::list(displayList, changed);
}

void TickBox::draw(Canvas& canvas) const {
    const Size whole = size();
    if (boxPicture)
        canvas.picture(*boxPicture, {0, 0, whole.width, whole.height});
    if (!ticked || !tickPicture)
        return;
    const Size own = boxPicture ? boxPicture->size : tickPicture->size;
    const double width = tickPicture->size.width * whole.width / own.width,
                 height = tickPicture->size.height * whole.height / own.height;
    canvas.picture(*tickPicture, {(whole.width - width) / 2, (whole.height - height) / 2, width, height});
}
