// Shows a picture on the stage.
//
// It has the size of its picture, and its anchor is in the middle. Negative scales mirror it.
#pragma once

#include "engine/graphics/canvas.h"
#include "engine/graphics/picture.h"
#include "engine/stage/node.h"

class Sprite : public Node {
public:
    Sprite(); // shows nothing yet
    explicit Sprite(PicturePtr picture);
    // The name is that of a frame in a sheet, or of a file.
    explicit Sprite(std::string_view pictureName);

    NodePtr copy() const override;

    const PicturePtr& picture() const { return shownPicture; }
    // The sprite gets the size of the new picture. Null keeps the size, and shows nothing.
    void setPicture(PicturePtr picture);
    void setPicture(std::string_view pictureName);

    // Shows the picture without colours, as for something that can't be used yet. Also holds for later
    // pictures.
    void setGrey(bool isGrey);
    bool isGrey() const { return grey; }

    Blend blend;

protected:
    Sprite(const Sprite& other) = default;
    void draw(Canvas& canvas) const override;

private:
    PicturePtr shownPicture;
    PicturePtr greyPicture; // the picture without colours; null while it isn't needed
    bool grey = false;
};
