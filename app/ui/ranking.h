// Rankings of players by score, for several windows. The rows are copies of the look "rankRow".
#pragma once

#include "engine/stage/node.h"

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

struct RankEntry {
    int64_t accountId = 0;
    std::string nickname;
    int headImage = 1;
    int score = 0;
};

// The reply describes players by several lists that belong together. Entries that are missing from one list
// are left out.
template <typename Response>
std::vector<RankEntry> readRanking(const Response& reply) {
    std::vector<RankEntry> entries;
    const int count = std::min(
        {reply.accountids_size(), reply.nickname_size(), reply.headimage_size(), reply.score_size()});
    for (int i = 0; i < count; ++i)
        entries.push_back({reply.accountids(i), reply.nickname(i), reply.headimage(i), reply.score(i)});
    return entries;
}

constexpr int HEADS = 9; // the pictures that players can choose from
// The picture of a player; the first one when the number is unknown.
std::string headPicture(int headImage);
// Empty for all ranks after the third.
std::string medalPicture(int rank);

void showInRow(Node& row, int rank, const RankEntry& entry);
