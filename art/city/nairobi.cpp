#include "art/city/city.h"

namespace {
const City nairobi = {
    .ground =
        {
            .city = 9,
            .grass = hex(0xE2C25E), // dry savannah
            .soil = hex(0xC0623C),
            .shore = hex(0xC99A50),
            .road = hex(0xC8734A),
            .kerb = hex(0xEBB98A),
            .hasMarkings = false,
            .horizon =
                [](Canvas& canvas) {
                    paintHazy(canvas, 0.3, [&] {
                        paintRange(canvas, hex(0xB8B060),
                                   {{-330, -70},
                                    {-220, -150},
                                    {-100, -168},
                                    {30, -180},
                                    {150, -170},
                                    {250, -160},
                                    {330, -70}});
                    });
                },
            .landmark = {-112, -134, 1.55, 0},
            .rivers = {{{{30, 70}, {110, 78}, {180, 110}, {200, 220}}, 30}},
            .lakes = {{{-66, -84}, {-20, -106}, {34, -90}, {28, -62}, {-30, -56}}},
            .roads = {{{{-380, 60},
                        {-230, 80},
                        {-130, 22},
                        {-80, -20},
                        {60, -50},
                        {130, -46},
                        {250, -50},
                        {380, -40}},
                       24},
                      {{{110, -46}, {112, 30}, {60, 90}, {40, 200}}, 22}},
            .plants = {Plant::ACACIA, Plant::ACACIA, Plant::ACACIA, Plant::ROCK, Plant::BUSH, Plant::PALM},
        },
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, nairobi);
}
