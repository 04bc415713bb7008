// A comet that flies to a jewel, above the display, and brings something.
#pragma once

#include "base/geometry.h"

class LevelView;

// After this time, the comet's burst hides the cell, so that its contents can be changed.
inline constexpr double COMET_BURST_SECONDS = 0.15;

// `start` and `target` are in the world, and `speed` is in points a second. The comet bursts when it arrives.
// Returns the seconds until then.
double launchComet(LevelView& levelView, Vec2 start, Vec2 target, double speed);
