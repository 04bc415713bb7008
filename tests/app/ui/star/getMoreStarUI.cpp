/*
 * Wins levels with chosen numbers of stars and reads back what the window lists as lacking some.
 * The open helper returns the listed levels with their visible stars, and missing reads the total
 * beside them. One test names the city, and the other passes 0 and lets the window choose.
 */
#include "app/ui/star/getMoreStarUI.h"

#include "engine/controls/scrollView.h"
#include "engine/text/label.h"
#include "tests/app/ui/windowTest.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

class MoreStarsTest : public WindowTest {
protected:
    // The levels in the window, each with its number of stars.
    std::vector<std::pair<std::string, int>> open(int mapId) {
        openScene();
        uiManager().pushUi<GetMoreStarUI>({mapId});
        seconds(1);
        std::vector<std::pair<std::string, int>> levels;
        for (const NodePtr& level : inWindow<ScrollView>("panel/scrollView").content().children()) {
            int stars = 0;
            // Adds one for each star that is visible, so a level without stars gives 0.
            for (const char* star : {"star1", "star2", "star3"})
                stars += part(*level, star).isVisible();
            levels.emplace_back(part<Label>(*level, "text").text(), stars);
        }
        return levels;
    }
    std::string missing() { return inWindow<Label>("panel/starNum").text(); }
};

TEST_F(MoreStarsTest, ShowsTheLevelsOfACityThatLackSome) {
    for (int level = 1; level <= 15; ++level)
        levelInfo().win(level, 3, 1000);
    for (const auto& [level, stars] : {std::pair(16, 3), {17, 2}, {18, 3}, {19, 1}, {20, 3}})
        levelInfo().win(level, stars, 1000);
    // This level lacks two stars, so it would show up in the list or the total if it were counted.
    levelInfo().win(10'000, 1, 1000); // hidden levels aren't listed
    // Level 21 was never won but comes next, so it is listed with 0 stars. The total is 1 + 2 + 3
    // = 6.
    const auto lacking = ElementsAre(Pair("17", 2), Pair("19", 1), Pair("21", 0));
    EXPECT_THAT(open(2), lacking);
    EXPECT_EQ(missing(), "6");
    for (const int city : {1, 3}) { // in one city nothing is missing, and the other one hasn't been reached
        EXPECT_THAT(open(city), IsEmpty()) << city;
        EXPECT_EQ(missing(), "0");
    }
}

TEST_F(MoreStarsTest, LeadsToTheCityWithTheMostStarsToWin) {
    // The first city lacks one star, at level 4. In the second, five levels lack one each and
    // level 21 lacks three, so 8 is the larger number and that city is chosen.
    for (int level = 1; level <= 15; ++level)
        levelInfo().win(level, level == 4 ? 2 : 3, 1000);
    for (int level = 16; level <= 20; ++level)
        levelInfo().win(level, 2, 1000);
    open(0);
    EXPECT_EQ(missing(), "8") << "with the level that comes next";
}

} // namespace
