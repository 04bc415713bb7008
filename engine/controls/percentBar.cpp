#include "engine/controls/percentBar.h"

#include "engine/graphics/canvas.h"
#include "engine/graphics/cutPicture.h"

PercentBar::PercentBar(std::string_view pictureName, double percent) : Control({}, false) {
    setAnchor({0.5, 0.5});
    setPicture(pictureName);
    setPercent(percent);
}

NodePtr PercentBar::copy() const {
    return std::shared_ptr<Node>(new PercentBar(*this));
}

void PercentBar::setPicture(std::string_view pictureName) {
    picture = pictureOf(pictureName);
    setOwnSize(picture ? picture->size : Size());
}

void PercentBar::setPercent(double percent) {
    filled = std::isfinite(percent) ? std::clamp(percent, 0.0, 100.0) : 0;
}

void PercentBar::draw(Canvas& canvas) const {
    if (!picture || filled == 0)
        return;
    const Picture shown =
        cutPicture(*picture, {0, 0, picture->size.width * filled / 100, picture->size.height});
    canvas.picture(shown, {0, 0, size().width * filled / 100, size().height});
}
