// How difficult a level is for a player at its start. Players who did worse in the levels before than the
// makers expected get easier colours right from the first move.
#pragma once

#include <vector>

// How many of the levels before are looked at.
constexpr int LEVELS_THAT_TELL = 5;

struct FaredLevel {
    int failures = 0;
    int expectedFailures = 0;
};

// How often the player failed, compared with what was expected: 1 is as expected, 2 is twice as often.
double skillValueOf(const std::vector<FaredLevel>& before);

// The player's difficulty number at the start of the level. The higher it is, the easier the level.
int startDifficulty(int expectedFailures, double skillValue);
