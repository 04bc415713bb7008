#include "base/random.h"

#include "base/errors.h"

void Random::reseed(uint64_t seed) {
    state = seed;
}

// SplitMix64: good enough for a game, the same on every machine, and every seed is a good one.
uint64_t Random::next() {
    uint64_t mixed = state += 0x9e3779b97f4a7c15;
    mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9;
    mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
    return mixed ^ (mixed >> 31);
}

int Random::integer(int low, int high) {
    require(low <= high, "Random::integer: empty range");
    const uint64_t range = static_cast<uint64_t>(static_cast<int64_t>(high) - low) + 1;
    return static_cast<int>(low + static_cast<int64_t>((next() >> 32) * range >> 32));
}

double Random::real() {
    return static_cast<double>(next() >> 11) * 0x1p-53;
}
