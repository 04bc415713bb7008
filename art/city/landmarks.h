#pragma once

#include "art/kit/canvas.h"

// What each city is known for from afar: on the horizon of its ground, and on the world map. Cities count
// from 1, as in the game's tables. A landmark stands on (0, 0) and is about 100 points high.
void paintLandmark(Canvas& canvas, int city);
