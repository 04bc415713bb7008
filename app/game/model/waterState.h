// The water of a board: where it enters, and which cells it fills.
#pragma once

#include "app/game/define/commands/waterCommands.h"
#include "app/game/model/boardQueries.h"

#include <vector>

// How many seconds the view needs to fill a cell. The rules use them to time the water.
struct FlowDurations {
    double straight = 0.25;
    double diagonal = 0.375;
};

// Water that has found a new way. It flows after the command `precommand`, which shows how the way was
// opened.
struct FoundFlow {
    std::vector<WaterStep> path;
    CommandPtr precommand;
};

// Leads water across holes, in one direction only.
struct WaterGate {
    GridPos from;
    GridPos to;

    bool operator==(const WaterGate&) const = default;
};

struct WaterState {
    bool hasStream = false;
    FlowDurations durations;
    GridList entries; // the first is the stream's source; cannons add others
    GridMarks waters;
    GridList pathToExit;    // from the exit back to the source; empty until the water reaches the exit
    GridMarks cuttedWaters; // cells that have run dry, which the view doesn't show yet
    std::vector<WaterGate> waterGates;
    std::vector<FoundFlow> waterFlows;
};
