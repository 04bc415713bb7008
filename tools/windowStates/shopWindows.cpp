/*
 * Opens the shop and the purchase windows on chosen items, prices and amounts of gold. The makers
 * of states return functions, so item ids are looked up and gold is changed only when a state
 * opens. offerTwoWaysToPay, which the states of other windows call too, changes the shared shop
 * rows and must run before the window that is to show them.
 */
#include "app/config/itemConfig.h"
#include "app/models/account/userDefault.h"
#include "app/screens/uiManager.h"
#include "app/sdk/bridge.h"
#include "app/ui/buy/buyItemInBulkUI.h"
#include "app/ui/buy/buyItemUI.h"
#include "app/ui/buy/shopUI.h"
#include "engine/engine.h"
#include "tools/windowStates/windowStates.h"

namespace {

// codename is kept as a pointer, so its text must outlive the state; the string literals passed
// below do.
template <typename Window>
std::function<void()> sells(const char* codename, StoreType store, int pieces = 1) {
    return [=] {
        uiManager().pushUi<Window>(
            {.itemId = itemConfig().idEnum(codename), .storeType = store, .itemCount = pieces});
    };
}

std::function<void()> shows(ShopPage page, int gold) {
    return [=] {
        // Adds the difference, so the player ends with exactly the wanted gold: with 700 in hand
        // and a target of 500, it adds -200.
        addGold(gold - getGold());
        uiManager().pushUi<ShopUI>({.showPage = page});
    };
}

template <typename Window>
std::function<void()> sellsInTwoWays(const char* codename, StoreType store) {
    return [=] {
        offerTwoWaysToPay(codename);
        sells<Window>(codename, store)();
    };
}

} // namespace

void offerTwoWaysToPay(std::string_view codename) {
    // The phone's answer has to be defined before the bridge asks for the features.
    engine().phone.define("getRuntimeFeature",
                          [](const Phone::Call& call) { call.reply(R"({"miguPay": true})"); });
    bridge().askFeatures();
    userDefault().set("isMiguPayEver", true);
    // Changes each row of the item, whatever its store, so one call serves windows that sell from
    // different stores.
    for (SellConfig& row : shopHelper().item)
        if (row.itemId == itemConfig().idEnum(codename)) {
            row.buyType = BuyType::DOLLAR;
            row.realPrice = 199;
            row.discount = 70;
            row.isSupportedSms = true;
        }
}

WindowStates shopStates() {
    return {{"packs", shows(ShopPage::LIBAO, 0)},
            {"items", shows(ShopPage::DAOJU, 500)},
            {"gold", shows(ShopPage::DIAMOND, 12345)}};
}

WindowStates buyItemStates() {
    return {{"a hammer", sells<BuyItemUI>("muChui", StoreType::ITEM)},
            {"a special", sells<BuyItemUI>("daTidazhe", StoreType::ITEM)},
            {"many pieces", sells<BuyItemUI>("lvYeZi", StoreType::ITEM, 20000)},
            {"a pack", sells<BuyItemUI>("chuangGuanbao", StoreType::GIFT)},
            {"for money", sells<BuyItemUI>("chaoZhibao", StoreType::GIFT)},
            {"two ways to pay", sellsInTwoWays<BuyItemUI>("muChui", StoreType::ITEM)}};
}

WindowStates buyItemInBulkStates() {
    return {{"hammers", sells<BuyItemInBulkUI>("muChui3", StoreType::IN_GAME)},
            {"rockets, two ways to pay", sellsInTwoWays<BuyItemInBulkUI>("huoJian2", StoreType::IN_GAME)}};
}
