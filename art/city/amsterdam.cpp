#include "art/city/city.h"

namespace {
const City amsterdam = {
    .ground =
        {
            .city = 8,
            .grass = hex(0x86D060),
            .water = hex(0x4A9ED8),
            .shore = hex(0xC87858),
            .road = hex(0xC98A70),
            .kerb = hex(0xF0E0CC),
            .hasMarkings = false,
            .landmark = {222, -134, 1.5, 120},
            // Canals, ring around ring
            .rivers = {{{{-380, -10},
                         {-230, -20},
                         {-140, -40},
                         {-50, -66},
                         {90, -36},
                         {90, 10},
                         {20, 70},
                         {-60, 100},
                         {-80, 210}},
                        34},
                       {{{-380, 84}, {-260, 96}, {-160, 90}, {-60, 100}}, 30},
                       {{{60, 40}, {180, 90}, {380, 80}}, 30}},
            .roads = {{{{-380, 34}, {-260, 40}, {-160, 44}, {-20, 54}, {130, 0}, {90, -60}, {110, -190}}, 20},
                      {{{-230, 38}, {-236, -40}, {-240, -190}}, 18},
                      {{{130, 0}, {250, 86}, {280, 200}}, 18}},
            .plants = {Plant::TULIPS, Plant::TULIPS, Plant::TULIPS, Plant::TREE, Plant::TREE, Plant::BUSH,
                       Plant::LAMP},
            .plantCount = 64,
        },
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, amsterdam);
}
