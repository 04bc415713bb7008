#include "engine/controls/image.h"

#include "engine/graphics/canvas.h"

Image::Image(std::string_view pictureName) : Control({}, false) {
    setAnchor({0.5, 0.5});
    setPicture(pictureName);
}

NodePtr Image::copy() const {
    return std::shared_ptr<Node>(new Image(*this));
}

void Image::setPicture(std::string_view pictureName) {
    picture = pictureOf(pictureName);
    setOwnSize(picture ? picture->size : Size());
}

void Image::draw(Canvas& canvas) const {
    if (picture)
        canvas.picture(*picture, {0, 0, size().width, size().height});
}
