#include "art/city/city.h"

namespace {
void paintMesa(Canvas& canvas, double width, double height) {
    const Color rock = hex(0xE08050);
    const Shape mesa = polygon({{-width * 0.62, 40},
                                {-width * 0.5, -height * 0.5},
                                {-width * 0.36, -height},
                                {width * 0.3, -height},
                                {width * 0.46, -height * 0.55},
                                {width * 0.64, 40}},
                               8);
    canvas.fill(mesa, Paint::down(-height, lighter(rock, 0.25), 30, rock));
    canvas.within(mesa, [&] {
        for (double y = -height + 12; y < 20; y += 15)
            canvas.line(curve({{-width, y + 3}, {0, y - 2}, {width, y + 4}}), clear(darker(rock, 0.35), 0.45),
                        4);
    });
}

const City lasVegas = {
    .ground =
        {
            .city = 6,
            .grass = hex(0xF0CD86), // sand
            .soil = hex(0xC9693F),
            .water = hex(0x35C6E6),
            .road = hex(0x6E7488),
            .horizon =
                [](Canvas& canvas) {
                    paintHazy(canvas, 0.3, [&] {
                        canvas.placed({.x = -196, .y = -130}, [&] { paintMesa(canvas, 130, 66); });
                        canvas.placed({.x = 62, .y = -146}, [&] { paintMesa(canvas, 150, 74); });
                        canvas.placed({.x = -70, .y = -146}, [&] { paintMesa(canvas, 130, 44); });
                        canvas.placed({.x = 190, .y = -134}, [&] { paintMesa(canvas, 130, 50); });
                    });
                },
            .landmark = {262, -120, 1.5, 0},
            .lakes = {{{-286, 44}, {-246, 28}, {-208, 50}, {-216, 86}, {-262, 92}}},
            .roads = {{{{-380, 110}, {-220, 116}, {-10, 92}, {10, 10}, {70, -40}, {80, -190}}, 30},
                      {{{2, 24}, {120, 8}, {250, 0}, {380, 30}}, 24}},
            .plants = {Plant::PALM, Plant::PALM, Plant::CACTUS, Plant::CACTUS, Plant::ROCK, Plant::LAMP},
        },
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, lasVegas);
}
