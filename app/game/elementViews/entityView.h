// The picture of one entity on the board. Each look is a class that derives from this; viewClasses.cpp says
// which type has which class.
//
// The rules are ahead of the view: the hits of a move are shown one by one, as their commands are played. If
// the entity survives a hit, the view shows the oldest status that hasn't been shown yet (`getLastStatus`).
// After the last hit, `checkFlyToTarget` removes the view from the board.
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

    // The view's origin is the middle of the entity's cells.
    EntityView(LevelView& board, EntityPtr shown);

    const EntityPtr& getEntity() const { return entity; }

    // Plays one hit. Calls back exactly once, even if the view is removed meanwhile.
    virtual void clear(Callback done);
    // Shows the entity's present state. The entity may be a copy of the former one.
    virtual void update(const EntityPtr& newEntity) { entity = newEntity; }
    // Used for a step back: stops all animations, and shows the entity at rest in its place.
    void settle(const EntityPtr& newEntity);
    // Plays a change at the end of a round, and then calls back.
    virtual void playChange(const UpdateEntity& change, Callback done);

    // Only some kinds of entities have animations for these.
    virtual void walk() {}
    virtual void stand() {}
    virtual void crazy() {} // held by a ghost bomb's lightning

    // Whether the view is hidden in the area above the cells where elements enter. Vines are drawn there,
    // too.
    virtual bool isShouldClip() const { return true; }
    // Called when the entity is new on the board, and not when a step back has brought it again.
    virtual void onAppeared() {}

    // The drawing order of the view at rest.
    int getOriginLocalZOrder() const { return originLocalZOrder; }
    void setOriginLocalZOrder(int order);
    void restoreOrder() { setOrder(originLocalZOrder); }
    // Draws the view above its neighbours for so many seconds: `height` is a BoardOrder. Movements may
    // overlap; the view comes down after the last one. Views that are raised together, such as a slime and
    // the jewel below it, keep their order among themselves.
    void raise(double seconds, int height);
    // Does the same for what lies above this view in a cell that it enters or leaves, such as a cage or a
    // closed door.
    void raiseLids(double seconds, Vec2 cell) const;

    // Ends the view after the last hit. It flies to its goal, if it counts for one.
    void checkFlyToTarget();
    // Reports that the entity was cleared, and removes the view.
    void removeSelf();
    // The entity is dead, and its view is about to be removed.
    bool isLeaving() const { return dying; }

    // Jumps away from a blast and comes back. Does nothing if the view already does that in this direction,
    // or is about to be removed.
    void shake(Direction direction, double afterSeconds);

protected:
    virtual Action flyToTargetAction();
    // The way to the goal's icon: it first goes down a little, and comes to the icon from below.
    Action flightPath() const;
    // Flies to the goal, or removes the view at once. For views that play another animation after their last
    // hit.
    void leave();

    // For elements that die from one hit: plays the animation and the sound, and ends the view.
    void die(std::string_view animation, Callback done, std::string_view soundDetail = {});
    // Plays the animation on the board, so that it goes on when the view is removed.
    void playClearAnimation(const AnimationRecord* record, Vec2 offset = {}, double turned = 0);
    // Calls back after this time, even if the view has been removed.
    void scheduleOnce(double seconds, Callback callback);

    LevelView& levelView;
    EntityPtr entity;
    ElementColor color;     // the colour that is shown
    double clearTime = 0.1; // seconds between a hit and the call of `done`
    bool dying = false;

private:
    void flyToTarget();

    int originLocalZOrder = 0;
    RunningAction raised;
    std::array<RunningAction, 9> shakes; // one for each direction
};
