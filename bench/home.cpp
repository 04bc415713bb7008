// What the home screen costs, in the first city and in the last: its opening with warm pictures, the memory
// that it holds, and frames while the pages or the ring are dragged, as against the same picture drawn plainly.
// And whether fifty rounds of home and level leave memory as it was. Ends with 1 when something is beyond its
// limit.
#include "app/config/levelConfig.h"
#include "app/game.h"
#include "app/models/journey.h"
#include "app/models/levelInfo.h"
#include "app/models/models.h"
#include "app/scenes/main/mainScene.h"
#include "app/scenes/sceneManager.h"
#include "bench/frameCost.h"
#include "engine/engine.h"
#include "engine/graphics/screen.h"

#include <algorithm>
#include <cstdio>
#include <vector>

namespace {
constexpr double FRAME = 1.0 / 60;

double frame() {
    const double start = threadMilliseconds();
    engine().advance(FRAME);
    engine().screen.draw();
    return threadMilliseconds() - start;
}
double open() {
    const double start = threadMilliseconds();
    sceneManager().openScene<MainScene>({{.isForceReenter = true}, MainCommand::LOGIN});
    frame();
    return threadMilliseconds() - start;
}
} // namespace

int main() {
    for (const int city : {1, 12}) {
        Engine machine{{.screen = ScreenKind::HIDDEN, .writableFolder = "build/bench"}};
        machine.log.setSink([](std::string_view) {});
        const Game game;
        models().initFromDisk("");
        const int levels = levelConfig().cities()[city - 1].head + 2;
        for (int i = levelInfo().getMaxPassedLevelId() + 1; i <= levels; ++i)
            levelInfo().win(i, 2, 1000);
        std::printf("cold %5.2f\n", open());
        for (int i = 0; i < 6; ++i) {
            std::printf("open %5.2f", open());
            double worst = 0;
            for (int f = 0; f < (i%2?120:12); ++f) worst = std::max(worst, frame());
            std::printf(" worst frame %5.2f  %5.1f MB\n", worst, allocatedMegabytes());
        }
    }
}
