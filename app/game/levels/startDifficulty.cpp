/*
 * Averages the player's failure ratios from earlier levels and turns what lies above 1 into a
 * whole difficulty number.
 */
#include "app/game/levels/startDifficulty.h"

#include <algorithm>
#include <cmath>

double skillValueOf(const std::vector<FaredLevel>& before) {
    if (before.empty())
        return 1;
    double sum = 0;
    // Adding 1 on both sides avoids a division by zero: 2 failures where 0 were expected give 3.
    for (const FaredLevel& level : before)
        sum += (level.failures + 1.0) / (level.expectedFailures + 1.0);
    return sum / static_cast<double>(before.size());
}

int startDifficulty(int expectedFailures, double skillValue) {
    const double excess = skillValue - 1;
    // With 4 expected failures and a skill value of 1.5, 4 * 0.5 + 0.5 is 2.5, which becomes 2.
    return static_cast<int>(
        std::floor(std::max(expectedFailures * excess + std::clamp(excess, 0.5, 2.0), 0.0)));
}
