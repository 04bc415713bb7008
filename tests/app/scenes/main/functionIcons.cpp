/*
 * Opens the home page on top of prepared models and checks which function icons stand in its
 * columns, in which order, and how they come and go. The tests set up mails, offers, sign-in or
 * gifts first, call openHome, and then read the icons back with shown after a click, an event or
 * some time. Icons that open or are done also move, so several checks fall on purpose in the
 * middle of a flight. OpenedByAnUpdateTest repeats this with a changed function table.
 */
#include "app/scenes/main/functionIcons.h"

#include "app/boot/bootloader.h"
#include "app/event/eventBus.h"
#include "app/models/days/receiveStrengthHelper.h"
#include "app/models/days/signInHelper.h"
#include "app/models/friends/mailHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/offers/activitysHelper.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/scenes/main/mainUi.h"
#include "app/ui/strength/receiveStrengthUI.h"
#include "engine/files/files.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"
#include "tests/app/ui/windowTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Each test starts with a fresh sign-in and two mails, so both icons have a reason to show once
// their level is reached. Tests that need a shorter column empty the mails again.
class FunctionIconsTest : public WindowTest {
protected:
    FunctionIconsTest() {
        signInHelper().info = SigninInfo{};
        mailHelper().setMails({{.mailId = 1}, {.mailId = 2}});
    }

    // Wins the given level, then builds MainUi in an empty scene and keeps its first child. The
    // node tree owns that child, so display and the nodes found through it belong to the latest
    // call only.
    void openHome(int passedLevel, bool isFirstPass = false) {
        levelInfo().win(passedLevel, 3, 1000);
        sceneManager().openScene<EmptyScene>({});
        SceneBase& scene = *sceneManager().getCurrentScene();
        display =
            scene.rootView->add(std::make_shared<MainUi>(PageRecord{.isFirstPassLevel = isFirstPass}, scene))
                ->children()[0]
                .get();
    }
    // A second offer of the same type replaces the first one.
    static void offer(PushGiftType type, int seconds) {
        pushGiftHelper().gifts.insert_or_assign(type, PushGift{{}, OfferTime(seconds)});
    }
    // The icons in this column, from top to bottom.
    std::vector<std::string> shown(std::string_view column = "topRightRoot/menuBtns") {
        // The height grows upwards, so the negated y sorts from top to bottom. Two visible icons
        // at the same height would share a key and one name would be missing from the result.
        std::map<double, std::string> byPlace;
        for (const NodePtr& icon : part(*display, column).children())
            if (icon->isVisible())
                byPlace[-icon->position().y] = icon->name;
        std::vector<std::string> names;
        for (const auto& [y, name] : byPlace) {
            // Rows must follow each other without gaps, 110 apart: the third icon has to be at y =
            // -220.
            EXPECT_EQ(y, 110.0 * static_cast<double>(names.size())) << name;
            names.push_back(name);
        }
        return names;
    }
    void click(std::string_view path) { tap(part(*display, path)); }

    Node* display = nullptr;
};

// Four icons are due, so the last one stays hidden until the column is unfolded. Without mails
// only three are left; they all fit, and the unfold button goes.
TEST_F(FunctionIconsTest, TheRightColumnShowsThreeUntilItIsUnfolded) {
    offer(PushGiftType::PRIVATE_GIFT, 100);
    openHome(30);
    EXPECT_THAT(shown("topLeftRoot"), ElementsAre("INFINITE_MODE"));
    EXPECT_THAT(shown(), ElementsAre("MAIL", "SIGN_IN", "XIN_SHOU_SHANG_CHENG"));
    click("topRightRoot/unfoldBtn");
    EXPECT_THAT(shown(), ElementsAre("MAIL", "SIGN_IN", "XIN_SHOU_SHANG_CHENG", "PUSH_GIFT"));
    click("topRightRoot/collapseBtn");
    EXPECT_EQ(shown().size(), 3);

    mailHelper().setMails({});
    EXPECT_THAT(shown(), ElementsAre("SIGN_IN", "XIN_SHOU_SHANG_CHENG", "PUSH_GIFT"));
    EXPECT_FALSE(part(*display, "topRightRoot/unfoldBtn").isVisible());
}

TEST_F(FunctionIconsTest, OffersCountDownEachOnItsOwn) {
    mailHelper().setMails({});
    offer(PushGiftType::STRONGTH_GIFT, 500); // shown only after the other one
    offer(PushGiftType::PRIVATE_GIFT, 60);
    // 3661 seconds are 1 hour, 1 minute and 1 second; after the 61 seconds below, exactly one hour
    // is left.
    activitysHelper().activity = {.time = OfferTime(3661)};
    openHome(1);
    EXPECT_THAT(shown(), ElementsAre("SECOND_DAY_TO_BUY", "PUSH_GIFT"));
    const auto& time = part<Label>(*display, "topRightRoot/menuBtns/SECOND_DAY_TO_BUY/button/text");
    frames(1);
    EXPECT_EQ(time.text(), "01:01:01");

    // This ends the offer of 60 seconds but not the one of 500, which now gets the place with an
    // icon of its own.
    clock->advance(61);
    frames(1);
    EXPECT_EQ(time.text(), "01:00:00");
    EXPECT_THAT(shown(), ElementsAre("SECOND_DAY_TO_BUY", "YI_YUAN_LI_BAO"));

    // The flags are written directly into the models, so the event has to make the column look at
    // them again.
    pushGiftHelper().isGiftBought = true;
    activitysHelper().activity->isPaid = true;
    eventBus().dispatch(eventType::pushgift_buysucc_handle);
    EXPECT_THAT(shown(), ElementsAre("SECOND_DAY_TO_GET"));
}

TEST_F(FunctionIconsTest, ANewFeatureFliesToItsPlace) {
    // A first pass holds back the icon that this level opens until check_open_function arrives.
    openHome(7, true);
    EXPECT_THAT(shown(), ElementsAre("MAIL"));
    const OpenedFunction opened{{360, 400}, [this] { notes.emplace_back("landed"); }};
    eventBus().dispatch(eventType::check_open_function, opened);
    // The two waits put the landing between 1.4 and 1.6 seconds; the callback must not come
    // earlier.
    seconds(1.4);
    EXPECT_THAT(notes, IsEmpty());
    seconds(0.2);
    EXPECT_THAT(notes, ElementsAre("landed"));
    EXPECT_THAT(shown(), ElementsAre("MAIL", "SIGN_IN"));

    levelInfo().win(8, 3, 1000); // the next level doesn't open a feature
    eventBus().dispatch(eventType::check_open_function, opened);
    // No time has passed since the event: with nothing to fly, the callback runs at once, so
    // whoever waits for it can go on.
    EXPECT_EQ(notes.size(), 2);
}

// The packaged table opens these two at no level, but an update may.
class OpenedByAnUpdateTest : public FunctionIconsTest {
protected:
    OpenedByAnUpdateTest() {
        const std::string table = "config/functionConfig.json";
        std::string rows = *machine.files.read(table);
        // Each round replaces the first 9999 that is left, so the second round finds the next row.
        // The offset 14 skips the key, the colon and the space, and 4 is the length of the old
        // number.
        for (const char* const level : {"5", "6"}) // the newcomers' gifts, then free energy
            rows.replace(rows.find("\"limitLevel\": 9999") + 14, 4, level);
        const Files::Path update = playerFolder / "update";
        machine.files.write(update / table, rows);
        // The changed table must be written and its folder put first before the assets are read
        // again, or the packaged one would be read.
        machine.files.searchFirst(update);
        bootloader().rereadAssets();
        mailHelper().setMails({});
        receiveStrengthHelper().setState(true, false);
    }
};

TEST_F(OpenedByAnUpdateTest, TheyFlyInWhenTheirLevelIsReached) {
    for (const auto& [level, name] : {std::pair(5, "XIN_SHOU_LI_BAO"), std::pair(6, "RECEIVE_STRENGTH")}) {
        // Passing level 4 reaches level 5, so the feature is due but still held back for its
        // flight.
        openHome(level - 1, true);
        EXPECT_THAT(shown(), testing::Not(testing::Contains(name)));
        eventBus().dispatch(eventType::check_open_function, OpenedFunction{{360, 400}, [] {}});
        seconds(1.7);
        EXPECT_THAT(shown(), testing::Contains(name));
    }
}

TEST_F(OpenedByAnUpdateTest, TheGiftsIconTellsTheTimeUntilTheSecondOne) {
    openHome(5);
    Node& button = part(*display, "topRightRoot/menuBtns/XIN_SHOU_LI_BAO/button");
    // Gives the text of the icon, with an exclamation mark if its tip is visible. A lone mark thus
    // means that a gift can be fetched and no time is shown.
    const auto looks = [&] {
        frames(1);
        return part<Label>(button, "text").text() + (part(button, "tip").isVisible() ? "!" : "");
    };
    EXPECT_EQ(looks(), "!");
    newbieGiftHelper::initNewbieGiftInfo({.isGetFirst = true, .remainSecondTime = 3661});
    EXPECT_EQ(looks(), "01:01:01");
    clock->advance(3661);
    EXPECT_EQ(looks(), "!");
    newbieGiftHelper::initNewbieGiftInfo({.isGetFirst = true, .isGetSecond = true});
    eventBus().dispatch(eventType::newbie_gift_change);
    EXPECT_THAT(shown(), ElementsAre("RECEIVE_STRENGTH"));
}

TEST_F(OpenedByAnUpdateTest, FreeEnergyMovesIntoTheMenuWhenItsWindowCloses) {
    openHome(6);
    const Node& entry = part(*display, "leftBottomRoot/panel/menu/receiveStrength");
    uiManager().pushUi<ReceiveStrengthUI>();
    seconds(1);
    // The state changes while the window is open, and the icon has to stay in the column until the
    // window is closed.
    receiveStrengthHelper().setState(true, true);
    EXPECT_THAT(shown(), ElementsAre("RECEIVE_STRENGTH", "XIN_SHOU_LI_BAO"));
    tap(inWindow("panel/close"));
    seconds(0.5);
    // Half a second after closing, the next icon must still be in the second row; it moves up only
    // later.
    EXPECT_EQ(part(*display, "topRightRoot/menuBtns/XIN_SHOU_LI_BAO").position().y, -110)
        << "the place is taken";
    seconds(1.5);
    EXPECT_THAT(shown(), ElementsAre("XIN_SHOU_LI_BAO"));
    EXPECT_TRUE(entry.isVisible());
}

TEST_F(FunctionIconsTest, TheSignInMovesIntoTheMenuWhenItIsDone) {
    openHome(10);
    const Node& entry = part(*display, "leftBottomRoot/panel/menu/signIn");
    EXPECT_FALSE(entry.isVisible());
    Node& icon = part(*display, "topRightRoot/menuBtns/SIGN_IN");
    EXPECT_TRUE(part(icon, "button/tip").isVisible());
    signInHelper().signIn(1);
    // No frame runs after this event, so the checks below see the first moment of the move: the
    // column has already closed up and the menu entry is there, while the icon itself still
    // exists.
    eventBus().dispatch(eventType::sign_in_close_handle);
    EXPECT_FALSE(part(icon, "button/tip").isVisible()) << "it is still on its way";
    EXPECT_THAT(shown(), ElementsAre("MAIL"));
    EXPECT_TRUE(entry.isVisible());
}

} // namespace
