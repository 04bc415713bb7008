#include "engine/controls/panel.h"

#include "engine/graphics/canvas.h"

NodePtr Panel::copy() const {
    return std::shared_ptr<Node>(new Panel(*this));
}

void Panel::setBackground(Color color, double opacity) {
    background = color;
    backgroundOpacity = opacity;
}

void Panel::draw(Canvas& canvas) const {
    if (backgroundOpacity > 0)
        canvas.rectangle({0, 0, size().width, size().height}, background, backgroundOpacity / 255);
}
