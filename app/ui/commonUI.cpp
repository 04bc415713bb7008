/*
 * Builds small tips from the templates in one layout. The two create functions take a template out
 * of it, fill its labels with the help of the item table and hand the node to the caller, who has
 * to put it on the stage.
 */
#include "app/ui/commonUI.h"

#include "app/config/itemConfig.h"
#include "app/language/languageConfig.h"
#include "engine/controls/image.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

namespace {

// Cuts one child loose from the layout. The shared pointer is taken before removeFromParent, so
// the node stays alive without its parent.
NodePtr takePrefab(std::string_view name) {
    const NodePtr prefabs = engine().layouts.make("ui/common/commonUI.csb");
    NodePtr prefab = part(*prefabs, name).shared_from_this();
    prefab->removeFromParent();
    prefab->setVisible(true);
    return prefab;
}

} // namespace

std::string inPlayersLanguage(const std::string& text) {
    // The key is the text without its first character: "@abc" looks up "abc".
    return text.starts_with('@') ? languageConfig().getString(text.substr(1)) : text;
}

NodePtr createItemTip(int itemId, std::optional<int> count) {
    NodePtr tip = takePrefab("itemTip");
    const ItemRow* const item = itemConfig().getById(itemId);
    require(item != nullptr, "There is no item " + std::to_string(itemId));
    part<Label>(*tip, "title").setText(inPlayersLanguage(item->name));
    const std::string description = inPlayersLanguage(item->description);
    part<Label>(*tip, "desc").setText(count ? description + " " + std::to_string(*count) : description);
    return tip;
}

NodePtr createHideLevelRewardTip(const std::vector<AwardItem>& awards) {
    NodePtr tip = takePrefab("hideLevelRewardTip");
    Node& rows = part(*tip, "rows");
    const ItemConfig& items = itemConfig();
    for (const auto* row : {"item_jinYeZi", "item_lvYeZi", "item_zhongTi", "item_item"})
        part(rows, row).setVisible(false);
    // Two different items without a row of their own both land in item_item, so the later one
    // replaces the earlier.
    for (const auto& [itemId, count, cdkey] : awards) {
        const bool isGoldLeaf = itemId == items.idEnum("jinYeZiClient");
        const char* name = isGoldLeaf                          ? "item_jinYeZi"
                           : itemId == items.idEnum("lvYeZi")  ? "item_lvYeZi"
                           : itemId == items.idEnum("zhongTi") ? "item_zhongTi"
                                                               : "item_item";
        Node& row = part(rows, name);
        row.setVisible(true);
        // For jinYeZiClient the amount is looked up by its cdkey, and count is ignored.
        part<Label>(row, "desc").setText("x " + std::to_string(isGoldLeaf ? items.goldAward(cdkey) : count));
        const ItemRow* const item = items.getById(itemId);
        // The cast gives null when the child is missing or isn't an Image; the row then keeps the
        // template's picture, as it does for an unknown item.
        if (auto* picture = dynamic_cast<Image*>(row.child("Image_1")); picture && item)
            picture->setPicture(item->icon);
    }
    return tip;
}
