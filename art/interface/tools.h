#pragma once

#include "art/kit/canvas.h"

// The items that help a player in a level, as pictures of 64 points around (0, 0).
void paintSwitchTool(Canvas& canvas);    // two neighbours change places
void paintRearrangeTool(Canvas& canvas); // all change places
void paintBackStep(Canvas& canvas);
void paintMoreSteps(Canvas& canvas, const std::string& words); // "+5"
void paintRocket(Canvas& canvas, double flame = 1);            // points upwards
void paintBombMaker(Canvas& canvas);
// Sizes from 1 to 3. The bottles differ in size and colour, and in the number of bolts on the label.
void paintEnergyBottle(Canvas& canvas, int size);
