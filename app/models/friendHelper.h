// The player's friends, as the server told of them last; none before that.
#pragma once

#include "base/current.h"

#include <cstdint>
#include <string>
#include <vector>

struct FriendRecord {
    int64_t accountId = 0;
    std::string nickname;
    int headImage = 1;
    int maxPassedLevelId = 0;
    int totalStar = 0;
};

class FriendHelper final : public Current<FriendHelper> {
public:
    FriendHelper();

    const std::vector<FriendRecord>& getFriendList() const { return friends; }
    // Those who have just passed this level, and no later one.
    std::vector<FriendRecord> getFriendByMaxLevel(int levelId) const;

private:
    std::vector<FriendRecord> friends;
};

inline FriendHelper& friendHelper() {
    return FriendHelper::alive();
}
