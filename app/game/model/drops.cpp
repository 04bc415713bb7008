#include "app/game/model/drops.h"

#include "app/game/define/commands/elementCommands.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/model/boardQueries.h"
#include "app/game/model/elementCreation.h"
#include "app/game/model/groupClear.h"
#include "app/game/model/levelModel.h"

#include <algorithm>
#include <memory>
#include <string>
#include <utility>

namespace {

constexpr double PLAY_INTERVAL = 1.0 / 60;
constexpr double DROP_INTERVAL = 1.0 / 120;

// A full board comes to rest in a few dozen passes. With more than this, elements must be going round in a
// ring of gates.
constexpr size_t MAX_PASSES = 1000;

bool canReceive(const ElementGrid& grid) {
    return grid.isEmpty() && (grid.isSuppliable() || grid.isAboveCanDropElement());
}

struct Drop {
    std::vector<DropPass> passes;
    // Elements that a peapod had covered, and that are removed after the drop.
    ElementList uncovered;
};

class DropStep {
public:
    DropStep(LevelModel& usedModel, DropPass& usedRecords, ElementList& usedUncovered)
        : model(usedModel),
          grids(usedModel.grids),
          records(usedRecords),
          uncovered(usedUncovered) {}

    // Finds the cells to fill. In a column of empty cells, that is only the top one; the others follow in
    // later passes.
    void findTargets();
    // Removes peapods that were already on a collection point.
    void collectAll();
    bool fall();

private:
    bool isUsed(const ElementGrid& grid) const { return used[grids.indexOf(grid.getGrid())]; }
    void markUsed(const ElementGrid& grid) { used.set(grids.indexOf(grid.getGrid())); }

    bool fallStraight();
    bool fallSideways();
    void supply(ElementGrid& target);
    void move(ElementGrid& source, ElementGrid& target, DropType type, GridPos from);
    void collect(const ElementList& elements, ElementGrid& grid);

    LevelModel& model;
    ElementGrids& grids;
    DropPass& records;
    ElementList& uncovered;
    GridMarks used; // cells that got an element in this pass, or gave one to the side
    std::vector<ElementGrid*> targets;
    std::vector<ElementGrid*> next;
};

void DropStep::findTargets() {
    GridMarks blocked;
    for (ElementGrid& grid : grids.all()) {
        if (blocked[grids.indexOf(grid.getGrid())] || !canReceive(grid))
            continue;
        targets.push_back(&grid);
        // In a ring of gates, this loop comes back to a cell that is already marked.
        ElementGrid* below = grid.getDownConnectedElementGrid();
        while (below && below->isEmpty() && !blocked[grids.indexOf(below->getGrid())]) {
            blocked.set(grids.indexOf(below->getGrid()));
            below = below->getDownConnectedElementGrid();
        }
    }
}

void DropStep::collectAll() {
    for (ElementGrid& grid : grids.all())
        if (grid.isCollectionPoint())
            collect(ElementList(grid.getElements()), grid);
}

void DropStep::collect(const ElementList& elements, ElementGrid& grid) {
    if (!grid.isCollectionPoint() || elements.empty() || elements.back()->isDropBarrier())
        return;
    ElementList collected;
    for (const ElementPtr& element : elements) {
        if (element->isCollected()) {
            grid.removeElement(*element);
            grid.onClear(element, ElementColor::NONE, uncovered);
            collected.push_back(element);
        }
    }
    if (!collected.empty()) {
        const auto [row, column] = grid.getGrid();
        records.push_back({DropType::COLLECTION, std::move(collected), row, column, row + 1, column});
    }
}

void DropStep::supply(ElementGrid& target) {
    const auto [row, column] = target.getGrid();
    const ElementPtr element = supplyElement(model, target.getGrid());
    markUsed(target);
    target.addElement(element);
    records.push_back({DropType::SUPPLEMENT, {element}, row - 1, column, row, column});
    collect({element}, target);
    model.pushViewCommand(makeCommand(AddEntity{element}));
}

void DropStep::move(ElementGrid& source, ElementGrid& target, DropType type, GridPos from) {
    const ElementList moved = source.moveElementsTo(target);
    markUsed(target);
    if (source.isEmpty()) // goods may have been on an element that doesn't fall
        next.push_back(&source);
    records.push_back({type, moved, from.row, from.column, target.getRow(), target.getColumn()});
    collect(moved, target);
}

bool DropStep::fallStraight() {
    bool moved = false;
    next.clear();
    for (ElementGrid* target : targets) {
        if (target->isSuppliable()) {
            supply(*target);
            moved = true;
        } else if (target->isUpCanDropElement()) {
            ElementGrid& up = *target->getUpConnectedElementGrid();
            if (!isUsed(up)) {
                // An element from a gate is shown as coming from above.
                const DropType type = up.isTeleporter() ? DropType::TELEPORTATION : DropType::NORMAL;
                move(up, *target, type, neighbour(target->getGrid(), Direction::UP));
                moved = true;
            }
        } else {
            next.push_back(target);
        }
    }
    std::swap(targets, next);
    return moved;
}

bool DropStep::fallSideways() {
    bool moved = false;
    next.clear();
    for (ElementGrid* target : targets) {
        ElementGrid* source = target->getNeighbour(Direction::UP_LEFT);
        if (!target->isLeftCanDropElement() || isUsed(*source)) {
            source = target->getNeighbour(Direction::UP_RIGHT);
            if (!target->isRightCanDropElement() || isUsed(*source))
                continue;
        }
        markUsed(*source);
        move(*source, *target, DropType::NORMAL, source->getGrid());
        moved = true;
    }
    std::swap(targets, next);
    return moved;
}

// Elements fall straight down as long as possible. They only slide sideways into cells that can't be filled
// from above.
bool DropStep::fall() {
    bool anything = false;
    while (!targets.empty() && (fallStraight() || fallSideways()))
        anything = true;
    return anything;
}

// A drop that is computed over several frames. Meanwhile there are twice as many frames per second.
struct SpreadDrop {
    explicit SpreadDrop(RulesEnvironment& rulesEnvironment) : environment(rulesEnvironment) {
        environment.setFrameInterval(DROP_INTERVAL);
    }
    ~SpreadDrop() { environment.setFrameInterval(PLAY_INTERVAL); }
    SpreadDrop(const SpreadDrop&) = delete;
    SpreadDrop& operator=(const SpreadDrop&) = delete;

    RulesEnvironment& environment;
    Drop drop;
};

// Moves every element by one cell at most. Returns false when nothing could move.
bool runDropPass(LevelModel& model, Drop& drop) {
    DropPass records;
    DropStep step(model, records, drop.uncovered);
    step.findTargets();
    if (drop.passes.empty())
        step.collectAll();
    const bool moved = step.fall();
    if (!moved && records.empty())
        return false;
    drop.passes.push_back(std::move(records));
    if (drop.passes.size() < MAX_PASSES)
        return true;
    model.getEnvironment().log("level " + std::to_string(model.design->id) +
                               ": the board doesn't settle; do its gates close a ring?");
    return false;
}

CommandPtr makeDropCommand(Drop drop) {
    const CommandPtr fall = makeCommand(DropElements{std::move(drop.passes)});
    if (drop.uncovered.empty())
        return fall;
    const auto clears = makeParallax();
    addNormalClears(*clears, drop.uncovered);
    return makeSequence(fall, clears);
}

} // namespace

bool isSettled(const ElementGrids& grids) {
    return std::ranges::none_of(grids.all(), canReceive);
}

CommandPtr computeDrop(LevelModel& model) {
    Drop drop;
    while (runDropPass(model, drop)) {
    }
    return makeDropCommand(std::move(drop));
}

void computeDropOverFrames(LevelModel& model, std::function<void(CommandPtr)> done) {
    const auto spread = std::make_shared<SpreadDrop>(model.getEnvironment());
    spread->environment.everyFrame(
        [&model, spread, done = std::move(done), lifetime = model.getLifetime()](double seconds) {
            if (lifetime.expired())
                return false;
            const double start = spread->environment.processorTime();
            do {
                if (!runDropPass(model, spread->drop)) {
                    done(makeDropCommand(std::move(spread->drop)));
                    return false;
                }
            } while (spread->environment.processorTime() - start <= seconds);
            return true;
        });
}
