#pragma once

#include "art/board/creatures.h"

// The other animals and machines of the board, around (0, 0). What moves on its own is painted on its own.
void paintHedgehog(Canvas& canvas);
void paintHedgehogBody(Canvas& canvas, double step = 0);                 // step: 0 to 1, one stride
void paintHedgehogPaws(Canvas& canvas, double step = 0);                 // they hold what it carries
void paintSlime(Canvas& canvas, double stretch = 0, bool dizzy = false); // stretch: -1 flat, 1 tall
void paintWhale(Canvas& canvas);          // swims to the right, 240 points long
void paintWhaleFromAbove(Canvas& canvas); // swims upwards and fills three by five cells
void paintButterfly(Canvas& canvas);      // flies upwards
void paintButterflyWing(Canvas& canvas);  // the right one
void paintButterflyBody(Canvas& canvas);
void paintWindmillBlade(Canvas& canvas, Color color); // hangs on (0, 0), points upwards
void paintWindmillHub(Canvas& canvas);
void paintWindmill(Canvas& canvas, int blades);
constexpr Color paleBlade = hex(0xEDF2F7);

// What the dizzy have: spirals for eyes, and stars around the head.
void paintSpiral(Canvas& canvas, double x, double y, double size, double degrees);
void paintDizzyStar(Canvas& canvas);
