// Random numbers. All of the game's random events use one generator, so that a run can be repeated with the
// same seed.
#pragma once

#include <cstdint>

class Random {
public:
    explicit Random(uint64_t seed = 1) { reseed(seed); }

    void reseed(uint64_t seed);

    // A whole number from `low` to `high`, both included.
    int integer(int low, int high);

    // A number that is at least 0 and less than 1.
    double real();

private:
    uint64_t next();

    uint64_t state = 0;
};
