#pragma once

#include "art/kit/canvas.h"

// The friends' balloon. Its two parts hang in the middle of pictures of their own on the world map, where
// they sway.
void paintEnvelope(Canvas& canvas);
void paintBasket(Canvas& canvas);
void paintBalloon(Canvas& canvas);
