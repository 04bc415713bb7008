#pragma once

#include <vector>

// How loud the loudest moment of a sound is when a phone plays it, whose speaker plays hardly anything below
// 450 Hz. The moment lasts `seconds`. The result is in LUFS: an explosion has -15, soft music -25. Samples
// are from -1 to 1; both channels have the same number of them.
double loudestMoment(const std::vector<float>& left, const std::vector<float>& right, int rate,
                     double seconds);
