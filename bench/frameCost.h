// Measures frames: the processor time of the main thread, which depends little on what else the machine does,
// and memory.
#pragma once

#include <SDL.h>

#include <algorithm>
#include <ctime>
#include <malloc.h>
#include <vector>

inline double threadMilliseconds() {
    timespec used{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
    return static_cast<double>(used.tv_sec) * 1e3 + static_cast<double>(used.tv_nsec) / 1e6;
}

// Must be called after each measured frame. In the game, the graphics card has finished a frame before the
// next one begins. Some drivers become many times slower when they must handle several at once.
inline void waitForCard() {
    uint32_t pixel = 0;
    const SDL_Rect corner{0, 0, 1, 1};
    SDL_RenderReadPixels(SDL_GetRenderer(SDL_GL_GetCurrentWindow()), &corner, SDL_PIXELFORMAT_RGBA32, &pixel,
                         sizeof(pixel));
}

// How long a frame takes when nothing disturbs it, since a busy machine makes many frames slower.
inline double undisturbed(std::vector<double> costs) {
    std::ranges::sort(costs);
    return costs[costs.size() / 10];
}

// Takes memory from the system beforehand, so that no measured frame has to. A driver that draws in software
// keeps its textures there, and on some virtual machines the system needs 40 ms for the memory of a large
// one.
inline void holdMemory() {
    constexpr int ENOUGH = 700'000'000;    // bytes
    mallopt(M_MMAP_THRESHOLD, 2 * ENOUGH); // otherwise large blocks would go back at once
    mallopt(M_TRIM_THRESHOLD, 2 * ENOUGH);
    const std::vector<char> used(ENOUGH, 1);
}

inline double middle(std::vector<double> values) {
    std::ranges::sort(values);
    return values[values.size() / 2];
}

inline double allocatedMegabytes() {
    const struct mallinfo2 use = mallinfo2();
    return static_cast<double>(use.uordblks + use.hblkhd) / 1e6;
}
