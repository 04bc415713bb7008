#pragma once

#include "art/kit/color.h"
#include "art/kit/shape.h"
#include <functional>
#include <memory>
#include <string>

// What fills a shape: one colour, or a soft change between several.
class Paint {
public:
    Paint(Color color);
    // From the first point to the second.
    static Paint along(Point from, Color start, Point to, Color end);
    static Paint down(double top, Color start, double bottom, Color end) {
        return along({0, top}, start, {0, bottom}, end);
    }
    // From the middle outwards.
    static Paint round(Point centre, Color inside, double radius, Color outside);
    // Another colour on the way, at 0 to 1 of it.
    Paint via(double position, Color color) const;

    cairo_pattern_t* get() const { return pattern.get(); }

private:
    explicit Paint(cairo_pattern_t* pattern);
    std::shared_ptr<cairo_pattern_t> pattern;
};

// How solid a `body` looks. Lengths in points.
struct Solid {
    double rim = 2;   // width of the dark outline
    double depth = 4; // how far the light wraps around the edge
    double gloss = 0; // opacity of a shine in the upper left
};

// A picture being painted. (0, 0) is its middle, y grows downwards, lengths are points.
// Light comes from the top left: `body` is the look of everything solid in the game, the rest are details on
// it.
class Canvas {
public:
    Canvas(double width, double height, double pixelsPerPoint);

    void fill(const Shape& shape, const Paint& paint);
    void line(const Shape& shape, const Paint& paint, double width);
    void body(const Shape& shape, Color color, Solid solid = {});

    // A soft dark edge inside the shape, on the side that (dx, dy) points away from.
    void innerShade(const Shape& shape, Color color, double dx, double dy, double softness);
    // The shape with blurred edges: shadows, glows, cheeks.
    void soft(const Shape& shape, Color color, double softness);
    // A round shine within the shape's upper left part.
    void gloss(const Shape& shape, double opacity);

    // Letters in the middle of (0, 0). `outline` is the width of a rim around them.
    void text(const std::string& words, double size, const Paint& paint, Color outlineColor = ink,
              double outline = 0);
    Shape letters(const std::string& words, double size);
    // How far a line moves on by these letters.
    double textWidth(const std::string& words, double size);

    // What `paint` draws, moved, turned, sized and as one layer of the given opacity.
    struct Place {
        double x = 0;
        double y = 0;
        double degrees = 0;
        double scale = 1;
        double scaleY = 0; // 0: as `scale`
        double opacity = 1;
    };
    void placed(const Place& place, const std::function<void()>& paint);
    // What another canvas shows, with its middle in (0, 0).
    void stamp(const Canvas& picture);
    // What `paint` draws, only where the shape is.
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
