// Weighted draws for the rules and the screens. `chance` must have a function `random(low, high)`, which
// returns a whole number, both ends included.
#pragma once

#include <cstddef>

// Draws an entry by its weight and returns its index.
template <typename Chance, typename Entries>
size_t drawByWeight(Chance&& chance, const Entries& entries) {
    int total = 0;
    for (const auto& entry : entries)
        total += entry.weight;
    const int drawn = chance.random(1, total);
    int sum = 0;
    size_t index = 0;
    for (const auto& entry : entries) {
        sum += entry.weight;
        if (drawn <= sum)
            break;
        ++index;
    }
    return index;
}
