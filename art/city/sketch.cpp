/*
 * Turns a finished picture into a pencil drawing by working on the pixels directly. A first pass
 * stores brightness and coverage for each pixel, and a second compares neighbours to find lines,
 * adds strokes and writes the result. Both surfaces must be cairo images with 32 bits per pixel
 * and alpha in the highest byte.
 */
#include "art/city/sketch.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <vector>

void paintSketch(Canvas& canvas, const Canvas& picture) {
    cairo_surface_t* from = picture.surface();
    cairo_surface_t* to = canvas.surface();
    // Cairo may still hold back drawing, so it has to finish before the pixels are touched
    // directly.
    cairo_surface_flush(from);
    cairo_surface_flush(to);
    const int width = std::min(cairo_image_surface_get_width(from), cairo_image_surface_get_width(to));
    const int height = std::min(cairo_image_surface_get_height(from), cairo_image_surface_get_height(to));
    const auto row = [](cairo_surface_t* surface, int y) {
        return reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(surface) +
                                                static_cast<std::ptrdiff_t>(y) *
                                                    cairo_image_surface_get_stride(surface));
    };
    // How bright each pixel would be on white paper, and how much of it is covered.
    std::vector<double> light(static_cast<std::size_t>(width) * height), cover(light.size());
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const std::uint32_t pixel = row(from, y)[x];
            const double alpha = (pixel >> 24) / 255.0;
            const double own =
                ((pixel >> 16 & 255) * 0.3 + (pixel >> 8 & 255) * 0.59 + (pixel & 255) * 0.11) / 255.0;
            // The colours are already multiplied by alpha, so adding the uncovered share of white
            // is enough. Black at half coverage gives 0.5, and an empty pixel 1.
            light[static_cast<std::size_t>(y) * width + x] = own + 1 - alpha;
            cover[static_cast<std::size_t>(y) * width + x] = alpha;
        }
    // Clamping repeats the pixels at the border, so neighbours outside the picture cause no lines.
    const auto at = [&](const std::vector<double>& values, int x, int y) {
        return values[static_cast<std::size_t>(std::clamp(y, 0, height - 1)) * width +
                      std::clamp(x, 0, width - 1)];
    };
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const auto change = [&](const std::vector<double>& values) {
                return std::hypot(at(values, x + 1, y) - at(values, x - 1, y),
                                  at(values, x, y + 1) - at(values, x, y - 1));
            };
            const double covered = at(cover, x, y);
            const double dark = 1 - at(light, x, y);
            // Two of every five diagonals carry strokes. A darkness of 0.5 gives 0.255, and below
            // 0.16 there are none.
            const double stroke = (x + y) % 5 < 2 ? std::clamp(dark * 0.75 - 0.12, 0.0, 0.4) : 0;
            // Coverage counts too, as a white shape on an empty ground has no change in brightness
            // and would lose its outline.
            const double pencil = std::clamp(change(light) * 1.4 + change(cover) + stroke, 0.0, 0.95);
            // Paper where the picture is, graphite on it
            const double paper = covered * 0.8;
            const double alpha = pencil + paper * (1 - pencil);
            // The result is multiplied by alpha again, as cairo expects. Bare paper at full
            // coverage gets an alpha of 204 and a red of 204. The old pixel is replaced, not
            // blended.
            const auto channel = [&](double graphite, double sheet) {
                return static_cast<std::uint32_t>(
                    std::lround((graphite * pencil + sheet * paper * (1 - pencil)) * 255));
            };
            row(to, y)[x] = static_cast<std::uint32_t>(std::lround(alpha * 255)) << 24 |
                            channel(0.36, 1) << 16 | channel(0.34, 0.985) << 8 | channel(0.42, 0.94);
        }
    // Tells cairo that the pixels changed without its help.
    cairo_surface_mark_dirty(to);
}
