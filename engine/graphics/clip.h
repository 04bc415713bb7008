// Which part of the stage may be drawn on, as upright rectangles that don't overlap.
#pragma once

#include "engine/graphics/canvas.h"

// What is left of `outer` when only the given rectangles are shown. They may overlap.
Clip clipTo(const Clip& outer, const std::vector<Rect>& shown);

// What is left of `outer` when the given rectangles are hidden.
Clip clipAway(const Clip& outer, const std::vector<Rect>& hidden);
