// Characters that have found their place, ready to be drawn by the node that holds them.
//
// They are drawn at the fineness of the pixels that they end on. A text that grows or shrinks is stretched
// while it does so, and drawn anew when it stands still.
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
    // Characters that lie on one page.
    struct Piece {
        std::shared_ptr<const Texture> page;
        std::vector<Vertex> corners;
    };

    void build(Vec2 pixelsPerPoint) const;
    void addCharacters(const Run& run, double outline, Color color) const;
    void shift(Vec2 newShift) const;

    std::vector<Run> runs;

    mutable std::vector<Piece> pieces;
    mutable Vec2 fineness;  // pixels per point for which the pieces were made; 0 when they weren't
    mutable Vec2 lastSeen;  // pixels per point of the last drawing
    mutable Vec2 lastUsual; // the same of a node that isn't scaled
    mutable Vec2 shifted;   // what brings the pieces onto whole pixels, in points
    mutable int generation = 0;
};
