/*
 * Measures how loud the loudest stretch of a stereo sound is, weighted for a phone's speaker and
 * the human ear. Each channel runs through its own chain of four filters, and the squared results
 * of both are added sample by sample. A window then slides over these sums, and its largest total
 * is turned into decibels.
 */
#include "art/sound/loudness.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {
// A filter of second order. It keeps only what is above a frequency, or makes that louder.
class Filter {
public:
    static Filter keepAbove(double frequency, double quality, int rate) {
        // The frequency must stay below half the rate, where the tangent has no finite value.
        const double k = std::tan(std::numbers::pi * frequency / rate);
        // The factors add up to zero, so a constant signal is removed completely.
        return {{1, -2, 1}, k, quality};
    }
    static Filter lift(double frequency, double decibels, double quality, int rate) {
        const double k = std::tan(std::numbers::pi * frequency / rate);
        const double high = std::pow(10, decibels / 20);
        const double band = std::pow(high, 0.4996667741545416);
        return {{high + band * k / quality + k * k, 2 * (k * k - high), high - band * k / quality + k * k},
                k,
                quality};
    }

    double operator()(double in) {
        const double out = before[0] * in + first;
        // The order matters: `out` is needed here, and `second` must still hold the value from the
        // previous sample.
        first = before[1] * in - after[0] * out + second;
        second = before[2] * in - after[1] * out;
        return out;
    }

private:
    Filter(std::vector<double> numerator, double k, double quality) : before(std::move(numerator)) {
        // Dividing by this makes the factor of the current output 1, so it need not be stored.
        const double scale = 1 + k / quality + k * k;
        for (double& factor : before)
            factor /= scale;
        after = {2 * (k * k - 1) / scale, (1 - k / quality + k * k) / scale};
    }

    std::vector<double> before;
    std::vector<double> after;
    double first = 0;
    double second = 0;
};

// Adds the power of each sample as one hears it from a phone: the first two filters stand for the speaker,
// the other two for the ear, as in ITU-R BS.1770.
void addPower(std::vector<double>& power, const std::vector<float>& channel, int rate) {
    // New filters for each channel, since they remember earlier samples. The first two together
    // form a steep Butterworth filter of fourth order.
    Filter filters[] = {Filter::keepAbove(450, 0.5412, rate), Filter::keepAbove(450, 1.3066, rate),
                        Filter::lift(1681.97, 3.99984, 0.707175, rate),
                        Filter::keepAbove(38.1355, 0.500327, rate)};
    for (std::size_t i = 0; i < channel.size(); ++i) {
        double sample = channel[i];
        // By reference, or the memory of the filters would be lost after each sample.
        for (Filter& filter : filters)
            sample = filter(sample);
        power[i] += sample * sample;
    }
}
} // namespace

double loudestMoment(const std::vector<float>& left, const std::vector<float>& right, int rate,
                     double seconds) {
    // The right channel must not be longer than the left, whose length sets the size here.
    std::vector<double> power(left.size());
    addPower(power, left, rate);
    addPower(power, right, rate);
    // Must come to at least one sample, because it is a divisor below.
    const auto window = static_cast<std::size_t>(seconds * rate);
    double sum = 0;
    double loudest = 0;
    for (std::size_t i = 0; i < power.size(); ++i) {
        // With a window of 3, sample 3 enters as sample 0 leaves. A sound shorter than the window
        // counts as if silence followed it.
        sum += power[i] - (i >= window ? power[i - window] : 0);
        loudest = std::max(loudest, sum);
    }
    // The lower limit keeps the logarithm finite: silence gives about -100.7.
    return -0.691 + 10 * std::log10(std::max(loudest / static_cast<double>(window), 1e-10));
}
