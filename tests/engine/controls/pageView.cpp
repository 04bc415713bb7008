#include "engine/controls/pageView.h"

#include "tests/engine/engineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class PageViewTest : public EngineTest {
protected:
    PageViewTest() {
        appearing = pages->appearing.connect([this](int page) { appeared.push_back(page); });
        turning = pages->turned.connect([this](int page) { turned.push_back(page); });
        scene->add(pages);
    }

    // Moves a finger to the left by each of these steps, one in each frame. Negative steps go to the right.
    void swipe(const std::vector<double>& steps, int framesOfRest = 0) {
        double x = 50;
        machine.touches.begin(*scene, 1, {x, 50});
        for (const double step : steps) {
            machine.touches.move(1, {x -= step, 50});
            frames(1);
        }
        frames(framesOfRest);
        machine.touches.end(1, {x, 50});
    }
    double shown() const { return -pages->innerPosition().x / 100; }

    std::shared_ptr<PageView> pages = std::make_shared<PageView>(Size{100, 100}, 4);
    std::vector<int> appeared, turned;
    Connection appearing, turning;
};

TEST_F(PageViewTest, ASwipeTurnsOnePageAndAnythingLessSpringsBack) {
    const struct {
        const char* what;
        std::vector<double> steps;
        int rest;
        double page;
    } cases[] = {
        {"a quick flick", {15, 15}, 0, 1},
        {"a slow drag that stops short", {15, 15, 10}, 30, 1},
        {"a slow drag beyond the middle", {15, 30, 30}, 30, 2},
        {"however fast", {20, 90, 90}, 0, 3},
        {"beyond the last page", {20, 90}, 0, 3},
        {"there and back", {20, 40, -40, -20}, 0, 2},
        {"back", {-15, -15}, 0, 1},
    };
    for (const auto& [what, steps, rest, page] : cases) {
        swipe(steps, rest);
        seconds(1);
        EXPECT_EQ(shown(), page) << what;
        EXPECT_EQ(pages->currentPage(), page) << what;
    }
    EXPECT_THAT(turned, ElementsAre(1, 2, 3, 2, 1));
}

TEST_F(PageViewTest, AFingerThatRestsStopsNoPageBetweenTwo) {
    for (const bool isThere : {true, false}) { // before the swipe, or from its middle on
        pages->showPage(0);
        const auto rest = [this] { machine.touches.begin(*scene, 2, {90, 50}); };
        if (isThere)
            rest();
        machine.touches.begin(*scene, 1, {80, 50});
        for (const double x : {60, 40, 20}) {
            machine.touches.move(1, {x, 50});
            frames(1);
            if (!isThere && x == 60)
                rest();
        }
        machine.touches.end(1, {20, 50});
        seconds(1);
        EXPECT_EQ(shown(), 1);
        machine.touches.end(2, {90, 50});
        seconds(1);
        EXPECT_EQ(shown(), 1);
    }
}

TEST_F(PageViewTest, OnlyPagesInViewAreShownAndEachIsToldBefore) {
    pages->showPage(3);
    EXPECT_THAT(appeared, ElementsAre(3));
    EXPECT_THAT(turned, ElementsAre(3));
    appeared.clear();
    pages->turnTo(1);
    EXPECT_EQ(shown(), 2) << "the way begins next door";
    frames(5);
    machine.touches.begin(*scene, 1, {50, 50}); // stops the page while it is turning
    seconds(1);
    EXPECT_GT(shown(), 1);
    machine.touches.end(1, {50, 50});
    seconds(1);
    EXPECT_EQ(shown(), 1);
    EXPECT_THAT(appeared, ElementsAre(2, 1));
    for (int page = 0; page < 4; ++page)
        EXPECT_EQ(pages->page(page).isVisible(), page == 1) << page;
}

} // namespace
