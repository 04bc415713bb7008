#include "app/game/model/specialTurns.h"

#include "app/game/define/commands/elementCommands.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/model/levelModel.h"

// The plain elements take no turns. These come with the creatures and machines.
void spreadPoison(LevelModel&) {}
void updateSlimes(LevelModel&, TurnOf) {}
void moveHedgehogs(LevelModel&) {}
void updateVines(LevelModel&, TurnOf, const std::shared_ptr<CompositeCommand>&) {}
void recordJewelGrids(LevelModel&) {}
void updateBosses(LevelModel&) {}
void changeJewelColors(LevelModel&) {}
CommandPtr updateRockDoors(LevelModel&) {
    return makeParallax();
}
CommandPtr moveConveyors(LevelModel&) {
    return makeParallax();
}
CommandPtr checkBears(LevelModel&) {
    return makeParallax();
}
CommandPtr makeDoorColorsCommand(LevelModel&) {
    return makeCommand(UpdateDoorColors{});
}

CommandPtr exchangeElements(LevelModel& model, const ElementPtr& a, const ElementPtr& b) {
    const GridPos gridOfA = a->getGrid();
    const GridPos gridOfB = b->getGrid();
    model.grids.exchangeElements(a, b);
    return makeCommand(ExchangeElement{
        {a->getId(), gridOfA.row, gridOfA.column, gridOfB.row, gridOfB.column},
        {b->getId(), gridOfB.row, gridOfB.column, gridOfA.row, gridOfA.column},
    });
}
