#include "art/city/city.h"

namespace {
const City newDelhi = {
    .ground =
        {
            .city = 3,
            .grass = hex(0xB9D35C),
            .soil = hex(0xC9855A),
            .shore = hex(0xE8A878),
            .road = hex(0xD98E62),
            .kerb = hex(0xF6DEB8),
            .hasMarkings = false,
            .horizon =
                [](Canvas& canvas) {
                    paintHazy(canvas, 0.35, [&] {
                        paintRange(canvas, hex(0xE0B070),
                                   {{-330, -70},
                                    {-230, -168},
                                    {-110, -186},
                                    {20, -176},
                                    {140, -200},
                                    {250, -166},
                                    {330, -70}});
                    });
                },
            .landmark = {206, -128, 1.45, 0},
            .rivers = {{{{-380, -10}, {-250, 6}, {-160, 64}, {-60, 100}, {-20, 210}}, 44}},
            .roads =
                {{{{-380, 60}, {-270, 96}, {-130, 130}, {20, 120}, {60, 30}, {110, -30}, {260, 20}, {380, 6}},
                  24},
                 {{{110, -30}, {90, -60}, {-40, -80}, {-70, -190}}, 20}},
            .plants = {Plant::PALM, Plant::TREE, Plant::TREE, Plant::FLOWERS, Plant::BUSH, Plant::FLOWERS},
        },
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, newDelhi);
}
