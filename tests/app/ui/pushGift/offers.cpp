// Tests offers and gifts over time, from the server's answers to the windows.
#include "app/config/itemConfig.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/offers/activitysHelper.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/network/rpcService.h"
#include "app/ui/activities/secondDayGiftUI.h"
#include "app/ui/buy/shopUI.h"
#include "app/ui/newbieGift/newbieGiftUI.h"
#include "app/ui/pushGift/activeGiftUI.h"
#include "app/ui/pushGift/pushPrivateGiftUI.h"
#include "app/ui/pushGift/saleGiftUI.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

using clientToServerMsg::AwardResponse;
using clientToServerMsg::Day2ActivityInfoResponse;
using clientToServerMsg::GetNewbieGiftResponse;
using clientToServerMsg::GetPushGiftResponse;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int HOUR = 3600, DAY = 24 * HOUR;

// Plays the server for the offer helpers and windows. Each request is noted by name in asked, its
// reply is filled by answer, and the question is answered at once. Tests then move the clock or
// tap buttons and look at the window on top.
class OffersTest : public WindowTest {
protected:
    OffersTest() {
        playerInfo().record.needServerData = false; // otherwise, orders would have to wait for the server
        rpcService().standIn = [this](const RpcService::Question& question) {
            asked.emplace_back(question.method.name);
            if (!question.reply)
                return;
            // While no answer is set, the reply goes back just as the request made it.
            if (answer)
                answer(*question.reply);
            question.answer();
        };
    }

    // Sets the server's answer to the next requests. All others find no network.
    template <typename Reply>
    void answerWith(std::function<void(Reply&)> fill) {
        // The function stays in force until answer is set again, so it owns its copy of fill.
        // Replies of another type get IO_ERROR by reflection, which needs an int32 field named
        // errorCode in each message that is asked for.
        answer = [fill = std::move(fill)](google::protobuf::Message& reply) {
            if (auto* const wanted = dynamic_cast<Reply*>(&reply))
                return fill(*wanted);
            const auto* const errorCode = reply.GetDescriptor()->FindFieldByName("errorCode");
            reply.GetReflection()->SetInt32(&reply, errorCode, static_cast<int>(ErrorCode::IO_ERROR));
        };
    }
    // Lets the server offer a pack with the prices and awards of its row in the shop table, so the
    // pack must have a PUSH_GIFT row there. With isNew the offer replaces those that run; without
    // it, it joins them.
    void beOffered(PushGiftType type, std::string_view pack, int seconds = DAY, bool isNew = true) {
        const SellConfig row = *shopHelper().getSellConfig(itemConfig().idEnum(pack), StoreType::PUSH_GIFT);
        answerWith<GetPushGiftResponse>([=](GetPushGiftResponse& reply) {
            reply.set_hasgift(true);
            reply.set_gifttype(static_cast<int>(type));
            reply.set_isfirstrequest(isNew);
            reply.set_remaintime(seconds);
            auto& gift = *reply.mutable_pushgiftinfo();
            gift.set_itemid(row.itemId);
            gift.set_buytype(static_cast<int>(row.buyType));
            gift.set_realprice(row.realPrice);
            gift.set_originalprice(row.originalPrice);
            gift.set_discount(row.discount);
            for (const AwardItem& award : row.award) {
                // The award just added is the last one, so rbegin() reaches the same entry to set
                // its count.
                gift.add_award()->set_itemid(award.itemId);
                gift.mutable_award()->rbegin()->set_count(award.count);
            }
        });
        // The helper takes up the offer only by asking for it, and the frame lets the answer take
        // effect before the test goes on.
        pushGiftHelper().sync();
        frames(1);
    }
    static std::string_view top() { return uiManager().getTopUI().moduleName; }
    // The name must belong to a label in the top window: there is no check for a missing node, and
    // another type of node throws std::bad_cast.
    std::string text(std::string_view name) { return dynamic_cast<Label&>(*find(name)).text(); }
    Node* find(std::string_view name) { return find(uiManager().getTopUI().ui->view(), name); }
    // Searches depth first, so of several nodes with the same name the first one in child order
    // wins. Returns null if there is none.
    static Node* find(Node& node, std::string_view name) {
        if (node.name == name)
            return &node;
        for (const NodePtr& child : node.children())
            if (Node* const found = find(*child, name))
                return found;
        return nullptr;
    }

    std::vector<std::string> asked;
    std::function<void(google::protobuf::Message&)> answer;
};

TEST_F(OffersTest, OneRunsAtATimeUntilItIsBoughtOrOver) {
    beOffered(PushGiftType::PRIVATE_GIFT, "tequanlibaoA", HOUR);
    EXPECT_TRUE(pushGiftHelper().isPrivateAlone());
    // Not a first request, so the private gift keeps running beside this one and stays the one
    // shown until its hour is over.
    beOffered(PushGiftType::STRONGTH_GIFT, "tililibao1", DAY, false);
    EXPECT_FALSE(pushGiftHelper().isPrivateAlone());
    EXPECT_EQ(pushGiftHelper().shownType(), PushGiftType::PRIVATE_GIFT);
    clock->advance(HOUR);
    EXPECT_EQ(pushGiftHelper().shownType(), PushGiftType::PRIVATE_GIFT); // for one last second
    clock->advance(1);
    EXPECT_EQ(pushGiftHelper().shownType(), PushGiftType::STRONGTH_GIFT);

    // A purchase hides the offers without deleting them: shownType() is empty while the record of
    // the energy gift is still there.
    pushGiftHelper().isGiftBought = true;
    answerWith<GetPushGiftResponse>([](GetPushGiftResponse&) {}); // an empty answer changes nothing
    pushGiftHelper().sync();
    frames(1);
    EXPECT_FALSE(pushGiftHelper().shownType());
    EXPECT_TRUE(pushGiftHelper().getPushGiftInfo(PushGiftType::STRONGTH_GIFT));
    beOffered(PushGiftType::PRIVATE_GIFT, "tequanlibaoB");
    EXPECT_TRUE(pushGiftHelper().isPrivateAlone()); // the new offer ends all others
}

TEST_F(OffersTest, WhatCantBeSoldIsNoOffer) {
    // The server claims a gift with a price, yet the helper must not keep it.
    answerWith<GetPushGiftResponse>([](GetPushGiftResponse& reply) {
        reply.set_hasgift(true);
        reply.set_gifttype(1);
        reply.mutable_pushgiftinfo()->set_itemid(99);
        reply.mutable_pushgiftinfo()->set_buytype(2);
        reply.mutable_pushgiftinfo()->set_realprice(10);
    });
    pushGiftHelper().sync();
    frames(1);
    EXPECT_THAT(pushGiftHelper().gifts, IsEmpty());
}

TEST_F(OffersTest, ThePrivateGiftComesByItselfEveryThreeHours) {
    constexpr PushGiftType PRIVATE = PushGiftType::PRIVATE_GIFT;
    EXPECT_FALSE(pushGiftHelper().isPopupGiftUI(PRIVATE));
    beOffered(PRIVATE, "tequanlibaoA");
    EXPECT_TRUE(pushGiftHelper().isPopupGiftUI(PRIVATE));
    // Marks the gift as already shown, so from here on only the waiting time decides.
    pushGiftHelper().hasPopupGift.insert(PRIVATE);
    // A gift is due once more than three hours have passed: not at 10800 seconds, but at 10801.
    // Being told true starts the wait anew, so the next question at the same moment gets false.
    // Each step may therefore ask only once.
    const std::pair<int, bool> cases[] = {
        {3 * HOUR, false}, {1, true}, {0, false}, {3 * HOUR, false}, {1, true}};
    for (const auto& [passed, isDue] : cases) {
        clock->advance(passed);
        EXPECT_EQ(pushGiftHelper().isPopupGiftUI(PRIVATE), isDue);
    }
}

TEST_F(OffersTest, OtherOffersComeByThemselvesByTheirOwnRules) {
    PushGiftHelper& gifts = pushGiftHelper();
    // Every call flips the answer, even though no such offer has been made.
    for (const bool isDue : {true, false, true})
        EXPECT_EQ(gifts.isPopupGiftUI(PushGiftType::MORESTEPS_GIFT), isDue);

    EXPECT_FALSE(gifts.isPopupGiftUI(PushGiftType::STRONGTH_GIFT)) << "there is none";
    beOffered(PushGiftType::STRONGTH_GIFT, "tililibao1");
    EXPECT_TRUE(gifts.isPopupGiftUI(PushGiftType::STRONGTH_GIFT));
    // Unlike the private gift, this one checks for the mark, and once it is set the gift doesn't
    // come by itself again.
    gifts.hasPopupGift.insert(PushGiftType::STRONGTH_GIFT);
    EXPECT_FALSE(gifts.isPopupGiftUI(PushGiftType::STRONGTH_GIFT));

    // The same limit as for the private gift: the first question is free, and a true answer starts
    // three hours in which the next ones get false.
    for (const auto& [passed, isDue] : {std::pair(0, true), {3 * HOUR, false}, {1, true}, {0, false}}) {
        clock->advance(passed);
        EXPECT_EQ(gifts.isBeyondCoolDownTime(), isDue);
    }
}

TEST_F(OffersTest, AnOfferShowsItsPriceAndEndsWithItsTime) {
    // Has to happen before beOffered, which copies the row. With the same prices everywhere the
    // texts don't depend on the table: 600 and 1200 are shown as $6.00 and $12.00, and the
    // difference as $6.
    for (SellConfig& row : shopHelper().item) {
        row.realPrice = 600;
        row.originalPrice = 1200;
    }
    // These are 90061 seconds, shown as 25:01:01, so the hours run past 24 and don't turn into
    // days.
    beOffered(PushGiftType::PRIVATE_GIFT, "jia5bulibao6", DAY + HOUR + 61);
    int closed = 0;
    Life life{""};
    life.on(eventType::private_gift_close_handle, [&] { ++closed; });
    uiManager().pushUi<PushPrivateGiftUI>();
    seconds(1);
    EXPECT_EQ(text("price") + " " + text("originalPrice") + " " + text("voucherCount"), "$6.00 $12.00 -$6");
    EXPECT_EQ(text("time"), "25:01:01");
    tap(*find("close"));
    seconds(1);
    EXPECT_EQ(closed, 1);

    uiManager().pushUi<PushPrivateGiftUI>();
    seconds(1);
    // The window also closes when its time runs out, but without the event that the close button
    // sends, so the count stays at 1.
    clock->advance(2 * DAY);
    seconds(0.5);
    EXPECT_TRUE(uiManager().isUiEmpty());
    EXPECT_EQ(closed, 1);
}

TEST_F(OffersTest, APressedGiftTellsWhatItDoesOnce) {
    beOffered(PushGiftType::PRIVATE_GIFT, "tequanlibaoA");
    uiManager().pushUi<PushPrivateGiftUI>();
    seconds(1);
    // Tips are added straight to the window's view, so its number of children tells how many are
    // open.
    Node& window = uiManager().getTopUI().ui->view();
    const size_t still = window.children().size();
    Node& icon = part(*find("contentBg"), "1");
    tap(icon);
    seconds(0.2);
    // A second tap while the tip is open must not add another, or the count below would be two
    // higher. The tip then goes by itself.
    tap(icon);
    seconds(1);
    EXPECT_EQ(window.children().size(), still + 1);
    seconds(0.5);
    EXPECT_EQ(window.children().size(), still);
}

// Both ways out of the window, the close button and the end of the time, have to send the same
// event exactly once, so that the game goes on to what it had put off for the offer.
TEST_F(OffersTest, WhoeverLeavesATimedOfferGoesOnToWhatWaits) {
    const struct {
        PushGiftType type;
        const char* pack;
        bool isOver; // whether the time of the offer is over; otherwise the player closes the window
        const char* event;
    } cases[] = {{PushGiftType::STRONGTH_GIFT, "tililibao1", false, "energy"},
                 {PushGiftType::STRONGTH_GIFT, "tililibao1", true, "energy"},
                 {PushGiftType::MORESTEPS_GIFT, "jia5bulibao1", false, "steps"},
                 {PushGiftType::MORESTEPS_GIFT, "jia5bulibao1", true, "steps"}};
    Life life{""};
    std::vector<std::string> events;
    life.on(eventType::notenough_strength_handle, [&] { events.emplace_back("energy"); });
    life.on(eventType::game_lose_handle, [&] { events.emplace_back("steps"); });
    for (const auto& [type, pack, isOver, event] : cases) {
        events.clear();
        // A fresh offer for each case, because the case before may have let the time run out.
        beOffered(type, pack);
        uiManager().pushUi<ActiveGiftUI>({.type = type});
        seconds(1);
        // One second more than the offer lasts, since an offer still counts in its last second.
        if (isOver)
            clock->advance(DAY + 1);
        else
            tap(*find("close"));
        seconds(1);
        EXPECT_THAT(events, ElementsAre(event));
        EXPECT_TRUE(uiManager().isUiEmpty());
    }
}

TEST_F(OffersTest, ThePackCountsItsBuyersOn) {
    const auto open = [&] {
        uiManager().pushUi<SaleGiftUI>();
        seconds(1);
        // Only the first five characters are compared, which hold the number of buyers.
        return text("AtlasLabel_1").substr(0, 5);
    };
    EXPECT_EQ(open(), "50000");
    // Two minutes bring two more buyers. Opening the window again goes on from 50002 and doesn't
    // start over at 50000.
    seconds(120);
    EXPECT_EQ(text("AtlasLabel_1").substr(0, 5), "50002");
    tap(*find("close"));
    seconds(1);
    EXPECT_EQ(open(), "50002");
    // The flag is set before the event goes out, as after a real purchase, and the window then has
    // to close by itself.
    pushGiftHelper().isPackBought = true;
    eventBus().dispatch(eventType::pushgift_buysucc_handle);
    seconds(1);
    EXPECT_TRUE(uiManager().isUiEmpty());
}

TEST_F(OffersTest, TheShopOpensWithOneOffer) {
    // Starts from a new scene each time, so a window left by the previous call can't be mistaken
    // for the one that opens now.
    const auto open = [&](std::optional<ShopPage> page = {}) {
        openScene();
        uiManager().pushUi<ShopUI>({.showPage = page});
        seconds(2);
        return top();
    };
    beOffered(PushGiftType::PRIVATE_GIFT, "tequanlibaoA", HOUR);
    levelInfo().win(12, 3, 1000);
    EXPECT_EQ(open(), PushPrivateGiftUI::modulePath);
    // After level 13 the pack goes before the private gift, although that one is still running.
    // Once the pack is bought the private gift is next, and when its hour is over the shop opens
    // alone.
    levelInfo().win(13, 3, 1000);
    EXPECT_EQ(open(), SaleGiftUI::modulePath);
    EXPECT_EQ(open(), SaleGiftUI::modulePath) << "each time";
    pushGiftHelper().isPackBought = true;
    EXPECT_EQ(open(), PushPrivateGiftUI::modulePath);
    clock->advance(HOUR);
    EXPECT_EQ(open(), ShopUI::modulePath);
    EXPECT_TRUE(inWindow("panel/libaoChildBox").isVisible());

    // Now the shop is asked for a page and finds the flag set. It has to open without an offer on
    // top and show another box than the one it showed without a page.
    activitysHelper().hasLedToShop = true;
    EXPECT_EQ(open(ShopPage::DAOJU), ShopUI::modulePath);
    EXPECT_TRUE(inWindow("panel/diamondChildBox").isVisible());
}

TEST_F(OffersTest, TheSecondDayLeadsToWhatIsBestToBuy) {
    // The offer of the second day has to run for its window to lead anywhere, so it is set here
    // without asking the server.
    activitysHelper().activity = {OfferTime(DAY)};
    beOffered(PushGiftType::PRIVATE_GIFT, "tequanlibaoA");
    const auto go = [&] {
        uiManager().pushUi<SecondDayGiftUI>();
        seconds(1);
        tap(*find("ok"));
        seconds(1);
        // Copied because top() is only a view, and clean() removes the window it was taken from.
        const std::string next(top());
        uiManager().clean();
        return next;
    };
    EXPECT_EQ(go(), "app.ui.pushGift.saleGiftUI");
    pushGiftHelper().isPackBought = true;
    EXPECT_EQ(go(), "app.ui.pushGift.pushPrivateGiftUI");
    EXPECT_FALSE(activitysHelper().hasLedToShop);
    // The first two rounds led to the pack and to the private gift and left the flag alone. This
    // third one finds neither to lead to and has to set it.
    go();
    EXPECT_TRUE(activitysHelper().hasLedToShop);
}

TEST_F(OffersTest, TheSecondDayGiftComesOnceItIsPaidFor) {
    // Winning level 12 only reaches level 13, so sync() must send nothing. The win of level 13
    // below makes the next sync() ask.
    levelInfo().win(12, 3, 1000);
    answerWith<Day2ActivityInfoResponse>([](auto& reply) { reply.set_remaintime(HOUR); });
    activitysHelper().sync();
    EXPECT_THAT(asked, IsEmpty()); // the offer isn't asked for before level 14
    levelInfo().win(13, 3, 1000);
    activitysHelper().sync();
    frames(1);
    uiManager().pushUi<SecondDayGiftUI>();
    seconds(1);
    activitysHelper().activity->isPaid = true;
    eventBus().dispatch(eventType::seconday_getsucc_handle);
    seconds(1);
    EXPECT_TRUE(uiManager().isUiEmpty());

    const auto take = [&](ErrorCode code) {
        answerWith<AwardResponse>([code](AwardResponse& reply) {
            reply.set_errorcode(static_cast<int>(code));
            if (code != ErrorCode::SUCCESS)
                return;
            reply.set_orderid("7");
            reply.add_awarditems()->set_itemid(itemConfig().idEnum("unlimitStreng"));
            reply.mutable_awarditems()->rbegin()->set_count(HOUR);
        });
        // Wraps the function set just above. The capture copies it before answer is replaced, so
        // the new function calls the old one and not itself.
        answer = [award = answer](google::protobuf::Message& reply) {
            award(reply);
            if (auto* const day = dynamic_cast<Day2ActivityInfoResponse*>(&reply)) { // asked after a refusal
                day->set_remaintime(HOUR);
                day->set_canreceive(true);
            }
        };
        uiManager().pushUi<SecondDayGiftUI>();
        seconds(1);
        tap(*find("ok"));
        seconds(1);
    };
    // Neither a lost connection nor a refusal may use up the gift: it is still on offer and no
    // energy has been given.
    for (const ErrorCode code : {ErrorCode::IO_ERROR, ErrorCode::CAN_NOT_RECEIVE}) {
        take(code);
        EXPECT_TRUE(activitysHelper().shown(true));
        EXPECT_FALSE(strengthHelper().isUnlimitStrength());
    }
    take(ErrorCode::SUCCESS);
    EXPECT_FALSE(activitysHelper().shown(true));
    // The award is counted in seconds, here 3600. The five seconds leave room for the time that
    // passes while the window closes.
    EXPECT_GT(strengthHelper().getUnlimitStrengthRemainTime(), HOUR - 5);
}

TEST_F(OffersTest, NewcomersGetEnergyAlsoWhenTheTableHoldsNoGift) {
    // With an empty table the window must still offer something: the first box is filled and the
    // second stays hidden.
    setTable("giftConfig.json", "{}");
    uiManager().pushUi<NewbieGiftUI>({});
    EXPECT_TRUE(inWindow("panel/itembox/1").isVisible());
    EXPECT_FALSE(inWindow("panel/itembox/2").isVisible());
}

// If the server says that the gift was received or isn't available, the phone gives nothing. Only
// when the server can't be reached does the phone hand out the gift itself. That case has to come
// last, or its items would show up in the counts of the others.
TEST_F(OffersTest, NewcomersGetTheirGiftWhateverTheServerSays) {
    const struct {
        ErrorCode code;
        bool isGiven; // by the phone itself
    } cases[] = {
        {ErrorCode::ALREADY_RECEIVED, false}, {ErrorCode::NOT_AVAILABLE, false}, {ErrorCode::IO_ERROR, true}};
    const AwardItem first = giftAwards("newbieFirstGift").front();
    for (const auto& [code, isGiven] : cases) {
        // The phone then asks how things stand, and gets the same answer.
        answer = [code = code](google::protobuf::Message& reply) {
            reply.GetReflection()->SetInt32(&reply, reply.GetDescriptor()->FindFieldByName("errorCode"),
                                            static_cast<int>(code));
        };
        bool isOver = false;
        uiManager().pushUi<NewbieGiftUI>({}, {.returnHandler = [&] { isOver = true; }});
        seconds(1);
        // Keeps the button alive in case the window goes away after the first tap.
        const NodePtr ok = find("okBtn")->shared_from_this();
        // The close button asks for the gift too. The tap on the other button must not ask again,
        // which the count of three requests for three cases confirms below.
        tap(*find("closeBtn"));
        tap(*ok); // disabled while the answer is missing
        seconds(3);
        EXPECT_TRUE(isOver);
        EXPECT_EQ(getItemCount(first.itemId), isGiven ? first.count : 0);
    }
    EXPECT_EQ(std::ranges::count(asked, "getNewbieGiftRequest"), 3);
    EXPECT_TRUE(newbieGiftHelper::wasGetFirstNewbieGift());
    EXPECT_TRUE(strengthHelper().isUnlimitStrength());
    // Nearly a day later the unlimited energy has run out while the second gift is still a few
    // seconds away. Four seconds more bring its waiting time to 0.
    clock->advance(DAY - 4);
    EXPECT_FALSE(strengthHelper().isUnlimitStrength());
    EXPECT_GT(newbieGiftHelper::getSecondNewbieGiftRemainTime(), 0);
    clock->advance(4);
    EXPECT_EQ(newbieGiftHelper::getSecondNewbieGiftRemainTime(), 0);
}

} // namespace
