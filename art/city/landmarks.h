#pragma once

#include "art/kit/canvas.h"

// The best-known sight of each city, for the horizon of its ground and for the world map. Cities count from
// 1, as in the game's tables. A landmark stands on (0, 0), and is about 100 points high.
void paintLandmark(Canvas& canvas, int city);
