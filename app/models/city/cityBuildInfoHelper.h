// The cities of the player's journey: the stars that were won in their levels pay for houses, which take
// their time to rise, and grow gifts and stories.
//
// A stage goes from paid (`updateCityStarNum`) over its time (`onCountDown`) to standing (`onEndBuilding`);
// the city on the screen decides when, as its animations need it. All goes by the clock, so a stage goes on
// while the game is closed. Cities, buildings and stages count from 1.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/models/city/cityRecords.h"
#include "base/current.h"
#include "engine/files/keptFile.h"

#include <functional>

namespace clientToServerMsg {
class SynchronizeCityInfoResponse;
}

// Whether the next stage of a building can be begun.
enum class BuildAnswer {
    START_BUILDING,
    STARS_NOT_ENOUGH,
    BUILDING_PROCESS, // one is under construction, or none is left
};

class CityBuildInfoHelper final : public Current<CityBuildInfoHelper> {
public:
    explicit CityBuildInfoHelper(const Files::Path& accountFolder);

    const std::vector<CityRecord>& getCityInfos() const { return state.cities; }
    // These two of a city and a building that exist.
    CityRecord& onGetCityInfo(int cityId);
    BuildingRecord& onGetBuildingInfo(int cityId, int buildingId);
    void save();

    int getCityStarsNum(int cityId) const; // those that can still be paid
    void setCityStarsNum(int cityId, int stars);
    int getCityProgress(int cityId) const; // those that were
    int getTotalCityProgress() const;
    // Every star that was won counts, also one that came from another phone.
    void countWonStars();

    // ---- Building ----

    BuildAnswer ifCanStartBuild(int cityId, int buildingId);
    bool isCanBuild(int cityId) const; // some building
    // Asks the city on the screen to begin.
    static void delayBuild(int cityId, int buildingId);
    // Pays the next stage and begins it; answers what it has cost. 0: it can't be begun.
    int updateCityStarNum(int cityId, int buildingId);
    // The last star has arrived.
    static void onStartBuilding(int cityId, int buildingId);
    // The seconds left, 0 or less when the time is up; -1 when nothing is under construction.
    double onCountDown(int cityId, int buildingId);
    // Ends what is under construction for gold: what all of it costs, by the time that is left. The callback
    // hears how it went.
    int speedUpPrice(int cityId, int buildingId);
    void speedUp(int cityId, int buildingId, std::function<void(ErrorCode)> callback);
    void onEndBuilding(int cityId, int buildingId);
    bool onGetCityBuildingStatus(int cityId) const; // whether all of it stands

    // ---- Bubbles ----

    void onCreateBubble(int cityId, int buildingId, const BubbleRow& row, bool isAuto);
    // Lets a building grow one, when it is time, and answers it.
    std::optional<BubbleRow> onUpdateBubble(int cityId, int buildingId);
    // Takes the bubble away and answers what it gives, grown as it is.
    std::optional<BubbleRow> onDestroyBubble(int cityId, int buildingId);

    // ---- Stories and the diary ----

    void onActiveStory(int cityId, int storyId);
    bool isFullActiveStory(int cityId) const;

    // Rewards that can be claimed there: of finished cities, and of groups of stories.
    int onGetDiaryAwardCount() const;

    // ---- With the server ----

    // Tells the server what was begun and collected, and takes over what it knows better. It is asked for all
    // cities when `needServerData` says so and it hasn't told them yet. The callback hears how it went.
    static void sync(bool needServerData, std::function<void(ErrorCode)> callback = {});
    // The server's levels have replaced those of the phone; their cities come with the next synchronisation.
    void onLevelsReplaced();

private:
    using Cities = std::vector<CityRecord>;

    const CityRecord* find(int cityId) const;
    bool take(const clientToServerMsg::SynchronizeCityInfoResponse& reply, const Cities& told);

    CityState state;
    KeptFile file;
};

inline CityBuildInfoHelper& cityBuildInfoHelper() {
    return CityBuildInfoHelper::alive();
}
