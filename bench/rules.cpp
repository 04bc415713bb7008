// Measures the speed of the board's rules. For comparison, the same taps are played on the simplest board
// that one can write.
#include "app/game/define/commands/baseCommand.h"
#include "app/game/model/headlessPlayer.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"

#include <benchmark/benchmark.h>

#include <array>
#include <ctime>
#include <random>

namespace {

constexpr int SIDE = 9;
constexpr int NUM_COLORS = 4;

// A full board of jewels that refills, and nothing else.
LevelSetup makePlainLevel() {
    auto design = std::make_shared<LevelDesign>();
    design->cells.resize(static_cast<size_t>(SIDE) * SIDE);
    design->colors = {ElementColor::RED, ElementColor::GREEN, ElementColor::BLUE, ElementColor::YELLOW};
    design->goals = {{GoalType::SCORE, 1000000}};
    for (int column = 1; column <= SIDE; ++column)
        design->supply.push_back({{1, column}, {}, {}});
    return {design};
}

struct Game {
    RepeatableEnvironment environment;
    HeadlessPlayer player;
    LevelControler controler{makePlainLevel(), environment, player};
};

// Colours in a flat array: flood fill, gravity, refill.
class BareBoard {
public:
    BareBoard() {
        for (int& color : cells)
            color = draw();
    }

    bool tap(int start) {
        std::array<int, SIDE * SIDE> group;
        int size = 1;
        const int color = cells[start];
        group[0] = start;
        cells[start] = EMPTY;
        for (int i = 0; i < size; ++i) {
            const int cell = group[i];
            const auto join = [&](bool isOnBoard, int next) {
                if (isOnBoard && cells[next] == color) {
                    cells[next] = EMPTY;
                    group[size++] = next;
                }
            };
            join(cell % SIDE < SIDE - 1, cell + 1);
            join(cell % SIDE > 0, cell - 1);
            join(cell < SIDE * (SIDE - 1), cell + SIDE);
            join(cell >= SIDE, cell - SIDE);
        }
        if (size == 1) {
            cells[start] = color;
            return false;
        }
        fall();
        return true;
    }

private:
    static constexpr int EMPTY = -1;

    int draw() { return static_cast<int>(chance() % NUM_COLORS); }

    void fall() {
        for (int column = 0; column < SIDE; ++column) {
            int target = SIDE * (SIDE - 1) + column;
            for (int cell = target; cell >= 0; cell -= SIDE) {
                if (cells[cell] != EMPTY) {
                    cells[target] = cells[cell];
                    target -= SIDE;
                }
            }
            for (; target >= 0; target -= SIDE)
                cells[target] = draw();
        }
    }

    std::array<int, SIDE * SIDE> cells;
    std::minstd_rand chance;
};

// In seconds of processor time, so that a busy machine doesn't change the ratio.
double secondsSince(std::clock_t start) {
    return static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
}

double getSecondsPerBareMove() {
    constexpr int numMoves = 200000;
    BareBoard board;
    std::minstd_rand fingers;
    const auto start = std::clock();
    for (int moves = 0; moves < numMoves;)
        moves += board.tap(static_cast<int>(fingers() % (SIDE * SIDE)));
    return secondsSince(start) / numMoves;
}

// Measures everything from the check of the tap to the board at rest, including its commands, which are
// played at once.
void playMove(benchmark::State& state) {
    Game game;
    LevelModel& model = game.controler.getModel();
    std::minstd_rand fingers;
    const auto start = std::clock();
    for (auto _ : state) {
        GridPos grid;
        do {
            grid = {static_cast<int>(fingers() % SIDE) + 1, static_cast<int>(fingers() % SIDE) + 1};
        } while (!model.canClear(grid));
        game.controler.clear(grid);
        game.environment.runFrames();
    }
    const double seconds = secondsSince(start) / static_cast<double>(state.iterations());
    state.SetItemsProcessed(state.iterations());
    state.counters["timesBareBoard"] = seconds / getSecondsPerBareMove();
}
BENCHMARK(playMove);

void copyModel(benchmark::State& state) {
    Game game;
    for (auto _ : state) {
        LevelModel copy = game.controler.getModel();
        benchmark::DoNotOptimize(&copy);
    }
}
BENCHMARK(copyModel);

void loadLevel(benchmark::State& state) {
    const LevelSetup level = makePlainLevel();
    RepeatableEnvironment environment;
    for (auto _ : state) {
        HeadlessPlayer player;
        LevelControler controler(level, environment, player);
        benchmark::DoNotOptimize(&controler);
    }
}
BENCHMARK(loadLevel);

} // namespace
