// A thing on the stage: a place in the tree, and all that goes on with it.
//
// A node is held by std::shared_ptr. Its parent holds it; a node off the stage lives as long as somebody else
// does. Its position says where its anchor stands in the parent's space, whose origin is the parent's bottom
// left corner.
//
// Actions, timers and touch listeners belong to the node and work only while it is on the running stage. They
// end when the node leaves its parent for good; `changeParent` is the way to move on with everything going
// on.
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

    // A new node with the same looks and copies of the children; nothing that goes on is copied. A class
    // whose copy needs more than its copy constructor says so here.
    virtual NodePtr copy() const;

    std::string name;
    int tag = NO_TAG;

    // ---- Place ----
    Vec2 position() const { return place; }
    void setPosition(Vec2 newPosition);
    // Where in the node its position lies, as fractions of its size; may lie outside 0 to 1.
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
    // Degrees by which the upright (x) and the level (y) axis turn on their own. (0, 180) mirrors left to
    // right, (180, 0) top to bottom.
    Vec2 skew() const { return skewAngles; }
    void setSkew(Vec2 degrees);

    const Transform& toParent() const; // from this node's space to its parent's
    Transform toWorld() const;
    Vec2 pointToWorld(Vec2 point) const { return toWorld().apply(point); }
    Vec2 pointFromWorld(Vec2 point) const { return toWorld().inverse().apply(point); }
    Vec2 worldPosition() const; // of the anchor
    Rect boundingBox() const;   // in the parent's space

    // ---- Look ----
    bool isVisible() const { return visible; }
    void setVisible(bool isShown) { visible = isShown; }
    Color color() const { return tint; }
    virtual void setColor(Color newColor) { tint = newColor; }
    double opacity() const { return alpha; } // 0 to 255
    void setOpacity(double newOpacity) { alpha = newOpacity; }
    // Whether colour and opacity also dim the children. Opacity does unless told otherwise, colour doesn't.
    bool colorReachesChildren = false;
    bool opacityReachesChildren = true;

    // ---- Order ----
    // Siblings are drawn from the lowest order to the highest, equal ones as they were added; those below 0
    // before the parent's own picture.
    int order() const { return localOrder; }
    void setOrder(int newOrder);
    // A node with a global order other than 0 is drawn, with its children, after (or, below 0, before) the
    // whole tree.
    double globalOrder = 0;

    // ---- Family ----
    Node* parent() const { return parentNode; }
    const std::vector<NodePtr>& children() const;  // in drawing order
    Node* child(std::string_view childName) const; // the first of that name, or null
    Node* childByTag(int childTag) const;
    // Adds a child that has no parent; answers it, so that it can be made and added in one line.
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
    // Leaves the parent for good: actions, timers and touch listeners of the whole subtree end and never call
    // back.
    void removeFromParent();
    // Goes to another parent and stays at the same place on the screen; all that goes on goes on.
    void changeParent(Node& newParent, int newOrder);
    void changeParent(Node& newParent) { changeParent(newParent, localOrder); }

    // ---- On the stage ----
    bool isOnStage() const { return stageScene != nullptr; }
    Scene* scene() const { return stageScene; }
    Signal<>& entered(); // after the node came on the stage, its children included
    Signal<>& left();    // before it goes

    // ---- What goes on ----
    // Starts an action; its first step is on the next frame.
    RunningAction run(Action action, int actionTag = NO_TAG);
    RunningAction actionByTag(int actionTag) const; // not running when there is none
    int runningActions() const;
    void stopActions();
    void stopAction(int actionTag) { actionByTag(actionTag).stop(); }

    Timer every(double interval, Timers::Tick tick);
    Timer after(double delay, std::function<void()> callback);
    Timer nextFrame(std::function<void()> callback) { return after(0, std::move(callback)); }
    void later(double delay, std::function<void()> callback); // without a handle
    void stopTimers();

    // Ends all that goes on in the whole subtree, which stays as a still picture.
    void endLife();

    // Holds this node's actions and timers, or lets them go on.
    void setPaused(bool isPaused);

    TouchListening onTouch(TouchListener listener);
    // Whether the point of the world lies on this node, and no parent clips it away there.
    bool isHit(Vec2 worldPoint) const;

protected:
    Node(const Node& other); // for copy()

    // Draws the node itself, in its own space.
    virtual void draw(Canvas&) const {}
    // Draws what closes the node, after its children. Only nodes that list themselves a second time are
    // asked.
    virtual void drawAfterChildren(Canvas&) const {}
    // For a node that changes how its children are drawn: puts the subtree into the list.
    virtual void list(DisplayList& displayList, const DrawState& inherited) const;
    // How this node is drawn below a parent that passes on `inherited`, and what it passes on itself.
    DrawState stateBelow(const DrawState& inherited) const;
    DrawState stateForChildren(const DrawState& own, const DrawState& inherited) const;
    // Whether touches at this point of the world may reach the children.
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
    NodePtr detach(); // out of the parent's list, without any notice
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
