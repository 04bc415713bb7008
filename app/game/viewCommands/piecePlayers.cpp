// Plays pieces that change at the end of a round, and the cart at the end of a level.
#include "app/event/eventBus.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/elementViews/bossView.h"
#include "app/game/elementViews/doorView.h"
#include "app/game/elementViews/obstacleView.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/viewCommands.h"
#include "app/sound/sound.h"

namespace {

// The poison's shrub grows while the jewel shrinks.
void spreadPoison(LevelView& levelView, const SpreadPoison& spread, BaseCommand& command) {
    constexpr double shrinkSeconds = 0.1;
    if (EntityView* jewel = levelView.getEntityViewById(spread.jewel->getId())) {
        jewel->restoreOrder(); // it may still recoil from a blast, above everything at rest
        jewel->run(sequence(scaleTo(shrinkSeconds, 0), call([jewel] { jewel->removeSelf(); })));
    }
    levelView.addEntityView(spread.poison);
    if (auto* poison = levelView.getView<ObstacleView>(spread.poison->getId()))
        poison->appear();
    levelView.scheduleOnce(shrinkSeconds, command.finishedCallback());
}

// The boss throws something onto a cell. It already exists there, but stays hidden, so that the jewel can be
// seen until it lands.
void castObject(LevelView& levelView, const BossCast& cast, BaseCommand& command) {
    constexpr double windUp = 0.3, flight = 0.3;
    auto* const boss = levelView.getView<BossView>(cast.boss->getId());
    if (boss)
        boss->cast();
    if (EntityView* object = levelView.addEntityView(cast.object)) {
        object->setPosition(boss ? boss->position() : levelView.getGridsCenter(*cast.boss));
        object->setVisible(false);
        object->raise(windUp + flight, BoardOrder::ELEMENT_MAX);
    }
    levelView.scheduleOnce(windUp, [&levelView, cast] {
        sound().playElementClearEffect(ElementType::BOSS, "bossCast3");
        if (EntityView* jewel = cast.jewel ? levelView.getEntityViewById(cast.jewel->getId()) : nullptr)
            jewel->restoreOrder(); // it may still recoil from a blast, above everything at rest
        if (EntityView* object = levelView.getEntityViewById(cast.object->getId())) {
            object->setVisible(true);
            object->run(jumpTo(flight, levelView.getGridCenter({cast.row, cast.column}), 50, 1));
        }
    });
    levelView.scheduleOnce(windUp + flight, [&levelView, cast, done = command.finishedCallback()] {
        EntityView* const jewel =
            cast.jewel && cast.isReplace ? levelView.getEntityViewById(cast.jewel->getId()) : nullptr;
        if (jewel)
            levelView.removeEntityView(*jewel);
        done();
    });
}

} // namespace

void addPiecePlayers(CommandPlayers& players, LevelView& levelView) {
    players.on<SpreadPoison>([&levelView](SpreadPoison& spread, BaseCommand& command) {
        spreadPoison(levelView, spread, command);
    });
    players.on<BossCast>(
        [&levelView](BossCast& cast, BaseCommand& command) { castObject(levelView, cast, command); });
    players.on<DriveHorse>([&levelView](DriveHorse& drive, BaseCommand& command) {
        levelView.horse.driveHorse(drive.getElements, command.finishedCallback());
        eventBus().dispatch(eventType::start_drive_horse);
    });
    players.on<UpdateDoorColors>([&levelView](UpdateDoorColors& change, BaseCommand& command) {
        for (const ElementPtr& door : change.doors)
            if (auto* view = levelView.getView<DoorView>(door->getId()))
                view->updateColor(door->getColor());
        command.finish();
    });
}
