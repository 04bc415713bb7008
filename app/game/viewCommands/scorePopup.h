// Points that rise from the board and fade.
#pragma once

#include "app/game/define/elementColor.h"
#include "engine/core/geometry.h"

class LevelView;

void showScorePopup(LevelView& levelView, Vec2 position, int score, ElementColor color);
