#pragma once

#include "art/board/creatures.h"

// The other animals and machines of the board, around (0, 0). Parts that move separately have a function of
// their own.
void paintHedgehog(Canvas& canvas);
void paintHedgehogBody(Canvas& canvas, double step = 0); // step: 0 to 1, one stride
void paintHedgehogPaws(Canvas& canvas, double step = 0); // the paws that hold what the hedgehog carries
void paintSlime(Canvas& canvas, double stretch = 0, bool dizzy = false); // stretch: -1 flat, 1 tall
void paintWhale(Canvas& canvas);          // swims to the right, 240 points long
void paintWhaleFromAbove(Canvas& canvas); // swims upwards and fills three by five cells
void paintButterfly(Canvas& canvas);      // flies upwards
void paintButterflyWing(Canvas& canvas);  // the right one
void paintButterflyBody(Canvas& canvas);
void paintWindmillBlade(Canvas& canvas, Color color); // points upwards from (0, 0), where it is fixed
void paintWindmillHub(Canvas& canvas);
void paintWindmill(Canvas& canvas, int blades);
constexpr Color PALE_BLADE = hex(0xEDF2F7);

// For dizzy creatures: spirals instead of eyes, and stars around the head.
void paintSpiral(Canvas& canvas, double x, double y, double size, double degrees);
void paintDizzyStar(Canvas& canvas);
