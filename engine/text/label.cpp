#include "engine/text/label.h"

Label::Label(std::string text, TextStyle style) : content(std::move(text)), look(std::move(style)) {
    setAnchor({0.5, 0.5});
    arrange();
}

NodePtr Label::copy() const {
    return std::shared_ptr<Node>(new Label(*this));
}

void Label::setText(std::string_view newText) {
    if (content == newText)
        return;
    content = newText;
    arrange();
}

void Label::setStyle(TextStyle newStyle) {
    if (look == newStyle)
        return;
    look = std::move(newStyle);
    arrange();
}

void Label::setTextColor(Color color) {
    TextStyle changed = look;
    changed.color = color;
    setStyle(std::move(changed));
}

void Label::setOutline(Color color, double width) {
    TextStyle changed = look;
    changed.outlineColor = color;
    changed.outline = width;
    setStyle(std::move(changed));
}

void Label::setSize(Size newSize) {
    if (box.size == newSize)
        return;
    box.size = newSize;
    arrange();
}

void Label::setAlignment(Alignment horizontal, Alignment vertical) {
    box.horizontal = horizontal;
    box.vertical = vertical;
    arrange();
}

void Label::arrange() {
    Node::setSize(placeText(placed, content, look, box));
}

void Label::draw(Canvas& canvas) const {
    placed.draw(canvas);
}
