/*
 * Builds a picture of a city from its record: a ground skeleton between two layers of buildings,
 * one behind and one in front. When the ground is posed, follow shifts both layers by the movement
 * of its bone, so the houses float along. A finished city shows a single festive animation and has
 * no houses. Building ids count from 1, while the lists in tables and records are indexed from 0.
 */
#include "app/game/city.h"

#include "app/config/cityAniNameConfig.h"
#include "app/config/cityConfig.h"
#include "app/config/highLightTag.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"

#include <algorithm>
#include <filesystem>

namespace {

constexpr int BEHIND = -1, FRONT = 1;
constexpr int FISH_ORDER = 7;

bool isFinished(const CityRecord& record) {
    int buildingId = 0;
    return std::ranges::all_of(record.buildings, [&](const BuildingRecord& building) {
        // Finished means that the table has no stage after the present one: at process 3, stage 4
        // is asked for. A record without buildings counts as finished.
        return !cityConfig().getStage(record.mapId, ++buildingId, building.process + 1);
    });
}

bool hasAllFirstStages(const CityRecord& record) {
    return std::ranges::all_of(record.buildings,
                               [](const BuildingRecord& building) { return building.process > 0; });
}

} // namespace

// mapId must stay declared before look, which is fetched with it.
City::City(const CityRecord& record)
    : mapId(record.mapId),
      look(cityAniNameConfig().getCity(mapId)),
      behind(add(std::make_shared<Node>(), BEHIND)),
      front(add(std::make_shared<Node>(), FRONT)) {
    // A city without a look has its two empty layers but no ground, so playGround and showFinished
    // mustn't be called on it.
    if (!look)
        return;
    ground = add(std::make_shared<Skeleton>(look->skeleton), 0);
    moving = ground->posed.connect([this] { follow(); });
    if (isFinished(record)) {
        showFinished();
        return;
    }
    playGround(hasAllFirstStages(record) ? "dizuo2" : "dizuo");
    if (engine().layouts.timeline(look->skeleton)->find("yu")) {
        auto* const fish = front->add(std::make_shared<Skeleton>(look->skeleton), FISH_ORDER);
        fish->name = "fish";
        fish->loop("yu");
    }
    for (int buildingId = 1; buildingId <= std::ssize(look->buildings); ++buildingId) {
        // The sign of the order picks the layer; within it, the order also sorts the houses.
        const int order = look->buildings[static_cast<size_t>(buildingId) - 1].localZOrder;
        Node* const house = (order < 0 ? behind : front)->add(std::make_shared<Node>(), order);
        house->setPosition(placeOf(buildingId));
        houses[buildingId] = house;
        // A building that the record doesn't hold yet still gets its empty house.
        if (buildingId <= std::ssize(record.buildings))
            showStage(buildingId, record.buildings[static_cast<size_t>(buildingId) - 1].process);
    }
    if (mapId == 1)
        house(1).tag = highLightTag::BUILDING_1_1;
}

std::vector<std::string> City::pictures(const CityRecord& record) {
    const CityLook* const look = cityAniNameConfig().getCity(record.mapId);
    if (!look)
        return {};
    const std::string folder = std::filesystem::path(look->skeleton).parent_path().string() + "/";
    std::vector<std::string> names{folder + "ground.png", "skeletons/city/life.plist"};
    if (isFinished(record)) {
        names.push_back(folder + "festival.png");
        return names;
    }
    // Builds the name as showStage does: aniName mill at stage 2 gives mill2.png. Buildings at
    // stage 0 need no picture.
    for (size_t i = 0; i < std::min(record.buildings.size(), look->buildings.size()); ++i)
        if (const int stage = record.buildings[i].process; stage > 0)
            names.push_back(folder + look->buildings[i].aniName + std::to_string(stage) + ".png");
    return names;
}

Vec2 City::placeOf(int buildingId) const {
    return cityConfig().getCity(mapId)->buildings[static_cast<size_t>(buildingId) - 1].buildPosition;
}

void City::showStage(int buildingId, int stage) {
    house(buildingId).removeChildren();
    if (stage < 1)
        return;
    auto* const picture = house(buildingId).add(std::make_shared<Skeleton>(look->skeleton));
    // The skeleton draws the building at its place in the city.
    picture->setPosition(placeOf(buildingId) * -1);
    picture->play(look->buildings[static_cast<size_t>(buildingId) - 1].aniName + std::to_string(stage));
}

void City::playGround(std::string_view animation) {
    ground->loop(animation);
}

void City::showFinished() {
    ground->loop("finish");
    // The map is left empty, so house throws for any id from here on.
    for (const auto& [buildingId, house] : std::exchange(houses, {}))
        house->removeFromParent();
    if (Node* const fish = front->child("fish"))
        fish->removeFromParent();
}

void City::follow() {
    // With the anchor at height 10 and the bone at 14, both layers rise by 4.
    const Vec2 offset = ground->bonePosition("dizuo") - look->anchor;
    behind->setPosition(offset);
    front->setPosition(offset);
}
