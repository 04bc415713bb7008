/*
 * Puts short-lived nodes over the running scene (floating text, waiting signs, tips, dark layers),
 * and also fits text into labels and arranges grids. What ends by itself does so through an action
 * or a one-time touch listener; what the caller ends comes back as a handle or a function to call.
 * Nodes that may vanish first are mostly held by weak pointers, which are locked again before use.
 * The tip at a tap builds on the one-time listener, and both waiting signs share the same delay.
 */
#include "app/screens/utils.h"

#include "app/screens/sceneManager.h"
#include "engine/controls/panel.h"
#include "engine/controls/scrollView.h"
#include "engine/engine.h"
#include "engine/graphics/colorLayer.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

#include <algorithm>
#include <set>

void showTextTip(const std::string& text, std::function<void()> callback) {
    Scene* const scene = engine().stage.running();
    if (!scene)
        return logLine("can't find scene in showTextTip");
    Node& tip = *scene->add(engine().layouts.make("ui/common/commonTip.csb"));
    Node& panel = part(tip, "panel");
    part<Label>(panel, "text").setText(text);
    panel.setPosition({Scene::SIZE.width / 2, Scene::SIZE.height / 2});
    panel.setScale(0.1);
    // The callback comes after 0.2 + 0.5 + 0.3 + 0.3 = 1.3 seconds, when the tip has already left
    // the scene. With no running scene it isn't called.
    panel.run(sequence(scaleTo(0.2, 1), delay(0.5), moveBy(0.3, {0, 350}), fadeOut(0.3),
                       call([&tip, callback = std::move(callback)] {
                           tip.removeFromParent();
                           if (callback)
                               callback();
                       })));
}

namespace {

constexpr double PATIENCE = 0.5, STAR_TURN = 2; // seconds
constexpr auto WAITING = "waiting";

} // namespace

std::shared_ptr<void> showWaiting() {
    const NodePtr sign = engine().layouts.make("ui/common/waiting.csb");
    // `isWaiting` finds the sign by this name.
    sign->name = WAITING;
    sign->setVisible(false);
    sign->run(sequence(delay(PATIENCE), show()));
    part(*sign, "panel/star").run(repeatForever(rotateBy(STAR_TURN, 360)));
    if (const SceneBase* const scene = sceneManager().getCurrentScene())
        scene->rootView->add(sign); // below windows that the player opens meanwhile
    // The pointer is null, so the handle tests as false, yet its deleter still runs with the last
    // copy. The weak pointer makes that harmless if the scene, and the sign with it, has gone
    // before.
    return {nullptr, [shown = std::weak_ptr(sign)](void*) {
                if (const NodePtr ended = shown.lock())
                    ended->removeFromParent();
            }};
}

// True from the moment the sign is added, even while it is still invisible. A wait shown on a
// button doesn't count, as its cover has no such name.
bool isWaiting() {
    const SceneBase* const scene = sceneManager().getCurrentScene();
    return scene && scene->rootView->child(WAITING);
}

std::shared_ptr<void> showWaiting(Control& button) {
    constexpr double STAR = 0.6, INSET = 0.15; // in heights of the button
    static constexpr Color DIMMED{170, 170, 170};
    // It takes the taps itself, since the window may enable its button meanwhile.
    const auto cover = std::make_shared<Panel>(button.size());
    cover->setTouchEnabled(true);
    cover->setTouchHandler([](TouchPhase, const Touch&) {}); // with one, it reaches as far as the button does
    const auto [width, height] = button.size();
    Sprite& star = *cover->add(std::make_shared<Sprite>("ui/large/star.png"));
    // On a button of 200 by 100, the star is centred at {185, 85} and scaled to a height of 60.
    star.setPosition({width - INSET * height, height - INSET * height}); // the words can still be read
    star.setScale(STAR * height / star.size().height);
    star.setVisible(false);
    star.run(sequence(delay(PATIENCE), call([&button] { button.setColor(DIMMED); }), show(),
                      repeatForever(rotateBy(STAR_TURN, 360))));
    button.add(cover, maxLocalZOrder);
    return {nullptr, [shown = std::weak_ptr(cover)](void*) {
                const NodePtr ended = shown.lock();
                if (!ended || !ended->parent())
                    return;
                // The colour comes first: the button is reached only as the cover's parent, which
                // is lost with the removal.
                ended->parent()->setColor(WHITE);
                ended->removeFromParent();
            }};
}

void setFittingText(Label& label, std::string text) {
    std::ranges::replace(text, '\n', ' ');
    const auto isTooWide = [&label](const std::string& line) {
        PlacedText placed;
        return placeText(placed, line, label.style(), {.breaksLines = false}).width > label.size().width;
    };
    std::string shown = text;
    // Each round measures the text together with its dots, so the result fits as a whole. If no
    // character fits, only the dots remain.
    while (!text.empty() && isTooWide(shown)) {
        // In UTF-8, every byte of a character after its first has the form 10xxxxxx. For "José",
        // this loop drops the second byte of "é" and the line below it the first, which leaves
        // "Jos...".
        while ((text.back() & 0xC0) == 0x80) // removes the remaining bytes of a character
            text.pop_back();
        text.pop_back();
        shown = text + "...";
    }
    label.setText(shown);
}

// One round takes 24 frames, 0.8 seconds, and then rests for 2. The moves are relative and must
// add up to zero (6 - 7.5 + 1.5), or the button would drift a little further with each round.
Action createNormalButtonAction() {
    constexpr double FRAME = 1.0 / 30;
    return repeatForever(sequence(
        scaleTo(3 * FRAME, 0.84, 1.14), together(scaleTo(4 * FRAME, 0.83, 1.23), moveBy(4 * FRAME, {0, 6})),
        together(scaleTo(3 * FRAME, 1), moveBy(3 * FRAME, {0, -7.5})),
        together(scaleTo(3 * FRAME, 1.03, 0.95), moveBy(3 * FRAME, {0, 1.5})), scaleTo(3 * FRAME, 0.97, 1.03),
        scaleTo(3 * FRAME, 0.96, 1.04), scaleTo(5 * FRAME, 1), delay(2)));
}

TouchListening handleScreenTouchOnce(std::function<void()> callback) {
    // The lambda must stop a listening that `onTouch` returns only after taking the lambda. So
    // both share this object, which is filled in afterwards. There must be a current scene.
    const auto listening = std::make_shared<TouchListening>();
    *listening = sceneManager().getCurrentScene()->touchLayer->onTouch(
        {.began =
             [=, callback = std::move(callback)](const Touch&) {
                 listening->stop();
                 callback();
                 return false;
             },
         .swallows = false});
    return *listening;
}

// ---- A tip at the tap of a finger ----

namespace {

// Switches between two states: armed, when a click on the target shows the tip, and shown, when
// the next touch removes it and arms again. The handler of either state holds a shared pointer to
// this object and so keeps it alive. The target is held weakly, since it owns the click handler
// and would otherwise keep itself alive.
class TapTip final : public std::enable_shared_from_this<TapTip> {
public:
    TapTip(Control& target, NodePtr tip, Node& parent, Vec2 offset)
        : target(target.weak_from_this()),
          tip(std::move(tip)),
          parent(parent.weak_from_this()),
          offset(offset) {}

    // Uses `shared_from_this`, so it can't be called from the constructor; `createTips` calls it
    // afterwards.
    void arm() {
        if (Control* control = targetControl())
            control->setClickHandler([self = shared_from_this()] { self->show(); });
    }

    void release() {
        // Stopped first, so that a later touch can't arm the target again. This works in both
        // states.
        untilTouch.stop();
        tip->removeFromParent();
        if (Control* control = targetControl()) {
            control->setClickHandler({});
            control->setTouchEnabled(false);
        }
    }

private:
    // The cast holds because the constructor accepts only a `Control`. The result is null once the
    // target is gone and doesn't keep it alive, so it is fetched anew for each use.
    Control* targetControl() const { return static_cast<Control*>(target.lock().get()); }

    void show() {
        const NodePtr place = parent.lock();
        Control* const control = targetControl();
        if (!place || !control)
            return;
        // While the tip is shown, a click must not show it again; `arm` restores the handler.
        control->setClickHandler({});
        // The target's anchor is added to the converted offset: a target of 80 by 40 with the
        // anchor {0.5, 0.5} adds {40, 20}.
        const Vec2 corner = place->pointFromWorld(control->pointToWorld(offset));
        tip->setPosition(corner + Vec2{control->size().width * control->anchor().x,
                                       control->size().height * control->anchor().y});
        place->add(tip);
        // Near an edge of the screen, the tip is moved inwards.
        const Rect box = place->toWorld().bounds(tip->boundingBox());
        // A tip that begins at x = -30 moves 30 to the right, one that stands out 20 on the right
        // moves by -20, and one that fits stays.
        const double inwards = std::max(-box.x, 0.0) - std::max(box.right() - Scene::SIZE.width, 0.0);
        tip->setPosition(tip->position() + Vec2{inwards, 0});
        untilTouch = handleScreenTouchOnce([self = shared_from_this()] {
            self->tip->removeFromParent();
            self->arm();
        });
    }

    const std::weak_ptr<Node> target;
    const NodePtr tip;
    const std::weak_ptr<Node> parent;
    const Vec2 offset;
    TouchListening untilTouch;
};

} // namespace

std::function<void()> createTips(Control& target, NodePtr tip, Node& parent, Vec2 offset) {
    target.setTouchEnabled(true);
    const auto tapTip = std::make_shared<TapTip>(target, std::move(tip), parent, offset);
    tapTip->arm();
    // Dropping this function without calling it ends nothing, since the target's click handler
    // holds the object too.
    return [tapTip] { tapTip->release(); };
}

// ---- The dark layer ----

namespace {

// Takes part in the touches only while it is on the stage: the filter is registered on entering
// and given up on leaving, as it refers to this node by a plain pointer.
class SwallowTouchLayer final : public Node {
public:
    SwallowTouchLayer(double opacity, LayerTouchFilter touchFilter)
        : Node(Scene::SIZE),
          filter(std::move(touchFilter)) {
        add(std::make_shared<ColorLayer>(BLACK, opacity));
    }

protected:
    void onEnter() override {
        asked = engine().touches.addFilter(
            [this](TouchPhase phase, const Touch& touch) { return keeps(phase, touch); });
    }
    void onLeave() override { asked.reset(); }

private:
    // The filter is asked when a touch begins. If the layer keeps that touch, it keeps all of it.
    bool keeps(TouchPhase phase, const Touch& touch) {
        // A touch that was let through at its start stays free to the end, and the layer's own
        // filter isn't asked about it again.
        if (phase != TouchPhase::BEGAN && !kept.contains(touch.finger))
            return false;
        const NodePtr alive = shared_from_this(); // the filter may remove this layer
        // The filter also hears of the later phases of a kept touch, but its answer counts only at
        // the start.
        const bool isWanted = !filter || filter(phase, touch.position);
        if (phase == TouchPhase::BEGAN && isWanted)
            kept.insert(touch.finger);
        // Forgets the finger, so that its next touch is decided afresh.
        if (phase == TouchPhase::ENDED || phase == TouchPhase::CANCELLED)
            kept.erase(touch.finger);
        return phase != TouchPhase::BEGAN || isWanted;
    }

    const LayerTouchFilter filter;
    std::shared_ptr<void> asked;
    std::set<int> kept; // the fingers whose touches the layer keeps
};

} // namespace

Node& createSwallowTouchLayerColor(Node& parent, int order, double opacity, LayerTouchFilter filter) {
    return *parent.add(std::make_shared<SwallowTouchLayer>(opacity, std::move(filter)), order);
}

// ---- The grid ----

void setScrollViewLayerout(ScrollView& view, const GridLayout& grid) {
    const std::vector<NodePtr>& items = view.content().children();
    const int count = static_cast<int>(items.size());
    // Rounds up: 7 items in 3 columns give (7 + 3 - 1) / 3 = 3 rows. `columnTotal` must be at
    // least 1.
    const int rows = (count + grid.columnTotal - 1) / grid.columnTotal;
    const double needed = rows * grid.itemHeight + (rows - 1) * grid.rowSpace + 2 * grid.margin;
    // Never lower than the view, so that a few items start at its top and not further down.
    const double height = std::max(needed, view.size().height);
    for (int i = 0; i < count; ++i) {
        const int column = i % grid.columnTotal, row = i / grid.columnTotal;
        items[i]->setAnchor({0, 1});
        // Positions are those of the top left corners, and rows go down from `height`. With a
        // height of 360, a margin of 20, items of 80 by 100 and spaces of 5 and 10, item 4 is in
        // column 1 and row 1, at {105, 230}.
        items[i]->setPosition({grid.margin + column * (grid.itemWidth + grid.columnSpace),
                               height - grid.margin - row * (grid.itemHeight + grid.rowSpace)});
    }
    view.setInnerSize({view.size().width, height});
    view.setClipping(true);
}
