#include "engine/layout/layouts.h"
#include "engine/engine.h"

#include <benchmark/benchmark.h>

namespace {

// A window of 100 parts, as they come in the game: ten entries of a shop, each with its pictures, texts and
// button.
std::string shop() {
    std::string parts;
    for (int i = 0; i < 10; ++i) {
        const std::string place = std::to_string(i * 100);
        parts += (i ? ", \"" : "\"") + std::to_string(i) + R"(": {"at": [20, )" + place + R"(], "parts": {
            "ground": {"sprite": "ground", "at": [250, 50]},
            "icon": {"sprite": "icon", "at": [50, 50], "scale": 0.8},
            "glow": {"sprite": "glow", "at": [50, 50], "opacity": 120, "order": -1},
            "ribbon": {"sprite": "ribbon", "at": [80, 90], "rotation": -20, "visible": false},
            "name": {"label": "A handful of leaves", "at": [200, 70], "fontSize": 28},
            "count": {"label": "x 20", "at": [200, 30], "textColor": "#ffe05a"},
            "stars": {"at": [300, 20], "parts": {"star": {"sprite": "star"}}},
            "buy": {"button": "button", "title": "Buy", "at": [430, 50]}}})";
    }
    return "{\"parts\": {" + parts + "}}";
}

void makeLayoutAgain(benchmark::State& state) {
    Engine machine({});
    machine.log.setSink([](std::string_view) {}); // of pictures that are missing
    Layouts layouts([](const std::string&) { return shop(); });
    layouts.make("shop");
    for (auto _ : state)
        benchmark::DoNotOptimize(layouts.make("shop"));
}
BENCHMARK(makeLayoutAgain)->Unit(benchmark::kMicrosecond);

} // namespace
