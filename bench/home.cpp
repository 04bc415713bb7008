// Measures the home screen, in the first city and in the last: the processor time to open it when its
// pictures are already loaded, and their size. Then it goes a long way through the game on four kinds of
// phones, and measures the slowest frame of each stretch, and the most pictures that were in memory at once.
// Also checks whether memory grows when a player goes fifty times from home to a level and the map. Ends with
// 1 when a limit is exceeded.
#include "app/attempt/gameArgs.h"
#include "app/boot/gameMode.h"
#include "app/config/levelConfig.h"
#include "app/event/eventBus.h"
#include "app/models/city/journey.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/login/loginScene.h"
#include "app/scenes/main/worldMapScene.h"
#include "app/screens/uiManager.h"
#include "bench/loadPictures.h"
#include "bench/measuredGame.h"
#include "tools/tap.h"
#include "tools/windowStates/windowStates.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <thread>

namespace {

constexpr double LONGEST = 16; // milliseconds
constexpr int OPENINGS = 9;
constexpr double MOST_FOR_LAST_CITY = 20; // megabytes by which the last city may exceed the first
constexpr double LONGEST_ON_THE_WAY = 20; // milliseconds

// Many phones end a game that holds more than about 300 megabytes.
const struct PhoneScreen {
    int width, height;   // pixels
    double mostPictures; // megabytes
} PHONES[] = {{720, 1280, 200}, {720, 1520, 200}, {720, 1600, 200}, {1080, 2400, 300}};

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

// A player in the last city, on one kind of phone.
class Way {
public:
    explicit Way(const PhoneScreen& usedPhone) : phone(usedPhone) {
        std::printf("A phone with %d x %d pixels\n", phone.width, phone.height);
        SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), phone.width, phone.height);
        gameMode().guideEnabled = false;
    }

    // Returns whether all limits were kept.
    bool go() {
        const int lastLevel = reach(12);
        enterCity(12);
        sceneManager().openScene<LoginScene>({.looksForUpdate = false});
        loadCommonPictures();
        tell("start", game.slowestFrame(1));
        for (const int level : {lastLevel, 222, 326})
            playLevel(makeLevelArgs(level));
        playLevel(makeInfiniteArgs());
        goToMap();
        turnThroughCities();
        openWindows();
        return isGood;
    }

private:
    void tell(const char* stretch, double slowest) {
        const double pictures = std::exchange(game.mostPictures, 0);
        const bool isKept = slowest < LONGEST_ON_THE_WAY && pictures < phone.mostPictures;
        isGood = isGood && isKept;
        std::printf("  %-24s slowest frame %6.2f ms, up to %4.0f MB of pictures%s\n", stretch, slowest,
                    pictures, isKept ? "" : "  TOO MUCH");
    }
    double arrive(std::string_view scene) {
        const double slowest =
            game.slowestFrameUntil([&] { return sceneManager().currentModulePath() == scene; });
        return std::max(slowest, game.slowestFrame(2));
    }

    void playLevel(const GameArgsPtr& args) {
        const double start = threadMilliseconds();
        openGameScene(args);
        const double opening = threadMilliseconds() - start;
        const auto isReady = [] { return GameScene::running()->gameFsm->takes("event_clear_element"); };
        const double first = opening + game.frame();
        tell(args->mode == PlayMode::INFINITE ? "opening the voyage" : "opening a level",
             std::max(first, game.slowestFrameUntil(isReady)));
        args->exitArgs = GameScene::running()->makeExitArgs(ExitStatus::ESCAPE);
        GameScene::running()->exitGame(args);
        tell("from there home", arrive(MainScene::modulePath));
    }
    void goToMap() {
        MeasuredGame::goHome();
        game.slowestFrame(2);
        tap({650, 87});
        tell("to the map", arrive(WorldMapScene::modulePath));
        tap({80, 1200});
        tell("from the map home", arrive(MainScene::modulePath));
    }
    void turnThroughCities() {
        double slowest = 0;
        for (int city = 12; city >= 1; --city) {
            eventBus().dispatch(eventType::goto_city, city);
            slowest = std::max(slowest, game.slowestFrame(2.5));
        }
        tell("turning to city 1", slowest);
        eventBus().dispatch(eventType::goto_city, 12); // as "Build" in the diary does
        tell("from there to city 12", game.slowestFrame(2.5));
    }
    // How fast they open is measured by windowBench. Some of them open a level below them first.
    void openWindows() {
        double slowest = 0;
        for (const WindowStatesOf& window : allWindowStates()) {
            window.make().front().open();
            game.pass(1);
            slowest = std::max(slowest, game.frame());
            while (uiManager().hasUIShow()) {
                uiManager().popUi();
                game.pass(0.5);
            }
            if (GameScene::running())
                MeasuredGame::goHome();
        }
        tell("all windows", slowest);
    }

    const PhoneScreen& phone;
    MeasuredGame game;
    bool isGood = true;
};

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
    bool isWayGood = true;
    for (const PhoneScreen& phone : PHONES)
        isWayGood = Way(phone).go() && isWayGood;
    return megabytesKeptAfterRounds() < MOST_KEPT && isFast && isSmall && isWayGood ? 0 : 1;
}
