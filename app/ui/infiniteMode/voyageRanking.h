// What the windows of the endless voyage share: how players are called, and their ranking as a row of cards.
#pragma once

#include "app/ui/ranking.h"
#include "engine/stage/action.h"

class Label;
class ListView;

// A friend may have no name.
std::string nameOfFriend(int64_t accountId, const std::string& nickname);

// In place of what the list shows. Answers the player's own card and its place from 1 on, or null and 0.
struct OwnPlace {
    Node* card = nullptr;
    int rank = 0;
};
OwnPlace showRanking(ListView& list, const std::vector<RankEntry>& ranking);
// For the line that stands where the list is: it waits a moment for the server's answer.
Action appearWhenLate();
