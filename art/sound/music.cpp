// The two tunes that play on and on: a calm one for the town, a lively one for the board.
#include "art/sound/synth.h"

#include <cmath>
#include <map>
#include <sstream>

namespace {
// Eight eighths a bar; a dot lets the last note ring on.
struct Bar {
    const char* chord;
    const char* melody;
};

struct Tune {
    const char* name;
    double beatsPerMinute;
    bool lively;
    std::vector<Bar> bars;
};

const std::vector<Tune> tunes = {
    {"bkgmusic",
     94,
     false,
     {
         {"C", "E5 . G5 . C6 . G5 ."}, {"Am", "A5 . . G5 E5 . . ."}, {"F", "F5 . A5 . C6 . A5 ."},
         {"G", "G5 . . . D5 . . ."},   {"C", "E5 . G5 . C6 . D6 ."}, {"Am", "E6 . . D6 C6 . A5 ."},
         {"F", "A5 . C6 . A5 . F5 ."}, {"G", "G5 . . . B5 . D6 ."},  {"F", "C6 . . A5 . . C6 ."},
         {"G", "D6 . . B5 . . G5 ."},  {"Em", "G5 . B5 . E6 . . ."}, {"Am", "C6 . . . A5 . . ."},
         {"F", "A5 . C6 . F6 . E6 ."}, {"G", "D6 . . . B5 . G5 ."},  {"C", "E6 . D6 . C6 . G5 ."},
         {"C", "C6 . . . . . . ."},    {"Am", "A5 . C6 . E6 . . ."}, {"Em", "G5 . B5 . D6 . . ."},
         {"F", "A5 . . G5 F5 . A5 ."}, {"C", "G5 . . . E5 . . ."},   {"Am", "A5 . C6 . E6 . D6 ."},
         {"Em", "B5 . . . G5 . . ."},  {"F", "A5 . G5 . F5 . E5 ."}, {"G", "D5 . . . G5 . . ."},
     }},
    {"gamemusic",
     116,
     true,
     {
         {"C", "G5 . E5 G5 . E5 C5 ."}, {"F", "A5 . F5 A5 . C6 . ."},  {"C", "G5 . E5 G5 . E5 C5 ."},
         {"G", "D5 . E5 D5 . B4 G4 ."}, {"C", "G5 . E5 G5 . C6 . ."},  {"F", "A5 . C6 A5 . F5 . ."},
         {"G", "B5 . A5 G5 . D5 . G5"}, {"C", "C6 . . . G5 . . ."},    {"Am", "A5 . C6 . E6 . C6 ."},
         {"F", "A5 . C6 . F6 . . ."},   {"C", "E6 . D6 C6 . G5 . ."},  {"G", "D6 . B5 . G5 . . ."},
         {"Am", "A5 . C6 . E6 . C6 ."}, {"F", "F5 A5 C6 . A5 . F5 ."}, {"G", "G5 . B5 . D6 . B5 ."},
         {"G", "G5 . . A5 B5 . . ."},   {"C", "C6 . G5 . E5 G5 . ."},  {"Em", "B5 . G5 . E5 G5 . ."},
         {"F", "A5 . F5 . C5 F5 . A5"}, {"G", "G5 . . . D5 . G5 ."},   {"C", "C6 . G5 . E5 G5 . C6"},
         {"Am", "E6 . C6 . A5 . . ."},  {"F", "A5 . C6 . B5 . D6 ."},  {"C", "C6 . . . . . . ."},
     }},
};

const std::map<std::string, std::vector<std::string>> chords = {
    {"C", {"C3", "E4", "G4", "C5"}},  {"F", {"F2", "F4", "A4", "C5"}},  {"G", {"G2", "D4", "G4", "B4"}},
    {"Am", {"A2", "E4", "A4", "C5"}}, {"Em", {"E3", "E4", "G4", "B4"}},
};

void compose(Sound& sound, const Tune& tune) {
    const double eighth = 30 / tune.beatsPerMinute;
    double bar = 0;
    for (std::size_t number = 0; number < tune.bars.size(); ++number, bar += eighth * 8) {
        const std::vector<std::string>& tones = chords.at(tune.bars[number].chord);

        // A soft ground of three long tones.
        for (std::size_t i = 1; i < tones.size(); ++i)
            sound.add(bar, flute(pitch(tones[i]), eighth * 8.4), 0.055, static_cast<double>(i) * 0.5 - 1);

        const double root = pitch(tones[0]);
        sound.add(bar, bass(root, 1.2), 0.42);
        sound.add(bar + eighth * 4, bass(tune.lively ? root * 1.5 : root, 0.9), 0.3);
        if (tune.lively)
            sound.add(bar + eighth * 6, bass(root, 0.6), 0.26);

        // Broken chords run up and down.
        constexpr int order[] = {1, 2, 3, 2, 1, 3, 2, 3};
        for (int i = 0; i < 8; ++i) {
            const double swing = i % 2 == 1 ? eighth * 0.06 : 0; // a little late, as a player would
            sound.add(bar + i * eighth + swing, pluck(pitch(tones[static_cast<std::size_t>(order[i])]), 0.7),
                      i % 4 == 0 ? 0.13 : 0.09, -0.45);
        }
        if (tune.lively) {
            for (int i = 0; i < 8; ++i)
                sound.add(bar + i * eighth, rustle(6200, 2600, 0.06), i % 2 == 1 ? 0.2 : 0.08, 0.5);
            sound.add(bar, thump(68, 0.25), 0.32);
            sound.add(bar + eighth * 4, thump(68, 0.25), 0.26);
        } else if (number % 2 == 1) {
            sound.add(bar + eighth * 6, bell(pitch(tones[3]) * 2, 1.4), 0.05, 0.6);
        }

        std::istringstream melody(tune.bars[number].melody);
        std::string note;
        for (int i = 0; melody >> note; ++i) {
            if (note == ".")
                continue;
            const double at = bar + i * eighth + (i % 2 == 1 ? eighth * 0.06 : 0);
            const double accent = i == 0 ? 1 : 0.85;
            sound.add(at, marimba(pitch(note), 1.1), 0.42 * accent, 0.15);
            sound.add(at, bell(pitch(note), 1.4), (tune.lively ? 0.05 : 0.11) * accent, 0.3);
        }
    }
    sound.addRoom(0.35);
    sound.closeLoop(bar);
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    for (const Tune& tune : tunes) {
        Sound sound;
        compose(sound, tune);
        sound.save(folder / "sound" / (std::string(tune.name) + ".wav"), Sound::Channels::TWO, 0.7);
    }
}
