// Measures the home screen, in the first city and in the last: the processor time to open it when its
// pictures are already loaded, and their size. Then it measures the slowest frame on the way from a level
// home, to the map and back, and while the cities turn, and all pictures in memory. Also checks whether
// memory grows when a player goes fifty times from home to a level and the map. Ends with 1 when a limit is
// exceeded.
#include "app/attempt/gameArgs.h"
#include "app/boot/gameMode.h"
#include "app/config/levelConfig.h"
#include "app/event/eventBus.h"
#include "app/models/city/journey.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/main/worldMapScene.h"
#include "bench/loadPictures.h"
#include "bench/measuredGame.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <thread>

namespace {

constexpr double LONGEST = 16; // milliseconds
constexpr int OPENINGS = 9;
constexpr double MOST_FOR_LAST_CITY = 20; // megabytes by which the last city may exceed the first
constexpr double LONGEST_ON_THE_WAY = 20; // milliseconds
constexpr double MOST_PICTURES = 200;     // megabytes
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
}

struct CityCost {
    double opening;   // milliseconds; the median of several measurements
    double megabytes; // of pictures
};

// Returns the last level that was won.
int reach(int city) {
    models().initFromDisk("");
    const int levels = levelConfig().cities()[static_cast<size_t>(city) - 1].head + 1;
    for (int levelId = levelInfo().getMaxPassedLevelId() + 1; levelId <= levels; ++levelId)
        levelInfo().win(levelId, 2, 1000);
    return levels;
}

CityCost measureCity(int city) {
    MeasuredGame game;
    reach(city);
    MeasuredGame::goHome();
    game.slowestFrame(2); // other threads are loading
    const double megabytes = game.machine.screen.megabytes();
    double openings[OPENINGS];
    for (double& opening : openings)
        opening = game.timeOpening();
    std::ranges::sort(openings);
    std::printf("city %2d: opens in %.2f ms, with %.1f MB of pictures\n", city, openings[OPENINGS / 2],
                megabytes);
    return {openings[OPENINGS / 2], megabytes};
}

bool areWaysSmooth() {
    MeasuredGame game;
    const int level = reach(12);
    enterCity(12);
    gameMode().guideEnabled = false;
    loadCommonPictures();
    bool isSmooth = true;
    const auto tell = [&](const char* way, double slowest) {
        const double pictures = game.machine.screen.megabytes();
        isSmooth = isSmooth && slowest < LONGEST_ON_THE_WAY && pictures < MOST_PICTURES;
        std::printf("%-24s slowest frame %6.2f ms, %4.0f MB of pictures\n", way, slowest, pictures);
    };
    const auto isIn = [](std::string_view scene) { return sceneManager().currentModulePath() == scene; };
    const auto arrive = [&](std::string_view scene) {
        const double slowest = game.slowestFrameUntil([&] { return isIn(scene); });
        return std::max(slowest, game.slowestFrame(2));
    };
    const GameArgsPtr args = makeLevelArgs(level);
    const double start = threadMilliseconds();
    openGameScene(args);
    const double opening = threadMilliseconds() - start;
    const auto isReady = [] { return GameScene::running()->gameFsm->takes("event_clear_element"); };
    tell("opening a level", std::max(opening + game.frame(), game.slowestFrameUntil(isReady)));
    args->exitArgs = GameScene::running()->makeExitArgs(ExitStatus::ESCAPE);
    GameScene::running()->exitGame(args);
    tell("from a level home", arrive(MainScene::modulePath));

    MeasuredGame::goHome();
    game.slowestFrame(2);
    constexpr Vec2 MAP_BUTTON{650, 87};
    game.machine.touches.begin(*game.machine.stage.running(), 1, MAP_BUTTON);
    game.machine.touches.end(1, MAP_BUTTON);
    tell("to the map", arrive(WorldMapScene::modulePath));
    constexpr Vec2 BACK_BUTTON{80, 1200};
    game.machine.touches.begin(*game.machine.stage.running(), 1, BACK_BUTTON);
    game.machine.touches.end(1, BACK_BUTTON);
    tell("from the map home", arrive(MainScene::modulePath));

    double slowest = 0;
    for (int city = 12; city >= 1; --city) {
        eventBus().dispatch(eventType::goto_city, city);
        slowest = std::max(slowest, game.slowestFrame(2.5));
    }
    tell("turning to city 1", slowest);
    eventBus().dispatch(eventType::goto_city, 12); // as "Build" in the diary does
    tell("from there to city 12", game.slowestFrame(2.5));
    return isSmooth;
}

double megabytesKeptAfterRounds() {
    MeasuredGame game(ScreenKind::NONE);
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
    holdMemory();
    const CityCost first = measureCity(1), last = measureCity(12);
    const bool isFast = std::max(first.opening, last.opening) < LONGEST;
    const bool isSmall = last.megabytes - first.megabytes < MOST_FOR_LAST_CITY;
    const bool isSmooth = areWaysSmooth();
    return megabytesKeptAfterRounds() < MOST_KEPT && isFast && isSmall && isSmooth ? 0 : 1;
}
