#pragma once

#include "art/kit/canvas.h"
#include <array>
#include <string>

// The six jewels. Each is the face of a small animal, and each has an outline of its own, so that a player
// who doesn't see the colours well still tells them apart.
enum class Jewel { RED, GREEN, BLUE, YELLOW, PURPLE, PINK };

struct JewelNames {
    Jewel jewel;
    std::string word;     // for example "red", in the names of folders and records
    std::string syllable; // for example "hong", in the names of the still pictures
    std::string skeleton; // for example "yuansu_huli", the name of the moving creature
    Color color;
};
extern const std::array<JewelNames, 6> JEWELS;
const JewelNames& namesOf(Jewel jewel);

// A simple sign for each colour, as different from each other as the faces.
Shape emblem(Jewel jewel, double size);
// The sign in white, for whatever only friends of this colour open or turn.
void paintEmblem(Canvas& canvas, Jewel jewel, double size);
// A pinwheel that fills the shape, as a sign that every colour counts. It turns with `time`.
void paintAllColors(Canvas& canvas, const Shape& shape, double time = 0);

// The places of the right half of the face. The left half is its mirror image.
struct Face {
    Point eye;
    double eyeSize;
    Point mouth;
    double mouthWidth;
};
Face faceOf(Jewel jewel);

// The layers of a creature from back to front, with the same middle. Together they show the face. A skeleton
// moves them separately.
enum class CreaturePart { EARS, HEAD, EYES, EYES_SHUT, EYES_WILD, MOUTH, MOUTH_OPEN };
void paintCreaturePart(Canvas& canvas, Jewel jewel, CreaturePart part);

enum class Mood { CALM, ASLEEP, WILD };
void paintCreature(Canvas& canvas, Jewel jewel, Mood mood = Mood::CALM);
