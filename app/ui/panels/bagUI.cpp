#include "app/ui/panels/bagUI.h"

#include "app/config/itemConfig.h"
#include "app/config/itemHelper.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/screens/utils.h"
#include "app/ui/commonUI.h"
#include "engine/controls/image.h"
#include "engine/controls/scrollView.h"
#include "engine/text/label.h"

#include <algorithm>

namespace {

constexpr size_t COLUMNS = 4;
// The number of pockets that the background shows. With more items the list scrolls, so they are hidden.
constexpr size_t POCKETS = 12;
// Where a tip hides neither its item nor the window's title
constexpr double TIP_ABOVE = 72, TIP_BELOW = -272;

} // namespace

void BagUI::onCreated() {
    removeTimeLimitedItem();
    fill();
}

void BagUI::refresh() {
    removeTimeLimitedItem();
    const auto countOf = [](const AwardItem& owned) { return std::pair(owned.itemId, owned.count); };
    if (!std::ranges::equal(getItemCountList(), items, {}, countOf, countOf))
        fill();
}

void BagUI::fill() {
    items = getItemCountList();
    removeTips();
    child<ScrollView>("scrollView").content().removeChildren();
    for (const AwardItem& owned : items)
        addSlot(owned.itemId, owned.count);
    const Size slot = child("item").size();
    setScrollViewLayerout(child<ScrollView>("scrollView"), {.margin = 18,
                                                            .columnTotal = COLUMNS,
                                                            .columnSpace = 20,
                                                            .rowSpace = 25,
                                                            .itemWidth = slot.width,
                                                            .itemHeight = slot.height});
    child<Node>("empty").setVisible(tipCleaners.empty());
    child<Node>("pockets").setVisible(!tipCleaners.empty() && tipCleaners.size() <= POCKETS);
}

void BagUI::addSlot(int itemId, int count) {
    const ItemRow* const item = itemConfig().getById(itemId);
    if (!item)
        return logLine("The bag holds an item that only a newer game knows: " + std::to_string(itemId));
    const auto slot = std::static_pointer_cast<Control>(child("item").copy());
    slot->setVisible(true);
    part<Image>(*slot, "image").setPicture(item->icon);
    part(*slot, "limit").setVisible(isTimeLimited(itemId));
    part<Label>(*slot, "num").setText(std::to_string(count));
    child<ScrollView>("scrollView").content().add(slot);
    const double tipHeight = tipCleaners.size() < COLUMNS ? TIP_BELOW : TIP_ABOVE;
    tipCleaners.push_back(
        createTips(*slot, createItemTip(itemId), child<Node>("panel"), {slot->size().width / 2, tipHeight}));
}

void BagUI::onAdded() {
    pairClickEvent(child("closeBtn"), [this] { close(); });
}

void BagUI::onRemoved() {
    removeTips();
}

void BagUI::removeTips() {
    for (const auto& clean : std::exchange(tipCleaners, {}))
        clean();
}
