// Which part of the stage may be drawn on, as upright rectangles that don't overlap.
#pragma once

#include "engine/graphics/canvas.h"

// The part of `outer` that lies within these rectangles. They may overlap.
Clip clipTo(const Clip& outer, const std::vector<Rect>& shown);

// The part of `outer` that lies outside of these rectangles.
Clip clipAway(const Clip& outer, const std::vector<Rect>& hidden);
