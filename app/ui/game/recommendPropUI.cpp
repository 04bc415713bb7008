/*
 * Offers the item in the BOMB_PROP slot before a level. Confirming closes the window and starts
 * the level, with the item if the player can have it; declining opens the usual level window with
 * the same record.
 */
#include "app/ui/game/recommendPropUI.h"

#include "app/ui/game/levelItems.h"
#include "app/ui/levelEntrance.h"
#include "engine/graphics/sprite.h"
#include "engine/text/label.h"

#include <algorithm>

namespace {

void startWithBombs(const GameArgsPtr& args) {
    const OfferedItems items = offeredItems();
    auto& props = args->enterArgs.selectedProps;
    // Writes the slots afresh and unselected, so earlier choices in the record are dropped.
    std::ranges::transform(items, props.begin(), &OfferedItem::prop);
    const OfferedItem& bombMaker = items[BOMB_PROP];
    const bool isSold = bombMaker.stock == 0;
    // With none in the bag, a price of 30 and 20 silver, the item stays unselected and the level
    // starts at no cost.
    props[BOMB_PROP].isSelected = !bombMaker.isLocked() && (!isSold || getSilver() >= bombMaker.silver);
    startLevel(args, props[BOMB_PROP].isSelected && isSold ? bombMaker.silver : 0);
}

} // namespace

void RecommendPropUI::refresh() {
    const OfferedItem bombMaker = offeredItems()[BOMB_PROP];
    const bool isInBag = bombMaker.stock > 0;
    child<Sprite>("price").setPicture(isInBag ? "ui/common/bag.png" : "ui/common/greenLeaf.png");
    const std::string price = std::to_string(isInBag ? bombMaker.stock : bombMaker.silver);
    child<Label>("silver").setText(price);
    child("confirm").letRead(price);
}

void RecommendPropUI::onCreated() {
    refresh();
    auto& confirm = child("confirm");
    pairClickEvent(confirm, [this, &confirm] {
        confirm.setEnabled(false);
        args->isSelectRecommendProp = true;
        close([level = args] { startWithBombs(level); });
    });
    auto& no = child("close");
    pairClickEvent(no, [this, &no] {
        no.setEnabled(false);
        openEnterLevel(args, true);
    });
}
