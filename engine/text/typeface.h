// A font file: the widths of its characters, and their shapes at any size. It is read with FreeType, which
// can draw characters at the exact size for a stretched window, and with outlines of any width.
#pragma once

#include "base/geometry.h"
#include "engine/graphics/picture.h"

#include <memory>
#include <string>
#include <unordered_map>

// The white picture of a character.
struct CharacterImage {
    Pixels pixels;
    int left = 0; // pixels from the pen to the first column
    int top = 0;  // pixels from the baseline to the first row
};

class Typeface {
public:
    // When the file can't be read, each character is a plain box. `more` gives the characters that the file
    // doesn't have.
    explicit Typeface(const std::string& path, std::unique_ptr<const Typeface> more = nullptr);
    ~Typeface();
    Typeface(const Typeface&) = delete;

    bool isReadable() const { return handle != nullptr; }

    bool has(char32_t character) const;

    // These values are for a size of 1.
    double advance(char32_t character) const; // distance from the character's pen to the next one
    double ascent() const { return above; }   // height of a line above its baseline
    double descent() const { return below; }  // height of a line below its baseline

    // `pixelsPerSize` is the size in pixels, which may differ horizontally and vertically.
    CharacterImage draw(char32_t character, Vec2 pixelsPerSize, double outlineInPixels) const;

private:
    struct Handle;

    const Typeface& sourceOf(char32_t character) const;

    std::unique_ptr<Handle> handle;
    std::unique_ptr<const Typeface> more;
    double above = 0.98;
    double below = 0.22;
    mutable std::unordered_map<char32_t, double> advances;
};
