// How the cities look: the table `config/cityAniNameConfig.json` of the assets. Cities and buildings count
// from 1.
#pragma once

#include "app/boot/readAssets.h"
#include "base/current.h"
#include "base/geometry.h"

#include <string>
#include <vector>

struct BuildingLook {
    std::string aniName; // followed by the number of a stage: the name of the animation that shows the stage
    int localZOrder = 0; // order among the city's buildings; one below 0 stands behind the ground
    Size buildSize;      // size of the building's icons
};

struct CityLook {
    std::string skeleton; // name of the skeleton that holds the ground and all buildings
    Vec2 anchor;          // where the skeleton's bone "dizuo" rests; buildings move with that bone
    std::vector<BuildingLook> buildings;
};

class CityAniNameConfig final : public Current<CityAniNameConfig> {
public:
    const CityLook* getCity(int cityId) const; // or null
    const std::vector<CityLook>& getList() const { return cities; }

private:
    void read();

    std::vector<CityLook> cities;
    Connection reading = readAssets([this] { read(); });
};
inline CityAniNameConfig& cityAniNameConfig() {
    return CityAniNameConfig::alive();
}
