#include "app/ui/pushGift/saleGiftUI.h"

#include "app/config/itemConfig.h"
#include "app/language/languageConfig.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/models/offers/pushGiftSellHelper.h"
#include "app/ui/pushGift/giftOffer.h"
#include "engine/layout/clipPlayer.h"
#include "engine/text/label.h"

namespace {

const SellConfig* privilegePack() {
    return shopHelper().getSellConfig(itemConfig().idEnum("chaoZhibao"), StoreType::GIFT);
}

} // namespace

void SaleGiftUI::onCreated() {
    constexpr double MINUTE = 60;
    constexpr int UNKNOWN = 50'000; // shown until the server has said how many players have bought it
    int& people = pushGiftSellHelper().shownPeopleNum;
    if (people == 0)
        people = pushGiftSellHelper().info ? pushGiftSellHelper().info->buyPlayerNum : UNKNOWN;
    const auto showPeople = [this, &people] {
        child<Label>("AtlasLabel_1").setText(languageConfig().getString("sale_gift_people", people));
    };
    showPeople();
    counting = life.createTimer(MINUTE, [&people, showPeople](double) {
        ++people;
        showPeople();
    });

    pairClickEvent(child("close"), [this] { close(); });
    if (const SellConfig* const pack = privilegePack()) {
        reportShowing(*pack, arguments.isAutoShow);
        showGift(child<Node>("contentBg"), pack->award, view());
    }
    child("buy").setNeedsCalm(arguments.isAutoShow);
    pairClickEvent(child("buy"), [this] {
        if (const SellConfig* const pack = privilegePack())
            sale.buy(child("buy"), *pack);
    });
    refresh();
    ClipPlayer(view(), assetName).loop("flash");
    life.on(eventType::pushgift_buysucc_handle, [this] {
        if (pushGiftHelper().isPackBought)
            close();
    });
}

void SaleGiftUI::refresh() {
    const SellConfig* const pack = privilegePack();
    child("buy").setVisible(pack != nullptr);
    child<Node>("contentBg").setVisible(pack != nullptr);
    if (pack)
        showPrice(child("buy"), *pack);
}
