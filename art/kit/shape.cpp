#include "art/kit/shape.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {
constexpr double RADIANS = std::numbers::pi / 180;

Point operator+(Point a, Point b) {
    return {a.x + b.x, a.y + b.y};
}
Point operator-(Point a, Point b) {
    return {a.x - b.x, a.y - b.y};
}
Point operator*(Point a, double factor) {
    return {a.x * factor, a.y * factor};
}

// One part of a Catmull-Rom curve, from b to c.
void addSoftStretch(Shape& shape, Point a, Point b, Point c, Point d) {
    const Point first = b + (c - a) * (1.0 / 6);
    const Point second = c - (d - b) * (1.0 / 6);
    shape.curveTo(first.x, first.y, second.x, second.y, c.x, c.y);
}
} // namespace

Shape& Shape::moveTo(double x, double y) {
    steps.push_back({CAIRO_PATH_MOVE_TO, {{x, y}, {}, {}}});
    return *this;
}

Shape& Shape::lineTo(double x, double y) {
    steps.push_back({CAIRO_PATH_LINE_TO, {{x, y}, {}, {}}});
    return *this;
}

Shape& Shape::curveTo(double x1, double y1, double x2, double y2, double x, double y) {
    steps.push_back({CAIRO_PATH_CURVE_TO, {{x1, y1}, {x2, y2}, {x, y}}});
    return *this;
}

Shape& Shape::close() {
    steps.push_back({CAIRO_PATH_CLOSE_PATH, {}});
    return *this;
}

Shape Shape::changed(const cairo_matrix_t& matrix) const {
    Shape result = *this;
    for (Step& step : result.steps)
        for (Point& point : step.points)
            cairo_matrix_transform_point(&matrix, &point.x, &point.y);
    // The direction of a mirrored outline is reversed, so that overlapping shapes don't cancel each other
    // out.
    const bool mirrors = matrix.xx * matrix.yy - matrix.xy * matrix.yx < 0;
    return mirrors ? result.backwards() : result;
}

Shape Shape::backwards() const {
    Shape result;
    for (std::size_t begin = 0; begin < steps.size();) {
        std::size_t end = begin + 1;
        while (end < steps.size() && steps[end].type != CAIRO_PATH_MOVE_TO)
            ++end;
        const bool closed = steps[end - 1].type == CAIRO_PATH_CLOSE_PATH;
        const std::size_t last = closed ? end - 2 : end - 1;
        const Point start = steps[last].end();
        result.moveTo(start.x, start.y);
        for (std::size_t i = last; i > begin; --i) {
            const Point* p = steps[i].points;
            const Point to = steps[i - 1].end();
            if (steps[i].type == CAIRO_PATH_CURVE_TO)
                result.curveTo(p[1].x, p[1].y, p[0].x, p[0].y, to.x, to.y);
            else
                result.lineTo(to.x, to.y);
        }
        if (closed)
            result.close();
        begin = end;
    }
    return result;
}

Shape Shape::at(double x, double y) const {
    cairo_matrix_t matrix;
    cairo_matrix_init_translate(&matrix, x, y);
    return changed(matrix);
}

Shape Shape::turned(double degrees) const {
    cairo_matrix_t matrix;
    cairo_matrix_init_rotate(&matrix, degrees * RADIANS);
    return changed(matrix);
}

Shape Shape::sized(double factorX, double factorY) const {
    cairo_matrix_t matrix;
    cairo_matrix_init_scale(&matrix, factorX, factorY);
    return changed(matrix);
}

Shape Shape::operator+(const Shape& other) const {
    Shape result = *this;
    result.steps.insert(result.steps.end(), other.steps.begin(), other.steps.end());
    return result;
}

void Shape::trace(cairo_t* cairo) const {
    cairo_new_path(cairo);
    for (const Step& step : steps) {
        const Point* p = step.points;
        switch (step.type) {
        case CAIRO_PATH_MOVE_TO:
            cairo_move_to(cairo, p[0].x, p[0].y);
            break;
        case CAIRO_PATH_LINE_TO:
            cairo_line_to(cairo, p[0].x, p[0].y);
            break;
        case CAIRO_PATH_CURVE_TO:
            cairo_curve_to(cairo, p[0].x, p[0].y, p[1].x, p[1].y, p[2].x, p[2].y);
            break;
        case CAIRO_PATH_CLOSE_PATH:
            cairo_close_path(cairo);
            break;
        }
    }
}

Shape circle(double radius) {
    return ellipse(radius, radius);
}

Shape ellipse(double radiusX, double radiusY) {
    constexpr double K = 0.5523; // with this factor, four curves form a circle
    Shape shape;
    shape.moveTo(1, 0).curveTo(1, K, K, 1, 0, 1).curveTo(-K, 1, -1, K, -1, 0);
    shape.curveTo(-1, -K, -K, -1, 0, -1).curveTo(K, -1, 1, -K, 1, 0).close();
    return shape.sized(radiusX, radiusY);
}

Shape box(double width, double height, double cornerRadius) {
    const double x = width / 2;
    const double y = height / 2;
    return polygon({{-x, -y}, {x, -y}, {x, y}, {-x, y}}, cornerRadius);
}

Shape polygon(const std::vector<Point>& corners, double cornerRadius) {
    Shape shape;
    const std::size_t count = corners.size();
    for (std::size_t i = 0; i < count; ++i) {
        const Point corner = corners[i];
        const Point toPrevious = corners[(i + count - 1) % count] - corner;
        const Point toNext = corners[(i + 1) % count] - corner;
        const double lengthPrevious = std::hypot(toPrevious.x, toPrevious.y);
        const double lengthNext = std::hypot(toNext.x, toNext.y);
        const double cut = std::min({cornerRadius, lengthPrevious / 2, lengthNext / 2});
        const Point start = corner + toPrevious * (cut / lengthPrevious);
        const Point end = corner + toNext * (cut / lengthNext);
        if (i == 0)
            shape.moveTo(start.x, start.y);
        else
            shape.lineTo(start.x, start.y);
        if (cut > 0) {
            const Point first = start + (corner - start) * 0.5523;
            const Point second = end + (corner - end) * 0.5523;
            shape.curveTo(first.x, first.y, second.x, second.y, end.x, end.y);
        }
    }
    return shape.close();
}

Shape star(int rays, double outerRadius, double innerRadius, double cornerRadius) {
    std::vector<Point> corners;
    for (int i = 0; i < rays * 2; ++i) {
        const double angle = (i * 180.0 / rays - 90) * RADIANS;
        const double radius = i % 2 == 0 ? outerRadius : innerRadius;
        corners.push_back({radius * std::cos(angle), radius * std::sin(angle)});
    }
    return polygon(corners, cornerRadius);
}

Shape blob(const std::vector<Point>& points) {
    Shape shape;
    const std::size_t count = points.size();
    shape.moveTo(points[0].x, points[0].y);
    for (std::size_t i = 0; i < count; ++i) {
        addSoftStretch(shape, points[(i + count - 1) % count], points[i], points[(i + 1) % count],
                       points[(i + 2) % count]);
    }
    return shape.close();
}

Shape twin(const std::vector<Point>& rightHalf) {
    std::vector<Point> points = rightHalf;
    for (std::size_t i = rightHalf.size(); i-- > 0;)
        if (rightHalf[i].x != 0)
            points.push_back({-rightHalf[i].x, rightHalf[i].y});
    return blob(points);
}

Shape curve(const std::vector<Point>& points) {
    Shape shape;
    shape.moveTo(points[0].x, points[0].y);
    for (std::size_t i = 0; i + 1 < points.size(); ++i) {
        addSoftStretch(shape, points[i == 0 ? 0 : i - 1], points[i], points[i + 1],
                       points[std::min(i + 2, points.size() - 1)]);
    }
    return shape;
}

Shape arc(double radius, double fromDegrees, double toDegrees) {
    const int stretches = std::max(1, static_cast<int>(std::ceil(std::abs(toDegrees - fromDegrees) / 45)));
    const double step = (toDegrees - fromDegrees) / stretches * RADIANS;
    const double pull = 4.0 / 3 * std::tan(step / 4) * radius;
    Shape shape;
    double angle = fromDegrees * RADIANS;
    shape.moveTo(radius * std::cos(angle), radius * std::sin(angle));
    for (int i = 0; i < stretches; ++i, angle += step) {
        const Point start = {radius * std::cos(angle), radius * std::sin(angle)};
        const Point end = {radius * std::cos(angle + step), radius * std::sin(angle + step)};
        shape.curveTo(start.x - pull * std::sin(angle), start.y + pull * std::cos(angle),
                      end.x + pull * std::sin(angle + step), end.y - pull * std::cos(angle + step), end.x,
                      end.y);
    }
    return shape;
}

Shape heart(double width) {
    Shape shape;
    shape.moveTo(0, -0.26)
        .curveTo(0.1, -0.52, 0.5, -0.52, 0.5, -0.14)
        .curveTo(0.5, 0.16, 0.16, 0.34, 0, 0.48);
    shape.curveTo(-0.16, 0.34, -0.5, 0.16, -0.5, -0.14).curveTo(-0.5, -0.52, -0.1, -0.52, 0, -0.26).close();
    return shape.sized(width);
}

Shape leaf(double width, double height) {
    Shape shape;
    shape.moveTo(0, -0.5)
        .curveTo(0.45, -0.3, 0.75, 0.2, 0, 0.5)
        .curveTo(-0.75, 0.2, -0.45, -0.3, 0, -0.5)
        .close();
    return shape.sized(width, height);
}

Shape drop(double width, double height) {
    Shape shape;
    shape.moveTo(0, -0.5).curveTo(0.12, -0.2, 0.5, -0.08, 0.5, 0.16).curveTo(0.5, 0.38, 0.28, 0.5, 0, 0.5);
    shape.curveTo(-0.28, 0.5, -0.5, 0.38, -0.5, 0.16).curveTo(-0.5, -0.08, -0.12, -0.2, 0, -0.5).close();
    return shape.sized(width, height);
}
