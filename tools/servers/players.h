// Made-up players, so that rankings and friends' lists aren't empty.
#pragma once

#include "messages/client2server.pb.h"

#include <optional>
#include <string>
#include <vector>

// Always the same ones, the furthest first.
std::vector<clientToServerMsg::FriendInfo> madeUpPlayers();

// Those who are friends of everybody who has logged in with a social id.
std::vector<clientToServerMsg::FriendInfo> madeUpFriends(size_t most = 30);

struct RankedPlayer {
    int64_t accountId = 0;
    std::string nickname;
    int headImage = 1;
    int score = 0;
};
template <typename Response>
void tellRanking(const std::vector<RankedPlayer>& players, Response& response) {
    for (const RankedPlayer& player : players) {
        response.add_accountids(player.accountId);
        response.add_nickname(player.nickname);
        response.add_headimage(player.headImage);
        response.add_score(player.score);
    }
}
// How this many friends have done in a level, and the player, if he has won it. Always the same for a level.
clientToServerMsg::GetFriendLevelRankResponse rankFriends(int levelId, int friends,
                                                          const std::optional<RankedPlayer>& self);
