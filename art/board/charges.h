#pragma once

#include "art/kit/canvas.h"

// Pieces that have an effect on others. Each fits into a cell of 78 points around (0, 0).

// The egg that brings foxes: whole, cracked, and in two halves, between which a fox looks out.
void paintNest(Canvas& canvas);
void paintEgg(Canvas& canvas, bool cracked = false);
void paintEggHalf(Canvas& canvas, bool upper);

// The satchel that throws bombs: asleep and buckled up, or awake with its flap open. The bomb sits behind it.
void paintSatchel(Canvas& canvas, bool awake);
void paintSatchelFlap(Canvas& canvas); // open, behind the bomb
void paintBallBomb(Canvas& canvas);

// The upright one, which bursts upwards and downwards.
void paintFirecracker(Canvas& canvas);
