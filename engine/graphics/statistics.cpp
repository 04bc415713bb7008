#include "engine/graphics/statistics.h"

#include "engine/graphics/canvas.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/tinyText.h"

#include <SDL_timer.h>

#include <cstdio>

namespace {

constexpr double REST = 0.5; // seconds for which a line is shown, so that it can be read
constexpr int LETTERS = 28, SCALE = 4, MARGIN = 4;

} // namespace

void Statistics::draw(Canvas& canvas, int batches) {
    const uint64_t now = SDL_GetPerformanceCounter();
    const double seconds =
        static_cast<double>(now - since) / static_cast<double>(SDL_GetPerformanceFrequency());
    ++frames;
    if (seconds >= REST) {
        if (since)
            write(seconds, batches);
        since = now;
        frames = 0;
    }
    canvas.setState({});
    canvas.picture(line, {0, 0, line.size.width, line.size.height});
}

void Statistics::write(double seconds, int batches) {
    char text[LETTERS + 1];
    std::snprintf(text, sizeof text, "%.1f FPS  %.1f MS  %d CALLS", frames / seconds, seconds * 1000 / frames,
                  batches);
    const int width = LETTERS * TINY_LETTER_WIDTH * SCALE + 2 * MARGIN;
    const int height = (TINY_LINE_HEIGHT - 1) * SCALE + 2 * MARGIN;
    Pixels pixels{width, height, std::vector<uint8_t>(size_t{4} * width * height)};
    for (size_t i = 3; i < pixels.bytes.size(); i += 4)
        pixels.bytes[i] = 160;
    drawTinyText(pixels, text, MARGIN, MARGIN, SCALE, WHITE);
    line.texture = screen.makeTexture(std::move(pixels));
    line.area = {0, 0, 1, 1};
    line.size = {width / 1.5, height / 1.5};
    line.covered = {0, 0, line.size.width, line.size.height};
}
