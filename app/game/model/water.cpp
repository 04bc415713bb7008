#include "app/game/model/water.h"

#include "app/game/define/commands/waterCommands.h"
#include "app/game/model/levelModel.h"

// A level without a stream has no water to look for. The water maps come with their machines.
void initStream(LevelModel&) {}
bool isFindWaterExit(const LevelModel&) {
    return false;
}
CommandPtr makeWaterFlowCommand(LevelModel&, int queueId) {
    const auto flow = makeCommand(WaterFlow{});
    flow->setQueueId(queueId);
    return flow;
}
CommandPtr checkWaterFlow(LevelModel&, CommandPtr change) {
    return change;
}
void flushWaterFlows(LevelModel&) {}
CommandPtr makeCutWatersCommand(LevelModel&) {
    return makeCommand(CutWaters{});
}
