#include "app/game/model/waterMachines.h"

#include "app/game/define/commands/clearCommands.h"
#include "app/game/elementModels/gun.h"
#include "app/game/elementModels/keyOrLock.h"
#include "app/game/model/bombs.h"
#include "app/game/model/groupClear.h"
#include "app/game/model/levelModel.h"
#include "app/game/model/water.h"

#include <algorithm>
#include <utility>

namespace {

// A sequence for what the view plays when the machine starts. It waits in a queue of its own until the water
// gets there.
std::shared_ptr<Sequence> pushMachineSequence(LevelModel& model, std::string_view name, int queueId) {
    const auto sequence = makeSequence();
    sequence->setName(name);
    sequence->setQueueId(queueId);
    model.pushViewCommand(sequence);
    return sequence;
}

// Removes a machine without telling any listener, since it wasn't cleared.
void removeMachine(LevelModel& model, const BaseElement& machine) {
    model.grids.at(machine.getGrid()).removeElement(machine);
}

ElementPtr findMatchingLock(const KeyOrLock& key, const ElementList& locks) {
    const auto lock = std::ranges::find_if(locks, [&key](const ElementPtr& other) {
        return key.isMatch(static_cast<const KeyOrLock&>(*other));
    });
    return lock == locks.end() ? nullptr : *lock;
}

std::optional<ActivationRecord> activateKey(LevelModel& model, const ElementPtr& key) {
    const ElementPtr lock =
        findMatchingLock(static_cast<const KeyOrLock&>(*key),
                         getTopElementsByType(model.grids, ElementType::LOCK, model.getEnvironment()));
    if (!lock)
        return std::nullopt;
    const int queueId = model.getEnvironment().nextQueueId();
    const auto sequence = pushMachineSequence(model, "activateKey", queueId);
    removeMachine(model, *key);
    sequence->addCommand(checkWaterFlow(model, makeCommand(ActivateKey{key})));
    removeMachine(model, *lock);
    sequence->addCommand(checkWaterFlow(model, makeCommand(ActivateLock{key, lock})));
    return ActivationRecord{.queueId = queueId, .key = key, .lock = lock};
}

// Puts together the commands of a shot. The bullet moves from cell to cell.
class Shot {
public:
    Shot(LevelModel& usedModel, const Gun& gun) : model(usedModel), heading(gun.getHeading()) {
        GridPos grid = gun.getGrid();
        for (int i = 0; i < gun.getDistance(); ++i) {
            grid = neighbour(grid, heading);
            if (usedModel.isValidGrid(grid))
                grids.push_back(grid);
        }
        cleared = clearGrids(usedModel, grids, BLAST_CLEAR, ElementColor::NONE);
        openPirateBoxes();
    }

    const GridList& getGrids() const { return grids; }

    // `makeMove(grid, element, isLast)` makes the command that moves the bullet into a cell and clears the
    // element there. Other elements that were cleared with it, such as the ice below a jewel, follow after
    // that.
    template <typename MakeMove>
    void addFlight(const std::shared_ptr<Sequence>& sequence, MakeMove makeMove) {
        auto current = sequence;
        for (const GridPos grid : grids) {
            const ElementPtr first = takeFirstClearedIn(grid);
            const CommandPtr move = makeMove(grid, first, grid == grids.back());
            if (first && first->isBomb()) {
                // The bomb goes off while the bullet flies on.
                const auto blast = makeParallax();
                const auto rest = makeSequence();
                current->addCommand(makeParallax(blast, rest));
                igniteBomb(model, first, *blast);
                current = rest;
            }
            current->addCommand(move);
        }
        const auto others = makeParallax();
        addNormalClears(*others, cleared);
        addUnlessEmpty(*current, others);
    }

private:
    // Pirate boxes can only be opened by a bullet.
    void openPirateBoxes() {
        for (const GridPos grid : grids) {
            const ElementPtr top = model.getTopElement(grid);
            if (top && top->getType() == ElementType::PIRATE_BOX) {
                ElementGrid& cell = model.grids.at(grid);
                top->setHp(0);
                cell.removeElement(*top);
                cleared.push_back(top);
                cell.onClear(top, ElementColor::NONE, cleared);
            }
        }
    }

    ElementPtr takeFirstClearedIn(GridPos grid) {
        const auto found = std::ranges::find(cleared, grid, &BaseElement::getGrid);
        if (found == cleared.end())
            return nullptr;
        const ElementPtr element = *found;
        cleared.erase(found);
        return element;
    }

    LevelModel& model;
    HeadingType heading;
    GridList grids;
    ElementList cleared; // elements that were cleared, but have no command yet
};

ActivationRecord activateGun(LevelModel& model, const ElementPtr& element) {
    const auto& gun = static_cast<const Gun&>(*element);
    Shot shot(model, gun);
    const int queueId = model.getEnvironment().nextQueueId();
    const auto sequence = pushMachineSequence(model, "activateGun", queueId);
    const std::string bulletName = "gun_bullet_" + std::to_string(gun.getId());
    removeMachine(model, gun);
    sequence->addCommand(checkWaterFlow(model, makeCommand(ActivateGun{element, bulletName})));

    shot.addFlight(sequence, [&](GridPos grid, const ElementPtr& cleared, bool isLast) -> CommandPtr {
        const ElementPtr key = model.grids.at(grid).getElementByType(ElementType::KEY);
        const auto activation = key ? activateKey(model, key) : std::nullopt;
        if (isLast)
            return makeCommand(GunBulletMoveEnd{bulletName, gun.getHeading(), grid, cleared, activation});
        return makeCommand(GunBulletMove{bulletName, grid, cleared, activation});
    });
    return {.queueId = queueId, .gun = element};
}

// Water that has crossed holes can flow down, but not up.
void addWaterGate(WaterState& water, GridPos previous, GridPos grid) {
    const WaterGate gate = grid.row < previous.row ? WaterGate{grid, previous} : WaterGate{previous, grid};
    if (std::ranges::find(water.waterGates, gate) == water.waterGates.end())
        water.waterGates.push_back(gate);
}

// When a shot ends over a hole, the water goes on to the next cell behind the hole.
void addGateBehind(LevelModel& model, GridPos grid, HeadingType heading, GridPos previous) {
    while (model.isValidGrid(grid) && model.isAirGrid(grid))
        grid = neighbour(grid, heading);
    if (model.isValidGrid(grid))
        addWaterGate(model.water, previous, grid);
}

ActivationRecord activateCannon(LevelModel& model, const ElementPtr& element) {
    const auto& cannon = static_cast<const Gun&>(*element);
    const HeadingType heading = cannon.getHeading();
    Shot shot(model, cannon);
    const int queueId = model.getEnvironment().nextQueueId();
    const auto sequence = pushMachineSequence(model, "activateCannon", queueId);
    sequence->addCommand(checkWaterFlow(model, makeCommand(ActivateCannon{element})));

    WaterState& water = model.water;
    GridPos previous = cannon.getGrid(); // the last cell that isn't a hole
    bool isFindAir = false;
    shot.addFlight(sequence, [&](GridPos grid, const ElementPtr& cleared, bool isLast) -> CommandPtr {
        std::optional<GridPos> newEntry;
        if (model.isAirGrid(grid)) {
            isFindAir = true;
        } else {
            newEntry = grid;
            water.entries.push_back(grid);
            if (std::exchange(isFindAir, false))
                addWaterGate(water, previous, grid);
            previous = grid;
        }
        if (isLast)
            return makeCommand(CannonBulletMoveEnd{heading, grid, cleared, newEntry, cannon.getGrid()});
        return makeCommand(CannonBulletMove{heading, grid, cleared, newEntry, cannon.getGrid()});
    });
    if (isFindAir)
        addGateBehind(model, shot.getGrids().back(), heading, previous);
    return {.queueId = queueId, .cannon = element};
}

} // namespace

std::optional<ActivationRecord> activateMachine(LevelModel& model, const ElementPtr& element) {
    switch (element->getType()) {
    case ElementType::KEY:
        return activateKey(model, element);
    case ElementType::GUN:
        return activateGun(model, element);
    case ElementType::WATER_GUN:
        return activateCannon(model, element);
    default:
        return std::nullopt;
    }
}
