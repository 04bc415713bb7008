// Measures how much time the stage adds to drawing: a full board with its display, compared with sending the
// same quads directly to the graphics card.
#include "engine/engine.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sdl/device.h"
#include "engine/graphics/sprite.h"

#include <SDL.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

namespace {

constexpr int NODES = 600;
constexpr int FRAMES = 20; // drawn in a row, so that neither side pays for what the other has left
// Points. The picture has 156 pixels at 2 per point, which gives the same 78 at full size.
constexpr double SIDE = 78;

Pixels softSpot(int side) {
    Pixels pixels{side, side, {}};
    for (int i = 0; i < side * side; ++i) {
        const double x = i % side - side / 2.0, y = i / side - side / 2.0;
        // Opaque inside the circle, with an edge that fades over one pixel. For a side of 156 the
        // radius is 78, so a distance of 77.5 gives an opacity of 0.5.
        const double opacity = std::clamp(side / 2.0 - std::hypot(x, y), 0.0, 1.0);
        pixels.bytes.insert(pixels.bytes.end(), {200, 120, 60, static_cast<uint8_t>(opacity * 255)});
    }
    return pixels;
}

Vec2 placeOf(int i) {
    // Nine columns, filled row by row. The whole-number division i / 9 gives the row: node 10 lies
    // in column 1 of row 1, at {126, 65.8}. Rows are much closer together than a full-size quad is
    // high, so the quads overlap.
    return {48 + SIDE * (i % 9), 48 + 17.8 * (i / 9)};
}

// The mean time of one frame by the clock on the wall, not the processor time of the thread.
double secondsFor(const std::function<void()>& frame) {
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < FRAMES; ++i)
        frame();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / FRAMES;
}

// `pixelsPerPoint` makes the quads small. Their pixels then cost little, so that the time of the stage itself
// can be seen.
void fullBoard(benchmark::State& state) {
    Engine machine{{.screen = ScreenKind::HIDDEN}};
    const double shrink = static_cast<double>(state.range(0)) / 100;
    const auto scene = std::make_shared<Scene>();
    machine.stage.replace(scene);
    // At 5 percent this is 40 pixels per point, so the 156 pixels shrink to 3.9 points, the same
    // as `side` below.
    const PicturePtr picture = machine.pictures.fromPixels(softSpot(156), 2 / shrink);
    for (int i = 0; i < NODES; ++i) {
        Sprite* sprite = scene->add(std::make_shared<Sprite>(picture));
        sprite->setPosition(placeOf(i));
        // A third of the sprites move, so the stage has to update places in each frame. Both moves
        // cancel out, so nothing drifts away.
        if (i % 3 == 0)
            sprite->run(repeatForever(sequence(moveBy(0.5, {8, 8}), moveBy(0.5, {-8, -8}))));
    }

    // The plain way draws with a device of its own. Its texture has to be created there, since SDL
    // textures belong to one renderer.
    const auto device = std::make_shared<Device>("", Screen::DESIGN, true);
    Pixels spot = softSpot(156);
    const SdlTexture texture(device, spot);
    std::vector<SDL_Vertex> corners;
    std::vector<int> order;
    const auto side = static_cast<float>(SIDE * shrink);
    for (int i = 0; i < NODES; ++i) {
        // placeOf gives the middle of a quad with y upwards; SDL needs the upper left corner with
        // y downwards.
        const auto x = static_cast<float>(placeOf(i).x) - side / 2,
                   y = static_cast<float>(Screen::DESIGN.height - placeOf(i).y) - side / 2;
        const int first = i * 4;
        for (const auto& [right, down] : {std::pair{0.F, 0.F}, {1.F, 0.F}, {1.F, 1.F}, {0.F, 1.F}})
            corners.push_back({{x + right * side, y + down * side}, {255, 255, 255, 255}, {right, down}});
        // Two triangles from four corners. Node 2 starts at corner 8 and adds 8, 9, 10 and 8, 10,
        // 11.
        order.insert(order.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }

    const auto ourFrame = [&] {
        machine.advance(1.0 / 60);
        machine.screen.draw();
    };
    const auto plainFrame = [&] {
        SDL_SetRenderDrawColor(device->renderer, 0, 0, 0, 255);
        SDL_RenderClear(device->renderer);
        SDL_RenderGeometry(device->renderer, texture.texture, corners.data(),
                           static_cast<int>(corners.size()), order.data(), static_cast<int>(order.size()));
        device->show();
    };
    // One unrecorded round for each side, so that the costs of first use stay out of the results.
    secondsFor(ourFrame);
    secondsFor(plainFrame);

    std::vector<double> ours, plain;
    // Both sides take turns, so that a change in the machine's speed affects them alike.
    for (auto _ : state) {
        ours.push_back(secondsFor(ourFrame));
        plain.push_back(secondsFor(plainFrame));
        state.SetIterationTime(ours.back());
    }
    // Reorders the list it is given, which must not be empty. With an even count it takes the
    // upper of the two middle values.
    const auto middle = [](std::vector<double>& times) {
        std::nth_element(times.begin(), times.begin() + times.size() / 2, times.end());
        return times[times.size() / 2];
    };
    state.counters["plainQuads_ms"] = middle(plain) * 1000;
    state.counters["timesPlain"] = middle(ours) / middle(plain);
}
BENCHMARK(fullBoard)
    ->ArgName("sizePercent")
    ->Arg(100)
    ->Arg(5)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

} // namespace
