#pragma once

#include "art/kit/canvas.h"
#include "art/kit/motion.h"

// How something breaks: its pieces fly apart, turn, fall and fade away.
struct Burst {
    int pieces = 12;
    double reach = 52;   // how far they get, in points
    double fall = 26;    // how far they have fallen at the end
    double spin = 200;   // degrees
    double shrink = 0.5; // size of the pieces at the end, as a factor
    unsigned seed = 1;   // each number gives another arrangement
};

// `paintPiece` paints piece number i around (0, 0).
void paintBurst(Canvas& canvas, double time, const Burst& burst, const std::function<void(int)>& paintPiece);
// A short white flash at the beginning of a burst.
void paintFlash(Canvas& canvas, double time, Color color, double radius);
// A soft puff that grows and thins out.
void paintPuff(Canvas& canvas, double time, Color color, double radius, int clouds = 7);
// A ring that runs outwards.
void paintShockRing(Canvas& canvas, double time, Color color, double radius);
// A four-pointed glint with a glow.
void paintGlint(Canvas& canvas, Color color, double size);
