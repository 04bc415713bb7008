// A city of the journey: an island in the sky that floats up and down a little, with its buildings as far as
// they stand. Its middle is the node's origin. This is a still picture, as for the diary; the player's own
// city on the main scene is a LivingCity.
#pragma once

#include "app/models/city/cityRecords.h"
#include "engine/layout/skeleton.h"

#include <map>

struct CityLook;

class City : public Node {
public:
    explicit City(const CityRecord& record);

    // Brings its ground in while the game goes on. It stays in memory as long as the answer is held.
    [[nodiscard]] static std::shared_ptr<void> preload(int cityId);

    const int mapId;

    // What is hung on one of these rides on the movement of the ground.
    Node& above() const { return *front; }
    // Where a building's foot is, there.
    Vec2 placeOf(int buildingId) const;

    // Whether or not something stands there. Its place is the building's foot.
    Node& house(int buildingId) const { return *houses.at(buildingId); }
    void showStage(int buildingId, int stage); // 0: nothing

    void playGround(std::string_view animation);
    // The whole city in festive dress, in place of ground and buildings.
    void showFinished();

private:
    void follow();

    const CityLook* const look; // nothing for a city that no table knows
    Skeleton* ground = nullptr;
    Connection moving;
    Node* const behind;
    Node* const front;
    std::map<int, Node*> houses; // by building; none in a finished city
};
