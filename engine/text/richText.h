// Words in several styles, pictures and line breaks in one box, beginning at its upper left corner.
//
// All texts in a line have the same baseline. Pictures are placed on it, too, and can make the line higher.
#pragma once

#include "engine/graphics/picture.h"
#include "engine/stage/node.h"
#include "engine/text/placedText.h"

#include <variant>

struct RichWords {
    std::string text;
    TextStyle style;
    double opacity = 1;
};
struct RichPicture {
    std::string name;
};
struct RichLineBreak {};
using RichPiece = std::variant<RichWords, RichPicture, RichLineBreak>;

class RichText : public Node {
public:
    // With 0, the width or the height is that of the content. Lines that don't fit into the height are still
    // shown.
    explicit RichText(std::vector<RichPiece> pieces = {}, Size size = {});
    NodePtr copy() const override;

    void setSize(Size newSize) override;

protected:
    RichText(const RichText& other) = default;
    void draw(Canvas& canvas) const override;

private:
    struct PlacedPicture {
        PicturePtr picture;
        Rect target;
    };

    void arrange();

    std::vector<RichPiece> pieces;
    Size givenSize;
    PlacedText words;
    std::vector<PlacedPicture> pictures;
};
