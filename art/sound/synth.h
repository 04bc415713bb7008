#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

// A sound as a row of samples. Notes are added at their times, and the row grows as needed.
class Sound {
public:
    static constexpr int RATE = 22050; // samples a second

    // `place` goes from -1 (left) to 1 (right). Effects have only one channel, so they ignore it.
    void add(double atSecond, const std::vector<float>& note, double volume = 1, double place = 0);
    // Adds the echo of a small bright room.
    void addRoom(double amount);
    // Adds whatever still sounds after the end to the beginning, so that a loop has no gap.
    void closeLoop(double seconds);

    // Makes the loudest tenth of a second as loud as this, in LUFS (see loudness.h). Peaks that would then be
    // too high are turned down.
    void scaleTo(double loudness);

    void saveEffect(const std::filesystem::path& file) const; // one channel
    void saveMusic(const std::filesystem::path& file) const;  // two channels, compressed

private:
    std::vector<float> left;
    std::vector<float> right;
};

// Frequency of a note such as "C5", "F#4", "Bb4".
double pitch(const std::string& name);
// A step of the scale that all effects share (C D E G A), so that they fit together. 0 is C5.
double step(int number);

// Instruments. Each function returns a single note.
std::vector<float> marimba(double frequency, double seconds = 0.7);
std::vector<float> bell(double frequency, double seconds = 1.2);
std::vector<float> pluck(double frequency, double seconds = 0.8);
std::vector<float> flute(double frequency, double seconds);
std::vector<float> bass(double frequency, double seconds);
// A tone that slides from one frequency to another.
std::vector<float> slide(double from, double to, double seconds);
// Air, sand or leaves: noise around a frequency. The wider it is, the rougher it sounds.
std::vector<float> rustle(double frequency, double width, double seconds, double attack = 0.005);
std::vector<float> thump(double frequency, double seconds = 0.35);
