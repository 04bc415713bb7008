#pragma once

#include <vector>

// How loud the loudest moment of a sound is behind a phone's speaker, which plays hardly anything below 450
// Hz. In LUFS: a blast has -15, soft music -25. Samples run from -1 to 1; both channels have the same number
// of them.
double loudestMoment(const std::vector<float>& left, const std::vector<float>& right, int rate,
                     double seconds);
