#include "app/network/rpcDefine.h"

namespace rpc {

constexpr RpcName names[] = {synchronizeRequest,
                             synchronizeLevelRequest,
                             synchronizeCityInfoRequest,
                             logSynchronize,
                             ping,
                             getFriendInfo,
                             addFriendRequest,
                             removeFriendRequest,
                             recommendFriendRequest,
                             getFriendCityInfoRequest,
                             getFriendLevelRank,
                             getMailRequest,
                             procMailRequest,
                             askFriendForStrengthRequest,
                             getFriendListForStrengthRequesst,
                             receiveStrengthInfoRequest,
                             receiveStrengthRequest,
                             getSigninInfo2Requeset,
                             getSigninAward2Request,
                             getTaskListRequest,
                             getTaskRewardRequest,
                             starAwardRequest,
                             getUpdatePrize,
                             getStoreInfo,
                             buyItem,
                             getPushGiftRequest,
                             getPushGiftSellRequest,
                             getNewbieGiftInfoRequest,
                             getNewbieGiftRequest,
                             day2ActiviityInfoRequest,
                             day2ActivityAwardRequest,
                             getCityRewardRequest,
                             getCityLevelOneRewardRequest,
                             reduceBuildCdRequest,
                             infiniteModeRequest,
                             infiniteModeRankRequest,
                             getFriendInfiniteModeRankRequest,
                             infiniteModeAwardRequest,
                             infiniteModeInviteRequest,
                             enterInfiniteMode,
                             exitInfiniteMode,
                             infiniteModeWinRequest,
                             sendGameResume,
                             syncBaseInfo,
                             deliverItemNotify};

std::span<const RpcName> all() {
    return names;
}

} // namespace rpc
