// The shop: its panel and tabs, the backgrounds of its rows, and the pictures of the packs.
#include "art/board/creatures.h"
#include "art/interface/icons.h"
#include "art/interface/tools.h"
#include "art/interface/widgets.h"
#include "art/kit/lettering.h"
#include "art/kit/sheet.h"
#include "art/story/actors.h"

#include <vector>

namespace {
constexpr auto FOLDER = "ui/shop/resources/";

// An awning over the counter, in the colours of the leaves.
void paintAwning(Canvas& canvas) {
    constexpr int STRIPES = 12;
    // A canvas of 700 by 96 gives stripes 57 wide and 76 high, with 8 units left free at both
    // ends.
    const double width = (canvas.width() - 16) / STRIPES, height = canvas.height() - 20;
    // Builds one strip of cloth around the origin, with straight sides and a curve that hangs down
    // as its hem, and then moves it to its place. Counting from the middle, 5.5 for twelve
    // stripes, centres the row: with a width of 57 the first lies at -313.5 and the last at 313.5.
    const auto stripe = [&](int i) {
        Shape cloth;
        const double half = width / 2, round = height / 2 - half * 0.55;
        cloth.moveTo(-half, -height / 2).lineTo(half, -height / 2).lineTo(half, round);
        cloth.curveTo(half, round + half * 1.3, -half, round + half * 1.3, -half, round).close();
        return cloth.at((i - (STRIPES - 1) / 2.0) * width, 0);
    };
    // All shadows are painted before any cloth. In a single loop, the shadow of each stripe would
    // fall on the neighbour painted just before it.
    for (int i = 0; i < STRIPES; ++i)
        canvas.soft(stripe(i).at(0, 7), clear(INK, 0.35), 4);
    for (int i = 0; i < STRIPES; ++i)
        canvas.body(stripe(i), i % 2 ? tint::CREAM : tint::ORANGE, {.rim = 2.4, .depth = 5});
    // The wooden bar comes last because it hides the upper edges of the cloth.
    canvas.body(box(canvas.width() - 10, 20, 10).at(0, -height / 2 + 4), tint::WOOD,
                {.rim = 2.6, .depth = 4});
}

void paintTab(Canvas& canvas, bool isChosen) {
    // The tab is 20 higher than the canvas and moved down by 15. At a height of 84 it ends at 67,
    // while the canvas ends at 42, so the lower corners are cut off and the tab meets what lies
    // below it with a straight edge.
    const Shape tab = box(canvas.width() - 10, canvas.height() + 20, 24).at(0, 15);
    canvas.within(box(canvas.width(), canvas.height()), [&] {
        canvas.body(tab, isChosen ? tint::GOLD : hex(0x8CCBF7), {.rim = 2.6, .depth = 4});
        if (isChosen)
            canvas.fill(box(canvas.width() - 34, 12, 6).at(0, -canvas.height() / 2 + 17), clear(WHITE, 0.55));
    });
}

void paintCard(Canvas& canvas, Color color) {
    // The measures follow the canvas, so the same code serves the upright cards of 204 by 224 and
    // the wide one of 652 by 136.
    const Shape card = box(canvas.width() - 8, canvas.height() - 12, 24).at(0, -2);
    canvas.soft(card.at(0, 5), hex(0x8A5A20, 0.4), 3);
    canvas.fill(card, Paint::down(-canvas.height() / 2, lighter(color, 0.5), canvas.height() / 2, color));
    canvas.line(card, darker(color, 0.35), 2.6);
    canvas.line(box(canvas.width() - 15, canvas.height() - 19, 20).at(0, -2), clear(WHITE, 0.8), 2.4);
}

// Behind the icon of a card.
void paintShine(Canvas& canvas) {
    const double radius = canvas.width() / 2;
    // The light fades to nothing exactly at the radius, so the circle has no visible edge on the
    // card.
    canvas.fill(circle(radius), Paint::round({0, 0}, clear(WHITE, 0.95), radius, clear(WHITE, 0)));
}

void paintTag(Canvas& canvas, Color color, const std::string& words) {
    // The tag grows with its words and keeps 17 units free on each side of them. The pictures are
    // 170 wide and the tag is tilted, so words wider than about 130 would not fit.
    const double width = canvas.textWidth(words, 25) + 34;
    canvas.placed({.degrees = -7}, [&] {
        const Shape tag = box(width, 42, 13);
        canvas.soft(tag.at(0, 4), clear(INK, 0.35), 3);
        canvas.body(tag, color, {.rim = 2.4, .depth = 4, .gloss = 0.25});
        canvas.text(words, 25, WHITE, darker(color, 0.85), 1.6);
    });
}

// One kind of thing in a pack. The painter draws around the origin, and the count is shown as
// text, such as "x8".
struct Content {
    Sheet::Painter painter;
    int count;
};
// The friend who holds the present: name selects the actor, and jewel gives the colour of the
// paws, which are painted separately in front of the present.
struct Carrier {
    const char* name;
    Jewel jewel;
    double floor; // the height of the floor behind the present; tall contents are placed lower
};
// What one finished picture needs. Both languages share the file name and differ in their folder,
// and the colour also sets the frames of the fields, the rim of the title and the choice of the
// present.
struct Pack {
    const char* file;
    Carrier carrier;
    const char* english;
    const char* chinese;
    Color color;
    std::vector<Content> contents;
};
// The contents are shown in this order, from left to right and then downwards. Their number also
// decides the layout: two entries stand in one row of tall fields, four in two rows of low ones.
const std::vector<Pack> PACKS = {
    {"changwan",
     {"xiong", Jewel::PURPLE, 146},
     "Fun Play Gift",
     "畅玩礼包",
     tint::BLUE,
     {{[](Canvas& canvas) { paintEnergyBottle(canvas, 2); }, 8},
      {[](Canvas& canvas) { paintEnergyBottle(canvas, 3); }, 1}}},
    {"chuangguan",
     {"huli", Jewel::RED, 98},
     "Adventure Gift",
     "闯关礼包",
     tint::GREEN,
     {{paintSwitchTool, 1},
      {paintHammer, 6},
      {[](Canvas& canvas) { paintMoreSteps(canvas, "+5"); }, 6},
      {[](Canvas& canvas) { canvas.placed({.degrees = 38, .scale = 0.92}, [&] { paintRocket(canvas); }); },
       2}}},
};

// The background of a pack, with rays around the present.
constexpr double PACK_WIDTH = 652, PACK_HEIGHT = 444;
// The point that the rays, the glow, the present and the friend share, left of the middle to leave
// room for the contents.
constexpr Point PRESENT{-186, 20};

void paintPackCard(Canvas& canvas, Color color) {
    const Shape card = box(PACK_WIDTH - 10, PACK_HEIGHT - 16, 34).at(0, -3);
    canvas.soft(card.at(0, 7), clear(INK, 0.4), 4);
    canvas.body(card, color, {.rim = 3, .depth = 7});
    // The rays reach far over the card. This box lies 6 inside its edge, so they are cut off
    // before they touch the rim.
    canvas.within(box(PACK_WIDTH - 22, PACK_HEIGHT - 28, 28).at(0, -3), [&] {
        // Twelve rays stand 30 degrees apart, and each is about 11 degrees wide. The far corners
        // of the card are less than 570 away from the present, so a length of 700 reaches them.
        for (int i = 0; i < 12; ++i)
            canvas.fill(polygon({{0, 0}, {700, -70}, {700, 70}}).turned(i * 30 + 8).at(PRESENT.x, PRESENT.y),
                        clear(WHITE, 0.16));
        canvas.fill(circle(250).at(PRESENT.x, PRESENT.y),
                    Paint::round(PRESENT, clear(WHITE, 0.8), 250, clear(WHITE, 0)));
    });
}

// A friend brings the present.
void paintCarrier(Canvas& canvas, const Pack& pack) {
    const Carrier& carrier = pack.carrier;
    constexpr double SIZE = 0.86;
    // An actor is placed by its middle. Subtracting half of its scaled height puts its lower end
    // on the floor, and a larger floor value lowers the friend.
    canvas.placed({.x = PRESENT.x, .y = carrier.floor - ACTOR_HEIGHT / 2 * SIZE, .scale = SIZE},
                  [&] { paintActor(canvas, carrier.name, 1, true); });
    canvas.placed({.x = PRESENT.x, .y = 130, .scale = 2.7}, [&] {
        // The present must stand out from the card: a colour with more blue than green gets an
        // orange one, any other a purple one.
        paintGift(canvas, pack.color.blue > pack.color.green ? tint::ORANGE : tint::PURPLE);
    });
    // The paws come after the present, so they lie on its sides and seem to hold it. Joining three
    // ellipses into one shape gives each paw a single outline.
    for (const double side : {-1.0, 1.0})
        canvas.body((ellipse(15, 9).at(0, -13) + ellipse(17, 9) + ellipse(15, 9).at(0, 13))
                        .at(PRESENT.x + side * 72, 132),
                    darker(namesOf(carrier.jewel).color, 0.06), {.rim = 3.4, .depth = 5});
}

// Shows all contents of the pack, two in a row.
void paintContents(Canvas& canvas, const Pack& pack) {
    const auto count = static_cast<int>(pack.contents.size());
    // Rounds up, so an odd last entry gets a row of its own with the right side empty.
    const int rows = (count + 1) / 2;
    const double height = rows == 1 ? 150 : 88;
    for (int i = 0; i < count; ++i)
        canvas.placed({.x = 44 + i % 2 * 168.0, .y = -14 + (i / 2 - (rows - 1) / 2.0) * 98}, [&] {
            const Content& content = pack.contents[static_cast<std::size_t>(i)];
            const Shape field = box(158, height, 22);
            canvas.fill(field, clear(WHITE, 0.9));
            canvas.line(field, darker(pack.color, 0.5), 2.4);
            const bool isTall = rows == 1;
            // A tall field shows the thing above its count. A low one has no room for that, so the
            // thing moves to the left, smaller, with the count beside it.
            canvas.placed({.x = isTall ? 0.0 : -34, .y = isTall ? -18.0 : 0, .scale = isTall ? 1.5 : 1.15},
                          [&] { content.painter(canvas); });
            canvas.placed({.x = isTall ? 0.0 : 38, .y = isTall ? 50.0 : 0}, [&] {
                canvas.text("x" + std::to_string(content.count), 36, WHITE, hex(0x6B3F1D), 4);
            });
        });
}

void paintPack(Canvas& canvas, const Pack& pack, const char* name) {
    paintPackCard(canvas, pack.color);
    // Uses the same box as the rays, so the friend is cut off at the inner edge of the card and
    // leaves the rim visible. The contents and the title follow without this limit and lie on top.
    canvas.within(box(PACK_WIDTH - 22, PACK_HEIGHT - 28, 28).at(0, -3), [&] { paintCarrier(canvas, pack); });
    paintContents(canvas, pack);
    const Lettering look = {
        .size = 42, .top = hex(0xFFFBE0), .bottom = hex(0xFFD23A), .rim = darker(pack.color, 0.95)};
    canvas.placed({.x = 128, .y = -156}, [&] { paintLettering(canvas, name, look); });
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string base = FOLDER;
    savePicture(
        folder, base + "board.png", 720, 1090, [](Canvas& canvas) { paintPanel(canvas); }, 1);
    // The same card without friend, contents or title, in gold.
    savePicture(
        folder, base + "pack.png", PACK_WIDTH, PACK_HEIGHT,
        [](Canvas& canvas) { paintPackCard(canvas, tint::GOLD); }, 1);
    Sheet sheet(folder, base + "resources");
    sheet.add(base + "awning.png", 700, 96, paintAwning);
    sheet.add(base + "tab.png", 212, 84, [](Canvas& canvas) { paintTab(canvas, false); });
    sheet.add(base + "tabChosen.png", 212, 84, [](Canvas& canvas) { paintTab(canvas, true); });
    sheet.add(base + "itemCard.png", 204, 224, [](Canvas& canvas) { paintCard(canvas, hex(0xBFE6FB)); });
    sheet.add(base + "specialCard.png", 204, 224, [](Canvas& canvas) { paintCard(canvas, hex(0xFFD98A)); });
    sheet.add(base + "goldCard.png", 652, 136, [](Canvas& canvas) { paintCard(canvas, hex(0xFFE6A6)); });
    sheet.add(base + "shine.png", 150, 150, paintShine);
    int number = 1;
    // The number in the file name is the position in this list, not the amount: "35" becomes
    // shopUi_diamondPrice1.png and "5000" becomes shopUi_diamondPrice6.png.
    for (const char* amount : {"35", "180", "380", "800", "2200", "5000"}) {
        const Lettering look = {
            .size = 56, .top = hex(0xFFF0A0), .bottom = hex(0xFFB21F), .rim = hex(0x8A4A10)};
        // The picture is made as large as the lettering, so measuring and painting must use the
        // same look.
        const Point size = letteringSize(amount, look);
        sheet.add(base + "shopUi_diamondPrice" + std::to_string(number++) + ".png", size.x, size.y,
                  [&](Canvas& canvas) { paintLettering(canvas, amount, look); });
    }
    // Each also for those who play in Chinese
    for (const bool isChinese : {false, true}) {
        // The Chinese pictures have the same names in a parallel folder, for example
        // chinese/ui/shop/resources/changwan.png. The layout can then stay the same and only the
        // start of the path changes.
        const std::string start = (isChinese ? "chinese/" : "") + base;
        savePicture(folder, start + "shopUi_imgTip_hot.png", 170, 76,
                    [&](Canvas& canvas) { paintTag(canvas, tint::RED, isChinese ? "热卖" : "Popular"); });
        savePicture(folder, start + "shopUi_imgTip_bestDeal.png", 170, 76, [&](Canvas& canvas) {
            paintTag(canvas, tint::PURPLE, isChinese ? "超值" : "Best deal");
        });
        for (const Pack& pack : PACKS)
            savePicture(
                folder, start + pack.file + ".png", PACK_WIDTH, PACK_HEIGHT,
                [&](Canvas& canvas) { paintPack(canvas, pack, isChinese ? pack.chinese : pack.english); },
                1.5);
    }
}
