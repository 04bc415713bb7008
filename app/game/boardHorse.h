// The head of the cart horse. It looks in from the left while goods fly to it.
#pragma once

#include "base/geometry.h"

class LevelView;
class Sprite;
struct AnimationRecord;

class BoardHorse {
public:
    explicit BoardHorse(LevelView& board) : levelView(board) {}

    void pushHorse();
    void popHorse();
    Vec2 getHorsePosition() const;

private:
    LevelView& levelView;
    Sprite* horse = nullptr;
};
