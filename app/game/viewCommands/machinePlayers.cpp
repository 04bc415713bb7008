// Plays the machines that water starts: a key flies to its lock, a gun shoots a bullet, and a cannon shoots
// the water further.
#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/define/commands/waterCommands.h"
#include "app/game/elementModels/gun.h"
#include "app/game/elementViews/aim.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/activation.h"
#include "app/game/viewCommands/viewCommands.h"
#include "app/sound/sound.h"

namespace {

constexpr double SECONDS_PER_CELL = 0.05; // seconds that a shot needs for each cell

// Degrees: 0 is to the right, and the angle grows clockwise.
constexpr double rotationOf(HeadingType heading) {
    // This relies on the headings being numbered clockwise without gaps: the one after `RIGHT`
    // gives 90, and the one before it gives -90.
    return 90 * (static_cast<int>(heading) - static_cast<int>(HeadingType::RIGHT));
}

// Returns how many seconds the animation takes.
double playOnce(LevelView& levelView, std::string_view animation, const PlayOptions& options) {
    // The parent and the order are overwritten here, so callers choose just the place and the
    // look.
    PlayOptions onBoard = options;
    onBoard.parent = &levelView;
    onBoard.localZOrder = BoardOrder::EFFECT;
    const AnimationRecord& record = animationConfig().get(animation);
    animationUtils().playAnimation(record, onBoard);
    return animationUtils().getAnimationDuration(record);
}

// The result is a plain pointer to a node that the parent holds. Don't use it after the node has
// been removed.
Node* addLoop(Node& parent, std::string_view animation, Vec2 position, int order) {
    const NodePtr loop = animationUtils().createAnimation(animationConfig().get(animation));
    loop->setPosition(position);
    return parent.add(loop, order);
}

// Returns one of two names, for a horizontal or a vertical shot.
std::string_view formOf(HeadingType heading, std::string_view level, std::string_view upright) {
    return isLevel(heading) ? level : upright;
}

void clearHit(LevelView& levelView, const ElementPtr& element) {
    // A shot also passes cells where it hits nothing, so `element` may be null. The view may be
    // missing too.
    if (EntityView* view = element ? levelView.getEntityViewById(element->getId()) : nullptr)
        view->clear({});
}

// ---- Keys and locks ----

void activateKey(LevelView& levelView, const ElementPtr& key, BaseCommand& command) {
    const Vec2 position = positionOf(levelView, *key);
    // The animation stands in for the key while it plays. Afterwards the key is shown again in a
    // higher order, ready for its flight to the lock.
    if (EntityView* view = levelView.getEntityViewById(key->getId()))
        view->setVisible(false);
    sound().playElementClearEffect(ElementType::KEY);
    const double seconds = playOnce(levelView, "activateKey", {.position = position});
    levelView.scheduleOnce(seconds, [&levelView, key, done = command.finishedCallback()] {
        if (EntityView* view = levelView.getEntityViewById(key->getId())) {
            view->setVisible(true);
            view->setOrder(BoardOrder::EFFECT);
        }
        done();
    });
}

// Needs the key's view as `activateKey` leaves it. The flight, the opening of the lock and the end
// of the command follow each other. If the key has no view, the times stay the same.
void activateLock(LevelView& levelView, const ActivateLock& opened, BaseCommand& command) {
    const Vec2 lockPosition = positionOf(levelView, *opened.lock);
    // The movement and the callback share this time, so the lock opens just when the key reaches
    // it.
    const double flight = flightSeconds(levelView, *opened.key, *opened.lock);
    if (EntityView* key = levelView.getEntityViewById(opened.key->getId()))
        key->run(moveTo(flight, lockPosition));
    levelView.scheduleOnce(flight, [&levelView, opened, lockPosition, done = command.finishedCallback()] {
        for (const ElementPtr& element : {opened.lock, opened.key})
            if (EntityView* view = levelView.getEntityViewById(element->getId()))
                view->removeSelf();
        sound().playElementClearEffect(ElementType::LOCK);
        // `playOnce` starts the animation at once and returns its length, so `done` is called when
        // the animation ends.
        levelView.scheduleOnce(playOnce(levelView, "activateLock", {.position = lockPosition}), done);
    });
}

// ---- Guns ----

// A gun at the board's edge may have no cell in front of it. Then no command would remove its bullet.
bool hasTarget(const LevelView& levelView, const Gun& gun) {
    // A distance of 0 also means that there is no bullet, even if the next cell is on the board.
    return gun.getDistance() > 0 && levelView.isValidGrid(neighbour(gun.getGrid(), gun.getHeading()));
}

void activateGun(LevelView& levelView, const ActivateGun& shot, BaseCommand& command) {
    constexpr double burstSeconds = 1.0 / 3; // until the bullet comes out
    // The cast isn't checked, so the command must carry a model that really is a `Gun`.
    const auto& gun = static_cast<const Gun&>(*shot.gun);
    const HeadingType heading = gun.getHeading();
    const Vec2 position = positionOf(levelView, gun);
    if (EntityView* view = levelView.getEntityViewById(gun.getId()))
        view->removeSelf();
    playOnce(levelView, formOf(heading, "xiaoShuiQiangBao", "xiaoShuiQiangBaoShu"),
             {.position = position, .rotationSkew = mirrorSkew(heading)});
    sound().playElementClearEffect(ElementType::GUN);
    if (hasTarget(levelView, gun)) {
        Node* const bullet = addLoop(levelView, "xiaoShuiDan", position, BoardOrder::HIGH_EFFECT);
        // The name is the one link between the commands: the moves that follow look the bullet up
        // by it among the children of the level view.
        bullet->name = shot.bulletName;
        bullet->setRotation(rotationOf(heading));
        // The bullet is hidden for as long as the command lasts, so it comes out when the next
        // command can start to move it.
        bullet->setVisible(false);
        bullet->run(sequence(delay(burstSeconds), show()));
    }
    // The command finishes in the same time without a bullet, so that its queue goes on.
    levelView.scheduleOnce(burstSeconds, command.finishedCallback());
}

// `Move` is one of the two commands that move the bullet into a cell. `land` is called when it has arrived
// there.
template <typename Move>
void moveBullet(LevelView& levelView, const Move& move, BaseCommand& command,
                const std::function<void(Node& bullet)>& land = {}) {
    // Without a bullet the rest still happens on time: the hit element is cleared, the queue is
    // started and the command finishes.
    if (Node* bullet = levelView.child(move.bulletName))
        bullet->run(moveTo(SECONDS_PER_CELL, levelView.getGridCenter(move.grid)));
    levelView.scheduleOnce(SECONDS_PER_CELL, [&levelView, move, land, done = command.finishedCallback()] {
        clearHit(levelView, move.clearedElement);
        // The bullet is looked up again and not captured, because it may have been removed during
        // the move.
        if (Node* const bullet = levelView.child(move.bulletName); bullet && land)
            land(*bullet);
        // What the bullet has set off runs in a queue of its own. That queue is added before this
        // command finishes.
        if (move.activationArgs)
            levelView.addCommandQueue(move.activationArgs->queueId);
        done();
    });
}

void burstBullet(LevelView& levelView, HeadingType heading, Node& bullet) {
    constexpr double toEdge = 36;
    // The neighbour of {0, 0} gives the direction as a step of one cell. Rows grow downwards but y
    // grows upwards, hence the minus sign: one row down becomes -36 in y, and one column to the
    // right becomes 36 in x.
    const GridPos side = neighbour({0, 0}, heading);
    playOnce(levelView, formOf(heading, "shuiDanBaoHeng", "shuiDanBaoShu"),
             {.position = bullet.position() + Vec2{toEdge * side.column, -toEdge * side.row},
              .scale = {0.7, 0.7},
              .rotationSkew = mirrorSkew(heading)});
    // This ends the bullet's life, so `bullet` mustn't be used after it.
    bullet.removeFromParent();
}

// ---- Cannons ----

void activateCannon(LevelView& levelView, const ElementPtr& cannon, BaseCommand& command) {
    // The cast isn't checked, so the model of a cannon has to be a `Gun` as well.
    const HeadingType heading = static_cast<const Gun&>(*cannon).getHeading();
    const Vec2 position = positionOf(levelView, *cannon);
    if (EntityView* view = levelView.getEntityViewById(cannon->getId()))
        view->setVisible(false);
    // The water of an earlier shot goes before the new one is added under the same cell.
    levelView.water.removeShot(cannon->getGrid());
    sound().playElementClearEffect(ElementType::WATER_GUN);
    const double seconds = playOnce(levelView, formOf(heading, "chuFaHeng", "chuFaShu"),
                                    {.position = position, .rotationSkew = mirrorSkew(heading)});
    levelView.scheduleOnce(seconds, [&levelView, cannon, heading, done = command.finishedCallback()] {
        if (EntityView* view = levelView.getEntityViewById(cannon->getId())) {
            view->setVisible(true);
            // The jet is added beside the cannon and not inside it, so it takes over the position
            // and the order of the cannon's view.
            Node* const jet = addLoop(*view->parent(), formOf(heading, "penShuiHeng", "penShuiShu"),
                                      view->position(), view->order());
            jet->setSkew(mirrorSkew(heading));
            levelView.water.addShot(cannon->getGrid(), *jet);
        }
        done();
    });
}

// No node moves here. The water seems to advance because each command waits for the time of one
// cell and then adds a looping column there. The columns stay, and are registered under the
// cannon, as its jet is.
template <typename Move>
void shootWater(LevelView& levelView, const Move& move, BaseCommand& command, bool isLast) {
    levelView.scheduleOnce(SECONDS_PER_CELL, [&levelView, move, isLast, done = command.finishedCallback()] {
        const Vec2 centre = levelView.getGridCenter(move.grid);
        Node* const column = addLoop(levelView, "shuiZhu", centre, BoardOrder::WATER_PARTICLES);
        column->setRotation(rotationOf(move.heading));
        levelView.water.addShot(move.cannon, *column);
        // The last cell gets a splash on top of its column, where the water comes to a stop.
        if (isLast) {
            Node* const splash = addLoop(levelView, formOf(move.heading, "jianShuiHeng", "jianShuiShu"),
                                         centre, BoardOrder::WATER_PARTICLES);
            splash->setSkew(mirrorSkew(move.heading));
            levelView.water.addShot(move.cannon, *splash);
        }
        clearHit(levelView, move.clearedElement);
        // If the shot opens a new entry for the water, it is filled once the water has reached
        // this cell.
        if (move.newEntry)
            levelView.water.fillWaterToEntries({*move.newEntry}, BoardWater::EntryLook::PLAIN);
        done();
    });
}

} // namespace

// The players keep a reference to the level view, so it must outlive them. A bullet or a jet of
// water is spread over several commands: one that activates, then the moves, then a last move with
// its own ending.
void addMachinePlayers(CommandPlayers& players, LevelView& levelView) {
    players.on<ActivateKey>([&levelView](ActivateKey& activated, BaseCommand& command) {
        activateKey(levelView, activated.key, command);
    });
    players.on<ActivateLock>([&levelView](ActivateLock& opened, BaseCommand& command) {
        activateLock(levelView, opened, command);
    });
    players.on<ActivateGun>(
        [&levelView](ActivateGun& shot, BaseCommand& command) { activateGun(levelView, shot, command); });
    players.on<GunBulletMove>(
        [&levelView](GunBulletMove& move, BaseCommand& command) { moveBullet(levelView, move, command); });
    players.on<GunBulletMoveEnd>([&levelView](GunBulletMoveEnd& move, BaseCommand& command) {
        // The burst runs after the hit element has been cleared, and is skipped if the bullet no
        // longer exists.
        moveBullet(levelView, move, command, [&levelView, heading = move.heading](Node& bullet) {
            burstBullet(levelView, heading, bullet);
        });
    });
    players.on<ActivateCannon>([&levelView](ActivateCannon& activated, BaseCommand& command) {
        activateCannon(levelView, activated.cannon, command);
    });
    players.on<CannonBulletMove>([&levelView](CannonBulletMove& move, BaseCommand& command) {
        shootWater(levelView, move, command, false);
    });
    players.on<CannonBulletMoveEnd>([&levelView](CannonBulletMoveEnd& move, BaseCommand& command) {
        shootWater(levelView, move, command, true);
    });
}
