#include "engine/text/digitLabel.h"

#include "engine/engine.h"
#include "engine/graphics/canvas.h"
#include "engine/graphics/cutPicture.h"
#include "engine/graphics/pictures.h"

DigitLabel::DigitLabel(std::string text, std::string_view stripName, Size oneGlyph, char firstInStrip)
    : strip(engine().pictures.get(stripName)),
      glyphSize(oneGlyph),
      firstCharacter(firstInStrip) {
    setAnchor({0.5, 0.5});
    setText(text);
}

NodePtr DigitLabel::copy() const {
    return std::shared_ptr<Node>(new DigitLabel(*this));
}

void DigitLabel::setText(std::string_view newText) {
    content = newText;
    setSize({glyphSize.width * static_cast<double>(content.size()), glyphSize.height});
}

void DigitLabel::draw(Canvas& canvas) const {
    Rect target{0, 0, glyphSize.width, glyphSize.height};
    for (const char character : content) {
        const double left = (character - firstCharacter) * glyphSize.width;
        if (left >= 0 && left < strip->size.width)
            canvas.picture(cutPicture(*strip, {left, 0, glyphSize.width, glyphSize.height}), target);
        target.x += glyphSize.width;
    }
}
