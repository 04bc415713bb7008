// Tests purchases, from the button to the goods, whatever the server answers.
#include "app/ui/buy/notEnoughGoldUI.h"
#include "app/ui/buy/windowSale.h"

#include "app/config/itemConfig.h"
#include "app/language/languageConfig.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/network/httpService.h"
#include "app/network/rpcService.h"
#include "app/sdk/bridge.h"
#include "app/ui/buy/buyBusiness.h"
#include "app/ui/buy/buyItemUI.h"
#include "app/ui/buy/payment.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/panel.h"
#include "engine/phone/phone.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/network/onlineTest.h"
#include "tests/app/ui/windowTest.h"
#include "tools/servers/items.h"
#include "tools/servers/orders.h"
#include "tools/servers/store.h"
#include "tools/servers/synchronize.h"

using namespace clientToServerMsg;

namespace {

// Searches the node itself and then its children, depth first. Only a label whose whole text
// matches counts, and a label that is there but invisible counts as well.
bool isShown(const Node& node, const std::string& text) {
    const auto* const label = dynamic_cast<const Label*>(&node);
    return (label && label->text() == text) ||
           std::ranges::any_of(node.children(), [&](const NodePtr& child) { return isShown(*child, text); });
}

// Plays both the phone's payment and the server that takes orders. Neither answers by itself: a
// test decides when by calling answerWith or answerPayment, so it can look at the state in
// between. Each test starts with 100 gold leaves.
class PurchaseTest : public WindowTest {
protected:
    explicit PurchaseTest(SystemKind system = SystemKind::OTHER) : WindowTest(system) {
        addGold(100);
        machine.phone.define("pay", [this](const Phone::Call& call) {
            payment = parseJson(call.text(0)).value;
            answerPayment = call.answer;
        });
        // Only orders are kept here; any other question stays unanswered. The request is copied,
        // while the reply stays shared with the asker, so that answerWith can fill it in later.
        // Only the latest reply and answer are remembered.
        rpcService().standIn = [this](const RpcService::Question& question) {
            if (question.method.name != "buyItem")
                return;
            orders.push_back(static_cast<const BuyItemRequest&>(*question.request));
            reply = std::static_pointer_cast<BuyItemResponse>(question.reply);
            answer = question.answer;
        };
    }
    void buy(WindowSale& sale, const SellConfig& goods) {
        sale.buy(*root().add(std::make_shared<Panel>(Size{200, 80})), goods);
    }
    // Needs an order that was made before, since the reply is null until then. A successful order
    // for gold brings the ordered item at once. Everything else gets an order id made from the
    // number of orders, so after orders.clear() the ids start again at "order 1".
    void answerWith(ErrorCode code) {
        reply->set_errorcode(static_cast<int>(code));
        if (code == ErrorCode::SUCCESS && orders.back().buytype() == static_cast<int>(BuyType::GOLD))
            reply->add_awarditems()->set_itemid(orders.back().itemid());
        else
            reply->set_orderid("order " + std::to_string(orders.size()));
        answer();
    }

    const int steps = itemConfig().idEnum("jia5Bu");
    // The kind of price is left at its default, which is gold: buying this row takes the 100
    // leaves of the fixture down to 60.
    const SellConfig row{.itemId = steps, .storeType = StoreType::IN_GAME, .realPrice = 40};
    std::vector<BuyItemRequest> orders;
    std::shared_ptr<BuyItemResponse> reply;
    std::function<void()> answer;
    Json payment; // the arguments with which the phone's payment was called
    Phone::Answer answerPayment;
};

TEST_F(PurchaseTest, CostsGoldOnlyWhenTheGoodsCome) {
    const struct {
        ErrorCode code;
        // The text that the player must see; null marks the case that succeeds.
        const char* tip;
    } cases[] = {{ErrorCode::IO_ERROR, "noNetwork"},
                 {ErrorCode::NOT_AVAILABLE, "buyErrorCode2"},
                 {static_cast<ErrorCode>(9999), "buyErrorCode"},
                 {ErrorCode::SUCCESS, nullptr}};
    int bought = 0;
    Life life{""};
    WindowSale sale{life, [&](const BuyRecord&) { ++bought; }};
    // The success has to be the last case, because the gold and the counter of purchases carry
    // over from one round to the next.
    for (const auto& [code, tip] : cases) {
        openScene();
        orders.clear();
        buy(sale, row);
        ASSERT_EQ(orders.size(), 1u);
        // While the order is unanswered, nothing has been taken yet.
        EXPECT_EQ(getGold(), 100);
        answerWith(code);
        EXPECT_EQ(bought, tip ? 0 : 1);
        EXPECT_EQ(getItemCount(steps), tip ? 0 : 1);
        // A failed order leaves all 100 leaves; the successful one costs 40, which leaves 60.
        EXPECT_EQ(getGold(), tip ? 100 : 60);
        if (tip)
            EXPECT_TRUE(isShown(*machine.stage.running(), getStr(tip))) << tip;
    }
}

TEST_F(PurchaseTest, AnOrderEndsOnlyTheGoldLeafClaimsThatItCarried) {
    // A reference to the live record, so the test sees what the purchase removes from it.
    std::vector<int>& claims = playerInfo().record.clientGold;
    claims = {3, 7};
    Life life{""};
    WindowSale sale{life, [](const BuyRecord&) {}};
    buy(sale, row);
    // Both claims, 3 and 7, travel with the order, so its success settles them.
    EXPECT_EQ(orders.back().goldsync().clientgold_size(), 2);
    claims.push_back(9); // from a level that was won meanwhile
    answerWith(ErrorCode::SUCCESS);
    // Clearing the whole list on success would lose the 9, which the server has not heard of yet.
    EXPECT_THAT(claims, testing::ElementsAre(9));
}

// Prices in money are counted in hundredths, so 199 is shown as 1.99, while gold is shown as it
// is. With 100 leaves, a price of 101 is refused before anything is ordered, and a price of
// exactly 100 is still affordable.
TEST_F(PurchaseTest, TheKindOfPriceDecidesWhatIsAskedFor) {
    const struct {
        BuyType buyType;
        int price;
        const char* text;
        bool isOrdered;
        // Orders for money never touch the gold, not even when they succeed. The affordable gold
        // row stands last because it empties the purse.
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
        buy(sale, {.itemId = steps, .storeType = StoreType::IN_GAME, .buyType = buyType, .realPrice = price});
        EXPECT_EQ(orders.size(), isOrdered ? 1u : 0u) << text;
        // An empty name means that no window is open. The window about missing gold appears
        // instead of an order, never along with one.
        EXPECT_EQ(uiManager().getTopUI().moduleName, isOrdered ? "" : NotEnoughGoldUI::modulePath);
        // The first case orders nothing, so there is no reply yet that could be filled in.
        if (isOrdered)
            answerWith(ErrorCode::SUCCESS);
        EXPECT_EQ(getGold(), goldAfter);
    }
}

TEST_F(PurchaseTest, GoodsThatComeLateStayInTheBag) {
    bool isHeard = false;
    {
        // The inner block ends both the life and the sale before the answer arrives, as when a
        // window closes while its order is under way.
        Life life{""};
        WindowSale sale{life, [&](const BuyRecord&) { isHeard = true; }};
        buy(sale, row);
    }
    answerWith(ErrorCode::SUCCESS);
    // Only the listener is dropped with its window. The goods and the price of 40 are still
    // booked, since the server has already sold them.
    EXPECT_FALSE(isHeard);
    EXPECT_EQ(getItemCount(steps), 1);
    EXPECT_EQ(getGold(), 60);
}

// While the first purchase is unanswered, the player taps in another window.
TEST_F(PurchaseTest, ASecondPurchaseWaitsForTheFirst) {
    // With 100 leaves and a first purchase for 40, a hammer for 60 is just affordable afterwards
    // and one for 61 is not.
    const auto hammer = [](int price) {
        return SellConfig{
            .itemId = itemConfig().idEnum("muChui"), .storeType = StoreType::ITEM, .realPrice = price};
    };
    const SellConfig energy{
        .itemId = itemConfig().idEnum("buTi"), .storeType = StoreType::USE, .realPrice = 1};
    // Optional, so that a case can end the second window's life while its purchase is still
    // waiting.
    std::optional<Life> second;
    // Each case taps twice, runs meanwhile and then answers the first order. The field orders
    // counts those of both windows together, gold is what remains at the end, told lists the
    // windows that heard of a purchase, and window is the one on top afterwards.
    const struct {
        const char* what;
        SellConfig goods;
        std::function<void()> meanwhile;
        ErrorCode firstAnswer;
        // Whether the second tap leads to an order is decided only after the first answer. The
        // same row once more shares the first order, so both windows are told but 40 is paid once.
        // If the first fails, a hammer for 61 is affordable after all, which leaves 39.
        size_t orders;
        // When nobody answers for 5.1 seconds, both purchases are given up: the gold stays at 100
        // and nobody is told, although the answer still arrives afterwards.
        int gold;
        std::vector<std::string> told;
        std::string_view window;
    } cases[] = {
        {"other goods", hammer(60), [] {}, ErrorCode::SUCCESS, 2, 0, {"first", "second"}, ""},
        {"the same once more", row, [] {}, ErrorCode::SUCCESS, 1, 60, {"first", "second"}, ""},
        {"too little gold is left",
         hammer(61),
         [] {},
         ErrorCode::SUCCESS,
         1,
         60,
         {"first"},
         NotEnoughGoldUI::modulePath},
        {"what saves the level has come",
         {.itemId = steps, .storeType = StoreType::IN_GAME, .realPrice = 30},
         [] {},
         ErrorCode::SUCCESS,
         1,
         60,
         {"first"},
         ""},
        {"the first comes to nothing", hammer(61), [] {}, ErrorCode::NOT_AVAILABLE, 2, 39, {"second"}, ""},
        {"the second window closes",
         hammer(60),
         [&] { second.reset(); },
         ErrorCode::SUCCESS,
         1,
         60,
         {"first"},
         ""},
        {"the energy has come",
         energy,
         [] { playerInfo().record.strength = 99; },
         ErrorCode::SUCCESS,
         1,
         60,
         {"first"},
         ""},
        {"nobody answers", hammer(60), [this] { seconds(5.1); }, ErrorCode::SUCCESS, 1, 100, {}, ""},
    };
    for (const auto& [what, goods, meanwhile, firstAnswer, count, gold, told, window] : cases) {
        SCOPED_TRACE(what);
        openScene();
        orders.clear();
        notes.clear();
        // The cases share one player, so gold and energy are put back by hand. Otherwise the costs
        // of one case would decide whether the next can afford its goods.
        playerInfo().record.gold = 100;
        playerInfo().record.strength = 0;
        Life first{""};
        // Ends the life of the case before, if it is still there, and begins a new one.
        second.emplace("");
        WindowSale firstSale{first, [this](const BuyRecord&) { notes.emplace_back("first"); }};
        WindowSale secondSale{*second, [this](const BuyRecord&) { notes.emplace_back("second"); }};
        buy(firstSale, row);
        buy(secondSale, goods);
        // The second tap must not have sent anything while the first order is open.
        EXPECT_EQ(orders.size(), 1u);
        meanwhile();
        answerWith(firstAnswer);
        // Only a second order may be answered here. Without this check, the first one would be
        // answered twice.
        if (orders.size() == 2)
            answerWith(ErrorCode::SUCCESS);
        EXPECT_EQ(orders.size(), count);
        EXPECT_EQ(getGold(), gold);
        EXPECT_EQ(notes, told);
        EXPECT_EQ(uiManager().getTopUI().moduleName, window);
    }
}

TEST_F(PurchaseTest, MoneyIsAskedForByThePhone) {
    Life life{""};
    bool isHeard = false;
    WindowSale sale{life, [&](const BuyRecord&) { isHeard = true; }};
    // The row comes from the shop's own table, so the price is compared with the table and not
    // with a fixed number.
    const auto& gold = *shopHelper().getSellConfig(itemConfig().idEnum("diamond35"), StoreType::GOLD);
    buy(sale, gold);
    EXPECT_EQ(orders.back().paycurrency(), "dollar");
    // Unlike a purchase for gold, this one isn't kept for later: even after the first is answered,
    // there is still only one order.
    buy(sale, *shopHelper().getSellConfig(itemConfig().idEnum("chaoZhibao"), StoreType::GIFT));
    // For an order in money, success only brings an order id. The phone's payment is called with
    // that id next.
    answerWith(ErrorCode::SUCCESS);
    EXPECT_EQ(orders.size(), 1u) << "the phone shows one payment at a time";
    EXPECT_EQ(payment["orderId"].text(), "order 1");
    EXPECT_EQ(payment["productId"].text(), "com.vostrel.quorvella.diamond35");
    // The phone gets the price as the table has it, in hundredths and without a decimal point.
    EXPECT_EQ(payment["price"].text(), std::to_string(gold.realPrice));
    EXPECT_EQ(payment["name"].text(), "35 gold leaves");
    EXPECT_EQ(getGold(), 100);
    EXPECT_FALSE(isHeard);
    answerPayment("1"); // the phone's answer alone must not bring the goods
    seconds(1);
    EXPECT_EQ(getGold(), 100);
}

// ---- A payment that comes to nothing ----

// A phone whose player can also pay by text message.
class SmsPurchaseTest : public PurchaseTest {
protected:
    SmsPurchaseTest() : PurchaseTest(SystemKind::ANDROID) {
        // The features must be defined before askFeatures is called below, because the game learns
        // from this reply that paying by text message is possible.
        machine.phone.define("getRuntimeFeature",
                             [](const Phone::Call& call) { call.reply(R"({"miguPay": true})"); });
        // Each call becomes one note, the method's name followed by its arguments with spaces
        // between them, as in "MiGuDoBilling 001 order 1".
        for (const auto* method : {"doBilling", "MiGuDoBilling"})
            machine.phone.define(method, [this, method](const Phone::Call& call) {
                notes.push_back(method);
                for (const Json& argument : call.arguments)
                    notes.back() += " " + argument.text();
            });
        bridge().askFeatures();
    }
    // Orders the pack for money without any window and answers at once, so the payment over the
    // channel has begun when this returns.
    void order(StoreType store, Channel channel) {
        requestGetItem({.storeType = store,
                        .itemId = itemConfig().idEnum("chaoZhibao"),
                        .buyType = BuyType::DOLLAR,
                        .totalPrice = 99,
                        .realPrice = 99,
                        .chargeType = channel});
        answerWith(ErrorCode::SUCCESS);
    }
    // The result takes effect in the frames that follow, so three of them pass before a test looks
    // at the stage.
    void phoneSays(const char* function, const char* result) {
        machine.phone.callsGame(function, result);
        frames(3);
    }
    // Hides the function of the same name above, which is why that one is called with the leading
    // colons.
    bool isShown(const char* key) { return ::isShown(*machine.stage.running(), getStr(key)); }
};

// Whether another way is offered depends on the goods as well as on the result: a cancelled
// payment for gold leaves leads to an offer, but the same for a gift only shows the text. A failed
// gift does get the offer.
TEST_F(SmsPurchaseTest, AFailedPaymentIsToldOrOfferedAnotherWay) {
    constexpr auto STORE = "onOppoPaymentCallBack", SMS = "onMiguPaymentCallBack";
    const struct {
        StoreType store;
        Channel channel;
        const char* function;
        const char* result;
        const char* text;
        const char* offer; // the other way to pay that is offered; null when only a text is shown
    } cases[] = {
        {StoreType::GIFT, Channel::VAREK, STORE, "Failed", "payfailedtip", "smspaytip"},
        {StoreType::GOLD, Channel::OPPO, STORE, "Cancelled", "cancelpaytip", "smspaytip"},
        {StoreType::GIFT, Channel::OPPO, STORE, "Cancelled", "cancelpaytip", nullptr},
        {StoreType::USE, Channel::OPPO, STORE, "Failed", "payfailedtip", nullptr},
        {StoreType::GOLD, Channel::VAREK, STORE, "Otherpay", "cancelpaytip", "smspaytip"},
        {StoreType::GIFT, Channel::MIGU, SMS, "Failed", "payfailedtip", "oppopaytip"},
    };
    for (const auto& [store, channel, function, result, text, offer] : cases) {
        SCOPED_TRACE(std::string(function) + " " + result);
        openScene();
        order(store, channel);
        phoneSays(function, result);
        EXPECT_TRUE(isShown(text));
        // A result belongs to one payment and is used up by it. When the phone repeats it, no
        // further dialog may be added to the scene.
        const size_t dialogs = machine.stage.running()->children().size();
        phoneSays(function, result);
        EXPECT_EQ(machine.stage.running()->children().size(), dialogs) << "the second time";
        // Both questions are checked in each case, so an offer of the wrong way fails too. Where
        // offer is null, neither may be shown.
        for (const auto* question : {"smspaytip", "oppopaytip"})
            EXPECT_EQ(isShown(question), offer && std::string(offer) == question) << question;
    }
    // From here on the other way is switched off, first text messages and then the store, so the
    // failure is told but nothing is offered in its place.
    shopHelper().isMiguPossible = false;
    openScene();
    order(StoreType::GIFT, Channel::VAREK);
    // This failure comes as the answer to the payment call itself and not through a callback. It
    // has to lead to the same text.
    answerPayment("2");
    frames(3);
    EXPECT_TRUE(isShown("payfailedtip"));
    EXPECT_FALSE(isShown("smspaytip"));
    shopHelper().isOppoPossible = false;
    openScene();
    order(StoreType::GIFT, Channel::MIGU);
    phoneSays("onMiguPaymentCallBack", "Failed");
    EXPECT_TRUE(isShown("payfailedtip"));
    EXPECT_FALSE(isShown("oppopaytip"));
}

TEST_F(SmsPurchaseTest, AnotherWayRepeatsTheOrderThatFailedOnce) {
    order(StoreType::GIFT, Channel::VAREK);
    requestGetItem(
        {.itemId = steps, .totalPrice = 40, .realPrice = 40}); // another purchase since then must not matter
    answerWith(ErrorCode::SUCCESS);
    // Leaves only the repeated order to look at, and starts the ids again at "order 1".
    orders.clear();
    phoneSays("onOppoPaymentCallBack", "Otherpay");
    ASSERT_EQ(orders.size(), 1u);
    // The pack was the one whose payment failed, so it must be repeated, and not the steps that
    // were bought for gold after it.
    EXPECT_EQ(orders[0].itemid(), itemConfig().idEnum("chaoZhibao"));
    EXPECT_EQ(orders[0].payid(), 2);
    answerWith(ErrorCode::SUCCESS);
    // There is exactly one call, over the other channel. It carries the carrier's code for the
    // pack at 99 and the id of the repeated order, not that of the failed one.
    EXPECT_THAT(notes, testing::ElementsAre("MiGuDoBilling 001 order 1"));
    // The second way has failed as well. Now the failure is only told; offering the first way
    // again would send the player round in circles.
    phoneSays("onMiguPaymentCallBack", "Failed");
    EXPECT_TRUE(isShown("payfailedtip"));
    EXPECT_FALSE(isShown("oppopaytip"));
    EXPECT_FALSE(paymentType().secondChargeFlag);
}

TEST_F(SmsPurchaseTest, EachSwitchRepeatsTheOrderOverItsChannel) {
    // Each event is paired with the phone's method that must be called once the repeated order is
    // answered.
    const std::pair<EventType<NoPayload>, const char*> cases[] = {
        {eventType::switch_migupay_handle, "MiGuDoBilling"},
        {eventType::switch_oppopay_handle, "doBilling"},
        {eventType::switch_meizupay_handle, "doBilling"},
        {eventType::switch_varekpay_handle, "pay"},
    };
    for (const auto& [event, method] : cases) {
        SCOPED_TRACE(event.name);
        // This order is what the switch repeats. Without a channel it leaves no payment open that
        // could be mistaken for the one after the event.
        order(StoreType::IN_GAME, Channel::NONE); // no payment begins
        // Whatever was recorded before the event must go, or an old call would pass for the new
        // one.
        notes.clear();
        payment = {};
        eventBus().dispatch(event);
        answerWith(ErrorCode::SUCCESS);
        // Calls of "pay" are recorded in payment and the two billing methods in notes. Since
        // payment was reset to something that is no object, an object there proves a new call.
        const std::string called = payment.isObject() ? "pay" : notes.empty() ? "" : notes[0];
        EXPECT_THAT(called, testing::StartsWith(method));
    }
}

// The pack was sold for gold leaves when the player chose three.
TEST_F(SmsPurchaseTest, APackThatIsNowPaidByTextMessageIsBoughtOnce) {
    // A reference into the shop's own table, so the changes below reach the window that is already
    // open.
    SellConfig& pack =
        *std::ranges::find(shopHelper().item, itemConfig().idEnum("changWanbao"), &SellConfig::itemId);
    uiManager().pushUi<BuyItemUI>({.itemId = pack.itemId, .storeType = pack.storeType});
    seconds(1);
    // The count starts at one, so two taps make it three.
    for (int i = 0; i < 2; ++i)
        tap(inWindow("panel/goods/add"));
    pack.buyType = BuyType::RMB;
    pack.realPrice = 600;
    eventBus().dispatch(eventType::shop_config_update);
    seconds(1);
    // The price on the button must be that of a single pack; three times the new price would show
    // that the old count was kept.
    EXPECT_EQ(inWindow<Label>("panel/button/offer/price").text(), shownPrice(pack));
    tap(inWindow("panel/button"));
    ASSERT_EQ(orders.size(), 1u);
    EXPECT_EQ(orders[0].buycount(), 1);
}

TEST_F(SmsPurchaseTest, AResultOfThePlayerBeforeDoesNothing) {
    order(StoreType::GOLD, Channel::VAREK);
    // Another player is loaded while the payment is still open.
    models().initFromDisk("another");
    openScene();
    // The result comes both as the answer to the call and through a callback, and neither may show
    // the new player a failure that isn't his.
    answerPayment("2");
    phoneSays("onMiguPaymentCallBack", "Failed");
    EXPECT_FALSE(isShown("payfailedtip"));
}

// The code depends on the item and the price together: the steps are "010" for 40 but "015" for
// 200. Pairs without a code of their own, such as the steps for 100, get "000".
TEST_F(PurchaseTest, CarriersKnowGoodsByTheirPrice) {
    const struct {
        const char* item;
        int price;
        const char* code;
    } cases[] = {{"chaoZhibao", 99, "001"}, {"jia5Bu", 40, "010"},   {"jia5Bu", 200, "015"},
                 {"jia5Bu", 400, "016"},    {"jia5Bu", 100, "000"},  {"chongPai", 10, "006"},
                 {"chongPai", 100, "011"},  {"diamond35", 99, "000"}};
    for (const auto& [item, price, code] : cases)
        EXPECT_EQ(payment::getBillingIndex({.itemId = itemConfig().idEnum(item), .realPrice = price}), code)
            << item << " " << price;
}

// ---- With servers ----

BuyItemRequest orderOf(const GetStoreInfoResponse::StoreItem& row) {
    // Orders a single unit, which is why the total price is the same as the price of one.
    BuyItemRequest order;
    order.set_itemid(row.itemid());
    order.set_storetype(row.storetype());
    order.set_buytype(row.buytype());
    order.set_buycount(1);
    order.set_realprice(row.realprice());
    order.set_totalprice(row.realprice());
    return order;
}

// Here real servers sell the goods, and the phone's payment only notes the order id. Whether an
// order was paid is reported to the servers separately through pay, so a test can put anything
// between the order and the money.
class OrderTest : public OnlineTest {
protected:
    // Two phones of the same social player, who share an account.
    std::unique_ptr<OnlinePhone> start(const std::string& name, const std::string& player = "player") {
        // The name chooses the phone's folder. Starting the same name again continues with what
        // that phone had stored, while another name is a fresh device.
        auto phone = std::make_unique<OnlinePhone>(folder / name, *servers);
        phone->machine.phone.define("pay", [this](const Phone::Call& call) {
            orderId = parseJson(call.text(0)).value["orderId"].text();
        });
        phone->logIn(player);
        phone->sync();
        sceneManager().openScene<EmptyScene>({});
        return phone;
    }
    static SellConfig goldPack() {
        return *shopHelper().getSellConfig(itemConfig().idEnum("diamond35"), StoreType::GOLD);
    }
    void orderGold(OnlinePhone& phone) {
        const SellConfig gold = goldPack();
        // The wait below looks for any id, so the one of an earlier order must be gone first.
        orderId.clear();
        requestGetItem({.storeType = gold.storeType,
                        .itemId = gold.itemId,
                        .buyType = gold.buyType,
                        .totalPrice = gold.realPrice,
                        .realPrice = gold.realPrice},
                       {[this](PurchaseStep step) { steps.push_back(step); }});
        EXPECT_TRUE(phone.waitFor([&] { return !orderId.empty(); }));
    }
    // Reports a payment as the payment service does.
    int pay(OnlinePhone& phone, const std::string& order) {
        // Stays empty until the web server has answered. If that never happens, the result is 0,
        // which is no valid status.
        std::optional<int> status;
        httpService::request("http://127.0.0.1:" + std::to_string(servers->webPort()) +
                                 "/payment?orderId=" + order,
                             [&](const HttpResponse& response) { status = response.status; });
        EXPECT_TRUE(phone.waitFor([&] { return status.has_value(); }));
        return status.value_or(0);
    }
    bool hasGold(OnlinePhone& phone, int gold) {
        // Waits for at least this much and then compares exactly, so goods that came twice fail
        // the test as well.
        return phone.waitFor([=] { return getGold() >= gold; }) && getGold() == gold;
    }

    std::string orderId;
    std::vector<PurchaseStep> steps;
};

// Follows two orders through a refusal, a full disk, a lost answer and two killed games. The
// servers may tell of a paid order several times, but the phone must add its goods once.
TEST_F(OrderTest, WhatWasPaidForComesOnce) {
    int bought = 0, price = 0;
    {
        const auto phone = start("phone");
        bought = goldPack().award.front().count;
        price = goldPack().realPrice;
        orderGold(*phone);
        phone->sync();
        EXPECT_EQ(getGold(), 0) << "not paid";
        servers->setFault(Fault::REFUSED, "web");
        EXPECT_EQ(pay(*phone, orderId), 500);
        servers->setFault(Fault::NONE, "web");
        const std::filesystem::path beside = folder / "accounts.new";
        std::filesystem::create_symlink("/dev/full", beside); // the servers' disk is full
        // The payment couldn't be stored, so it must not be confirmed. The 500 tells the payment
        // service to try again, and the next attempt succeeds.
        EXPECT_EQ(pay(*phone, orderId), 500);
        std::filesystem::remove(beside);
        EXPECT_EQ(pay(*phone, orderId), 200);
        EXPECT_TRUE(hasGold(*phone, bought));
        EXPECT_THAT(steps, testing::ElementsAre(PurchaseStep::ORDERED, PurchaseStep::BOUGHT));
        EXPECT_EQ(pay(*phone, orderId), 200) << "told twice";
        // An order id starts with its account, up to the first dash. This makes an id of an
        // existing account with a number that it never had.
        const std::string account = orderId.substr(0, orderId.find('-'));
        EXPECT_EQ(pay(*phone, account + "-99"), 404) << "never ordered";
        servers->setFault(Fault::CUT, "synchronizeRequest"); // the answer to the confirmation gets lost
        phone->sync();
        servers->setFault(Fault::NONE, "synchronizeRequest");
        // The servers haven't necessarily settled the order after the lost answer, so it may come
        // up again here; the gold must stay the same.
        phone->sync();
        EXPECT_EQ(getGold(), bought);

        orderGold(*phone);
    } // the game is killed while the player pays
    // No phone is running now, so the second payment is entered into the account directly.
    servers->visit([&](Accounts& accounts) {
        EXPECT_TRUE(takePayment(*accounts.all.mutable_accounts(0), orderId));
        // Two orders were paid, and the repeated reports of the first did not count again.
        EXPECT_EQ(accounts.all.accounts(0).payamount(), 2 * price);
    });
    {
        const auto phone = start("phone");
        EXPECT_TRUE(hasGold(*phone, 2 * bought));
    } // the game is killed before it could confirm the order
    const auto phone = start("phone");
    // These rounds confirm the second order. Afterwards the phone has nothing left to report, and
    // its goods haven't been added again.
    phone->sync();
    phone->sync();
    EXPECT_EQ(getGold(), 2 * bought);
    EXPECT_THAT(playerInfo().record.receivedOrders, testing::IsEmpty());
}

TEST_F(OrderTest, GoodsBelongToTheAccountThatOrderedThem) {
    {
        const auto phone = start("phone");
        orderGold(*phone);
        // The same phone now plays for another account, while the order still belongs to the
        // first.
        phone->logIn("somebody else");
        phone->sync();
        EXPECT_EQ(pay(*phone, orderId), 200);
        phone->sync();
        EXPECT_EQ(getGold(), 0);
    }
    // A different phone of the first player gets the goods, because they wait at the account and
    // not at the device.
    const auto other = start("another phone");
    other->sync();
    EXPECT_TRUE(hasGold(*other, goldPack().award.front().count));
}

TEST_F(OrderTest, ThePrivilegePackIsSoldOnceAndRaisesTheLimit) {
    const auto phone = start("phone");
    const int pack = itemConfig().idEnum("chaoZhibao");
    // Copied, since the shop drops the row once the pack is bought, and its award is still needed
    // for the last checks.
    const SellConfig row = *shopHelper().getSellConfig(pack, StoreType::GIFT);
    shopHelper().sync();
    requestGetItem({.storeType = StoreType::GIFT,
                    .itemId = pack,
                    .buyType = BuyType::DOLLAR,
                    .totalPrice = row.realPrice,
                    .realPrice = row.realPrice});
    ASSERT_TRUE(phone->waitFor([&] { return !orderId.empty(); }));
    pay(*phone, orderId);
    EXPECT_TRUE(phone->waitFor([] { return strengthHelper().getMaxStrength() == 30; }));
    // The pack may be bought once, so its row must vanish from the shop on the phone too.
    EXPECT_TRUE(phone->waitFor([=] { return !shopHelper().getSellConfig(pack, StoreType::GIFT); }));
    EXPECT_EQ(getItemCount(row.award.front().itemId), row.award.front().count);
    phone->sync();
    // Synchronising again must not bring back the old limit.
    EXPECT_EQ(strengthHelper().getMaxStrength(), 30);
}

// A changed table may do that, and pack energy with other goods. The player has as much energy as he can
// have.
TEST_F(OrderTest, WhateverIsSoldForMoneyComes) {
    const int energy = itemIdOf("tiLi");
    GetStoreInfoResponse table = storeTable();
    // Adds seven units of energy to the first row's goods, to have a pack that mixes energy with
    // other things.
    table.mutable_item(0)->add_award()->set_itemid(energy);
    table.mutable_item(0)->mutable_award()->rbegin()->set_count(7);
    // With prices in money, no row can be had without a payment.
    for (auto& row : *table.mutable_item())
        row.set_buytype(static_cast<int>(BuyType::DOLLAR));
    const auto phone = start("phone");
    std::map<int, int> bought;
    // Energy and both kinds of leaves have counters of their own and are not counted in the bag.
    const auto owned = [&](int itemId) {
        return itemId == energy                ? strengthHelper().getStrength()
               : itemId == itemIdOf("jinYeZi") ? getGold()
               : itemId == itemIdOf("lvYeZi")  ? getSilver()
                                               : getItemCount(itemId);
    };
    // Sells and pays each row of the table on the servers, without the phone knowing. All goods
    // then arrive together with the next synchronisation.
    servers->visit([&](Accounts& accounts) {
        serverData::Account& account = *accounts.all.mutable_accounts(0);
        for (const auto& row : table.item()) {
            BuyItemResponse sold;
            GoodsStore(false, table).sell(account, orderOf(row), sold);
            EXPECT_TRUE(takePayment(account, sold.orderid()));
            // A row of this store brings one unit of energy by itself, besides its awards.
            bought[energy] += row.storetype() == static_cast<int>(StoreType::USE);
            for (const commonMessage::AwardItem& award : row.award())
                bought[award.itemid()] += award.count();
        }
    });
    // Read before the phone synchronises, so that only what the orders brought is compared.
    std::map<int, int> before;
    for (const auto& [itemId, count] : bought)
        before[itemId] = owned(itemId);
    phone->sync();
    // Each row was one order, so everything has arrived when the phone knows as many orders as the
    // table has rows.
    EXPECT_TRUE(
        phone->waitFor([&] { return std::ssize(playerInfo().record.knownOrders) == table.item_size(); }));
    for (const auto& [itemId, count] : bought)
        EXPECT_EQ(owned(itemId) - before[itemId], count) << itemConfig().getById(itemId)->codename;
}

// A changed table may sell the pack for gold leaves.
TEST_F(PurchaseTest, ThePrivilegePackIsSoldAndPaidInOneStepAlsoForGold) {
    const int pack = itemConfig().idEnum("chaoZhibao");
    GetStoreInfoResponse table;
    auto& row = *table.add_item();
    row.set_itemid(pack);
    row.set_storetype(static_cast<int>(StoreType::GIFT));
    row.set_buytype(static_cast<int>(BuyType::GOLD));
    row.set_realprice(90);
    row.set_originalprice(90);
    row.set_discount(100);
    row.set_limitcount(1);
    const GoodsStore store(false, table);
    serverData::Account account;
    account.set_maxstrength(25);
    bool isLost = true; // the answer to the order
    rpcService().standIn = [&](const RpcService::Question& question) {
        if (auto* const sold = dynamic_cast<BuyItemResponse*>(question.reply.get())) {
            store.sell(account, static_cast<const BuyItemRequest&>(*question.request), *sold);
            // The servers have already noted the sale at this point, but the phone is told of an
            // error.
            if (isLost)
                sold->set_errorcode(static_cast<int>(ErrorCode::IO_ERROR));
        } else if (auto* const told = dynamic_cast<GetStoreInfoResponse*>(question.reply.get()))
            store.tell(account, *told);
        else if (auto* const synced = dynamic_cast<SynchronizeResponse*>(question.reply.get()))
            synchronize(account, static_cast<const SynchronizeRequest&>(*question.request), *synced);
        question.answer();
    };
    shopHelper().sync();
    seconds(1);
    // The first round loses the answer and the second gets it. What the lost one left on the
    // account must not cost anything or raise the limit.
    for (const bool isBought : {false, true}) {
        isLost = !isBought;
        requestGetItem({.storeType = StoreType::GIFT, .itemId = pack, .totalPrice = 90, .realPrice = 90});
        seconds(1);
        bool isSynced = false; // waits for the disk
        syncHelper().syncAll([&](ErrorCode) { isSynced = true; });
        while (!isSynced)
            frames(1);
        frames(1);
        // After the lost answer, phone and account both still have 100 leaves and a limit of 25.
        // After the second round both have 100 - 90 = 10, the limit is 30 and the offer is gone.
        EXPECT_EQ(getGold(), isBought ? 10 : 100);
        EXPECT_EQ(account.gold(), getGold());
        EXPECT_EQ(strengthHelper().getMaxStrength(), isBought ? 30 : 25);
        EXPECT_EQ(shopHelper().getSellConfig(pack, StoreType::GIFT) == nullptr, isBought);
    }
}

// It reports both orders as received, but only gold leaves are on the phone.
TEST(GoodsStore, APhoneCantPayMoneyByItself) {
    // The first offer is sold for gold leaves and the second for money. Everything else is done
    // alike for both.
    for (const auto& [offer, isForGold] : {std::pair("tequanlibaoB", true), {"tililibao1", false}}) {
        const auto& row = *std::ranges::find(storeTable().item(), itemIdOf(offer),
                                             &GetStoreInfoResponse::StoreItem::itemid);
        serverData::Account account;
        account.mutable_offers()->set_pack(offer);
        BuyItemResponse sold;
        GoodsStore(false).sell(account, orderOf(row), sold);
        EXPECT_EQ(account.offers().pack(), offer) << "the answer may still get lost";

        SynchronizeRequest report;
        // The phone claims to have received the order. That settles a price in gold, but for money
        // the order stays unpaid and the offer stays open until a payment is reported.
        report.add_receivedorders(sold.orderid());
        SynchronizeResponse reply;
        synchronize(account, report, reply);
        EXPECT_EQ(account.offers().pack().empty(), isForGold);
        EXPECT_EQ(account.payamount(), 0);
        EXPECT_EQ(account.unpaid_size(), isForGold ? 0 : 1);
    }
}

// Whoever only orders would fill the servers' disk.
TEST(Orders, TheOldestUnpaidOnesAreForgotten) {
    serverData::Account account;
    std::vector<std::string> ids;
    // Of 60 orders the latest 50 are kept, so ids[0] to ids[9] are gone and ids[10] is the oldest
    // that can still be paid.
    for (int count = 0; count < 60; ++count)
        ids.push_back(addUnpaidOrder(account, {}, {}));
    EXPECT_EQ(account.unpaid_size(), 50);
    EXPECT_FALSE(payOrder(account, ids[9], PaidWith::MONEY));
    EXPECT_TRUE(payOrder(account, ids[10], PaidWith::MONEY));
}

TEST_F(OrderTest, TheServersSellForTheirOwnPrices) {
    const auto phone = start("phone");
    const int steps = itemConfig().idEnum("jia5Bu");
    const int right = shopHelper().getSellConfig(steps, StoreType::IN_GAME)->realPrice;
    // Enough for three units. Two are bought, and what remains covers the single unit that is
    // tried at the end, so that one doesn't fail for lack of gold.
    addGold(3 * right);
    // Waits until the purchase has ended in one way or another, and is true only if the goods were
    // bought.
    const auto buy = [&](int price, int count, int total) {
        std::optional<PurchaseStep> end;
        requestGetItem({.storeType = StoreType::IN_GAME,
                        .itemId = steps,
                        .totalPrice = total,
                        .realPrice = price,
                        .buyCount = count},
                       {[&](PurchaseStep step) { end = step; }});
        EXPECT_TRUE(phone->waitFor([&] { return end.has_value(); }, 1.0 / 600));
        return end == PurchaseStep::BOUGHT;
    };
    EXPECT_TRUE(buy(right, 2, 2 * right));
    // The total fits the count here, but the price isn't the servers' own. In the next line the
    // price is right and the total covers only one of two units.
    EXPECT_FALSE(buy(1, 2, 2));
    EXPECT_FALSE(buy(right, 2, right));
    EXPECT_FALSE(buy(right, 0, 0));
    EXPECT_FALSE(buy(right, 100, 100 * right));
    servers->setFault(Fault::SILENT, "buyItem");
    EXPECT_FALSE(buy(right, 1, right));
    // Only the first purchase was charged: three times the price minus two leaves one. The refused
    // and the unanswered ones cost nothing.
    EXPECT_EQ(getGold(), right);
    EXPECT_EQ(getItemCount(steps), 2);
    // Each item must be different, since phones compare them when they synchronise.
    std::set<std::string> units;
    for (const ItemRecord& unit : playerInfo().record.items.at(steps))
        units.insert(unit.objectId);
    EXPECT_EQ(units.size(), 2u);
}

} // namespace
