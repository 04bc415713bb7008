// How hard a level is for this player. Levels whose design has a difficulty record hand out easier colours to
// those who fare worse than its makers expected.
#pragma once

// The number that a level starts with: the higher, the easier. 0 for a level that is the same for everyone.
int getDifficulty(int levelId);

// The same before any attempt at the level: it comes of the five levels before.
int getInitialDifficulty(int levelId);

// 1 fares as expected in the levels before, 2 fails twice as often.
double getSkillValue(int levelId);
