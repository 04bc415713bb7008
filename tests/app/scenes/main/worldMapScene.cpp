/*
 * Plays the world map with touches and simulated time, and checks where its panels stand and which
 * scene is open afterwards. Winning levels and travelling are separate steps: passCities()
 * finishes cities, while enterCity() or a completed balloon flight moves the player on. The map is
 * a ring of three panels, each as wide as the window, so positions are compared apart from whole
 * turns. The tests let 1.1 seconds pass before they touch the map, because it blocks input while
 * it opens.
 */
#include "app/scenes/main/worldMapScene.h"

#include "app/boot/gameMode.h"
#include "app/config/levelConfig.h"
#include "app/models/city/journey.h"
#include "app/scenes/main/mainScene.h"
#include "app/scenes/main/worldMap.h"
#include "app/ui/panels/exitGameUI.h"
#include "engine/controls/button.h"
#include "tests/app/ui/windowTest.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace {

constexpr double WIDTH = Scene::SIZE.width;

class WorldMapTest : public WindowTest {
protected:
    // Wins only what is missing up to the last level of the given city, so it can be called again
    // with a higher count. A count of 0 wins nothing.
    void passCities(int count) {
        const int last = count == 0 ? 0 : levelConfig().cities()[static_cast<size_t>(count) - 1].tail;
        for (int level = levelInfo().getMaxPassedLevelId() + 1; level <= last; ++level)
            levelInfo().win(level, 1, 100);
    }
    void openMap(bool changeCityAni = false) {
        sceneManager().openScene<WorldMapScene>({.enterMapId = 1, .changeCityAni = changeCityAni});
    }
    bool isOn(std::string_view scene) { return sceneManager().currentModulePath() == scene; }
    // The flight and the opening of the map set two separate locks, one for touches and one for
    // leaving the game. Both have to be released.
    bool isInputFree() { return !machine.touches.isBlocked() && !gameMode().isForbidExit; }

    // The three panels are the first children of the map.
    std::vector<Node*> panels() {
        std::vector<Node*> found;
        for (const NodePtr& child : root().children())
            if (dynamic_cast<WorldMap*>(child.get()))
                for (size_t i = 0; i < 3; ++i)
                    found.push_back(child->children()[i].get());
        return found;
    }
    // Finds the button through the configuration, whose panel numbers start at 1. Its position
    // changes with each drag, so tests ask for it again instead of keeping it.
    Button& button(int cityId) {
        for (const WorldMapRow& row : readWorldMapConfig())
            if (row.cityId == cityId)
                return part<Button>(*panels()[row.worldMapIdx - 1],
                                    "map/city/" + std::to_string(row.idx) + "/cityBtn");
        throw std::runtime_error("no such city");
    }
    double middleOf(int cityId) { return button(cityId).worldPosition().x; }
    // How much of the window's width isn't covered by panels.
    double emptyPart() {
        std::vector<double> places;
        for (const Node* panel : panels())
            places.push_back(panel->worldPosition().x);
        std::ranges::sort(places);
        double covered = 0;
        for (const double place : places)
            if (place - WIDTH / 2 <= covered + 0.001)
                covered = std::max(covered, place + WIDTH / 2);
        return std::max(0.0, WIDTH - covered);
    }
    // Leaves the finger down, so that a test can look at the map in the middle of a drag. lift()
    // has to end it.
    void move(Vec2 from, Vec2 to) {
        machine.touches.begin(*machine.stage.running(), 1, from);
        machine.touches.move(1, to);
    }
    void lift(Vec2 place) { machine.touches.end(1, place); }
};

TEST_F(WorldMapTest, TheMoveCountsOnceThePlayerHasArrived) {
    passCities(1);
    ASSERT_EQ(pendingCity(), 2);
    openMap(true);
    seconds(4); // the balloon is flying
    EXPECT_FALSE(isInputFree());

    // Loading the models again in mid-flight must still give city 2 as pending: the journey is
    // recorded on arrival, so a broken-off flight can be repeated.
    models().initFromDisk(""); // as if the game were killed and started again
    EXPECT_EQ(pendingCity(), 2);
    openScene();
    EXPECT_TRUE(isInputFree()) << "the guard ends with its scene";

    openMap(true);
    seconds(15);
    EXPECT_TRUE(isOn(MainScene::modulePath));
    EXPECT_TRUE(isInputFree());
    EXPECT_EQ(pendingCity(), 0);
    EXPECT_EQ(lastOpenCity(), 2);
    // Reads the disk again, to show that the arrival was saved and not only kept in memory.
    models().initFromDisk("");
    EXPECT_EQ(lastOpenCity(), 2);
}

TEST_F(WorldMapTest, WithoutACityToMoveToTheVisitIsAnOrdinaryOne) {
    // The server has replaced the levels, or all cities are open: nothing must fly.
    for (const int passed : {0, 12}) {
        passCities(passed);
        openMap(true);
        EXPECT_FALSE(isInputFree());
        seconds(1.1);
        EXPECT_TRUE(isInputFree());
        // As long as the completed flight in the test above was given, so a balloon that started
        // by mistake would have reached the home screen by now.
        seconds(15);
        EXPECT_TRUE(isOn(WorldMapScene::modulePath));
        openScene();
    }
}

TEST_F(WorldMapTest, ShowsTheCityInWhichThePlayerWorks) {
    for (int city = 1; city <= 12; ++city) {
        SCOPED_TRACE(city);
        openMap();
        seconds(1.1);
        EXPECT_EQ(emptyPart(), 0);
        // openMap() passes city 1 each time, yet the map has to centre on the city the player has
        // reached. In round 3, cities 1 to 3 are open and 4 to 12 are locked.
        EXPECT_NEAR(middleOf(city), WIDTH / 2, 1);
        for (int other = 1; other <= 12; ++other)
            EXPECT_EQ(part(button(other), "locked").isVisible(), other > city);
        openScene();
        passCities(city);
        if (city < 12)
            enterCity(city + 1);
    }
}

TEST_F(WorldMapTest, ADragGoesRoundTheWorldAndLeavesNothingEmpty) {
    openMap();
    seconds(1.1);
    for (const double way : {500.0, -700.0}) {
        for (int drag = 0; drag < 12; ++drag) {
            const double before = middleOf(1);
            // Keeps the finger in view on both ways: from 100 to 600, and from 710 to 10.
            const double from = way > 0 ? 100 : 710;
            machine.touches.begin(*machine.stage.running(), 1, {from, 900});
            for (int step = 1; step <= 10; ++step) {
                machine.touches.move(1, {from + way * step / 10, 900});
                // Checked after each tenth of the way, since a panel that changes sides too late
                // would leave a gap only during the drag.
                ASSERT_EQ(emptyPart(), 0) << way << " " << drag << " " << step;
            }
            lift({from + way, 900});
            // A panel that leaves on one side returns on the other, three widths away. The button
            // has therefore moved by the drag plus a whole number of turns, and that number may be
            // any integer.
            const double rounds = (middleOf(1) - before - way) / (3 * WIDTH);
            EXPECT_NEAR(rounds, std::round(rounds), 1e-6);
        }
    }
}

TEST_F(WorldMapTest, TheFingerThatMovesDrags) {
    constexpr Vec2 EDGE{20, 300};
    openMap();
    seconds(1.1);
    // Finger 2 goes down and trembles by 5, which must not count as a drag.
    const auto rest = [this](Vec2 place) {
        machine.touches.begin(*machine.stage.running(), 2, place);
        machine.touches.move(2, place + Vec2{5, 0});
    };
    rest(EDGE); // a thumb
    const double before = middleOf(1);
    move({300, 100}, {340, 100});
    machine.touches.move(2, EDGE);
    EXPECT_NEAR(middleOf(1), before + 40, 1e-6);
    machine.touches.end(2, EDGE);
    // Read after the first drag, because the city has moved 40 to the right with the map.
    const Vec2 city = button(1).worldPosition();
    rest(city); // its ball touches a city, and lifts again
    // Finger 1 goes on from 340 to 350, so the map is 50 from its start, although another finger
    // touched down in between.
    machine.touches.move(1, {350, 100});
    machine.touches.end(2, city);
    EXPECT_NEAR(middleOf(1), before + 50, 1e-6);
    lift({350, 100});
    seconds(1);
    EXPECT_TRUE(isOn(WorldMapScene::modulePath));
}

TEST_F(WorldMapTest, WindowsLieAboveItsArrowAndItsClouds) {
    openMap();
    seconds(1.1);
    const std::vector<NodePtr> map = root().children();
    uiManager().pushUi<ExitGameUI>();
    seconds(1);
    // The nodes of the map must still come first and in the same order, so whatever the window
    // adds is drawn after them.
    EXPECT_TRUE(std::ranges::equal(map, root().children() | std::views::take(map.size())));
    tap(part(root(), "close"));
    seconds(1);
    EXPECT_TRUE(isOn(WorldMapScene::modulePath));
}

TEST_F(WorldMapTest, ADragThatBeginsOnACityIsNoTap) {
    openMap();
    seconds(1.1);
    const Vec2 city = button(1).worldPosition();
    move(city, city + Vec2{-60, 0});
    lift(city + Vec2{-60, 0});
    seconds(1);
    EXPECT_TRUE(isOn(WorldMapScene::modulePath));

    // The position is read again because the first drag moved the city. Finger 0 begins on it, so
    // lifting it must not enter the city either.
    const Vec2 places[] = {button(1).worldPosition(), {360, 100}}; // of two fingers that drag together
    for (const int finger : {0, 1})
        machine.touches.begin(*machine.stage.running(), finger, places[finger]);
    for (const int finger : {0, 1})
        machine.touches.move(finger, places[finger] + Vec2{60, 0});
    for (const int finger : {0, 1})
        machine.touches.end(finger, places[finger] + Vec2{60, 0});
    seconds(1);
    EXPECT_TRUE(isOn(WorldMapScene::modulePath));
    // An ordinary tap must still work after both drags.
    tap(button(1));
    seconds(1);
    EXPECT_TRUE(isOn(MainScene::modulePath));
    EXPECT_TRUE(isInputFree());
}

TEST_F(WorldMapTest, ALockedCitySaysSoForASecondAndItsTipMovesWithTheMap) {
    openMap();
    seconds(1.1);
    Node& map = *panels()[0]->parent();
    const size_t before = map.children().size();
    tap(button(6));
    seconds(0.5);
    tap(button(6)); // this city can't be entered
    tap(button(10));
    // Three taps, but only two tips: the second tap on city 6 finds its tip still there. New tips
    // are appended, so the one at index before belongs to city 6.
    EXPECT_EQ(map.children().size(), before + 2);
    const NodePtr tip = map.children()[before];
    const double way = tip->worldPosition().x - middleOf(6);
    move({300, 100}, {340, 100});
    EXPECT_NEAR(tip->worldPosition().x - middleOf(6), way, 1e-6);
    lift({340, 100});
    // The tip of city 6 is now about 1.3 seconds old and gone, so the second tap didn't prolong
    // it. That of city 10 is about 0.8 old and stays until the next wait.
    seconds(0.8);
    EXPECT_EQ(map.children().size(), before + 1);
    seconds(0.5);
    EXPECT_EQ(map.children().size(), before);
}

} // namespace
