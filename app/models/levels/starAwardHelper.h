// Awards for the stars of all levels together, one milestone after another.
#pragma once

struct StarAward;

// The next award to claim. When all have been claimed, the last one.
const StarAward& getNextAwardConfig();
int getNextAwardStarNum();
bool canGetAward();
// How many awards have been claimed, also on other phones.
int countClaimedAwards();
