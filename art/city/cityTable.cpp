/*
 * Gathers a city's row from three game tables, whose lists of buildings are matched by position.
 */
#include "art/city/cityTable.h"

#include "art/kit/gameTable.h"

CityRow cityRow(int city) {
    const auto look = gameTable("cityAniNameConfig.json").at(city - 1);
    // The houses start empty, and their number so far serves below as the index of the next
    // building.
    CityRow result = {look.at("cityJsonJsonSource"), {look.at("anchor")[0], look.at("anchor")[1]}, {}};
    const auto costs = gameTable("cityConfig.json").at("cities").at(city - 1);
    const auto diary = gameTable("diaryConfig.json").at(city - 1);
    for (const auto& building : costs.at("buildings")) {
        const auto& shown = look.at("buildings")[result.houses.size()];
        const auto& photo = diary.at("photos")[result.houses.size()];
        // The y is negated since places here point downwards. Three entries in `costStar` mean
        // three stages.
        result.houses.push_back({shown.at("aniName"),
                                 {building.at("posX"), -building.at("posY").get<double>()},
                                 static_cast<int>(building.at("costStar").size()),
                                 shown.at("localZOrder"),
                                 photo.at("friend")});
    }
    return result;
}
