#pragma once

#include "art/board/creatures.h"

enum class Bomb { ROW, COLUMN, SURROUND, GHOST };

struct BombNames {
    Bomb bomb;
    std::string word; // for example "row_bomb"
    std::string part; // for example "Row", in the names of the creatures' parts
};
extern const std::array<BombNames, 4> BOMBS;

// What is shown behind a creature that has become a bomb. `time` runs from 0 to 1, again and again.
void paintBombBack(Canvas& canvas, Jewel jewel, Bomb bomb, double time);
// The sign of a jewel whose group would make this bomb. It keeps to a corner of the cell, so that the face
// stays free and neighbours' signs don't meet.
void paintBombTip(Canvas& canvas, Bomb bomb);
void paintBombSign(Canvas& canvas, Bomb bomb); // only the sign, around (0, 0)
Point bombSignPlace(Bomb bomb);
// The whole bomb, as a still picture or a frame of a loop.
void paintBomb(Canvas& canvas, Jewel jewel, Bomb bomb, Mood mood = Mood::CALM, double time = 0);

// A small golden crown around (0, 0), the sign of the ghost bomb.
void paintCrown(Canvas& canvas, double width);
