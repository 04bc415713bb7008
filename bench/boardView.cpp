// What the heaviest moves cost a frame: the main thread's processor time for a full board that goes all at
// once, for a plain group, and for a chain of 29 firecrackers, each with all that falls after it.
#include "app/game.h"
#include "app/game/define/commands/clearCommands.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/levelView.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"
#include "app/models/models.h"
#include "app/models/playerInfo.h"
#include "bench/frameCost.h"
#include "bench/loadBoard.h"
#include "engine/engine.h"
#include "engine/graphics/screen.h"

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <functional>
#include <string_view>
#include <vector>

namespace {

constexpr double FRAME = 1.0 / 60;

// The drawing shows firecrackers: `-` bursts to the left and right, `i` up and down.
LevelSetup fullBoard(const std::vector<std::string_view>& drawing = {}) {
    auto design = std::make_shared<LevelDesign>();
    design->colors = {ElementColor::RED,    ElementColor::GREEN,  ElementColor::BLUE,
                      ElementColor::YELLOW, ElementColor::PURPLE, ElementColor::PINK};
    design->cells.resize(static_cast<size_t>(design->rows) * design->columns);
    for (size_t row = 0; row < drawing.size(); ++row) {
        for (size_t column = 0; column < drawing[row].size(); ++column)
            if (const char sign = drawing[row][column]; sign != '.')
                design->cells[row * design->columns + column].elements = {
                    {.type = ElementType::FIRECRACKER, .isVertical = sign == 'i'}};
    }
    for (int column = 1; column <= design->columns; ++column)
        design->supply.push_back({{1, column}, {}, {}});
    return {std::move(design)};
}

class Measured {
public:
    Measured() { open(); }

    // A fresh full board.
    void open(const LevelSetup& setup = fullBoard()) {
        if (view)
            view->removeFromParent();
        view = std::make_shared<LevelView>();
        level = std::make_unique<LevelControler>(setup, environment, *view);
        loadBoard(*level->getModel().design);
        scene->add(view);
        pass(30);
    }

    void measure(std::string_view name, const std::function<void()>& move) {
        std::vector<double> games, frames;
        double start = threadMilliseconds();
        move();
        for (int frame = 0; frame < 180; ++frame) {
            environment.runFrame();
            machine.advance(FRAME);
            const double advanced = threadMilliseconds();
            machine.screen.draw();
            const double drawn = threadMilliseconds();
            games.push_back(advanced - start);
            frames.push_back(drawn - start);
            start = drawn;
        }
        std::ranges::sort(games);
        std::ranges::sort(frames);
        std::printf(
            "%-12.*s game: median %5.2f, worst %5.2f ms   with drawing: median %5.2f, worst %5.2f ms\n",
            static_cast<int>(name.size()), name.data(), games[games.size() / 2], games.back(),
            frames[frames.size() / 2], frames.back());
    }

    void clearAll() {
        ClearAll clear;
        for (const ElementGrid& grid : level->getModel().grids.all())
            clear.clearedElements.push_back(grid.getTopElement());
        view->pushViewCommand(makeCommand(std::move(clear)));
    }

    void fireChain() { level->useHammerProp({2, 1}, {}); }

    void clearGroup() {
        LevelModel& model = level->getModel();
        for (const ElementGrid& grid : model.grids.all()) {
            if (model.testClear(grid.getGrid())) {
                level->clear(grid.getGrid());
                return;
            }
        }
    }

private:
    void pass(int frames) {
        for (int i = 0; i < frames; ++i)
            machine.advance(FRAME);
    }

    Engine machine{{.screen = ScreenKind::HIDDEN, .writableFolder = "build/bench"}};
    Game quorvella;
    std::shared_ptr<Scene> scene = [this] {
        models().initFromDisk("");
        auto made = std::make_shared<Scene>();
        machine.stage.replace(made);
        return made;
    }();
    RepeatableEnvironment environment;
    std::shared_ptr<LevelView> view;
    std::unique_ptr<LevelControler> level;
};

} // namespace

int main() {
    Measured board;
    for (const bool isFirst : {true, false}) {
        std::puts(isFirst ? "The first time" : "From then on");
        board.open();
        board.measure(
            "still", [] {});
        board.measure(
            "group", [&] { board.clearGroup(); });
        board.measure("clear all", [&] { board.clearAll(); });
        board.open(fullBoard({".........", "--------i", "........i", "i--------", "i........", "---------"}));
        board.measure("firecrackers", [&] { board.fireChain(); });
    }
}
