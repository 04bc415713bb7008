// The cities' exchange with the servers: it tells what was built and collected, and brings what another phone
// has built. Rewards and speed-ups are asked for here, too, since the servers decide by what they were told.
// The rules of building are in cityBuildInfoHelper.
#pragma once

#include "app/config/awardItem.h"
#include "app/messages/rpcEnum.h"
#include "app/network/rpcDefine.h"
#include "engine/core/signal.h"

#include <functional>
#include <vector>

class CitySync final {
public:
    using Callback = std::function<void(ErrorCode)>;

    CitySync();

    // Tells the servers what they don't know yet. With `needServerData` they are asked for all cities, unless
    // they have already sent them.
    static void sync(bool needServerData, const Callback& callback = {});
    // Claims the city's reward for finished houses, or the one for first stages. On success, the player
    // already has the goods when the callback is told of them.
    using RewardMethod = RpcMethod<clientToServerMsg::GetCityRewardRequest, clientToServerMsg::AwardResponse>;
    using RewardCallback = std::function<void(ErrorCode, const std::vector<AwardItem>& goods)>;
    static void claim(const RewardMethod& reward, int cityId, const RewardCallback& callback);
    // Finishes the stage under construction for gold.
    static void speedUp(int cityId, int buildingId, const Callback& callback);

    // Asks for all cities once more: the servers' levels have replaced the phone's, or the servers have lost
    // or refused something. What they don't know any more is told again.
    static void askAgain();

private:
    static void take(const clientToServerMsg::SynchronizeCityInfoRequest& told,
                     const clientToServerMsg::SynchronizeCityInfoResponse& reply);

    Connection reaching;
};
