// Measures a frame while the player drags something large. It is compared with sending the same triangles
// directly to the graphics card.
#include "app/game.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "app/scenes/main/mainScene.h"
#include "app/scenes/main/worldMapScene.h"
#include "app/screens/sceneManager.h"
#include "bench/frameCost.h"
#include "engine/engine.h"
#include "engine/graphics/canvas.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sdl/device.h"
#include "tools/windowStates/windowStates.h"

#include <SDL.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <functional>
#include <map>
#include <vector>

namespace {

constexpr int FRAMES = 20; // measured in a row, so that neither side pays for what the other has left

// Records the triangles that the stage draws. Those with the same texture are sent together, so that the
// direct way has as few batches as possible.
class Recording final : public Canvas {
public:
    explicit Recording(SDL_Renderer* target) : renderer(target) {
        int width = 0, height = 0;
        SDL_GetRendererOutputSize(renderer, &width, &height);
        // Pixels per design point, worked out for each axis by itself, so an output with another
        // shape than the design stretches what is drawn.
        scale = {width / Screen::DESIGN.width, height / Screen::DESIGN.height};
    }

    void setState(const DrawState& newState) override { state = newState; }
    Transform pixelTransform() const override {
        // The stage counts y upwards and SDL downwards, so y is negated and then shifted by the
        // height of the output: a point at y = 0 lands on the bottom edge, one at DESIGN.height on
        // the top edge. The world transform of the node being drawn is applied before that.
        return Transform{scale.x, 0, 0, -scale.y, 0, scale.y * Screen::DESIGN.height} * state.world;
    }
    Vec2 pixelsPerPoint() const override { return scale; }
    void picture(const Picture& picture, const Rect& target, Blend) override {
        // Only the covered part of a picture becomes a quad, placed as it lies within the whole.
        // If a picture 100 wide fills a target 200 wide and its covered part starts at 10 and is
        // 50 wide, the quad starts 20 after the target's left edge and is 100 wide.
        const Vec2 stretch{target.width / picture.size.width, target.height / picture.size.height};
        const Rect& part = picture.covered;
        const double left = target.x + part.x * stretch.x, bottom = target.y + part.y * stretch.y;
        quad(picture.texture.get(), {left, bottom, part.width * stretch.x, part.height * stretch.y},
             picture.area, state.tint, state.opacity);
    }
    void rectangle(const Rect& target, Color color, double opacity, Blend) override {
        quad(nullptr, target, {}, state.tint * color, state.opacity * opacity);
    }
    void triangles(const Texture* texture, const std::vector<Vertex>& corners, Blend) override {
        for (const Vertex& corner : corners)
            add(texture, corner.position, corner.texture, state.tint * corner.color,
                state.opacity * corner.opacity);
    }
    // Masks are not reproduced: whatever is drawn between these two calls goes into the batches
    // like anything else.
    void beginMasked() override {}
    void endMasked(const Picture&, const Rect&, bool) override {}
    std::shared_ptr<Texture> endKept() override { return nullptr; }

    void draw() const {
        SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
        SDL_RenderClear(renderer);
        // Without an index list, every three corners form one triangle. The batches come in the
        // order of their texture pointers and not in that of the stage, so overlapping pictures
        // may cover each other differently. That doesn't matter here, since only the cost is
        // compared.
        for (const auto& [texture, corners] : batches)
            SDL_RenderGeometry(renderer, texture, corners.data(), static_cast<int>(corners.size()), nullptr,
                               0);
        SDL_RenderPresent(renderer);
    }

private:
    void quad(const Texture* texture, const Rect& at, const Rect& area, Color color, double opacity) {
        // Two triangles that share the diagonal from the lower left to the upper right. Corners
        // count y upwards but texture areas count it downwards, hence 1 - corner.y in the texture
        // position: the lower left corner takes the lower edge of the area.
        constexpr Vec2 corners[] = {{0, 0}, {1, 0}, {1, 1}, {0, 0}, {1, 1}, {0, 1}};
        for (const Vec2 corner : corners)
            add(texture, {at.x + corner.x * at.width, at.y + corner.y * at.height},
                {area.x + corner.x * area.width, area.y + (1 - corner.y) * area.height}, color, opacity);
    }
    void add(const Texture* texture, Vec2 place, Vec2 inTexture, Color color, double opacity) {
        const auto* drawn = dynamic_cast<const SdlTexture*>(texture);
        // The position is fixed at once, because the next setState replaces the world transform
        // that it depends on.
        const Vec2 pixel = pixelTransform().apply(place);
        // Opacity must lie between 0 and 1 to fit into a byte. The fraction is cut off, so 0.5
        // becomes 127.
        batches[drawn ? drawn->texture : nullptr].push_back(
            {{static_cast<float>(pixel.x), static_cast<float>(pixel.y)},
             {color.red, color.green, color.blue, static_cast<uint8_t>(opacity * 255)},
             {static_cast<float>(inTexture.x), static_cast<float>(inTexture.y)}});
    }

    SDL_Renderer* const renderer;
    Vec2 scale;
    DrawState state;
    // Plain rectangles have no texture and are gathered under the null key.
    std::map<SDL_Texture*, std::vector<SDL_Vertex>> batches;
};

// The milliseconds of a frame that wasn't disturbed.
double timeFrames(const std::function<void()>& frame) {
    std::vector<double> costs;
    for (int i = 0; i < FRAMES; ++i) {
        const double start = threadMilliseconds();
        frame();
        costs.push_back(threadMilliseconds() - start);
        waitForCard();
    }
    // Of 20 sorted costs this takes the one at index 2, the third fastest.
    return undisturbed(costs);
}

struct Way {
    Vec2 start, direction; // the finger moves back and forth from here
};

// Opens a scene in a hidden window, holds a finger on it and compares two costs in each iteration:
// frames of the game during the drag, then the triangles of the stage as that drag left it. The
// engine must exist before the game, and the models must be filled before the scene opens.
void drag(benchmark::State& state, const std::function<void()>& openScene, Way finger) {
    Engine machine{{.screen = ScreenKind::HIDDEN, .writableFolder = "build/bench"}};
    machine.log.setSink([](std::string_view) {});
    Game quorvella;
    models().initFromDisk("");
    openScene();
    // Two seconds of game time, so that the scene has opened before the finger touches it.
    for (int frame = 0; frame < 120; ++frame)
        machine.advance(1.0 / 60);
    // The touch is never ended, so each later move with the same id 1 continues one long drag.
    machine.touches.begin(*machine.stage.running(), 1, finger.start);
    double way = 0;
    const auto ourFrame = [&] {
        way += 7;
        // A distance that swings between 0 and 400 points in steps of 7: a way of 7 gives 393, 399
        // gives 1, 406 gives 6 and 798 gives 398.
        const double distance = std::abs(std::fmod(way, 800) - 400);
        machine.touches.move(1, finger.start + finger.direction * distance);
        machine.advance(1.0 / 60);
        machine.screen.draw();
    };
    // The result is dropped, so that work done only in the first frames of the drag isn't counted.
    timeFrames(ourFrame);
    std::vector<double> plain, ratios;
    for (auto _ : state) {
        const double ours = timeFrames(ourFrame);
        // The library expects seconds, while timeFrames returns the milliseconds of a single
        // frame.
        state.SetIterationTime(ours / 1000);
        // Recorded anew in each iteration, since the drag has moved the scene on. It draws with
        // the renderer of the current window, the same one that waitForCard reads from.
        Recording quads(SDL_GetRenderer(SDL_GL_GetCurrentWindow()));
        machine.stage.draw(quads);
        plain.push_back(timeFrames([&] { quads.draw(); }));
        ratios.push_back(ours / plain.back());
    }
    state.counters["batches"] = machine.screen.batches();
    state.counters["plainQuads_ms"] = middle(plain);
    // The median of the ratios, not the ratio of the medians: both halves of a ratio were measured
    // right after each other, so a slow phase of the machine affects both.
    state.counters["timesPlain"] = middle(ratios);
}

void measureTurns(benchmark::internal::Benchmark* bench) {
    // Manual time is needed because drag reports its own times and also does unmeasured work in
    // the loop. The fixed count gives 40 pairs for the medians.
    bench->UseManualTime()->Iterations(40)->Unit(benchmark::kMillisecond);
}

void worldMap(benchmark::State& state) {
    drag(state, [] { sceneManager().openScene<WorldMapScene>({}); }, {{300, 60}, {1, 0}});
}
BENCHMARK(worldMap)->Apply(measureTurns);

void openFourthCity() {
    // The levels are won before the scene opens, so that it is built with this progress.
    for (int levelId = 1; levelId <= 100; ++levelId)
        levelInfo().win(levelId, 2, 1000);
    sceneManager().openScene<MainScene>({.specifiedMapId = 3});
}
void cityPages(benchmark::State& state) {
    drag(state, openFourthCity, {{300, 700}, {1, 0}});
}
BENCHMARK(cityPages)->Apply(measureTurns);
// The same scene and direction as in cityPages. Only the height at which the finger starts decides
// what is dragged.
void levelButtons(benchmark::State& state) {
    drag(state, openFourthCity, {{300, 200}, {1, 0}});
}
BENCHMARK(levelButtons)->Apply(measureTurns);

// The longest lists, in the first state of their windows.
void list(benchmark::State& state, std::string_view window) {
    const auto open = [window] {
        openFourthCity();
        // The window must be the module path of an entry in allWindowStates, because the result of
        // the search is used directly.
        std::ranges::find(allWindowStates(), window, &WindowStatesOf::modulePath)->make().front().open();
    };
    drag(state, open, {{360, 450}, {0, 1}});
}
BENCHMARK_CAPTURE(list, friends, "app.ui.friend.friendUI")->Apply(measureTurns);
BENCHMARK_CAPTURE(list, whomToAsk, "app.ui.strength.askForStrengthUI")->Apply(measureTurns);
BENCHMARK_CAPTURE(list, mail, "app.ui.mail.mailUI")->Apply(measureTurns);
BENCHMARK_CAPTURE(list, tasks, "app.ui.task.taskUI")->Apply(measureTurns);

} // namespace
