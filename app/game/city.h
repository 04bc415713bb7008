// A city of the journey: a floating island with the buildings that are finished so far. The node's origin is
// the city's middle. This picture doesn't change by itself, as for the diary. The player's own city on the
// home screen is a LivingCity.
#pragma once

#include "app/models/city/cityRecords.h"
#include "engine/layout/skeleton.h"

#include <map>
#include <string>
#include <vector>

struct CityLook;

class City : public Node {
public:
    explicit City(const CityRecord& record);

    // What the city shows: its ground and its buildings, each with its present stage.
    static std::vector<std::string> pictures(const CityRecord& record);

    const int mapId;

    // The children of this node move up and down with the ground.
    Node& above() const { return *front; }
    // The middle of a building's lower edge, in the node `above()`.
    Vec2 placeOf(int buildingId) const;

    // The node that holds a building, even if nothing is built yet. Its origin is the middle of the
    // building's lower edge.
    Node& house(int buildingId) const { return *houses.at(buildingId); }
    void showStage(int buildingId, int stage); // 0 shows an empty place

    void playGround(std::string_view animation);
    // Shows the whole city in festive dress instead of its ground and buildings.
    void showFinished();

private:
    void follow();

    const CityLook* const look; // null for a city that isn't in the tables
    Skeleton* ground = nullptr;
    Connection moving;
    Node* const behind;
    Node* const front;
    std::map<int, Node*> houses; // by building; empty when the finished city is shown
};
