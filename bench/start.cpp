// Measures the time from the start of the game to the first picture, and the memory that it needs.
#include "engine/engine.h"
#include "engine/files/files.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sprite.h"

#include <benchmark/benchmark.h>

#include <fstream>

#include <unistd.h>

namespace {

double memoryInMegabytes() {
    long whole = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> whole >> resident;
    return static_cast<double>(resident) * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}

void firstPicture(benchmark::State& state) {
    for (auto _ : state) {
        Engine machine{{.screen = ScreenKind::HIDDEN}};
        machine.files.searchLast("res");
        const auto scene = std::make_shared<Scene>();
        machine.stage.replace(scene);
        scene->add(std::make_shared<Sprite>("ui/loginUI/background.png"))->setPosition({360, 640});
        machine.advance(0);
        machine.screen.draw();
        state.counters["memory_MB"] = memoryInMegabytes();
    }
}
// Runs only once, since a second start would find files already in memory.
BENCHMARK(firstPicture)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
