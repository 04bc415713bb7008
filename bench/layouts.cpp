#include "engine/layout/layouts.h"
#include "engine/engine.h"
#include "engine/files/files.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/sheetFile.h"
#include "engine/layout/skeleton.h"

#include <benchmark/benchmark.h>

namespace {

// A typical window with 100 parts: ten entries of a shop, each with pictures, texts and a button.
std::string shop() {
    std::string parts;
    // Each entry counts as ten parts: itself, the eight directly inside it and the star within
    // "stars". Entry 3 is placed at [20, 300], and each entry but the first begins with a comma.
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
    machine.files.searchFirst("res"); // for the font
    // All six frames show the same opaque square of 8 x 8 pixels. Each sprite or button name used
    // in shop() needs a frame here.
    SheetFile sheet{.name = "shop", .image = {8, 8, std::vector<uint8_t>(8 * 8 * 4, 255)}};
    for (const char* name : {"ground", "icon", "glow", "ribbon", "star", "button"})
        sheet.frames.push_back({name, {0, 0, 8, 8}, {}, {8, 8}});
    machine.pictures.add(std::move(sheet));
    // The same text is returned for whatever name is asked.
    Layouts layouts([](const std::string&) { return shop(); });
    // Made once beforehand, so that work needed only for the first window stays out of the loop.
    layouts.make("shop");
    for (auto _ : state)
        benchmark::DoNotOptimize(layouts.make("shop"));
}
BENCHMARK(makeLayoutAgain)->Unit(benchmark::kMicrosecond);

// A full board of jewels at rest. Only their movement is measured, not the drawing.
void moveCreatures(benchmark::State& state) {
    Engine machine({});
    machine.files.searchFirst("res");
    const auto scene = std::make_shared<Scene>();
    machine.stage.replace(scene);
    for (int i = 0; i < 81; ++i)
        scene->add(std::make_shared<Skeleton>("skeletons/yuansu_huli/yuansu_huli"))->loop("idle");
    // One iteration is one step of a sixtieth of a second for all 81 skeletons.
    for (auto _ : state)
        machine.advance(1.0 / 60);
}
BENCHMARK(moveCreatures)->Unit(benchmark::kMicrosecond);

} // namespace
