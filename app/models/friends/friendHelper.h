// The player's friends, as the server last described them. A friend missing from a later answer stays: only
// the player can remove one.
#pragma once

#include "base/current.h"
#include "engine/core/signal.h"

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

struct FriendRecord {
    int64_t accountId = 0;
    std::string nickname;
    int headImage = 1;
    int maxPassedLevelId = 0;
    int totalStar = 0;
    bool isTwoWayFriend = false; // both have added each other
    int64_t lastLoginTime = 0;   // seconds since the epoch
    int totalCityProgress = 0;

    bool operator==(const FriendRecord&) const = default;
};

class FriendHelper final : public Current<FriendHelper> {
public:
    FriendHelper();

    // Asks the server for all friends, and calls back in any case.
    void sync(std::function<void()> callback = {});
    // Does so when the last question wasn't answered. That also happens by itself after each login.
    void syncMissing();

    void addFriend(const std::vector<FriendRecord>& told);
    void deleteFriend(const std::vector<int64_t>& accountIds);

    bool isFriend(int64_t accountId) const { return friends.contains(accountId); }
    const FriendRecord* getFriendInfo(int64_t accountId) const; // or null
    std::vector<FriendRecord> getFriendList() const;
    // Mutual friends come first; among them, those who have passed the most levels.
    std::vector<FriendRecord> getSortedFriendList() const;
    // Friends whose highest passed level is this one.
    std::vector<FriendRecord> getFriendByMaxLevel(int levelId) const;

private:
    std::map<int64_t, FriendRecord> friends;
    bool isMissing = false;
    Connection afterLogin;
};

inline FriendHelper& friendHelper() {
    return FriendHelper::alive();
}

// Reads a list of players from a message.
template <typename Messages>
std::vector<FriendRecord> friendRecordsOf(const Messages& messages) {
    std::vector<FriendRecord> records;
    for (const auto& message : messages)
        records.push_back({message.accountid(), message.nickname(), message.headimage(),
                           message.maxpassedlevelid(), message.totalstar(), message.istwowayfriend(),
                           message.lastlogintime(), message.totalcityprogress()});
    return records;
}
