#include "art/city/city.h"

namespace {
const City paris = {
    .ground =
        {
            .city = 12,
            .grass = hex(0x90CE68),
            .water = hex(0x5AA8C8),
            .shore = hex(0xEADFC8),
            .road = hex(0xBDB6B4),
            .kerb = hex(0xF4EEE0),
            .hasMarkings = false,
            .landmark = {0, -158, 1.9, 0},
            .rivers = {{{{-380, 50},
                         {-260, 50},
                         {-180, 60},
                         {-100, 66},
                         {0, 36},
                         {90, 60},
                         {190, 68},
                         {300, 110},
                         {330, 200}},
                        36}},
            .roads = {{{{0, -190}, {0, -120}, {4, -40}, {0, 40}}, 24},
                      {{{-380, -10}, {-250, -20}, {-120, -64}, {4, -50}, {130, -64}, {250, -10}, {380, -4}},
                       22},
                      {{{-380, 110}, {-240, 110}, {-110, 112}, {-90, 200}}, 20}},
            .plants = {Plant::TREE, Plant::POPLAR, Plant::POPLAR, Plant::FLOWERS, Plant::FLOWERS, Plant::LAMP,
                       Plant::BUSH},
            .plantCount = 58,
        },
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, paris);
}
