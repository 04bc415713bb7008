// A round: the player's turn, the clear, and the check of what comes next.
#include "app/scenes/game/states/gameStates.h"

#include "app/attempt/levelResult.h"
#include "app/attempt/rescue.h"
#include "app/event/eventBus.h"
#include "app/game/model/water.h"
#include "app/models/reports/newPlayerLogger.h"
#include "app/scenes/game/gameEvents.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/game/voyage.h"
#include "app/screens/uiManager.h"
#include "app/ui/game/loseUI.h"
#include "engine/engine.h"

namespace {

constexpr double BACKUP_AFTER = 0.2;
constexpr int HINT_AFTER_CLEARS = 3; // a hint appears after so many clears in a row that didn't help any goal
// Seconds before the end of a clear from which a tap counts for the next round.
constexpr double EARLY_TAP = 0.1;

} // namespace

// ---- waitInputAtBeginGround ----

void WaitInputAtBeginGround::enter(const std::any&) {
    GameScene& level = scene();
    dispatch(level.gameInputFsm, "event_enable");
    backingUp = level.display->flights().after(BACKUP_AFTER, [this] { backup(); });
    if (getFromStateName() == "useBackStep")
        attempt().dropBackups();
    level.comboCounter->reset();
    hintAtGoals();
    warnOfLastSteps();
    const GuideCondition condition = level.guideCondition(attempt().stats().round);
    if (hasGuideInGame(condition))
        checkGuide(GuideTimePoint::GAME_BEGIN_ROUND, condition);
    newPlayerLogger().logByName("level_" + std::to_string(level.levelId) + "_round_" +
                                std::to_string(attempt().stats().round));
}

void WaitInputAtBeginGround::leave() {
    backup();
    // A step back leaves no older board. If the move that now begins loses the level, it alone is taken back.
    if (getFromStateName() == "useBackStep")
        attempt().repeatBackup();
}

// Must be called before anything changes the board.
void WaitInputAtBeginGround::backup() {
    backingUp.stop();
    if (!std::exchange(isBackedUp, true))
        scene().backupGameData();
}

void WaitInputAtBeginGround::hintAtGoals() {
    GameScene& level = scene();
    LevelModel& model = attempt().level().getModel();
    if (model.getNumNotClearGoals() < HINT_AFTER_CLEARS)
        return;
    const std::vector<Goal>& goals = model.stats.goals; // the display's may still be behind
    for (size_t i = 0; i < goals.size(); ++i)
        if (goals[i].remainNum() > 0)
            level.display->pulseGoalIcon(i);
    level.showGoalElements(false);
    model.resetNumNotClearGoals();
}

void WaitInputAtBeginGround::warnOfLastSteps() {
    GameScene& level = scene();
    const int steps = attempt().remainRound();
    const bool isBeforeFirstMove = attempt().stats().round == 1; // the goals are still being shown
    if ((steps != 10 && steps != 5) || isBeforeFirstMove || attempt().level().controler->isRewardLevel())
        return;
    level.display->playOnce(
        steps == 10 ? "gameEffect/xinshou/tuzishibu.csb" : "gameEffect/xinshou/tuziwubu.csb", 0);
    eventBus().dispatch(eventType::remain_step_warning, RemainStepWarning{steps});
    level.display->playRemainStepWarningAnimation();
}

// ---- clearElement ----

void ClearElement::enter(const std::any& tapped) {
    GameScene& level = scene();
    LevelBoard& board = attempt().level();
    const GridPos grid = std::any_cast<GridPos>(tapped);
    board.getView().setFinishClearListener(whileHere([this](int) {
        const auto tap = std::exchange(lastTouchRecord, std::nullopt);
        const bool counts = tap && engine().clock->steady() - tap->time <= EARLY_TAP;
        complete(counts ? std::any(tap->grid) : std::any());
    }));
    const size_t boxes = board.getModel().reward.colletedBoxes.size(); // without those that open now
    hasBegun = board.controler->clear(grid);
    if (!hasBegun) {
        level.display->flights().later(0, whileHere([this] { complete(); }));
        return;
    }
    if (board.controler->isRewardLevel()) {
        ++board.rewardRound;
        board.controler->setRemainRound(board.remainRewardRounds());
        level.voyage->beginRewardRound(board.remainRewardRounds(), boxes);
    } else if (attempt().takeStep()) {
        level.display->updateLimitStep(attempt().remainRound());
    }
    eventBus().dispatch(eventType::start_clear_element, ClickedCell{grid.row, grid.column});
}

void ClearElement::leave() {
    if (hasBegun)
        attempt().endRound();
}

void ClearElement::tryNextClear(GridPos grid) {
    lastTouchRecord = {grid, engine().clock->steady()};
}

// ---- checkEndRound ----

void CheckEndRound::enter(const std::any& chainedTap) {
    GameScene& level = scene();
    const auto [over, won] = level.isGameOver();
    if (over)
        level.display->stopRemainStepWarningAnimation();
    if (won)
        fsm().dispatch("event_win_normal", {});
    else if (isMapDone())
        fsm().dispatch(attempt().level().controler->isRewardLevel() ? "event_win_infinite_reward"
                                                                    : "event_win_infinite_normal",
                       {});
    else if (over)
        lose();
    else if (chainedTap.has_value())
        fsm().dispatch("event_clear_element", chainedTap);
    else
        fsm().dispatch("event_next_round", {});
}

bool CheckEndRound::isMapDone() {
    LevelBoard& map = attempt().level();
    if (!scene().isInfiniteMode)
        return false;
    const RewardRecord& reward = map.getModel().reward;
    return map.controler->isRewardLevel()
               ? map.remainRewardRounds() <= 0 ||
                     static_cast<int>(reward.colletedBoxes.size()) >= reward.totalBoxes
               : isFindWaterExit(map.getModel());
}

void CheckEndRound::lose() {
    GameScene& level = scene();
    if (!level.isInfiniteMode)
        return offerRescue();
    reportFinishedMaps(attempt().stats().levelNo - 1, attempt().stats().totalScore);
    // The player may first see an offer from the shop. When that closes without a purchase, this event comes.
    events.bind(eventType::game_lose_handle, [this] { offerRescue(); });
    level.display->flights().later(1, whileHere([this] { offerRescue(); }));
}

void CheckEndRound::offerRescue() {
    GameScene& level = scene();
    const LevelModel& model = attempt().level().getModel();
    GameArgs& args = *level.args;
    args.exitArgs = level.makeExitArgs(ExitStatus::LOSE);
    args.isPoison = model.isPoisonGoalFail();
    args.isVinesGrowTop = model.isVinesGrowTop();
    args.isLevelDead = model.isLevelDead();
    // The rules' goals, since the display's are behind while the last move plays.
    args.goals = model.stats.goals;
    const Rescue rescue = findRescue({.isPoison = args.isPoison,
                                      .isVinesGrowTop = args.isVinesGrowTop,
                                      .isLevelDead = args.isLevelDead,
                                      .steps = attempt().remainRound(),
                                      .used = attempt().propUseNum(),
                                      .canStepBack = attempt().canStepBack()});
    if (rescue != Rescue::NONE)
        uiManager().pushUi<LoseUI>();
    fsm().dispatch(rescue != Rescue::NONE ? "event_wait_input" : "event_lose", {});
}
