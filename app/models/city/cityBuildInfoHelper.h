// The cities of the player's journey. Stars won in a city's levels pay for its houses. A house takes time to
// build, and then grows gifts and stories.
//
// A stage is first paid for (`updateCityStarNum`), then under construction (`onCountDown`), and finally
// finished (`onEndBuilding`). The city on the screen decides when each step happens, since its animations
// must fit. Construction goes on while the game is closed. Cities, buildings and stages count from 1.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/models/city/cityRecords.h"
#include "app/network/rpcDefine.h"
#include "base/current.h"
#include "engine/files/keptFile.h"

#include <functional>
#include <memory>

// Whether the next stage of a building can be begun.
enum class BuildAnswer {
    START_BUILDING,
    STARS_NOT_ENOUGH,
    BUILDING_PROCESS, // a stage is already under construction, or all are finished
};

class CityBuildInfoHelper final : public Current<CityBuildInfoHelper> {
public:
    using Callback = std::function<void(ErrorCode)>;

    explicit CityBuildInfoHelper(const Files::Path& accountFolder);

    const std::vector<CityRecord>& getCityInfos() const { return state.cities; }
    // The city and the building must exist, for this and the next one.
    CityRecord& onGetCityInfo(int cityId);
    BuildingRecord& onGetBuildingInfo(int cityId, int buildingId);
    void save();

    int getCityStarsNum(int cityId) const; // stars that haven't been spent yet
    void setCityStarsNum(int cityId, int stars);
    int getCityProgress(int cityId) const; // stars that have been spent on houses
    int getTotalCityProgress() const;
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
    // `speedUp` finishes the stage under construction for gold, and the callback gets the result. The price
    // falls with the time that is left.
    int speedUpPrice(int cityId, int buildingId);
    static void speedUp(int cityId, int buildingId, const Callback& callback);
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

    // ---- With the server ----

    // Sends the server what was built and collected, and takes over what it knows better. With
    // `needServerData` it is asked for all cities, unless it has already sent them. The callback gets the
    // result. While an earlier answer is still to come, this waits for it.
    static void sync(bool needServerData, Callback callback = {});
    // Claims the city's reward for finished houses, or the one for first stages. The callback gets the
    // result; on success, the player already has the goods.
    using RewardMethod = RpcMethod<clientToServerMsg::GetCityRewardRequest, clientToServerMsg::AwardResponse>;
    static void claim(const RewardMethod& reward, int cityId, const Callback& callback);
    // Tells the server of everything once more, since it has lost what it knew.
    void tellAgain();
    // Called when the server's levels have replaced the phone's. Asks for the cities that belong to them.
    void onLevelsReplaced();

private:
    using Cities = std::vector<CityRecord>;
    struct Exchange;

    const CityRecord* find(int cityId) const;
    bool take(const clientToServerMsg::SynchronizeCityInfoResponse& reply, const Cities& told);

    CityState state;
    KeptFile file;
    std::weak_ptr<Exchange> exchange; // exists while the server's answer is still to come
};

inline CityBuildInfoHelper& cityBuildInfoHelper() {
    return CityBuildInfoHelper::alive();
}
