// Keeps the sum of many sounds within what a sound card can play. Cut off, it would crackle; so it is turned
// down for a moment wherever it is too high.
#pragma once

#include <cstddef>
#include <cstdint>

class PeakGuard {
public:
    // Makes room for sums: whoever mixes gives each sound this share of its volume.
    static constexpr double SHARE = 0.5;

    // Brings a mix of two channels, in samples one after the other, back to full volume.
    void restore(int16_t* samples, size_t count);

private:
    float gain = 1;
};
