// A thing on the stage: its place in the tree, and everything that runs on it.
//
// Nodes are kept in std::shared_ptr. A node is kept alive by its parent; without a parent, somebody else must
// do that. Its position says where its anchor is in the parent's space. The origin of that space is the
// parent's lower left corner.
//
// Actions, timers and touch listeners belong to the node, and only work while it is on the running stage.
// They end when the node is removed from its parent. Use `changeParent` to move a node without ending them.
#pragma once

#include "base/color.h"
#include "base/geometry.h"
#include "engine/core/signal.h"
#include "engine/core/timers.h"
#include "engine/stage/action.h"
#include "engine/stage/touch.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Canvas;
class DisplayList;
class Scene;
struct DrawState;

class Node;
using NodePtr = std::shared_ptr<Node>;

class Node : public std::enable_shared_from_this<Node> {
public:
    static constexpr int NO_TAG = -1;

    Node();
    explicit Node(Size size);
    virtual ~Node();
    Node& operator=(const Node&) = delete;

    // Makes a new node with the same look and copies of the children. Actions, timers and listeners aren't
    // copied. Override this if the copy constructor of a class isn't enough.
    virtual NodePtr copy() const;

    std::string name;
    int tag = NO_TAG;

    // ---- Place ----
    Vec2 position() const { return place; }
    void setPosition(Vec2 newPosition);
    // The point of the node that is at its position, as a fraction of its size. It may be outside of 0 to 1.
    Vec2 anchor() const { return anchorPoint; }
    void setAnchor(Vec2 newAnchor);
    Size size() const { return contentSize; }
    virtual void setSize(Size newSize);
    double scaleX() const { return scale.x; }
    double scaleY() const { return scale.y; }
    void setScale(double factor) { setScale(factor, factor); }
    void setScale(double factorX, double factorY); // a negative factor mirrors
    // Degrees, clockwise.
    double rotation() const { return angle; }
    void setRotation(double degrees);
    // Degrees by which the vertical axis (x) and the horizontal axis (y) are turned separately. (0, 180)
    // swaps left and right, (180, 0) top and bottom.
    Vec2 skew() const { return skewAngles; }
    void setSkew(Vec2 degrees);

    const Transform& toParent() const; // from this node's space to its parent's
    Transform toWorld() const;
    Vec2 pointToWorld(Vec2 point) const { return toWorld().apply(point); }
    Vec2 pointFromWorld(Vec2 point) const { return toWorld().inverse().apply(point); }
    Vec2 worldPosition() const; // where the anchor is
    Vec2 worldMiddle() const { return pointToWorld({contentSize.width / 2, contentSize.height / 2}); }
    Rect boundingBox() const; // in the parent's space

    // ---- Look ----
    bool isVisible() const { return visible; }
    bool isShown() const; // on the stage, and hidden neither by itself nor by a parent
    void setVisible(bool isShown) { visible = isShown; }
    Color color() const { return tint; }
    virtual void setColor(Color newColor) { tint = newColor; }
    double opacity() const { return alpha; } // 0 to 255
    void setOpacity(double newOpacity) { alpha = newOpacity; }
    // Whether the colour and the opacity also affect the children. By default, only the opacity does.
    bool colorReachesChildren = false;
    bool opacityReachesChildren = true;

    // ---- Order ----
    // Siblings are drawn from the lowest order to the highest, equal ones as they were added; those below 0
    // before the parent's own picture.
    int order() const { return localOrder; }
    void setOrder(int newOrder);
    // A node with a global order above 0 is drawn after the whole tree, together with its children. One below
    // 0 is drawn before it.
    double globalOrder = 0;

    // ---- Family ----
    Node* parent() const { return parentNode; }
    const std::vector<NodePtr>& children() const;  // in drawing order
    Node* child(std::string_view childName) const; // the first one with this name, or null
    Node* childByTag(int childTag) const;
    // Adds a child that has no parent yet. Returns it, so that it can be made and added on one line.
    template <typename T>
    T* add(std::shared_ptr<T> newChild, int newOrder) {
        T* added = newChild.get();
        addChild(std::move(newChild), newOrder);
        return added;
    }
    template <typename T>
    T* add(std::shared_ptr<T> newChild) {
        const int sameOrder = newChild->order();
        return add(std::move(newChild), sameOrder);
    }
    void setChildren(std::vector<NodePtr> newChildren);
    void removeChildren() { setChildren({}); }
    // Removes the node from its parent. All actions, timers and touch listeners of its subtree end, and never
    // call back.
    void removeFromParent();
    // Moves the node to another parent, at the same place on the screen. Its actions, timers and listeners go
    // on.
    void changeParent(Node& newParent, int newOrder);
    void changeParent(Node& newParent) { changeParent(newParent, localOrder); }

    // ---- On the stage ----
    bool isOnStage() const { return stageScene != nullptr; }
    Scene* scene() const { return stageScene; }
    Signal<>& entered(); // emitted when the node and its children have come on the stage
    Signal<>& left();    // emitted before the node leaves the stage

    // ---- What goes on ----
    // Starts an action; its first step is on the next frame.
    RunningAction run(Action action, int actionTag = NO_TAG);
    RunningAction actionByTag(int actionTag) const; // an empty handle when there is none
    int runningActions() const;
    void stopActions();
    void stopAction(int actionTag) { actionByTag(actionTag).stop(); }

    Timer every(double interval, Timers::Tick tick);
    Timer after(double delay, std::function<void()> callback);
    Timer nextFrame(std::function<void()> callback) { return after(0, std::move(callback)); }
    void later(double delay, std::function<void()> callback); // without a handle
    void stopTimers();

    // Ends everything that runs in the whole subtree, which stays as a still picture.
    void endLife();

    TouchListening onTouch(TouchListener listener);
    // Whether this point of the world is on the node, and isn't hidden there by a parent that clips.
    bool isHit(Vec2 worldPoint) const;
    // How many points a finger is beside the node; empty when it can't mean the node.
    virtual std::optional<double> missedBy(Vec2 worldPoint) const;

protected:
    Node(const Node& other); // for copy()

    // Draws the node itself, in its own space.
    virtual void draw(Canvas&) const {}
    // Draws something above the children. Only called for nodes that are added to the display list a second
    // time.
    virtual void drawAfterChildren(Canvas&) const {}
    // Adds the subtree to the display list. Override this to change how the children are drawn.
    virtual void list(DisplayList& displayList, const DrawState& inherited) const;
    // How this node is drawn when its parent passes on `inherited`, and what it passes on to its own
    // children.
    DrawState stateBelow(const DrawState& inherited) const;
    DrawState stateForChildren(const DrawState& own, const DrawState& inherited) const;
    // Whether no parent hides the node at this point of the world.
    bool isUncovered(Vec2 worldPoint) const;
    // Whether the children can be touched at this point of the world.
    virtual bool letsTouchThrough(Vec2) const { return true; }

    virtual void onEnter() {}
    virtual void onLeave() {}

private:
    friend class DisplayList;
    friend class Scene;
    friend class Stage;
    friend class Touches;
    struct Life; // actions, timers, listeners: most nodes have none

    void addChild(NodePtr newChild, int newOrder);
    NodePtr detach(); // removes the node from the parent's list, without any notice
    void enter(Scene& newScene);
    void leave();
    Life& needLife();
    void advanceTimers(double seconds);
    void advanceActions(double seconds);
    void moved() { isTransformKnown = false; }

    Node* parentNode = nullptr;
    Scene* stageScene = nullptr;
    mutable std::vector<NodePtr> childList;
    mutable bool isSorted = true;
    std::unique_ptr<Life> life;

    Vec2 place;
    Vec2 anchorPoint;
    Size contentSize;
    Vec2 scale{1, 1};
    double angle = 0;
    Vec2 skewAngles;
    mutable Transform transform;
    mutable bool isTransformKnown = false;

    Color tint = WHITE;
    double alpha = 255;
    int localOrder = 0;
    bool visible = true;
    bool isLeaving = false;
};
