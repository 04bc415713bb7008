// What the home screen costs, in the first city and in the last: the processor time until it stands there
// when its pictures are warm, and the memory that it holds. And whether fifty rounds of home, level and map
// leave memory as it was. Ends with 1 when something is beyond its limit.
#include "app/config/levelConfig.h"
#include "app/game.h"
#include "app/models/levelInfo.h"
#include "app/models/models.h"
#include "app/scenes/game/levelEntrance.h"
#include "app/scenes/main/mainScene.h"
#include "app/scenes/main/worldMapScene.h"
#include "app/scenes/sceneManager.h"
#include "bench/frameCost.h"
#include "engine/engine.h"
#include "engine/graphics/screen.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <thread>

namespace {

constexpr double FRAME = 1.0 / 60;
constexpr double LONGEST = 16; // milliseconds
constexpr int OPENINGS = 9;
constexpr double MOST_FOR_LAST_CITY = 20; // megabytes more than the first one needs
constexpr int ROUNDS = 50;
constexpr double MOST_KEPT = 2; // megabytes after all of them

struct Measured {
    Measured() {
        machine.log.setSink([](std::string_view) {});
    }

    void pass(double seconds) {
        for (double time = 0; time < seconds; time += FRAME)
            machine.advance(FRAME);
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
        machine.advance(FRAME);
        machine.screen.draw();
        return threadMilliseconds() - start;
    }
    void goRound() {
        openGameScene(makeLevelArgs(1));
        for (int i = 0; i < 20; ++i) { // other threads load
            pass(0.1);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        goHome();
        pass(0.5);
        sceneManager().openScene<WorldMapScene>({});
        pass(0.5);
    }

    Engine machine{{.screen = ScreenKind::HIDDEN, .writableFolder = "build/bench"}};
    Game quorvella;
};

struct CityCost {
    double opening;   // milliseconds, the middle one of several
    double megabytes; // in all
};

CityCost measureCity(int city) {
    Measured game;
    models().initFromDisk("");
    const int levels = levelConfig().cities()[static_cast<size_t>(city) - 1].head + 1;
    for (int levelId = levelInfo().getMaxPassedLevelId() + 1; levelId <= levels; ++levelId)
        levelInfo().win(levelId, 2, 1000);
    Measured::goHome();
    game.pass(2);
    const double megabytes = allocatedMegabytes();
    double openings[OPENINGS];
    for (double& opening : openings)
        opening = game.timeOpening();
    std::ranges::sort(openings);
    std::printf("city %2d: opens in %.2f ms, with %.1f MB in use\n", city, openings[OPENINGS / 2], megabytes);
    return {openings[OPENINGS / 2], megabytes};
}

double megabytesKeptAfterRounds() {
    Measured game;
    models().initFromDisk("");
    for (int i = 0; i < ROUNDS / 5; ++i) // what is made once is there
        game.goRound();
    const double before = allocatedMegabytes();
    for (int i = 0; i < ROUNDS; ++i)
        game.goRound();
    const double kept = allocatedMegabytes() - before;
    std::printf("%d rounds of level, home and map keep %.2f MB\n", ROUNDS, kept);
    return kept;
}

} // namespace

int main() {
    const CityCost first = measureCity(1), last = measureCity(12);
    const bool isFast = std::max(first.opening, last.opening) < LONGEST;
    const bool isSmall = last.megabytes - first.megabytes < MOST_FOR_LAST_CITY;
    return megabytesKeptAfterRounds() < MOST_KEPT && isFast && isSmall ? 0 : 1;
}
