/*
 * Runs a guide step by step over a scene. play gives back what the last step borrowed, builds the
 * next one, and calls listen, which waits for a tap or for a timer. A tap passes through takeTouch
 * and act, a timer through goOn, and both lead to play again until the steps run out and end fades
 * the layer away. Highlighted nodes are the scene's own, moved into this layer and remembered in
 * lifted, so putBack has to run before the layer's children are removed or the layer leaves.
 */
#include "app/ui/guide/guideLayer.h"

#include "app/attempt/runningLevel.h"
#include "app/event/eventBus.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/model/levelControler.h"
#include "app/models/reports/newPlayerLogger.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/guide/guidePanel.h"
#include "app/ui/panels/exitGameUI.h"
#include "engine/engine.h"
#include "engine/graphics/colorLayer.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace {

constexpr auto NAME = "guideLayer", TOUCH_LAYER = "touchLayer";
constexpr auto FINGER = "gameEffect/xinshou/dianjishouzhi.csb";
constexpr int ABOVE_HIGHLIGHTS = 1024, TOUCH_ORDER = 999'999;
constexpr double COMING = 0.2, GOING = 0.15;

// Only the first guides, and their first steps, are logged.
constexpr int LOGGED_GUIDES = 12;
constexpr size_t LOGGED_STEPS = 16;

// Searches level by level, so of two nodes with the same tag the one nearer the root is found. The
// root itself isn't compared.
Node* findByTag(Node& root, int tag) {
    std::vector<Node*> level{&root};
    while (!level.empty()) {
        std::vector<Node*> below;
        for (const Node* node : level)
            for (const NodePtr& child : node->children()) {
                if (child->tag == tag)
                    return child.get();
                below.push_back(child.get());
            }
        level = std::move(below);
    }
    return nullptr;
}

// How large a unit of this node's space is on the screen.
double scaleInWorld(const Node& node) {
    const Transform transform = node.toWorld();
    // This is the length of the transformed x axis, so rotation doesn't matter: a node scaled by 2
    // and turned by 90 degrees has a = 0 and b = 2, which gives 2.
    return std::hypot(transform.a, transform.b);
}

void scaleBy(Node& node, double factor) {
    if (factor != 1)
        node.setScale(node.scaleX() * factor, node.scaleY() * factor);
}

} // namespace

GuideLayer::GuideLayer(SceneBase& ownScene, int guideNumber, std::vector<GuideStep> guideSteps,
                       std::function<void()> onEnd)
    : Node(Scene::SIZE),
      number(guideNumber),
      scene(ownScene),
      steps(std::move(guideSteps)),
      callback(std::move(onEnd)) {
    name = NAME;
}

void GuideLayer::start(SceneBase& scene, int guideNumber, std::vector<GuideStep> steps,
                       std::function<void()> callback) {
    engine().touches.cancelAll(); // a button that is being held would open its window below the guide
    if (const auto top = uiManager().getTopUI(); top.moduleName == ExitGameUI::modulePath)
        top.ui->close();
    // The layer must be in the scene before the first step plays, since lifting compares the
    // scales of both parents on the screen.
    scene.rootView
        ->add(std::make_shared<GuideLayer>(scene, guideNumber, std::move(steps), std::move(callback)),
              maxLocalZOrder)
        ->play(0);
}

GuideLayer* GuideLayer::playing() {
    SceneBase* const scene = sceneManager().getCurrentScene();
    // The cast relies on the name, which the constructor gives to the layer and end clears.
    return scene ? static_cast<GuideLayer*>(scene->rootView->child(NAME)) : nullptr;
}

void GuideLayer::hide() {
    // Lifted nodes are children of this layer, and would leave the scene with it.
    putBack();
    scene.enableTouchScene();
    removeFromParent();
}

void GuideLayer::play(size_t next) {
    isReady = false;
    // Must come before removeChildren, which would throw the borrowed nodes away. When the guide
    // is over, it also returns them before the layer fades.
    putBack();
    if (next >= steps.size())
        return end();
    current = next;
    removeChildren();
    if (number <= LOGGED_GUIDES && current < LOGGED_STEPS)
        newPlayerLogger().logByName(fmt::format("guide_{}_{}", number, current + 1));
    scene.disableTouchScene();
    // The order builds the picture: first the dark layer, then the lit nodes over it, then the
    // panel and the finger above them.
    appear(add(std::make_shared<ColorLayer>(BLACK, step().opacity)));
    for (const HighLight& highLight : step().highLights)
        lift(highLight);
    if (!step().panel.path.empty())
        appear(add(makeGuidePanel(step().panel), ABOVE_HIGHLIGHTS));
    if (step().finger)
        showFinger(*step().finger);
    listen();
}

void GuideLayer::end() {
    engine().touches.ignoreSecondTap(); // it would reach the board
    scene.enableTouchScene();
    if (callback)
        callback();
    // While the layer fades, playing() must no longer find it, and without the catcher touches get
    // through to the scene.
    name.clear();
    if (Node* const catcher = child(TOUCH_LAYER))
        catcher->removeFromParent();
    run(sequence(fadeOut(GOING), removeSelf()));
}

// ---- What is lit ----

void GuideLayer::lift(const HighLight& highLight) {
    using enum HighLightType;
    // A tag can be found in any scene. The other types ask the board for their views, and light
    // nothing when no level is running.
    if (highLight.type == HIGH_LIGHT_BY_TAG)
        return liftNode(findByTag(*scene.rootView, highLight.tag), highLight, true);
    const RunningLevel* const running = runningLevel();
    LevelControler* const level = running ? running->getCurrentLevel() : nullptr;
    if (!level)
        return;
    const auto liftAll = [&](const std::vector<EntityView*>& views, bool isClickable = true) {
        for (EntityView* view : views)
            liftNode(view, highLight, isClickable);
    };
    switch (highLight.type) {
    case HIGH_LIGHT_VINES:
        return liftAll(level->getVinesByGrids(highLight.grids));
    case HIGH_LIGHT_BY_CLEAR:
        return liftAll(level->getClearDamagedViews(highLight.grids.front()), false);
    case HIGH_LIGHT_TERRAIN:
        return liftAll(level->getElementViewsByGrids(level->getModel().getNotNullGrids()));
    default:
        // Without clickGrids every listed cell can be tapped. With cells A and B listed and only B
        // in clickGrids, both are lit but only B reacts. Ropes and belts are lit without taking
        // taps.
        for (const GridPos grid : highLight.grids)
            liftAll(level->getElementViewsByGrids({grid}),
                    highLight.clickGrids.empty() || std::ranges::count(highLight.clickGrids, grid) > 0);
        liftAll(level->getRopesAndBeltsByGrids(highLight.grids), false);
    }
}

void GuideLayer::liftNode(Node* node, const HighLight& highLight, bool isClickable) {
    if (!node)
        return;
    const NodePtr kept = node->shared_from_this();
    if (node->parent() != this) { // the same node may be listed twice
        const std::weak_ptr<Node> parent = node->parent()->weak_from_this();
        const Vec2 position = node->position();
        // If the former parent is shown at 0.5 and this layer at 1, the factor is 0.5, and the
        // node looks as large as before.
        const double factor = scaleInWorld(*node->parent()) / scaleInWorld(*this);
        node->changeParent(*this);
        scaleBy(*node, factor);
        lifted.push_back({kept, parent, position, node->position(), factor});
    }
    const auto [width, height] = node->size();
    // The default area is centred on the node: a size of 80 by 100 gives {-40, -50, 80, 100}. An
    // empty rect leaves the node lit but not tappable.
    const Rect clickArea = highLight.rect.value_or(Rect{-width / 2, -height / 2, width, height});
    if (isClickable && !clickArea.isEmpty())
        clickAreas.push_back({kept, clickArea});
}

void GuideLayer::putBack() {
    clickAreas.clear();
    // The list is emptied before the loop, so a second call finds nothing to return.
    for (const auto& [node, formerParent, position, liftedTo, factor] : std::exchange(lifted, {})) {
        if (node->parent() != this)
            continue; // the board that it belonged to has been removed
        // It may have moved meanwhile, like a goal that is still landing.
        const Vec2 movedBy = (node->position() - liftedTo) * (1 / factor);
        const NodePtr parent = formerParent.lock();
        // The former parent is gone, so there is no place to return the node to.
        if (!parent) {
            node->removeFromParent();
            continue;
        }
        node->changeParent(*parent);
        // The drift was measured in this layer and is converted to the parent's units: 10 at a
        // factor of 0.5 becomes 20.
        node->setPosition(position + movedBy);
        scaleBy(*node, 1 / factor);
    }
}

void GuideLayer::showFinger(const GuideStep::Finger& finger) {
    fingertip.reset();
    // highLightId counts the lifted nodes from 1, in the order of lifting. A 0 wraps around to a
    // huge index and, like any number too high, shows no finger.
    const auto index = static_cast<size_t>(finger.highLightId) - 1;
    if (index >= lifted.size())
        return;
    const NodePtr hand = engine().layouts.make(FINGER);
    fingertip = lifted[index].node->position() + finger.offset;
    hand->setPosition(*fingertip);
    appear(add(hand, ABOVE_HIGHLIGHTS));
    ClipPlayer(*hand, FINGER).loop();
}

// The first step fades in around what it lights, and later ones are there at once.
void GuideLayer::appear(Node* part) {
    if (current > 0)
        return;
    const double opacity = part->opacity();
    part->setOpacity(0);
    part->run(fadeTo(COMING, opacity));
}

// ---- What leads on ----

void GuideLayer::listen() {
    // Taps count only after 0.2 s, when the first step has faded in. A step that leads on by
    // itself never becomes ready.
    run(sequence(delay(COMING), call([this, waits = !step().autoGotoNext] { isReady = waits; })));
    // Only the beginning of a touch is examined. Its later phases are always kept from the scene.
    createSwallowTouchLayerColor(*this, TOUCH_ORDER, 0, [this](TouchPhase phase, Vec2 point) {
        return phase != TouchPhase::BEGAN || takeTouch(point);
    }).name = TOUCH_LAYER;
    if (!step().autoGotoNext)
        return;
    waiting = every(0, [this, left = step().autoGotoNext->delay](double passed) mutable {
        left -= passed;
        const std::optional<highLightTag::Tag> until = step().autoGotoNext->until;
        const Node* const awaited = until ? findByTag(*scene.rootView, *until) : nullptr;
        // Whichever comes first ends the wait. With a delay of 3 s and an awaited node that
        // becomes visible after 1 s, the guide goes on after 1 s.
        if (left <= 0 || (awaited && awaited->isVisible()))
            goOn();
    });
}

void GuideLayer::goOn() {
    waiting.stop();
    // Read before play, which moves on to another step. The clear itself comes after play, when
    // the lifted nodes are back on the board.
    const std::optional<GridPos> click = step().autoGotoNext->click;
    play(current + 1);
    if (RunningLevel* const level = runningLevel(); level && click)
        level->guideClear(*click);
}

bool GuideLayer::takeTouch(Vec2 point) {
    const NodePtr kept = shared_from_this(); // kept alive, since a handler may open another scene
    const std::vector<Rect> triggers = findTriggers();
    if (!isReady ||
        std::ranges::none_of(triggers, [point](const Rect& rect) { return rect.contains(point); }))
        return true;
    if (!step().clickHighLight) {
        play(current + 1);
        return true;
    }
    // act changes the current step, so the tapped one is remembered for the return value. The
    // steps never change, so the reference stays valid.
    const GuideStep& tapped = step();
    act(tapped);
    return tapped.isSwallowTouch;
}

std::vector<Rect> GuideLayer::findTriggers() const {
    std::vector<Rect> triggers;
    if (step().clickHighLight)
        for (const auto& [node, rect] : clickAreas) {
            const Vec2 place = node->worldPosition();
            // A node at {300, 400} with the area {-40, -50, 80, 100} reacts within {260, 350, 80,
            // 100} on the screen.
            triggers.push_back({place.x + rect.x, place.y + rect.y, rect.width, rect.height});
        }
    else
        triggers = step().clickRects;
    if (triggers.empty()) // without any place to tap, the player couldn't go on
        triggers.push_back({0, 0, Scene::SIZE.width, Scene::SIZE.height});
    return triggers;
}

std::optional<Vec2> GuideLayer::placeToTap() const {
    if (!isReady)
        return std::nullopt;
    // fingertip may be left over from an earlier step, so the step is asked first whether it has a
    // finger.
    if (step().finger && fingertip)
        return fingertip;
    // findTriggers never returns an empty list, so there is a first area to take.
    const Rect rect = findTriggers().front();
    return Vec2{rect.x + rect.width / 2, rect.y + rect.height / 2};
}

void GuideLayer::act(const GuideStep& step) {
    // The guide moves first, because the level needs its nodes back before it uses an item or
    // clears a cell. `step` still means the tapped step here, although `current` may have moved
    // on.
    if (step.useProp && step.useProp->isResumeAfterUse)
        resumePlay();
    else
        play(current + 1);
    RunningLevel* const level = runningLevel();
    if (level && step.useProp)
        useProp(*level, *step.useProp);
    if (level && step.clickClear)
        level->guideClear(*step.clickClear);
    if (step.event)
        eventBus().dispatch(step.event->type, step.event->args);
}

// Lets the player finish using the item. The guide goes on after that.
void GuideLayer::resumePlay() {
    isReady = false;
    putBack();
    // This removes the touch catcher too. The layer itself stays in the scene, empty, and keeps
    // its place in the guide.
    removeChildren();
    scene.enableTouchScene();
}

void GuideLayer::useProp(RunningLevel& level, const UseProp& use) {
    std::function<void()> goOn;
    // The level may call this much later, when the layer is already gone, so it holds only a weak
    // pointer. `current` hasn't moved since the tap, so the next step follows.
    if (use.isResumeAfterUse)
        goOn = [this, alive = weak_from_this()] {
            if (const NodePtr kept = alive.lock())
                play(current + 1);
        };
    bool isTaken = false;
    switch (use.type) {
    case GuideProp::PROP_CHONGPAI:
        isTaken = level.useRearrange(use.exchangePairs, goOn);
        break;
    case GuideProp::PROP_JIAOHUAN:
        isTaken = level.useSwitchPosition(use.grid, goOn);
        break;
    case GuideProp::PROP_MUCHUI:
        isTaken = level.useHammer(use.grid, goOn);
        break;
    case GuideProp::PROP_HUOJIAN:
        isTaken = level.useHuoJian(use.column, goOn);
        break;
    }
    // When the level doesn't take the item, it is up to this method to go on. Otherwise the guide
    // would stay on its emptied layer.
    if (!isTaken && goOn)
        goOn();
}
