// Keeps the sum of many sounds within what a sound card can play. If what is too high were cut off, it would
// crackle, so the sound is turned down for a moment instead.
#pragma once

#include <cstddef>
#include <cstdint>

class PeakGuard {
public:
    // Makes room for the sum: the mixer plays each sound at this share of its volume.
    static constexpr double SHARE = 0.5;

    // Brings the mixed sound back to full volume. Its samples belong to the left and the right channel in
    // turn.
    void restore(int16_t* samples, size_t count);

private:
    float gain = 1;
};
