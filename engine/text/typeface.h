// A font file: how wide its characters are, and their shapes at any size. Read through FreeType, which draws
// a character at the exact fineness of a stretched window and with an outline of any width.
#pragma once

#include "base/geometry.h"
#include "engine/graphics/picture.h"

#include <memory>
#include <string>
#include <unordered_map>

// A white shape.
struct CharacterImage {
    Pixels pixels;
    int left = 0; // of the first pixel from the pen, in pixels
    int top = 0;  // of the first row above the baseline, in pixels
};

class Typeface {
public:
    // Without a readable file each character is a plain box.
    explicit Typeface(const std::string& path);
    ~Typeface();
    Typeface(const Typeface&) = delete;

    bool isReadable() const { return handle != nullptr; }

    // All for a size of 1.
    double advance(char32_t character) const; // from one character's pen to the next one's
    double ascent() const { return above; }   // of a line above its baseline
    double descent() const { return below; }  // of a line below it

    // `pixelsPerSize` is the size in pixels, which may differ across and upwards.
    CharacterImage draw(char32_t character, Vec2 pixelsPerSize, double outlineInPixels) const;

private:
    struct Handle;

    std::unique_ptr<Handle> handle;
    double above = 0.98;
    double below = 0.22;
    mutable std::unordered_map<char32_t, double> advances;
};
