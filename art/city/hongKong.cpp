#include "art/city/city.h"

namespace {
const City hongKong = {
    .ground =
        {
            .city = 7,
            .grass = hex(0x7CC86A),
            .water = hex(0x2FA8C8),
            .road = hex(0x8A90A2),
            .horizon =
                [](Canvas& canvas) {
                    paintHazy(canvas, 0.25, [&] {
                        paintRange(canvas, hex(0x5FAE7C),
                                   {{-160, -120},
                                    {-80, -196},
                                    {10, -222},
                                    {90, -206},
                                    {190, -214},
                                    {280, -150},
                                    {330, -70}});
                        canvas.placed({.x = 70, .y = -150}, [&] {
                            paintSkyline(canvas, hex(0x8FB4D8),
                                         {50, 78, 60, 104, 84, 126, 72, 96, 64, 88, 46}, 20);
                        });
                    });
                },
            .landmark = {-232, -112, 1.35, 0},
            .lakes = {{{-380, -60},
                       {-250, -130},
                       {-150, -180},
                       {-120, -130},
                       {-130, -70},
                       {-210, -56},
                       {-270, -20},
                       {-380, 10}},
                      {{-380, 140},
                       {-230, 90},
                       {-90, 84},
                       {40, 104},
                       {130, 96},
                       {250, 120},
                       {250, 240},
                       {-250, 240}}},
            .roads = {{{{-380, 50},
                        {-230, 56},
                        {-90, 56},
                        {-66, 0},
                        {60, -66},
                        {110, -60},
                        {126, 20},
                        {200, 66},
                        {380, 66}},
                       24}},
            .plants = {Plant::TREE, Plant::PALM, Plant::BUSH, Plant::FLOWERS, Plant::LAMP},
        },
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, hongKong);
}
