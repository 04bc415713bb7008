#include "app/game/model/headlessPlayer.h"

#include "app/game/define/commands/boardCommands.h"
#include "app/game/model/instantPlayers.h"

HeadlessPlayer::HeadlessPlayer() : queues_(*this) {
    addInstantPlayers(players, *this);
    players.on<UpdateClearHint>([this](UpdateClearHint& hint, BaseCommand& command) {
        findHint_ = hint.findHintElementIds;
        command.finish();
    });
    players.on<DisableClearHint>([this](DisableClearHint&, BaseCommand& command) {
        findHint_ = nullptr;
        command.finish();
    });
}

void HeadlessPlayer::pushViewCommand(const CommandPtr& command) {
    if (keepsPushed_)
        pushed_.push_back(command);
    queues_.pushViewCommand(command);
}

void HeadlessPlayer::play(BaseCommand& command) {
    if (!players.play(command))
        command.finish();
}

std::vector<int> HeadlessPlayer::findHintElementIds() const {
    return findHint_ ? findHint_() : std::vector<int>{};
}
