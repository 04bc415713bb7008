// A game with a hidden window, for benchmarks that play it.
#pragma once

#include "app/game.h"
#include "app/scenes/main/mainScene.h"
#include "app/screens/sceneManager.h"
#include "bench/frameCost.h"
#include "engine/engine.h"
#include "engine/graphics/screen.h"

#include <algorithm>
#include <chrono>
#include <thread>

// Moves on by a frame when it is told to, and within a frame as time really does. So the loader sees what its
// work costs, and leaves the rest to the next frame.
class FrameClock final : public Clock {
public:
    double now() const override { return frames.now(); }
    double steady() const override { return frames.steady() + std::min(real.steady() - begin, LONGEST); }
    double processor() const override { return frames.processor(); }
    void advance(double seconds) {
        frames.advance(seconds);
        begin = real.steady();
    }

private:
    static constexpr double LONGEST = 1.0 / 60; // a later time would go back with the next frame
    ManualClock frames;
    SystemClock real;
    double begin = real.steady();
};

struct MeasuredGame {
    static constexpr double FRAME = 1.0 / 60;

    // Memory is measured best without a screen: some drivers keep deleted textures for a while.
    explicit MeasuredGame(ScreenKind screen = ScreenKind::HIDDEN)
        : clock(new FrameClock),
          machine(
              {.clock = std::unique_ptr<Clock>(clock), .screen = screen, .writableFolder = "build/bench"}) {
        machine.log.setSink([](std::string_view) {});
    }

    void pass(double seconds) {
        for (double time = 0; time < seconds; time += FRAME)
            advance();
    }
    void advance() {
        clock->advance(FRAME);
        machine.advance(FRAME);
        mostPictures = std::max(mostPictures, machine.screen.megabytes());
    }
    // Runs and draws one frame, and returns its milliseconds.
    double frame() {
        const double start = threadMilliseconds();
        advance();
        machine.screen.draw();
        const double cost = threadMilliseconds() - start;
        waitForCard();
        return cost;
    }
    // Runs frames with real time between them, in which other threads load, until `isDone`. Returns the
    // slowest.
    template <typename Condition>
    double slowestFrameUntil(Condition isDone) {
        double slowest = 0;
        while (!isDone()) {
            const auto next = std::chrono::steady_clock::now() + std::chrono::duration<double>(FRAME);
            slowest = std::max(slowest, frame());
            std::this_thread::sleep_until(next);
        }
        return slowest;
    }
    double slowestFrame(double seconds) {
        const double end = machine.clock->steady() + seconds;
        return slowestFrameUntil([&] { return machine.clock->steady() >= end; });
    }
    static void goHome() {
        MainArguments arguments;
        arguments.isForceReenter = true;
        arguments.cmd = MainCommand::WORLD_MAP;
        sceneManager().openScene<MainScene>(arguments);
    }
    double timeOpening() {
        const double start = threadMilliseconds();
        goHome();
        return threadMilliseconds() - start + frame();
    }

    FrameClock* const clock; // belongs to `machine`
    Engine machine;
    Game quorvella;
    double mostPictures = 0; // megabytes, since somebody last set it to 0
};
