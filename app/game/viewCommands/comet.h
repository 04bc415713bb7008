// A comet that carries something to a jewel, above the display.
#pragma once

#include "base/geometry.h"

class LevelView;

// From its landing until its burst hides the cell, so that what lies there can change.
inline constexpr double COMET_BURST_SECONDS = 0.15;

// Between two points of the world, at so many points a second. It bursts where it lands. Answers how long it
// is on its way.
double launchComet(LevelView& levelView, Vec2 start, Vec2 target, double speed);
