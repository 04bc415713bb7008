// How an entity stood right after a hit. The rules run ahead of the view; from these records the view plays
// the hits of a move one by one.
#pragma once

#include "app/game/define/elementColor.h"
#include "app/game/define/entityPtr.h"

#include <vector>

// A jewel that an egg or a satchel charge turns into something else.
struct ConvertInfo {
    int jewelId = 0;
    int jewelRow = 0;
    int jewelColumn = 0;
    ElementPtr element; // the new jewel or bomb
};

struct EntityStatus {
    bool isDead = false;
    int hp = 0;
    int maxHp = 0;
    ElementColor color = ElementColor::NONE;
    int row = 0;
    int column = 0;

    int state = 0;                           // boss: its Boss::State
    std::vector<ElementColor> clearedColors; // windmill: who took a blade
    bool isCleared = false;                  // egg, satchel charge: this hit completed a cycle
    std::vector<ConvertInfo> convertInfos;   // and turned these; a satchel charge turns one at most

    int length = 0; // vine
    bool isCloseTop = false;
    bool isArriveTop = false;
};
