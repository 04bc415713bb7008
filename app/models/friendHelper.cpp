/*
 * Holds the friend list from the latest `getFriendInfo` answer and picks friends out of it by
 * level.
 */
#include "app/models/friendHelper.h"

#include "app/network/rpcService.h"
#include "messages/client2server.pb.h"

#include <algorithm>
#include <iterator>

using namespace clientToServerMsg;

FriendHelper::FriendHelper() {
    rpcService().registerModelHandler(
        rpc::getFriendInfo,
        [](const auto&, const GetFriendInfoResponse& reply) {
            std::vector<FriendRecord>& friends = friendHelper().friends;
            // An answer replaces the whole list. Without clearing, friends would appear twice
            // after a second answer, and removed ones would stay.
            friends.clear();
            for (const FriendInfo& info : reply.info())
                friends.push_back({info.accountid(), info.nickname(), info.headimage(),
                                   info.maxpassedlevelid(), info.totalstar()});
        });
}

std::vector<FriendRecord> FriendHelper::getFriendByMaxLevel(int levelId) const {
    std::vector<FriendRecord> found;
    // Copies the matches in list order; nobody at this level gives an empty result.
    std::ranges::copy_if(friends, std::back_inserter(found),
                         [levelId](const FriendRecord& one) { return one.maxPassedLevelId == levelId; });
    return found;
}
