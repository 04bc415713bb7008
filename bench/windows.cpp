// Measures how long the player waits for each window, in each of its states: the processor time from the call
// that opens it to its first picture, the first time and later, and the slowest frame after that, when
// answers arrive. Also checks whether a hundred openings leave more memory in use. Ends with 1 when a limit
// is exceeded. A state gets a second try, since any machine is interrupted now and then.
//
//     build/release/windowBench [part of a module path]
//
// The states are those that `tools/show` draws, so a new line in tools/windowStates is measured as well.
#include "app/game.h"
#include "app/models/models.h"
#include "app/scenes/game/gameScene.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "app/ui/buy/shopUI.h"
#include "bench/frameCost.h"
#include "bench/loadPictures.h"
#include "engine/engine.h"
#include "engine/graphics/screen.h"
#include "engine/layout/layouts.h"
#include "tools/windowStates/windowStates.h"

#include <algorithm>
#include <cstdio>

namespace {

constexpr double FRAME = 1.0 / 60;
constexpr double LONGEST = 16; // milliseconds until its first picture
constexpr int SHOW = 2 * 60;   // frames in which a window opens and gets its answers
constexpr int OPENINGS = 100;
constexpr double MOST_KEPT = 200; // kilobytes that may be left after all openings

class EmptyScene final : public SceneBase {
public:
    static constexpr auto modulePath = "bench.scene";
    using Arguments = SceneArguments;

    void onOpened(const Arguments&) {}
};

// When the manager was last asked for a window, since some states first load a level.
double askedAt = 0;

double frame() {
    const double start = threadMilliseconds();
    engine().advance(FRAME);
    engine().screen.draw();
    const double cost = threadMilliseconds() - start;
    waitForCard();
    return cost;
}

double measureOpening(const WindowState& state) {
    sceneManager().openScene<EmptyScene>({true});
    frame();
    engine().layouts.forget();
    state.open();
    const double opened = threadMilliseconds() - askedAt;
    return opened + frame();
}

bool measure(std::string_view window, const WindowState& state) {
    const Game game;
    models().initFromDisk("");
    sceneManager().openScene<EmptyScene>({});
    loadCommonPictures();
    // The first time, this window's own pictures and sounds are read from the disk.
    const double first = measureOpening(state), opening = measureOpening(state);
    double worst = 0;
    for (int i = 0; i < std::max<int>(SHOW, state.rest / FRAME); ++i)
        worst = std::max(worst, frame());
    const bool isFast = std::max(first, opening) < LONGEST && worst < state.longestFrame;
    std::printf("%-36s %-28s first %6.2f ms, again %6.2f ms, then %6.2f ms%s\n", std::string(window).c_str(),
                state.name.c_str(), first, opening, worst, isFast ? "" : "  TOO SLOW");
    return isFast;
}

bool measureMemory(const WindowStatesOf& window) {
    const Game game;
    models().initFromDisk("");
    sceneManager().openScene<EmptyScene>({});
    const WindowState state = window.make().front();
    state.open();
    const auto openAgain = [&] {
        if (GameScene::running()) { // a window above a level gets its arguments from the level
            uiManager().pushUi(window.modulePath);
        } else {
            sceneManager().openScene<EmptyScene>({true});
            state.open();
        }
        for (int i = 0; i < SHOW; ++i)
            engine().advance(FRAME);
        uiManager().popUi();
        for (int i = 0; i < SHOW; ++i)
            engine().advance(FRAME);
        frame(); // some drivers free textures only when they draw
    };
    for (int i = 0; i < OPENINGS / 5; ++i) // first creates whatever is created only once
        openAgain();
    const double before = allocatedMegabytes();
    for (int i = 0; i < OPENINGS; ++i)
        openAgain();
    const double kept = (allocatedMegabytes() - before) * 1000;
    const bool isLevel = kept < MOST_KEPT;
    std::printf("%-36s %d openings keep %d kB%s\n", std::string(window.modulePath).c_str(), OPENINGS,
                static_cast<int>(kept), isLevel ? "" : "  TOO MUCH");
    return isLevel;
}

// The shop stays open while gold leaves fly in, and is told of each one.
bool measureRollingGold() {
    constexpr double MOST = 1.5; // how many times longer than a frame in which nothing happens
    const Game game;
    models().initFromDisk("");
    sceneManager().openScene<EmptyScene>({});
    loadCommonPictures();
    uiManager().pushUi<ShopUI>({.showPage = ShopPage::DIAMOND});
    for (int i = 0; i < SHOW; ++i)
        frame();
    std::vector<double> resting, rolling;
    for (int i = 0; i < SHOW; ++i) { // in turns, so that a busy machine affects both
        resting.push_back(frame());
        eventBus().dispatch(eventType::update_gold_value, 10'000 + i);
        rolling.push_back(frame());
    }
    const double rest = middle(resting), roll = middle(rolling);
    const bool isFast = roll < MOST * rest;
    std::printf("%-36s %-28s %6.2f ms, at rest %6.2f ms%s\n", ShopUI::modulePath, "gold rolls", roll, rest,
                isFast ? "" : "  TOO SLOW");
    return isFast;
}

} // namespace

int main(int argumentCount, char** arguments) {
    const std::string_view wanted = argumentCount > 1 ? arguments[1] : "";
    Engine machine{{.screen = ScreenKind::HIDDEN, .writableFolder = "build/bench"}};
    machine.log.setSink([](std::string_view line) {
        if (line.starts_with("打开窗口app"))
            askedAt = threadMilliseconds();
    });
    bool isGood = true;
    for (const WindowStatesOf& window : allWindowStates()) {
        if (window.modulePath.find(wanted) == wanted.npos)
            continue;
        for (const WindowState& state : window.make())
            isGood = (measure(window.modulePath, state) || measure(window.modulePath, state)) && isGood;
        isGood = measureMemory(window) && isGood;
        if (window.modulePath == ShopUI::modulePath)
            isGood = measureRollingGold() && isGood;
    }
    return isGood ? 0 : 1;
}
