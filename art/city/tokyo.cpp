#include "art/city/city.h"

namespace {
const City tokyo = {
    .ground =
        {
            .city = 2,
            .grass = hex(0x9AD66A),
            .road = hex(0x9AA0B4),
            // The second building stands behind this low edge.
            .outline = {{-342, 8},
                        {-322, -70},
                        {-250, -122},
                        {-168, -126},
                        {-120, -104},
                        {-56, -97},
                        {12, -106},
                        {70, -146},
                        {160, -158},
                        {256, -130},
                        {322, -70},
                        {340, 4},
                        {326, 82},
                        {246, 126},
                        {128, 166},
                        {0, 172},
                        {-122, 164},
                        {-250, 134},
                        {-320, 74}},
            .landmark = {196, -122, 1.45, 0},
            .rivers = {{{{-380, -40}, {-262, -70}, {-250, 0}, {-262, 60}, {-190, 128}, {-150, 220}}, 34}},
            .lakes = {{{192, -70}, {232, -86}, {286, -66}, {276, -34}, {226, -24}, {196, -42}}},
            .roads = {{{{-380, 108}, {-240, 124}, {-70, 96}, {20, 76}, {120, 100}, {240, 80}, {370, 96}}, 26},
                      {{{-10, 80}, {-52, 20}, {-60, -40}, {130, -72}, {180, -180}}, 20}},
            .plants = {Plant::CHERRY, Plant::CHERRY, Plant::CHERRY, Plant::PINE, Plant::BUSH, Plant::FLOWERS,
                       Plant::LAMP},
            .plantCount = 54,
        },
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, tokyo);
}
