/*
 * Hits single elements, stacks them in one cell and lets a vine grow, then compares hit points,
 * recorded statuses and reported clears with the rules. The fixture owns a board of one cell and
 * registers itself as that board's rules, so clears made through the cell come back to it as text.
 * Tests of one element call it directly, those about layers go through the cell, and the vine has
 * a small board of its own.
 */
#include "tests/app/game/board.h"

#include "app/game/elementModels/butterfly.h"
#include "app/game/elementModels/elementGrids.h"
#include "app/game/elementModels/giftBox.h"
#include "app/game/elementModels/slime.h"
#include "app/game/elementModels/windMill.h"

namespace {

using enum ElementType;

// A single cell with elements. Records what the board's own rules are told.
class Cell : public testing::Test, protected ClearRules {
protected:
    // The body runs after the members are built, so grids already exists here. The list in heard
    // is filled through this registration.
    Cell() { grids.setClearRules(*this); }

    ElementPtr add(const ElementSpec& spec) {
        const ElementPtr element = newElement(spec, {environment, colors});
        grid.addElement(element);
        return element;
    }

    void onElementCleared(ClearListener::Kind kind, ElementGrid&, const ElementPtr& element,
                          ElementColor) override {
        heard.push_back(std::string(keyOf(element->getType())) +
                        (kind == ClearListener::Kind::MAIN ? " main" : " other"));
    }

    RepeatableEnvironment environment;
    // The order matters to the windmill, which uses up BLUE before RED when it is force-cleared.
    std::vector<ElementColor> colors{BLUE, RED};
    ElementGrids grids{1, 1};
    // Refers into grids, so it must be declared after it. Rows and columns count from 1.
    ElementGrid& grid = grids.at({1, 1});
    std::vector<std::string> heard;
};

struct HitCase {
    ElementSpec element;
    // For each kind of hit, whether it takes a hit point: a clear of the group itself, a blast, collisions in
    // red and blue, and an item.
    std::string hurtBy;
    // Not the same as "force" in hurtBy: ice, a bear and a door lose a hit point to forceClear,
    // yet isCanForceClear is false for them.
    bool canHammer;
};

TEST_F(Cell, HitsHurtWhatTheyShould) {
    const std::vector<HitCase> cases{
        {jewel(RED), "group blast force", true},
        {ghostBomb(RED), "group blast force", true},
        {box(RED), "group blast force", true},
        {of(AIR), "", false},
        {ice(), "force", false},
        {snow(), "group blast red blue force", true},
        {of(POISON), "group blast red blue force", true},
        {ball(), "group blast red blue force", true},
        {of(SLIME), "group blast red blue force", true},
        {of(LOTUS), "group blast red blue force", true},
        {colorSnow(RED), "group blast red force", true},
        {cage(), "blast force", true},
        {pig(), "blast force", true},
        {of(HEDGEHOG), "blast force", true},
        {windMill(3), "blast red blue force", true},
        {of(EGG), "group blast red blue force", true},
        {of(PEAPOD), "", false},
        {of(PIRATE_BOX), "", false},
        {of(BOSS), "group blast red blue force", true},
        {of(GOODS), "group blast red blue force", true},
        {of(BEAR), "force", false},
        {of(DOOR), "force", false},
        {of(ROCK_DOOR), "", false},
        {of(GUN), "", false},
        {of(LOCK), "", false},
    };
    for (const HitCase& hit : cases) {
        // Each hit gets a new element, because an earlier hit would change the answer: a windmill
        // refuses a colour that it has already taken.
        const auto make = [&] { return newElement(hit.element, {environment, colors}); };
        std::string hurtBy;
        // Words are joined in the order of the calls below, so the table must keep to group,
        // blast, red, blue, force.
        const auto note = [&hurtBy](bool counts, const std::string& word) {
            if (counts)
                hurtBy += (hurtBy.empty() ? "" : " ") + word;
        };
        note(make()->clear(GROUP_CLEAR, RED), "group");
        note(make()->clear(BLAST_CLEAR, RED), "blast");
        note(make()->collidedClear(grid, RED), "red");
        note(make()->collidedClear(grid, BLUE), "blue");
        note(make()->forceClear(), "force");
        EXPECT_EQ(hurtBy, hit.hurtBy) << keyOf(hit.element.type);
        EXPECT_EQ(make()->isCanForceClear(), hit.canHammer) << keyOf(hit.element.type);
    }
}

TEST_F(Cell, StacksByLayerWithNewcomersAbove) {
    EXPECT_TRUE(grid.isEmpty());
    // The cage is added first and the ice last, yet the list ends up as ice, red jewel, blue
    // jewel, cage. The layer decides, and the order of arrival counts only within a layer.
    add(cage());
    const ElementPtr first = add(jewel(RED));
    const ElementPtr second = add(jewel(BLUE));
    add(ice());
    EXPECT_EQ(grid.getElements()[1], first);
    EXPECT_EQ(grid.getBelowElement(*first)->getType(), ICE);
    EXPECT_EQ(grid.getBelowElement(*second), first);
    EXPECT_EQ(grid.getTopElement()->getType(), ZHA_LAN);
    EXPECT_FALSE(grid.isEmpty());
    EXPECT_EQ(grids.getElementCount(JEWEL), 2);
    grid.removeElement(*first);
    grid.removeElement(*second);
    EXPECT_TRUE(grid.isEmpty()) << "ice and a cage leave room for a jewel";
    EXPECT_EQ(grids.getElementCount(JEWEL), 0);
}

// The ice listens to its cell, and removes itself from the list during the loop. So the next listener moves
// into its place, and isn't told of the jewel. What is cleared as a consequence is reported completely before
// the loop goes on.
TEST_F(Cell, ListenersChangeWhileTheyAreWalked) {
    add(ice());
    const ElementPtr top = add(jewel(RED));
    grid.addClearListener({ClearListener::Kind::LOTUS});
    grid.addClearListener({ClearListener::Kind::MAIN});
    ElementList cleared;
    // Clearing the jewel calls the ice first. It goes, and LOTUS and MAIN hear of it. MAIN has
    // then moved from index 2 to 1, where the loop continues, so LOTUS misses the jewel.
    grid.clearTopElement(GROUP_CLEAR, RED, cleared);
    EXPECT_EQ(heard, (std::vector<std::string>{"ICE other", "ICE main", "JEWEL main"}));
    ASSERT_EQ(cleared.size(), 2);
    EXPECT_EQ(cleared[0], top);
    EXPECT_EQ(cleared[1]->getType(), ICE);
    EXPECT_TRUE(grid.getElements().empty());
}

TEST_F(Cell, IceCracksOnlyUnderJewelsAndBombs) {
    const ElementPtr base = add(ice(3));
    ElementList cleared;
    // The same ice lies under all four, so hp is a running total: 3 after the ball and the box, 2
    // after the jewel, 1 after the bomb.
    for (const auto& [element, hp] :
         {std::pair{ball(), 3}, {box(RED), 3}, {jewel(RED), 2}, {rowBomb(RED), 1}}) {
        add(element);
        grid.clearTopElement(BLAST_CLEAR, NONE, cleared);
        EXPECT_EQ(base->getHp(), hp) << keyOf(element.type);
    }
}

TEST_F(Cell, CageOpensForTheColourThatItHolds) {
    add(jewel(RED));
    add(cage());
    ElementList cleared;
    grid.collideTopElement(BLUE, cleared);
    EXPECT_TRUE(cleared.empty());
    grid.collideTopElement(RED, cleared);
    EXPECT_EQ(cleared.size(), 1);
    EXPECT_EQ(grid.getTopElement()->getType(), JEWEL);
}

TEST_F(Cell, WindMillLosesABladeToEachNewColour) {
    const auto mill = std::static_pointer_cast<WindMill>(add(windMill(5)));
    EXPECT_TRUE(mill->collidedClear(grid, GREEN));
    EXPECT_FALSE(mill->collidedClear(grid, GREEN));
    // This blast is taken as NONE, so a second one finds nothing new. The three calls of
    // forceClear pick a colour themselves: BLUE and RED from the level, then YELLOW. With GREEN
    // and NONE that makes five blades.
    EXPECT_TRUE(mill->clear(BLAST_CLEAR, NONE));
    EXPECT_FALSE(mill->clear(BLAST_CLEAR, NONE));
    EXPECT_TRUE(mill->forceClear());
    EXPECT_TRUE(mill->forceClear());
    EXPECT_TRUE(mill->forceClear());
    EXPECT_EQ(mill->getClearedColors(), (std::vector{GREEN, NONE, BLUE, RED, YELLOW}))
        << "the level's colours first";
    EXPECT_TRUE(mill->isDead());
    EXPECT_EQ(mill->getLastStatus().clearedColors, std::vector{GREEN}) << "as it was after the first hit";
}

TEST_F(Cell, EggsStartAnewInsteadOfDying) {
    const ElementPtr egg = add(of(EGG));
    // The hit points go to 2, to 1 and, instead of to 0, back to 3. Since 3 looks like an unhurt
    // egg, the third status also carries isCleared.
    for (int i = 0; i < 3; ++i)
        egg->forceClear();
    EXPECT_EQ(egg->getHp(), 3);
    std::vector<std::pair<int, bool>> hits;
    for (const EntityStatus& status : egg->getStatusQueue())
        hits.emplace_back(status.hp, status.isCleared);
    EXPECT_EQ(hits, (std::vector<std::pair<int, bool>>{{2, false}, {1, false}, {3, true}}));
}

TEST_F(Cell, GiftsTellWhatTheyAre) {
    GiftBox gift(box(RED), {environment, colors});
    gift.setGift(GiftType::ADD_STEPS, 5);
    EXPECT_EQ(gift.getNumSteps(), 5);
    gift.setGift(GiftType::ADD_THREE_STEPS, 5);
    EXPECT_EQ(gift.getNumSteps(), 3);
    gift.setGift(GiftType::PROP_HAMMER, 0);
    EXPECT_TRUE(gift.isPropGift() && !gift.isGeneratebomb() && !gift.isAddSteps());
    gift.setGift(GiftType::GHOST_BOMB, 0);
    EXPECT_TRUE(gift.isGeneratebomb() && !gift.isPropGift());
}

// Each row describes a vine that grows, is hit, is stopped, or reaches the top.
TEST(Vine, GrowsUpItsColumnAndShrinksWhenHit) {
    Board board({"_", //
                 "#", //
                 "_", //
                 "S"},
                {{'S', snow()}});
    ElementGrids& grids = board.model().grids;
    // The vine starts in row 5, just below the board, and a length of n ends in row 6 - n. Length
    // 2 would reach the snow in row 4, and length 4 the hole in row 2.
    Vine vine(1, {5, 1}, 1);
    vine.update(grids, true);
    EXPECT_EQ(vine.getLength(), 1) << "snow holds it back";
    grids.at({4, 1}).removeElement(*grids.at({4, 1}).getTopElement());
    vine.update(grids, true);
    vine.update(grids, true);
    EXPECT_EQ(vine.getLength(), 3);
    vine.update(grids, true);
    EXPECT_EQ(vine.getLength(), 5) << "across the hole at once";
    EXPECT_TRUE(vine.isCloseTop() && !vine.isArriveTop());
    // Two hits with the same number shorten it once, from 5 to 4. Length 4 would end in the hole,
    // so it goes on to 3.
    vine.hit(3);
    vine.hit(3);
    vine.update(grids, true);
    EXPECT_EQ(vine.getLength(), 3) << "one for the hit, one for the hole";
    // The first update takes it back across the hole to the top row, and the second makes it
    // arrive.
    vine.update(grids, true);
    vine.update(grids, true);
    EXPECT_TRUE(vine.isArriveTop());
}

} // namespace
