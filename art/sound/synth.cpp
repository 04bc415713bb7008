#include "art/sound/synth.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <numbers>
#include <random>
#include <stdexcept>

namespace {
constexpr double turn = 2 * std::numbers::pi;

struct Partial {
    double ratio; // to the note's frequency
    double volume;
    double decay; // seconds until it has fallen to a third
};

std::vector<float> ring(double frequency, double seconds, const std::vector<Partial>& partials) {
    std::vector<float> note(static_cast<std::size_t>(seconds * Sound::rate));
    for (const Partial& partial : partials) {
        const double heard = frequency * partial.ratio;
        if (heard > Sound::rate * 0.45)
            continue;
        for (std::size_t i = 0; i < note.size(); ++i) {
            const double time = static_cast<double>(i) / Sound::rate;
            note[i] += static_cast<float>(partial.volume * std::exp(-time / partial.decay) *
                                          std::sin(turn * heard * time));
        }
    }
    // Neither end may click.
    const std::size_t out = std::min<std::size_t>(note.size(), Sound::rate / 50);
    for (std::size_t i = 0; i < out; ++i)
        note[note.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(out);
    const std::size_t in = std::min<std::size_t>(note.size(), 30);
    for (std::size_t i = 0; i < in; ++i)
        note[i] *= static_cast<float>(i) / static_cast<float>(in);
    return note;
}

// One channel through four echoes that feed back, then two that spread them.
void addRoomTo(std::vector<float>& samples, double amount, int spread) {
    const std::vector<float> dry = samples;
    std::vector<float> wet(dry.size());
    for (const int delay : {601, 683, 743, 809}) {
        std::vector<float> echo(static_cast<std::size_t>(delay + spread));
        float soft = 0;
        for (std::size_t i = 0; i < dry.size(); ++i) {
            float& held = echo[i % echo.size()];
            wet[i] += held * 0.25f;
            soft = held * 0.65f + soft * 0.35f;
            held = dry[i] + soft * 0.76f;
        }
    }
    for (const int delay : {225, 81}) {
        std::vector<float> line(static_cast<std::size_t>(delay + spread));
        for (std::size_t i = 0; i < wet.size(); ++i) {
            float& held = line[i % line.size()];
            const float out = held - 0.5f * wet[i];
            held = wet[i] + 0.5f * held;
            wet[i] = out;
        }
    }
    for (std::size_t i = 0; i < dry.size(); ++i)
        samples[i] = dry[i] + wet[i] * static_cast<float>(amount);
}

void write(std::ofstream& file, std::uint32_t number, int bytes) {
    for (int i = 0; i < bytes; ++i)
        file.put(static_cast<char>(number >> (8 * i) & 255));
}
} // namespace

void Sound::add(double atSecond, const std::vector<float>& note, double volume, double place) {
    const auto start = static_cast<std::size_t>(std::lround(atSecond * rate));
    if (left.size() < start + note.size()) {
        left.resize(start + note.size());
        right.resize(start + note.size());
    }
    const auto toLeft = static_cast<float>(volume * std::sqrt((1 - place) / 2) * 1.414);
    const auto toRight = static_cast<float>(volume * std::sqrt((1 + place) / 2) * 1.414);
    for (std::size_t i = 0; i < note.size(); ++i) {
        left[start + i] += note[i] * toLeft;
        right[start + i] += note[i] * toRight;
    }
}

void Sound::addRoom(double amount) {
    const std::size_t tail = rate / 2;
    left.resize(left.size() + tail);
    right.resize(right.size() + tail);
    addRoomTo(left, amount, 0);
    addRoomTo(right, amount, 23);
}

void Sound::closeLoop(double seconds) {
    const auto length = static_cast<std::size_t>(std::lround(seconds * rate));
    for (std::vector<float>* channel : {&left, &right}) {
        for (std::size_t i = length; i < channel->size(); ++i)
            (*channel)[i % length] += (*channel)[i];
        channel->resize(length);
    }
}

void Sound::save(const std::filesystem::path& file, Channels channels, double volume) const {
    const auto count = static_cast<std::uint32_t>(channels);
    float loudest = 1e-6f;
    for (std::size_t i = 0; i < left.size(); ++i)
        loudest = std::max({loudest, std::abs(left[i]), std::abs(right[i])});
    const double factor = volume * 32767 / loudest;
    std::filesystem::create_directories(file.parent_path());
    std::ofstream out(file, std::ios::binary);
    const auto bytes = static_cast<std::uint32_t>(left.size() * 2 * count);
    out << "RIFF";
    write(out, 36 + bytes, 4);
    out << "WAVEfmt ";
    write(out, 16, 4);
    write(out, 1, 2); // plain samples
    write(out, count, 2);
    write(out, rate, 4);
    write(out, rate * 2 * count, 4);
    write(out, 2 * count, 2);
    write(out, 16, 2);
    out << "data";
    write(out, bytes, 4);
    const auto writeSample = [&](double sample) {
        write(out, static_cast<std::uint32_t>(std::lround(sample * factor)), 2);
    };
    for (std::size_t i = 0; i < left.size(); ++i) {
        if (channels == Channels::ONE) {
            writeSample((left[i] + right[i]) / 2);
        } else {
            writeSample(left[i]);
            writeSample(right[i]);
        }
    }
    out.close();
    if (!out)
        throw std::runtime_error("cannot write " + file.string());
}

double pitch(const std::string& name) {
    constexpr int halfTones[] = {9, 11, 0, 2, 4, 5, 7}; // A to G, above C
    const bool sharp = name.size() > 2;
    const int tone = halfTones[name[0] - 'A'] + (sharp ? 1 : 0) + 12 * (name.back() - '0');
    return 440 * std::pow(2, (tone - 57) / 12.0);
}

double step(int number) {
    constexpr int halfTones[] = {0, 2, 4, 7, 9};
    const int octave = number >= 0 ? number / 5 : (number - 4) / 5;
    return pitch("C5") * std::pow(2, octave + halfTones[number - octave * 5] / 12.0);
}

std::vector<float> marimba(double frequency, double seconds) {
    const double low = std::clamp(500 / frequency, 0.5, 1.6); // low bars ring longer
    return ring(frequency, seconds,
                {{1, 1, 0.2 * low}, {3.93, 0.32, 0.06 * low}, {9.2, 0.12, 0.02}, {2, 0.1, 0.12}});
}

std::vector<float> bell(double frequency, double seconds) {
    return ring(frequency, seconds,
                {{1, 0.8, 0.42}, {2, 0.35, 0.3}, {2.76, 0.28, 0.2}, {5.4, 0.14, 0.08}, {1.003, 0.4, 0.5}});
}

std::vector<float> pluck(double frequency, double seconds) {
    return ring(frequency, seconds,
                {{1, 0.9, 0.3}, {2, 0.4, 0.18}, {3, 0.2, 0.1}, {4, 0.12, 0.06}, {5, 0.06, 0.04}});
}

std::vector<float> flute(double frequency, double seconds) {
    std::vector<float> note(static_cast<std::size_t>(seconds * Sound::rate));
    double phase = 0;
    for (std::size_t i = 0; i < note.size(); ++i) {
        const double time = static_cast<double>(i) / Sound::rate;
        const double swell = std::min({1.0, time / 0.08, (seconds - time) / std::min(0.25, seconds / 2)});
        phase += turn * frequency * (1 + 0.004 * std::sin(turn * 5 * time) * std::min(1.0, time * 2)) /
                 Sound::rate;
        note[i] = static_cast<float>(
            swell * (0.8 * std::sin(phase) + 0.14 * std::sin(2 * phase) + 0.05 * std::sin(3 * phase)));
    }
    return note;
}

std::vector<float> bass(double frequency, double seconds) {
    return ring(frequency, seconds, {{1, 1, 0.35}, {2, 0.45, 0.22}, {3, 0.15, 0.1}});
}

std::vector<float> slide(double from, double to, double seconds) {
    std::vector<float> note(static_cast<std::size_t>(seconds * Sound::rate));
    double phase = 0;
    for (std::size_t i = 0; i < note.size(); ++i) {
        const double part = static_cast<double>(i) / static_cast<double>(note.size());
        phase += turn * from * std::pow(to / from, part) / Sound::rate;
        const double swell = std::min({1.0, part * 12, (1 - part) * 2.5});
        note[i] = static_cast<float>(swell * (0.9 * std::sin(phase) + 0.15 * std::sin(2 * phase)));
    }
    return note;
}

std::vector<float> rustle(double frequency, double width, double seconds, double attack) {
    std::vector<float> note(static_cast<std::size_t>(seconds * Sound::rate));
    std::mt19937 chance(static_cast<unsigned>(frequency));
    // A filter that rings at the frequency, fed with noise.
    const double stay = std::exp(-std::numbers::pi * width / Sound::rate);
    const double first = 2 * stay * std::cos(turn * frequency / Sound::rate);
    double last = 0, older = 0;
    for (std::size_t i = 0; i < note.size(); ++i) {
        const double time = static_cast<double>(i) / Sound::rate;
        const double noise = chance() / 2147483648.0 - 1;
        const double now = noise * (1 - stay) + first * last - stay * stay * older;
        older = last;
        last = now;
        const double swell =
            std::min(1.0, time / attack) * std::exp(-3.2 * std::max(0.0, time - attack) / (seconds - attack));
        note[i] = static_cast<float>(now * swell * (1 - time / seconds) * 2.2);
    }
    return note;
}

std::vector<float> thump(double frequency, double seconds) {
    std::vector<float> note(static_cast<std::size_t>(seconds * Sound::rate));
    double phase = 0;
    for (std::size_t i = 0; i < note.size(); ++i) {
        const double time = static_cast<double>(i) / Sound::rate;
        phase += turn * frequency * (1 + 2.2 * std::exp(-time / 0.025)) / Sound::rate;
        note[i] =
            static_cast<float>(std::exp(-time / (seconds * 0.28)) * (1 - time / seconds) * std::sin(phase));
    }
    return note;
}
