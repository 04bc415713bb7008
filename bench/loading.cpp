// Measures how much processor time all threads together need for pictures, on a phone with 720 x 1280 pixels:
// for all that there are, for those that the game always holds, and for a level.
#include "app/attempt/gameArgs.h"
#include "app/boot/gameMode.h"
#include "app/models/models.h"
#include "app/scenes/game/gameScene.h"
#include "bench/loadPictures.h"
#include "bench/measuredGame.h"
#include "engine/files/files.h"
#include "engine/graphics/sheetFile.h"

#include <cstdio>
#include <ctime>
#include <filesystem>

namespace {

constexpr int TIMES = 5;

// In milliseconds.
template <typename Work>
double timeOf(Work work) {
    const std::clock_t start = std::clock();
    work();
    return static_cast<double>(std::clock() - start) * 1e3 / CLOCKS_PER_SEC;
}

void tell(const char* what, const std::vector<double>& times) {
    std::printf("%-20s %4.0f ms, at least %4.0f ms\n", what, middle(times), *std::ranges::min_element(times));
}

} // namespace

int main() {
    holdMemory();
    std::vector<double> reading, shrinking, common, level;
    for (int i = 0; i < TIMES; ++i) {
        MeasuredGame game;
        models().initFromDisk("");
        gameMode().guideEnabled = false;
        const Files& files = game.machine.files;
        const Files::Path folder = files.assets / "res";
        double read = 0, shrunk = 0;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            const std::string name = entry.path().lexically_relative(folder);
            if (!name.ends_with(".webp"))
                continue;
            SheetFile sheet;
            read += timeOf([&] { sheet = readSheet(files, findSheet(files, name).value()); });
            shrunk += timeOf([&] { fitToScreen(sheet, game.machine.screen.scale()); });
        }
        reading.push_back(read);
        shrinking.push_back(shrunk);
        common.push_back(timeOf(loadCommonPictures));
        level.push_back(timeOf([&] {
            openGameScene(makeLevelArgs(1));
            while (!GameScene::running()->gameFsm->takes("event_clear_element")) {
                game.advance(); // without drawing, which costs much more where a processor has to do it
                std::this_thread::sleep_for(std::chrono::milliseconds(5));
            }
        }));
    }
    tell("reading all sheets", reading);
    tell("shrinking them", shrinking);
    tell("common pictures", common);
    tell("a level", level);
}
