// What the worst frame costs while a level is loaded, opened and played, and whether memory grows from one
// tour of twenty levels, and of the boards that show a piece each, to the next.
#include "app/game.h"
#include "app/game/levelView.h"
#include "app/game/model/levelControler.h"
#include "app/gameMode.h"
#include "app/models/models.h"
#include "app/models/playerInfo.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/sceneManager.h"
#include "bench/frameCost.h"
#include "engine/engine.h"
#include "engine/files/files.h"
#include "engine/graphics/screen.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <malloc.h>
#include <string_view>
#include <thread>
#include <vector>

namespace {

constexpr double FRAME = 1.0 / 60;
constexpr int LEVELS = 20;
constexpr int TAPS = 6;

double allocatedMegabytes() {
    const struct mallinfo2 use = mallinfo2();
    return static_cast<double>(use.uordblks + use.hblkhd) / 1e6;
}

struct Stop {
    std::string folder;
    int level;
};

std::vector<Stop> findStops() {
    std::vector<Stop> stops;
    const auto add = [&stops](const std::string& folder) {
        std::vector<std::string> files = engine().files.list(folder);
        files.resize(std::min<size_t>(files.size(), LEVELS));
        for (const std::string& file : files)
            if (const int level = std::atoi(file.c_str()))
                stops.push_back({folder, level});
    };
    add("levels");
    add(std::filesystem::absolute("tests/app/game/showBoards"));
    return stops;
}

struct Player {
    double worstFrame = 0;
    bool isDrawing = true;

    void frame() {
        const double start = threadMilliseconds();
        engine().advance(FRAME);
        if (isDrawing)
            engine().screen.draw();
        worstFrame = std::max(worstFrame, threadMilliseconds() - start);
    }

    void tellWorstFrame(std::string_view when) {
        std::printf("  %-8.*s %6.2f ms\n", static_cast<int>(when.size()), when.data(),
                    std::exchange(worstFrame, 0));
    }

    // Until that level is open.
    const GameScene& enter(LevelEntrance& entrance, const Stop& stop) {
        gameMode().levelFolder = stop.folder;
        const SceneBase* const last = sceneManager().getCurrentScene();
        entrance.enterDesign(stop.level);
        while (sceneManager().getCurrentScene() == last) {
            frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(2)); // other threads load
        }
        return static_cast<const GameScene&>(*sceneManager().getCurrentScene());
    }

    void play(const GameScene& scene) {
        for (int tap = 0; tap < TAPS; ++tap) {
            for (int i = 0; i < 60 * 60 && scene.getLevelView()->isClearing(); ++i)
                frame();
            LevelModel& model = scene.getLevel()->getModel();
            const auto& cells = model.grids.all();
            const auto group = std::ranges::find_if(
                cells, [&](const ElementGrid& cell) { return bool(model.testClear(cell.getGrid())); });
            if (group != cells.end())
                scene.getLevel()->clear(group->getGrid());
        }
    }
};

} // namespace

int main() {
    Engine machine({.screen = ScreenKind::HIDDEN, .writableFolder = "build/bench"});
    machine.log.setSink([](std::string_view) {});
    Game quorvella;
    models().initFromDisk("");
    const std::vector<Stop> stops = findStops();

    Player player;
    LevelEntrance entrance;
    player.enter(entrance, stops.front());
    std::puts("Worst frames");
    player.tellWorstFrame("loading");
    for (int i = 0; i < 30; ++i)
        player.frame();
    player.tellWorstFrame("opening");
    player.play(player.enter(entrance, stops.front()));
    player.tellWorstFrame("playing");

    player.isDrawing = false; // a driver that draws in software holds on to much that it was given
    double before = 0;
    for (int tour = 1; tour <= 3; ++tour) {
        for (const Stop& stop : stops)
            player.play(player.enter(entrance, stop));
        const double now = allocatedMegabytes();
        std::printf("Memory after tour %d of %zu levels: %.1f MB (%+.1f)\n", tour, stops.size(), now,
                    now - before);
        before = now;
    }
}
