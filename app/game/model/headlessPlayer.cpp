/*
 * Plays board commands instantly by routing each one from the queues to a registered player, and
 * keeps the latest hint search so that it can be run on request.
 */
#include "app/game/model/headlessPlayer.h"

#include "app/game/define/commands/boardCommands.h"
#include "app/game/model/instantPlayers.h"

HeadlessPlayer::HeadlessPlayer() : queues(*this) {
    addInstantPlayers(players, *this);
    players.on<UpdateClearHint>([this](UpdateClearHint& hint, BaseCommand& command) {
        findHint = hint.findHintElementIds;
        command.finish();
    });
    players.on<DisableClearHint>([this](DisableClearHint&, BaseCommand& command) {
        findHint = nullptr;
        command.finish();
    });
}

void HeadlessPlayer::pushViewCommand(const CommandPtr& command) {
    if (keepsPushed)
        pushed.push_back(command);
    queues.pushViewCommand(command);
}

void HeadlessPlayer::play(BaseCommand& command) {
    // A command without a player is finished here, so nothing that waits for it hangs.
    if (!players.play(command))
        command.finish();
}

std::vector<int> HeadlessPlayer::findHintElementIds() const {
    return findHint ? findHint() : std::vector<int>{};
}
