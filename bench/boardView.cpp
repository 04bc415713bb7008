// Measures the heaviest moves: the processor time that the main thread needs for a frame. There is a full
// board that is cleared at once, a plain group, and a chain of 29 firecrackers, each with everything that
// falls afterwards; and the turn of a long belt, and a long stream. Also checks whether looking for completed
// tasks slows down a move that makes eight bombs: ends with 1 when it costs more than a tenth.
#include "app/event/eventBus.h"
#include "app/game.h"
#include "app/game/define/commands/clearCommands.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/define/commands/waterCommands.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/levelView.h"
#include "app/game/model/items.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"
#include "app/models/account/playerInfo.h"
#include "app/models/days/taskInfoHelper.h"
#include "app/models/models.h"
#include "bench/frameCost.h"
#include "bench/loadBoard.h"
#include "engine/engine.h"
#include "engine/graphics/screen.h"
#include "tools/windowStates/windowStates.h"

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <functional>
#include <string_view>
#include <vector>

namespace {

constexpr double FRAME = 1.0 / 60;

// The belt goes back and forth over the middle of the board.
BeltDesign longBelt() {
    BeltDesign belt{{}, Direction::RIGHT, Direction::RIGHT};
    // Even rows run from column 2 to 8 and odd rows back, so that each cell touches the one
    // before: row 2 ends at column 8, and row 3 begins at 10 - 2 = 8. The 49 cells end at (8, 8).
    for (int row = 2; row <= 8; ++row)
        for (int step = 2; step <= 8; ++step)
            belt.cells.push_back({row, row % 2 ? 10 - step : step});
    return belt;
}

// The drawing shows firecrackers: `-` bursts to the left and right, `i` up and down.
std::shared_ptr<LevelDesign> fullBoard(const std::vector<std::string_view>& drawing = {}) {
    auto design = std::make_shared<LevelDesign>();
    design->colors = {ElementColor::RED,    ElementColor::GREEN,  ElementColor::BLUE,
                      ElementColor::YELLOW, ElementColor::PURPLE, ElementColor::PINK};
    design->cells.resize(static_cast<size_t>(design->rows) * design->columns);
    // Cells are stored row by row and counted from 0, so the drawing must not be larger than the
    // board. It may be smaller: the rows it leaves out get no element here.
    for (size_t row = 0; row < drawing.size(); ++row) {
        for (size_t column = 0; column < drawing[row].size(); ++column)
            if (const char sign = drawing[row][column]; sign != '.')
                design->cells[row * design->columns + column].elements = {
                    {.type = ElementType::FIRECRACKER, .isVertical = sign == 'i'}};
    }
    // Unlike the cells above, positions count from 1.
    for (int column = 1; column <= design->columns; ++column)
        design->supply.push_back({{1, column}, {}, {}});
    return design;
}

std::shared_ptr<LevelDesign> beltAndStream() {
    auto design = fullBoard();
    design->belts = {longBelt()};
    design->stream = StreamDesign{{{1, 1}}, {9, 9}};
    return design;
}

class Measured {
public:
    void open(std::shared_ptr<const LevelDesign> design) {
        // The old view must leave the scene first, or it would still be advanced and drawn along
        // with the new one.
        if (view)
            view->removeFromParent();
        view = std::make_shared<LevelView>();
        level = std::make_unique<LevelControler>(LevelSetup{std::move(design)}, environment, *view);
        loadBoard(*level->getModel().design);
        scene->add(view);
        pass(30);
    }

    void measure(std::string_view name, const std::function<void()>& move) {
        std::vector<double> games, frames;
        // The clock starts before the move, so the first of the 180 frames (three seconds of play)
        // also bears the cost of the move itself.
        double start = threadMilliseconds();
        move();
        for (int frame = 0; frame < 180; ++frame) {
            environment.runFrame();
            machine.advance(FRAME);
            const double advanced = threadMilliseconds();
            machine.screen.draw();
            const double drawn = threadMilliseconds();
            games.push_back(advanced - start);
            // Counted from the same start as the game's time, so this figure contains it.
            frames.push_back(drawn - start);
            waitForCard();
            // The clock is read again only after the wait, so waiting counts for neither frame.
            start = threadMilliseconds();
        }
        // Each list is sorted by itself, so the two worst times may belong to different frames.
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
        // The command goes straight to the view, past the controller, and nothing here takes the
        // elements out of the model. Moves that need a matching model must come before this one or
        // open a new board.
        view->pushViewCommand(makeCommand(std::move(clear)));
    }

    void fireChain() { level->useHammerProp({2, 1}, {}); }

    // Clears the first group that the model accepts, through the controller as in a real move. If
    // there is none, nothing happens, and the figures are those of a still board.
    void clearGroup() {
        LevelModel& model = level->getModel();
        for (const ElementGrid& grid : model.grids.all()) {
            if (model.testClear(grid.getGrid())) {
                level->clear(grid.getGrid());
                return;
            }
        }
    }

    void turnBelt() {
        const auto& belt = level->getModel().conveyors.front();
        const std::vector<GridPos> cells = belt->getGrids();
        UpdateEntity turn{belt, std::vector<ConveyorMove>()};
        for (size_t i = 0; i < cells.size(); ++i) {
            // The remainder leads from the last cell back to the first, so every element gets a
            // place.
            const GridPos next = cells[(i + 1) % cells.size()];
            ConveyorMove move{level->getModel().getTopElement(cells[i]), next.row, next.column};
            // The last element can't slide to its neighbour: it leaves one column behind the end
            // and enters one column before the beginning. For longBelt, whose ends are (8, 8) and
            // (2, 2), that is out to (8, 9) and in from (2, 1).
            if (i + 1 == cells.size()) {
                move.isSpecialMove = true;
                move.moveOut = {cells.back().row, cells.back().column + 1};
                move.moveIn = {next.row, next.column - 1};
            }
            turn.moveInfos->push_back(std::move(move));
        }
        view->pushViewCommand(makeCommand(std::move(turn)));
    }

    // Water flows through forty cells, one after another.
    void flow() {
        constexpr double cellSeconds = 0.05;
        WaterFlow flow;
        for (int i = 0; i < 40; ++i) {
            // Turns a running number into a cell of a board nine columns wide. Step 8 goes from
            // (1, 9) to (2, 1), and the last, step 39, from (5, 4) to (5, 5). It begins after 1.95
            // seconds, well within the three that are measured.
            const GridPos from{i / 9 + 1, i % 9 + 1}, to{(i + 1) / 9 + 1, (i + 1) % 9 + 1};
            flow.path.push_back({{from, to, i * cellSeconds, WaterDirection::RIGHT}});
        }
        view->water.reinit({{1, 1}});
        view->pushViewCommand(makeCommand(std::move(flow)));
    }

    // The milliseconds of a move that makes eight bombs. Of many measurements, the shortest counts.
    double makeBombs() {
        double least = 1000;
        for (int i = 0; i < 40; ++i) {
            open(fullBoard());
            // Opening the board isn't counted, but the ten frames after the eight conversions are.
            const double start = threadMilliseconds();
            for (int bomb = 0; bomb < 8; ++bomb)
                useConvert(level->getModel(), [] {});
            pass(10);
            least = std::min(least, threadMilliseconds() - start);
        }
        return least;
    }

private:
    // Only advances the engine; unlike `measure`, it neither runs the environment's frame nor
    // draws.
    void pass(int frames) {
        for (int i = 0; i < frames; ++i)
            machine.advance(FRAME);
    }

    // The order of these members matters. The scene's initialiser uses the engine, so the engine
    // must come before it. The controller was given the environment and the view by reference, so
    // it stands last and is destroyed first.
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
    // Everything is measured twice, because the first round also pays for what is set up only
    // once. These figures are just printed; they don't affect the result of the program.
    for (const bool isFirst : {true, false}) {
        std::puts(isFirst ? "The first time" : "From then on");
        board.open(fullBoard());
        board.measure("still", [] {});
        board.measure("group", [&] { board.clearGroup(); });
        board.measure("clear all", [&] { board.clearAll(); });
        // The firecrackers form one winding line: along row 2, down column 9, back along row 4,
        // down column 1 and along row 6. That makes 9 + 1 + 9 + 1 + 9 = 29, set off by the hammer
        // at (2, 1).
        board.open(fullBoard({".........", "--------i", "........i", "i--------", "i........", "---------"}));
        board.measure("firecrackers", [&] { board.fireChain(); });
        board.open(beltAndStream());
        board.measure("belt", [&] { board.turnBelt(); });
        board.measure("water", [&] { board.flow(); });
    }
    // Must be measured before the handler is bound below, since `events` lives until the end of
    // main.
    const double alone = board.makeBombs();
    EventBindings events(eventBus());
    events.bind(eventType::fresh_task_status, [] { taskInfoHelper().getAndMarkLastCompletedTask(); });
    tellTasks();
    const double withTasks = board.makeBombs();
    std::printf("eight bombs: %.2f ms, with both task lists %.2f ms\n", alone, withTasks);
    // With 5 ms alone the limit is 5.5 ms: 5.4 ends with 0, and 5.6 with 1.
    return withTasks < 1.1 * alone ? 0 : 1;
}
