// Counts the bombs that go off in one move, and shows the number beside the last one. A single bomb shows no
// number.
#pragma once

#include "app/game/boardEvents.h"
#include "engine/core/timers.h"
#include "engine/layout/clipPlayer.h"
#include "engine/stage/node.h"

class Label;

class ComboCounter {
public:
    explicit ComboCounter(Node& parent);

    void reset() { totalIgniteBombs = 0; }
    void ignite(const BombsIgnited& bombs);

private:
    void showNumber(bool isShown);

    Node* view;
    Label* count;
    ClipPlayer clips;
    Timer hiding;
    int totalIgniteBombs = 0;
    bool isPlayingComboCount = false;
};
