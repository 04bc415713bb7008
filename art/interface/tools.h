#pragma once

#include "art/kit/canvas.h"

// What helps a player in a level, as pictures of 64 points around (0, 0).
void paintSwitchTool(Canvas& canvas);    // two neighbours change places
void paintRearrangeTool(Canvas& canvas); // all change places
void paintBackStep(Canvas& canvas);
void paintMoreSteps(Canvas& canvas, const std::string& words); // "+5"
void paintRocket(Canvas& canvas, double flame = 1);            // points upwards
void paintBombMaker(Canvas& canvas);
// 1 to 3: small, medium and large tell apart by size, colour, and the bolts on the label.
void paintEnergyBottle(Canvas& canvas, int size);
