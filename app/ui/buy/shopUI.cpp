/*
 * Shows one of three pages and fills its list with copies of hidden rows, one for each row of
 * goods from shopHelper(). changePage() sets shownPage, switches tabs and boxes and calls
 * fillPage(), which hands over to the page's own method. Packs and items open a BuyItemUI on a
 * click, while gold leaves are bought right here through sale. shownStore and shownChannel record
 * what the rows were built from, so that refresh() and switchGoldPage() rebuild them only after a
 * change.
 */
#include "app/ui/buy/shopUI.h"

#include "app/config/itemConfig.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/offers/activitysHelper.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/award/currencyCounters.h"
#include "app/ui/buy/buyItemUI.h"
#include "app/ui/buy/payment.h"
#include "app/ui/commonUI.h"
#include "app/ui/functionConfig.h"
#include "app/ui/pushGift/pushPrivateGiftUI.h"
#include "app/ui/pushGift/saleGiftUI.h"
#include "engine/controls/button.h"
#include "engine/controls/image.h"
#include "engine/controls/scrollView.h"
#include "engine/graphics/sprite.h"
#include "engine/text/label.h"

#include <algorithm>

namespace {

// changePage() and shownList() take the page's number minus 1 as the index, so the entries must
// stand in the order of the ShopPage values, which start at 1.
constexpr struct {
    ShopPage page;
    const char* tab;
    const char* box;
} PAGES[] = {{ShopPage::LIBAO, "libaoPage", "libaoChildBox"},
             {ShopPage::DAOJU, "daojuPage", "daojuChildBox"},
             {ShopPage::DIAMOND, "diamondPage", "diamondChildBox"}};

constexpr std::string_view ART = "ui/shop/resources/";

// Packs with a picture that already contains their name and contents.
constexpr std::pair<std::string_view, std::string_view> PACK_PICTURES[] = {
    {"changWanbao", "changwan.png"}, {"chuangGuanbao", "chuangguan.png"}};

// The first entry also serves gold leaves whose id isn't listed. An empty tip hides the tip
// picture.
constexpr struct {
    int itemId;
    std::string_view price, tip;
} GOLD_PICTURES[] = {{1003, "shopUi_diamondPrice1.png", ""},
                     {1004, "shopUi_diamondPrice2.png", ""},
                     {1005, "shopUi_diamondPrice3.png", "shopUi_imgTip_hot.png"},
                     {1006, "shopUi_diamondPrice4.png", ""},
                     {1011, "shopUi_diamondPrice5.png", ""},
                     {1012, "shopUi_diamondPrice6.png", "shopUi_imgTip_bestDeal.png"}};

// The upper end is open: 8000 and 8999 are specials, 9000 isn't.
bool isDailySpecial(int itemId) {
    return itemId >= 8000 && itemId < 9000;
}

int piecesOf(const SellConfig& row) {
    return row.award.empty() ? 1 : row.award.front().count;
}

std::string art(std::string_view name) {
    return std::string(ART) + std::string(name);
}

// Takes the size of the first row for all of them, so it must run after the list has been filled.
// An empty list is laid out with a size of zero.
void layOut(ScrollView& list, int columns, double columnSpace, double rowSpace) {
    const auto& rows = list.content().children();
    const Size row = rows.empty() ? Size() : rows.front()->size();
    setScrollViewLayerout(list, {.margin = 4,
                                 .columnTotal = columns,
                                 .columnSpace = columnSpace,
                                 .rowSpace = rowSpace,
                                 .itemWidth = row.width,
                                 .itemHeight = row.height});
}

} // namespace

void ShopUI::onCreated() {
    pairClickEvent(child("close"), [this] { close(); });
    for (const auto& [page, tab, box] : PAGES)
        pairClickEvent(child(tab), [this, page = page] { changePage(page); });
    const auto showGold = [this] {
        child<Label>("diamondCount").setText(std::to_string(currencyCounters().shown(Currency::GOLD)));
    };
    life.on(eventType::update_gold_value, showGold);
    const std::pair<EventType<NoPayload>, Channel> switches[] = {
        {eventType::switch_oppo_goldpage_handle, Channel::OPPO},
        {eventType::switch_meizu_goldpage_handle, Channel::MEIZU},
        {eventType::switch_varek_goldpage_handle, Channel::VAREK},
    };
    // The channel is copied into the handler, since the array is gone once onCreated() has
    // returned.
    for (const auto& [event, channel] : switches)
        life.on(event, [this, channel = channel] { switchGoldPage(channel); });
    // The event tells of later changes, so the first amount is written by hand.
    showGold();
    // hasLedToShop outranks the page that the caller asked for; with neither, the packs are shown.
    changePage(activitysHelper().hasLedToShop ? ShopPage::DIAMOND
                                              : arguments.showPage.value_or(ShopPage::LIBAO));
    onShowPushGift();
}

void ShopUI::changePage(ShopPage page) {
    // Set before anything else, because fillPage() and shownList() find the list by it.
    shownPage = page;
    std::vector<Control*> tabs;
    for (const auto& [candidate, tab, box] : PAGES) {
        const bool isShown = candidate == page;
        tabs.push_back(&child(tab));
        part(*tabs.back(), "down").setVisible(isShown);
        part(*tabs.back(), "normal").setVisible(!isShown);
        child<Node>(box).setVisible(isShown);
    }
    justEnableOthers(tabs, *tabs[static_cast<size_t>(page) - 1]);
    // Opening a page goes back to the usual channel, even if switchGoldPage() had chosen another.
    // The jump to the top stands here and not in fillPage(), which refresh() uses without moving
    // the list.
    fillPage(getChargeType());
    shownList().jumpToPercent(0);
}

ScrollView& ShopUI::shownList() const {
    return part<ScrollView>(child<Node>(PAGES[static_cast<size_t>(shownPage) - 1].box), "scrollView");
}

void ShopUI::fillPage(Channel chargeType) {
    // Remembered at each fill. Without it refresh() would see a difference every time and rebuild
    // the rows under the player's finger.
    shownStore = shopHelper().item;
    ScrollView& list = shownList();
    list.content().removeChildren();
    switch (shownPage) {
    case ShopPage::LIBAO:
        return showlibaoPage(list);
    case ShopPage::DAOJU:
        return showDaojuPage(list);
    case ShopPage::DIAMOND:
        return ShowPayContent(list, chargeType);
    }
}

// Refills with shownChannel rather than the usual channel, so gold leaves offered for another way
// of paying stay that way when the store changes.
void ShopUI::refresh() {
    if (shopHelper().item != shownStore) // a row that the player just touches is only replaced when it must
        fillPage(shownChannel);
}

// The pattern in the layout is hidden and its copy would be too, so the copy is made visible here.
std::shared_ptr<Control> ShopUI::copyRow(std::string_view name) const {
    auto row = std::static_pointer_cast<Control>(child(name).copy());
    row->setVisible(true);
    return row;
}

// The handler keeps its own copy of the goods, as it runs long after the loop that built the row.
// It passes on just the id and the store, and the window looks the row up again, so it shows the
// current price. inShopHandler is wrapped by life.whileOpen() because other windows hold it
// although it uses this shop.
template <typename Window>
void ShopUI::sellOnClick(Control& row, const SellConfig& goods, int itemCount) {
    pairClickEvent(row, [this, goods, itemCount] {
        offerGoods<Window>({.itemId = goods.itemId,
                            .storeType = goods.storeType,
                            .itemCount = itemCount,
                            .inShopHandler = life.whileOpen([this] { changePage(ShopPage::DIAMOND); })});
    });
}

// ---- Packs ----

void ShopUI::showlibaoPage(ScrollView& list) {
    const int privilege = itemConfig().idEnum("chaoZhibao"); // sold in a window of its own
    for (const SellConfig& pack : shopHelper().getItemByStoreType(StoreType::GIFT))
        if (pack.itemId != privilege)
            updateLibaoItem(*list.content().add(copyRow("libaoItem")), pack);
    layOut(list, 1, 0, 0);
}

void ShopUI::updateLibaoItem(Control& row, const SellConfig& pack) {
    const ItemRow& item = *itemConfig().getById(pack.itemId);
    const auto* const found = std::ranges::find(PACK_PICTURES, item.codename,
                                                &std::pair<std::string_view, std::string_view>::first);
    const bool hasPicture = found != std::end(PACK_PICTURES);
    part(row, "plain").setVisible(!hasPicture);
    if (hasPicture) {
        part<Sprite>(row, "picture").setPicture(art(found->second));
    } else {
        part<Sprite>(row, "plain/icon").setPicture(item.icon);
        part<Label>(row, "plain/name").setText(inPlayersLanguage(item.name));
    }
    part<Label>(row, "buy/offer/price").setText(shownPrice(pack));
    part(row, "buy/offer/leaf").setVisible(!pack.isForMoney());
    // With an itemCount of 1 the window hides its "numInBulk" label.
    sellOnClick<BuyItemUI>(row, pack, 1);
}

// ---- Items ----

void ShopUI::showDaojuPage(ScrollView& list) {
    constexpr double STEP = 222, LEFT = 10, BOTTOM = 30.5;
    Node& specials = child<Node>("discountBox");
    // fillPage() has emptied only the scrolling list. The specials lie outside it and would pile
    // up with each fill if they weren't removed here.
    specials.removeChildren();
    for (const SellConfig& item : shopHelper().getItemByStoreType(StoreType::ITEM)) {
        const bool isSpecial = isDailySpecial(item.itemId);
        const auto row = copyRow("daojuItem");
        if (isSpecial) {
            // The children are counted before this row is added: the first special stands at 10,
            // the second at 232 and the third at 454.
            row->setPosition({LEFT + STEP * static_cast<double>(specials.children().size()), BOTTOM});
            part<Sprite>(*row, "ground").setPicture(art("specialCard.png"));
            part<Label>(*row, "num").setText("x" + std::to_string(piecesOf(item)));
        }
        part(*row, "num").setVisible(isSpecial && piecesOf(item) > 1);
        (isSpecial ? specials : list.content()).add(row);
        // Must come before the next step: it shows "timeLimit" for every reduced item, and for
        // specials that is then undone.
        updateDaojuItem(*row, item);
        if (isSpecial)
            part(*row, "timeLimit").setVisible(false);
    }
    // Only the ordinary items are laid out in three columns; the specials already have their
    // positions.
    layOut(list, 3, 18, 8);
}

// A discount of 80 shows "80%", the usual price and the time limit; 100 hides all three. The texts
// are set either way.
void ShopUI::updateDaojuItem(Control& row, const SellConfig& item) {
    const bool isReduced = item.discount < 100;
    part<Label>(row, "offer/normalPrice").setText(std::to_string(item.realPrice));
    part(row, "offer/usualPrice").setVisible(isReduced);
    part<Label>(row, "offer/usualPrice/orignalPrice").setText(std::to_string(item.originalPrice));
    part(row, "discount").setVisible(isReduced);
    part<Label>(row, "discount/discount").setText(std::to_string(item.discount) + "%");
    part(row, "timeLimit").setVisible(isReduced);
    part<Sprite>(row, "itemPic").setPicture(itemConfig().getById(item.itemId)->icon);
    sellOnClick<BuyItemUI>(row, item, piecesOf(item));
}

// ---- Gold leaves ----

void ShopUI::ShowPayContent(ScrollView& list, Channel chargeType) {
    // Recorded only when gold leaves are really shown, so switchGoldPage() compares with the
    // channel that the visible buttons use.
    shownChannel = chargeType;
    for (const SellConfig& gold : shopHelper().getItemByStoreType(StoreType::GOLD)) {
        // A purchase made up for the lookup, with just the two fields that getBillingIndex()
        // reads. An item such as "jin63" gets "003" there and is left out.
        const BuyRecord purchase{.itemId = gold.itemId, .realPrice = gold.realPrice};
        if (payment::getBillingIndex(purchase) == "000") // the others can only be paid by text message
            updateDiamondItem(*list.content().add(copyRow("diamondItem")), gold, chargeType);
    }
    layOut(list, 1, 0, 0);
}

void ShopUI::updateDiamondItem(Control& row, const SellConfig& gold, Channel chargeType) {
    const auto* found = std::ranges::find_if(
        GOLD_PICTURES, [&](const auto& pictures) { return pictures.itemId == gold.itemId; });
    if (found == std::end(GOLD_PICTURES))
        found = GOLD_PICTURES;
    part<Sprite>(row, "diamondPic").setPicture(itemConfig().getById(gold.itemId)->icon);
    part<Sprite>(row, "priceImg").setPicture(art(found->price));
    part(row, "tipImg").setVisible(!found->tip.empty());
    // An empty name would make a path to the folder itself, so no picture is set.
    if (!found->tip.empty())
        part<Sprite>(row, "tipImg").setPicture(art(found->tip));
    auto& button = part<Button>(row, "buy");
    part<Label>(button, "price").setText(shownPrice(gold));
    // The channel is fixed in the handler when the row is built. That is why another channel needs
    // the whole list filled again.
    pairClickEvent(button, [this, &button, gold, chargeType] { sale.buy(button, gold, 1, chargeType); });
}

// Does nothing when the player has opened another page meanwhile.
void ShopUI::switchGoldPage(Channel chargeType) {
    // The same channel returns early too, so the list is neither rebuilt nor scrolled to the top.
    // A finished sale also comes through here, to go back to the usual channel.
    if (shownPage != ShopPage::DIAMOND || chargeType == shownChannel)
        return;
    fillPage(chargeType);
    shownList().jumpToPercent(0);
}

// ---- Offers ----

// Opens one offer at most together with the shop: the pack for new players, or else the private offer.
void ShopUI::onShowPushGift() {
    const FunctionRecord* const packs =
        functionConfig().getFunctionByName(FunctionName::XIN_SHOU_SHANG_CHENG);
    // Reaching the limit is enough: with a limitLevel of 20, level 20 opens the pack and level 19
    // goes on to the private offer. So does a missing function record. A private offer whose time
    // has run out opens nothing.
    if (pushGiftHelper().isPackOnSale() && packs && levelInfo().getMaxPlayableLevelId() >= packs->limitLevel)
        uiManager().pushUi<SaleGiftUI>();
    else if (const OfferTime* const offer = pushGiftHelper().shown(true); offer && offer->left() > 0)
        uiManager().pushUi<PushPrivateGiftUI>();
}
