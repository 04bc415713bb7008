// The effects of items once they are aimed. Using an item counts neither as a step nor as a round.
#include "app/scenes/game/states/gameStates.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/game/play/ui.h"
#include "app/sound/sound.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"

namespace {

constexpr Vec2 MIDDLE{Scene::SIZE.width / 2, Scene::SIZE.height / 2};
constexpr int MORE_STEPS = 5;

} // namespace

ItemCallback ItemState::finished() {
    return whileHere([this] {
        Attempt& current = attempt(); // this state ends in the next line
        complete();
        // The callback is taken out before it is called, so it runs once and may itself store a
        // new one. It is reached through the local reference, because `this` may be gone by now.
        if (const auto callback = std::exchange(current.restoreCallback, {}))
            callback();
    });
}

// ---- useHammer ----

void UseHammer::enter(const std::any& target) {
    GameScene& level = scene();
    // The event must carry exactly this type; with another one, or with nothing, any_cast throws
    // std::bad_any_cast. That happens before the use is counted.
    const GridPos grid = std::any_cast<GridPos>(target);
    attempt().countUse(&PropUseNum::hammer);
    LevelView& view = attempt().level().getView();
    animationUtils().playAnimation(animationConfig().get("hammer"),
                                   {.parent = &view,
                                    .position = view.getGridCenter(grid) + Vec2{0, 10},
                                    .localZOrder = BoardOrder::HIGH_EFFECT});
    // The cell is hit 0.3 seconds into the animation, and the state stays until the controler
    // calls back.
    level.display->flights().later(
        0.3, whileHere([this, grid] { attempt().level().controler->useHammerProp(grid, finished()); }));
}

// ---- useColumnClear ----

void UseColumnClear::enter(const std::any& target) {
    constexpr auto ROCKET = "gameEffect/item/rock.csb";
    GameScene& level = scene();
    const int column = std::any_cast<int>(target);
    attempt().countUse(&PropUseNum::huoJian);
    LevelView& view = attempt().level().getView();
    const int rows = view.getMaxRow();
    const NodePtr rocket = engine().layouts.make(ROCKET);
    rocket->setPosition(view.getGridCenter({rows + 1, column}));
    view.add(rocket, BoardOrder::HIGH_EFFECT);
    ClipPlayer(*rocket, ROCKET).loop("fly");
    // The rocket rises from below the board to the row above it. If `rows` is 9, it flies from row
    // 10 to row -1 in 0.06 * 12 = 0.72 seconds. The clear starts after 0.08 seconds, while the
    // rocket is still on its way.
    rocket->run(sequence(moveTo(0.06 * (rows + 3), view.getGridCenter({-1, column})), removeSelf()));
    level.display->flights().later(0.08, whileHere([this, column] {
                                       attempt().level().controler->useColumnClearProp(column, finished());
                                   }));
}

// ---- useSwitch ----

void UseSwitch::enter(const std::any& switchedGrids) {
    const auto [first, second] = std::any_cast<SwitchedGrids>(switchedGrids);
    attempt().countUse(&PropUseNum::switchPos);
    // This starts inside enter(). Should the callback come at once, the machine holds the event
    // back until enter() has returned.
    attempt().level().controler->useSwitchProp(first, second, finished());
}

// ---- useRearrange ----

void UseRearrange::enter(const std::any& fixedExchanges) {
    GameScene& level = scene();
    attempt().countUse(&PropUseNum::rearrange);
    std::vector<FixedExchange> exchanges;
    // This form of any_cast gives null instead of throwing, so an empty argument simply leaves
    // `exchanges` empty.
    if (const auto* fixed = std::any_cast<std::vector<FixedExchange>>(&fixedExchanges))
        exchanges = *fixed;
    const auto icon = std::make_shared<Sprite>("icon/item/chongpai.png");
    icon->setPosition(MIDDLE + Vec2{0, 50});
    icon->setScale(0.1);
    level.display->flights().add(icon);
    // The icon grows and turns for 0.3 + 0.1 + 0.5 + 0.2 = 1.1 seconds before the board is
    // rearranged.
    icon->run(sequence(scaleTo(0.3, 2), scaleTo(0.1, 1.5), rotateTo(0.5, -180), delay(0.2),
                       call(whileHere([this, exchanges] {
                           sound().playUseItemEffect(2);
                           attempt().level().controler->useRearrangeProp(exchanges, finished());
                       })),
                       removeSelf()));
}

// ---- useMoreSteps ----

void UseMoreSteps::enter(const std::any& itemId) {
    GameScene& level = scene();
    attempt().countUse(&PropUseNum::addStep);
    // The item leaves the stock at once, while the steps follow from a timer after enter() is
    // done.
    consumeStockItem(level, std::any_cast<int>(itemId));
    level.display->flights().later(0, whileHere([this] {
                                       attempt().keepSteps(MORE_STEPS);
                                       scene().addStep(MORE_STEPS, whileHere([this] { complete(); }));
                                   }));
}

// ---- useBackStep ----

void UseBackStep::enter(const std::any& itemId) {
    GameScene& level = scene();
    // When there is nothing to go back to, the level is lost, and the item is neither taken from
    // the stock nor counted.
    if (!attempt().canStepBack()) {
        showTip(languageConfig().getString("back_step_tips"));
        fsm().dispatch("event_lose", {});
        // Needed because dispatch() only stores the event while the state is being entered;
        // without it the code below would still run.
        return;
    }
    attempt().stepBack();
    consumeStockItem(level, std::any_cast<int>(itemId));
    // Counted after stepBack(), so the use is added to the attempt as it stands after going back.
    attempt().countUse(&PropUseNum::backstep);
    animationUtils().playAnimation(animationConfig().get("rearrange"),
                                   {.parent = &level.display->flights(), .position = MIDDLE - Vec2{0, 50}}, 1,
                                   whileHere([this] {
                                       attempt().level().controler->useBackStepProp(whileHere([this] {
                                           LevelDisplay& display = *scene().display;
                                           // stepBack() has already changed the attempt, but the
                                           // labels are brought up to date only now, together with
                                           // the board. The goals are matched first, because the
                                           // next line shows them.
                                           attempt().matchGoals();
                                           display.updateTargetInfo(attempt().stats().goals);
                                           display.updateLimitStep(attempt().remainRound());
                                           display.updateScore(attempt().stats().totalScore);
                                           sound().playUseItemEffect(2);
                                           complete();
                                       }));
                                   }));
}
