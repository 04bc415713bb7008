#include "tools/restlessHand/restlessHand.h"

#include "app/game/levelView.h"
#include "app/scenes/game/gameScene.h"
#include "app/screens/uiManager.h"
#include "app/ui/guide/guideLayer.h"
#include "engine/controls/control.h"
#include "engine/engine.h"

#include <algorithm>
#include <chrono>
#include <thread>
#include <vector>

namespace {

constexpr double TOUCHES = 8; // how many begin in a second

void collect(const Node& node, std::vector<const Control*>& found) {
    if (!node.isVisible())
        return;
    if (const auto* const control = dynamic_cast<const Control*>(&node);
        control && control->isTouchEnabled() && control->isEnabled())
        found.push_back(control);
    for (const NodePtr& child : node.children())
        collect(*child, found);
}

} // namespace

void runFrame(const std::function<void(double)>& frame) {
    frame(1.0 / 60);
    while (GameScene::running() && !GameScene::running()->display) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1)); // other threads are loading
        frame(0);
    }
}

void RestlessHand::play(double seconds) {
    for (int i = 0; i < seconds * 60; ++i) {
        for (size_t finger = 0; finger < fingers.size(); ++finger)
            moveFinger(finger);
        if (isLikely(0.05))
            engine().notices.backKey();
        runFrame(frame);
    }
}

void RestlessHand::moveFinger(size_t number) {
    Finger& finger = fingers[number];
    const int id = static_cast<int>(number) + 1;
    if (finger.lifting > 0) {
        if (finger.pace != Vec2())
            engine().touches.move(id, finger.place = finger.place + finger.pace);
        if (--finger.lifting == 0)
            engine().touches.end(id, finger.place);
    } else if (finger.tappingAgain > 0) {
        if (--finger.tappingAgain == 0)
            putDown(number, finger.place);
    } else if (isLikely(100 * TOUCHES / 60 / static_cast<double>(fingers.size()))) {
        finger.tappingAgain = isLikely(25) ? chance.integer(2, 20) : 0;
        putDown(number, choosePlace());
    }
}

void RestlessHand::putDown(size_t number, Vec2 place) {
    Finger& finger = fingers[number];
    const bool rests = isLikely(5), drags = isLikely(15);
    finger.place = place;
    finger.lifting = rests ? chance.integer(30, 600) : chance.integer(1, 8);
    finger.pace = {};
    if (drags)
        finger.pace = {chance.real() * 40 - 20, chance.real() * 40 - 20};
    engine().touches.begin(*engine().stage.running(), static_cast<int>(number) + 1, place);
}

// Mostly something that answers, so that the hand gets around.
Vec2 RestlessHand::choosePlace() {
    if (isLikely(20))
        return {chance.real() * Scene::SIZE.width, chance.real() * Scene::SIZE.height};
    if (const GuideLayer* const guide = GuideLayer::playing())
        if (const auto place = guide->placeToTap())
            return *place;
    UiBase* const window = uiManager().getTopUI().ui;
    const GameScene* const level = GameScene::running();
    if (!window && level && level->attempt && isLikely(99)) {
        const LevelView& board = level->attempt->level().getView();
        return board.pointToWorld(board.getGridCenter(
            {chance.integer(1, board.getMaxRow()), chance.integer(1, board.getMaxColumn())}));
    }
    std::vector<const Control*> controls;
    collect(window && isLikely(80) ? window->view() : *engine().stage.running(), controls);
    if (controls.empty())
        return {};
    // Without a liking for this button, it would stay in the shop for hours.
    const auto close = std::ranges::find_if(
        controls, [](const Control* control) { return control->name.starts_with("close"); });
    const Control& control = close != controls.end() && isLikely(15) ? **close : chooseControl(controls);
    return control.pointToWorld(
        {chance.real() * control.size().width, chance.real() * control.size().height});
}

// Of a few controls, the one that it knows least. Otherwise it would hardly get behind the menu.
const Control& RestlessHand::chooseControl(const std::vector<const Control*>& controls) {
    constexpr int LOOKS = 8;
    const Control* newest = nullptr;
    int* tapsOnNewest = nullptr;
    for (int look = 0; look < LOOKS; ++look) {
        // What lies on top comes last, and is chosen more often.
        const double chosen = std::max(chance.real(), chance.real());
        const Control& control =
            *controls[static_cast<size_t>(chosen * static_cast<double>(controls.size()))];
        int& taps = known[control.parent()->name + "/" + control.name];
        if (!newest || taps < *tapsOnNewest) {
            newest = &control;
            tapsOnNewest = &taps;
        }
    }
    ++*tapsOnNewest;
    return *newest;
}
