// The player's friends, as the server tells of them. They are kept as long as the player plays: a friend goes
// only when the player removes him.
#pragma once

#include "base/current.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

struct FriendRecord {
    int64_t accountId = 0;
    std::string nickname;
    int headImage = 1;
    int maxPassedLevelId = 0;
    int totalStar = 0;
    bool isTwoWayFriend = false; // each has the other as a friend
    int64_t lastLoginTime = 0;   // seconds since the epoch
    int totalCityProgress = 0;
};

class FriendHelper final : public Current<FriendHelper> {
public:
    FriendHelper();

    void addFriend(const std::vector<FriendRecord>& told);
    void deleteFriend(const std::vector<int64_t>& accountIds);

    bool isFriend(int64_t accountId) const { return friends.contains(accountId); }
    const FriendRecord* getFriendInfo(int64_t accountId) const; // or null
    std::vector<FriendRecord> getFriendList() const;
    // Those who are friends both ways come first, and the furthest among them.
    std::vector<FriendRecord> getSortedFriendList() const;
    // Those who have just passed this level, and no later one.
    std::vector<FriendRecord> getFriendByMaxLevel(int levelId) const;

private:
    std::map<int64_t, FriendRecord> friends;
};

inline FriendHelper& friendHelper() {
    return FriendHelper::alive();
}

// Of a list of players as messages hold them.
template <typename Messages>
std::vector<FriendRecord> friendRecordsOf(const Messages& messages) {
    std::vector<FriendRecord> records;
    for (const auto& message : messages)
        records.push_back({message.accountid(), message.nickname(), message.headimage(),
                           message.maxpassedlevelid(), message.totalstar(), message.istwowayfriend(),
                           message.lastlogintime(), message.totalcityprogress()});
    return records;
}
