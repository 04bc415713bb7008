// Tests the lightning of ghost bombs.
#include "app/event/eventBus.h"
#include "app/game/boardEvents.h"
#include "tests/app/game/shownBoard.h"

namespace {

struct GhostBoard {
    std::string name;
    std::vector<std::string> rows;
    std::vector<int> ignitions; // the levels of the events, in their order
};

class GhostTest : public ShownBoardTest {
protected:
    // Letters that aren't in this legend, such as R, G, B and Y, are left to the drawing of the
    // board.
    void openGhosts(const std::vector<std::string>& rows) {
        open(rows, {{'g', ghostBomb(RED)}, {'c', columnBomb(RED)}, {'b', box(RED)}});
    }
};

// The ghost must be in 2,2, because the tests tap there. The board with a bomb has three more red
// pieces, in 1,4, 2,4 and 3,1, and expects three events of level 1 after the ghost's own. Two
// ghosts side by side give a single event.
const GhostBoard BOARDS[] = {
    {"alone", {"R B G R", "B g G B", "R G B R", "b B G B"}, {4}},
    {"without targets", {"Y B G Y", "B g G B", "Y G B Y"}, {4}},
    {"with a bomb", {"Y B G R", "B g c B", "R G B Y"}, {4, 1, 1, 1}},
    {"two", {"Y B G R", "B g g B", "R G B Y"}, {4}},
};

} // namespace

TEST_F(GhostTest, TheBoardIsCleanWhenTheLightningHasGone) {
    for (const GhostBoard& board : BOARDS) {
        SCOPED_TRACE(board.name);
        openGhosts(board.rows);
        // Declared before the bindings, so that it outlives the callback that writes to it.
        std::vector<int> ignitions;
        EventBindings bindings(eventBus());
        bindings.bind(eventType::ignite_bombs,
                      [&](const BombsIgnited& event) { ignitions.push_back(event.level); });
        view->hints.getBlendableEffectContainer(); // made when first asked for
        // Counted after the container exists. Otherwise its node would look like something that
        // the lightning left behind.
        const size_t numNodes = view->children().size();
        ASSERT_TRUE(tap(2, 2));
        finishMove();
        seconds(3);
        EXPECT_EQ(ignitions, board.ignitions);
        EXPECT_EQ(view->children().size(), numNodes);
        expectShownAsPlayed("after the lightning");
    }
}

TEST_F(GhostTest, AMoveGoesOnWhenViewsVanishInItsMidst) {
    for (const GhostBoard& board : BOARDS) {
        SCOPED_TRACE(board.name);
        for (const double moment : {0.0, 0.35, 0.6}) {
            openGhosts(board.rows);
            ASSERT_TRUE(tap(2, 2));
            seconds(moment);
            // Asks for the first view again each time, since a removal makes the iterator to it
            // invalid.
            while (!view->getEntityViews().empty())
                view->removeEntityView(*view->getEntityViews().begin()->second);
            finishMove();
        }
    }
}

// Each jump clears the element that the last one has lit. The ghost disappears when all its chains have
// started.
TEST_F(GhostTest, AChainClearsBehindItself) {
    openGhosts({"g B R G R", "G Y G B G"});
    // The ids are needed later, when these cells no longer hold the same elements.
    const int ghost = element(1, 1)->getId(), first = element(1, 3)->getId(), second = element(1, 5)->getId();
    // A held piece hangs directly in the level view, not in the clipping layer. Ask this only
    // while the piece still has a view.
    const auto isHeld = [&](int id) { return view->getEntityViewById(id)->parent() == view.get(); };
    ASSERT_TRUE(tap(1, 1));
    // This runs 18 frames. The next checks follow after 25 and 29 frames, so they leave little
    // room for a change of the timing.
    seconds(0.3);
    EXPECT_TRUE(isHeld(ghost));
    EXPECT_FALSE(isHeld(first));
    seconds(0.12); // the first jump has landed
    EXPECT_TRUE(isHeld(first));
    EXPECT_NE(view->getEntityViewById(ghost), nullptr);
    seconds(0.06);
    EXPECT_EQ(view->getEntityViewById(ghost), nullptr);
    EXPECT_FALSE(view->getEntityViewById(first)->isLeaving());
    EXPECT_FALSE(isHeld(second));
    finishMove();
    expectShownAsPlayed("after the chain");
}
