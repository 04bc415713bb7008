// Shared by the windows of infinite runs: the names of players, and a ranking as a row of cards.
#pragma once

#include "app/ui/ranking.h"
#include "engine/stage/action.h"

class Label;
class ListView;

// The friend's nickname, or a replacement when there is none.
std::string nameOfFriend(int64_t accountId, const std::string& nickname);

// Shows a ranking in place of the list's contents. Returns the player's own rank; 0 if he isn't in it.
int showRanking(ListView& list, const std::vector<RankEntry>& ranking);
// For the text that stands in place of an empty list. It appears only when the server's answer takes a while.
Action appearWhenLate();
