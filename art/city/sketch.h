#pragma once

#include "art/kit/canvas.h"

// Draws the picture anew with a pencil, at the same place and size: lines where it changes, strokes where it
// is dark.
void paintSketch(Canvas& canvas, const Canvas& picture);
