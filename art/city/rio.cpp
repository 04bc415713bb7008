#include "art/city/city.h"

namespace {
const City rio = {
    .ground =
        {
            .city = 10,
            .grass = hex(0x6CCB5E),
            .soil = hex(0xB98A64),
            .water = hex(0x20B8D8),
            .shore = hex(0xFFE7A8),
            .road = hex(0xB8B4B0),
            .kerb = hex(0xFFFFFF),
            .hasMarkings = false,
            .horizon =
                [](Canvas& canvas) {
                    paintHazy(canvas, 0.3, [&] {
                        paintRange(canvas, hex(0x58B078),
                                   {{-330, -70},
                                    {-250, -160},
                                    {-170, -170},
                                    {-90, -210},
                                    {0, -180},
                                    {90, -196},
                                    {230, -150},
                                    {330, -70}});
                    });
                },
            .landmark = {176, -132, 1.8, 0},
            .lakes =
                {{{-60, 128}, {40, 114}, {130, 112}, {210, 70}, {290, 20}, {400, 0}, {400, 240}, {-60, 240}}},
            .roads = {{{{-380, 60}, {-230, 84}, {-90, 74}, {-20, 10}, {60, -30}, {80, -100}, {76, -190}}, 24},
                      {{{-20, 10}, {80, 14}, {190, 10}, {290, -40}, {380, -60}}, 20}},
            .plants = {Plant::PALM, Plant::PALM, Plant::PALM, Plant::TREE, Plant::FLOWERS, Plant::BUSH},
        },
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, rio);
}
