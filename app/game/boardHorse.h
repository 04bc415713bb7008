// The player's horse. Its head looks in from the left while goods fly to it. At the end of a won level, its
// cart drives past and collects whatever is still on the board.
#pragma once

#include "app/game/boardFollowers.h"

class Sprite;

class BoardHorse {
public:
    explicit BoardHorse(LevelView& board) : levelView(board) {}

    void pushHorse();
    void popHorse();
    Vec2 getHorsePosition() const;

    // Calls back when the cart has passed.
    void driveHorse(const GetElements& getElements, std::function<void()> callback);

private:
    LevelView& levelView;
    Sprite* horse = nullptr;
};
