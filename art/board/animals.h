#pragma once

#include "art/board/creatures.h"

// The other animals and machines of the board, around (0, 0).
void paintHedgehog(Canvas& canvas, double step = 0);                     // step: 0 to 1, one stride
void paintSlime(Canvas& canvas, double stretch = 0, bool dizzy = false); // stretch: -1 flat, 1 tall
enum class BossLook { IDLE, CHARGING, CASTING, DIZZY, HIT };
void paintBoss(Canvas& canvas, BossLook look, double time = 0); // two cells wide and high
void paintWhale(Canvas& canvas);                                // swims to the right, 240 points long
void paintButterfly(Canvas& canvas, double wings = 1);          // wings: 1 wide open, 0 closed
void paintWindmillBlade(Canvas& canvas, Color color);           // hangs on (0, 0), points upwards
void paintWindmillHub(Canvas& canvas);
void paintWindmill(Canvas& canvas, int blades);
constexpr Color paleBlade = hex(0xEDF2F7);
