// From the button that sells something to the goods, whatever the server answers.
#include "app/ui/buy/notEnoughGoldUI.h"
#include "app/ui/buy/windowSale.h"

#include "app/language/languageConfig.h"
#include "app/models/itemConfig.h"
#include "app/models/itemModelHelper.h"
#include "app/network/rpcService.h"
#include "app/ui/buy/buyBusiness.h"
#include "app/utils/commonUtil.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/network/onlineTest.h"
#include "tests/app/ui/windowTest.h"

using clientToServerMsg::BuyItemRequest;
using clientToServerMsg::BuyItemResponse;

namespace {

bool isShown(const Node& node, const std::string& text) {
    const auto* const label = dynamic_cast<const Label*>(&node);
    return (label && label->text() == text) ||
           std::ranges::any_of(node.children(), [&](const NodePtr& child) { return isShown(*child, text); });
}

class PurchaseTest : public WindowTest {
protected:
    PurchaseTest() {
        addGold(100);
        rpcService().standIn = [this](const RpcService::Question& question) {
            orders.push_back(static_cast<const BuyItemRequest&>(*question.request));
            reply = static_cast<BuyItemResponse*>(question.reply.get());
            answer = question.answer;
        };
    }
    void answerWith(ErrorCode code) {
        reply->set_errorcode(static_cast<int>(code));
        if (code == ErrorCode::SUCCESS)
            reply->add_awarditems()->set_itemid(orders.back().itemid());
        answer();
    }

    const int steps = itemConfig().idEnum("jia5Bu");
    const SellConfig row{.itemId = steps, .storeType = StoreType::IN_GAME, .realPrice = 40};
    std::vector<BuyItemRequest> orders;
    BuyItemResponse* reply = nullptr;
    std::function<void()> answer;
};

TEST_F(PurchaseTest, CostsGoldOnlyWhenTheGoodsCome) {
    const struct {
        ErrorCode code;
        const char* tip;
    } cases[] = {{ErrorCode::IO_ERROR, "noNetwork"},
                 {ErrorCode::NOT_AVAILABLE, "buyErrorCode2"},
                 {static_cast<ErrorCode>(9999), "buyErrorCode"},
                 {ErrorCode::SUCCESS, nullptr}};
    int bought = 0;
    Life life{""};
    WindowSale sale{life, [&](const BuyRecord&) { ++bought; }};
    for (const auto& [code, tip] : cases) {
        openScene();
        orders.clear();
        sale.buy(row);
        sale.buy(row); // the first is at work
        requestGetItem({.itemId = steps});
        ASSERT_EQ(orders.size(), 1u);
        EXPECT_EQ(getGold(), 100);
        answerWith(code);
        EXPECT_EQ(bought, tip ? 0 : 1);
        EXPECT_EQ(getItemCount(steps), tip ? 0 : 1);
        EXPECT_EQ(getGold(), tip ? 100 : 60);
        if (tip)
            EXPECT_TRUE(isShown(*machine.stage.running(), getStr(tip))) << tip;
    }
}

TEST_F(PurchaseTest, TheKindOfPriceDecidesWhatIsAskedFor) {
    const struct {
        BuyType buyType;
        int price;
        const char* text;
        bool isOrdered;
        int goldAfter;
    } cases[] = {{BuyType::GOLD, 101, "101", false, 100},
                 {BuyType::DOLLAR, 199, "1.99", true, 100},
                 {BuyType::RMB, 600, "6.00", true, 100},
                 {BuyType::GOLD, 100, "100", true, 0}};
    Life life{""};
    WindowSale sale{life, [](const BuyRecord&) {}};
    for (const auto& [buyType, price, text, isOrdered, goldAfter] : cases) {
        EXPECT_EQ(priceText(buyType, price), text);
        openScene();
        orders.clear();
        sale.buy({.itemId = steps, .storeType = StoreType::IN_GAME, .buyType = buyType, .realPrice = price});
        EXPECT_EQ(orders.size(), isOrdered ? 1u : 0u) << text;
        EXPECT_EQ(uiManager().getTopUI().moduleName, isOrdered ? "" : NotEnoughGoldUI::modulePath);
        if (isOrdered)
            answerWith(ErrorCode::SUCCESS);
        EXPECT_EQ(getGold(), goldAfter);
    }
}

TEST_F(PurchaseTest, GoodsThatComeLateStayInTheBag) {
    bool isHeard = false;
    {
        Life life{""};
        WindowSale sale{life, [&](const BuyRecord&) { isHeard = true; }};
        sale.buy(row);
    }
    answerWith(ErrorCode::SUCCESS);
    EXPECT_FALSE(isHeard);
    EXPECT_EQ(getItemCount(steps), 1);
    EXPECT_EQ(getGold(), 60);
}

TEST_F(PurchaseTest, AnotherWayToPayOrdersOnceMoreAndOnlyForTheSeller) {
    Life life{""};
    std::string sold;
    WindowSale below{life, [&](const BuyRecord&) { sold += "below"; }};
    {
        WindowSale above{life, [&](const BuyRecord&) { sold += "above"; }};
        eventBus().dispatch(eventType::switch_migupay_handle);
        EXPECT_THAT(orders, testing::IsEmpty()) << "nobody has bought anything";
        below.buy(row);
        answerWith(ErrorCode::IO_ERROR);
        above.buy(row);
        answerWith(ErrorCode::NOT_AVAILABLE);
        orders.clear();
        eventBus().dispatch(eventType::switch_migupay_handle);
        ASSERT_EQ(orders.size(), 1u);
        EXPECT_EQ(paymentType().goodsConfigBak->chargeType, Channel::MIGU);
        answerWith(ErrorCode::SUCCESS);
        EXPECT_EQ(sold, "above");
    }
    eventBus().dispatch(eventType::switch_oppopay_handle);
    EXPECT_EQ(orders.size(), 1u) << "whoever sold it has gone";
}

TEST_F(OnlineTest, TheServersSellForGold) {
    OnlinePhone phone(folder / "phone", *servers);
    phone.logIn();
    sceneManager().openScene<EmptyScene>({});
    addGold(100);
    const int steps = itemConfig().idEnum("jia5Bu");
    const auto buy = [&](BuyType buyType) {
        std::optional<bool> isBought;
        requestGetItem({.storeType = StoreType::IN_GAME,
                        .itemId = steps,
                        .buyType = buyType,
                        .totalPrice = 30,
                        .realPrice = 15,
                        .buyCount = 2},
                       [&](bool hasGoods) { isBought = hasGoods; });
        EXPECT_TRUE(phone.waitFor([&] { return isBought.has_value(); }, 0.01));
        return isBought.value_or(false);
    };
    EXPECT_TRUE(buy(BuyType::GOLD));
    EXPECT_TRUE(buy(BuyType::GOLD));
    EXPECT_FALSE(buy(BuyType::DOLLAR));
    servers->setFault(Fault::SILENT, "buyItem");
    EXPECT_FALSE(buy(BuyType::GOLD));
    EXPECT_EQ(getGold(), 40);
    EXPECT_EQ(getItemCount(steps), 4);
    std::set<std::string> units; // told apart when phones synchronise
    for (const ItemRecord& unit : playerInfo().record.items.at(steps))
        units.insert(unit.objectId);
    EXPECT_EQ(units.size(), 4u);
}

} // namespace
