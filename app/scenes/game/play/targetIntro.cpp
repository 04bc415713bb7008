/*
 * Plays the panel with the goals, sends each goal to its place in the display, and then applies
 * the items chosen before the level. The constructor starts it all, and the rest runs in
 * callbacks: the clip "in", a stay that a tap can cut short, flyGoals(), and useProps() when the
 * last goal lands. Those callbacks hold `this`, so the object has to live until they are done.
 * onFinished comes last, after the effects of a bomb maker and of added steps.
 */
#include "app/scenes/game/play/targetIntro.h"

#include "app/config/hiddenLevels.h"
#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/game/goalRow.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/scenes/game/chickenView.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/game/play/gameItem.h"
#include "app/scenes/game/play/ui.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/panel.h"
#include "engine/controls/stack.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

#include <algorithm>
#include <array>

namespace {

constexpr auto LAYOUT = "ui/targetIn/targetIn.csb";
constexpr double FLIGHT = 0.6;
constexpr double EARLY = 0.05; // the goals leave just before the panel does
constexpr int MORE_STEPS = 3;
constexpr double STEPS_SHOWN = 1.2; // seconds until the added steps have left the board
constexpr std::array GOAL_SCALES = {1.65, 1.65, 1.45, 1.2}; // scales for one to four goals

} // namespace

// `view` is only a plain pointer, because the flights layer owns the node. It must be set before
// `clips`, which is built from it.
TargetIntro::TargetIntro(GameScene& gameScene, std::function<void()> finished)
    : scene(gameScene),
      props(gameScene.args->enterArgs.selectedProps),
      onFinished(std::move(finished)),
      view(gameScene.display->flights().add(engine().layouts.make(LAYOUT))),
      clips(*view, LAYOUT) {
    view->setPosition({Scene::SIZE.width / 2, Scene::SIZE.height / 2});
    build();
    clips.play("in", [this] {
        // A tap during the clip "in" is only remembered in `stays`, and takes effect here once the
        // clip has ended.
        if (!stays)
            return leave("out");
        // Without a tap, two things run side by side: the clip that ends by removing the panel,
        // and a timer that frees the goals 0.05 seconds before the "delay" part is over.
        staying = view->after(clips.seconds("delay") - EARLY, [this] { flyGoals(); });
        clips.play("delayOut", [this] { view->removeFromParent(); });
    });
}

void TargetIntro::leave(std::string_view clip) {
    flyGoals();
    clips.play(clip, [this] { view->removeFromParent(); });
}

void TargetIntro::build() {
    auto& goals = part<Stack>(*view, "panel/targets");
    showOpenGoals(goals, scene.attempt->stats().goals);
    // Three goals use the third scale, 1.45. The clamp keeps the index in range: no goals count as
    // one, and five or more as four.
    goals.setScale(GOAL_SCALES[std::clamp<size_t>(goals.children().size(), 1, GOAL_SCALES.size()) - 1]);
    Node& display = scene.display->node();
    part<Label>(*view, "panel/level").setText(part<Label>(display, "levelInfo/level").text());
    const bool isHidden = scene.levelId >= HIDE_LEVEL_ID_START;
    part<Label>(*view, "panel/levelName")
        .setText(isHidden ? "" : part<Label>(display, "levelInfo/levelName").text());
    if (isHidden)
        part<Sprite>(*view, "panel/hiddenName").setPicture(hiddenLevelName(scene.levelId));
    part(*view, "xiaoji").setVisible(!scene.chicken || scene.chicken->isDisappear());
    auto& background = part<Panel>(*view, "background");
    background.setTouchEnabled(true);
    background.setClickHandler([this] {
        stays = false;
        // The timer runs only between the clip "in" and the flight. Before that, the tap waits for
        // the clip to end.
        if (staying.isRunning())
            leave("out");
    });
}

void TargetIntro::flyGoals() {
    // After a tap the timer is still pending, and would otherwise send the goals off a second
    // time.
    staying.stop();
    part<Panel>(*view, "background").setTouchEnabled(false); // from now on, taps reach the board
    Node& flights = scene.display->flights();
    const Node& row = part(*view, "panel/targets");
    // A copy of the list, because changeParent() takes the goals out of the row while the loop
    // goes through them.
    const std::vector<NodePtr> targets = row.children();
    for (size_t i = 0; i < targets.size(); ++i) {
        const NodePtr& target = targets[i];
        const bool isLast = i + 1 == targets.size();
        target->changeParent(flights);
        target->setScale(row.scaleX()); // as large as it was in the row
        // The icon's place is given in world coordinates, but the goal now moves within the
        // flights layer.
        const Vec2 place = flights.pointFromWorld(scene.display->goalIconPlace(i));
        // Moving and shrinking both take 0.6 seconds, so the goal is replaced by the display's own
        // icon just as it arrives. The last goal also sets off the chosen items.
        target->run(together(moveTo(FLIGHT, place), sequence(scaleTo(FLIGHT, 0.8), call([this, isLast] {
                                                                 scene.display->updateTargetInfo(
                                                                     scene.attempt->stats().goals);
                                                                 if (isLast)
                                                                     useProps();
                                                             }),
                                                             removeSelf())));
        scene.display->landGoal(i, FLIGHT, [isLast] {
            if (isLast)
                eventBus().dispatch(eventType::show_level_target_ended);
        });
    }
}

void TargetIntro::useProps() {
    const SelectedProp &steps = props[MORE_STEPS_PROP], &rearrange = props[REARRANGE_PROP],
                       &bomb = props[BOMB_PROP];
    LevelControler& board = *scene.attempt->level().controler;
    // Decided once, before anything is paid for, so that a bomb maker is spent only if the board
    // can use it and is kept otherwise.
    const bool makesBomb = bomb.isSelected && isCanUseConvert(board.getModel());
    if (steps.isSelected) {
        spend(steps);
        taskInfoStatistics().setJia3buStatistics();
    }
    if (makesBomb) {
        spend(bomb);
        taskInfoStatistics().setCreateBombStatistics();
    } else if (bomb.isSelected) {
        keep(bomb);
    }
    // This item isn't used up here. It waits in the item bar until the player wants it.
    if (rearrange.isSelected) {
        if (!rearrange.isStocked) // an item from the bag is already in the item bar
            addTempItem(scene, itemConfig().idEnum("chongPai"));
        taskInfoStatistics().setFreshPropStatistics();
    }

    // The round waits until the board is free: a guide may point at the very piece that becomes a bomb.
    const auto finish = [this] {
        // The first round may be over by now, and then the goal elements are no longer pointed
        // out.
        onFinished();
        if (scene.attempt->stats().round == 1)
            scene.showGoalElements(true);
    };
    // Runs after this method has returned, so it takes copies of `finish` and of the flag instead
    // of references to locals.
    const auto addSteps = [this, finish, isSelected = steps.isSelected] {
        if (!isSelected)
            return finish();
        scene.addStep(MORE_STEPS);
        scene.display->flights().later(STEPS_SHOWN, finish);
    };
    // The effects come one after the other: the bomb first, then the steps, then 1.2 seconds for
    // these to leave the board, and then `finish`. Whatever wasn't chosen is skipped without a
    // wait.
    if (makesBomb)
        board.useConvert(addSteps);
    else
        addSteps();
}

void TargetIntro::spend(const SelectedProp& prop) {
    // An item that isn't stocked was never in the bag, so there is nothing to take out and only
    // its use is logged.
    if (prop.isStocked)
        consumeStockItem(scene, prop.itemId);
    else
        logItem(scene, prop.itemId, "", ItemLife::LOCAL_USE);
}

// For a bomb maker that finds no animal: what is in the bag stays there, and what was just bought goes there.
void TargetIntro::keep(const SelectedProp& prop) {
    if (!prop.isStocked)
        receiveItems(newBagItem({{prop.itemId, 1}}, ItemEvent::LEVEL_SUCCESS));
    showTip(getStr("bomb_maker_kept"));
}
