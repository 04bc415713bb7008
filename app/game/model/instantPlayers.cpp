/*
 * Registers handlers that resolve board commands at once: hits go through one common function,
 * machine queues are opened on the stage, and the command is finished. A dying butterfly or
 * firecracker hits further elements in turn, so a single command can run through a whole chain of
 * hits before it ends. Every handler finishes its command last, so whatever waits for it finds the
 * effects done. A water flow may finish later than its handler, when it has a precommand to wait
 * for.
 */
#include "app/game/model/instantPlayers.h"

#include "app/game/define/commands/boardCommands.h"
#include "app/game/define/commands/clearCommands.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/define/commands/waterCommands.h"
#include "app/game/elementModels/butterfly.h"
#include "app/game/elementModels/firecracker.h"
#include "app/game/elementModels/goods.h"

#include <algorithm>

namespace {

// In the game, the views of butterflies and firecrackers clear their targets. Here this function does.
void playClearInfos(const std::vector<ClearInfo>& infos) {
    for (const ClearInfo& info : infos) {
        for (const ElementPtr& element : info.clearedElements)
            playInstantClear(*element);
        // This comes after the hits of the same entry, so whatever waits for the ignition starts
        // when they are done.
        if (info.igniteCommand)
            info.igniteCommand->finish();
    }
}

void playClear(const ElementPtr& element) {
    // Lets callers pass an optional target, such as a bullet's cleared element, without checking
    // it for null.
    if (element)
        playInstantClear(*element);
}

void playClearsOf(const ElementList& elements) {
    std::ranges::for_each(elements, [](const ElementPtr& element) { playClear(element); });
}

} // namespace

void playInstantClear(BaseEntity& entity) {
    // Taken once per hit and for every type, even where the result isn't used, as a view would
    // take it. A butterfly or firecracker that survives the hit clears nothing.
    const bool dies = entity.getLastStatus().isDead;
    if (entity.getType() == ElementType::BUTTERFLY && dies)
        playClearInfos(static_cast<const Butterfly&>(entity).getClearInfos());
    else if (entity.getType() == ElementType::FIRECRACKER && dies)
        playClearInfos(static_cast<const Firecracker&>(entity).getClearInfos());
    else if (entity.getType() == ElementType::GOODS)
        static_cast<Goods&>(entity).decreaseClearCount();
}

void addInstantPlayers(CommandPlayers& players, CommandStage& stage) {
    // The handlers copy this function, but it refers to the stage, which must therefore outlive
    // the players. Without an activation no queue is opened.
    const auto openQueue = [&stage](const std::optional<ActivationRecord>& activation) {
        if (activation)
            stage.addCommandQueue(activation->queueId);
    };

    // Drops the statuses that are still recorded on the new board, so that later hits don't take
    // old ones.
    players.on<Reinitialize>([](Reinitialize& board, BaseCommand& command) {
        for (const ElementPtr& element : board.elements)
            element->clearStatus();
        for (const EntityPtr& entity : board.entities)
            entity->clearStatus();
        command.finish();
    });

    players.on<UpdateBombTips>([](UpdateBombTips& tips, BaseCommand& command) {
        tips.findTips();
        command.finish();
    });

    // Vines and slimes record their status after each turn, and the view must take it.
    players.on<UpdateEntity>([](UpdateEntity& update, BaseCommand& command) {
        const ElementType type = update.entity->getType();
        if (type == ElementType::VINE || type == ElementType::SLIME)
            update.entity->getLastStatus();
        command.finish();
    });

    players.on<NormalClear>([](NormalClear& clear, BaseCommand& command) {
        playInstantClear(*clear.entity);
        command.finish();
    });
    players.on<LevelOneClear>([](LevelOneClear& clear, BaseCommand& command) {
        playClearsOf(clear.otherClearedElements);
        command.finish();
    });
    players.on<ClearAll>([](ClearAll& clear, BaseCommand& command) {
        playClearsOf(clear.clearedElements);
        command.finish();
    });
    players.on<CombineBombsAndIgnite>([](CombineBombsAndIgnite& combine, BaseCommand& command) {
        playClearsOf(combine.levelTwoClearedElements);
        command.finish();
    });
    players.on<IgniteGhostAndBomb>([](IgniteGhostAndBomb& ignite, BaseCommand& command) {
        // The stops are played in their stored order, each with its own list of elements.
        for (const GhostArcStop& stop : ignite.clearedElements)
            playClearsOf(stop.clearedElements);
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
    players.on<MoreGhostClearAll>([](MoreGhostClearAll& clear, BaseCommand& command) {
        playClearsOf(clear.clearedElements);
        command.finish();
    });

    players.on<WaterFlow>([openQueue](WaterFlow& flow, BaseCommand& command) {
        // The precommand may store this function, so it holds the command weakly and doesn't keep
        // it alive. The flow is part of the command, so its reference may only be used after the
        // lock has succeeded. If the command is gone, nothing is opened or finished.
        const auto fill = [openQueue, &flow, waiting = command.weak_from_this()] {
            const CommandPtr ready = waiting.lock(); // it holds the flow
            if (!ready)
                return;
            // The whole path is walked at once, but only steps with an activation open a queue.
            for (const WaterStep& step : flow.path)
                openQueue(step.activationArgs);
            ready->finish();
        };
        // A sequence ignores the precommand of a flow, so the flow itself waits for it.
        if (const CommandPtr& precommand = command.getPrecommand())
            precommand->whenFinished(fill);
        else
            fill();
    });
    players.on<GunBulletMove>([openQueue](GunBulletMove& move, BaseCommand& command) {
        // The hit is played before the queue opens, so commands that the opening releases already
        // find it done.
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
