#pragma once

#include "art/kit/canvas.h"

// Draws a pencil sketch of the picture, at the same place and size: lines where the picture changes, and
// strokes where it is dark.
void paintSketch(Canvas& canvas, const Canvas& picture);
