#include "tools/restlessHand/calmPlayer.h"

#include "app/models/levels/levelInfo.h"
#include "app/scenes/main/cityScene.h"
#include "app/scenes/main/levelButton.h"
#include "app/scenes/main/mainScene.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "app/ui/city/plotsUI.h"
#include "app/ui/restore/restoreUI.h"
#include "engine/controls/control.h"
#include "engine/engine.h"
#include "tools/guidePlayer/guidePlayer.h"
#include "tools/restlessHand/restlessHand.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <iterator>
#include <ranges>

namespace {

constexpr int FINGER = 9;
constexpr Vec2 MIDDLE{Scene::SIZE.width / 2, Scene::SIZE.height / 2};

// Seconds
constexpr double REST = 1;             // between two deeds
constexpr double READING = 2;          // a new window
constexpr double LONGEST_IN = 10;      // a window
constexpr double LONGEST_WITHOUT = 90; // a long move and the bonus time after it
constexpr double LONGEST_WAY = 300;

// What leads out of a window, or home from a scene: the best way first.
constexpr std::string_view WAYS[] = {"quit",   "close",     "btnClose",   "cancel",   "ok",
                                     "btnGet", "getReward", "btnConfirm", "continue", "playBtn_guest"};

template <typename Visit>
void visitShown(const Node& node, const Visit& visit) {
    if (!node.isVisible())
        return;
    visit(node);
    for (const NodePtr& child : node.children())
        visitShown(*child, visit);
}

void tap(std::string_view what, Vec2 place) {
    logLine(fmt::format("{} taps {}", CalmPlayer::NAME, what));
    engine().touches.begin(*engine().stage.running(), FINGER, place);
    engine().touches.end(FINGER, place);
}
void tap(const Node& node) {
    tap(node.name, node.worldMiddle());
}
void pressBack() {
    logLine(fmt::format("{} presses the back key", CalmPlayer::NAME));
    engine().notices.backKey();
}

bool isVisiting() {
    return dynamic_cast<CityScene*>(engine().stage.running()) != nullptr;
}

// All that lies on the screen, from the highest layer on. What the phone shows by itself, such as its payment
// sheet, lies above the scene.
std::vector<const Node*> layers() {
    const SceneBase* const scene = sceneManager().getCurrentScene();
    std::vector<const Node*> found;
    for (const NodePtr& layer : engine().stage.running()->children() | std::views::reverse)
        if (!scene || layer != scene->rootView)
            found.push_back(layer.get());
        else
            for (const NodePtr& child : layer->children() | std::views::reverse)
                found.push_back(child.get());
    return found;
}

// What leads out of a layer, from the best way to the worst.
std::vector<const Node*> waysIn(const Node& layer) {
    std::vector<std::pair<size_t, const Node*>> found;
    visitShown(layer, [&](const Node& node) {
        const auto* const control = dynamic_cast<const Control*>(&node);
        const auto* const way =
            std::ranges::find_if(WAYS, [&](std::string_view name) { return node.name.starts_with(name); });
        if (way != std::end(WAYS) && control && control->isTouchEnabled() && control->isEnabled())
            found.emplace_back(way - std::begin(WAYS), control);
    });
    std::ranges::stable_sort(found, {}, &std::pair<size_t, const Node*>::first);
    std::vector<const Node*> ways;
    std::ranges::copy(found | std::views::values, std::back_inserter(ways));
    return ways;
}

std::vector<const Node*> waysOut() {
    const UiBase* const window = uiManager().getTopUI().ui;
    for (const Node* const layer : layers())
        if (auto ways = waysIn(*layer); !ways.empty() || (window && layer == &window->view()))
            return ways;
    return {};
}

// Whether a dialogue is on the screen, and no window above it.
bool isTalking() {
    const UiBase* const window = uiManager().getTopUI().ui;
    const std::vector<const Node*> all = layers();
    const auto highest = std::ranges::find_if(all, [&](const Node* layer) {
        return layer->name == "plot" || (window && layer == &window->view());
    });
    return highest != all.end() && (*highest)->name == "plot";
}

bool isBelowSheet() {
    const SceneBase* const scene = sceneManager().getCurrentScene();
    const NodePtr& highest = engine().stage.running()->children().back();
    return highest != scene->rootView && highest != scene->touchLayer;
}

bool isAtHome() {
    const SceneBase* const scene = sceneManager().getCurrentScene();
    return sceneManager().currentModulePath() == MainScene::modulePath && !isVisiting() && !isBelowSheet() &&
           !uiManager().hasUIShow() && !uiManager().isClosing() && !GuideLayer::playing() &&
           !plotsUI::isShowing() && !scene->isTouchDisabled() && !engine().touches.isBlocked();
}

// The level button in front that can be played.
const Node* findLevel() {
    const Node* nearest = nullptr;
    const auto distance = [](const Node& button) { return std::abs(button.worldMiddle().x - MIDDLE.x); };
    visitShown(*engine().stage.running(), [&](const Node& node) {
        if (dynamic_cast<const LevelButton*>(&node) && node.tag > 0 &&
            node.tag <= levelInfo().getMaxPlayableLevelId() &&
            (!nearest || distance(node) < distance(*nearest)))
            nearest = &node;
    });
    return nearest && distance(*nearest) < MIDDLE.x ? nearest : nullptr;
}

} // namespace

std::string CalmPlayer::goHome() {
    windows.clear();
    trouble.clear();
    now = lastWindow = 0;
    engine().touches.cancelAll();
    foundOpen.clear();
    for (const Node* const layer : layers())
        foundOpen.push_back(layer->weak_from_this());
    wait(REST);
    while (trouble.empty() && !isAtHome()) {
        leave();
        wait(REST);
        if (now > LONGEST_WAY)
            trouble = "goes in circles";
    }
    if (trouble.empty())
        openLevel();
    if (trouble.empty())
        return {};
    return fmt::format("{} is stuck: {}, in {} {}", NAME, trouble, sceneManager().currentModulePath(),
                       uiManager().getTopUI().moduleName);
}

void CalmPlayer::wait(double seconds) {
    for (const double end = now + seconds; now < end; now += 1.0 / 60) {
        runFrame(frame);
        look();
    }
}

CalmPlayer::Window* CalmPlayer::findTop() {
    const UiManager::TopUi open = uiManager().getTopUI();
    if (!open.ui || isVisiting())
        return nullptr;
    const Node* const view = &open.ui->view();
    const auto known =
        std::ranges::find(windows, view, [](const Window& window) { return window.view.lock().get(); });
    if (known != windows.end())
        return &*known;
    // In his first moments, windows may still open and close for which others have tapped.
    const bool isOld = now < REST || std::ranges::any_of(foundOpen, [view](const auto& old) {
                           return old.lock().get() == view;
                       });
    return &windows.emplace_back(
        Window{.name = std::string(open.moduleName), .view = view->weak_from_this(), .isAnswered = isOld});
}

void CalmPlayer::look() {
    for (const Window& window : windows) {
        const auto view = window.view.lock();
        if (!window.isAnswered && !(view && view->isShown()) && !isVisiting())
            trouble = window.name + " has closed before he answered it";
    }
    if (findTop())
        lastWindow = now;
}

void CalmPlayer::leave() {
    if (const Window* const window = findTop(); window && !window->isAnswered)
        wait(READING);
    Window* const window = findTop();
    for (Window& known : windows) // those below may end with the one on top
        known.isAnswered = true;
    if (GuideLayer::playing()) {
        if (const auto place = GuidePlayer::placeToTap())
            tap("what the guide shows", *place);
        return;
    }
    if (isTalking())
        return tap("the dialogue", MIDDLE);
    // There may be one for each tap of the restless hand. None of them counts as a try to leave the window
    // below.
    if (const auto ways = isBelowSheet() ? waysIn(*layers().front()) : std::vector<const Node*>();
        !ways.empty())
        return tap(*ways.front());
    int& deeds = window ? window->deeds : deedsInScene;
    if (window && deeds == 0)
        window->since = now;
    // That question needs the servers, which may fail several times in a row.
    if (window && now - window->since > (window->name == RestoreUI::modulePath ? LONGEST_WAY : LONGEST_IN))
        trouble = "he can't leave the window";
    if (now - lastWindow > LONGEST_WITHOUT)
        trouble = "nothing leads home";
    const bool isHome = sceneManager().currentModulePath() == MainScene::modulePath && !isVisiting();
    if (!window && isHome && !isBelowSheet())
        return; // something is about to end
    const std::vector<const Node*> ways = waysOut();
    const size_t way = static_cast<size_t>(deeds++) % (ways.size() + 1);
    way < ways.size() ? tap(*ways[way]) : pressBack();
}

void CalmPlayer::openLevel() {
    // From the button's middle, over which the head of a friend at a level nearby may lie.
    constexpr Vec2 PLACES[] = {{0, 0}, {0, -30}, {-30, 0}, {30, 0}, {0, 0}};
    const SceneBase* const home = sceneManager().getCurrentScene();
    for (const Vec2 place : PLACES) {
        const Node* const level = findLevel();
        if (!level)
            return;
        const Size size = level->size();
        tap("level " + std::to_string(level->tag),
            level->pointToWorld(Vec2{size.width / 2, size.height / 2} + place));
        wait(REST);
        if (!isAtHome() || sceneManager().getCurrentScene() != home)
            return;
    }
    trouble = "the level buttons do nothing";
}
