// The fonts by their names, and the pictures of their characters.
//
// Each character is drawn once for each size and outline, in white; its colour is added when it is shown. So
// texts that change in every frame need no new pictures, and texts of all colours share their batches.
#pragma once

#include "engine/text/typeface.h"

#include <map>
#include <vector>

class Files;
class Screen;

struct Glyph {
    std::shared_ptr<const Texture> page; // null for a blank
    Rect area;                           // part of the page, from 0 to 1, with y downwards
    Rect pixels; // the pixels that it fills, from the pen on the baseline, with y upwards
};

class Fonts {
public:
    Fonts(const Files& files, const Screen& screen) : files(files), screen(screen) {}

    // Loads a font file. When it is missing, that is logged, and the game's own font is used.
    const Typeface& typeface(const std::string& name);

    const Glyph& glyph(const Typeface& typeface, char32_t character, Vec2 pixelsPerSize,
                       double outlineInPixels);

    // Increases when all glyphs have been given up: when their pages were full, and after `forget`. They
    // should then be asked for again.
    int generation() const { return currentGeneration; }

    // Reads all fonts and draws all characters again when they are next needed.
    void forget();

private:
    struct Key {
        const Typeface* typeface;
        char32_t character;
        int width, height, outline; // in 64ths of a pixel

        auto operator<=>(const Key&) const = default;
    };

    void beginAnew();
    std::shared_ptr<const Texture> place(const Pixels& pixels, int& x, int& y);

    const Files& files;
    const Screen& screen;
    std::map<std::string, std::shared_ptr<Typeface>, std::less<>> typefaces;
    std::map<Key, Glyph> glyphs;
    std::vector<std::shared_ptr<Texture>> pages; // the last one has free space
    int nextX = 0, nextY = 0, rowHeight = 0;     // the next free place on the last page
    int currentGeneration = 0;
};
