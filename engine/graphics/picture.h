// Something that can be drawn: a part of a texture, with its size in points. Pictures are shared and never
// change.
#pragma once

#include "base/geometry.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// Pixels as they come from a file or a font: red, green, blue and opacity, with the top row first.
struct Pixels {
    int width = 0;
    int height = 0;
    std::vector<uint8_t> bytes;
    bool isPremultiplied = false; // the colours are already multiplied by their opacity
};

// Pixels on the graphics card. Without a window, only their size is known.
class Texture {
public:
    Texture(int widthInPixels, int heightInPixels) : width(widthInPixels), height(heightInPixels) {}
    virtual ~Texture() = default;

    // Replaces pixels from (x, y) on, counted from the upper left corner. The new ones must be premultiplied.
    // Only for textures from `Screen::makePage`.
    virtual void paste(int, int, const Pixels&) {}

    const int width;
    const int height;
};

class Picture {
public:
    std::string name; // name of the frame or the file
    std::shared_ptr<const Texture> texture;
    Rect area; // part of the texture, from 0 to 1, with y downwards
    Size size; // of the whole picture, in points
    // The part of the picture that `area` fills, in points from the lower left corner. It is smaller than the
    // picture when empty edges were cut off.
    Rect covered;
};

using PicturePtr = std::shared_ptr<const Picture>;
