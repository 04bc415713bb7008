// The two tunes that are repeated for ever: a calm one for the home screen, and a lively one for the board.
// Each consists of parts of eight or sixteen bars, which differ in melody, instrument and accompaniment, so
// that one can listen for an hour.
#include "art/sound/synth.h"

#include <cmath>
#include <iterator>
#include <map>
#include <sstream>

namespace {
// Each bar has eight eighths. A dot means that the last note goes on. If there are two chords, each lasts
// half a bar.
struct Bar {
    // One or two names, separated by a space, which have to be keys of CHORDS. playPart divides
    // the eight eighths by their number, so three names would get two eighths each and leave the
    // last two eighths without a chord.
    const char* chords;
    // Eight words, separated by spaces, because playPart reads the words 0 to 7 without checking.
    const char* melody;
};
using Melody = std::vector<Bar>;

// A quiet bell of the same pitch rings longer than the marimba. The length of a lead note is fixed
// like this, however many dots follow it: a dot strikes nothing new, and the note fades by itself.
void marimbaLead(Sound& sound, double at, double frequency, double volume) {
    sound.add(at, marimba(frequency, 1.1), 0.42 * volume, 0.15);
    sound.add(at, bell(frequency, 1.4), 0.07 * volume, 0.3);
}
void pluckLead(Sound& sound, double at, double frequency, double volume) {
    sound.add(at, pluck(frequency, 1.2), 0.3 * volume, 0.1);
    sound.add(at, pluck(frequency / 2, 1), 0.12 * volume, 0.3);
}
void bellLead(Sound& sound, double at, double frequency, double volume) {
    sound.add(at, bell(frequency, 1.8), 0.2 * volume, -0.2);
}
void fluteLead(Sound& sound, double at, double frequency, double volume) {
    sound.add(at, flute(frequency, 0.9), 0.3 * volume, -0.1);
    sound.add(at, marimba(frequency, 0.6), 0.1 * volume, 0.1);
}

// What is played along with a melody: each character stands for an eighth, and a dot is silence.
struct Accompaniment {
    // All three strings need eight characters, because playPart reads the characters 0 to 7 of
    // each. They are repeated in every bar, whatever its chords are.
    const char* bass;    // 1: the chord's root, 5: its fifth, 8: its octave
    const char* harmony; // 1 to 3: one note of the chord, c: all three
    const char* drums;   // k: a deep drum, s: a stick, h: a shaker
};

constexpr Accompaniment FLOWING{"1...1...", "12321323", "........"};
constexpr Accompaniment STROLLING{"1..51...", "1.c.2.c.", "........"};
constexpr Accompaniment RESTING{"1.......", "1.2.3.2.", "........"};
constexpr Accompaniment DREAMING{"1...5...", "3.1.2.3.", "........"};
constexpr Accompaniment BOUNCING{"1...5.1.", "12321323", "khhhkhhh"};
constexpr Accompaniment HOPPING{"1..81.5.", ".c.c.c.c", "kh.hsh.h"};
constexpr Accompaniment RUNNING{"1.851.85", "1323.323", "khshkhsh"};
constexpr Accompaniment TIPTOEING{"1...8...", "..c...c.", "..h...h."};

struct Part {
    const Melody* melody;
    // Called once for each note of the melody, and not for dots. The volume is 1 on the first
    // eighth of a bar and 0.85 elsewhere.
    void (*lead)(Sound&, double at, double frequency, double volume);
    Accompaniment accompaniment;
};

struct Tune {
    const char* name;
    // A beat is two eighths, so an eighth lasts 30 / beatsPerMinute seconds: about 0.32 at 94 and
    // 0.26 at 116.
    double beatsPerMinute;
    double loudness; // see Sound::scaleTo
    std::vector<Part> parts;
};

// ---- The town ----

const Melody MORNING = {
    {"C", "E5 . G5 . C6 . G5 ."}, {"Am", "A5 . . G5 E5 . . ."}, {"F", "F5 . A5 . C6 . A5 ."},
    {"G", "G5 . . . D5 . . ."},   {"C", "E5 . G5 . C6 . D6 ."}, {"Am", "E6 . . D6 C6 . A5 ."},
    {"F", "A5 . C6 . A5 . F5 ."}, {"G", "G5 . . . B5 . D6 ."},
};
const Melody OVER_THE_ROOFS = {
    {"F", "C6 . . A5 . . C6 ."},  {"G", "D6 . . B5 . . G5 ."},  {"Em", "G5 . B5 . E6 . . ."},
    {"Am", "C6 . . . A5 . . ."},  {"F", "A5 . C6 . F6 . E6 ."}, {"G", "D6 . . . B5 . G5 ."},
    {"C", "E6 . D6 . C6 . G5 ."}, {"C", "C6 . . . . . . ."},
};
const Melody BY_THE_RIVER = {
    {"Am", "A5 . C6 . E6 . . ."}, {"Em", "G5 . B5 . D6 . . ."},  {"F", "A5 . . G5 F5 . A5 ."},
    {"C", "G5 . . . E5 . . ."},   {"Am", "A5 . C6 . E6 . D6 ."}, {"Em", "B5 . . . G5 . . ."},
    {"F", "A5 . G5 . F5 . E5 ."}, {"G", "D5 . . . G5 . . ."},
};
// Begins in F major and leads back to C major.
const Melody EVENING = {
    {"F", "C5 . . . F5 . G5 ."},   {"Dm", "A5 . . . . . F5 ."},   {"Bb", "D5 . . . F5 . G5 ."},
    {"C", "E5 . . . . . C5 ."},    {"F", "C5 . . . F5 . G5 ."},   {"Dm", "A5 . . . D6 . C6 ."},
    {"Gm", "Bb5 . . A5 G5 . . ."}, {"C", "G5 . . . . . . ."},     {"Bb", "D6 . . . C6 . Bb5 ."},
    {"Am", "C6 . . . A5 . E5 ."},  {"Gm", "G5 . . . Bb5 . D6 ."}, {"C", "C6 . . . . . G5 ."},
    {"Bb", "D6 . . . C6 . Bb5 ."}, {"Am", "C6 . . . A5 . . ."},   {"Gm C", "Bb5 . . . G5 . E5 ."},
    {"F G", "F5 . . . D5 . G5 ."},
};
const Melody MARKET = {
    {"C", "G5 . E5 . C5 . E5 ."},  {"F", "F5 . A5 . C6 . . ."},  {"Em", "B5 . G5 . E5 . G5 ."},
    {"Am", "A5 . . . E5 . . ."},   {"F", "A5 . F5 . A5 . C6 ."}, {"C", "G5 . . . C6 . E6 ."},
    {"Dm", "D6 . . C6 A5 . F5 ."}, {"G", "G5 . . . . . . ."},
};
// The first six bars start with four dots, so the melody enters in the middle of the bar, after
// the accompaniment has begun the chord.
const Melody WINDOWS = {
    {"C", ". . . . E6 . . ."},  {"Em", ". . . . B5 . G5 ."}, {"F", ". . . . C6 . . ."},
    {"C", ". . . . G5 . . ."},  {"Am", ". . . . E6 . . ."},  {"Em", ". . . . D6 . G5 ."},
    {"F", "A5 . . . C6 . . ."}, {"G", "B5 . . . D6 . . ."},
};

// ---- The board ----

const Melody FRIENDS = {
    {"C", "G5 . E5 G5 . E5 C5 ."}, {"F", "A5 . F5 A5 . C6 . ."}, {"C", "G5 . E5 G5 . E5 C5 ."},
    {"G", "D5 . E5 D5 . B4 G4 ."}, {"C", "G5 . E5 G5 . C6 . ."}, {"F", "A5 . C6 A5 . F5 . ."},
    {"G", "B5 . A5 G5 . D5 . G5"}, {"C", "C6 . . . G5 . . ."},
};
const Melody CLIMBING = {
    {"Am", "A5 . C6 . E6 . C6 ."}, {"F", "A5 . C6 . F6 . . ."},   {"C", "E6 . D6 C6 . G5 . ."},
    {"G", "D6 . B5 . G5 . . ."},   {"Am", "A5 . C6 . E6 . C6 ."}, {"F", "F5 A5 C6 . A5 . F5 ."},
    {"G", "G5 . B5 . D6 . B5 ."},  {"G", "G5 . . A5 B5 . . ."},
};
const Melody SWINGING = {
    {"C", "C6 . G5 . E5 G5 . ."},   {"Em", "B5 . G5 . E5 G5 . ."}, {"F", "A5 . F5 . C5 F5 . A5"},
    {"G", "G5 . . . D5 . G5 ."},    {"C", "C6 . G5 . E5 G5 . C6"}, {"Am", "E6 . C6 . A5 . . ."},
    {"F G", "A5 . C6 . B5 . D6 ."}, {"C", "C6 . . . . . . ."},
};
// Begins in F major and leads back to C major.
const Melody CLOUDS = {
    {"F", "A5 . . . C6 . . ."},    {"Dm", "D6 . . C6 A5 . . ."},   {"Bb", "Bb5 . . . D6 . . ."},
    {"C", "C6 . . . G5 . . ."},    {"F", "A5 . . . C6 . . ."},     {"Dm", "F6 . . E6 D6 . . ."},
    {"Gm", "D6 . . . Bb5 . G5 ."}, {"C", "C6 . . . . . . ."},      {"Bb", "D6 . . . F6 . D6 ."},
    {"F", "C6 . . . A5 . . ."},    {"Gm", "Bb5 . . . D6 . Bb5 ."}, {"Dm", "A5 . . . F5 . . ."},
    {"Bb", "Bb5 . . . D6 . . ."},  {"C", "C6 . . . E6 . . ."},     {"F", "F6 . . E6 D6 . C6 ."},
    {"G", "D6 . B5 . G5 . . ."},
};
const Melody SKIPPING = {
    {"C", "E5 . G5 . . C6 . G5"},    {"Am", "A5 . C6 . . E6 . ."}, {"F", "F5 . A5 . . C6 . A5"},
    {"G", "B5 . D6 . . G5 . ."},     {"C", "E5 . G5 . . C6 . E6"}, {"Am", "E6 . C6 . . A5 . ."},
    {"Dm G", "D6 . A5 . B5 . G5 ."}, {"C", "C6 . . . G5 . . ."},
};
const Melody LISTENING = {
    {"Am", "E6 . . . . . . ."}, {"F", "C6 . . . . . A5 ."},   {"C", "G5 . . . . . . ."},
    {"G", "D6 . . . . . B5 ."}, {"Am", "E6 . . . . . . ."},   {"F", "C6 . . . F6 . . ."},
    {"G", "D6 . . . B5 . . ."}, {"G", "G5 . A5 . B5 . D6 ."},
};

const std::vector<Tune> TUNES = {
    {"bkgmusic",
     94,
     -13,
     {{&MORNING, marimbaLead, FLOWING},
      {&OVER_THE_ROOFS, marimbaLead, FLOWING},
      {&BY_THE_RIVER, marimbaLead, STROLLING},
      {&OVER_THE_ROOFS, pluckLead, STROLLING},
      {&EVENING, fluteLead, RESTING},
      {&MORNING, pluckLead, DREAMING},
      {&MARKET, marimbaLead, STROLLING},
      {&WINDOWS, bellLead, DREAMING}}},
    {"gamemusic",
     116,
     -13,
     {{&FRIENDS, marimbaLead, BOUNCING},
      {&CLIMBING, marimbaLead, BOUNCING},
      {&SWINGING, marimbaLead, HOPPING},
      {&CLOUDS, fluteLead, DREAMING},
      {&FRIENDS, pluckLead, TIPTOEING},
      {&SKIPPING, marimbaLead, HOPPING},
      {&CLIMBING, pluckLead, RUNNING},
      {&LISTENING, bellLead, TIPTOEING},
      {&SWINGING, marimbaLead, RUNNING}}},
};

// The note of the bass, then three notes in the middle range.
const std::map<std::string, std::vector<std::string>> CHORDS = {
    {"C", {"C3", "E4", "G4", "C5"}},    {"F", {"F3", "F4", "A4", "C5"}},   {"G", {"G3", "D4", "G4", "B4"}},
    {"Am", {"A3", "E4", "A4", "C5"}},   {"Em", {"E3", "E4", "G4", "B4"}},  {"Dm", {"D3", "F4", "A4", "D5"}},
    {"Bb", {"Bb3", "F4", "Bb4", "D5"}}, {"Gm", {"G3", "D4", "G4", "Bb4"}},
};

// Splits at white space, so extra spaces do no harm and no word is empty. The second iterator,
// which is empty, stands for the end of the stream. "Gm C" becomes "Gm" and "C".
std::vector<std::string> wordsOf(const char* text) {
    std::istringstream stream(text);
    return {std::istream_iterator<std::string>(stream), {}};
}

// A sign of 1 to 3 picks tones[1] to tones[3]; tones[0] belongs to the bass and is left out. A dot
// matches nothing, so it is silent. With c, all three are plucked at 0.7 of the volume, which
// keeps their sum down.
void playHarmony(Sound& sound, double at, const std::vector<std::string>& tones, char sign, bool isAccent) {
    const double volume = isAccent ? 0.26 : 0.19;
    for (std::size_t tone = 1; tone < tones.size(); ++tone)
        if (sign == 'c' || sign == static_cast<char>('0' + tone))
            sound.add(at, pluck(pitch(tones[tone]), 0.7), sign == 'c' ? volume * 0.7 : volume, -0.45);
}

void playBass(Sound& sound, double at, double root, char sign, bool isAccent) {
    // A factor of 1.5 is a fifth, and 2 an octave. For the chord C, whose root C3 has 130.8 Hz, a
    // 5 gives 196.2 Hz, which is nearly G3.
    const double higher = sign == '5' ? 1.5 : sign == '8' ? 2 : 1;
    if (sign != '.')
        sound.add(at, bass(root * higher, isAccent ? 1.1 : 0.7), isAccent ? 0.26 : 0.2);
}

void playDrum(Sound& sound, double at, char sign, bool isOff) {
    // `thump` starts at 3.2 times its frequency and falls. The second one therefore begins at
    // about 1056 Hz, which a phone's small speaker can still play, while the first begins at about
    // 218 Hz.
    if (sign == 'k') {
        sound.add(at, thump(68, 0.25), 0.32);
        sound.add(at, thump(330, 0.08), 0.3);
    }
    if (sign == 's')
        sound.add(at, rustle(1700, 1500, 0.1), 0.4, 0.1);
    // A k brings a shaker of its own. The shaker is louder between the beats than on them.
    if (sign == 'k' || sign == 'h')
        sound.add(at, rustle(6200, 2600, 0.06), isOff ? 0.26 : 0.12, 0.5);
}

// Adds all bars of the part to the sound, starting at the second `bar`, and returns the second at
// which the next part has to start. Notes may ring on past that time and overlap with the next
// part.
double playPart(Sound& sound, const Part& part, double bar, double eighth) {
    for (const Bar& score : *part.melody) {
        const std::vector<std::string> names = wordsOf(score.chords);
        const std::vector<std::string> melody = wordsOf(score.melody);
        // 8 with one chord and 4 with two. With two, the eighths 0 to 3 get the index 0, and 4 to
        // 7 the index 1. The background notes last 0.4 eighths longer than their chord, so that
        // there is no hole when the chord changes.
        const std::size_t eighthsAChord = 8 / names.size();
        for (std::size_t i = 0; i < 8; ++i) {
            // Throws std::out_of_range when a bar names an unknown chord.
            const std::vector<std::string>& tones = CHORDS.at(names[i / eighthsAChord]);
            const bool isOff = i % 2 == 1;
            const double beat = bar + static_cast<double>(i) * eighth;
            // Slightly late, as a musician would play it.
            const double at = beat + (isOff ? eighth * 0.06 : 0);
            // Three long, soft notes in the background.
            if (i % eighthsAChord == 0)
                for (std::size_t tone = 1; tone < tones.size(); ++tone)
                    sound.add(beat,
                              flute(pitch(tones[tone]), eighth * (static_cast<double>(eighthsAChord) + 0.4)),
                              0.055, static_cast<double>(tone) * 0.5 - 1);
            // Bass, drums and background notes stay exactly on the beat; just the harmony and the
            // lead are played late.
            playBass(sound, beat, pitch(tones[0]), part.accompaniment.bass[i], i == 0);
            playHarmony(sound, at, tones, part.accompaniment.harmony[i], i % 4 == 0);
            playDrum(sound, beat, part.accompaniment.drums[i], isOff);
            if (melody[i] != ".")
                part.lead(sound, at, pitch(melody[i]), i == 0 ? 1 : 0.85);
        }
        bar += eighth * 8;
    }
    return bar;
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    for (const Tune& tune : TUNES) {
        Sound sound;
        // Carries the end of one part to the start of the next, and finally gives the length of
        // the loop. Notes that ring on past it are still in the sound.
        double end = 0;
        for (const Part& part : tune.parts)
            end = playPart(sound, part, end, 30 / tune.beatsPerMinute);
        // The echo has to be added before the loop is closed, because its tail is then mixed into
        // the beginning too. The loudness comes after both, as they change it.
        sound.addRoom(0.35);
        sound.closeLoop(end);
        sound.scaleTo(tune.loudness);
        sound.saveMusic(folder / "sound" / (std::string(tune.name) + ".ogg"));
    }
}
