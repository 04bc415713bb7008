/*
 * Flicks a long RowList inside a ScrollView and checks after each frame that three heights of the
 * view are covered by a visible row or the space beside one. The fixture builds the list and plays
 * the finger, and the test changes the list in the middle of the glide, at three frame rates.
 */
#include "app/ui/rowList.h"

#include "engine/controls/scrollView.h"
#include "tests/app/ui/windowTest.h"

namespace {

class RowListTest : public WindowTest {
protected:
    void fill(size_t count) {
        rows.fill(count, {.cell = {400, 90}, .space = SPACE}, [](size_t) {
            return std::make_shared<Node>(Size{400, 90});
        });
    }
    // Four moves of 100 points, a sixtieth of a second apart, add up to 6000 points a second.
    // Without the advance between them the gesture would take no time.
    void flick() {
        Vec2 finger{200, 100};
        machine.touches.begin(*machine.stage.running(), 1, finger);
        for (int i = 0; i < 4; ++i) {
            finger = finger + Vec2{0, 100};
            machine.touches.move(1, finger);
            machine.advance(1.0 / 60);
        }
        machine.touches.end(1, finger);
    }
    // Whether there is a row at this height of the view, or the space beside one. Beyond the end of the list,
    // there is none.
    bool isFilled(double height) const {
        // Turns a height in the view into a place in the content: with the inner position at -500,
        // height 300 is place 800. A negative place lies below the content and counts as filled.
        const double way = height - list.innerPosition().y;
        return way < 0 || std::ranges::any_of(list.content().children(), [&](const NodePtr& row) {
                   const Rect box = row->boundingBox();
                   return row->isVisible() && way >= box.y - SPACE && way <= box.top() + SPACE;
               });
    }

    static constexpr double SPACE = 10;
    // Must stay above rows, which is constructed with this reference.
    ScrollView& list = *root().add(std::make_shared<ScrollView>(Size{400, 600}));
    RowList rows{list};
};

TEST_F(RowListTest, AMovingListHasNoHoleHoweverSlowThePhone) {
    const struct {
        const char* what;
        std::function<void()> happens; // while the list glides
    } cases[] = {{"nothing", [] {}},
                 {"a jump", [this] { list.jumpToPercent(50); }},
                 {"only a few rows stay", [this] { fill(12); }},
                 {"a row above closes", [this] { rows.grow(0, 0); }}};
    for (const int framesPerSecond : {60, 30, 15})
        for (const auto& [what, happens] : cases) {
            SCOPED_TRACE(std::to_string(framesPerSecond) + " frames a second, " + what);
            // Builds the list anew, since the case before may have left it with 12 rows or a
            // closed first row.
            fill(200);
            rows.grow(0, 250);
            list.jumpToPercent(5);
            flick();
            for (int frame = 0; frame < framesPerSecond; ++frame) {
                // The change comes before the advance, so the check in this very frame must
                // already find the view filled.
                if (frame == 3)
                    happens();
                machine.advance(1.0 / framesPerSecond);
                for (const double height : {5.0, 300.0, 595.0})
                    EXPECT_TRUE(isFilled(height)) << height << " points, frame " << frame;
            }
        }
}

} // namespace
