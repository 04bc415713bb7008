/*
 * Leads the player into a level in two stages. First come the windows: checkEnterLevel tests the
 * level and the energy, and enterLevel then chooses between the offer of an item and the window
 * before the level. Later startLevel pays, and playLevel opens the level. One GameArgs record
 * travels through both stages. bottlesForLevel only plans which bottles are needed, and nothing
 * leaves the bag until pay() hands that plan to drink().
 */
#include "app/ui/levelEntrance.h"

#include "app/attempt/runningLevel.h"
#include "app/boot/gameMode.h"
#include "app/config/itemConfig.h"
#include "app/config/levelConfig.h"
#include "app/event/eventBus.h"
#include "app/game/readDesign.h"
#include "app/models/account/playerInfo.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/city/journey.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/reports/newPlayerLogger.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/stat/statService.h"
#include "app/ui/city/unlockCityTipsUI.h"
#include "app/ui/game/enterLevelUI.h"
#include "app/ui/game/recommendPropUI.h"
#include "app/ui/strength/buyStrengthUI.h"
#include "app/utils/commonUtil.h"
#include "base/log.h"

namespace {

constexpr int PRICE = StrengthHelper::CONSUME_STENGTH_FOR_LEVEL;
constexpr int LAST_NOTED_LEVEL = 4; // up to this level it is logged when new players start a level

// The bottles must be drunk before the energy is taken, as there may be too little until then. The
// plan is made anew here, so it fits the energy and the bag at the moment of paying. With
// unlimited energy only the silver is charged.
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

// When the level doesn't exist or its design is missing, the player is told so. Level 0 is asked for when all
// levels have been passed.
bool hasDesign(int levelId) {
    // The row comes first, since it names the file that holds the design.
    const LevelRow* const row = levelConfig().getRow(levelId);
    if (row && readDesign(row->fileId))
        return true;
    logLine("Level " + std::to_string(levelId) + " can't be played");
    if (levelId != 0)
        showTextTip(getStr("level_missing"));
    return false;
}

// Whether to offer the bomb maker first: to players who keep failing this level and can pay for it.
bool isOfferDue(int levelId) {
    const ItemLock& bombMaker = itemConfig().getItemLockConfig()[BOMB_PROP];
    // The unlock level is compared with the highest level passed, not with levelId. If the item
    // unlocks at 20 and the player has passed 30, it can be offered even when he repeats level 5.
    return playerInfo().isRecommendProp(levelId) && getSilver() >= bombMaker.silver &&
           levelInfo().getMaxPassedLevelId() >= bombMaker.unlockLevelId;
}

void enterLevel(const GameArgsPtr& args) {
    const int levelId = args->enterArgs.levelId;
    if (!isOfferDue(levelId))
        return openEnterLevel(args);
    // Counting starts afresh with the offer, whether he accepts it or not. startLevel adds to the
    // count again with later replays.
    playerInfo().resetRecommendPropCount(levelId);
    uiManager().pushUi<RecommendPropUI>({args});
}

} // namespace

void checkEnterLevel(int levelId, const GameArgsPtr& oldArgs) {
    if (!hasDesign(levelId))
        return;
    // Captures copies, because the energy window may call this long after checkEnterLevel has
    // returned. A new record is made only then, and only if there is no old one.
    const auto goOn = [=] { enterLevel(oldArgs ? oldArgs : makeLevelArgs(levelId)); };
    // This asks whether there is a plan at all, not whether bottles are needed: a plan with count
    // 0 means that the energy is enough.
    if (bottlesForLevel())
        return goOn();
    uiManager().pushUi<BuyStrengthUI>({.fromEnterLevel = true, .enterLevel = goOn, .oldArgs = oldArgs});
}

void openEnterLevel(const GameArgsPtr& args, bool hideOld) {
    // Checked here too, since this function can be called without going through checkEnterLevel.
    if (hasDesign(args->enterArgs.levelId))
        uiManager().pushUi<EnterLevelUI>({args}, {.hideOld = hideOld});
}

void goToPendingCity() {
    // The map before the pending city decides: if pendingCity() is 4, map 3 must be built enough.
    const int mapId = pendingCity() - 1;
    if (cityBuildInfoHelper().isBuiltEnough(mapId))
        sceneManager().ways.flyOn(mapId);
    else
        uiManager().pushUi<UnlockCityTipsUI>({mapId});
}

std::optional<StrengthBottles> bottlesForLevel() {
    const int missing = PRICE - strengthHelper().getStrength();
    if (missing <= 0 || gameMode().unlimitedStrength || strengthHelper().isUnlimitStrength())
        return StrengthBottles();
    const int small = itemConfig().idEnum("xiaoTi"), medium = itemConfig().idEnum("zhongTi");
    // If 2 energy are missing, two small bottles are planned, or else a single medium one; the
    // kinds are never mixed. The energy of the bottles isn't looked up, so this relies on a small
    // one giving at least 1 and a medium one at least PRICE.
    if (getItemCount(small) >= missing)
        return StrengthBottles{small, missing};
    if (getItemCount(medium) > 0)
        return StrengthBottles{medium, 1};
    return std::nullopt;
}

int drink(const StrengthBottles& bottles) {
    const std::vector<ItemRecord> used = useItem(bottles.itemId, bottles.count);
    for (const ItemRecord& bottle : used)
        statService().log(LogItem{.itemId = bottle.itemId,
                                  .itemObjectId = bottle.objectId,
                                  .life = ItemLife::USE,
                                  .reason = ItemEvent::USE_ITEM_OUT_GAME});
    const ItemRow* const row = itemConfig().getById(bottles.itemId);
    // Counts the records that useItem returned, not the number asked for: two records of a bottle
    // with energy 1 give 2. An item without a row gives nothing.
    const int energy = row ? static_cast<int>(used.size()) * row->energy : 0;
    if (energy > 0)
        receiveItems(
            {ItemRecord{.itemId = itemConfig().idEnum("tiLi"), .count = energy, .isUnlimited = true}});
    return energy;
}

// args is taken by value, so the record lives on even if the window that held it closes while the
// level opens.
void startLevel(GameArgsPtr args, int silver) {
    const int levelId = args->enterArgs.levelId;
    // Read and cleared in one step, because the same record may be used for another attempt, which
    // must not count as recommended again.
    const bool isRecommended = std::exchange(args->isSelectRecommendProp, false);
    if (!isRecommended && levelId <= LAST_NOTED_LEVEL)
        newPlayerLogger().logByName("click_enter_level_button_" + std::to_string(levelId));
    pay(silver);
    playLevel(args);
    // Counted after the level has opened, so that a completed task is announced there.
    for (const SelectedProp& prop : args->enterArgs.selectedProps)
        if (prop.isSelected)
            countForTasks(prop);
    // Only replays started without the offer count towards the next one.
    if (args->isReplay && !isRecommended)
        playerInfo().increaseRecommendPropCount(levelId);
}

void playLevel(const GameArgsPtr& args) {
    // Level id 0 starts without this log entry.
    if (const int levelId = args->enterArgs.levelId)
        statService().log(LogEnterLevel{.levelId = levelId});
    if (RunningLevel* const level = runningLevel())
        level->launchGame(args);
    else
        sceneManager().ways.openLevel(args);
}
