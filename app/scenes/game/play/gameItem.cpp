/*
 * Keeps the four item slots in step with what the player owns, and handles pressing and spending
 * them. updateItemCount() picks one source for each slot, stores it in scene.itemDatas and draws
 * it; pressing and spending later read that stored choice, so it must be refreshed whenever the
 * counts change. A press spends nothing: it only sends an input event, and the item is taken when
 * consumeSlotItem() is called.
 */
#include "app/scenes/game/play/gameItem.h"

#include "app/boot/gameMode.h"
#include "app/config/itemConfig.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/game/play/ui.h"
#include "app/ui/buy/buyItemInBulkUI.h"
#include "engine/controls/button.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

namespace {

ItemSlot findSource(const GameScene& scene, const ItemSlotRule& rule) {
    using enum ItemSlot::Status;
    // The sources are tried in the order in which they should be used up: items for this level,
    // then time-limited ones, then lasting ones. The counts aren't added together: with 1, 2 and 5
    // of them the slot shows 1, then 2, then 5.
    const int base = itemConfig().idEnum(rule.item), limited = itemConfig().idEnum(rule.timeLimitedItem);
    for (const int id : {limited, base})
        if (const int count = scene.attempt->countTempItem(id))
            return {id, count, TEMP};
    if (const int count = getItemCount(limited))
        return {limited, count, TIME_LIMITED};
    // This is also the answer when the player has none at all, so a count of 0 comes with the
    // status ALWAYS.
    return {base, getItemCount(base), ALWAYS};
}

void draw(Node& button, const ItemSlot& slot) {
    using enum ItemSlot::Status;
    const bool hasOne = slot.count > 0;
    part<Label>(button, "count").setText(std::to_string(slot.count));
    part(button, "count").setVisible(hasOne);
    part(button, "add").setVisible(!hasOne);
    auto& sign = part<Sprite>(button, "sign");
    // Lasting items carry no sign, and neither does an empty slot, which shows the "add" mark
    // instead of a number.
    sign.setVisible(hasOne && slot.status != ALWAYS);
    if (sign.isVisible())
        sign.setPicture(slot.status == TEMP ? "ui/game/signTemp.png" : "ui/game/signLimit.png");
}

} // namespace

const std::array<ItemSlotRule, NUM_ITEM_SLOTS>& itemSlotRules() {
    // The rows must stay in the order of ItemSlotIndex, because they are looked up by that index.
    // `uses` points to a member of PropUseNum, so one entry finds both the uses so far and the
    // limit.
    static constexpr std::array<ItemSlotRule, NUM_ITEM_SLOTS> RULES{{
        {"prop_1", "chongPai", "chongPaiXianShi", "chongPai3", &PropUseNum::rearrange,
         "event_click_rearrange", "beyond_rearrange_tips"},
        {"prop_2", "jiaoHuan", "jiaoHuanXianShi", "jiaoHuan2", &PropUseNum::switchPos, "event_click_switch",
         "beyond_switch_tips"},
        {"prop_3", "muChui", "muChuiXianShi", "muChui3", &PropUseNum::hammer, "event_click_hammer",
         "beyond_hammer_tips"},
        {"prop_4", "huoJian", "huoJianXianShi", "huoJian2", &PropUseNum::huoJian, "event_click_column_clear",
         "beyond_houjian_tips"},
    }};
    return RULES;
}

void updateItemCount(GameScene& scene) {
    for (size_t i = 0; i < scene.itemDatas.size(); ++i) {
        const ItemSlotRule& rule = itemSlotRules()[i];
        scene.itemDatas[i] = findSource(scene, rule);
        draw(scene.display->button(rule.button), scene.itemDatas[i]);
    }
}

void addTempItem(GameScene& scene, int itemId) {
    scene.attempt->addTempItem(itemId);
    updateItemCount(scene);
}

void pressItemSlot(GameScene& scene, ItemSlotIndex index) {
    const ItemSlotRule& rule = itemSlotRules()[index];
    // In the unlimited mode an empty slot can still be used, but the limit on uses below holds
    // there too.
    if (scene.itemDatas[index].count <= 0 && !gameMode().unlimitedProp) {
        return offerGoods<BuyItemInBulkUI>(
            {.itemId = itemConfig().idEnum(rule.pack), .storeType = StoreType::IN_GAME});
    }
    // With a limit of 3, a player who has used the item twice may go on, and one who has used it
    // three times is refused.
    const int cap = propUseMaxNum.*rule.uses;
    if (scene.attempt->propUseNum().*rule.uses >= cap)
        refuse(rule.capTip, cap);
    else
        dispatch(scene.gameInputFsm, rule.inputEvent);
}

void consumeSlotItem(GameScene& scene, ItemSlotIndex index) {
    if (gameMode().unlimitedProp)
        return;
    // A copy, since updateItemCount() overwrites the stored slot.
    const ItemSlot slot = scene.itemDatas[index];
    if (slot.status != ItemSlot::Status::TEMP)
        return consumeStockItem(scene, slot.itemId);
    // An item for this level has no record in the bag, hence the empty object id.
    logItem(scene, slot.itemId, "", ItemLife::LOCAL_USE);
    scene.attempt->spendTempItem(slot.itemId);
    taskInfoStatistics().setItemStatistics(slot.itemId);
    updateItemCount(scene);
}

void consumeStockItem(const GameScene& scene, int itemId) {
    // One log entry for each record that useItem() returns, so an empty result logs nothing.
    for (const ItemRecord& unit : useItem(itemId))
        logItem(scene, unit.itemId, unit.objectId, ItemLife::USE);
}

void logItem(const GameScene& scene, int itemId, const std::string& objectId, ItemLife life) {
    statService().log(LogItem{.itemId = itemId,
                              .itemObjectId = objectId,
                              .life = life,
                              .reason = ItemEvent::USE_ITEM_IN_GAME,
                              .useLevelId = scene.levelId,
                              .useMapId = scene.attempt->stats().levelMapId});
}
