/*
 * Calculates notes as rows of samples and mixes them into a sound with two channels. The
 * instruments return single notes, several of them as sums of fading sine waves from `ring`, and
 * Sound::add lays such a note over what is already there. After that, the whole sound can be given
 * an echo, closed to a loop, scaled and saved. `left` and `right` have the same length throughout,
 * which the loops over both rely on.
 */
#include "art/sound/synth.h"

#include "art/sound/loudness.h"
#include "art/sound/soundFile.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <utility>

namespace {
constexpr double TURN = 2 * std::numbers::pi;

struct Partial {
    double ratio; // factor for the note's frequency
    double volume;
    double decay; // seconds until it is only a third as loud
};

std::vector<float> ring(double frequency, double seconds, const std::vector<Partial>& partials) {
    std::vector<float> note(static_cast<std::size_t>(seconds * Sound::RATE));
    for (const Partial& partial : partials) {
        const double heard = frequency * partial.ratio;
        // Tones above half the sample rate (11025 Hz) would come back as wrong, lower ones, so the
        // limit is a little below. The marimba's 9.2 at 1200 Hz would be 11040 Hz and is left out.
        if (heard > Sound::RATE * 0.45)
            continue;
        // Each sample of a fading sine wave can be calculated from the last two. This takes a tenth of the
        // time of calling std::sin.
        const double fade = std::exp(-1 / (partial.decay * Sound::RATE));
        const double turned = 2 * fade * std::cos(TURN * heard / Sound::RATE);
        // The value that the wave would have had one sample before the start. With it and 0 as the
        // last value, the first `next` is volume * fade * sin(turn of one sample), which is just
        // what sample 1 should be.
        double older = -partial.volume / fade * std::sin(TURN * heard / Sound::RATE);
        double last = 0;
        for (float& sample : note) {
            sample += static_cast<float>(last);
            const double next = turned * last - fade * fade * older;
            older = std::exchange(last, next);
        }
    }
    // Without a short fade at both ends, there would be a click.
    const std::size_t out = std::min<std::size_t>(note.size(), Sound::RATE / 50);
    // The last sample becomes 0. This fade takes 441 samples, or 20 milliseconds; the one at the
    // beginning has just 30, about 1.4 milliseconds, so that the stroke stays sharp. Shorter notes
    // are faded over their whole length.
    for (std::size_t i = 0; i < out; ++i)
        note[note.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(out);
    const std::size_t in = std::min<std::size_t>(note.size(), 30);
    for (std::size_t i = 0; i < in; ++i)
        note[i] *= static_cast<float>(i) / static_cast<float>(in);
    return note;
}

// Adds an echo to one channel: four delays that feed back, and then two that spread the sound.
void addRoomTo(std::vector<float>& samples, double amount, int spread) {
    const std::vector<float> dry = samples;
    std::vector<float> wet(dry.size());
    // None of the delays is a multiple of another, so their echoes rarely coincide. `spread`
    // lengthens them for one channel, which makes the echo differ between left and right.
    for (const int delay : {601, 683, 743, 809}) {
        std::vector<float> echo(static_cast<std::size_t>(delay + spread));
        float soft = 0;
        for (std::size_t i = 0; i < dry.size(); ++i) {
            // `echo` is used as a ring: this place still has the value from echo.size() samples
            // ago, which has to be read before it is overwritten.
            float& held = echo[i % echo.size()];
            wet[i] += held * 0.25f;
            // Averaging with the value before it makes the echo duller with each pass. As 0.76 is
            // below 1, the feedback dies away.
            soft = held * 0.65f + soft * 0.35f;
            held = dry[i] + soft * 0.76f;
        }
    }
    for (const int delay : {225, 81}) {
        std::vector<float> line(static_cast<std::size_t>(delay + spread));
        for (std::size_t i = 0; i < wet.size(); ++i) {
            float& held = line[i % line.size()];
            // A single 1 comes out as -0.5 at once and then as 1, 0.5, 0.25 and so on, one delay
            // apart.
            const float out = held - 0.5f * wet[i];
            held = wet[i] + 0.5f * held;
            wet[i] = out;
        }
    }
    for (std::size_t i = 0; i < dry.size(); ++i)
        samples[i] = dry[i] + wet[i] * static_cast<float>(amount);
}

// Turns the sound down for some milliseconds around each peak. If the peaks were cut off instead, it would
// crackle.
void bendPeaks(std::vector<float>& left, std::vector<float>& right) {
    constexpr float HIGHEST = 0.85f;
    const float stay = std::exp(-1 / (0.004f * Sound::RATE));
    std::vector<float> gain(left.size());
    // HIGHEST takes part in the maximum, so softer samples get 1 and nothing is divided by 0. A
    // peak of 1.7 gets 0.5.
    for (std::size_t i = 0; i < gain.size(); ++i)
        gain[i] = std::min(1.0f, HIGHEST / std::max({std::abs(left[i]), std::abs(right[i]), HIGHEST}));
    // After a peak, the gain returns to 1 step by step: 0.5 is followed by about 0.506. The next
    // loop does the same backwards, so the sound is already turned down when the peak comes.
    for (std::size_t i = 1; i < gain.size(); ++i)
        gain[i] = std::min(gain[i], 1 - (1 - gain[i - 1]) * stay);
    for (std::size_t i = gain.size() - 1; i-- > 0;)
        gain[i] = std::min(gain[i], 1 - (1 - gain[i + 1]) * stay);
    for (std::size_t i = 0; i < gain.size(); ++i) {
        left[i] *= gain[i];
        right[i] *= gain[i];
    }
}
} // namespace

void Sound::add(double atSecond, const std::vector<float>& note, double volume, double place) {
    const auto start = static_cast<std::size_t>(std::lround(atSecond * RATE));
    if (left.size() < start + note.size()) {
        left.resize(start + note.size());
        right.resize(start + note.size());
    }
    // In the middle, both factors are about 1. At either side, one is 0 and the other 1.414, so
    // the sum of their squares stays the same and a note doesn't get louder or softer by its
    // place.
    const auto toLeft = static_cast<float>(volume * std::sqrt((1 - place) / 2) * 1.414);
    const auto toRight = static_cast<float>(volume * std::sqrt((1 + place) / 2) * 1.414);
    for (std::size_t i = 0; i < note.size(); ++i) {
        left[start + i] += note[i] * toLeft;
        right[start + i] += note[i] * toRight;
    }
}

void Sound::addRoom(double amount) {
    const std::size_t tail = RATE / 2;
    left.resize(left.size() + tail);
    right.resize(right.size() + tail);
    addRoomTo(left, amount, 0);
    addRoomTo(right, amount, 23);
}

void Sound::closeLoop(double seconds) {
    const auto length = static_cast<std::size_t>(std::lround(seconds * RATE));
    for (std::vector<float>* channel : {&left, &right}) {
        // The modulo lets a tail that is longer than the loop run through it several times. A
        // sound shorter than the loop gets silence at its end.
        for (std::size_t i = length; i < channel->size(); ++i)
            (*channel)[i % length] += (*channel)[i];
        channel->resize(length);
    }
}

void Sound::scaleTo(double loudness) {
    // `bendPeaks` makes the sound softer again, so this takes several rounds.
    for (int round = 0; round < 4; ++round) {
        const double missing = loudness - loudestMoment(left, right, RATE, 0.1);
        if (std::abs(missing) < 0.1)
            return;
        const auto factor = static_cast<float>(std::pow(10, missing / 20));
        for (std::vector<float>* channel : {&left, &right})
            for (float& sample : *channel)
                sample *= factor;
        bendPeaks(left, right);
    }
}

void Sound::saveEffect(const std::filesystem::path& file) const {
    std::vector<float> both(left.size());
    for (std::size_t i = 0; i < both.size(); ++i)
        both[i] = (left[i] + right[i]) / 2;
    writeWav(file, both, RATE);
}

void Sound::saveMusic(const std::filesystem::path& file) const {
    writeOgg(file, left, right, RATE);
}

double pitch(const std::string& name) {
    constexpr int HALF_TONES[] = {9, 11, 0, 2, 4, 5, 7}; // A to G, above C
    const int shift = name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
    // Half tones above C0: A4 is 9 + 12 * 4 = 57 and gives 440 Hz, and Bb5 is 11 - 1 + 60 = 70,
    // about 932 Hz. The name has to start with a capital from A to G and end with an octave of one
    // digit.
    const int tone = HALF_TONES[name[0] - 'A'] + shift + 12 * (name.back() - '0');
    return 440 * std::pow(2, (tone - 57) / 12.0);
}

double step(int number) {
    constexpr int HALF_TONES[] = {0, 2, 4, 7, 9};
    // Rounds down for negative numbers too, where C++ would round towards 0. -1 gives the octave
    // -1 and the index 4, which is A4 with 440 Hz.
    const int octave = number >= 0 ? number / 5 : (number - 4) / 5;
    return pitch("C5") * std::pow(2, octave + HALF_TONES[number - octave * 5] / 12.0);
}

std::vector<float> marimba(double frequency, double seconds) {
    const double low = std::clamp(500 / frequency, 0.5, 1.6); // low bars sound longer
    return ring(frequency, seconds,
                {{1, 1, 0.2 * low}, {3.93, 0.32, 0.06 * low}, {9.2, 0.12, 0.02}, {2, 0.1, 0.12}});
}

std::vector<float> bell(double frequency, double seconds) {
    // The partials 1 and 1.003 beat against each other, three times a second at 1000 Hz, which
    // makes the bell shimmer.
    return ring(frequency, seconds,
                {{1, 0.8, 0.42}, {2, 0.35, 0.3}, {2.76, 0.28, 0.2}, {5.4, 0.14, 0.08}, {1.003, 0.4, 0.5}});
}

std::vector<float> pluck(double frequency, double seconds) {
    return ring(frequency, seconds,
                {{1, 0.9, 0.3}, {2, 0.4, 0.18}, {3, 0.2, 0.1}, {4, 0.12, 0.06}, {5, 0.06, 0.04}});
}

std::vector<float> flute(double frequency, double seconds) {
    std::vector<float> note(static_cast<std::size_t>(seconds * Sound::RATE));
    double phase = 0;
    for (std::size_t i = 0; i < note.size(); ++i) {
        const double time = static_cast<double>(i) / Sound::RATE;
        const double swell = std::min({1.0, time / 0.08, (seconds - time) / std::min(0.25, seconds / 2)});
        // The pitch wavers five times a second by up to 0.4 percent, which builds up during the
        // first half second. As the frequency changes, the phase has to be summed up sample by
        // sample.
        phase += TURN * frequency * (1 + 0.004 * std::sin(TURN * 5 * time) * std::min(1.0, time * 2)) /
                 Sound::RATE;
        // The sines of the double and the triple phase can be calculated from this one.
        const double sine = std::sin(phase);
        note[i] =
            static_cast<float>(swell * sine * (0.8 + 0.28 * std::cos(phase) + 0.05 * (3 - 4 * sine * sine)));
    }
    return note;
}

std::vector<float> bass(double frequency, double seconds) {
    // A phone only plays the overtones, but the ear recognizes the note from them. Larger speakers also play
    // the octave below.
    return ring(frequency, seconds,
                {{0.5, 0.5, 0.4},
                 {1, 0.9, 0.4},
                 {2, 0.6, 0.36},
                 {3, 0.55, 0.32},
                 {4, 0.45, 0.28},
                 {5, 0.3, 0.2},
                 {6, 0.2, 0.14},
                 {8, 0.1, 0.08}});
}

std::vector<float> slide(double from, double to, double seconds) {
    std::vector<float> note(static_cast<std::size_t>(seconds * Sound::RATE));
    double phase = 0;
    for (std::size_t i = 0; i < note.size(); ++i) {
        const double part = static_cast<double>(i) / static_cast<double>(note.size());
        // The frequency changes by equal ratios, so the slide sounds even: from 200 to 800 Hz, it
        // is at 400 halfway. Both have to be above 0.
        phase += TURN * from * std::pow(to / from, part) / Sound::RATE;
        const double swell = std::min({1.0, part * 12, (1 - part) * 2.5});
        note[i] = static_cast<float>(swell * (0.9 * std::sin(phase) + 0.15 * std::sin(2 * phase)));
    }
    return note;
}

std::vector<float> rustle(double frequency, double width, double seconds, double attack) {
    std::vector<float> note(static_cast<std::size_t>(seconds * Sound::RATE));
    // The seed depends on the frequency, so the same call makes the same noise in each run.
    std::mt19937 chance(static_cast<unsigned>(frequency));
    // Noise through a filter that resonates at the frequency.
    const double stay = std::exp(-std::numbers::pi * width / Sound::RATE);
    const double first = 2 * stay * std::cos(TURN * frequency / Sound::RATE);
    double last = 0, older = 0;
    for (std::size_t i = 0; i < note.size(); ++i) {
        const double time = static_cast<double>(i) / Sound::RATE;
        const double noise = chance() / 2147483648.0 - 1;
        const double now = noise * (1 - stay) + first * last - stay * stay * older;
        older = last;
        last = now;
        // After the attack, this falls to e^-3.2, about 4 percent, and the factor below brings the
        // rest to 0. `seconds` has to be longer than `attack`.
        const double swell =
            std::min(1.0, time / attack) * std::exp(-3.2 * std::max(0.0, time - attack) / (seconds - attack));
        note[i] = static_cast<float>(now * swell * (1 - time / seconds) * 2.2);
    }
    return note;
}

std::vector<float> thump(double frequency, double seconds) {
    std::vector<float> note(static_cast<std::size_t>(seconds * Sound::RATE));
    double phase = 0;
    for (std::size_t i = 0; i < note.size(); ++i) {
        const double time = static_cast<double>(i) / Sound::RATE;
        phase += TURN * frequency * (1 + 2.2 * std::exp(-time / 0.025)) / Sound::RATE;
        note[i] =
            static_cast<float>(std::exp(-time / (seconds * 0.28)) * (1 - time / seconds) * std::sin(phase));
    }
    return note;
}
