// What the player has, and how rewards become the player's.
#pragma once

#include <vector>

class Json;

// One line of a reward.
struct AwardItem {
    int itemId = 0;
    int count = 0;
    int cdkey = 0; // instead of a count: of a gold leaf that lay on a board
};
std::vector<AwardItem> readAwardItems(const Json& rows);

int getGold();
int getSilver();
int getStrength(); // energy

// Into the player's record, at once; the screens play their animation afterwards.
void receiveItems(const std::vector<AwardItem>& awards);
