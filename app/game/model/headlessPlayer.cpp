#include "app/game/model/headlessPlayer.h"

#include "app/game/define/commands/boardCommands.h"
#include "app/game/define/commands/clearCommands.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/define/commands/waterCommands.h"
#include "app/game/elementModels/butterfly.h"
#include "app/game/elementModels/firecracker.h"
#include "app/game/elementModels/goods.h"

namespace {

void playClear(BaseEntity& entity);

// A butterfly or a firecracker clears its targets itself.
void playClearInfos(const std::vector<ClearInfo>& infos) {
    for (const ClearInfo& info : infos) {
        for (const ElementPtr& element : info.clearedElements) {
            playClear(*element);
        }
        if (info.igniteCommand) {
            info.igniteCommand->finish();
        }
    }
}

void playClear(BaseEntity& entity) {
    const bool dies = entity.getLastStatus().isDead;
    if (entity.getType() == ElementType::BUTTERFLY && dies) {
        playClearInfos(static_cast<const Butterfly&>(entity).getClearInfos());
    } else if (entity.getType() == ElementType::FIRECRACKER && dies) {
        playClearInfos(static_cast<const Firecracker&>(entity).getClearInfos());
    } else if (entity.getType() == ElementType::GOODS) {
        static_cast<Goods&>(entity).decreaseClearCount();
    }
}

void playClear(const ElementPtr& element) {
    if (element) {
        playClear(*element);
    }
}

} // namespace

HeadlessPlayer::HeadlessPlayer() : queues_(*this) {
    const auto openQueue = [this](const std::optional<ActivationRecord>& activation) {
        if (activation) {
            addCommandQueue(activation->queueId);
        }
    };

    players.on<Reinitialize>([](Reinitialize& board, BaseCommand& command) {
        for (const ElementPtr& element : board.elements) {
            element->clearStatus();
        }
        for (const EntityPtr& entity : board.entities) {
            entity->clearStatus();
        }
        command.finish();
    });

    players.on<UpdateBombTips>([](UpdateBombTips& tips, BaseCommand& command) {
        tips.findTips();
        command.finish();
    });
    players.on<UpdateClearHint>([this](UpdateClearHint& hint, BaseCommand& command) {
        findHint_ = hint.findHintElementIds;
        command.finish();
    });
    players.on<DisableClearHint>([this](DisableClearHint&, BaseCommand& command) {
        findHint_ = nullptr;
        command.finish();
    });

    players.on<UpdateEntity>([](UpdateEntity& update, BaseCommand& command) {
        const ElementType type = update.entity->getType();
        if (type == ElementType::VINE || type == ElementType::SLIME) {
            update.entity->getLastStatus();
        }
        command.finish();
    });
    players.on<NormalClear>([](NormalClear& clear, BaseCommand& command) {
        playClear(*clear.entity);
        command.finish();
    });
    players.on<LevelOneClear>([this](LevelOneClear& clear, BaseCommand& command) {
        playClearsOf(clear.otherClearedElements);
        command.finish();
    });
    players.on<ClearAll>([this](ClearAll& clear, BaseCommand& command) {
        playClearsOf(clear.clearedElements);
        command.finish();
    });
    players.on<CombineBombsAndIgnite>([this](CombineBombsAndIgnite& combine, BaseCommand& command) {
        playClearsOf(combine.levelTwoClearedElements);
        command.finish();
    });
    players.on<IgniteGhostAndBomb>([this](IgniteGhostAndBomb& ignite, BaseCommand& command) {
        for (const GhostArcStop& stop : ignite.clearedElements) {
            playClearsOf(stop.clearedElements);
        }
        command.finish();
    });
    players.on<GhostJump>([](GhostJump& jump, BaseCommand& command) {
        playClear(jump.target.element);
        playClear(jump.target.extra);
        command.finish();
    });
    players.on<GhostJumpEnd>([](GhostJumpEnd& jump, BaseCommand& command) {
        playClear(jump.target.element);
        playClear(jump.target.extra);
        command.finish();
    });
    players.on<MoreGhostClearAll>([this](MoreGhostClearAll& clear, BaseCommand& command) {
        playClearsOf(clear.clearedElements);
        command.finish();
    });

    players.on<WaterFlow>([openQueue](WaterFlow& flow, BaseCommand& command) {
        const auto fill = [openQueue, &flow, self = command.shared_from_this()] {
            for (const WaterStep& step : flow.path) {
                openQueue(step.activationArgs);
            }
            self->finish();
        };
        // A sequence doesn't look at what comes before a flow, so the flow waits by itself.
        if (const CommandPtr& precommand = command.getPrecommand()) {
            precommand->whenFinished(fill);
        } else {
            fill();
        }
    });
    players.on<GunBulletMove>([openQueue](GunBulletMove& move, BaseCommand& command) {
        playClear(move.clearedElement);
        openQueue(move.activationArgs);
        command.finish();
    });
    players.on<GunBulletMoveEnd>([openQueue](GunBulletMoveEnd& move, BaseCommand& command) {
        playClear(move.clearedElement);
        openQueue(move.activationArgs);
        command.finish();
    });
    players.on<CannonBulletMove>([](CannonBulletMove& move, BaseCommand& command) {
        playClear(move.clearedElement);
        command.finish();
    });
    players.on<CannonBulletMoveEnd>([](CannonBulletMoveEnd& move, BaseCommand& command) {
        playClear(move.clearedElement);
        command.finish();
    });
}

void HeadlessPlayer::pushViewCommand(const CommandPtr& command) {
    if (keepsPushed_) {
        pushed_.push_back(command);
    }
    queues_.pushViewCommand(command);
}

void HeadlessPlayer::play(BaseCommand& command) {
    if (!players.play(command)) {
        command.finish();
    }
}

void HeadlessPlayer::playClearsOf(const ElementList& elements) {
    for (const ElementPtr& element : elements) {
        playClear(*element);
    }
}

std::vector<int> HeadlessPlayer::findHintElementIds() const {
    return findHint_ ? findHint_() : std::vector<int>{};
}
