/*
 * Keeps the tree of nodes, works out their place and look, and runs their actions, timers and
 * listeners. Setters of place just drop the cached transform, and a new order just marks the list
 * of siblings as unsorted; both are worked out when next asked for. Children enter the stage
 * before their parent's own notice, but leave after it. Notices may change the tree, so `enter`
 * and `leave` keep the node alive, loop over copies and check the state again.
 */
#include "engine/stage/node.h"

#include "base/errors.h"
#include "engine/core/takeOut.h"
#include "engine/stage/displayList.h"
#include "engine/stage/life.h"
#include "engine/stage/scene.h"

#include <algorithm>
#include <numbers>
#include <typeinfo>

Node::Node() = default;

Node::Node(Size size) : contentSize(size) {}

// The copy starts without parent, scene and Life. Children are copied through their own virtual
// `copy`. As no scene is set, `addChild` doesn't call `enter`, which needs a shared pointer that
// doesn't exist yet during construction.
Node::Node(const Node& other)
    : std::enable_shared_from_this<Node>(),
      name(other.name),
      tag(other.tag),
      colorReachesChildren(other.colorReachesChildren),
      opacityReachesChildren(other.opacityReachesChildren),
      globalOrder(other.globalOrder),
      place(other.place),
      anchorPoint(other.anchorPoint),
      contentSize(other.contentSize),
      scale(other.scale),
      angle(other.angle),
      skewAngles(other.skewAngles),
      tint(other.tint),
      alpha(other.alpha),
      localOrder(other.localOrder),
      visible(other.visible) {
    for (const NodePtr& otherChild : other.children())
        addChild(otherChild->copy(), otherChild->localOrder);
}

Node::~Node() {
    for (const NodePtr& orphan : childList)
        orphan->parentNode = nullptr;
}

NodePtr Node::copy() const {
    // A derived class that doesn't override this would otherwise be cut down to a plain Node.
    require(typeid(*this) == typeid(Node), "This class of node can't be copied");
    return std::shared_ptr<Node>(new Node(*this));
}

// ---- Place ----

void Node::setPosition(Vec2 newPosition) {
    place = newPosition;
    moved();
}

void Node::setAnchor(Vec2 newAnchor) {
    anchorPoint = newAnchor;
    moved();
}

void Node::setSize(Size newSize) {
    contentSize = newSize;
    moved();
}

void Node::setScale(double factorX, double factorY) {
    scale = {factorX, factorY};
    moved();
}

void Node::setRotation(double degrees) {
    angle = degrees;
    moved();
}

void Node::setSkew(Vec2 degrees) {
    skewAngles = degrees;
    moved();
}

const Transform& Node::toParent() const {
    if (isTransformKnown)
        return transform;
    // Scale and turn come first, then the shift that brings the anchor to `place`. With size 100
    // by 50, anchor (0.5, 0.5), scale 2, no turn and place (10, 20), the scaled anchor lies at
    // (100, 50), so the shift is (-90, -30).
    Transform turned{scale.x, 0, 0, scale.y, 0, 0};
    if (angle != 0 || skewAngles != Vec2()) {
        constexpr double RADIANS = std::numbers::pi / 180;
        const double level = (angle + skewAngles.y) * RADIANS, upright = (angle + skewAngles.x) * RADIANS;
        turned = {std::cos(level) * scale.x,
                  -std::sin(level) * scale.x,
                  std::sin(upright) * scale.y,
                  std::cos(upright) * scale.y,
                  0,
                  0};
    }
    const Vec2 toAnchor =
        turned.apply({anchorPoint.x * contentSize.width, anchorPoint.y * contentSize.height});
    turned.tx = place.x - toAnchor.x;
    turned.ty = place.y - toAnchor.y;
    transform = turned;
    isTransformKnown = true;
    return transform;
}

Transform Node::toWorld() const {
    Transform world = toParent();
    for (const Node* node = parentNode; node; node = node->parentNode)
        world = node->toParent() * world;
    return world;
}

Vec2 Node::worldPosition() const {
    return parentNode ? parentNode->pointToWorld(place) : place;
}

Rect Node::boundingBox() const {
    return toParent().bounds({0, 0, contentSize.width, contentSize.height});
}

// ---- Look ----

bool Node::isShown() const {
    for (const Node* node = this; node; node = node->parentNode)
        if (!node->visible)
            return false;
    return isOnStage();
}

// ---- Family ----

void Node::setOrder(int newOrder) {
    localOrder = newOrder;
    if (parentNode)
        parentNode->isSorted = false;
}

const std::vector<NodePtr>& Node::children() const {
    // Sorting waits until somebody asks, so several changes of order cost one sort. The result is
    // the live list: a loop that calls out to notices needs a copy.
    if (!isSorted) {
        std::stable_sort(childList.begin(), childList.end(),
                         [](const NodePtr& a, const NodePtr& b) { return a->localOrder < b->localOrder; });
        isSorted = true;
    }
    return childList;
}

Node* Node::child(std::string_view childName) const {
    for (const NodePtr& candidate : children())
        if (candidate->name == childName)
            return candidate.get();
    return nullptr;
}

Node* Node::childByTag(int childTag) const {
    for (const NodePtr& candidate : children())
        if (candidate->tag == childTag)
            return candidate.get();
    return nullptr;
}

void Node::addChild(NodePtr newChild, int newOrder) {
    require(newChild && !newChild->parentNode && newChild.get() != this, "A node has one parent at the most");
    newChild->parentNode = this;
    newChild->localOrder = newOrder;
    // Comparing with the last child is enough, as it has the highest order in a sorted list. After
    // a 3, another 3 keeps the list sorted, a 2 doesn't.
    if (!childList.empty() && childList.back()->localOrder > newOrder)
        isSorted = false;
    childList.push_back(newChild);
    if (stageScene)
        newChild->enter(*stageScene);
}

void Node::setChildren(std::vector<NodePtr> newChildren) {
    // The old ones go first, so one of them may also be among the new; its actions, timers and
    // touch listeners have ended by then. A notice may move a sibling away, hence the copy and the
    // look at `parentNode`.
    const std::vector<NodePtr> oldChildren = children();
    for (const NodePtr& oldChild : oldChildren)
        if (oldChild->parentNode == this)
            oldChild->removeFromParent();
    for (NodePtr& newChild : newChildren)
        add(std::move(newChild));
}

NodePtr Node::detach() {
    // Taken before the erase, which may drop the last other pointer to this node. The parent must
    // not be null.
    NodePtr self = shared_from_this();
    std::erase(parentNode->childList, self);
    parentNode = nullptr;
    return self;
}

void Node::removeFromParent() {
    if (!parentNode)
        return;
    const NodePtr kept = shared_from_this();
    // Notices come first, while the node still has its parent and scene. Then what runs on it
    // ends, and the link is cut last. A notice may already have removed the node, so `parentNode`
    // is looked at again.
    if (stageScene)
        leave();
    endLife();
    if (parentNode)
        detach();
}

void Node::changeParent(Node& newParent, int newOrder) {
    require(parentNode != nullptr, "A node without a parent is added, not moved");
    for (const Node* node = &newParent; node; node = node->parentNode)
        require(node != this, "A node can't move into itself");
    // Worked out while the node still hangs in the old tree. Just the anchor keeps its place; from
    // now on the node follows the new parent's turn and scale.
    const Vec2 samePlace = newParent.pointFromWorld(worldPosition());
    Scene* const newScene = newParent.stageScene;
    const bool staysOnStage = stageScene == newScene;
    if (!staysOnStage && stageScene)
        leave();
    const NodePtr self = detach();
    setPosition(samePlace);
    localOrder = newOrder;
    parentNode = &newParent;
    newParent.childList.push_back(self);
    newParent.isSorted = false;
    if (!staysOnStage && newScene)
        enter(*newScene);
}

// ---- On the stage ----

void Node::enter(Scene& newScene) {
    const NodePtr kept = shared_from_this();
    stageScene = &newScene;
    if (life)
        newScene.living.push_back(this);
    // Before a child's turn comes, a sibling's notice may have taken this node off the scene,
    // moved the child elsewhere or already brought it on.
    const std::vector<NodePtr> entering = children(); // a copy, since a notice may change the children
    for (const NodePtr& entrant : entering)
        if (stageScene == &newScene && entrant->parentNode == this && !entrant->stageScene)
            entrant->enter(newScene);
    if (stageScene != &newScene)
        return;
    guarded([this] { onEnter(); });
    if (life)
        life->entered();
}

void Node::leave() {
    if (std::exchange(isLeaving, true))
        return; // one of the notices has removed the node again
    const NodePtr kept = shared_from_this();
    const NodePtr keptScene = stageScene->weak_from_this().lock(); // a notice may replace it
    if (life)
        life->left();
    guarded([this] { onLeave(); });
    const std::vector<NodePtr> leaving = children();
    for (const NodePtr& leaver : leaving)
        if (leaver->parentNode == this && leaver->stageScene)
            leaver->leave();
    isLeaving = false;
    // Asked only now, since `onLeave` may have created the Life, and `needLife` then put the node
    // in `living`. While the scene advances, the entry becomes null instead of being erased, so
    // the others keep their index.
    if (life) {
        auto& living = stageScene->living;
        if (stageScene->advancing)
            std::replace(living.begin(), living.end(), this, static_cast<Node*>(nullptr));
        else
            std::erase(living, this);
    }
    stageScene = nullptr;
}

void Node::endLife() {
    // The Life itself stays, and with it the `entered` and `left` signals and the entry in
    // `living`.
    if (life) {
        stopActions();
        stopTimers();
        for (const auto& touch : life->touches)
            touch->isStopped = true;
        const auto ended = std::exchange(life->touches, {});
    }
    const std::vector<NodePtr> family = childList; // a copy, since callbacks that end may change the list
    for (const NodePtr& descendant : family)
        descendant->endLife();
}

Node::Life& Node::needLife() {
    if (!life) {
        life = std::make_unique<Life>();
        // A node that is already on the stage is registered here, one that comes on later by
        // `enter`.
        if (stageScene)
            stageScene->living.push_back(this);
    }
    return *life;
}

Signal<>& Node::entered() {
    return needLife().entered;
}

Signal<>& Node::left() {
    return needLife().left;
}

// ---- What goes on ----

RunningAction Node::run(Action action, int actionTag) {
    auto entry = std::make_shared<RunningAction::Entry>(
        RunningAction::Entry{{*this}, action.duration(), action.start(), actionTag});
    needLife().actions.push_back(entry);
    return RunningAction(entry);
}

RunningAction Node::actionByTag(int actionTag) const {
    if (life) {
        for (const auto& entry : life->actions)
            if (entry->tag == actionTag && !entry->isOver)
                return RunningAction(entry);
    }
    return {};
}

int Node::runningActions() const {
    if (!life)
        return 0;
    return static_cast<int>(std::count_if(life->actions.begin(), life->actions.end(),
                                          [](const auto& entry) { return !entry->isOver; }));
}

void Node::stopActions() {
    if (!life)
        return;
    // Marked even when the list can't be emptied yet, so handles report the end at once and the
    // loop in `advanceActions` skips them.
    for (const auto& entry : life->actions)
        entry->stop();
    if (life->isAdvancing)
        return;                                          // they are dropped at the end of the frame
    const auto ended = std::exchange(life->actions, {}); // they may hold the last of others, or this node
}

Timer Node::every(double interval, Timers::Tick tick) {
    return needLife().timers.every(interval, std::move(tick));
}

Timer Node::after(double delay, std::function<void()> callback) {
    return needLife().timers.after(delay, std::move(callback));
}

void Node::later(double delay, std::function<void()> callback) {
    needLife().timers.later(delay, std::move(callback));
}

void Node::stopTimers() {
    if (life)
        life->timers.stopAll();
}

void Node::advanceTimers(double seconds) {
    life->timers.advance(seconds);
}

void Node::advanceActions(double seconds) {
    if (life->actions.empty() || life->isAdvancing)
        return;
    life->isAdvancing = true;
    // A step may start more actions. They are appended, so the count is fixed beforehand, and the
    // index and the copied pointer still hold when the vector moves its contents. Stopped ones
    // stay in the list meanwhile, as `stopActions` sees `isAdvancing`.
    for (size_t i = 0, count = life->actions.size(); i < count; ++i) {
        const auto entry = life->actions[i];
        if (entry->isOver || entry->started.isThisFrame())
            continue;
        entry->elapsed += seconds;
        bool isOver = true; // an action that throws has ended
        guarded([&] { isOver = entry->work->advance(entry->target, seconds).has_value(); });
        // Keeps a stop that came from within the step, even when `advance` returned no value,
        // which alone would mean that the action goes on.
        entry->isOver |= isOver;
    }
    life->isAdvancing = false;
    // Held until the method returns, so what the ended actions own is destroyed when the list is
    // in order and the flag is cleared.
    const auto ended = takeOut(life->actions, [](const auto& entry) { return entry->isOver; });
}

bool RunningAction::isRunning() const {
    const auto held = entry.lock();
    return held && !held->isOver;
}

void RunningAction::stop() {
    if (const auto held = entry.lock())
        held->stop();
}

double RunningAction::elapsed() const {
    const auto held = entry.lock();
    // The last step may go beyond the end: three steps of 0.4 on a length of 1 add up to 1.2, and
    // this gives 1. Once the entry is gone, it gives 0.
    return held ? std::min(held->elapsed, held->length) : 0;
}

double RunningAction::duration() const {
    const auto held = entry.lock();
    return held ? held->length : 0;
}

// ---- Touches ----

TouchListening Node::onTouch(TouchListener listener) {
    auto entry = std::make_shared<TouchListening::Entry>(TouchListening::Entry{std::move(listener)});
    auto& touches = needLife().touches;
    const auto ended = takeOut(touches, [](const auto& old) { return old->isStopped; });
    touches.push_back(entry);
    return TouchListening(entry);
}

bool Node::isHit(Vec2 worldPoint) const {
    // The point is brought into the node's own space, so a turned node is hit on its real shape,
    // not on its bounding box. Visibility isn't looked at.
    const Transform inward = toWorld().inverse();
    const Rect area{0, 0, contentSize.width, contentSize.height};
    // A node that is scaled to 0 has no inside.
    return inward != Transform{0, 0, 0, 0, 0, 0} && area.contains(inward.apply(worldPoint)) &&
           isUncovered(worldPoint);
}

std::optional<double> Node::missedBy(Vec2 worldPoint) const {
    return isHit(worldPoint) ? std::optional(0.0) : std::nullopt;
}

bool Node::isUncovered(Vec2 worldPoint) const {
    // Begins at the parent, since what a node lets through matters to its children, not to itself.
    for (const Node* node = parentNode; node; node = node->parentNode)
        if (!node->letsTouchThrough(worldPoint))
            return false;
    return true;
}

// ---- Drawing ----

DrawState Node::stateBelow(const DrawState& inherited) const {
    return {inherited.world * toParent(), tint * inherited.tint, inherited.opacity * alpha / 255,
            inherited.clip, inherited.fading};
}

DrawState Node::stateForChildren(const DrawState& own, const DrawState& inherited) const {
    // Where a look doesn't reach the children, they get what this node inherited, so an ancestor's
    // colour can pass a tinted node unchanged.
    return {own.world, colorReachesChildren ? own.tint : inherited.tint,
            opacityReachesChildren ? own.opacity : inherited.opacity, own.clip, own.fading};
}

void Node::list(DisplayList& displayList, const DrawState& inherited) const {
    if (!visible)
        return;
    const DrawState own = stateBelow(inherited);
    const DrawState passedOn = stateForChildren(own, inherited);

    const std::vector<NodePtr>& family = children();
    // Relies on the sorted list: with orders -1, 0 and 2, the first child is listed, then this
    // node, then the other two.
    auto next = family.begin();
    for (; next != family.end() && (*next)->localOrder < 0; ++next)
        displayList.addTree(**next, passedOn);
    displayList.add(*this, own);
    for (; next != family.end(); ++next)
        displayList.addTree(**next, passedOn);
}
