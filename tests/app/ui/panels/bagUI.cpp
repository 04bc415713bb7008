/*
 * Opens the bag window over items given through receiveItems and reads the slots back from its
 * scroll view. Items have to be given before open(), since the tests look at the slots the window
 * has after its first second. Time is moved by the test clock to let an item run out.
 */
#include "app/ui/panels/bagUI.h"

#include "app/config/itemConfig.h"
#include "app/models/bag/itemModelHelper.h"
#include "engine/controls/scrollView.h"
#include "engine/text/label.h"
#include "tests/app/ui/windowTest.h"

using testing::ElementsAre;

namespace {

class BagUITest : public WindowTest {
protected:
    void give(const std::vector<AwardItem>& awards) {
        receiveItems(newBagItem(awards, ItemEvent::LEVEL_SUCCESS));
    }
    const std::vector<NodePtr>& slots() {
        return inWindow<ScrollView>("panel/scrollView").content().children();
    }
    void open() {
        uiManager().pushUi<BagUI>();
        seconds(1);
    }
};

TEST_F(BagUITest, ShowsWhatThePlayerOwnsAndWhatLastsOnlyADay) {
    const ItemConfig& items = itemConfig();
    give({{items.idEnum("muChui"), 3}, {items.idEnum("huoJianXianShi"), 1}});
    clock->advance(25 * 3600); // the rocket for a day isn't valid any more
    // Given after the clock has moved, so its day is still running. The bag therefore has two
    // slots and none for the rocket.
    give({{items.idEnum("muChuiXianShi"), 2}});
    open();
    std::vector<std::string> shown;
    for (const NodePtr& slot : slots())
        shown.push_back(part<Label>(*slot, "num").text() +
                        (part(*slot, "limit").isVisible() ? " today" : ""));
    EXPECT_THAT(shown, ElementsAre("3", "2 today"));
    EXPECT_FALSE(inWindow("panel/empty").isVisible());
}

TEST_F(BagUITest, AnEmptyBagSaysSo) {
    open();
    EXPECT_TRUE(slots().empty());
    EXPECT_TRUE(inWindow("panel/empty").isVisible());
}

TEST_F(BagUITest, ATapTellsWhatAnItemDoesOnTheScreen) {
    const ItemConfig& items = itemConfig();
    give({{items.idEnum("muChui"), 1}, {items.idEnum("jiaoHuan"), 1}});
    open();
    const NodePtr held = inWindow("panel").shared_from_this(); // kept alive after its window has closed
    const Node& panel = *held;
    const size_t still = panel.children().size();
    tap(*slots()[0]);
    ASSERT_EQ(panel.children().size(), still + 1);
    // The first slot's tip is the one most likely to stick out on the left, so its left edge is
    // turned into world coordinates and must not be below 0.
    const Rect tip = panel.children().back()->boundingBox();
    EXPECT_GE(panel.pointToWorld({tip.x, 0}).x, 0);
    tap(*slots()[1]); // closes the first tip and opens the second
    EXPECT_EQ(panel.children().size(), still + 1);
    // Closing the window has to take the open tip along, which brings the panel back to its first
    // number of children.
    uiManager().popUi();
    frames(2);
    EXPECT_EQ(panel.children().size(), still);
}

} // namespace
