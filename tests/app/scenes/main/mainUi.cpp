/*
 * Opens MainUi in a scene of its own and reads what a player would see there from its labels,
 * child nodes and windows. The tests put a state into the models, either before openHome() or
 * while the screen is open, and then report the change on the event bus, touch the screen or let
 * time run. The expectations often separate the true amount in the models from the amount on
 * display, which may lag behind while rewards or stars still fly.
 */
#include "app/scenes/main/mainUi.h"

#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/days/signInHelper.h"
#include "app/models/offers/activitysHelper.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/scenes/main/starJar.h"
#include "app/ui/award/awardAnimation.h"
#include "app/ui/city/buildUI.h"
#include "app/ui/guide/guideLayer.h"
#include "app/ui/guide/guideUI.h"
#include "app/ui/levelEntrance.h"
#include "engine/text/label.h"
#include "tests/app/ui/windowTest.h"

namespace {

class MainUiTest : public WindowTest {
protected:
    // The MainUi node wraps one child, and the paths of text() and isVisible() start from that
    // child. The pointer keeps nothing alive, so a test that has replaced the scene must call this
    // again before it looks at display.
    void openHome(const PageRecord& page = {}) {
        openScene();
        display = root()
                      .add(std::make_shared<MainUi>(page, *sceneManager().getCurrentScene()))
                      ->children()[0]
                      .get();
    }
    std::string text(std::string_view path) { return part<Label>(*display, path).text(); }
    bool isVisible(std::string_view path) { return part(*display, path).isVisible(); }

    Node* display = nullptr;
};

// ---- Counters ----

TEST_F(MainUiTest, CountersFollowWhatThePlayerHas) {
    openHome();
    addGold(7);
    // The strength was 25 before, so the expected "27/25" also shows that the number after the
    // slash is no ceiling.
    strengthHelper().addStrength(2);
    eventBus().dispatch(eventType::update_gold_value, getGold());
    eventBus().dispatch(eventType::update_strength_value, strengthHelper().getStrength());
    EXPECT_EQ(text("diamond/text") + " " + text("strength/text"), "7 27/25");
}

// Silver that is promised for items, and silver that still flies in, belong to the player, but aren't shown.
TEST_F(MainUiTest, SilverCountsUpFromWhatTheChosenItemsLeave) {
    for (int level = 1; level <= 30; ++level)
        levelInfo().win(level, 3, 1000);
    // Set after the wins, so the amount is exactly 60,000 whatever they did to the record.
    playerInfo().record.silver = 60'000;
    openHome();
    openEnterLevel(makeLevelArgs(31));
    seconds(1);
    // The three items together cost 52,000. The counter falls to 8000 as soon as they are chosen,
    // although the window is still open and the level hasn't begun.
    for (const auto* item : {"1", "2", "3"})
        tap(inWindow(std::string("panel/item") + item + "/icon"));
    EXPECT_EQ(text("coins/text"), "8000");
    // The models get the reward before the animation starts. From here the counter has to climb
    // from 8000 to 8500 while the models already hold all of it.
    receiveItems(newBagItem({{itemConfig().idEnum("lvYeZi"), 500}}, ItemEvent::LEVEL_SUCCESS));
    playAwardAnimation({{itemConfig().idEnum("muChui"), 1}, {itemConfig().idEnum("lvYeZi"), 500}},
                       {360, 640});
    int shown = 8000;
    for (int i = 0; i < 300; ++i) {
        frames(1);
        // Ten times in the 300 frames the event carries the full amount. The counter must neither
        // jump up to that number nor fall back below what it showed a frame earlier.
        if (i % 30 == 0) // the servers, for example, know nothing of items and flights
            eventBus().dispatch(eventType::update_silver_value, getSilver());
        EXPECT_GE(std::stoi(text("coins/text")), shown);
        shown = std::stoi(text("coins/text"));
        EXPECT_LE(shown, 8500);
    }
    EXPECT_EQ(shown, 8500);
    // Closing the window gives up the chosen items, so their 52,000 come back: 8500 + 52,000 =
    // 60,500.
    uiManager().popUi();
    seconds(1);
    EXPECT_EQ(text("coins/text"), "60500");
}

TEST_F(MainUiTest, AllOfThePlusLeadsToMore) {
    openHome();
    for (const auto& [counter, window] :
         {std::pair("strength", "app.ui.strength.buyStrengthUI"), {"diamond", "app.ui.buy.shopUI"}})
        for (const double side : {0.05, 0.95}) {
            // Looked up anew in each round, because openHome() at the end of the round replaces
            // the nodes. The taps land at 5% and 95% of the width, so a touch area that covers
            // only the middle would fail.
            const Node& plus = part(*display, std::string(counter) + "/plus");
            tap(plus.pointToWorld({plus.size().width * side, plus.size().height / 2}));
            seconds(1);
            EXPECT_EQ(uiManager().getTopUI().moduleName, window) << side;
            uiManager().clean();
            openHome();
        }
}

TEST_F(MainUiTest, UnlimitedEnergyShowsItsTimeAndGlows) {
    openHome();
    const size_t still = display->children().size();
    const std::string energy = text("strength/text");
    const struct {
        int seconds;
        // Minutes aren't carried over into hours: 7200 seconds are 120 minutes, and 5399 are 89 *
        // 60 + 59. Both parts are filled up to two digits, as 61 seconds show.
        const char* shown;
    } cases[] = {{7200, "120:00"}, {5399, "89:59"}, {61, "01:01"}};
    for (const auto& [left, shown] : cases) {
        strengthHelper().setUnlimitStrengthRemainTime(left);
        eventBus().dispatch(eventType::update_max_strength);
        EXPECT_EQ(text("strength/text"), shown);
        // Added only once, however often the counter is updated.
        EXPECT_EQ(display->children().size(), still + 2);
    }
    // No event follows this time. The counter has to notice by itself that the second is over,
    // bring back the ordinary text and remove the two nodes it had added.
    strengthHelper().setUnlimitStrengthRemainTime(1);
    seconds(2.5);
    EXPECT_EQ(text("strength/text"), energy);
    EXPECT_EQ(display->children().size(), still);
}

// ---- The jar ----

TEST_F(MainUiTest, NewStarsCompleteTheJar) {
    cityBuildInfoHelper().setCityStarsNum(1, 5);
    cityBuildInfoHelper().setCityStarsNum(2, 20);
    // The record already counts both new stars, so the screen must open with 5 - 2 = 3 and add one
    // for each star that lands.
    openHome({.specifiedMapId = 1, .newStars = 2});
    // This reference is used through the changes of city as well, so MainUi must refill the same
    // jar. A new StarJar would leave it dangling.
    const auto& jar = dynamic_cast<StarJar&>(*part(*display, "build/stars").children()[0]);
    const auto shown = [&] { return text("build/icon/starNum") + " " + std::to_string(jar.stars()); };
    eventBus().dispatch(eventType::update_city_stars); // the servers answer while they fly
    EXPECT_EQ(shown(), "3 3");
    eventBus().dispatch(eventType::add_star_to_build_button);
    EXPECT_EQ(shown(), "4 4");
    eventBus().dispatch(eventType::add_star_to_build_button);
    EXPECT_EQ(shown(), "5 5");
    eventBus().dispatch(eventType::change_city, 2);
    // The label gives the full number, while the jar holds no more than 15 of the 20 stars. The
    // landing that follows belongs to no awaited star and must change neither.
    EXPECT_EQ(shown(), "20 15");
    eventBus().dispatch(eventType::add_star_to_build_button);
    EXPECT_EQ(shown(), "20 15");
    eventBus().dispatch(eventType::star_fly_to_building, FlyingStars{{1, 1}, 2});
    EXPECT_EQ(shown(), "20 15") << "these stars come out of the jar of the first city";
    eventBus().dispatch(eventType::change_city, 1);
    EXPECT_EQ(shown(), "5 5");
}

// The guide to the first house starts after a win. A player who ends the game before that has missed it.
TEST_F(MainUiTest, ATapOnTheJarAlwaysLeadsOn) {
    for (int level = 1; level <= 3; ++level)
        levelInfo().win(level, 3, 1000);
    openHome();
    tap(part(*display, "build/tap"));
    ASSERT_TRUE(isGuiding());
    EXPECT_EQ(GuideLayer::playing()->number, 3);
    // The first tap went to the guide instead of the window. With the guide gone, the same tap
    // must open BuildUI.
    hideGuide();
    seconds(0.5);
    tap(part(*display, "build/tap"));
    EXPECT_EQ(uiManager().getTopUI().moduleName, BuildUI::modulePath);
}

TEST_F(MainUiTest, StarsRollToTheSideThatIsDown) {
    cityBuildInfoHelper().setCityStarsNum(1, 6);
    openHome();
    const Node& jar = *part(*display, "build/stars").children()[0];
    const auto middle = [&] {
        double sum = 0;
        for (const NodePtr& star : jar.children())
            sum += star->position().x;
        // Divides by the six stars set above, so both numbers have to change together.
        return sum / 6;
    };
    seconds(2);
    const double upright = middle();
    machine.notices.tilted({0.04, -0.03}); // a hand is never quite still
    seconds(1);
    EXPECT_NEAR(middle(), upright, 2);
    // A negative x means that the left side is down, so the average position must fall by more
    // than 15. The small tilt before it may shift the average by 2 at most.
    machine.notices.tilted({-1, 0});
    seconds(2);
    EXPECT_LT(middle(), upright - 15);
}

// ---- The diary ----

TEST_F(MainUiTest, TheDiaryHasOneMarkForWhatNobodyHasSeen) {
    const auto marks = [&] {
        const bool hasReward = part(*display, "collection/button/icon1").child("getTips") != nullptr;
        return std::pair(isVisible("collection/tip"), hasReward);
    };
    // A reference into the models: the lines below change the record itself, and the screen learns
    // of it by being reopened or by the event.
    CityRecord& city = cityBuildInfoHelper().onGetCityInfo(1);
    openHome();
    EXPECT_EQ(marks(), std::pair(false, false));

    // The game was killed before it could show the photo of a finished house.
    city.newCompletedBuildings = {1};
    openHome();
    EXPECT_EQ(marks(), std::pair(true, false));

    // The list of new buildings still holds 1 here, yet the tip is expected to vanish: the mark
    // for the reward takes its place, so the two don't show together.
    for (BuildingRecord& building : city.buildings)
        building.process = 3;
    eventBus().dispatch(eventType::diary_award_count_change);
    EXPECT_EQ(marks(), std::pair(false, true));

    city.isAward = true;
    city.newCompletedBuildings.clear();
    eventBus().dispatch(eventType::diary_award_count_change);
    EXPECT_EQ(marks(), std::pair(false, false));
}

} // namespace
