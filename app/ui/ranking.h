// Players in the order of their scores, as windows show them. The rows are parts of the look "rankRow".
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

// A reply tells the players by lists that belong together place by place. What has no partner is left out.
template <typename Response>
std::vector<RankEntry> readRanking(const Response& reply) {
    std::vector<RankEntry> entries;
    const int count = std::min(
        {reply.accountids_size(), reply.nickname_size(), reply.headimage_size(), reply.score_size()});
    for (int i = 0; i < count; ++i)
        entries.push_back({reply.accountids(i), reply.nickname(i), reply.headimage(i), reply.score(i)});
    return entries;
}

// The first one for a head that doesn't exist.
std::string headPicture(int headImage);
// Only the first three ranks have one.
std::string medalPicture(int rank);

void showInRow(Node& row, int rank, const RankEntry& entry);
