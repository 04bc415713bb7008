#pragma once

#include <cairo.h>
#include <vector>

struct Point {
    double x = 0;
    double y = 0;
};

// An outline that can be moved, turned and joined with others, and then painted any number of times. Lengths
// are in points, x goes to the right, and y goes downwards. Ready-made shapes are around (0, 0):
//
//     Shape ear = ellipse(8, 14).turned(20).at(-22, -26);
//     canvas.body(ear + ear.mirrored(), pink);
class Shape {
public:
    Shape& moveTo(double x, double y);
    Shape& lineTo(double x, double y);
    Shape& curveTo(double x1, double y1, double x2, double y2, double x, double y);
    Shape& close();

    [[nodiscard]] Shape at(double x, double y) const;
    // Clockwise.
    [[nodiscard]] Shape turned(double degrees) const;
    [[nodiscard]] Shape sized(double factor) const { return sized(factor, factor); }
    [[nodiscard]] Shape sized(double factorX, double factorY) const;
    // Swaps left and right, at the line x = 0.
    [[nodiscard]] Shape mirrored() const { return sized(-1, 1); }
    // Joins two outlines. The area where they overlap stays filled.
    Shape operator+(const Shape& other) const;

    void trace(cairo_t* cairo) const;

private:
    struct Step {
        cairo_path_data_type_t type;
        Point points[3];
        Point end() const { return points[type == CAIRO_PATH_CURVE_TO ? 2 : 0]; }
    };
    Shape backwards() const;
    Shape changed(const cairo_matrix_t& matrix) const;

    std::vector<Step> steps;
};

Shape circle(double radius);
Shape ellipse(double radiusX, double radiusY);
Shape box(double width, double height, double cornerRadius = 0);
// Straight sides with rounded corners.
Shape polygon(const std::vector<Point>& corners, double cornerRadius = 0);
Shape star(int rays, double outerRadius, double innerRadius, double cornerRadius = 0);
// A closed smooth outline through all points.
Shape blob(const std::vector<Point>& points);
// A symmetrical blob. Only the points of its right half are given, from top to bottom.
Shape twin(const std::vector<Point>& rightHalf);
// An open smooth line through all points, for strokes.
Shape curve(const std::vector<Point>& points);
// A part of a circle, for strokes; 0 degrees is to the right, clockwise.
Shape arc(double radius, double fromDegrees, double toDegrees);
Shape heart(double width);
// A leaf that points upwards. Its stem is at the bottom.
Shape leaf(double width, double height);
// A drop with its tip at the top.
Shape drop(double width, double height);
