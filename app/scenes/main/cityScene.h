// A look at a friend's cities, with the buildings as they stand there. It lies over the running scene, which
// is as it was when the player comes back.
#pragma once

#include "app/models/city/cityRecords.h"
#include "engine/stage/scene.h"

class CityScene final : public Scene {
public:
    // `cities` in the order of the journey. Those that the friend has come to can be seen.
    CityScene(int maxPassedLevelId, std::vector<CityRecord> cities);

    static void visit(int maxPassedLevelId, std::vector<CityRecord> cities);
    // Answers whether there was a visit to end.
    static bool leave();

private:
    Connection filling;
};
