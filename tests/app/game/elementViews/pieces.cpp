// Tests how the board's pieces show what happens to them.
#include "app/game/elementModels/giftBox.h"
#include "app/game/elementModels/goods.h"
#include "app/game/elementModels/rockDoor.h"
#include "app/game/elementViews/doorView.h"
#include "tests/app/game/shownBoard.h"

namespace {

class PieceViewTest : public ShownBoardTest {
protected:
    // Hits an element as the rules do, before the view shows it.
    static void hit(BaseEntity& entity) {
        // The hit points change first, because markStatus records the state that the view shows
        // later.
        entity.setHp(entity.getHp() - 1);
        entity.markStatus();
    }

    // Records what the board asks of the display.
    struct Display final : LevelHud {
        void addSteps(int steps, Vec2 from) override {
            numSteps += steps;
            origin = from;
        }
        void playAddTempItemAnimation(GiftType gift, Vec2) override { item = gift; }
        void collecteGiftBox(const std::shared_ptr<Sprite>& box, Vec2) override { kept = box; }

        int numSteps = 0;
        Vec2 origin;
        GiftType item = GiftType::NONE;
        std::shared_ptr<Node> kept;
    };

    // The reds in column 1 lie beside the box, so the tap hits it. A failing ASSERT_TRUE only
    // leaves this function, and the calling test goes on.
    void openBox(GiftType gift, int num = 0) {
        open({"R s", "R G"}, {{'s', box(RED)}}, [=](LevelDesign& design) {
            design.gifts = {{gift, 1, num}};
        });
        view->setHud(display);
        ASSERT_TRUE(tap(1, 1));
    }

    // Whether a closed box is drawn, whose opening plays.
    bool isBoxClosed() {
        // Looks through the direct children of the board's view for an effect that holds the box.
        // A box that has faded to opacity 0 counts as gone.
        return std::ranges::any_of(view->children(), [](const NodePtr& effect) {
            const Node* const box = effect->child("box_blue_1");
            return box && box->isVisible() && box->opacity() > 0;
        });
    }

    Display display;
};

} // namespace

// Two hits of one move are shown one by one, although both have already happened in the rules.
TEST_F(PieceViewTest, EveryHitShowsTheLayerThatIsLeft) {
    struct Case {
        ElementSpec spec;
        std::string afterFirst;
        int reportsAfterFirst; // only empty sacks count for a goal
    };
    // Snow with six layers left is drawn with picture 5, and with one layer left it has picture 1.
    // A sack that isn't empty yet reports nothing.
    for (const Case& piece : {Case{ice(3), "gameEffect/element/ercengbin.png", 1},
                              Case{snow(7), "gameEffect/element/xuekuai5.png", 1},
                              Case{snow(2), "gameEffect/element/xuekuai1.png", 1},
                              Case{ball(2), "gameEffect/element/sackFull.png", 0}}) {
        SCOPED_TRACE(keyOf(piece.spec.type));
        open({"x R"}, {{'x', piece.spec}});
        std::vector<int> reports;
        view->setClearElementListener([&](const EntityPtr& entity) { reports.push_back(entity->getId()); });
        const ElementPtr element = model().grids.at({1, 1}).getElements().front();
        int answers = 0;
        EntityView& shown = *view->getEntityViewById(element->getId());
        // The model is dead before the view has shown anything, so clear must go by the recorded
        // statuses and not by the current hit points.
        while (!element->isDead())
            hit(*element);
        shown.clear([&] { ++answers; });
        EXPECT_EQ(picturesOf(shown).front(), piece.afterFirst);
        EXPECT_EQ(reports.size(), piece.reportsAfterFirst);
        // One hit has been shown already, so ice(3) needs two more calls, which makes three
        // answers. The view is leaving right after the last one, and has gone half a second later.
        for (int hp = piece.spec.hp - 1; hp > 0; --hp)
            shown.clear([&] { ++answers; });
        EXPECT_TRUE(shown.isLeaving());
        seconds(0.5);
        EXPECT_EQ(answers, piece.spec.hp);
        // Ice and snow report each layer, three for ice(3) and seven for snow(7). The ball of two
        // reports once, at its end.
        EXPECT_EQ(reports.size(), piece.spec.type == ElementType::BALL ? 1 : piece.spec.hp);
        EXPECT_EQ(view->getEntityViewById(element->getId()), nullptr);
    }
}

TEST_F(PieceViewTest, ARockDoorTurnsWithTheRounds) {
    open({"R R G", "x B y", "G Y G"}, {{'x', {{.type = ElementType::ROCK_DOOR, .state = 6}, jewel(BLUE)}},
                                       {'y', {{.type = ElementType::ROCK_DOOR, .state = 3}, jewel(PINK)}}});
    // The cell also holds a jewel, so the door is looked for by its type. The result of find is
    // used unchecked, so the cell must have a door.
    const auto doorAt = [&](int column) {
        const ElementList& elements = model().grids.at({2, column}).getElements();
        return *std::ranges::find(elements, ElementType::ROCK_DOOR, &BaseElement::getType);
    };
    const EntityView* const opening = view->getEntityViewById(doorAt(1)->getId());
    const EntityView* const closing = view->getEntityViewById(doorAt(3)->getId());
    // The door with state 6 starts at the highest order and the one with state 3 just above the
    // base order of the elements. One move swaps the two.
    EXPECT_EQ(opening->order(), BoardOrder::ELEMENT_MAX);
    EXPECT_EQ(closing->order(), BoardOrder::ELEMENTS + 1);
    ASSERT_TRUE(tap(1, 1));
    finishMove();
    EXPECT_EQ(opening->order(), BoardOrder::ELEMENTS + 1);
    EXPECT_EQ(closing->order(), BoardOrder::ELEMENT_MAX);
    seconds(1);
    expectShownAsPlayed("after the doors have turned");
}

TEST_F(PieceViewTest, ADoorShowsTheColourThatOpensIt) {
    open({"D R _", "G R B"}, {{'D', of(ElementType::DOOR)}});
    auto* const door = dynamic_cast<DoorView*>(viewAt(1, 1));
    ASSERT_NE(door, nullptr);
    const auto signs = [&] { return picturesOf(*door).back(); };
    EXPECT_EQ(signs(), "icon/target/door_red.png");
    // Changes only the view. The door in the model still goes by red, so the red pair beside it
    // takes it away below.
    door->updateColor(NONE);
    EXPECT_EQ(signs(), "icon/target/door_none.png");
    ASSERT_TRUE(tap(1, 2));
    finishMove();
    seconds(0.5);
    expectShownAsPlayed("without the door");
}

TEST_F(PieceViewTest, StepsComeFromTheBoxThatHeldThem) {
    openBox(GiftType::ADD_STEPS, 5);
    // The box stands in {1, 2}. Its place is converted to world coordinates, because that is how
    // the display is told where the steps come from.
    const Vec2 place = view->pointToWorld(view->getGridCenter({1, 2}));
    finishMove();
    EXPECT_EQ(display.numSteps, 5);
    EXPECT_EQ(display.origin, place);
}

TEST_F(PieceViewTest, AnItemInABoxGoesToTheDisplay) {
    openBox(GiftType::PROP_HAMMER);
    finishMove();
    EXPECT_EQ(display.item, GiftType::PROP_HAMMER);
}

TEST_F(PieceViewTest, ABombInABoxStays) {
    openBox(GiftType::ROW_BOMB);
    finishMove();
    seconds(1);
    expectShownAsPlayed("with the bomb");
    // The jewel under the box is still there, so the bomb has stayed in the box's cell above it.
    EXPECT_EQ(model().getTopElement({2, 2})->getType(), ElementType::JEWEL);
}

TEST_F(PieceViewTest, ABoxIsOpenWhenItsGiftFallsOut) {
    open({"s G", "R R"}, {{'s', box(RED)}}, [](LevelDesign& design) {
        design.gifts = {{GiftType::ROW_BOMB, 1, 0}};
    });
    ASSERT_TRUE(tap(2, 1));
    frames(2);
    EXPECT_TRUE(isBoxClosed());
    // The model has already put the bomb into {2, 1}, so its view is found by that cell although
    // it is still drawn higher up.
    const EntityView* const bomb = viewAt(2, 1);
    ASSERT_NE(bomb, nullptr);
    // The y axis points upwards. The loop runs until the bomb has fallen a quarter of a cell, and
    // by then the closed box must have disappeared.
    while (bomb->position().y > view->getGridCenter({1, 1}).y - LevelView::GRID_SIZE / 4)
        frames(1);
    EXPECT_FALSE(isBoxClosed());
    finishMove();
}

// Everything on a reward map is cleared at its end. By then, boxes hold nothing any more.
TEST_F(PieceViewTest, ABoxThatIsLeftOverDoesntOpen) {
    open({"s G"}, {{'s', box(RED)}});
    view->setHud(display);
    model().reward.isStopOpenGiftBox = true;
    controler->clearAll([] {});
    // Each frame of this second is looked at, since a box that only flashes up would be missed by
    // a check at the end.
    for (int i = 0; i < 60; ++i) {
        frames(1);
        EXPECT_FALSE(isBoxClosed());
    }
    EXPECT_EQ(viewAt(1, 1), nullptr);
}

// Only gift boxes are kept closed until the end of a reward map.
TEST_F(PieceViewTest, APirateBoxOpensAtOnce) {
    open({"b p"}, {{'b', box(RED)}, {'p', of(ElementType::PIRATE_BOX)}});
    view->setHud(display);
    // Both rounds share the display, so their order counts: the gift box is handed over and gives
    // no steps, then the pirate box adds 5 although it was told not to open instantly.
    for (const int column : {1, 2}) {
        auto& gift = static_cast<GiftBox&>(*element(1, column));
        gift.setGift(GiftType::ADD_STEPS, 5);
        gift.setOpenInstantly(false);
        viewAt(1, column)->clear({});
        EXPECT_NE(display.kept, nullptr);
        EXPECT_EQ(display.numSteps, column == 1 ? 0 : 5);
    }
}

// The horse leaves when no goods are flying any more, even if a step back has removed some of them.
TEST_F(PieceViewTest, TheHorseWaitsForAllGoods) {
    const auto leaf = [](GoodsType type) { return ElementSpec{.type = ElementType::GOODS, .goods = type}; };
    open({"x y", "R G"}, {{'x', leaf(GoodsType::GREEN_LEAF)}, {'y', leaf(GoodsType::LOTTERY_KEY)}});
    const std::array<ElementPtr, 2> goods{element(1, 1), element(1, 2)};
    for (const ElementPtr& thing : goods) {
        thing->forceClear();
        view->getEntityViewById(thing->getId())->clear({});
    }
    view->removeEntityView(*view->getEntityViewById(goods[0]->getId()));
    // The view of the first goods has gone, but the second one is still flying. The answer depends
    // on both, so it must stay false for now.
    EXPECT_FALSE(static_cast<const Goods&>(*goods[0]).isClearFinish());
    seconds(3);
    EXPECT_TRUE(static_cast<const Goods&>(*goods[0]).isClearFinish());
    EXPECT_EQ(view->getEntityViewById(goods[1]->getId()), nullptr);
}

// A board with one of each, played at random. Goals count what the view reports: each layer of ice and snow,
// and the last hit of everything else.
TEST_F(PieceViewTest, TheDrawnPiecesFollowEveryMove) {
    const Legend legend{
        {'1', {ice(2), jewel(RED)}},
        {'s', snow(3)},
        {'c', {jewel(RED), cage()}},
        {'l', of(ElementType::LOTUS)},
        {'v', of(ElementType::POISON)},
        {'a', ball(2)},
        {'g', colorSnow(GREEN)},
        {'b', box(BLUE)},
        {'D', of(ElementType::DOOR)},
        {'p', of(ElementType::PEAPOD)},
        {'o', {{.type = ElementType::ROCK_DOOR, .state = 2}, jewel(BLUE)}},
        {'k', ghostBomb(RED)},
        {'q', surroundBomb(GREEN)},
    };
    open({"1 1 c l s a p", "R G B v R G B", "G g b o b R R", "R R k q G G B", "D R _ B 1 1 R",
          "G B R G o s a"},
         legend, [](LevelDesign& design) {
             supplyTopRow(design);
             design.colors = {RED, GREEN, BLUE};
             design.gifts = {{GiftType::GHOST_BOMB, 1, 0}, {GiftType::COLUMN_BOMB, 1, 0}};
         });
    expectShownAsPlayed("at the start");

    // Keyed by shared pointers, which keep cleared elements alive, so that they can still be
    // described in a message at the end.
    std::map<EntityPtr, int> reports, layers;
    view->setClearElementListener([&](const EntityPtr& entity) { ++reports[entity]; });
    // Taken before the first tap, so pieces supplied later aren't checked. For instance, ice(2)
    // must be reported twice and snow(3) three times, but ball(2) only once.
    for (const ElementGrid& grid : model().grids.all()) {
        for (const ElementPtr& element : grid.getElements()) {
            const ElementType type = element->getType();
            layers[element] = type == ElementType::ICE || type == ElementType::SNOW ? element->getHp() : 1;
        }
    }
    playRandomTaps(60);
    // Pieces that still have a view are skipped, as some of their layers may be left.
    for (const auto& [element, count] : layers)
        if (!view->getEntityViewById(element->getId()))
            EXPECT_EQ(reports[element], count) << describe(*element);
}
