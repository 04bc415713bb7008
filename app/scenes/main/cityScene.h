// Shows a friend's cities, with the buildings as they are there. It covers the running scene, which hasn't
// changed when the player comes back.
#pragma once

#include "app/models/city/cityRecords.h"
#include "engine/stage/scene.h"

class CityScene final : public Scene {
public:
    // `cities` are in the order of the journey. Only those that the friend has reached can be seen.
    CityScene(int maxPassedLevelId, std::vector<CityRecord> cities);

    static void visit(int maxPassedLevelId, std::vector<CityRecord> cities);
    // Returns whether there was a visit to end.
    static bool leave();

private:
    Connection filling, turning;
};
