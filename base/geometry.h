// Points, sizes, rectangles and the transforms between a node's space and its parent's. Lengths are points of
// the 720 by 1280 design; y grows upwards.
#pragma once

#include <algorithm>
#include <cmath>

struct Vec2 {
    double x = 0;
    double y = 0;

    bool operator==(const Vec2&) const = default;
    Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
    Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
    Vec2 operator*(double factor) const { return {x * factor, y * factor}; }
    Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    double length() const { return std::hypot(x, y); }
};

struct Size {
    double width = 0;
    double height = 0;

    bool operator==(const Size&) const = default;
};

struct Rect {
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;

    bool operator==(const Rect&) const = default;
    double right() const { return x + width; }
    double top() const { return y + height; }
    bool contains(Vec2 point) const {
        return point.x >= x && point.x <= right() && point.y >= y && point.y <= top();
    }
    Rect intersection(const Rect& other) const {
        const double left = std::max(x, other.x), bottom = std::max(y, other.y);
        return {left, bottom, std::max(0.0, std::min(right(), other.right()) - left),
                std::max(0.0, std::min(top(), other.top()) - bottom)};
    }
    bool isEmpty() const { return width <= 0 || height <= 0; }
};

// An affine map: x' = a x + c y + tx, y' = b x + d y + ty.
struct Transform {
    double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    bool operator==(const Transform&) const = default;
    Vec2 apply(Vec2 point) const { return {a * point.x + c * point.y + tx, b * point.x + d * point.y + ty}; }
    // Combines two maps: first `inner`, then this one.
    Transform operator*(const Transform& inner) const {
        const Vec2 origin = apply({inner.tx, inner.ty});
        return {a * inner.a + c * inner.b,
                b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,
                b * inner.c + d * inner.d,
                origin.x,
                origin.y};
    }
    // The inverse map. If everything was mapped onto one line or point (a node scaled to 0), there is none;
    // then all points are mapped to (0, 0).
    Transform inverse() const {
        const double determinant = a * d - b * c;
        if (determinant == 0)
            return {0, 0, 0, 0, 0, 0};
        const double f = 1 / determinant;
        return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
    }
    // The smallest upright rectangle around the mapped one.
    Rect bounds(const Rect& rect) const {
        const Vec2 corners[] = {apply({rect.x, rect.y}), apply({rect.right(), rect.y}),
                                apply({rect.x, rect.top()}), apply({rect.right(), rect.top()})};
        Vec2 low = corners[0], high = corners[0];
        for (const Vec2 corner : corners) {
            low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
            high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
        }
        return {low.x, low.y, high.x - low.x, high.y - low.y};
    }
};
