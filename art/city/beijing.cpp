#include "art/city/city.h"

namespace {
const City beijing = {
    .ground =
        {
            .city = 4,
            .grass = hex(0x9CCB62),
            .shore = hex(0xE6E0D2),
            .road = hex(0xC8C2B4),
            .kerb = hex(0xA8483A),
            .hasMarkings = false,
            .horizon =
                [](Canvas& canvas) {
                    paintHazy(canvas, 0.3, [&] {
                        paintRange(canvas, hex(0x78B874),
                                   {{-330, -70},
                                    {-220, -160},
                                    {-110, -190},
                                    {10, -170},
                                    {120, -190},
                                    {240, -176},
                                    {330, -70}});
                    });
                },
            .landmark = {196, -142, 1.25, 0},
            .rivers = {{{{380, -20}, {292, -30}, {262, 30}, {210, 84}, {220, 200}}, 40}},
            .lakes = {{{176, -4}, {236, -30}, {288, 0}, {270, 50}, {212, 62}, {176, 34}}},
            .roads = {{{{-380, 96}, {-230, 108}, {-70, 106}, {40, 118}, {150, 112}, {300, 96}, {380, 80}},
                       26},
                      {{{-34, 108}, {-36, 20}, {-56, -34}, {-90, -190}}, 24}},
            .plants = {Plant::PINE, Plant::WILLOW, Plant::GINKGO, Plant::GINKGO, Plant::BUSH, Plant::FLOWERS},
        },
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, beijing);
}
