// Made-up players, so that rankings and lists of friends aren't empty.
#pragma once

#include "messages/client2server.pb.h"

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

// Always returns the same players, the most advanced ones first.
std::vector<clientToServerMsg::FriendInfo> madeUpPlayers();

// Their scores, which never change. 0 when they haven't played there.
int levelScoreOf(const clientToServerMsg::FriendInfo& player, int levelId);
int voyageScoreOf(const clientToServerMsg::FriendInfo& player);

struct RankedPlayer {
    int64_t accountId = 0;
    std::string nickname;
    int headImage = 1;
    int score = 0;
};
// The best hundred of those who have a score.
template <typename Response>
void tellRanking(std::vector<RankedPlayer> players, Response& response) {
    constexpr size_t RANKED = 100;
    std::erase_if(players, [](const RankedPlayer& player) { return player.score <= 0; });
    std::ranges::stable_sort(players, std::greater(), &RankedPlayer::score);
    players.resize(std::min(players.size(), RANKED));
    for (const RankedPlayer& player : players) {
        response.add_accountids(player.accountId);
        response.add_nickname(player.nickname);
        response.add_headimage(player.headImage);
        response.add_score(player.score);
    }
}
