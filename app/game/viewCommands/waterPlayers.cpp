// Plays the stream of water: it flows on, starts machines on its way, and runs dry.
#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/define/commands/waterCommands.h"
#include "app/game/elementModels/gun.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/activation.h"
#include "app/game/viewCommands/viewCommands.h"

#include <algorithm>

namespace {

// Calls `done` once for the step: right away if the water starts nothing there, or else after the
// time its machine needs.
void arrive(LevelView& levelView, const WaterStep& step, const std::function<void()>& done) {
    if (step.activationArgs) {
        // Measured before the queue is added, since the result may depend on where the views are
        // now.
        const double seconds = activationSeconds(levelView, *step.activationArgs);
        levelView.addCommandQueue(step.activationArgs->queueId);
        levelView.scheduleOnce(seconds, done);
    } else {
        done();
    }
    // Doesn't wait for `done`, so the exit is reported even while a machine on the same step is
    // still busy.
    if (step.isStreamExit)
        levelView.getHud().onThrougthExit();
}

// Starts all steps at once and counts them down. A path of 3 steps needs 3 calls of `done`, so the
// slowest step, with its machine, decides when the flow finishes.
void startFlow(LevelView& levelView, const std::vector<WaterStep>& path,
               const std::function<void()>& finish) {
    levelView.water.createWaterParticles(path);
    const auto done = createCounter(static_cast<int>(path.size()), finish);
    for (const WaterStep& step : path)
        levelView.water.fillWaterWithAnimation(step.edge,
                                               [&levelView, step, done] { arrive(levelView, step, done); });
}

} // namespace

// An entity without a view is taken to be in the centre of its cells, so a time can still be
// worked out.
Vec2 positionOf(LevelView& levelView, const BaseEntity& entity) {
    const EntityView* const view = levelView.getEntityViewById(entity.getId());
    return view ? view->position() : levelView.getGridsCenter(entity);
}

// A key 400 points from its lock flies for 400 / 800 = 0.5 seconds.
double flightSeconds(LevelView& levelView, const BaseEntity& key, const BaseEntity& lock) {
    constexpr double speed = 800; // points a second
    return (positionOf(levelView, lock) - positionOf(levelView, key)).length() / speed;
}

// A key counts first, then a gun, and anything else takes the fixed time. A record with a key must
// have a lock too, since it is dereferenced unchecked.
double activationSeconds(LevelView& levelView, const ActivationRecord& activation) {
    constexpr double overlap = 0.1, cannonSeconds = 0.6;
    if (activation.key) {
        const auto secondsOf = [](std::string_view animation) {
            return animationUtils().getAnimationDuration(animationConfig().get(animation));
        };
        const double flight = flightSeconds(levelView, *activation.key, *activation.lock);
        // The overlap is taken off the sum, and the lower limit keeps very short animations from
        // giving a negative time.
        return std::max(flight + secondsOf("activateKey") + secondsOf("activateLock") - overlap, 0.0);
    }
    // The time grows with the gun's distance: 5 gives 0.1 * 5 + 0.1 = 0.6 seconds.
    if (activation.gun)
        return 0.1 * static_cast<const Gun&>(*activation.gun).getDistance() + 0.1;
    return cannonSeconds;
}

void addWaterPlayers(CommandPlayers& players, LevelView& levelView) {
    players.on<WaterFlow>([&levelView](WaterFlow& flow, BaseCommand& command) {
        // A sequence ignores the precommand of a flow, so the flow itself waits for it.
        const CommandPtr& precommand = command.getPrecommand();
        if (!precommand)
            return startFlow(levelView, flow.path, command.finishedCallback());
        // Paired with `endWait` below, which is called even if the flow no longer exists by then
        // and nothing starts.
        levelView.water.beginWait();
        // The flow holds what it waits for, and would never end if that held the flow, too.
        precommand->whenFinished([&levelView, path = flow.path, waiting = command.weak_from_this()] {
            if (const CommandPtr ready = waiting.lock())
                startFlow(levelView, path, ready->finishedCallback());
            levelView.water.endWait();
        });
    });
    players.on<FillWater>([&levelView](FillWater& fill, BaseCommand& command) {
        constexpr double machineSeconds = 0.6;
        // Unlike a step of a flow, this adds no queue and uses a fixed time for a machine. Only
        // whether there is one is copied, as the callback may outlive this handler.
        levelView.water.fillWaterWithAnimation(
            fill.edge,
            [&levelView, waits = fill.activationArgs.has_value(), done = command.finishedCallback()] {
                waits ? levelView.scheduleOnce(machineSeconds, done) : done();
            });
    });
    players.on<CutWaters>([&levelView](CutWaters& cut, BaseCommand& command) {
        levelView.water.cutWaters(cut.cuttedWaters, command.finishedCallback());
    });
}
