// Digits from a picture in which glyphs of the same size are placed side by side, in the order of their
// character codes.
#pragma once

#include "engine/graphics/picture.h"
#include "engine/stage/node.h"

#include <string>

class DigitLabel : public Node {
public:
    DigitLabel(std::string text, std::string_view strip, Size glyphSize, char firstCharacter = '0');
    NodePtr copy() const override;

    const std::string& text() const { return content; }
    // Characters that the picture doesn't contain are left blank.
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
