/*
 * Opens small boards with a conveyor belt or a vine and checks what is drawn: the pieces of the
 * belt, the ride of a jewel from its end to its start, and the movements of a vine. The belt is
 * turned by a tap and then compared with the model, while the vine's view is handed new models
 * directly.
 */
#include "app/game/elementViews/vineView.h"
#include "tests/app/game/shownBoard.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

class BeltTest : public ShownBoardTest {
protected:
    void openBelt(const BeltDesign& belt) {
        open({"R R B", "Y P K", "R G G"}, {}, [&](LevelDesign& design) { design.belts = {belt}; });
    }

    // The bed and the slats in this cell. "line 90, htrans 90" is a belt that runs downwards.
    std::string piecesAt(GridPos grid) {
        const EntityView* const belt = view->getEntityViewById(model().conveyors.front()->getId());
        std::string pieces;
        for (const NodePtr& child : belt->children()) {
            // A child's position is relative to the belt, so the belt's own is added before the
            // comparison with the centre of the cell.
            if ((belt->position() + child->position() - view->getGridCenter(grid)).length() > 1)
                continue;
            const std::string& picture = dynamic_cast<const Sprite&>(*child).picture()->name;
            // Cuts out the word after the last slash or underscore, up to the first dot or 0.
            // Without either separator, find_last_of gives npos, and adding 1 wraps round to 0,
            // the start of the name.
            const size_t start = picture.find_last_of("/_") + 1;
            pieces += (pieces.empty() ? "" : ", ") +
                      picture.substr(start, picture.find_first_of(".0", start) - start) + " " +
                      std::to_string(std::lround(child->rotation()) % 360);
        }
        return pieces;
    }
};

using VineTest = ShownBoardTest;

} // namespace

TEST_F(BeltTest, ItsPiecesLeadFromCellToCell) {
    openBelt({{{1, 1}, {1, 2}, {2, 2}, {2, 1}, {3, 1}, {3, 2}, {3, 3}}, Direction::DOWN, Direction::RIGHT});
    EXPECT_EQ(piecesAt({1, 1}), "angular 180, wtransAnti 90") << "an end may turn, too";
    EXPECT_EQ(piecesAt({1, 2}), "angular 0, wtrans 0");
    EXPECT_EQ(piecesAt({2, 2}), "angular 90, wtrans 90");
    EXPECT_EQ(piecesAt({2, 1}), "angular 270, wtransAnti 180");
    EXPECT_EQ(piecesAt({3, 1}), "angular 180, wtransAnti 90");
    EXPECT_EQ(piecesAt({3, 3}), "line 0, htrans 0");

    openBelt({{{1, 1}, {2, 1}, {2, 2}, {1, 2}}}); // a ring, anticlockwise
    EXPECT_EQ(piecesAt({1, 1}), "angular 270, wtransAnti 180");
    EXPECT_EQ(piecesAt({1, 2}), "angular 0, wtransAnti 270");
}

TEST_F(BeltTest, WhatLeavesAtTheEndComesInAtTheStart) {
    openBelt({{{2, 1}, {2, 2}, {2, 3}}, Direction::RIGHT, Direction::RIGHT});
    // Kept from before the tap, to show at the end that the same view has arrived in {2, 1}.
    EntityView* const last = viewAt(2, 3);
    ASSERT_TRUE(tap(1, 1));
    for (int i = 0; last->parent() == &view->getElementClippingLayer(); ++i) {
        ASSERT_LT(i, 600) << "the belt doesn't turn";
        frames(1);
    }
    seconds(0.15);
    EXPECT_NEAR(last->position().x, view->getGridCenter({2, 1}).x - 39, 10) << "half way in";
    finishMove();
    seconds(1);
    expectShownAsPlayed("after the turn");
    EXPECT_EQ(viewAt(2, 1), last);
}

// A change may come while the last one is still being shown, and the level may be lost at that moment.
TEST_F(VineTest, AVineMakesOneMovementAtATimeTowardsItsLatestLength) {
    open({"R G", "B Y", "R G", "B Y"}, {}, [](LevelDesign& design) { design.vines = {{{5, 1}, 1}}; });
    const int id = model().vines.front()->getId();
    auto& vine = *view->getView<VineView>(id);
    const auto change = [&](int length) { vine.update(std::make_shared<Vine>(id, GridPos{5, 1}, length)); };
    int timesPolluted = 0;

    change(5);
    seconds(0.7);
    EXPECT_GT(vine.getLength(), 1);
    EXPECT_LT(vine.getLength(), 5);
    // The vine is still growing towards 5. It must turn back to 2, and the pollution has to wait
    // for its turn.
    change(2);
    vine.pollute([&] { ++timesPolluted; });
    EXPECT_EQ(timesPolluted, 0);
    seconds(4);
    EXPECT_EQ(vine.getLength(), 2);
    EXPECT_EQ(vine.children().size(), 4u) << "two green segments below two poisoned ones";
    EXPECT_EQ(timesPolluted, 1);

    vine.pollute([&] { ++timesPolluted; });
    // The removal must answer the pending callback. Afterwards vine may refer to nothing, so only
    // the counter is read.
    view->removeEntityView(vine);
    seconds(0.1);
    EXPECT_EQ(timesPolluted, 2) << "nobody waits for a vine that has gone";
}
