/*
 * Plays a level until its moves run out, touches the buttons of the window that opens then, and
 * checks what each choice does to bag, gold, remaining moves and the count of losses. The fixture
 * lays down a level with one move, and lose() spends it and waits for the window. Orders to the
 * server gather in `orders` and stay open until a test fills in the reply and calls answer(). On
 * Android, the call for a film is held back in the same way.
 */
#include "app/ui/game/loseUI.h"

#include "app/attempt/gameArgs.h"

#include "app/config/itemConfig.h"
#include "app/config/levelConfig.h"
#include "app/language/languageConfig.h"
#include "app/models/account/storedMessages.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/network/rpcService.h"
#include "app/scenes/main/mainScene.h"
#include "app/ui/buy/notEnoughGoldUI.h"
#include "app/utils/commonUtil.h"
#include "engine/phone/phone.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/scenes/game/levelTest.h"
#include "tools/windowStates/windowStates.h"

namespace {

constexpr auto CONTINUE = "panel/oneWay/continue", DECLINE = "panel/top/closeBtn";

class LossTest : public LevelTest {
protected:
    explicit LossTest(SystemKind system = SystemKind::OTHER) : LevelTest({.system = system}) {
        // The file has to be there before open() needs it. With one move and a goal of 900, the
        // loss is certain: a row of three brings the goal to 897, and no move is left.
        lay(playerFolder / ("levels/" + std::to_string(levelConfig().getRow(1)->fileId) + ".json"),
            levelText(1, redGoal(900), R"("rrr", "bbb", "rrr")"));
        for (SellConfig& row : shopHelper().item)
            row.realPrice = 40;
        // Only orders to buy are kept, so the tests may cast the reply of front() to
        // BuyItemResponse. Other questions are dropped here without an answer and don't change the
        // size of `orders`.
        rpcService().standIn = [this](const RpcService::Question& question) {
            if (question.method.name == rpc::buyItem.name)
                orders.push_back(question);
        };
    }
    // The second at the end matters, because the window ignores touches that come too soon after
    // it has opened. A failed ASSERT leaves only this method, and the calling test goes on.
    void lose() {
        open(makeLevelArgs(1));
        tap(3, 1);
        waitFor([this] { return state() == "waitInputAtLose"; });
        pass(1);
        ASSERT_EQ(topWindow(), LoseUI::modulePath);
    }
    std::string_view topWindow() { return uiManager().getTopUI().moduleName; }
    int count(std::string_view codename) { return getItemCount(itemConfig().idEnum(codename)); }

    std::vector<RpcService::Question> orders;
};

TEST_F(LossTest, EachChoiceLeadsToItsEnd) {
    using enum ErrorCode;
    struct Bag {
        int steps = 0, daySteps = 0, gold = 0;
        bool operator==(const Bag&) const = default;
    };
    // The touches follow right after each other, so a row with several tells which one counts. An
    // empty `answer` also means that no order may go out. Example: "bought" starts with 50 gold,
    // pays 40 and uses the new item at once, which leaves 10 gold and an empty bag. In "bought too
    // late" the player gives up before the answer, so the item stays in the bag.
    const struct {
        const char* what;
        Bag before;
        std::vector<const char*> touches;
        std::optional<ErrorCode> answer; // the server's answer to the order
        const char* state;
        Bag after;
    } cases[] = {
        {"from the bag", {.steps = 2}, {CONTINUE, CONTINUE}, {}, "waitInputAtBeginGround", {.steps = 1}},
        {"of the day first",
         {.steps = 1, .daySteps = 1},
         {CONTINUE, DECLINE},
         {},
         "waitInputAtBeginGround",
         {.steps = 1}},
        {"bought", {.gold = 50}, {CONTINUE, CONTINUE}, SUCCESS, "waitInputAtBeginGround", {.gold = 10}},
        {"refused", {.gold = 50}, {CONTINUE}, NOT_AVAILABLE, "waitInputAtLose", {.gold = 50}},
        {"without a network", {.gold = 50}, {CONTINUE}, IO_ERROR, "waitInputAtLose", {.gold = 50}},
        {"too dear", {.gold = 39}, {CONTINUE}, {}, "waitInputAtLose", {.gold = 39}},
        {"declined", {.steps = 2}, {DECLINE, DECLINE, CONTINUE}, {}, "lose", {.steps = 2}},
        {"bought too late", {.gold = 50}, {CONTINUE, DECLINE}, SUCCESS, "lose", {.steps = 1, .gold = 10}},
    };
    int losses = 0;
    for (const auto& [what, before, touches, answer, end, after] : cases) {
        SCOPED_TRACE(what);
        playerInfo().record.items.clear();
        playerInfo().record.gold = before.gold;
        for (const auto& [item, number] :
             {std::pair{"jia5Bu", before.steps}, std::pair{"jia5BuXianShi", before.daySteps}})
            receiveItems(newBagItem({{itemConfig().idEnum(item), number}}, ItemEvent::LEVEL_SUCCESS));
        orders.clear();
        lose();
        // All places are measured before the first touch, since that one may already close the
        // window in which the buttons are looked up.
        std::vector<Vec2> places;
        for (const char* const button : touches)
            places.push_back(placeInWindow(button));
        std::ranges::for_each(places, [this](Vec2 place) { touch(place); });
        ASSERT_EQ(orders.size(), answer ? 1u : 0u);
        if (answer) {
            auto& reply = static_cast<clientToServerMsg::BuyItemResponse&>(*orders.front().reply);
            reply.set_errorcode(static_cast<int>(*answer));
            if (answer == SUCCESS)
                reply.add_awarditems()->set_itemid(itemConfig().idEnum("jia5Bu"));
            orders.front().answer();
        }
        pass(2.5);
        EXPECT_EQ(state(), end);
        const bool isRescued = end == std::string_view("waitInputAtBeginGround");
        EXPECT_EQ(scene().attempt->remainRound(), isRescued ? 5 : 0);
        EXPECT_EQ((Bag{count("jia5Bu"), count("jia5BuXianShi"), getGold()}), after);
        const bool isOpen = end == std::string_view("waitInputAtLose");
        // If the level still waits and no order went out, the gold was too little, and the window
        // that says so is on top. After a failed order it is the loss window.
        EXPECT_EQ(topWindow(), !isOpen ? "" : !answer ? NotEnoughGoldUI::modulePath : LoseUI::modulePath);
        // The losses add up over the rounds: 1 after "declined", 2 after "bought too late". An
        // attempt that still waits at the window when the next round opens the level adds none.
        losses += end == std::string_view("lose");
        EXPECT_EQ(levelInfo().getLevelDetail(1).failNumBeforeWin, losses);
    }
}

TEST_F(LossTest, WhoStillTapsOnTheBoardPaysForNothing) {
    receiveItems(newBagItem({{itemConfig().idEnum("jia5Bu"), 2}}, ItemEvent::LEVEL_SUCCESS));
    lose();
    // The first loss only serves to measure the button. The second is played without lose(), whose
    // full second of waiting would make the early touch come too late.
    const Vec2 place = placeInWindow(CONTINUE);
    open(makeLevelArgs(1));
    tap(3, 1);
    waitFor([this] { return topWindow() == LoseUI::modulePath; });
    pass(0.7);
    touch(place);
    pass(0.2);
    EXPECT_EQ(topWindow(), LoseUI::modulePath);
    EXPECT_EQ(count("jia5Bu"), 2);
    touch(place);
    pass(2.5);
    EXPECT_EQ(count("jia5Bu"), 1);
    EXPECT_EQ(scene().attempt->remainRound(), 5);
}

TEST_F(LossTest, BoughtStepsComeWithTheirPriceInOneSave) {
    addGold(50);
    lose();
    touchWindow(CONTINUE);
    ASSERT_EQ(orders.size(), 1u);
    playerInfo().saveToFile();
    const auto onDisk = [this](std::string_view name) {
        // Writes under way are finished first, so that the newest save is read. A gold of -1 tells
        // that no file has this name.
        machine.files.finish(machine.files.writable);
        for (const auto& file : std::filesystem::recursive_directory_iterator(playerFolder / "usr"))
            if (file.path().filename() == name) {
                PlayerRecord saved = decodePlayer(machine.files.read(file.path()).value_or(""));
                return std::pair(saved.gold, saved.items[itemConfig().idEnum("jia5Bu")].size());
            }
        return std::pair(-1, size_t{0});
    };
    ASSERT_EQ(onDisk("playerInfo"), std::pair(50, size_t{0}));
    int saves = 0;
    Life life{""};
    // The event comes while answer() runs, so the disk is read at the moment the purchase is
    // announced. The newest save must hold both halves, 10 gold and one item, and the one before
    // it neither. A save between payment and award would show up in "playerInfo.before".
    life.on(eventType::update_item_count, [&] {
        if (saves++ > 0)
            return; // the level has already used the steps
        EXPECT_EQ(onDisk("playerInfo"), std::pair(10, size_t{1}));
        EXPECT_EQ(onDisk("playerInfo.before"), std::pair(50, size_t{0}));
    });
    auto& reply = static_cast<clientToServerMsg::BuyItemResponse&>(*orders.front().reply);
    reply.add_awarditems()->set_itemid(itemConfig().idEnum("jia5Bu"));
    orders.front().answer();
    // The comparisons are inside the handler, so without this check the test would also pass if
    // the event never came.
    EXPECT_GT(saves, 0);
}

TEST_F(LossTest, WhatIsMissingCountsTheLastMove) {
    lose();
    EXPECT_EQ(scene().args->goals.front().remainNum(), 900 - 3) << "three jewels still flew to the goal";
}

TEST_F(LossTest, AVoyageEndsOnAMapNotInALevel) {
    const auto title = [] {
        return part<Label>(uiManager().getTopUI().ui->view(), "panel/top/title/title_level").text();
    };
    lose();
    EXPECT_EQ(title(), "Level 1");
    scene().args->mode = PlayMode::INFINITE;
    scene().args->exitArgs.numLevels = 7;
    uiManager().popUi();
    uiManager().pushUi<LoseUI>();
    pass(1);
    EXPECT_EQ(title(), "Map 7");
}

// Plays a phone that has a film to show. `film` keeps the call, so a test decides when it is
// answered, with which events and how often.
class AndroidLossTest : public LossTest {
protected:
    AndroidLossTest() : LossTest(SystemKind::ANDROID) {
        machine.phone.define("hasAds", [](const Phone::Call& call) { call.reply("true"); });
        machine.phone.define("showAds", [this](const Phone::Call& call) { film = call; });
    }
    Phone::Call film;
};

TEST_F(AndroidLossTest, AFilmEarnsStepsOnceItWasSeen) {
    const struct {
        const char* what;
        std::vector<const char*> events; // what the phone says about the film
        int stock;                       // how many "+5 moves" are in the bag
        const char* button;              // what is offered when the player is back
    } cases[] = {{"seen", {"onRewarded", "onAdClosed"}, 0, nullptr},
                 {"closed early", {"onAdClosed"}, 3, "normal_mode_tips_6"},
                 {"never came", {}, 3, "normal_mode_tips_6"},
                 {"failed, and nothing in the bag", {""}, 0, "buyMoreStep"}};
    for (const auto& [what, events, stock, button] : cases) {
        SCOPED_TRACE(what);
        playerInfo().record.items.clear();
        receiveItems(newBagItem({{itemConfig().idEnum("jia5Bu"), stock}}, ItemEvent::LEVEL_SUCCESS));
        lose();
        // The window from lose() was built before the film was on offer, so a new one takes its
        // place.
        uiManager().popUi();
        letChanceOfferFilm();
        uiManager().pushUi<LoseUI>();
        pass(1);
        const Node& tip = part(uiManager().getTopUI().ui->view(), "panel/itemTips_AD");
        ASSERT_TRUE(tip.isVisible());
        touchWindow(CONTINUE);
        for (const char* const event : events)
            film.reply(event);
        // Without an event the window has to give up by itself: not yet after 4 seconds, but by
        // 8.5 (4 + 1 + 3.5).
        if (events.empty()) {
            pass(4);
            EXPECT_TRUE(tip.isVisible()) << "it may still be loading";
            pass(1);
        }
        pass(3.5);
        if (button) {
            // `tip` belongs to the window and may be gone with it, so it is read only once the
            // window is known to be on top.
            ASSERT_EQ(topWindow(), LoseUI::modulePath);
            EXPECT_FALSE(tip.isVisible());
            EXPECT_EQ(
                part<Label>(uiManager().getTopUI().ui->view(), std::string(CONTINUE) + "/offer/text").text(),
                stock > 0 ? getStr(button) : languageConfig().getString(button, "40"));
            film.reply("onRewarded"); // late, but not lost
            pass(3);
        }
        EXPECT_EQ(state(), "waitInputAtBeginGround");
        EXPECT_EQ(scene().attempt->remainRound(), 5);
        // The film pays for the steps, so the stock is the same as before, even after a late
        // reward.
        EXPECT_EQ((std::pair{count("jia5Bu"), count("jia5BuXianShi")}), (std::pair{stock, 0}));
    }
}

TEST_F(LossTest, TheOfferFollowsPricesAndTheBag) {
    const auto offer = [this] {
        pass(0.1);
        return part<Label>(uiManager().getTopUI().ui->view(), std::string(CONTINUE) + "/offer/text").text();
    };
    addGold(100);
    lose();
    EXPECT_EQ(offer(), languageConfig().getString("buyMoreStep", "40"));
    for (SellConfig& row : shopHelper().item)
        row.realPrice = 20;
    eventBus().dispatch(eventType::shop_config_update);
    EXPECT_EQ(offer(), languageConfig().getString("buyMoreStep", "20"));
    receiveItems(newBagItem({{itemConfig().idEnum("jia5Bu"), 1}}, ItemEvent::LEVEL_SUCCESS));
    EXPECT_EQ(offer(), getStr("normal_mode_tips_6"));
    // The offer has just changed from a price to the bag, so this touch is ignored. The next one,
    // 0.8 seconds later, uses the item and leaves the 100 gold alone.
    touchWindow(CONTINUE);
    pass(0.8);
    EXPECT_EQ(count("jia5Bu"), 1) << "he can't have read the new offer";
    touchWindow(CONTINUE);
    pass(2.5);
    EXPECT_EQ(scene().attempt->remainRound(), 5);
    EXPECT_EQ(getGold(), 100);
}

} // namespace
