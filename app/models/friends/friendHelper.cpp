/*
 * Keeps friends in a map by account id and merges into it what the server's answers tell.
 * `addFriend` and `deleteFriend` make the changes and then announce them with an event, while
 * `isMissing` records whether the last `sync` failed, so that a login can repeat it.
 */
#include "app/models/friends/friendHelper.h"

#include "app/event/eventBus.h"
#include "app/network/rpcService.h"
#include "messages/client2server.pb.h"

#include <algorithm>
#include <tuple>

FriendHelper::FriendHelper() {
    // Both replies carry their players in `info`, so one generic handler serves a full list as
    // well as newly added friends.
    const auto add = [this](const auto&, const auto& reply) { addFriend(friendRecordsOf(reply.info())); };
    rpcService().registerModelHandler(rpc::getFriendInfo, add);
    rpcService().registerModelHandler(rpc::addFriendRequest, add, [this] { sync(); });
    rpcService().registerModelHandler(
        rpc::removeFriendRequest, [this](const clientToServerMsg::RemoveFriendRequest& request, const auto&) {
            deleteFriend({request.accountids().begin(), request.accountids().end()});
        });
    afterLogin = rpcService().logined.connect([this] { syncMissing(); });
}

void FriendHelper::sync(std::function<void()> callback) {
    rpcService().ask(rpc::getFriendInfo, plainRequest(),
                     [callback = std::move(callback)](const clientToServerMsg::GetFriendInfoResponse& reply) {
                         // The flag is set before the callback runs and on success is cleared
                         // again. The records themselves come in through the handler registered in
                         // the constructor.
                         friendHelper().isMissing = errorCodeOf(reply) != ErrorCode::SUCCESS;
                         if (callback)
                             callback();
                     });
}

void FriendHelper::syncMissing() {
    // A question that still waits for the login is enough. With another one behind it, servers that hang up
    // on it would be asked for ever.
    if (isMissing && !rpcService().isUnderWay(rpc::getFriendInfo))
        sync();
}

void FriendHelper::addFriend(const std::vector<FriendRecord>& told) {
    // A known account is overwritten and a new one inserted; if an id occurs twice, the later
    // record wins.
    for (const FriendRecord& one : told)
        friends[one.accountId] = one;
    eventBus().dispatch(eventType::fresh_task_status);
}

void FriendHelper::deleteFriend(const std::vector<int64_t>& accountIds) {
    // Ids that aren't in the map are passed over.
    for (const int64_t accountId : accountIds)
        friends.erase(accountId);
    eventBus().dispatch(eventType::fresh_task_status);
}

// The pointer stays valid until this friend is deleted; a later `addFriend` updates the record it
// points to.
const FriendRecord* FriendHelper::getFriendInfo(int64_t accountId) const {
    const auto found = friends.find(accountId);
    return found == friends.end() ? nullptr : &found->second;
}

std::vector<FriendRecord> FriendHelper::getFriendList() const {
    std::vector<FriendRecord> list;
    for (const auto& [accountId, one] : friends)
        list.push_back(one);
    return list;
}

std::vector<FriendRecord> FriendHelper::getSortedFriendList() const {
    std::vector<FriendRecord> list = getFriendList();
    // Compares from the highest down, so a mutual friend at level 10 comes before a one-sided one
    // at level 90. Full ties keep the map's order by account id.
    std::ranges::stable_sort(list, std::greater(), [](const FriendRecord& one) {
        return std::tuple(one.isTwoWayFriend, one.maxPassedLevelId, one.totalStar);
    });
    return list;
}

std::vector<FriendRecord> FriendHelper::getFriendByMaxLevel(int levelId) const {
    std::vector<FriendRecord> list = getFriendList();
    std::erase_if(list, [levelId](const FriendRecord& one) { return one.maxPassedLevelId != levelId; });
    return list;
}
