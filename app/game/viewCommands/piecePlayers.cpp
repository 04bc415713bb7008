// Pieces that change at a round's end.
#include "app/game/define/commands/elementCommands.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/elementViews/doorView.h"
#include "app/game/elementViews/obstacleView.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/viewCommands.h"

namespace {

// The shrub grows as the jewel shrinks.
void spreadPoison(LevelView& levelView, const SpreadPoison& spread, BaseCommand& command) {
    constexpr double shrinkSeconds = 0.1;
    if (EntityView* jewel = levelView.getEntityViewById(spread.jewel->getId()))
        jewel->run(sequence(scaleTo(shrinkSeconds, 0), call([jewel] { jewel->removeSelf(); })));
    levelView.addEntityView(spread.poison);
    if (auto* poison = levelView.getView<ObstacleView>(spread.poison->getId()))
        poison->appear();
    levelView.scheduleOnce(shrinkSeconds, command.finishedCallback());
}

} // namespace

void addPiecePlayers(CommandPlayers& players, LevelView& levelView) {
    players.on<SpreadPoison>([&levelView](SpreadPoison& spread, BaseCommand& command) {
        spreadPoison(levelView, spread, command);
    });
    players.on<UpdateDoorColors>([&levelView](UpdateDoorColors& change, BaseCommand& command) {
        for (const ElementPtr& door : change.doors) {
            if (auto* view = levelView.getView<DoorView>(door->getId())) {
                view->updateColor(door->getColor());
            }
        }
        command.finish();
    });
}
