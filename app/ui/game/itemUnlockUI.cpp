/*
 * Fills the window for one item from its table row: icon, name and a looping example, with a tip
 * on the icon. An id without a row leaves the layout as it was, and both buttons still close the
 * window.
 */
#include "app/ui/game/itemUnlockUI.h"

#include "app/screens/utils.h"
#include "app/ui/commonUI.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/engine.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/text/label.h"

void ItemUnlockUI::onCreated() {
    const ItemRow* const row = itemConfig().getById(item.id);
    if (!row)
        return;
    auto& icon = child<Button>("unlockItemIcon");
    icon.setPictures(row->icon, row->icon);
    // The first character of the name isn't part of the text key. An empty name would make substr
    // throw.
    child<Label>("unlockItemName").setText(getStr(row->name.substr(1)));
    // Loading the example board takes a moment. It is added one frame later, so that the window opens at
    // once.
    life.delayCall(0, [this, show = "ui/itemUnlock/" + row->codename + ".csb"] {
        ClipPlayer(*child<Node>("show").add(engine().layouts.make(show)), show).loop("show");
    });
}

void ItemUnlockUI::onAdded() {
    if (itemConfig().getById(item.id))
        releaseTip =
            createTips(child("unlockItemIcon"), createItemTip(item.id), child<Node>("panel"), {0, 200});
    for (const auto* button : {"continue", "close"})
        pairClickEvent(child(button), [this] { close(); });
}

void ItemUnlockUI::onRemoved() {
    // Stays empty for an item without a row, and calling an empty function would throw.
    if (releaseTip)
        releaseTip();
}
