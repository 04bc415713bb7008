/*
 * Tracks which cells hold water and turns changes of that into commands. After the board has
 * changed, `checkWaterFlow` lets `updateWaters` search again from the entries, and queues the
 * newly wet cells with the command that opened the way. `flushWaterFlows` later empties the queue,
 * sets off the machines the water meets, and repeats while they open more ways. All of this works
 * on `model.water`, which `initStream` has to fill first; without a stream, updates find nothing
 * new.
 */
#include "app/game/model/water.h"

#include "app/game/model/levelModel.h"
#include "app/game/model/waterFlowSearch.h"
#include "app/game/model/waterMachines.h"

#include <algorithm>
#include <utility>

namespace {

using ReachSearch = GridSearch<WaterReach>;

ReachSearch searchReach(const LevelModel& model, GridPos entry) {
    const auto isPassable = [&model](GridPos grid) { return !model.grids.at(grid).isBlockWater(); };
    const auto forEachNext = [&model](const WaterReach& step, const auto& visit) {
        // Gates lead one way. They are tried before the neighbours, so a cell that both lead to is
        // recorded as reached through the gate.
        for (const WaterGate& gate : model.water.waterGates)
            if (gate.from == step.to)
                visit(WaterReach{step.to, gate.to});
        for (const Direction direction : NEIGHBOUR_DIRECTIONS)
            visit(WaterReach{step.to, neighbour(step.to, direction)});
    };
    // The first step leads from the entry to itself, which is where `getPath` stops. If the entry
    // blocks water, the search is empty.
    return {model.grids, WaterReach{entry, entry}, isPassable, forEachNext};
}

struct EntryReach {
    GridPos entry;
    ReachSearch search;
};

// Searches from all entries, beginning with the stream's source. Entries that are reached by the water of
// another one aren't needed any more, and are removed.
std::vector<EntryReach> searchFromEntries(LevelModel& model) {
    GridList& entries = model.water.entries;
    std::vector<EntryReach> reaches;
    for (const GridPos entry : std::exchange(entries, {})) {
        const auto isReached = [entry](const EntryReach& other) {
            return other.search.isInSearchPath(entry);
        };
        // The first reach is the source's and has to stay in front, since the path to the exit is
        // taken from it. The iterator is made anew for each entry, because adding to `reaches` can
        // invalidate it.
        const auto second = reaches.begin() + (reaches.empty() ? 0 : 1);
        if (std::any_of(second, reaches.end(), isReached))
            continue;
        ReachSearch search = searchReach(model, entry);
        const auto reachesBack = [&search](const EntryReach& other) {
            return search.isInSearchPath(other.entry);
        };
        reaches.erase(std::remove_if(second, reaches.end(), reachesBack), reaches.end());
        reaches.push_back({entry, std::move(search)});
    }
    for (const EntryReach& reach : reaches)
        entries.push_back(reach.entry);
    return reaches;
}

// Returns the cells that hold water only now, in the way in which it flows there.
std::vector<WaterEdge> updateWaters(LevelModel& model) {
    WaterState& water = model.water;
    if (!water.hasStream)
        return {};
    const std::vector<EntryReach> reaches = searchFromEntries(model);
    water.pathToExit = reaches.front().search.getPath(model.design->stream->exit);

    std::vector<WaterReach> fresh;
    GridMarks wet;
    for (const auto& [entry, search] : reaches) {
        wet |= search.getVisited();
        std::ranges::copy_if(search.getSearchPath(), std::back_inserter(fresh), [&](const WaterReach& step) {
            return !water.waters[model.grids.indexOf(step.to)];
        });
    }
    std::vector<WaterEdge> newWaters = retimeNewWaters(model.grids, water, fresh);

    // Entries always hold water.
    for (const GridPos entry : water.entries) {
        // An entry that now blocks water is missing from its own search, so it keeps the water it
        // had.
        const int index = model.grids.indexOf(entry);
        wet[index] = wet[index] || water.waters[index];
    }
    // Has to come before `waters` is overwritten, since it compares the old state with the new.
    // With A, B and C wet before and A, B and D now, C is recorded as cut off.
    water.cuttedWaters |= water.waters & ~wet;
    water.waters = wet;
    return newWaters;
}

std::vector<WaterStep> toPath(const std::vector<WaterEdge>& edges) {
    std::vector<WaterStep> path;
    for (const WaterEdge& edge : edges)
        path.push_back({edge});
    return path;
}

void emitWaterFlow(LevelModel& model, FoundFlow found) {
    for (WaterStep& step : found.path) {
        if (const ElementPtr top = model.getTopElement(step.edge.to)) {
            step.activationType = top->getType();
            step.activationArgs = activateMachine(model, top);
        }
        step.isStreamExit = step.edge.to == model.design->stream->exit;
    }
    const auto flow = makeCommand(WaterFlow{std::move(found.path)});
    flow->setPrecommand(found.precommand);
    const auto sequence = makeSequence(flow);
    sequence->setName("activateWaterFlow");
    model.move.flowParallax->addCommand(sequence);
    // Machines may have opened new ways for the water.
    checkWaterFlow(model, flow);
}

GridList listMarks(const ElementGrids& grids, const GridMarks& marks) {
    GridList marked;
    for (const ElementGrid& grid : grids.all())
        if (marks[grids.indexOf(grid.getGrid())])
            marked.push_back(grid.getGrid());
    return marked;
}

} // namespace

void initStream(LevelModel& model, const FlowDurations& durations) {
    if (const auto& stream = model.design->stream) {
        model.water.hasStream = true;
        model.water.durations = durations;
        model.water.entries = stream->entries;
        // Only the source starts wet. The other entries can still be reported as new by the first
        // update.
        model.water.waters.set(model.grids.indexOf(stream->entries.front()));
    }
}

// Answers for the last update of the water, not for board changes made since then.
bool isFindWaterExit(const LevelModel& model) {
    return !model.water.pathToExit.empty();
}

// Runs from the exit back to the source.
std::vector<GridPos> getPathToExit(const LevelModel& model) {
    return model.water.pathToExit;
}

std::vector<GridPos> getWaters(const LevelModel& model) {
    return listMarks(model.grids, model.water.waters);
}

int getStreamLevelRewardSteps(const LevelModel& model) {
    return model.design->stream ? model.design->stream->rewardSteps : 0;
}

int getStreamLevelSpecialRewardSteps(const LevelModel& model) {
    const auto& stream = model.design->stream;
    // The limit itself is included: with 20, round 20 still earns the steps and round 21 doesn't.
    return stream && stream->special && model.stats.round <= stream->special->limitSteps
               ? stream->special->rewardSteps
               : 0;
}

std::optional<int> getNextLevelMapId(const LevelModel& model) {
    const auto& stream = model.design->stream;
    return stream && stream->nextLevel != 0 ? std::optional(stream->nextLevel) : std::nullopt;
}

CommandPtr makeWaterFlowCommand(LevelModel& model, int queueId) {
    // The new cells count as wet from here on, so a later check doesn't report them again. No
    // machines are set off, and the command is made even if its path is empty.
    const auto flow = makeCommand(WaterFlow{toPath(updateWaters(model))});
    flow->setQueueId(queueId);
    return flow;
}

// Call this after the change has been made on the board. The command is returned as given, and
// becomes the precommand of the flow if there is new water.
CommandPtr checkWaterFlow(LevelModel& model, CommandPtr change) {
    if (const std::vector<WaterEdge> newWaters = updateWaters(model); !newWaters.empty())
        model.water.waterFlows.push_back({toPath(newWaters), change});
    return change;
}

void flushWaterFlows(LevelModel& model) {
    std::vector<FoundFlow>& waiting = model.water.waterFlows;
    if (waiting.empty())
        return;
    // The commands for the move's own blasts may already have been played. So blasts that are caused by the
    // water get new ones.
    model.move.otherClear = makeParallax();
    // `emitWaterFlow` may add to the queue. Taking the batch out first keeps the inner loop from
    // walking a growing list, and the outer loop picks up what was added.
    while (!waiting.empty())
        for (FoundFlow& found : std::exchange(waiting, {}))
            emitWaterFlow(model, std::move(found));
    addUnlessEmpty(*model.move.flowParallax, model.move.otherClear);
}

CommandPtr makeCutWatersCommand(LevelModel& model) {
    // Called to bring the record of cut cells up to date. The record is emptied below, so a loss
    // is passed on only once.
    updateWaters(model);
    WaterState& water = model.water;
    // Some of these cells may hold water again.
    return makeCommand(
        CutWaters{listMarks(model.grids, std::exchange(water.cuttedWaters, {}) & ~water.waters)});
}
