// What the cities' buildings cost, and where they stand: the table `config/cityConfig.json` of the assets.
// Cities, buildings and stages count from 1.
#pragma once

#include "app/boot/readAssets.h"
#include "app/config/awardItem.h"
#include "base/current.h"
#include "base/geometry.h"

#include <string>
#include <vector>

struct BuildingStage {
    int costStar = 0;
    int costTime = 0;  // seconds
    int costGold = 0;  // gold that finishes the whole stage at once
    int lockLevel = 0; // the stage waits until the player has passed this level
};

struct CityBuilding {
    Vec2 buildPosition; // the middle of its lower edge, from the middle of the city
    std::vector<BuildingStage> stages;
};

struct CityCosts {
    int unlockCityProgress = 0; // stars that must have been built here before the next city opens
    std::vector<CityBuilding> buildings;
};

class CityConfig final : public Current<CityConfig> {
public:
    const CityCosts* getCity(int cityId) const; // this and the next one: null when there is none
    const BuildingStage* getStage(int cityId, int buildingId, int stage) const;
    const std::vector<CityCosts>& getList() const { return cities; }

    // What the server gives for a finished city, and for the first stage of all its buildings. Shown
    // beforehand.
    const std::vector<AwardItem>& awards() const { return finished; }
    const std::vector<AwardItem>& levelOneAwards() const { return begun; }

private:
    void read();

    std::vector<CityCosts> cities;
    std::vector<AwardItem> finished;
    std::vector<AwardItem> begun;
    Connection reading = readAssets([this] { read(); });
};
inline CityConfig& cityConfig() {
    return CityConfig::alive();
}

std::string cityName(int cityId); // as the player reads it
// The sprite sheets of the city's build panel and diary. Screens that open these load them beforehand.
std::vector<std::string> cityWindowSheets(int cityId);

// The picture of a building at a stage: as it will look, or as a sketch of a stage that is still far off.
std::string buildingIcon(int cityId, int buildingId, int stage);
std::string buildingSketch(int cityId, int buildingId, int stage);
