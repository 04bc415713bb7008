// Shows how fast the game draws, in a line at the edge of the screen.
#pragma once

#include "engine/graphics/picture.h"

#include <cstdint>

class Canvas;
class Screen;

class Statistics {
public:
    explicit Statistics(const Screen& statisticsScreen) : screen(statisticsScreen) {}

    // Counts a frame, and draws the line on it.
    void draw(Canvas& canvas, int batches);

private:
    void write(double seconds, int batches);

    const Screen& screen;
    uint64_t since = 0; // start of the present line's count, in ticks
    int frames = 0;
    Picture line;
};
