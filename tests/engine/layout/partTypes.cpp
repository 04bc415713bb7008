/*
 * Tests the entries that belong to one type of part, such as a button's title or a list's margin,
 * and how rows and clips behave as frames pass. The tests write layouts, show them in the scene,
 * and then look at the typed nodes through part<T>(). Rows and clips need frames() between a
 * change and the check, since they do their work as time goes on.
 */
#include "engine/controls/button.h"
#include "engine/controls/listView.h"
#include "engine/controls/panel.h"
#include "engine/controls/percentBar.h"
#include "engine/controls/tickBox.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/skeleton.h"
#include "engine/text/label.h"
#include "tests/engine/layout/layoutTest.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::IsEmpty;

namespace {

// Finds a direct child and casts it to the type that the test expects. The cast gives null for a
// missing child as well as for one of another type, and both throw, which fails the test instead
// of going on with a null pointer.
template <typename T>
T& part(const Node& parent, std::string_view name) {
    auto* found = dynamic_cast<T*>(parent.child(name));
    if (!found)
        throw std::runtime_error("no such part: " + std::string(name));
    return *found;
}

TEST_F(LayoutTest, EachTypeTakesItsOwnEntries) {
    // This must be set before the layout is made. The "@" marks a key and is not passed on:
    // "@shop" asks for "shop" and shows "text of shop".
    machine.layouts.translate = [](std::string_view key) { return "text of " + std::string(key); };
    write("ant.layout.json",
          R"({"parts": {"leg": {}}, "clips": {"walk": {"leg": {"turn": [[20, 40, "linear"]]}}}})");
    write("all.layout.json", R"({"parts": {
        "title": {"label": "@shop", "fontSize": 40, "textColor": "#ff0000", "outline": 2, "size": [300, 0]},
        "buy": {"button": "", "title": "Buy", "enabled": false},
        "life": {"bar": "", "percent": 40},
        "music": {"tickbox": "", "ticked": true, "touch": false},
        "ground": {"panel": [300, 200], "touch": true, "swallows": false},
        "items": {"list": [100, 400], "margin": 10, "parts": {
            "1": {"size": [100, 50]}, "2": {"size": [100, 50]}}},
        "row": {"row": 5, "parts": {"a": {"size": [10, 10]}, "b": {"size": [10, 10]}}},
        "window": {"clip": [50, 60], "parts": {"inside": {}}},
        "night": {"rectangle": "#102030", "opacity": 128},
        "ant": {"skeleton": "ant", "loop": "walk"},
        "other": {"layout": "ant.csb", "loop": "walk"}}})");
    Node* all = show("all.csb");
    EXPECT_THAT(log, IsEmpty());

    const Label& title = part<Label>(*all, "title");
    EXPECT_EQ(title.text(), "text of shop");
    EXPECT_EQ(title.style().size, 40);
    EXPECT_EQ(title.size().width, 300);
    EXPECT_EQ(part<Button>(*all, "buy").title(), "Buy");
    EXPECT_FALSE(part<Button>(*all, "buy").isEnabled());
    EXPECT_EQ(part<PercentBar>(*all, "life").percent(), 40);
    EXPECT_TRUE(part<TickBox>(*all, "music").isTicked());
    EXPECT_FALSE(part<TickBox>(*all, "music").isTouchEnabled());
    EXPECT_FALSE(part<Panel>(*all, "ground").swallowsTouches());
    EXPECT_EQ(part<ListView>(*all, "items").items().size(), 2u);
    // "a" is 10 wide and the row leaves a gap of 5, so "b" begins at 15.
    EXPECT_EQ(all->child("row")->child("b")->boundingBox().x, 15);
    EXPECT_EQ(all->child("window")->size(), (Size{50, 60}));
    EXPECT_EQ(all->child("night")->color(), (Color{0x10, 0x20, 0x30}));

    // The walk turns the leg evenly to 40 degrees at frame 20, so halfway it stands at 20, both in
    // a skeleton and in a plain layout that loops the clip.
    frames(10);
    EXPECT_NEAR(part<Skeleton>(*all, "ant").bone("leg")->rotation(), 20, 1e-6);
    EXPECT_NEAR(all->child("other")->child("leg")->rotation(), 20, 1e-6);
}

TEST_F(LayoutTest, ARowWithRoomStaysInItsMiddleAndInside) {
    write("button.layout.json", R"({"parts": {"offer": {
        "row": 10, "room": 200, "anchor": [0.5, 0.5], "at": [150, 20], "parts": {
            "text": {"size": [50, 10]}, "leaf": {"size": [30, 10]}, "price": {"size": [20, 10]}}}}})");
    const Node& row = *show("button.csb")->child("offer");
    const struct {
        double textWidth;
        bool hasLeaf;
        double left, right;
    } cases[] = {{50, true, 90, 210}, {50, false, 110, 190}, {330, true, 50, 250}, {40, true, 95, 205}};
    // With all three parts and two gaps of 10, the row is 50 + 30 + 20 + 20 = 120 wide, from 90 to
    // 210 around 150. A hidden leaf takes its width and one gap away, which leaves 80. A text of
    // 330 makes 400, which is shrunk to the room of 200. The last case shows that the row grows
    // back to full scale.
    for (const auto& [textWidth, hasLeaf, left, right] : cases) {
        row.child("text")->setSize({textWidth, 10});
        row.child("leaf")->setVisible(hasLeaf);
        frames(1);
        // Taken into the parent's units, because the row's own units don't show that it was
        // shrunk.
        EXPECT_NEAR(row.toParent().apply(row.child("text")->position()).x, left, 1e-6);
        const Rect price = row.child("price")->boundingBox();
        EXPECT_NEAR(row.toParent().apply({price.right(), 0}).x, right, 1e-6);
    }
}

TEST_F(LayoutTest, ClipsChangePicturesAndReachIntoLists) {
    write("x.layout.json", R"({"parts": {
        "items": {"list": [100, 100], "parts": {"star": {"sprite": "dim"}}}},
        "clips": {"shine": {"star": {"picture": [[2, "bright"], [4, ""]]}}}})");
    Node* tree = show("x.csb");
    // The star lies in the list's content node, not directly under the list. The clip names just
    // "star" and still finds it.
    Sprite& star = part<Sprite>(part<ListView>(*tree, "items").content(), "star");
    const PicturePtr dim = star.picture();
    ClipPlayer player(*tree, "x.csb");
    player.play("shine");
    frames(1);
    EXPECT_EQ(star.picture(), dim);
    frames(1);
    EXPECT_NE(star.picture(), dim);
    // Frame 0 lies before the first key at frame 2, so going back there must restore the picture
    // from the layout.
    player.showFrame(0);
    EXPECT_EQ(star.picture(), dim);
}

} // namespace
