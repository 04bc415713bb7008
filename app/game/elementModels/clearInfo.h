// One of the cells that a dying butterfly or firecracker has cleared.
#pragma once

#include "app/game/define/commands/baseCommand.h"
#include "app/game/define/entityPtr.h"

struct ClearInfo {
    int row = 0;
    int column = 0;
    ElementList clearedElements;
    // Set when bombs were among them: they go off when the view finishes this gate, as soon as its effect
    // gets there.
    CommandPtr igniteCommand;
};
