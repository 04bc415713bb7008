/*
 * Checks the helpers that screens share: tips, signs for waiting, rolling numbers, grids in a
 * scroll view, layers that take touches, the question after a failed payment, and rich text. Each
 * test builds its few nodes under `root()` or on the running stage, taps or lets time pass, and
 * then reads the nodes, the notes or the log. Several helpers return a handle or a function that
 * ends their effect, so the tests also check what remains after that has been used.
 */
#include "app/screens/utils.h"

#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/language/languageConfig.h"
#include "app/models/offers/paymentType.h"
#include "app/ui/commonUI.h"
#include "app/ui/payOption.h"
#include "app/ui/richTextHelper.h"
#include "app/ui/rollNumber.h"
#include "engine/controls/button.h"
#include "engine/controls/panel.h"
#include "engine/controls/scrollView.h"
#include "engine/text/label.h"
#include "tests/app/ui/windowTest.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;

namespace {

class WindowUtils : public WindowTest {
protected:
    // `root()` owns the panel, so the reference is good only as long as it hangs there.
    Panel& addPanel(Vec2 place) {
        Panel& panel = *root().add(std::make_shared<Panel>(Size{100, 100}));
        panel.setPosition(place);
        return panel;
    }
};

TEST_F(WindowUtils, ATextTipFloatsAway) {
    const size_t before = machine.stage.running()->children().size();
    showTextTip("Hello", [this] { notes.push_back("gone"); });
    // The tip lasts between 1.2 and 1.4 seconds, and its callback runs when it has gone.
    seconds(1.2);
    EXPECT_THAT(notes, ElementsAre());
    seconds(0.2);
    EXPECT_THAT(notes, ElementsAre("gone"));
    EXPECT_EQ(machine.stage.running()->children().size(), before);
}

TEST_F(WindowUtils, AskForPatienceOnlyWhenItTakesLong) {
    // In the second round the scene that carried the sign has ended before the handle is released,
    // so the release has to cope with a sign that has already gone.
    for (const bool isScreenLeft : {false, true}) {
        const size_t before = root().children().size();
        // The wait lasts as long as this handle; `reset` ends it.
        std::shared_ptr<void> waiting = showWaiting();
        const NodePtr sign = root().children().back();
        // The sign is added at once but stays invisible until about half a second has passed, so
        // short waits don't flicker.
        seconds(0.4);
        EXPECT_FALSE(sign->isVisible());
        seconds(0.2);
        EXPECT_TRUE(sign->isVisible());
        if (isScreenLeft)
            openScene();
        waiting.reset();
        EXPECT_EQ(root().children().size(), before);
    }
}

TEST_F(WindowUtils, AWaitingButtonTakesNoTapsAndSoonLooksSo) {
    Button& button = *root().add(std::make_shared<Button>("ui/common/close.png"));
    button.setPosition({300, 300});
    button.setScale(0.5); // a finger may also land beside it
    button.setClickHandler([this] { notes.push_back("click"); });
    std::shared_ptr<void> waiting = showWaiting(button);
    // Enabling the button mustn't end the wait, which has to hold back taps by other means.
    button.setEnabled(true); // as a window does that is filled anew
    seconds(0.4);
    EXPECT_EQ(button.color(), WHITE);
    seconds(0.2);
    EXPECT_NE(button.color(), WHITE);
    // Ten units outside the button in its own measure, which is five at half size: near enough for
    // a finger that was meant for the button.
    const Vec2 below = button.pointToWorld({button.size().width / 2, -10});
    for (const Vec2 place : {button.pointToWorld({20, 20}), below}) {
        tap(place);
        seconds(0.4);
    }
    EXPECT_THAT(notes, ElementsAre());
    waiting.reset();
    EXPECT_EQ(button.color(), WHITE);
    // Keeps this tap apart in time from the earlier ones.
    seconds(0.5);
    tap(button);
    EXPECT_THAT(notes, ElementsAre("click"));
}

TEST_F(WindowUtils, ANumberRollsToItsTarget) {
    // From 0 to 100 the steps are 3: 33 ticks reach 99, and the 34th stops at 100 instead of 102.
    // From 5 to 8 a step of 1 needs three ticks. Equal numbers or a duration of 0 need none, and
    // with 0 the label shows the target at once.
    const struct {
        int from, to;
        double duration;
        int ticks;
        std::vector<int> first; // the numbers after the first ticks
    } cases[] = {
        {0, 100, 0.75, 34, {3, 6, 9}}, {5, 8, 0.5, 3, {6, 7, 8}}, {8, 5, 0.5, 3, {7, 6, 5}},
        {0, -100, 0.75, 34, {-3, -6}}, {7, 7, 1, 0, {}},          {3, 9, 0, 0, {}},
    };
    for (const auto& [from, to, duration, ticks, first] : cases) {
        SCOPED_TRACE(std::to_string(from) + " to " + std::to_string(to));
        std::vector<int> shown;
        Label& label = *root().add(std::make_shared<Label>());
        rollNumber(label, from, to, duration, [&](int current) { shown.push_back(current); });
        EXPECT_EQ(label.text(), std::to_string(duration > 0 ? from : to));
        seconds(duration + 0.1);
        EXPECT_EQ(label.text(), std::to_string(to));
        EXPECT_EQ(shown.size(), static_cast<size_t>(ticks));
        // The number of ticks has been compared already, so only the beginning is kept for
        // comparing the values.
        shown.resize(first.size());
        EXPECT_EQ(shown, first);
    }
}

TEST_F(WindowUtils, ANumberRollsAsFastOnASlowPhone) {
    // 0.75 seconds at 15 frames a second are 11.25 frames, so most rolls end in the 12th. The roll
    // to 100 is sooner done: its steps of 3 take 34 ticks, which at sixty a second fill 8.5
    // frames, hence 9.
    for (const auto& [to, frames] : {std::pair(44, 12), {100, 9}, {-1590, 12}}) {
        Label& label = *root().add(std::make_shared<Label>());
        rollNumber(label, 0, to, 0.75);
        int passed = 0;
        // The limit of 60 ends the loop if the target is missed.
        for (; passed < 60 && label.text() != std::to_string(to); ++passed)
            machine.advance(1.0 / 15);
        EXPECT_EQ(passed, frames) << "to " << to;
    }
}

TEST_F(WindowUtils, ANewRollGoesOnFromTheOldOneAndStartsAfreshOnReturn) {
    const auto label = std::make_shared<Label>();
    rollNumber(*label, 0, 60, 1); // nothing happens before the label is on the stage
    root().add(label);
    frames(30);
    EXPECT_EQ(label->text(), "30");
    // The label already shows 30, so the new roll goes on from there and doesn't jump back to its
    // own start of 0.
    rollNumber(*label, 0, 100, 1);
    EXPECT_EQ(label->text(), "30");
    // Off the stage the roll stands still. When the label comes back, the roll begins again at 0
    // and takes its full second.
    label->removeFromParent();
    frames(30);
    EXPECT_EQ(label->text(), "30");
    root().add(label);
    EXPECT_EQ(label->text(), "0");
    seconds(1);
    EXPECT_EQ(label->text(), "100");
}

TEST_F(WindowUtils, AScrollViewLaysItsItemsOutInRows) {
    ScrollView view({400, 400});
    for (int i = 0; i < 7; ++i)
        view.content().add(std::make_shared<Node>(Size{100, 80}));
    // With 3 columns item 2 ends the first row at x = 20 + 2 * (100 + 10) = 240. Item 3 begins the
    // second row at x = 20, and lies 80 + 10 lower: 380 - 90 = 290.
    const GridLayout grid{20, 3, 10, 10, 100, 80};
    setScrollViewLayerout(view, grid);
    EXPECT_EQ(view.innerSize(), (Size{400, 400}));
    EXPECT_EQ(view.content().children()[3]->position(), (Vec2{20, 290}));
    EXPECT_EQ(view.content().children()[2]->position(), (Vec2{240, 380}));
    view.setSize({400, 200});
    setScrollViewLayerout(view, grid);
    // Seven items make three rows, which need 300. This is more than the view's 200, so the inner
    // size grows; in the view of 400 it stayed at the view's own height.
    EXPECT_EQ(view.innerSize().height, 300);
}

TEST_F(WindowUtils, ATapShowsATipUntilTheNextTouch) {
    Panel& target = addPanel({100, 100});
    Panel& other = addPanel({400, 400});
    other.setTouchEnabled(true);
    other.setClickHandler([this] { notes.push_back("other"); });
    const auto tip = std::make_shared<Node>();
    // The last argument is the distance from the target: (100, 100) and (0, 50) put the tip at
    // (100, 150).
    const auto release = createTips(target, tip, root(), {0, 50});
    tap(target);
    EXPECT_EQ(tip->parent(), &root());
    EXPECT_EQ(tip->position(), (Vec2{100, 150}));
    tap(other);
    EXPECT_EQ(tip->parent(), nullptr);
    // The touch that hides the tip isn't used up by this; the other panel still gets its click.
    EXPECT_THAT(notes, ElementsAre("other"));
    tap(target);
    tap(target); // the touch hides the tip, and the tap shows it again
    EXPECT_EQ(tip->parent(), &root());
    // From here on a tap on the target no longer brings the tip back.
    release();
    tap(target);
    EXPECT_EQ(tip->parent(), nullptr);
}

TEST_F(WindowUtils, ADarkLayerTakesTheTouchesThatItsFilterWants) {
    Panel& below = addPanel({100, 100});
    below.setTouchEnabled(true);
    below.setClickHandler([this] { notes.push_back("below"); });
    bool isWanted = true;
    // The filter is asked anew for each touch, so changing `isWanted` takes effect without a new
    // layer. It refers to a local variable, which has to outlive the layer.
    Node& layer = createSwallowTouchLayerColor(root(), -1, 100, [&](TouchPhase, Vec2) { return isWanted; });
    tap(below);
    EXPECT_THAT(notes, ElementsAre());
    isWanted = false;
    tap(below);
    EXPECT_THAT(notes, ElementsAre("below"));
    isWanted = true;
    layer.removeFromParent();
    tap(below);
    // The filter would still claim this tap, but with its layer gone the panel gets its second
    // click.
    EXPECT_EQ(notes.size(), 2u);
}

TEST_F(WindowUtils, AFailedPaymentOffersAnotherWay) {
    const auto bind = [this](const EventType<NoPayload>& event) {
        const auto handler = std::make_shared<const std::function<void(const NoPayload&)>>(
            [this, event](const NoPayload&) { notes.emplace_back(event.name); });
        eventBus().addEventHandler(event, handler);
    };
    bind(eventType::switch_oppopay_handle);
    bind(eventType::switch_varek_goldpage_handle);
    // The result picks the reason, and the channel picks the offer and the event. On confirming,
    // OPPO and VAREK each send their own event and VIVO sends none; cancelling sends none even for
    // OPPO.
    const struct {
        Channel channel;
        const char* result;
        std::optional<StoreType> goods;
        const char* button;
        const char *reason, *offer; // keys of the texts
        std::vector<std::string> events;
    } cases[] = {
        {Channel::OPPO,
         "Failed",
         StoreType::IN_GAME,
         "confirm",
         "payfailedtip",
         "oppopaytip",
         {"switch_oppopay_handle"}},
        {Channel::VAREK,
         "Cancelled",
         {},
         "confirm",
         "cancelpaytip",
         "smspaytip",
         {"switch_varek_goldpage_handle"}},
        {Channel::VIVO, "Failed", StoreType::GIFT, "confirm", "payfailedtip", "smspaytip", {}},
        {Channel::OPPO, "Failed", StoreType::GIFT, "cancel", "payfailedtip", "oppopaytip", {}},
    };
    Node& stage = *machine.stage.running();
    for (const auto& [channel, result, goods, button, reason, offer, events] : cases) {
        // Shared state that stays from case to case, so each case sets it before asking, even if
        // only to empty it.
        paymentType().goodsType = goods;
        const size_t before = stage.children().size();
        showPayOption(channel, result);
        seconds(1);
        // Stops here if no dialog came, because `back()` would then give some other node or fail
        // on an empty list.
        ASSERT_EQ(stage.children().size(), before + 1);
        Node& dialog = *stage.children().back();
        EXPECT_EQ(part<Label>(dialog, "board/reason").text(), languageConfig().getString(reason));
        EXPECT_EQ(part<Label>(dialog, "board/offer").text(), languageConfig().getString(offer));
        tap(part(dialog, std::string("board/") + button));
        seconds(2);
        EXPECT_EQ(stage.children().size(), before);
        EXPECT_EQ(std::exchange(notes, {}), events);
    }
    EXPECT_THAT(logLines, Contains("utils.showPayOption GoodsType error, chargeType =2"));
}

TEST_F(WindowUtils, TipsSayWhatAnItemIs) {
    const ItemConfig& items = itemConfig();
    const int hammer = items.idEnum("muChui");
    const std::string description = "Hits one piece.";
    EXPECT_EQ(part<Label>(*createItemTip(hammer), "desc").text(), description);
    // A number given as second argument is put behind the description; without one the text stands
    // alone.
    EXPECT_EQ(part<Label>(*createItemTip(hammer, 3), "desc").text(), description + " 3");

    // The hammer is listed twice, and its row shows 2, the later number, not the sum of 3.
    const NodePtr tip =
        createHideLevelRewardTip({{items.idEnum("jinYeZiClient"), 0, 36}, {hammer, 1}, {hammer, 2}});
    // A row without a reward of its kind is hidden.
    EXPECT_FALSE(part(*tip, "rows/item_lvYeZi").isVisible());
    // Gold is shown as the amount that `goldAward` makes of the third value, 36, and not as the 0
    // before it.
    EXPECT_EQ(part<Label>(*tip, "rows/item_jinYeZi/desc").text(), "x " + std::to_string(items.goldAward(36)));
    EXPECT_EQ(part<Label>(*tip, "rows/item_item/desc").text(), "x 2");
}

TEST_F(WindowUtils, RichTextLeavesOutWhatItDoesntKnow) {
    const auto text = createRichTextByJson(
        R"([{"text": "Win", "size": 24, "color": "#ff000080"}, {"newline": true}, {"text": "x", "color": "red"}])",
        {300, 100});
    EXPECT_EQ(text->size(), (Size{300, 100}));
    // The last piece gives its color as a word instead of in digits, so it is logged and left out
    // without an exception. The log has no spaces in it because the piece is written out anew from
    // the parsed data.
    EXPECT_THAT(logLines, Contains(R"(No piece of a rich text: {"text":"x","color":"red"})"));
}

} // namespace
