#pragma once

#include "art/kit/color.h"
#include "art/kit/shape.h"
#include <functional>
#include <memory>
#include <string>

// The colour of a shape: a single colour, or a gradient.
class Paint {
public:
    Paint(Color color);
    // A gradient from the first point to the second.
    static Paint along(Point from, Color start, Point to, Color end);
    static Paint down(double top, Color start, double bottom, Color end) {
        return along({0, top}, start, {0, bottom}, end);
    }
    // A gradient from the middle outwards.
    static Paint round(Point centre, Color inside, double radius, Color outside);
    // Adds another colour to the gradient, at a place from 0 to 1.
    Paint via(double position, Color color) const;

    cairo_pattern_t* get() const { return pattern.get(); }

private:
    explicit Paint(cairo_pattern_t* pattern);
    std::shared_ptr<cairo_pattern_t> pattern;
};

// How solid a `body` looks. Lengths are in points.
struct Solid {
    double rim = 2;   // width of the dark outline
    double depth = 4; // how far the light wraps around the edge
    double gloss = 0; // opacity of a shine in the upper left
};

// A picture that is being painted. (0, 0) is its middle, y goes downwards, and lengths are in points. The
// light comes from the upper left. `body` gives a shape the look that everything solid in the game has; the
// other functions add details.
class Canvas {
public:
    Canvas(double width, double height, double pixelsPerPoint);

    void fill(const Shape& shape, const Paint& paint);
    void line(const Shape& shape, const Paint& paint, double width);
    void body(const Shape& shape, Color color, Solid solid = {});

    // Adds a soft dark edge inside the shape, on the side opposite to the direction (dx, dy).
    void innerShade(const Shape& shape, Color color, double dx, double dy, double softness);
    // Paints the shape with blurred edges, for shadows, light and cheeks.
    void soft(const Shape& shape, Color color, double softness);
    // Adds a round shine in the upper left part of the shape.
    void gloss(const Shape& shape, double opacity);

    // Paints letters with their middle at (0, 0). `outline` is the width of an edge around them.
    void text(const std::string& words, double size, const Paint& paint, Color outlineColor = INK,
              double outline = 0);
    Shape letters(const std::string& words, double size);
    // The width of these letters, including the space after them.
    double textWidth(const std::string& words, double size);

    // Moves, turns and scales whatever `paint` draws, and gives all of it the same opacity.
    struct Place {
        double x = 0;
        double y = 0;
        double degrees = 0;
        double scale = 1;
        double scaleY = 0; // with 0, the same as `scale`
        double opacity = 1;
    };
    void placed(const Place& place, const std::function<void()>& paint);
    // Paints another canvas, with its middle at (0, 0).
    void stamp(const Canvas& picture);
    // Paints only inside of the shape.
    void within(const Shape& shape, const std::function<void()>& paint);

    double width() const { return size.x; }
    double height() const { return size.y; }
    cairo_surface_t* surface() const { return target.get(); }
    cairo_t* cairo() const { return context.get(); }

private:
    struct Mask;
    Mask blurredMask(const Shape& shape, double dx, double dy, double softness, bool outside);
    void paintMask(const Mask& mask, Color color);
    double pixelsPerPoint() const;
    cairo_text_extents_t measure(const std::string& words, double size);

    Point size;
    std::shared_ptr<cairo_surface_t> target;
    std::shared_ptr<cairo_t> context;
};
