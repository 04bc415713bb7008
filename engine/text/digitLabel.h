// Digits from a strip of glyphs of one size, which stand beside each other in the picture in the order of
// their character codes.
#pragma once

#include "engine/graphics/picture.h"
#include "engine/stage/node.h"

#include <string>

class DigitLabel : public Node {
public:
    DigitLabel(std::string text, std::string_view strip, Size glyphSize, char firstCharacter = '0');
    NodePtr copy() const override;

    const std::string& text() const { return content; }
    // What the strip doesn't hold is left blank.
    void setText(std::string_view newText);

protected:
    DigitLabel(const DigitLabel& other) = default;
    void draw(Canvas& canvas) const override;

private:
    std::string content;
    PicturePtr strip;
    Size glyphSize;
    char firstCharacter;
};
