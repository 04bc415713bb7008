// What the player sees of one entity of the board. A class derives from this for each look; viewClasses.cpp
// says which type has which.
//
// The rules run ahead: a view shows a move's hits one by one, as the commands bring them. A hit that leaves
// the entity alive shows the oldest status that nobody has taken (`getLastStatus`); the last hit ends in
// `checkFlyToTarget`, which takes the view off the board.
#pragma once

#include "app/game/define/direction.h"
#include "app/game/elementModels/baseEntity.h"
#include "engine/stage/node.h"

#include <array>
#include <functional>
#include <string_view>

class LevelView;
struct AnimationRecord;
struct UpdateEntity;

class EntityView : public Node {
public:
    using Callback = std::function<void()>;

    // The view stands in the middle of the entity's cells; pictures go around its origin.
    EntityView(LevelView& board, EntityPtr shown);

    const EntityPtr& getEntity() const { return entity; }

    // One hit. Calls back exactly once, also when the view has gone by then.
    virtual void clear(Callback done);
    // Brings the looks in line with the entity, which may be a copy of the one before.
    virtual void update(const EntityPtr& newEntity) { entity = newEntity; }
    // After a step back: ends all that goes on with the view, and shows the entity at rest in its cells.
    void settle(const EntityPtr& newEntity);
    // Plays a change at a round's end, and calls back when it has been seen.
    virtual void playChange(const UpdateEntity& change, Callback done);

    // Only some kinds have a look for these.
    virtual void walk() {}
    virtual void stand() {}
    virtual void crazy() {} // a ghost bomb's lightning holds it

    // Hidden where elements enter the board. Vines stand outside of it.
    virtual bool isShouldClip() const { return true; }
    // The view is the entity's one view on the board from now on, not a passing copy.
    virtual void onRegistered() {}

    // Where it rests among its neighbours; what moves is lifted above them for a while.
    int getOriginLocalZOrder() const { return originLocalZOrder; }
    void setOriginLocalZOrder(int order);
    void restoreOrder() { setOrder(originLocalZOrder); }

    // The end after the last hit: to the entity's goal, or away.
    void checkFlyToTarget();
    // Tells the board that the entity has been cleared, and leaves it.
    void removeSelf();
    // Dead, and on its way off the board.
    bool isLeaving() const { return dying; }

    // Recoils, unless it recoils that way already or is on its way off the board.
    void shake(Direction direction, double afterSeconds);

protected:
    virtual Action flyToTargetAction();
    // The way to the goal's icon: it dips below its start, and rises to the goal from below.
    Action flightPath() const;
    // To the entity's goal, or away. For what shows something else between its last hit and this.
    void leave();

    // What goes in one hit: its animation, its sound, and off it is.
    void die(std::string_view animation, Callback done, std::string_view soundDetail = {});
    // Plays on the board, so that it outlasts the view.
    void playClearAnimation(const AnimationRecord* record, Vec2 offset = {}, double turned = 0);
    // Calls back on the scene's time, also when the view has gone.
    void scheduleOnce(double seconds, Callback callback);

    LevelView& levelView;
    EntityPtr entity;
    ElementColor color;     // as shown
    double clearTime = 0.1; // seconds from a hit to its callback
    bool dying = false;

private:
    void flyToTarget();

    int originLocalZOrder = 0;
    std::array<RunningAction, 9> shakes; // by direction
};
