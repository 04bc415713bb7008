// How hard a level begins. Whoever fared worse in the levels before than their makers expected gets easier
// colours from the first move on.
#pragma once

#include <vector>

// So many levels before a level tell how its player fares.
constexpr int LEVELS_THAT_TELL = 5;

struct FaredLevel {
    int failures = 0;
    int expectedFailures = 0;
};

// 1 fares as expected in these levels, 2 fails twice as often.
double skillValueOf(const std::vector<FaredLevel>& before);

// The number that the next level starts with: the higher, the easier.
int startDifficulty(int expectedFailures, double skillValue);
