// How the cities look: the table `config/cityAniNameConfig.json` of the assets. Cities and buildings count
// from 1.
#pragma once

#include "app/boot/bootloader.h"
#include "base/current.h"
#include "base/geometry.h"

#include <string>
#include <vector>

struct BuildingLook {
    std::string aniName; // with a stage's number behind it: the animation that shows the stage
    int localZOrder = 0; // among the city's buildings; below 0 it stands behind the ground
    Size buildSize;      // of its icons
};

struct CityLook {
    std::string skeleton; // holds the ground and all buildings
    Vec2 anchor;          // where its bone "dizuo" rests; buildings move with that
    std::vector<BuildingLook> buildings;
};

class CityAniNameConfig final : public Current<CityAniNameConfig> {
public:
    const CityLook* getCity(int cityId) const; // or null
    const std::vector<CityLook>& getList() const { return cities; }

private:
    void read();

    std::vector<CityLook> cities;
    Connection reading = bootloader().readAssets([this] { read(); });
};
inline CityAniNameConfig& cityAniNameConfig() {
    return CityAniNameConfig::alive();
}
