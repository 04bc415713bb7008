// A picture on the stage.
//
// Its size is that of its picture, its anchor the middle. Negative scales mirror it.
#pragma once

#include "engine/graphics/canvas.h"
#include "engine/graphics/picture.h"
#include "engine/stage/node.h"

class Sprite : public Node {
public:
    Sprite(); // shows nothing yet
    explicit Sprite(PicturePtr picture);
    // A frame of a loaded sheet, or a file.
    explicit Sprite(std::string_view pictureName);

    NodePtr copy() const override;

    const PicturePtr& picture() const { return shownPicture; }
    // Takes the new picture's size; nothing keeps the size and shows nothing.
    void setPicture(PicturePtr picture);
    void setPicture(std::string_view pictureName);

    // Without colours, as for something that isn't there yet. Follows changes of the picture.
    void setGrey(bool isGrey);
    bool isGrey() const { return grey; }

    Blend blend;

protected:
    Sprite(const Sprite& other) = default;
    void draw(Canvas& canvas) const override;

private:
    PicturePtr shownPicture;
    PicturePtr greyPicture; // the same without colours, while it is wanted
    bool grey = false;
};
