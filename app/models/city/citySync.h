// The cities' exchange with the servers: it tells what was built and collected, and brings what another phone
// has built. Rewards and speed-ups are asked for here, too, since the servers decide by what they were told.
// The rules of building are in cityBuildInfoHelper.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/network/rpcDefine.h"
#include "engine/core/signal.h"

#include <functional>

class CitySync final {
public:
    using Callback = std::function<void(ErrorCode)>;

    CitySync();

    // Tells the servers what they don't know yet. With `needServerData` they are asked for all cities, unless
    // they have already sent them.
    static void sync(bool needServerData, const Callback& callback = {});
    // Claims the city's reward for finished houses, or the one for first stages. On success, the player
    // already has the goods when the callback gets the result.
    using RewardMethod = RpcMethod<clientToServerMsg::GetCityRewardRequest, clientToServerMsg::AwardResponse>;
    static void claim(const RewardMethod& reward, int cityId, const Callback& callback);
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
