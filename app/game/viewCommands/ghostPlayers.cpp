// Plays ghost bombs, which strike with lightning. A single one starts chains that jump from element to
// element. Together with other bombs there is one fast chain. Several ghosts burst together.
#include "app/event/eventBus.h"
#include "app/game/define/commands/clearCommands.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/elementViews/jewelView.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/blasts.h"
#include "app/game/viewCommands/lightning.h"
#include "app/game/viewCommands/viewCommands.h"
#include "app/sound/sound.h"

#include <map>
#include <utility>

namespace {

constexpr auto SOUND = "S_Bomb_G";
constexpr double GHOST_SCALE = 1.5;

// Lifts the ghost above the board, and makes it larger.
void raiseGhost(LevelView& levelView, Lightning& lightning, const ElementPtr& ghost, double seconds) {
    if (EntityView* view = levelView.getEntityViewById(ghost->getId())) {
        lift(levelView, *view, GhostOrder::GHOST);
        view->run(scaleTo(seconds, GHOST_SCALE));
    }
    lightning.flash(levelView.getGridCenter(ghost->getGrid()));
}

void holdGhost(LevelView& levelView, Lightning& lightning, const ElementPtr& ghost, Node** spark = nullptr) {
    if (EntityView* view = levelView.getEntityViewById(ghost->getId()))
        view->crazy();
    Node* const made = lightning.addSpark(levelView.getGridCenter(ghost->getGrid()), GHOST_SCALE);
    if (spark)
        *spark = made;
}

// ---- One ghost alone ----

// The lightning of one ghost, with all its chains.
struct Strike {
    LevelView& levelView;
    ElementPtr ghost;
    Lightning lightning;
    SoundId playing;
    int numStarting; // chains whose first jump hasn't landed yet
    int numRunning;
    Node* ghostSpark = nullptr;

    // Lets the ghost burst when all its chains have started.
    void endGhost() {
        burstGhost(levelView, ghost);
        ghostSpark->removeFromParent();
    }

    void end(const std::shared_ptr<Strike>& self) {
        constexpr double fadingSeconds = 0.4;
        sound().stopEffect(playing);
        lightning.release();
        levelView.scheduleOnce(fadingSeconds, [self] { self->lightning.remove(); });
    }
};

// How far a chain has come. The element that it has reached is lit, and is cleared when the next jump has
// landed.
struct HopChain {
    std::shared_ptr<Strike> strike;
    GhostTarget held; // empty while the chain is still at the ghost
    Node* arc = nullptr;
    Node* spark = nullptr;
};

using HopChains = std::map<const GhostHopChain*, std::shared_ptr<HopChain>>;

void startJumps(LevelView& levelView, HopChains& chains, const GhostJumpStart& start, BaseCommand& command) {
    constexpr double growSeconds = 0.2, chargeSeconds = 0.3;
    const int numChains = static_cast<int>(start.infos.size());
    const auto strike = std::make_shared<Strike>(Strike{levelView, start.ghost, Lightning(levelView),
                                                        sound().playEffect(SOUND), numChains, numChains});
    raiseGhost(levelView, strike->lightning, start.ghost, growSeconds);
    for (const auto& info : start.infos)
        chains[info.get()] = std::make_shared<HopChain>(HopChain{strike});
    levelView.scheduleOnce(chargeSeconds, [strike, done = command.finishedCallback()] {
        holdGhost(strike->levelView, strike->lightning, strike->ghost, &strike->ghostSpark);
        if (strike->numRunning == 0) {
            strike->endGhost();
            strike->end(strike);
        }
        done();
    });
}

// Clears the element that the chain has reached. Bombs go off by their own commands.
void letGo(LevelView& levelView, HopChain& chain, std::function<void()> done) {
    const GhostTarget target = std::exchange(chain.held, {});
    if (target.element->isBomb())
        done();
    else
        clearEntity(levelView, target.element, std::move(done));
    if (target.extra)
        clearEntity(levelView, target.extra, [] {});
    for (Node* effect : {std::exchange(chain.arc, nullptr), std::exchange(chain.spark, nullptr)})
        if (effect)
            effect->removeFromParent();
}

// Lets the chain jump to the next target. Calls back when the element before it has been cleared.
void hop(LevelView& levelView, const std::shared_ptr<HopChain>& chain, const GhostTarget& target, int index,
         std::function<void()> done) {
    constexpr double holdSeconds = 0.05;
    const double speed = 1000 + 500 * index;
    const ElementPtr& from = chain->held.element ? chain->held.element : chain->strike->ghost;
    const Lightning::Arc arc = chain->strike->lightning.sendArc(
        levelView.getGridCenter(from->getGrid()), levelView.getGridCenter(target.element->getGrid()), speed);

    levelView.scheduleOnce(arc.seconds, [&levelView, chain, target, arc, done = std::move(done)] {
        Node* spark = nullptr;
        // A bomb's view is missing when it has already gone off.
        if (EntityView* view = levelView.getEntityViewById(target.element->getId())) {
            spark = chain->strike->lightning.hold(*view);
            if (auto* jewel = dynamic_cast<JewelView*>(view))
                jewel->isSingleGhostClear = true;
        }
        levelView.scheduleOnce(holdSeconds, [&levelView, chain, target, arc, spark, done] {
            if (chain->held.element)
                letGo(levelView, *chain, [] {});
            else if (--chain->strike->numStarting == 0)
                chain->strike->endGhost();
            chain->held = target;
            chain->arc = arc.node;
            chain->spark = spark;
            done();
        });
    });
}

void endJumps(LevelView& levelView, const std::shared_ptr<HopChain>& chain, std::function<void()> done) {
    letGo(levelView, *chain, std::move(done));
    if (--chain->strike->numRunning == 0)
        chain->strike->end(chain->strike);
}

// ---- One ghost and other bombs ----

// The element stays lit until the bombs go off. If it is a jewel, it becomes a bomb.
void reach(LevelView& levelView, Lightning& lightning, const GhostArcStop& stop) {
    EntityView* view = levelView.getEntityViewById(stop.element->getId());
    if (stop.convertedBomb) {
        if (view)
            view->removeSelf();
        view = levelView.addEntityView(stop.convertedBomb, stop.element->getGrid());
    }
    if (view)
        lightning.hold(*view);
    for (const ElementPtr& element : stop.clearedElements)
        clearEntity(levelView, element, [] {});
}

void igniteGhostAndBombs(LevelView& levelView, const IgniteGhostAndBomb& ignite, BaseCommand& command) {
    constexpr double growSeconds = 0.05, chargeSeconds = 0.2, restSeconds = 0.5, fadingSeconds = 0.1;
    const auto lightning = std::make_shared<Lightning>(levelView);
    const SoundId playing = sound().playEffect(SOUND);
    raiseGhost(levelView, *lightning, ignite.ghost, growSeconds);
    levelView.scheduleOnce(chargeSeconds, [&levelView, lightning, ghost = ignite.ghost] {
        holdGhost(levelView, *lightning, ghost);
    });

    double time = chargeSeconds;
    int index = 0;
    Vec2 from = levelView.getGridCenter(ignite.ghost->getGrid());
    for (const GhostArcStop& stop : ignite.clearedElements) {
        ++index;
        const double speed = 5000 + 500 * index;
        const Vec2 to = levelView.getGridCenter(stop.element->getGrid());
        levelView.scheduleOnce(time, [lightning, from, to, speed] { lightning->sendArc(from, to, speed); });
        time += (to - from).length() / speed;
        levelView.scheduleOnce(time, [&levelView, lightning, stop] { reach(levelView, *lightning, stop); });
        from = to;
    }
    levelView.scheduleOnce(time, [playing] { sound().stopEffect(playing); });
    levelView.scheduleOnce(time + restSeconds,
                           [&levelView, lightning, ghost = ignite.ghost, done = command.finishedCallback()] {
                               burstGhost(levelView, ghost);
                               levelView.scheduleOnce(fadingSeconds, [lightning] { lightning->remove(); });
                               done();
                           });
}

} // namespace

void addGhostPlayers(CommandPlayers& players, LevelView& levelView) {
    const auto chains = std::make_shared<HopChains>();
    players.on<GhostJumpStart>([&levelView, chains](GhostJumpStart& start, BaseCommand& command) {
        startJumps(levelView, *chains, start, command);
    });
    players.on<GhostJump>([&levelView, chains](GhostJump& jump, BaseCommand& command) {
        hop(levelView, chains->at(jump.info.get()), jump.target, jump.index, command.finishedCallback());
    });
    players.on<GhostJumpEnd>([&levelView, chains](GhostJumpEnd& jump, BaseCommand& command) {
        const auto chain = chains->extract(jump.info.get()).mapped();
        hop(levelView, chain, jump.target, jump.index,
            [&levelView, chain, done = command.finishedCallback()] { endJumps(levelView, chain, done); });
    });
    players.on<IgniteGhostAndBomb>([&levelView](IgniteGhostAndBomb& ignite, BaseCommand& command) {
        igniteGhostAndBombs(levelView, ignite, command);
    });
}
