#include "art/city/cityTable.h"

#include <fstream>
#include <nlohmann/json.hpp>

namespace {
nlohmann::json row(const std::string& table, int city) {
    std::ifstream file(TABLES + table);
    return nlohmann::json::parse(file, nullptr, true, true).at(city - 1);
}
} // namespace

CityRow cityRow(int city) {
    const auto look = row("cityAniNameConfig.json", city);
    CityRow result = {look.at("cityJsonJsonSource"), {look.at("anchor")[0], look.at("anchor")[1]}, {}};
    const auto costs = row("cityConfig.json", city);
    for (const auto& building : costs.at("buildings")) {
        const auto& shown = look.at("buildings")[result.houses.size()];
        result.houses.push_back({shown.at("aniName"),
                                 {building.at("posX"), -building.at("posY").get<double>()},
                                 static_cast<int>(building.at("stages").size()),
                                 shown.at("localZOrder")});
    }
    return result;
}
