// Points that rise from the board and fade.
#pragma once

#include "app/game/define/elementColor.h"
#include "base/geometry.h"

#include <string>

class LevelView;

struct ScorePopup {
    int score = 0;
    ElementColor color = ElementColor::NONE;
    bool isSmall = false;
    double delay = 0; // seconds
};

// The picture that holds the digits of a colour.
std::string scoreStrip(ElementColor color, bool isSmall = false);

void showScorePopup(LevelView& levelView, Vec2 position, const ScorePopup& popup);
