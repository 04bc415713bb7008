#pragma once

#include "art/kit/canvas.h"

// The balloon of the friends. The world map shows its two parts as separate pictures, so that they can sway.
// Each part is in the middle of its picture.
void paintEnvelope(Canvas& canvas);
void paintBasket(Canvas& canvas);
void paintBalloon(Canvas& canvas);
