// Words of several looks, pictures and line breaks that flow in one box, from its top left corner.
//
// The lines of a text stand on a common baseline; a picture stands on it too, and makes its line as high as
// it needs.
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
    // A size of 0 stands for as wide, or as high, as the content. What doesn't fit below is still shown.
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
