// Chance. The game draws everything from one generator, so that a seed repeats a whole run.
#pragma once

#include <cstdint>

class Random {
public:
    explicit Random(uint64_t seed = 1) { reseed(seed); }

    void reseed(uint64_t seed);

    // A whole number from `low` to `high`, both included.
    int integer(int low, int high);

    // A number from 0 up to, but without, 1.
    double real();

private:
    uint64_t next();

    uint64_t state = 0;
};
