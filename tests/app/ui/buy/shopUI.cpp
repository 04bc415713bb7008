#include "app/ui/buy/shopUI.h"

#include "app/config/itemConfig.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/network/rpcService.h"
#include "app/ui/buy/buyItemInBulkUI.h"
#include "app/ui/buy/buyItemUI.h"
#include "app/ui/buy/notEnoughGoldUI.h"
#include "engine/controls/scrollView.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

namespace {

class ShopTest : public WindowTest {
protected:
    // Starts from a new scene, so no window of an earlier step is left below. The second that
    // passes lets the window finish opening before it is tapped.
    template <typename Window>
    void open(const typename Window::Arguments& arguments) {
        openScene();
        uiManager().pushUi<Window>(arguments);
        seconds(1);
    }
    // Returns the live list of the scroll view, so a row must be copied out of it to be compared
    // after a rebuild.
    const std::vector<NodePtr>& rows(const char* box) {
        return inWindow<ScrollView>(std::string("panel/") + box + "/scrollView").content().children();
    }
    std::string text(Node& node, std::string_view path) { return part<Label>(node, path).text(); }
    std::string_view top() { return uiManager().getTopUI().moduleName; }
};

TEST_F(ShopTest, EachTabShowsItsGoods) {
    constexpr size_t SPECIALS = 3;
    const auto sold = [](StoreType store) { return shopHelper().getItemByStoreType(store).size(); };
    // Gives the first gold row a known price, whatever the table says: 999 hundredths are shown as
    // $9.99.
    for (SellConfig& row : shopHelper().item)
        row.realPrice = 999;
    open<ShopUI>({});
    EXPECT_EQ(rows("libaoChildBox").size(), sold(StoreType::GIFT) - 1)
        << "the privilege pack has a window of its own";
    // The second visit shows whether coming back to a tab adds its rows once more.
    for (int visit = 0; visit < 2; ++visit) {
        tap(inWindow("panel/daojuPage"));
        EXPECT_EQ(rows("daojuChildBox").size(), sold(StoreType::ITEM) - SPECIALS);
        EXPECT_EQ(inWindow("panel/daojuChildBox/discountBox").children().size(), SPECIALS);
        tap(inWindow("panel/libaoPage"));
    }
    tap(inWindow("panel/diamondPage"));
    ASSERT_EQ(rows("diamondChildBox").size(), sold(StoreType::GOLD));
    EXPECT_EQ(text(*rows("diamondChildBox")[0], "buy/price"), "$9.99");
    // Holding the pointer keeps the row alive, so a rebuilt row can't get the same address and
    // pass for the old one.
    const NodePtr first = rows("diamondChildBox")[0];
    addGold(7);
    eventBus().dispatch(eventType::update_gold_value, getGold());
    EXPECT_EQ(text(inWindow("panel/counter"), "diamondCount"), "7");
    EXPECT_EQ(rows("diamondChildBox")[0], first)
        << "each frame of a rolling counter would build the rows anew";
}

TEST_F(ShopTest, AnotherWayToPayStaysChosenUntilItWasUsed) {
    open<ShopUI>({.showPage = ShopPage::DIAMOND});
    const NodePtr usual = rows("diamondChildBox")[0];
    eventBus().dispatch(eventType::switch_meizu_goldpage_handle);
    const NodePtr chosen = rows("diamondChildBox")[0];
    EXPECT_NE(chosen, usual);
    // Goods that arrive from elsewhere, here from a won level, are no use of the chosen way and
    // must not reset it.
    receiveItems(newBagItem({{itemConfig().idEnum("muChui"), 1}}, ItemEvent::LEVEL_SUCCESS));
    seconds(4);
    EXPECT_EQ(rows("diamondChildBox")[0], chosen);

    rpcService().standIn = [](const RpcService::Question& question) {
        if (auto* const reply = dynamic_cast<clientToServerMsg::BuyItemResponse*>(question.reply.get())) {
            // With an order id but no goods, the purchase stays open and its listener waits under
            // that id.
            reply->set_orderid("order");
            question.answer();
        }
    };
    tap(part(*chosen, "buy"));
    ASSERT_TRUE(paymentType().buyers.contains("order"));
    // Calls the listener by hand, as if the payment had gone through. Only this builds the rows
    // anew.
    paymentType().buyers["order"](PurchaseStep::BOUGHT);
    EXPECT_NE(rows("diamondChildBox")[0], chosen);
}

TEST_F(ShopTest, TooLittleGoldLeadsToTheGoldTab) {
    open<ShopUI>({.showPage = ShopPage::DAOJU});
    // The player has no gold, so any price is too high.
    tap(*rows("daojuChildBox")[3]);
    seconds(1);
    ASSERT_EQ(top(), BuyItemUI::modulePath);
    tap(inWindow("panel/button"));
    seconds(1);
    ASSERT_EQ(top(), NotEnoughGoldUI::modulePath);
    tap(inWindow("panel/ok"));
    seconds(2);
    ASSERT_EQ(top(), ShopUI::modulePath);
    EXPECT_TRUE(inWindow("panel/diamondChildBox").isVisible());

    // Outside of the shop, this window opens it. Both then close together.
    open<NotEnoughGoldUI>({});
    tap(inWindow("panel/ok"));
    seconds(2);
    ASSERT_EQ(top(), ShopUI::modulePath);
    EXPECT_TRUE(inWindow("panel/diamondChildBox").isVisible());
    tap(inWindow("panel/close"));
    seconds(2);
    // Closing the shop must not bring back the window that led to it.
    EXPECT_TRUE(uiManager().isUiEmpty());
}

TEST_F(ShopTest, TheSecondTapOfADoubleTapBuysNothing) {
    int orders = 0;
    rpcService().standIn = [&](const RpcService::Question& question) {
        orders += question.method.name == rpc::buyItem.name;
    };
    // With plenty of gold, only the timing can keep a tap from ordering.
    playerInfo().record.gold = 9999;
    const BuyItemUI::Arguments hammer{.itemId = itemConfig().idEnum("muChui")};
    open<BuyItemUI>(hammer);
    // Opens the window once just to learn where its button is, since the first tap below comes
    // before the window is there.
    const Vec2 place = inWindow("panel/button").worldMiddle();
    openScene();
    tap(place);
    uiManager().pushUi<BuyItemUI>(hammer);
    // A quarter of a second after opening, the button is already in place but must not react yet.
    // One second later the same tap orders.
    seconds(0.25);
    tap(place);
    EXPECT_EQ(orders, 0);
    seconds(1);
    tap(place);
    EXPECT_EQ(orders, 1);
}

TEST_F(ShopTest, TheCountStaysWithinTheLimit) {
    const int hammer = itemConfig().idEnum("muChui");
    for (SellConfig& row : shopHelper().item) {
        row.limitCount = 3;
        row.realPrice = 30;
    }
    open<BuyItemUI>({.itemId = hammer});
    const auto shown = [&] {
        return text(inWindow("panel/goods"), "num") + " for " + text(inWindow("panel/button"), "offer/price");
    };
    EXPECT_EQ(shown(), "1 for 30");
    // One is the lowest count, so this tap changes nothing.
    tap(inWindow("panel/goods/minus"));
    EXPECT_EQ(shown(), "1 for 30");
    // Four taps would lead from one to five; the limit stops them at three, for 3 * 30 = 90.
    for (int i = 0; i < 4; ++i)
        tap(inWindow("panel/goods/add"));
    EXPECT_EQ(shown(), "3 for 90");

    addGold(100);
    clientToServerMsg::BuyItemRequest order;
    rpcService().standIn = [&](const RpcService::Question& question) {
        if (question.method.name != "buyItem")
            return;
        order = static_cast<const clientToServerMsg::BuyItemRequest&>(*question.request);
        // The reply is left as it is, without an error, and so counts as success: 100 - 90 = 10
        // leaves remain and the window closes.
        question.answer();
    };
    tap(inWindow("panel/button"));
    seconds(1);
    EXPECT_EQ(order.buycount(), 3);
    EXPECT_EQ(getGold(), 10);
    EXPECT_TRUE(uiManager().isUiEmpty());
}

TEST_F(ShopTest, PacksForALevelTellTheirPieces) {
    for (const char* const codename : {"chongPai3", "jiaoHuan2", "muChui3", "huoJian2"}) {
        SCOPED_TRACE(codename);
        const int pack = itemConfig().idEnum(codename);
        const SellConfig& row = *shopHelper().getSellConfig(pack, StoreType::IN_GAME);
        open<BuyItemInBulkUI>({.itemId = pack, .storeType = StoreType::IN_GAME});
        EXPECT_EQ(text(inWindow("panel"), "num"), "x" + std::to_string(row.award.front().count));
        EXPECT_EQ(text(inWindow("panel/button"), "offer/price"), std::to_string(row.realPrice));
        // A discount of 100 means the full price, so the badge shows only below that.
        EXPECT_EQ(inWindow("panel/button/discount").isVisible(), row.discount < 100);
    }
}

TEST_F(ShopTest, WhatIsntSoldOpensNothing) {
    openScene();
    // The item exists but has no row in the shop, so there is no price that a window could show.
    offerGoods<BuyItemUI>({.itemId = itemConfig().idEnum("yaoShi")});
    seconds(1);
    EXPECT_TRUE(uiManager().isUiEmpty());
}

} // namespace
