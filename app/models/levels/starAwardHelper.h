// Awards for the stars of all levels together, one milestone after another.
#pragma once

struct StarAward;

// The one to be claimed next. Once all have been, the last one stays.
const StarAward& getNextAwardConfig();
int getNextAwardStarNum();
bool canGetAward();
