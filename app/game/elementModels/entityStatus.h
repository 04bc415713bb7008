// The state of an entity right after a hit. The rules are ahead of the view, which uses these records to show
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
    std::vector<ElementColor> clearedColors; // windmill: the colours that took a blade
    bool isCleared = false;                  // egg, satchel charge: this hit completed a cycle
    std::vector<ConvertInfo> convertInfos;   // and turned these jewels; a satchel charge turns only one

    int length = 0; // vine
    bool isCloseTop = false;
    bool isArriveTop = false;
};
