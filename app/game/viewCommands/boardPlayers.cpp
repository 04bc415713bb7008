// Plays the commands that set up the board, begin and end a move, and refuse taps.
#include "app/game/define/commands/boardCommands.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/elementViews/wobble.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/viewCommands.h"
#include "engine/graphics/sprite.h"

namespace {

// A row without a column, or the reverse, counts as no position at all.
std::optional<GridPos> gridOf(const AddEntity& added) {
    return added.row && added.column ? std::optional(GridPos{*added.row, *added.column}) : std::nullopt;
}

// A change with moves or other elements is animated, and the view finishes the command when it is
// done. Any other change finishes at once, even if the entity has no view, so the commands behind
// it aren't held up.
void updateEntity(LevelView& levelView, const UpdateEntity& change, BaseCommand& command) {
    EntityView* const view = levelView.getEntityViewById(change.entity->getId());
    if (view && (change.moveInfos || change.otherElements)) {
        view->playChange(change, command.finishedCallback());
        return;
    }
    command.finish();
    if (view)
        view->update(change.entity);
}

} // namespace

// Every player has to finish its command, either directly or through the callback, or whatever
// waits for it would stall. The players hold a reference to the level view, so it must outlive
// them.
void addBoardPlayers(CommandPlayers& players, LevelView& levelView) {
    players.on<Initialize>([&levelView](Initialize& board, BaseCommand& command) {
        levelView.init(board);
        command.finish();
    });
    players.on<Reinitialize>([&levelView](Reinitialize& board, BaseCommand& command) {
        levelView.reinit(board);
        command.finish();
    });
    players.on<InitializationFinish>([&levelView](InitializationFinish&, BaseCommand& command) {
        levelView.start();
        command.finish();
    });
    players.on<StartClear>([&levelView](StartClear& start, BaseCommand& command) {
        levelView.startClear(start.round);
        command.finish();
    });
    players.on<EndClear>([&levelView](EndClear& end, BaseCommand& command) {
        levelView.endClear(end.round);
        command.finish();
    });

    players.on<AddEntity>([&levelView](AddEntity& added, BaseCommand& command) {
        // There may be no view for the entity, and then there is nothing to show or hide.
        if (EntityView* view = levelView.addEntityView(added.entity, gridOf(added)))
            view->setVisible(added.isShow);
        command.finish();
    });
    players.on<UpdateEntity>([&levelView](UpdateEntity& change, BaseCommand& command) {
        updateEntity(levelView, change, command);
    });

    players.on<NotClearable>([&levelView](NotClearable& refused, BaseCommand& command) {
        constexpr double rest = 0.5;
        if (EntityView* view = levelView.getEntityViewById(refused.elementId)) {
            const Action refusal = wobble(rest);
            view->run(refusal);
            // The wait is read from the action, so it stays right when the wobble changes. It runs
            // on the level view, so the command doesn't depend on the entity's view staying until
            // the end.
            levelView.scheduleOnce(refusal.duration(), command.finishedCallback());
        } else {
            command.finish();
        }
    });
    players.on<NotClickable>([&levelView](NotClickable& refused, BaseCommand& command) {
        Sprite* const ban =
            levelView.add(std::make_shared<Sprite>("ui/common/ban.png"), BoardOrder::NORMAL_UI);
        ban->setPosition(levelView.getGridCenter({refused.row, refused.column}));
        ban->setOpacity(0);
        // The sign starts out transparent, takes 0.15 seconds to appear, stays for 0.2 and fades
        // for 0.3. The command therefore lasts about 0.65 seconds, and the last step takes the
        // sprite off the board.
        const Action sign = sequence(fadeIn(0.15), delay(0.2), fadeOut(0.3), removeSelf());
        ban->run(sign);
        levelView.scheduleOnce(sign.duration(), command.finishedCallback());
    });

    // The hint is updated in a frame of its own, since a long list of bomb tips already needs most of one.
    players.on<UpdateClearHint>([&levelView](UpdateClearHint& hint, BaseCommand& command) {
        levelView.scheduleOnce(0, command.finishedCallback());
        levelView.hints.updateClearHint(hint.findHintElementIds);
    });
    players.on<DisableClearHint>([&levelView](DisableClearHint&, BaseCommand& command) {
        // Unlike the update above, this takes no frame of its own: the command finishes first, and
        // the hint goes right after.
        command.finish();
        levelView.hints.disableClearHint();
    });
}
