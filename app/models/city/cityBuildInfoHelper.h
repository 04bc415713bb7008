// The cities of the player's journey. Stars won in a city's levels pay for its houses. A house takes time to
// build, and then grows gifts and stories.
//
// A stage is first paid for (`updateCityStarNum`), then under construction (`onCountDown`), and finally
// finished (`onEndBuilding`). The city on the screen decides when each step happens, since its animations
// must fit. Construction goes on while the game is closed. Cities, buildings and stages count from 1.
#pragma once

#include "app/models/city/cityRecords.h"
#include "base/current.h"
#include "engine/files/keptFile.h"

#include <optional>
#include <vector>

// Whether the next stage of a building can be begun.
enum class BuildAnswer {
    START_BUILDING,
    STARS_NOT_ENOUGH,
    BUILDING_PROCESS, // a stage is already under construction, or all are finished
};

class CityBuildInfoHelper final : public Current<CityBuildInfoHelper> {
public:
    explicit CityBuildInfoHelper(const Files::Path& accountFolder);

    const std::vector<CityRecord>& getCityInfos() const { return state.cities; }
    // The city and the building must exist, for this and the next one.
    CityRecord& onGetCityInfo(int cityId);
    BuildingRecord& onGetBuildingInfo(int cityId, int buildingId);
    void save();
    bool isStorageFull() const { return file.hasFailed(); }

    int getCityStarsNum(int cityId) const; // stars that haven't been spent yet
    void setCityStarsNum(int cityId, int stars);
    int getCityProgress(int cityId) const; // stars that have been spent on houses
    int getTotalCityProgress() const;
    // Whether the journey can go on from here, once all levels are won. The first city asks for no houses.
    bool isBuiltEnough(int cityId) const;
    // Counts the stars of all won levels again, including levels won on another phone.
    void countWonStars();

    // ---- Building ----

    BuildAnswer ifCanStartBuild(int cityId, int buildingId);
    bool isCanBuild(int cityId) const; // whether any building of the city can be begun
    // Asks the city on the screen to begin this building.
    static void delayBuild(int cityId, int buildingId);
    // Pays for the next stage and begins it. Returns its price in stars, or 0 when it can't be begun.
    int updateCityStarNum(int cityId, int buildingId);
    // Called when the last of the flying stars has reached the building.
    static void onStartBuilding(int cityId, int buildingId);
    // Seconds until the stage is finished; 0 or less when the time is over, and -1 when nothing is under
    // construction.
    double onCountDown(int cityId, int buildingId);
    // In gold, for finishing the stage under construction now. It falls with the time that is left.
    int speedUpPrice(int cityId, int buildingId);
    void onEndBuilding(int cityId, int buildingId);
    bool onGetCityBuildingStatus(int cityId) const; // whether all buildings are finished

    // ---- Bubbles ----

    void onCreateBubble(int cityId, int buildingId, const BubbleRow& row, bool isAuto);
    // Grows a new bubble on the building when it is time, and returns it.
    std::optional<BubbleRow> onUpdateBubble(int cityId, int buildingId);
    std::vector<int> growBubbles(int cityId); // on all of its buildings; returns those with a new one
    // Removes the bubble and returns its gift, including what has grown meanwhile.
    std::optional<BubbleRow> onDestroyBubble(int cityId, int buildingId);

    // ---- Stories and the diary ----

    void onActiveStory(int cityId, int storyId);
    bool isFullActiveStory(int cityId) const;

    // How many rewards can be claimed in the diary: for finished cities, and for complete groups of stories.
    int onGetDiaryAwardCount() const;

    // Whether the servers have already sent this account's cities.
    bool hasServerCities() const { return state.hasServerCities; }
    void setHasServerCities(bool hasThem) { state.hasServerCities = hasThem; }

private:
    const CityRecord* find(int cityId) const;

    CityState state;
    KeptFile file;
};

inline CityBuildInfoHelper& cityBuildInfoHelper() {
    return CityBuildInfoHelper::alive();
}
