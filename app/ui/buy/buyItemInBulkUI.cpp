/*
 * Adds the size of the pack's first award to the common window, or 1 when the row has no award.
 */
#include "app/ui/buy/buyItemInBulkUI.h"

#include "engine/text/label.h"

void BuyItemInBulkUI::onCreated() {
    GoodsUI::onCreated();
    const int pieces = row.award.empty() ? 1 : row.award.front().count;
    child<Label>("num").setText("x" + std::to_string(pieces));
}
