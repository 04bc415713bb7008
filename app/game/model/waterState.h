// The water of a board: where it enters and leaves, and which cells hold it.
#pragma once

#include "app/game/define/commands/waterCommands.h"
#include "app/game/define/gridPos.h"

#include <optional>
#include <vector>

// Water that has found a way; it flows once the command that opened the way has been played.
struct FoundFlow {
    std::vector<WaterStep> path;
    CommandPtr precommand;
};

struct WaterState {
    bool hasStream = false;
    std::vector<FoundFlow> waterFlows;
};
