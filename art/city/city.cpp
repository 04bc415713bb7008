#include "art/city/city.h"

#include "art/city/cityTable.h"
#include "art/kit/sheet.h"
#include "art/skeletons/layoutFile.h"

#include <fmt/format.h>

namespace {
// The picture of a building, and how far its foot lies above the lower edge.
constexpr double houseWidth = 250, houseHeight = 400, houseFoot = 64;
} // namespace

void makeCity(const std::filesystem::path& folder, const City& city) {
    const CityRow row = cityRow(city.ground.city);
    const std::string place = std::filesystem::path(row.skeleton).parent_path().string() + "/";
    const auto picture = [&](const std::string& name, double width, double height,
                             const Sheet::Painter& painter) {
        Sheet(folder, place + name).add(place + name + ".png", width, height, painter);
    };
    picture("ground", 740, 760, [&](Canvas& canvas) { paintGround(canvas, city.ground); });

    // One skeleton is both, the city's ground and each of its buildings: an animation shows what it needs.
    // What is hidden has the ground's picture, which is there anyway.
    std::string clips = R"(
        "dizuo": {
            "dizuo": {"by": [[0, 0, 0], [210, 0, -8], [420, 0, 0]]},
            "ground": {"visible": [[0, true]]}})";
    for (std::size_t i = 0; i < city.houses.size(); ++i) {
        const HouseRow& house = row.houses[i];
        for (int stage = 1; stage <= house.stages; ++stage) {
            const std::string name = house.animation + std::to_string(stage);
            picture(name, houseWidth, houseHeight, [&](Canvas& canvas) {
                canvas.placed({.y = houseHeight / 2 - houseFoot},
                              [&] { city.houses[i](Site(canvas, stage)); });
            });
            clips += fmt::format(R"(,
        "{}": {{"house": {{"visible": [[0, true]], "picture": [[0, "{}{}.png"]], "at": [[0, {}, {}]],
            "grow": [[0, 1.04, 0.9], [9, 0.98, 1.05], [16, 1, 1]]}}}})",
                                 name, place, name, house.foot.x, -house.foot.y);
        }
    }
    const auto [x, y] = row.anchor;
    saveLayout(folder, row.skeleton,
               fmt::format(R"({{
    "parts": {{
        "dizuo": {{"at": [{0}, {1}], "parts": {{
            "ground": {{"sprite": "{2}ground.png", "at": [{3}, {4}], "visible": false}}}}}},
        "house": {{"sprite": "{2}ground.png", "anchor": [0.5, {5}], "visible": false}}
    }},
    "clips": {{{6}
    }}
}}
)",
                           x, y, place, -x, -y, houseFoot / houseHeight, clips));
}
