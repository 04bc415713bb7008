#pragma once

#include "art/kit/canvas.h"
#include <array>
#include <string>

// The six jewels. Each is the face of a small animal, and each has an outline of its own, so that a player
// who doesn't see the colours well still tells them apart.
enum class Jewel { RED, GREEN, BLUE, YELLOW, PURPLE, PINK };

struct JewelNames {
    Jewel jewel;
    std::string word;     // "red": folders and records
    std::string syllable; // "hong": the still pictures
    std::string skeleton; // "yuansu_huli": the living creature
    Color color;
};
extern const std::array<JewelNames, 6> jewels;
const JewelNames& namesOf(Jewel jewel);

// A plain sign for each colour, as unlike as the faces: on doors, gifts and coloured snow.
Shape emblem(Jewel jewel, double size);

// Where the face's features sit, measured to the right half; the left half mirrors it.
struct Face {
    Point eye;
    double eyeSize;
    Point mouth;
    double mouthWidth;
};
Face faceOf(Jewel jewel);

// The layers of a creature from back to front, all around one middle: laid over each other they give the
// face. A skeleton moves them apart from each other.
enum class CreaturePart { EARS, HEAD, EYES, EYES_SHUT, EYES_WILD, MOUTH, MOUTH_OPEN };
void paintCreaturePart(Canvas& canvas, Jewel jewel, CreaturePart part);

enum class Mood { CALM, ASLEEP, WILD };
void paintCreature(Canvas& canvas, Jewel jewel, Mood mood = Mood::CALM);
