#include "app/ui/strength/buyStrengthUI.h"

#include "app/config/itemConfig.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/friends/mailHelper.h"
#include "app/network/rpcService.h"
#include "app/ui/strength/askForStrengthUI.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/controls/scrollView.h"
#include "engine/controls/tickBox.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

namespace {

class BuyStrengthTest : public WindowTest {
protected:
    BuyStrengthTest() {
        for (SellConfig& row : shopHelper().item)
            row.realPrice = 2; // for each point of energy
    }
    void open(int strength, bool isForLevel) {
        openScene();
        // Adds the difference, which may be negative, so that each case starts with exactly this
        // much energy whatever came before.
        strengthHelper().addStrength(strength - strengthHelper().getStrength());
        // The running recovery began 100 seconds ago, so the first countdown is 100 seconds short
        // of full steps.
        playerInfo().record.lastStrengthRecoverTime = machine.clock->seconds() - 100;
        BuyStrengthUI::Arguments arguments{.fromEnterLevel = isForLevel};
        // Without a level the callback stays unset, and entered can't change.
        if (isForLevel)
            arguments.enterLevel = [this] { ++entered; };
        uiManager().pushUi<BuyStrengthUI>(arguments);
        seconds(1);
    }
    std::string shown(const std::string& label) { return inWindow<Label>("panel/" + label).text(); }

    int entered = 0;
};

TEST_F(BuyStrengthTest, TellsWhatIsMissingAndLeadsOn) {
    // The countdowns fit 240 seconds a point: from 3 to a full 25 it is 22 * 240 - 100 = 5180
    // seconds, or 01:26:20. For a level it is 2 * 240 - 100 = 380 seconds, or 00:06:20, which
    // means 5 points are enough to play. Filling up costs 22 * 2 = 44 gold in both cases.
    const struct {
        int strength;
        bool isForLevel;
        const char* countDown; // null when there is enough
        const char* button;    // null when there is no button
        bool leadsOn;
    } cases[] = {
        {25, false, nullptr, nullptr, false},
        {25, true, nullptr, "buy_strength_tips_2", true},
        {7, true, nullptr, "buy_strength_tips_4", true},
        {3, true, "00:06:20", "Fill up: 44", false},
        {3, false, "01:26:20", "Fill up: 44", false},
    };
    for (const auto& [strength, isForLevel, countDown, button, leadsOn] : cases) {
        SCOPED_TRACE(std::to_string(strength) + (isForLevel ? " for a level" : ""));
        open(strength, isForLevel);
        EXPECT_EQ(shown("strength"), std::to_string(strength) + "/25");
        EXPECT_EQ(inWindow("panel/countDown").isVisible(), countDown != nullptr);
        if (countDown)
            EXPECT_EQ(shown("countDown"), countDown);
        EXPECT_EQ(inWindow("panel/recoverAll").isVisible(), button != nullptr);
        if (!button)
            continue;
        // When the button leads on, the table holds the key of a text. Otherwise it holds the
        // finished text with the price, and the picture stands beside it.
        EXPECT_EQ(shown("recoverAll/offer/text"), leadsOn ? getStr(button) : button);
        EXPECT_EQ(inWindow("panel/recoverAll/offer/pic").isVisible(), !leadsOn);
        if (!leadsOn)
            continue;
        entered = 0;
        tap(inWindow("panel/recoverAll"));
        // The level starts after the window has closed, not with the tap itself.
        EXPECT_EQ(entered, 0) << "only when the window has closed";
        seconds(1);
        EXPECT_EQ(entered, 1);
        EXPECT_TRUE(uiManager().isUiEmpty());
    }
}

// This window opens in place of a level. The servers refuse an old price, and then a new one stands there.
TEST_F(BuyStrengthTest, ANewPriceCanBeReadBeforeATapPaysIt) {
    int orders = 0;
    // Counts the orders and never answers them.
    rpcService().standIn = [&](const RpcService::Question& question) {
        orders += question.method.name == "buyItem";
    };
    addGold(1000);
    open(3, true);
    for (SellConfig& row : shopHelper().item)
        row.realPrice = 3;
    // The new prices take effect in the open window through this event. 22 missing points at 3
    // gold each make 66.
    eventBus().dispatch(eventType::shop_config_update);
    frames(2);
    EXPECT_EQ(shown("recoverAll/offer/text"), "Fill up: 66");
    // The price has only just changed, so this tap must not order anything. The same tap 0.8
    // seconds later does.
    tap(inWindow("panel/recoverAll"));
    EXPECT_EQ(orders, 0);
    seconds(0.8);
    tap(inWindow("panel/recoverAll"));
    EXPECT_EQ(orders, 1);
}

TEST_F(BuyStrengthTest, GoldFillsItUpAlsoWhenTheWindowHasGone) {
    std::function<void()> answer;
    rpcService().standIn = [&](const RpcService::Question& question) {
        // Keeps the answer, so the test can close the window while the order is still under way.
        if (question.method.name == "buyItem")
            answer = question.answer;
    };
    for (const bool isClosed : {false, true}) {
        // Exactly the price of 22 points at 2 gold each, so the check for 0 gold shows that the
        // order was paid once and in full.
        addGold(44 - getGold());
        open(3, true);
        entered = 0;
        tap(inWindow("panel/recoverAll"));
        if (isClosed) {
            tap(inWindow("panel/close"));
            seconds(1);
        }
        answer();
        seconds(1);
        EXPECT_EQ(strengthHelper().getStrength(), 25);
        EXPECT_EQ(getGold(), 0);
        EXPECT_TRUE(uiManager().isUiEmpty());
        // The energy arrives either way, but a player who has closed the window is not taken into
        // the level.
        EXPECT_EQ(entered, isClosed ? 0 : 1);
    }
}

TEST_F(BuyStrengthTest, EachPressDrinksABottleWhileThereAreAny) {
    constexpr int BOTTLES = 5;
    // Five bottles on top of the 3 points the window opens with. The energy of one bottle comes
    // from the item table, so the test holds when that changes.
    const int large = itemConfig().idEnum("daTi"), after = 3 + BOTTLES * itemConfig().getById(large)->energy;
    const std::string full = std::to_string(after) + "/25";
    receiveItems(newBagItem({{large, BOTTLES}}, ItemEvent::LEVEL_SUCCESS));
    open(3, false);
    EXPECT_TRUE(inWindow("panel/itembox2/midBuy").isVisible());
    // Remembers the place instead of the button, because largeBuy takes over from largeUse when
    // the last bottle is gone. Taps by place go on as a player's finger would.
    const Vec2 place = inWindow("panel/itembox3/largeUse").worldMiddle();
    // One press more than there are bottles. The sixth must not open the shop, although the button
    // to buy is there by then.
    for (int press = 0; press <= BOTTLES; ++press) {
        tap(place);
        seconds(0.1);
    }
    EXPECT_EQ(strengthHelper().getStrength(), after);
    EXPECT_EQ(getItemCount(large), 0);
    seconds(0.5);
    EXPECT_EQ(uiManager().getTopUI().moduleName, BuyStrengthUI::modulePath) << "the last press buys none";
    EXPECT_TRUE(inWindow("panel/itembox3/largeBuy").isVisible());
    // The energy itself is already complete, while the label is still on its way and needs more
    // time to reach the number.
    EXPECT_NE(shown("strength"), full) << "it counts up";
    seconds(1.5);
    EXPECT_EQ(shown("strength"), full);
    tap(inWindow("panel/itembox3/largeBuy"));
    seconds(1);
    EXPECT_EQ(uiManager().getTopUI().moduleName, "app.ui.buy.buyItemUI");
}

TEST_F(BuyStrengthTest, FriendsHelpWithEnergy) {
    // Energy that a friend has sent comes first, even when there is someone to ask, as in the
    // first case. Then come the friends who can be asked, and then the window for friends. Without
    // a network the player stays where he is.
    const struct {
        const char* what;
        bool hasNetwork, hasSent; // `hasSent`: a friend has sent energy
        std::vector<int64_t> canBeAsked;
        const char* window;
    } cases[] = {{"sent", true, true, {7}, "app.ui.mail.mailUI"},
                 {"can be asked", true, false, {7}, "app.ui.strength.askForStrengthUI"},
                 {"nobody to ask", true, false, {}, "app.ui.friend.friendUI"},
                 {"sent, no network", false, true, {}, BuyStrengthUI::modulePath},
                 {"no network", false, false, {}, BuyStrengthUI::modulePath}};
    for (const auto& [what, hasNetwork, hasSent, canBeAsked, window] : cases) {
        SCOPED_TRACE(what);
        rpcService().standIn = [&](const RpcService::Question& question) {
            if (!question.reply)
                return;
            namespace messages = clientToServerMsg;
            // Without a network the replies carry an error instead of staying away, so the window
            // gets its answer in every case.
            if (auto* const reply = dynamic_cast<messages::PlainResponse*>(question.reply.get());
                reply && !hasNetwork)
                reply->set_errorcode(static_cast<int>(ErrorCode::IO_ERROR));
            if (auto* const reply =
                    dynamic_cast<messages::GetFriendListForStrengthResponse*>(question.reply.get())) {
                reply->set_errorcode(static_cast<int>(hasNetwork ? ErrorCode::SUCCESS : ErrorCode::IO_ERROR));
                reply->mutable_accountids()->Assign(canBeAsked.begin(), canBeAsked.end());
            }
            question.answer();
        };
        open(3, false);
        mailHelper().setMails(hasSent ? std::vector{MailRecord{.type = MailType::GIVE_STRENGTH}}
                                      : std::vector<MailRecord>());
        tap(inWindow("panel/itembox1/smallBuy"));
        seconds(1);
        EXPECT_EQ(uiManager().getTopUI().moduleName, window);
        // Closes what the tap has opened. Where nothing was opened, this closes the energy window
        // itself, and the check of the button below is left out.
        uiManager().popUi();
        seconds(1);
        // The button must work again when the player comes back from the other window.
        if (window != BuyStrengthUI::modulePath)
            EXPECT_TRUE(inWindow<Button>("panel/itembox1/smallBuy").isEnabled());
    }
}

TEST_F(BuyStrengthTest, AllFriendsAreOnlyTickedWhenNobodyIsLeftOut) {
    friendHelper().addFriend({{.accountId = 7}, {.accountId = 8}});
    uiManager().pushUi<AskForStrengthUI>({{7, 8}});
    seconds(1);
    // The box for all friends follows the rows: with two friends ticked it is ticked, with one
    // left out it is not, and it returns when the last one is ticked again.
    const auto& all = inWindow<TickBox>("panel/checkBox");
    Node& row = *inWindow<ScrollView>("panel/scrollView").content().children().front();
    EXPECT_TRUE(all.isTicked());
    tap(part(row, "clickArea"));
    EXPECT_FALSE(all.isTicked());
    tap(part(row, "clickArea"));
    EXPECT_TRUE(all.isTicked());
}

} // namespace
