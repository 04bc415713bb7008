/*
 * Turns shapes and paints into pixels with Cairo. `fill` and `line` trace a shape as a path and
 * colour it directly; `soft` and `innerShade` first draw it into a mask of its own, blur that, and
 * paint a colour through it. `body` combines both ways. The matrix and the clip of the one context
 * are shared by everything: `placed` and `within` change them while their callback runs and
 * restore them afterwards, so they can be nested.
 */
#include "art/kit/canvas.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

namespace {
constexpr auto FONT_FAMILY = "Noto Sans CJK SC";

// One pass of a box blur over lines of bytes. `step` is the distance from one byte to the next, and `stride`
// from one line to the next.
void blurLines(unsigned char* bytes, int count, int step, int lines, int stride, int radius) {
    // The results go back into the same bytes, so the sums have to read from a copy; otherwise
    // they would include values that are already blurred.
    std::vector<unsigned char> line(count);
    const int window = radius * 2 + 1;
    for (int l = 0; l < lines; ++l, bytes += stride) {
        for (int i = 0; i < count; ++i)
            line[i] = bytes[i * step];
        const auto at = [&](int i) { return line[std::clamp(i, 0, count - 1)]; };
        int sum = 0;
        for (int i = -radius; i <= radius; ++i)
            sum += at(i);
        for (int i = 0; i < count; ++i) {
            // Half a window is added to round to the nearest value. With radius 1, the bytes 0 0
            // 90 0 0 become 0 30 30 30 0.
            bytes[i * step] = static_cast<unsigned char>((sum + window / 2) / window);
            // Moves the window on by one: the next byte enters and the oldest leaves.
            sum += at(i + radius + 1) - at(i - radius);
        }
    }
}

// Three box blurs come close to a Gaussian blur.
void blur(cairo_surface_t* surface, double radius) {
    // Cairo must finish its own drawing before the bytes are touched, and must be told of the
    // change at the end.
    cairo_surface_flush(surface);
    unsigned char* bytes = cairo_image_surface_get_data(surface);
    const int width = cairo_image_surface_get_width(surface);
    const int height = cairo_image_surface_get_height(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    // A radius of 10 pixels gives boxes of radius 6. The three passes then reach 18 pixels, within
    // the margin of 32 that `blurredMask` leaves. At least 1 is used, so even a softness of 0
    // blurs a little.
    const int box = std::max(1, static_cast<int>(std::lround(radius / 1.7)));
    for (int pass = 0; pass < 3; ++pass) {
        // The bytes are taken as one per pixel, as in the masks. The first call goes along the
        // rows, the second down the columns with the two distances exchanged.
        blurLines(bytes, width, 1, height, stride, box);
        blurLines(bytes, height, stride, width, 1, box);
    }
    cairo_surface_mark_dirty(surface);
}

void setSource(cairo_t* cairo, Color color) {
    cairo_set_source_rgba(cairo, color.red, color.green, color.blue, color.alpha);
}
} // namespace

// Weak channels lose more than strong ones, so the colour gets richer and not just grey. With an
// amount of 1, a channel of 1 becomes 0.55 and one of 0.5 about 0.11. Opacity is kept.
Color darker(Color color, double amount) {
    const auto deepen = [&](double channel) {
        return std::pow(channel, 1 + amount * 1.3) * (1 - amount * 0.45);
    };
    return {deepen(color.red), deepen(color.green), deepen(color.blue), color.alpha};
}

// Takes over the pattern. Copies of a paint share it, and the last one destroys it.
Paint::Paint(cairo_pattern_t* newPattern) : pattern(newPattern, cairo_pattern_destroy) {}

Paint::Paint(Color color)
    : Paint(cairo_pattern_create_rgba(color.red, color.green, color.blue, color.alpha)) {}

// Before the first and after the last stop, Cairo continues with the end colours.
Paint Paint::along(Point from, Color start, Point to, Color end) {
    return Paint(cairo_pattern_create_linear(from.x, from.y, to.x, to.y)).via(0, start).via(1, end);
}

Paint Paint::round(Point centre, Color inside, double radius, Color outside) {
    return Paint(cairo_pattern_create_radial(centre.x, centre.y, 0, centre.x, centre.y, radius))
        .via(0, inside)
        .via(1, outside);
}

// The stop is added to the shared pattern, so the paint it is called on changes as well. Meant for
// gradients, as a single colour has no stops.
Paint Paint::via(double position, Color color) const {
    cairo_pattern_add_color_stop_rgba(pattern.get(), position, color.red, color.green, color.blue,
                                      color.alpha);
    return *this;
}

struct Canvas::Mask {
    std::shared_ptr<cairo_surface_t> surface;
    double x; // the upper left corner, in pixels of the picture
    double y;
};

// Sizes in pixels are rounded up, so that a fraction of a point at the edge isn't lost. `target`
// must be declared before `context`, which is created from it.
Canvas::Canvas(double width, double height, double pixelsPerPoint)
    : size{width, height},
      target(cairo_image_surface_create(CAIRO_FORMAT_ARGB32,
                                        static_cast<int>(std::ceil(width * pixelsPerPoint)),
                                        static_cast<int>(std::ceil(height * pixelsPerPoint))),
             cairo_surface_destroy),
      context(cairo_create(target.get()), cairo_destroy) {
    // The scale comes first, so the shift to the middle counts in points.
    cairo_scale(context.get(), pixelsPerPoint, pixelsPerPoint);
    cairo_translate(context.get(), width / 2, height / 2);
    cairo_set_line_cap(context.get(), CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(context.get(), CAIRO_LINE_JOIN_ROUND);
}

void Canvas::fill(const Shape& shape, const Paint& paint) {
    shape.trace(cairo());
    // Cairo fixes the paint to the matrix of this moment, so a gradient moves and turns together
    // with its shape.
    cairo_set_source(cairo(), paint.get());
    cairo_fill(cairo());
}

void Canvas::line(const Shape& shape, const Paint& paint, double width) {
    shape.trace(cairo());
    cairo_set_source(cairo(), paint.get());
    cairo_set_line_width(cairo(), width);
    cairo_stroke(cairo());
}

void Canvas::body(const Shape& shape, Color color, Solid solid) {
    // The fill covers the inner half of the line, so twice the width leaves `rim` points outside.
    if (solid.rim > 0)
        line(shape, darker(color, 0.75), solid.rim * 2);
    shape.trace(cairo());
    double left, top, right, bottom;
    cairo_fill_extents(cairo(), &left, &top, &right, &bottom);
    const double middle = (left + right) / 2;
    // The gradient leans from the upper left to the lower right. A shape of 100 by 40 gives 10
    // points to either side of the middle.
    const double lean = std::min(right - left, bottom - top) * 0.25;
    fill(shape, Paint::along({middle - lean, top}, lighter(color, 0.22), {middle + lean, bottom},
                             darker(color, 0.16)));
    const double depth = solid.depth;
    // The two shades are moved in opposite directions: the dark one lands at the lower right, the
    // light one, half as soft, at the upper left.
    innerShade(shape, darker(clear(color, 0.62), 0.55), -depth * 0.7, -depth, depth);
    innerShade(shape, clear(WHITE, 0.6), depth * 0.3, depth * 0.45, depth * 0.5);
    if (solid.gloss > 0)
        gloss(shape, solid.gloss);
}

// The mask holds everything outside the moved shape. Clipped to the shape in its old place, a
// strip remains: moved down by 4, it lies along the upper edge.
void Canvas::innerShade(const Shape& shape, Color color, double dx, double dy, double softness) {
    const Mask mask = blurredMask(shape, dx, dy, softness, true);
    within(shape, [&] { paintMask(mask, color); });
}

void Canvas::soft(const Shape& shape, Color color, double softness) {
    paintMask(blurredMask(shape, 0, 0, softness, false), color);
}

void Canvas::gloss(const Shape& shape, double opacity) {
    shape.trace(cairo());
    double left, top, right, bottom;
    cairo_fill_extents(cairo(), &left, &top, &right, &bottom);
    const double width = right - left;
    const double height = bottom - top;
    within(shape, [&] {
        const Shape shine = ellipse(width * 0.2, height * 0.1).turned(-24);
        soft(shine.at(left + width * 0.3, top + height * 0.2), clear(WHITE, opacity),
             std::min(width, height) * 0.025);
    });
}

void Canvas::text(const std::string& words, double textSize, const Paint& paint, Color outlineColor,
                  double outline) {
    const Shape outlines = letters(words, textSize);
    // Drawn before the letters, which then hide the inner half of it.
    if (outline > 0)
        line(outlines, outlineColor, outline * 2);
    fill(outlines, paint);
}

// Leaves the font and its size set in the context; `letters` relies on that.
cairo_text_extents_t Canvas::measure(const std::string& words, double textSize) {
    cairo_select_font_face(cairo(), FONT_FAMILY, CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_BOLD);
    cairo_set_font_size(cairo(), textSize);
    cairo_text_extents_t extents;
    cairo_text_extents(cairo(), words.c_str(), &extents);
    return extents;
}

double Canvas::textWidth(const std::string& words, double textSize) {
    return measure(words, textSize).x_advance;
}

Shape Canvas::letters(const std::string& words, double textSize) {
    cairo_save(cairo());
    cairo_new_path(cairo());
    // Measuring also sets the font for the path below. With a width of 40 and a bearing of 2 the
    // pen starts at -22, so the ink spans -20 to 20.
    const cairo_text_extents_t extents = measure(words, textSize);
    // The capitals are centred. Parts below the line don't move the word up.
    cairo_move_to(cairo(), -extents.width / 2 - extents.x_bearing, textSize * 0.37);
    cairo_text_path(cairo(), words.c_str());
    cairo_path_t* path = cairo_copy_path(cairo());
    Shape shape;
    // `length` counts the header and its points, so a curve takes four entries and its points are
    // 1 to 3.
    for (int i = 0; i < path->num_data; i += path->data[i].header.length) {
        const cairo_path_data_t* data = &path->data[i];
        switch (data->header.type) {
        case CAIRO_PATH_MOVE_TO:
            shape.moveTo(data[1].point.x, data[1].point.y);
            break;
        case CAIRO_PATH_LINE_TO:
            shape.lineTo(data[1].point.x, data[1].point.y);
            break;
        case CAIRO_PATH_CURVE_TO:
            shape.curveTo(data[1].point.x, data[1].point.y, data[2].point.x, data[2].point.y, data[3].point.x,
                          data[3].point.y);
            break;
        case CAIRO_PATH_CLOSE_PATH:
            shape.close();
            break;
        }
    }
    cairo_path_destroy(path);
    // Saving and restoring don't include the path, so the letters must be cleared or the next
    // drawing could contain them.
    cairo_new_path(cairo());
    cairo_restore(cairo());
    return shape;
}

void Canvas::placed(const Place& place, const std::function<void()>& paint) {
    if (place.opacity <= 0)
        return;
    cairo_save(cairo());
    // In this order the picture is scaled, then turned, then moved, so x and y count in the units
    // of the surroundings.
    cairo_translate(cairo(), place.x, place.y);
    cairo_rotate(cairo(), place.degrees * std::numbers::pi / 180);
    cairo_scale(cairo(), place.scale, place.scaleY == 0 ? place.scale : place.scaleY);
    // The group is painted as one picture. Two overlapping parts with opacity 0.5 would otherwise
    // add up to 0.75 where they meet.
    if (place.opacity < 1) {
        cairo_push_group(cairo());
        paint();
        cairo_pop_group_to_source(cairo());
        cairo_paint_with_alpha(cairo(), place.opacity);
    } else {
        paint();
    }
    cairo_restore(cairo());
}

void Canvas::stamp(const Canvas& picture) {
    // Points per pixel of the other canvas, for example 0.5 for 100 points on 200 pixels. It keeps
    // its size in points whatever the resolutions are.
    const double points = picture.width() / cairo_image_surface_get_width(picture.surface());
    cairo_save(cairo());
    cairo_translate(cairo(), -picture.width() / 2, -picture.height() / 2);
    cairo_scale(cairo(), points, points);
    cairo_set_source_surface(cairo(), picture.surface(), 0, 0);
    cairo_pattern_set_filter(cairo_get_source(cairo()), CAIRO_FILTER_BEST);
    cairo_paint(cairo());
    cairo_restore(cairo());
}

void Canvas::within(const Shape& shape, const std::function<void()>& paint) {
    cairo_save(cairo());
    shape.trace(cairo());
    // Cairo intersects this with the clip already in force, so a nested call can narrow the area
    // but not widen it.
    cairo_clip(cairo());
    paint();
    cairo_restore(cairo());
}

Canvas::Mask Canvas::blurredMask(const Shape& shape, double dx, double dy, double softness, bool outside) {
    cairo_matrix_t matrix;
    cairo_get_matrix(cairo(), &matrix);
    // The mask only covers the shape and the area that its blur reaches, in pixels.
    const double radius = softness * pixelsPerPoint();
    const double margin = radius * 3 + 2;
    cairo_save(cairo());
    shape.trace(cairo());
    // The path was traced with the old matrix, so its extents now come out in pixels. The shift
    // (dx, dy) isn't counted: `soft` passes 0, and `innerShade` shows nothing outside the unmoved
    // shape.
    cairo_identity_matrix(cairo());
    double left, top, right, bottom;
    cairo_path_extents(cairo(), &left, &top, &right, &bottom);
    cairo_restore(cairo());
    // Whole pixels keep the mask in line with the picture. An empty shape still gets a surface of
    // at least one pixel.
    left = std::floor(left - margin);
    top = std::floor(top - margin);
    const int width = std::max(1, static_cast<int>(std::ceil(right + margin - left)));
    const int height = std::max(1, static_cast<int>(std::ceil(bottom + margin - top)));

    Mask mask = {
        {cairo_image_surface_create(CAIRO_FORMAT_A8, width, height), cairo_surface_destroy}, left, top};
    const std::shared_ptr<cairo_t> drawing(cairo_create(mask.surface.get()), cairo_destroy);
    // Fills the mask completely, after which drawing the shape cuts a hole instead of adding to
    // it.
    if (outside) {
        cairo_paint(drawing.get());
        cairo_set_operator(drawing.get(), CAIRO_OPERATOR_DEST_OUT);
    }
    // Points go through the matrix of the canvas first and are then shifted by the corner of the
    // mask, so they hit the same pixels as in the picture.
    cairo_translate(drawing.get(), -left, -top);
    cairo_transform(drawing.get(), &matrix);
    shape.at(dx, dy).trace(drawing.get());
    cairo_fill(drawing.get());
    blur(mask.surface.get(), radius);
    return mask;
}

void Canvas::paintMask(const Mask& mask, Color color) {
    cairo_save(cairo());
    // The mask is already in pixels. The clip isn't affected by the matrix, so `within` still
    // holds.
    cairo_identity_matrix(cairo());
    setSource(cairo(), color);
    cairo_mask_surface(cairo(), mask.surface.get(), mask.x, mask.y);
    cairo_restore(cairo());
}

double Canvas::pixelsPerPoint() const {
    cairo_matrix_t matrix;
    cairo_get_matrix(cairo(), &matrix);
    // The root of the area factor: turning and mirroring don't change it, and scales of 2 and 0.5
    // give 1.
    return std::sqrt(std::abs(matrix.xx * matrix.yy - matrix.xy * matrix.yx));
}
