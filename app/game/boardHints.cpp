/*
 * Draws help over the board and remembers what it started, so that it can be taken back. A request
 * for a clear hint withdraws the previous one, waits, then asks for element ids and sets their
 * views wobbling. Views are looked up by id at the moment of use, because a piece may have lost
 * its view since. Target marks are kept in the caller's group, so the same group must be passed to
 * switch them off.
 */
#include "app/game/boardHints.h"

#include "app/game/elementModels/baseElement.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/elementViews/wobble.h"
#include "app/game/levelView.h"
#include "app/game/model/levelModel.h"
#include "engine/graphics/sprite.h"

#include <utility>

namespace {

constexpr double HINT_DELAY = 4;
constexpr double HINT_REST = 2;
constexpr Color GREY{127, 127, 127};

} // namespace

void BoardHints::updateClearHint(std::function<std::vector<int>()> findHintElementIds) {
    disableClearHint();
    hintTimer = levelView.after(HINT_DELAY, [this, find = std::move(findHintElementIds)] {
        // On a stopped board the hint is dropped, not put off; the next one needs a new
        // updateClearHint.
        if (levelView.isStop())
            return;
        hintedIds = find();
        for (const int id : hintedIds)
            if (EntityView* view = levelView.getEntityViewById(id))
                wobbles.push_back(view->run(repeatForever(wobble(HINT_REST))));
    });
}

void BoardHints::disableClearHint() {
    hintTimer.stop();
    for (RunningAction& wobble : std::exchange(wobbles, {}))
        wobble.stop();
    // A stopped wobble can leave a piece tilted, so its view is looked up again and set upright.
    for (const int id : std::exchange(hintedIds, {}))
        if (EntityView* view = levelView.getEntityViewById(id))
            view->setRotation(0);
}

void BoardHints::enableSelectedEffect(const PressedGroup& group, bool dark) {
    for (const GridPos grid : group.darkElements) {
        const ElementPtr element = group.levelModel->getTopElement(grid);
        EntityView* view = element ? levelView.getEntityViewById(element->getId()) : nullptr;
        if (view) {
            view->colorReachesChildren = true;
            view->setColor(dark ? GREY : WHITE);
        }
    }
}

void BoardHints::enableTargetEffect(PressedGroup& group, bool on) {
    // Old marks go even when switching on, so a second call doesn't stack them.
    for (const NodePtr& effect : std::exchange(group.targetEffects, {}))
        effect->removeFromParent();
    if (!on)
        return;
    // One blink takes 0.45 seconds. Run twice, it ends after 0.9 seconds with the mark visible,
    // which then stays until it is switched off.
    const Action blink = sequence(fadeOut(0.15), delay(0.15), fadeIn(0.15));
    for (const GridPos grid : group.levelTwoElements) {
        Sprite* mark = levelView.add(std::make_shared<Sprite>("ui/test/target.png"), BoardOrder::NORMAL_UI);
        mark->setPosition(levelView.getGridCenter(grid));
        mark->run(repeat(2, blink));
        group.targetEffects.push_back(mark->shared_from_this());
    }
}

void BoardHints::showGoalElements(const ElementList& elements) {
    for (const ElementPtr& element : elements)
        if (EntityView* view = levelView.getEntityViewById(element->getId()))
            view->run(repeat(2, sequence(scaleTo(0.1, 1.1), scaleTo(0.1, 1))));
}

Node& BoardHints::getBlendableEffectContainer() {
    // Made at first use, also by hiding, so effects added later to a hidden container stay hidden.
    if (!blendableEffectContainer)
        blendableEffectContainer = levelView.add(std::make_shared<Node>(), BoardOrder::BLENDABLE_BOMB_EFFECT);
    return *blendableEffectContainer;
}

void BoardHints::hideBlendableEffect() {
    getBlendableEffectContainer().setVisible(false);
}

void BoardHints::showBlendableEffect() {
    getBlendableEffectContainer().setVisible(true);
}
