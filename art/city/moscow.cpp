#include "art/city/city.h"

namespace {
const City moscow = {
    .ground =
        {
            .city = 5,
            .grass = hex(0xEAF3FA), // snow
            .soil = hex(0x8D7B86),
            .water = hex(0x8FD0F2),
            .shore = hex(0xFFFFFF),
            .road = hex(0xA88F8C),
            .kerb = hex(0xD8CFCF),
            .hasMarkings = false,
            .blossoms = {hex(0xBFD8FF), white, hex(0xD3C4FF), hex(0xBFE6FF)}, // crocuses
            .horizon =
                [](Canvas& canvas) {
                    paintHazy(canvas, 0.25, [&] {
                        paintRange(canvas, hex(0xBBD3E8),
                                   {{-330, -70},
                                    {-230, -160},
                                    {-120, -184},
                                    {0, -190},
                                    {130, -176},
                                    {250, -166},
                                    {330, -70}});
                    });
                },
            .landmark = {-236, -122, 1.55, 0},
            .rivers = {{{{-380, -50}, {-262, -44}, {-252, 34}, {-150, 70}, {-80, 100}, {-70, 210}}, 42}},
            .roads = {{{{-380, 110}, {-230, 110}, {-90, 62}, {-50, 0}, {90, -40}, {190, -50}, {380, -40}},
                       24},
                      {{{110, -42}, {106, 30}, {130, 90}, {190, 200}}, 22}},
            .plants = {Plant::BIRCH, Plant::PINE, Plant::PINE, Plant::PINE, Plant::LAMP, Plant::ROCK},
        },
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, moscow);
}
