// How hard a level is for this player. Some level designs adapt: they give easier colours to players who do
// worse than the makers expected.
#pragma once

// The level's difficulty number for the next attempt: the higher, the easier. 0 for a level that doesn't
// adapt.
int getDifficulty(int levelId);

// The number before the first attempt. It depends on how the player did in the five levels before.
int getInitialDifficulty(int levelId);

// How often the player fails, compared with what the makers expected for the levels before: 1 is as expected,
// 2 is twice as often.
double getSkillValue(int levelId);
