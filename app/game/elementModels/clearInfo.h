// A cell that a dying butterfly or firecracker cleared.
#pragma once

#include "app/game/define/commands/baseCommand.h"
#include "app/game/define/entityPtr.h"

struct ClearInfo {
    int row = 0;
    int column = 0;
    ElementList clearedElements;
    // When there were bombs among them: they go off when the view finishes this gate, as its effect gets
    // there.
    CommandPtr igniteCommand;
};
