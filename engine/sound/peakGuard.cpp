#include "engine/sound/peakGuard.h"

#include <algorithm>
#include <cstdlib>

void PeakGuard::restore(int16_t* samples, size_t count) {
    constexpr float HIGHEST = 32000;
    // The part of the missing volume that comes back with each sample. It takes about 150 ms.
    constexpr float BACK = 0.0003f;
    for (size_t i = 0; i + 1 < count; i += 2) {
        const float left = samples[i] / static_cast<float>(SHARE);
        const float right = samples[i + 1] / static_cast<float>(SHARE);
        gain = std::min(gain + (1 - gain) * BACK,
                        HIGHEST / std::max({std::abs(left), std::abs(right), HIGHEST}));
        samples[i] = static_cast<int16_t>(left * gain);
        samples[i + 1] = static_cast<int16_t>(right * gain);
    }
}
