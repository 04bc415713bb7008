/*
 * Keeps the chosen number within the row's limit. Both buttons, the first showing and a refresh go
 * through choose(), which stores the number by way of showPrice() and then sets the buttons and
 * the label from it.
 */
#include "app/ui/buy/buyItemUI.h"

#include "app/ui/buy/payment.h"
#include "engine/layout/clipPlayer.h"
#include "engine/text/label.h"

#include <algorithm>

void BuyItemUI::onCreated() {
    GoodsUI::onCreated();
    auto& pieces = child<Label>("numInBulk");
    pieces.setVisible(arguments.itemCount > 1);
    pieces.setText("x" + std::to_string(arguments.itemCount));
    pairClickEvent(child("minus"), [this] { choose(count - 1); });
    pairClickEvent(child("add"), [this] { choose(count + 1); });
    showChoice();
}

void BuyItemUI::refresh() {
    GoodsUI::refresh();
    showChoice();
}

void BuyItemUI::showChoice() {
    // When a phone company takes the payment, only one can be bought at a time.
    const bool isOnlyOne = row.isForMoney() && row.isSupportedSms && payment::isMiguPossible();
    // Choosing the same count again isn't idle: after a refresh the limit may have dropped, and 5
    // under a new limit of 3 becomes 3.
    choose(isOnlyOne ? 1 : count);
    if (isOnlyOne)
        ClipPlayer(view(), assetName).play("onlyOne");
}

void BuyItemUI::choose(int newCount) {
    // A limitCount of 0 still gives the range 1 to 1, since std::clamp needs an upper bound that
    // isn't below the lower one.
    showPrice(std::clamp(newCount, 1, std::max(row.limitCount, 1)));
    child("minus").setEnabled(count > 1);
    child("add").setEnabled(count < row.limitCount);
    child<Label>("num").setText(std::to_string(count));
}
