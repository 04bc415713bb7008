// The water of a board: where it enters, and which cells hold it.
#pragma once

#include "app/game/define/commands/waterCommands.h"
#include "app/game/model/boardQueries.h"

#include <vector>

// Seconds that the view takes to fill a cell; the rules time the water by them.
struct FlowDurations {
    double straight = 0.25;
    double diagonal = 0.375;
};

// Water that has found a way; it flows once the command that opened the way has been played.
struct FoundFlow {
    std::vector<WaterStep> path;
    CommandPtr precommand;
};

// Leads water over holes, one way only.
struct WaterGate {
    GridPos from;
    GridPos to;

    bool operator==(const WaterGate&) const = default;
};

struct WaterState {
    bool hasStream = false;
    FlowDurations durations;
    GridList entries; // the first is the stream's source, and stays; cannons add more
    GridMarks waters;
    GridList pathToExit;    // from the exit back to the source; empty as long as the water isn't through
    GridMarks cuttedWaters; // ran dry, and the view doesn't know yet
    std::vector<WaterGate> waterGates;
    std::vector<FoundFlow> waterFlows;
};
