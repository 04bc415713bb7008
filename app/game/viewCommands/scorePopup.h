// Points that rise from the board and fade.
#pragma once

#include "app/game/define/elementColor.h"
#include "base/geometry.h"

#include <string>

class LevelView;

// The picture that holds the digits of a colour.
std::string scoreStrip(ElementColor color);

void showScorePopup(LevelView& levelView, Vec2 position, int score, ElementColor color);
