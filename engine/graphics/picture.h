// Something that can be drawn: a piece of a texture with its size in points. Pictures are shared and
// never change.
#pragma once

#include "base/geometry.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// Pixels as they come from a file or from a font: red, green, blue, opacity, rows from the top.
struct Pixels {
    int width = 0;
    int height = 0;
    std::vector<uint8_t> bytes;
    bool isPremultiplied = false; // the colours are already times their opacity
};

// Pixels on the graphics card. Without a window it only knows its size.
class Texture {
public:
    Texture(int widthInPixels, int heightInPixels) : width(widthInPixels), height(heightInPixels) {}
    virtual ~Texture() = default;

    // Replaces the pixels from (x, y), counted from the top left, by premultiplied ones. For pages only.
    virtual void paste(int, int, const Pixels&) {}

    const int width;
    const int height;
};

class Picture {
public:
    std::string name; // of the frame or the file that it came from
    std::shared_ptr<const Texture> texture;
    Rect area; // of the texture, in parts from 0 to 1, y downwards
    Size size; // of the whole picture, in points
    // What the area covers of it, in points from the bottom left; less than all when the edges are empty.
    Rect covered;
};

using PicturePtr = std::shared_ptr<const Picture>;
