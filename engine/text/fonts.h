// The fonts by the names that the game gives them, and their characters as drawn pieces of shared pages.
//
// Each character is drawn once for a size and an outline, in white; colour comes with the text that shows it.
// So texts of many colours that change every frame cost no drawing, and share their batches.
#pragma once

#include "engine/text/typeface.h"

#include <map>
#include <vector>

class Files;
class Screen;

struct Glyph {
    std::shared_ptr<const Texture> page; // nothing for a blank
    Rect area;                           // of the page, in parts from 0 to 1, y downwards
    Rect pixels;                         // what it covers, from the pen on the baseline, y upwards
};

class Fonts {
public:
    Fonts(const Files& files, const Screen& screen) : files(files), screen(screen) {}

    // A font file. One that is missing gives way to the game's own font, with a line in the log.
    const Typeface& typeface(const std::string& name);

    const Glyph& glyph(const Typeface& typeface, char32_t character, Vec2 pixelsPerSize,
                       double outlineInPixels);

    // Grows when the pages were full and began anew. Who holds glyphs from before should ask for them again,
    // so that the old pages can go.
    int generation() const { return currentGeneration; }

private:
    struct Key {
        const Typeface* typeface;
        char32_t character;
        int width, height, outline; // in 64ths of a pixel

        auto operator<=>(const Key&) const = default;
    };

    std::shared_ptr<const Texture> place(const Pixels& pixels, int& x, int& y);

    const Files& files;
    const Screen& screen;
    std::map<std::string, std::shared_ptr<Typeface>, std::less<>> typefaces;
    std::map<Key, Glyph> glyphs;
    std::vector<std::shared_ptr<Texture>> pages; // the last one has room
    int nextX = 0, nextY = 0, rowHeight = 0;     // on it
    int currentGeneration = 0;
};
