#include "art/city/city.h"

namespace {
const City chengdu = {
    .ground =
        {
            .city = 11,
            .grass = hex(0x7CC463),
            .soil = hex(0x9A7458),
            .water = hex(0x4FC2B4),
            .shore = hex(0xD8D4C4),
            .road = hex(0xB4AFA8),
            .kerb = hex(0x8A6A54),
            .hasMarkings = false,
            .horizon =
                [](Canvas& canvas) {
                    paintHazy(canvas, 0.3, [&] {
                        canvas.placed({.x = 40, .y = -146},
                                      [&] { paintMountain(canvas, hex(0x8FA8CC), 130); });
                        canvas.placed({.x = 190, .y = -130},
                                      [&] { paintMountain(canvas, hex(0x86A0C6), 104); });
                        canvas.placed({.x = -100, .y = -140},
                                      [&] { paintMountain(canvas, hex(0x9AB2D2), 92); });
                    });
                },
            .landmark = {-232, -116, 1.5, 0},
            .rivers = {{{{380, -70}, {262, -62}, {130, -30}, {110, 30}, {120, 100}, {60, 130}, {40, 220}},
                        38}},
            .roads = {{{{-380, 70}, {-230, 74}, {-110, 70}, {-70, 10}, {30, -50}, {24, -190}}, 22},
                      {{{-110, 70}, {-30, 118}, {130, 108}, {230, 74}, {380, 80}}, 22}},
            .plants = {Plant::BAMBOO, Plant::BAMBOO, Plant::BAMBOO, Plant::WILLOW, Plant::GINKGO,
                       Plant::BUSH},
            .plantCount = 56,
        },
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, chengdu);
}
