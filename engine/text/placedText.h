// Characters with their places, ready to be drawn by a node.
//
// They are drawn with the exact number of pixels that they will have on the screen. A text that grows or
// shrinks is stretched meanwhile, and drawn again when its size no longer changes.
#pragma once

#include "engine/graphics/canvas.h"
#include "engine/text/textStyle.h"

class PlacedText {
public:
    struct Character {
        char32_t character;
        Vec2 pen; // on the baseline, in the node's space
    };
    struct Run {
        TextStyle style;
        double opacity = 1;
        std::vector<Character> characters;
    };

    void set(std::vector<Run> newRuns);
    const std::vector<Run>& content() const { return runs; }
    void draw(Canvas& canvas) const;

private:
    // Characters on the same page.
    struct Piece {
        std::shared_ptr<const Texture> page;
        std::vector<Vertex> corners;
    };

    void build(Vec2 pixelsPerPoint) const;
    void addCharacters(const Run& run, double outline, Color color) const;
    void shift(Vec2 newShift) const;

    std::vector<Run> runs;

    mutable std::vector<Piece> pieces;
    mutable Vec2 fineness;  // pixels for each point, for which the pieces were made; 0 when there are none
    mutable Vec2 lastSeen;  // pixels for each point at the last drawing
    mutable Vec2 lastUsual; // the same for a node that isn't scaled
    mutable Vec2 shifted;   // moves the pieces to whole pixels, in points
    mutable int generation = 0;
};
