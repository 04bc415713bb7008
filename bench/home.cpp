// Measures the home screen, in the first city and in the last: the processor time to open it when its
// pictures are already loaded, and its memory. Also checks whether memory grows when a player goes fifty
// times from home to a level and the map. Ends with 1 when a limit is exceeded.
#include "app/attempt/gameArgs.h"
#include "app/config/levelConfig.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/main/worldMapScene.h"
#include "bench/measuredGame.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <thread>

namespace {

constexpr double LONGEST = 16; // milliseconds
constexpr int OPENINGS = 9;
constexpr double MOST_FOR_LAST_CITY = 20; // megabytes by which the last city may exceed the first
constexpr int ROUNDS = 50;
constexpr double MOST_KEPT = 2; // megabytes that may be left after all rounds

void goRound(MeasuredGame& game) {
    openGameScene(makeLevelArgs(1));
    for (int i = 0; i < 20; ++i) { // other threads are loading
        game.pass(0.1);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    MeasuredGame::goHome();
    game.pass(0.5);
    sceneManager().openScene<WorldMapScene>({});
    game.pass(0.5);
    game.frame(); // some drivers free textures only when they draw
}

struct CityCost {
    double opening;   // milliseconds; the median of several measurements
    double megabytes; // in all
};

CityCost measureCity(int city) {
    MeasuredGame game;
    models().initFromDisk("");
    const int levels = levelConfig().cities()[static_cast<size_t>(city) - 1].head + 1;
    for (int levelId = levelInfo().getMaxPassedLevelId() + 1; levelId <= levels; ++levelId)
        levelInfo().win(levelId, 2, 1000);
    MeasuredGame::goHome();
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
    MeasuredGame game;
    models().initFromDisk("");
    for (int i = 0; i < ROUNDS / 5; ++i) // first creates whatever is created only once
        goRound(game);
    const double before = allocatedMegabytes();
    for (int i = 0; i < ROUNDS; ++i)
        goRound(game);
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
