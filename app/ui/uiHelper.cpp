/*
 * Decides whether a player can start a level, takes the price and launches it. A start first
 * checks for energy or bottles and otherwise opens the energy window, which receives the same
 * continuation. The continuation may offer a prop before it runs the enter command. The payment is
 * made in `startLevel`, which looks for the bottles again, because the earlier check spends
 * nothing.
 */
#include "app/ui/uiHelper.h"

#include "app/event/eventBus.h"
#include "app/gameMode.h"
#include "app/models/itemConfig.h"
#include "app/models/itemModelHelper.h"
#include "app/models/levelInfo.h"
#include "app/models/playerInfo.h"
#include "app/models/strengthHelper.h"
#include "app/models/taskInfoStatistics.h"
#include "app/scenes/game/levelEntrance.h"
#include "app/stat/newPlayerLogger.h"
#include "app/stat/statService.h"
#include "app/ui/game/enterLevelCommand.h"
#include "app/ui/game/recommendPropUI.h"
#include "app/ui/strength/buyStrengthUI.h"
#include "app/ui/uiManager.h"
#include "base/log.h"

namespace {

constexpr int PRICE = StrengthHelper::CONSUME_STENGTH_FOR_LEVEL;
constexpr int LAST_NOTED_LEVEL = 4; // of a new player's first starts

// Bottles are drunk before the price is taken, so that the energy is there. Unlimited energy skips
// both, but silver is charged all the same. Saving comes last and covers both payments.
void pay(int silver) {
    if (!strengthHelper().isUnlimitStrength()) {
        if (const auto bottles = bottlesForLevel(); bottles && bottles->count > 0)
            drink(*bottles);
        strengthHelper().consumeStrengthForLevel();
        eventBus().dispatch(eventType::update_strength_value, strengthHelper().getStrength());
    }
    if (silver > 0) {
        minusSilver(silver);
        eventBus().dispatch(eventType::update_silver_value, getSilver());
    }
    playerInfo().saveToFile();
}

void countForTasks(const SelectedProp& prop) {
    if (prop.itemId == itemConfig().idEnum("jia3Bu"))
        taskInfoStatistics().setJia3buStatistics();
    else if (prop.itemId == itemConfig().idEnum("chongPai"))
        taskInfoStatistics().setFreshPropStatistics();
    else if (prop.itemId == itemConfig().idEnum("shengChengZhaDan"))
        taskInfoStatistics().setCreateBombStatistics();
    else
        logLine("enterIntoLevel itemId = " + std::to_string(prop.itemId));
}

// A player who keeps failing, and can pay for it, is offered the maker of bombs before anything else.
bool isOfferDue(int levelId) {
    const ItemLock& bombMaker = itemConfig().getItemLockConfig()[BOMB_PROP];
    return playerInfo().isRecommendProp(levelId) && getSilver() >= bombMaker.silver &&
           levelInfo().getMaxPassedLevelId() >= bombMaker.unlockLevelId;
}

void enterLevel(const GameArgsPtr& args) {
    const int levelId = args->enterArgs.levelId;
    if (!isOfferDue(levelId))
        return enterLevelCommand::exec(args);
    // The count is reset before the offer is shown, so that the offer has to be earned again.
    // `startLevel` raises it on replays.
    playerInfo().resetRecommendPropCount(levelId);
    uiManager().pushUi<RecommendPropUI>({args});
}

} // namespace

void checkEnterLevel(int levelId, const GameArgsPtr& oldArgs) {
    if (!hasDesign(levelId))
        return;
    // Captures by value, since the energy window may call it long after this function has
    // returned. A running level's record is reused, and a new one is made only when there is none.
    const auto goOn = [=] { enterLevel(oldArgs ? oldArgs : makeLevelArgs(levelId)); };
    if (bottlesForLevel())
        return goOn();
    uiManager().pushUi<BuyStrengthUI>({.fromEnterLevel = true, .enterLevel = goOn, .oldArgs = oldArgs});
}

// Three results are possible: an empty value if no bottle is needed, the bottles to drink, or
// nothing if the player can't pay. If the price were 5 and the player had 3, 2 would be missing:
// two small bottles cover that, and with just one small bottle a medium one is taken.
std::optional<StrengthBottles> bottlesForLevel() {
    const int missing = PRICE - strengthHelper().getStrength();
    if (missing <= 0 || gameMode().unlimitedStrength || strengthHelper().isUnlimitStrength())
        return StrengthBottles();
    const int small = itemConfig().idEnum("xiaoTi"), medium = itemConfig().idEnum("zhongTi");
    if (getItemCount(small) >= missing)
        return StrengthBottles{small, missing};
    if (getItemCount(medium) > 0)
        return StrengthBottles{medium, 1};
    return std::nullopt;
}

int drink(const StrengthBottles& bottles) {
    constexpr int MEDIUM = 5, LARGE = 30;
    const std::vector<ItemRecord> used = useItem(bottles.itemId, bottles.count);
    for (const ItemRecord& bottle : used)
        statService().log(LogItem{.itemId = bottle.itemId,
                                  .itemObjectId = bottle.objectId,
                                  .life = ItemLife::USE,
                                  .reason = ItemEvent::USE_ITEM_OUT_GAME});
    // Counts the bottles that were really used, not those asked for. Two medium ones give 2 * 5 =
    // 10, one large gives 30, and another kind gives 1 each. If none was used, nothing is
    // received.
    const int energy =
        static_cast<int>(used.size()) * (bottles.itemId == itemConfig().idEnum("zhongTi") ? MEDIUM
                                         : bottles.itemId == itemConfig().idEnum("daTi")  ? LARGE
                                                                                          : 1);
    if (energy > 0)
        receiveItems(
            {ItemRecord{.itemId = itemConfig().idEnum("tiLi"), .count = energy, .isUnlimited = true}});
    return energy;
}

void startLevel(GameArgsPtr args, int silver) {
    const int levelId = args->enterArgs.levelId;
    // Reads the mark and clears it in one step, since the record is shared and may serve for a
    // later replay. Both checks below need the old value.
    const bool isRecommended = std::exchange(args->isSelectRecommendProp, false);
    if (!isRecommended && levelId <= LAST_NOTED_LEVEL)
        newPlayerLogger().logByName("click_enter_level_button_" + std::to_string(levelId));
    pay(silver);
    launchGame(args);
    // A task that this completes is announced in the level.
    for (const SelectedProp& prop : args->enterArgs.selectedProps)
        if (prop.isSelected)
            countForTasks(prop);
    statService().log(LogEnterLevel{.levelId = levelId});
    if (args->isReplay && !isRecommended)
        playerInfo().increaseRecommendPropCount(levelId);
}

Action createNormalButtonAction() {
    constexpr double FRAME = 1.0 / 30;
    // The moves add up to 6 - 7.5 + 1.5 = 0 and the last scale is 1, so the button doesn't drift
    // over the rounds. A round takes 24 frames, or 0.8 seconds, and then rests for 2.
    return repeatForever(sequence(
        scaleTo(3 * FRAME, 0.84, 1.14), together(scaleTo(4 * FRAME, 0.83, 1.23), moveBy(4 * FRAME, {0, 6})),
        together(scaleTo(3 * FRAME, 1), moveBy(3 * FRAME, {0, -7.5})),
        together(scaleTo(3 * FRAME, 1.03, 0.95), moveBy(3 * FRAME, {0, 1.5})), scaleTo(3 * FRAME, 0.97, 1.03),
        scaleTo(3 * FRAME, 0.96, 1.04), scaleTo(5 * FRAME, 1), delay(2)));
}
