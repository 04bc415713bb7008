// All short sounds of the game: wood, bells and air. They use the same scale, so that they sound like music
// even when many are played at once.
#include "art/sound/synth.h"

#include <cmath>
#include <initializer_list>

namespace {
using Instrument = std::vector<float> (*)(double, double);

// Plays notes one after another, `gap` seconds apart.
void run(Sound& sound, double at, double gap, std::initializer_list<int> steps,
         Instrument instrument = marimba, double volume = 0.7, double seconds = 0.8) {
    // The gap counts from start to start. A note that lasts longer than the gap rings on under the
    // next ones.
    for (const int number : steps) {
        sound.add(at, instrument(step(number), seconds), volume);
        at += gap;
    }
}

void chord(Sound& sound, double at, std::initializer_list<int> steps, Instrument instrument = bell,
           double volume = 0.4, double seconds = 1.2) {
    // The tiny gap makes a chord sound like a quick strum: five notes begin within 0.048 seconds.
    run(sound, at, 0.012, steps, instrument, volume, seconds);
}

// The sound of a cleared group. For larger groups, the notes go higher.
void clearGroup(Sound& sound, int notes) {
    // Up to 4 notes begin at step 0, more begin at step 1. So 4 notes play steps 0 to 3, and 5
    // notes play steps 1 to 5.
    for (int i = 0; i < notes; ++i)
        sound.add(i * 0.055, marimba(step(i + (notes > 4 ? 1 : 0)), 0.6), 0.8);
    sound.add(0, rustle(2400, 1500, 0.09), 0.35);
    // The chord falls where the next note would come. For 5 notes, that is 0.275 seconds, with
    // steps 5 and 7.
    if (notes > 4)
        chord(sound, notes * 0.055, {notes, notes + 2}, bell, 0.25);
}

// An explosion. Most of it lies where a phone can play it, from 150 to 2,500 Hz; only larger speakers play
// the lowest thump.
void boom(Sound& sound, double size) {
    // The sizes used below, 0.4, 0.8 and 1.5, give 0.67, 0.79 and 1 second.
    const double length = 0.55 + 0.3 * size;
    sound.add(0, rustle(2000, 2400, 0.12 + 0.06 * size), 0.7);
    sound.add(0, rustle(950, 900, length), 1);
    // The lower noise starts slightly later and lasts 1.3 times as long, so the blast ends in a
    // rumble.
    sound.add(0.01, rustle(480, 420, length * 1.3), 1);
    sound.add(0, thump(step(-5), length), 0.8);
    // A larger blast is deeper: size 0.4 gives 82.8 Hz, size 1.5 gives 63 Hz. The size must stay
    // below 5, where the frequency would reach zero.
    sound.add(0, thump(90 - 18 * size, length), 0.5);
}

// A tone that slides from one step of the scale to another.
std::vector<float> glide(int from, int to, double seconds) {
    // Lets the callers name steps, so both ends of the slide lie on the scale.
    return slide(step(from), step(to), seconds);
}

void tinkle(Sound& sound, double at, int first, int notes, double volume = 0.3) {
    // Mixes eight neighbouring steps, so that the notes sparkle instead of running up a scale.
    // From the ninth note on, the pattern repeats.
    constexpr int PATTERN[] = {0, 3, 1, 5, 2, 6, 4, 7};
    // The starts are uneven: 0, 0.042, 0.084, then 0.102 seconds. Each note loses 6% of the first
    // volume, so the eighth has 58% of it. More than 17 notes would bring the volume below zero.
    for (int i = 0; i < notes; ++i)
        sound.add(at + i * 0.034 + (i % 3) * 0.008, bell(step(first + PATTERN[i % 8]), 0.5),
                  volume * (1 - 0.06 * i));
}

// One sound file. The last two members may be left out, but they are filled by position: an entry
// that sets `louder` has to write `room` too.
struct Effect {
    const char* name;
    // A plain function pointer, so the lambdas in the table cannot capture anything.
    void (*compose)(Sound&);
    double room = 0.25;
    // Added to the usual loudness: 3.5 brings a sound from -8.5 to -5.
    double louder = 0; // decibels
};

constexpr double USUAL_LOUDNESS = -8.5; // LUFS of the files; the game plays each a little softer

// The volumes inside an entry set the balance between its own parts. How loud the whole file
// becomes is decided afterwards, in `makeArt`. The names become file names and must differ.
const Effect EFFECTS[] = {
    // Groups
    {"S_eliminate1", [](Sound& s) { clearGroup(s, 2); }},
    {"S_eliminate1_1", [](Sound& s) { clearGroup(s, 3); }},
    {"S_eliminate1_2", [](Sound& s) { clearGroup(s, 4); }},
    {"S_eliminate2", [](Sound& s) { clearGroup(s, 5); }},
    {"S_eliminate3", [](Sound& s) { clearGroup(s, 7); }},
    {"S_eliminate4",
     [](Sound& s) {
         // The last of the nine notes starts at 0.44 seconds and the chord follows at 0.495, so
         // the tinkle at 0.5 comes in together with it.
         clearGroup(s, 9);
         tinkle(s, 0.5, 6, 6, 0.2);
     }},
    // Bombs
    {"S_bomb",
     [](Sound& s) {
         boom(s, 0.4);
         // A rising whistle through the blast, given in Hz and not in steps of the scale.
         s.add(0, slide(300, 1300, 0.28), 0.25);
         chord(s, 0.06, {0, 3, 5}, bell, 0.2);
     },
     0.25, 1.5},
    {"S_Bomb_S",
     [](Sound& s) {
         boom(s, 0.8);
         chord(s, 0.05, {0, 2, 4, 5}, bell, 0.24);
     },
     0.25, 1.5},
    {"S_Bomb_EX",
     [](Sound& s) {
         boom(s, 1.5);
         // A second blow, 0.09 seconds after the first, makes this more than a longer version of
         // the other bombs.
         s.add(0.09, rustle(700, 800, 0.6), 0.9);
         s.add(0.09, thump(step(-4), 0.6), 0.7);
         tinkle(s, 0.12, 1, 8, 0.22);
     },
     0.4, 3.5},
    {"S_Bomb_G",
     [](Sound& s) {
         // Lasts as long as lightning can jump over the board. The game stops it when the lightning ends.
         for (int i = 0; i < 44; ++i)
             s.add(i * 0.075, bell(step(2 + (i * 3) % 8 + i / 14), 0.5), 0.26);
         // The gusts last 0.6 seconds and start 0.55 apart, so they overlap and leave no hole. The
         // bells above go on until about 3.7 seconds; their steps advance by 3 within 8, and so
         // visit all eight before one repeats, and every 14 notes the whole pattern rises by one.
         for (int i = 0; i < 6; ++i)
             s.add(i * 0.55, rustle(3200, 900, 0.6, 0.2), 0.4);
     },
     0.4},
    // Pieces of the board
    {"S_Ice",
     [](Sound& s) {
         tinkle(s, 0, 5, 7, 0.4);
         s.add(0, rustle(5200, 2200, 0.12), 0.8);
     },
     0.3},
    {"S_Snow",
     [](Sound& s) {
         s.add(0, rustle(1500, 1400, 0.2), 1);
         // A second, lower crunch while the first still sounds, like snow that gives way in two
         // stages.
         s.add(0.06, rustle(900, 900, 0.22), 0.8);
         s.add(0, marimba(step(-2), 0.4), 0.35);
     }},
    {"S_Apple",
     [](Sound& s) {
         s.add(0, rustle(1900, 900, 0.08), 0.9);
         run(s, 0, 0.06, {2, 5}, pluck, 0.6, 0.5);
     }},
    {"S_Shrub",
     [](Sound& s) {
         s.add(0, rustle(2800, 2400, 0.3, 0.03), 0.9);
         // Falls, while the run of S_Shrub_1 rises.
         run(s, 0.02, 0.07, {4, 2, 0}, marimba, 0.5);
     }},
    {"S_Shrub_1",
     [](Sound& s) {
         s.add(0, glide(-3, 3, 0.4), 0.4);
         s.add(0, rustle(1800, 1500, 0.4, 0.2), 0.7);
         run(s, 0.1, 0.08, {0, 2, 3}, marimba, 0.5);
     }},
    {"S_Cage",
     [](Sound& s) {
         // Short notes, so that they sound like a knock and leave room for the tinkle.
         run(s, 0, 0.05, {-1, 1}, marimba, 0.9, 0.3);
         s.add(0, rustle(1400, 800, 0.12), 0.8);
         tinkle(s, 0.09, 1, 4, 0.3);
     }},
    {"S_Nut",
     [](Sound& s) {
         // A frequency in Hz instead of a step: such a short knock is heard as wood more than as a
         // note.
         s.add(0, marimba(820, 0.15), 0.8);
         s.add(0.03, rustle(3400, 1800, 0.14), 0.9);
         tinkle(s, 0.06, 3, 6, 0.32);
     }},
    {"S_Windmill",
     [](Sound& s) {
         s.add(0, rustle(900, 500, 0.5, 0.2), 0.9);
         run(s, 0, 0.07, {0, 2, 4, 5, 7}, pluck, 0.45);
     }},
    {"S_Lotus",
     [](Sound& s) {
         run(s, 0, 0.05, {0, 2, 3, 5, 7, 8, 10}, pluck, 0.45, 1);
         // The run has started its last note at 0.3 seconds, and the chord completes it.
         chord(s, 0.36, {10, 12}, bell, 0.2);
     },
     0.4},
    {"S_Door",
     [](Sound& s) {
         run(s, 0, 0.09, {-3, -1}, marimba, 1, 0.35);
         s.add(0, rustle(1100, 900, 0.2), 0.9);
         chord(s, 0.16, {2, 5, 7}, bell, 0.28);
     }},
    {"S_giftbox",
     [](Sound& s) {
         run(s, 0, 0.045, {0, 1, 2, 3, 4, 5, 6, 7}, pluck, 0.4);
         chord(s, 0.38, {5, 7, 9}, bell, 0.35);
     },
     0.35},
    {"S_PireteBox",
     [](Sound& s) {
         s.add(0, glide(-1, 2, 0.22), 0.3);
         // The knock comes as the glide ends, and the tinkle after it, so one hears a lid open,
         // hit its stop and show what is inside.
         s.add(0.2, marimba(step(-2), 0.3), 0.9);
         tinkle(s, 0.26, 4, 8, 0.34);
     },
     0.35},
    {"S_key",
     [](Sound& s) {
         run(s, 0, 0.09, {9, 12}, bell, 0.5);
         s.add(0, rustle(5600, 900, 0.05), 0.5);
     },
     0.3},
    {"S_unlock",
     [](Sound& s) {
         s.add(0, marimba(900, 0.08), 0.8);
         // The second click is lower than the first, and the chord waits until both are over.
         s.add(0.08, marimba(620, 0.1), 0.9);
         chord(s, 0.16, {5, 7, 10}, bell, 0.4);
     },
     0.3},
    {"S_gun1",
     [](Sound& s) {
         s.add(0, thump(step(-4), 0.25), 1);
         // Falls by six steps in 0.16 seconds, which gives the shot its downward snap.
         s.add(0, glide(5, -1, 0.16), 0.4);
         s.add(0, rustle(1600, 1200, 0.15), 0.8);
     }},
    {"S_gun2",
     [](Sound& s) {
         s.add(0, rustle(1100, 700, 0.7, 0.1), 1);
         // Six short chirps with gaps of 0.01 seconds between them. The start repeats after 3 and
         // the end after 4, so no two of the six are equal: the first goes from 420 to 900 Hz, the
         // fourth from 420 to 1170.
         for (int i = 0; i < 6; ++i)
             s.add(0.05 + i * 0.08, slide(420 + 60 * (i % 3), 900 + 90 * (i % 4), 0.07), 0.22);
     }},
    {"S_Vines1",
     [](Sound& s) {
         s.add(0, glide(0, 5, 0.3), 0.5);
         run(s, 0.05, 0.07, {2, 4, 6}, marimba, 0.5);
     }},
    {"S_Vines2",
     [](Sound& s) {
         // The mirror image of S_Vines1: the glide and the run go down instead of up. A change to
         // one should be made to the other.
         s.add(0, glide(5, 0, 0.3), 0.5);
         run(s, 0.05, 0.07, {6, 4, 2}, marimba, 0.5);
     }},
    {"S_Freeze",
     [](Sound& s) {
         tinkle(s, 0, 8, 8, 0.3);
         s.add(0, slide(2200, 900, 0.5), 0.14);
         s.add(0, rustle(6000, 2500, 0.6, 0.25), 0.6);
     },
     0.45},
    {"S_Thaw",
     [](Sound& s) {
         // Drops that get higher, from 500 to 1000 Hz up to 860 to 1480 Hz. They last 0.07 seconds
         // and start 0.09 apart, so they stay separate.
         for (int i = 0; i < 5; ++i)
             s.add(i * 0.09, slide(500 + 90 * i, 1000 + 120 * i, 0.07), 0.4);
         run(s, 0.1, 0.09, {4, 6, 8}, pluck, 0.35);
     },
     0.35},
    {"S_jump",
     [](Sound& s) {
         s.add(0, slide(320, 760, 0.18), 0.7);
         s.add(0.02, marimba(step(1), 0.3), 0.4);
     }},
    // The boss
    {"S_Boss_Cast1",
     [](Sound& s) {
         s.add(0, thump(step(-5), 0.4), 1);
         run(s, 0.05, 0.12, {-3, -1}, bass, 0.8);
     },
     0.35},
    {"S_Boss_Cast2",
     [](Sound& s) {
         s.add(0, thump(step(-5), 0.4), 1);
         // The same figure as in the first cast, with one more note and a slightly smaller gap.
         run(s, 0.05, 0.11, {-3, -1, 1}, bass, 0.8);
         s.add(0.1, rustle(1200, 800, 0.5, 0.2), 0.8);
     },
     0.35},
    {"S_Boss_Cast3",
     [](Sound& s) {
         s.add(0, glide(-5, 3, 0.35), 0.6);
         // The blow lands just before the glide has ended, so that no silence parts them.
         s.add(0.32, thump(step(-5), 0.6), 1);
         s.add(0.32, rustle(1000, 1100, 0.4), 0.9);
     },
     0.35},
    {"S_Boss_Dizzy",
     [](Sound& s) {
         // Each round goes up and straight down again. The halves last 0.12 seconds and a round
         // 0.24, so the tone sways without a break.
         for (int i = 0; i < 3; ++i) {
             s.add(i * 0.24, slide(480, 700, 0.12), 0.4);
             s.add(i * 0.24 + 0.12, slide(700, 480, 0.12), 0.4);
         }
         tinkle(s, 0.1, 3, 5, 0.25);
     },
     0.3},
    {"S_Boss_hurt",
     [](Sound& s) {
         s.add(0, thump(step(-3), 0.25), 1);
         s.add(0.02, glide(5, 0, 0.2), 0.6);
     }},
    {"S_Boss_die",
     [](Sound& s) {
         s.add(0, glide(5, -3, 0.7), 0.6);
         // The fall lasts 0.7 seconds and the crash cuts into its end. The bells begin at 0.75,
         // after the crash has had its first moment.
         s.add(0.6, thump(step(-5), 0.7), 1);
         s.add(0.6, rustle(900, 900, 0.6), 0.9);
         run(s, 0.75, 0.07, {0, 2, 4, 5, 7}, bell, 0.3);
     },
     0.4},
    // Praise, goals, ends
    {"S_Collect",
     [](Sound& s) {
         run(s, 0, 0.06, {7, 10}, bell, 0.5);
     },
     0.3},
    {"S_Word1",
     [](Sound& s) {
         // The three words of praise share gap and instrument. They begin at steps 2, 3 and 5, so
         // higher praise sounds higher.
         run(s, 0, 0.08, {2, 4, 5}, bell, 0.4);
     },
     0.35},
    {"S_Word2",
     [](Sound& s) {
         run(s, 0, 0.08, {3, 5, 7}, bell, 0.4);
     },
     0.35},
    {"S_Word3",
     [](Sound& s) {
         run(s, 0, 0.08, {5, 7, 9, 10}, bell, 0.4);
     },
     0.35},
    {"S_Score1",
     [](Sound& s) {
         run(s, 0, 0.09, {0, 2, 3}, pluck, 0.6);
         // The run has three notes 0.09 apart, so the chord falls on the beat where a fourth would
         // come. In the other scores, too, the chord follows the run at or close to its next beat;
         // a changed run needs a changed time here.
         chord(s, 0.27, {3, 5}, bell, 0.35);
     },
     0.35},
    {"S_Score2",
     [](Sound& s) {
         run(s, 0, 0.08, {0, 2, 3, 5}, pluck, 0.6);
         chord(s, 0.32, {5, 7, 8}, bell, 0.35);
     },
     0.35},
    {"S_Score3",
     [](Sound& s) {
         run(s, 0, 0.07, {0, 2, 3, 5, 7}, pluck, 0.6);
         chord(s, 0.36, {5, 7, 8, 10}, bell, 0.35);
         s.add(0.36, thump(step(-5), 0.4), 0.5);
     },
     0.4},
    {"S_Score4",
     [](Sound& s) {
         run(s, 0, 0.06, {0, 2, 3, 5, 7, 8}, pluck, 0.6);
         chord(s, 0.38, {5, 7, 8, 10, 12}, bell, 0.35);
         s.add(0.38, thump(step(-5), 0.5), 0.6);
         tinkle(s, 0.6, 6, 8, 0.2);
     },
     0.45},
    {"S_NewRecord",
     [](Sound& s) {
         // Two equal notes and a higher one, like a short fanfare, before the chord.
         run(s, 0, 0.12, {3, 3, 5}, pluck, 0.6);
         chord(s, 0.4, {5, 7, 10}, bell, 0.45);
         tinkle(s, 0.6, 6, 8, 0.22);
     },
     0.4},
    {"S_Lottery",
     [](Sound& s) {
         // A wheel that slows down.
         double at = 0;
         // The ticks alternate between steps 5 and 7, and the pause grows with the square of the
         // index: 0.045 seconds after the first tick, about 0.26 after the last.
         for (int i = 0; i < 20; ++i) {
             s.add(at, marimba(step(5 + i % 2 * 2), 0.12), 0.5);
             at += 0.045 + 0.0006 * i * i;
         }
         // `at` holds the sum of the pauses, about 2.4 seconds, so the chord still follows the
         // last tick if their number changes.
         chord(s, at, {5, 7, 10}, bell, 0.4);
     },
     0.3},
    {"S_Error",
     [](Sound& s) {
         run(s, 0, 0.11, {2, 0}, marimba, 0.8, 0.4);
     },
     0.15},
    {"S_Fail",
     [](Sound& s) {
         run(s, 0, 0.2, {4, 2, 0, -2}, pluck, 0.6, 1);
         // Comes on the beat after the four notes, 4 * 0.2 seconds. The bass is given by the name
         // of its note and not by a step.
         s.add(0.8, bass(pitch("A3"), 1), 0.5);
     },
     0.4},
    {"S_Victory",
     [](Sound& s) {
         run(s, 0, 0.12, {0, 2, 3, 5}, pluck, 0.6, 1);
         // The four notes return within the chord, which rings for 2 seconds under the tinkle.
         chord(s, 0.5, {0, 2, 3, 5, 7}, bell, 0.35, 2);
         s.add(0.5, bass(pitch("C3"), 1.2), 0.6);
         tinkle(s, 0.8, 6, 8, 0.2);
     },
     0.45},
    // Windows
    {"U_click_common",
     [](Sound& s) {
         // Very short, and with less room than any other entry, so that quick clicks do not blur.
         s.add(0, marimba(step(3), 0.14), 0.9);
         s.add(0, rustle(3000, 1500, 0.03), 0.5);
     },
     0.1},
    {"U_Popup",
     [](Sound& s) {
         s.add(0, rustle(1500, 900, 0.22, 0.08), 0.6);
         // Two notes up when a window opens; U_Close plays the same two downwards.
         run(s, 0.03, 0.06, {0, 3}, marimba, 0.6);
     },
     0.2},
    {"U_Close",
     [](Sound& s) {
         s.add(0, rustle(1100, 700, 0.2, 0.04), 0.6);
         run(s, 0.02, 0.06, {3, 0}, marimba, 0.6);
     },
     0.2},
    {"U_Buygoods",
     [](Sound& s) {
         tinkle(s, 0, 4, 6, 0.4);
         chord(s, 0.22, {7, 10}, bell, 0.35);
     },
     0.3},
    {"U_getreward",
     [](Sound& s) {
         run(s, 0, 0.07, {2, 3, 5, 7}, pluck, 0.5);
         chord(s, 0.3, {5, 7, 10}, bell, 0.4);
     },
     0.4},
    {"U_getreward_s",
     [](Sound& s) {
         // Goes round steps 5 to 9 nearly three times, for 14 notes within about a second.
         for (int i = 0; i < 14; ++i)
             s.add(i * 0.07, bell(step(5 + i % 5), 0.3), 0.35);
     },
     0.25},
    {"U_failend",
     [](Sound& s) {
         run(s, 0, 0.26, {4, 3, 2}, flute, 0.5, 0.4);
         // The flute's last note is lower and longer, and the bass joins it at the same time. It
         // comes 0.02 seconds later than the beat of the run.
         s.add(0.8, flute(step(0), 1), 0.5);
         s.add(0.8, bass(pitch("A2"), 1.2), 0.6);
     },
     0.45},
    {"U_victoryend",
     [](Sound& s) {
         // Three equal notes lead to the first chord at 0.42, two rising ones to the last at 1.05.
         // The bass enters with each chord, so the times have to be moved together.
         run(s, 0, 0.13, {3, 3, 3}, pluck, 0.6);
         chord(s, 0.42, {5, 7, 8}, pluck, 0.5);
         run(s, 0.75, 0.13, {4, 5}, pluck, 0.6);
         chord(s, 1.05, {5, 7, 8, 10}, bell, 0.4, 2);
         s.add(0.42, bass(pitch("C3"), 0.5), 0.7);
         s.add(1.05, bass(pitch("C3"), 1.4), 0.8);
         tinkle(s, 1.3, 6, 8, 0.2);
     },
     0.45},
    {"U_victoryend_star1",
     [](Sound& s) {
         // The stars share this soft thump. Their chords begin at steps 5, 7 and 8, so that each
         // star sounds higher than the one before, and the third adds a note and a tinkle.
         s.add(0, thump(step(-3), 0.2), 0.5);
         chord(s, 0, {5, 7}, bell, 0.5);
     },
     0.4},
    {"U_victoryend_star2",
     [](Sound& s) {
         s.add(0, thump(step(-3), 0.2), 0.5);
         chord(s, 0, {7, 9}, bell, 0.5);
     },
     0.4},
    {"U_victoryend_star3",
     [](Sound& s) {
         s.add(0, thump(step(-3), 0.2), 0.5);
         chord(s, 0, {8, 10, 12}, bell, 0.5);
         tinkle(s, 0.15, 6, 8, 0.2);
     },
     0.45},
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    for (const Effect& effect : EFFECTS) {
        // A new sound for each entry, so that nothing is left over from the one before.
        Sound sound;
        effect.compose(sound);
        // The room comes before the scaling, because its echo adds to the loudness that is
        // measured.
        sound.addRoom(effect.room);
        sound.scaleTo(USUAL_LOUDNESS + effect.louder);
        sound.saveEffect(folder / "sound" / (std::string(effect.name) + ".wav"));
    }
}
