// An icon for everything that a player can own, receive or buy. The names are those in the table of items.
#include "art/interface/icons.h"
#include "art/interface/tools.h"
#include "art/interface/widgets.h"
#include "art/kit/sheet.h"

#include <algorithm>

namespace {
using Painter = Sheet::Painter;

// Wraps a painter in another of the same type. It copies its arguments, because the result is kept
// in ITEMS long after the call. Scales multiply: the large picture of lvyezi uses 2 * 1.15 = 2.3,
// which turns 64 points into 147 of the 150.
Painter scaled(double scale, const Painter& painter) {
    return [=](Canvas& canvas) { canvas.placed({.scale = scale}, [&] { painter(canvas); }); };
}

Painter leaves(int size) {
    // The more leaves an offer has, the larger the heap.
    return [=](Canvas& canvas) {
        constexpr struct {
            double x, y, degrees;
        } PLACES[] = {{0, 8, 0},     {-24, 14, -30}, {24, 14, 26},  {-12, -10, -14},
                      {14, -10, 16}, {0, -26, 4},    {-34, 24, 40}, {34, 24, -36},
                      {0, 26, 70},   {-26, -6, -50}, {28, -8, 48}};
        // From size 1 to 6 the spread of the leaves grows from 0.7 to 1.2 while the whole picture
        // shrinks from 0.73 to 0.48, which keeps the larger heap within the icon.
        canvas.placed({.y = -2, .scale = 0.78 - size * 0.05}, [&] {
            canvas.soft(ellipse(20 + size * 8, 8).at(0, 38), clear(INK, 0.35), 4);
            // Paints size * 2 + 1 leaves: 3 for size 1, 9 for size 4. The limit of 10 is the last
            // index of PLACES, so sizes 5 and 6 both get all 11. Counting down puts the leaf at
            // PLACES[0] in front.
            for (int i = std::min(size * 2, 10); i >= 0; --i)
                canvas.placed({.x = PLACES[i].x * (0.6 + 0.1 * size),
                               .y = PLACES[i].y + 4,
                               .degrees = PLACES[i].degrees,
                               .scale = 0.85},
                              [&] { paintGoldLeaf(canvas); });
            // Sizes 5 and 6 have equally many leaves, so the scale of the bag helps to tell them
            // apart.
            if (size >= 5)
                canvas.placed({.y = 18, .scale = size == 5 ? 0.9 : 1.25}, [&] { paintBag(canvas); });
        });
    };
}

Painter bottle(int size) {
    return [=](Canvas& canvas) { paintEnergyBottle(canvas, size); };
}

void paintUnlimitedEnergy(Canvas& canvas) {
    canvas.placed({.y = -5, .scale = 0.95}, [&] { paintEnergy(canvas); });
    Shape loop;
    // A lying eight in one stroke from the crossing. The right lobe arrives from (10, 13) and the
    // left one leaves towards (-10, -13), on one straight line through (0, 0), so the crossing has
    // no kink.
    loop.moveTo(0, 0).curveTo(10, -13, 24, -11, 24, 0).curveTo(24, 11, 10, 13, 0, 0);
    loop.curveTo(-10, -13, -24, -11, -24, 0).curveTo(-24, 11, -10, 13, 0, 0).close();
    loop = loop.at(0, 17);
    // Widths shrink from line to line, so each leaves a border of the one below: (12.5 - 7.5) / 2
    // = 2.5 of dark blue, then 1.25 of white. In another order the wide lines would cover the
    // narrow ones.
    canvas.line(loop.at(0, 2), clear(INK, 0.4), 13);
    canvas.line(loop, hex(0x14508F), 12.5);
    canvas.line(loop, WHITE, 7.5);
    canvas.line(loop, tint::BLUE, 5);
}

// A bottle that is completely full.
void paintRefill(Canvas& canvas) {
    const Shape bow = arc(25, -60, 225);
    canvas.soft(bow.at(1, 3), clear(INK, 0.3), 3);
    canvas.line(bow, darker(tint::GREEN, 0.85), 13);
    canvas.body(polygon({{2, -35}, {2, -10}, {23, -20}}, 2.5), tint::GREEN, {.rim = 2.5, .depth = 3});
    // Painted after the arrow head, so that the rim of the head does not cut across the bow.
    canvas.line(bow, tint::GREEN, 8.5);
    canvas.placed({.scale = 0.68}, [&] { paintEnergy(canvas); });
}

// In the lower right corner, over the item.
void paintClockBadge(Canvas& canvas) {
    // The badge reaches 20 + 14 = 34 points plus its rim of 2.2, just inside the 38 that a picture
    // of 76 has on each side.
    canvas.placed({.x = 20, .y = 20}, [&] {
        canvas.soft(circle(15).at(0, 2), clear(INK, 0.45), 2.5);
        canvas.body(circle(14), tint::PURPLE, {.rim = 2.2, .depth = 3});
        canvas.fill(circle(9.6), WHITE);
        canvas.line(curve({{0, 0}, {0, -6.4}}) + curve({{0, 0}, {4.8, 2}}), INK, 2.7);
    });
}

Painter timeLimited(const Painter& item) {
    return [=](Canvas& canvas) {
        // The item moves up and left and shrinks a little to make room for the badge, which is
        // painted last and lies over it.
        canvas.placed({.x = -4, .y = -4, .scale = 0.92}, [&] { item(canvas); });
        paintClockBadge(canvas);
    };
}

// A box with a ribbon. Its contents are shown above it.
Painter pack(Color color, const std::vector<Painter>& contents) {
    return [=](Canvas& canvas) {
        const int count = static_cast<int>(contents.size());
        // Painted from the outside inwards, so that the middle one is in front.
        for (int step = 0; step < count; ++step) {
            // Even steps count up from the left and odd ones down from the right: four items are
            // painted in the order 0, 3, 1, 2.
            const int i = step % 2 == 0 ? step / 2 : count - 1 - step / 2;
            // Runs from -1 at the left to 1 at the right, for three items -1, 0, 1. A single item
            // is handled apart, since count - 1 would then divide by zero.
            const double side = count == 1 ? 0 : 2.0 * i / (count - 1) - 1;
            // The outer items stand at y = -11 and tilt by 16 degrees; one with side 0 rises to
            // -15 and stays upright.
            canvas.placed({.x = side * (count == 2 ? 14 : 20),
                           .y = -11 - 4 * (1 - side * side),
                           .degrees = side * 16,
                           .scale = count == 1   ? 0.72
                                    : count == 2 ? 0.6
                                                 : 0.52},
                          [&] { contents[static_cast<std::size_t>(i)](canvas); });
        }
        // Painted last, so the box hides the lower parts of its contents.
        canvas.placed({.y = 17, .scale = 0.66}, [&] { paintGift(canvas, color); });
    };
}

// A pocket of the bag. The item is shown between its back and its front.
constexpr double POCKET_WIDTH = 121, POCKET_HEIGHT = 138;

void paintPocketLining(Canvas& canvas) {
    const Shape lining = box(POCKET_WIDTH - 8, POCKET_HEIGHT - 8, 24);
    canvas.fill(lining, Paint::down(-66, hex(0xF3D6A4), 30, hex(0xD9A768)));
    canvas.innerShade(lining, hex(0x7A4A20, 0.55), 0, 5, 5);
    canvas.line(lining, hex(0xB07A42), 3);
}

void paintPocketFront(Canvas& canvas) {
    // half is 57.5 and floor 66, each 1 point more than the fill of the lining reaches, so the
    // front covers it at the sides and below.
    const double half = POCKET_WIDTH / 2 - 3, floor = POCKET_HEIGHT / 2 - 3;
    Shape front;
    front.moveTo(-half, 14).curveTo(-half * 0.5, 26, half * 0.5, 26, half, 14);
    front.lineTo(half, floor - 24).curveTo(half, floor - 6, half - 6, floor, half - 24, floor);
    front.lineTo(-half + 24, floor).curveTo(-half + 6, floor, -half, floor - 6, -half, floor - 24).close();
    canvas.soft(front.at(0, -4), hex(0x5A2E10, 0.45), 4);
    canvas.body(front, hex(0xE09A50), {.rim = 2.6, .depth = 6});
    // Eleven stitches follow the sagging upper edge: y is 31 in the middle, 8 below the edge
    // there, and 31 - 47 * 47 * 0.0021 = 26.4 at the outermost.
    for (int i = -5; i <= 5; ++i) {
        const double x = i * 9.4;
        canvas.line(curve({{x - 2.6, 31 - x * x * 0.0021}, {x + 2.6, 31 - x * x * 0.0021}}), hex(0xFFE9C2),
                    2.4);
    }
}

struct Item {
    const char* name;
    Painter painter;
};

const Painter FIVE_STEPS = [](Canvas& canvas) { paintMoreSteps(canvas, "+5"); };
const Painter THREE_STEPS = [](Canvas& canvas) { paintMoreSteps(canvas, "+3"); };
const Painter ROCKET = [](Canvas& canvas) {
    canvas.placed({.x = 2, .y = -2, .degrees = 38, .scale = 0.92}, [&] { paintRocket(canvas); });
};
const Painter STAR = [](Canvas& canvas) { paintStar(canvas, true); };
const Painter KEY = [](Canvas& canvas) { paintKeyIcon(canvas, tint::GOLD); };

// One row yields two pictures, both named after the item, so a repeated name would write to the
// same files. Several items may share a painter.
const std::vector<Item> ITEMS = {
    // Currencies
    {"lvyezi", scaled(1.15, paintGreenLeaf)},
    {"jinyezi", scaled(1.15, paintGoldLeaf)},
    {"yaoshi", KEY},
    // Energy
    {"tili", paintEnergy},
    {"unlimitstreng", timeLimited(paintUnlimitedEnergy)},
    {"xiaoti", bottle(1)},
    {"zhongti", bottle(2)},
    {"dati", bottle(3)},
    {"datidazhe", bottle(3)},
    {"muchuidazhe", paintHammer},
    {"huojiandazhe", ROCKET},
    {"buti", paintRefill},
    // Tools
    {"muchui", paintHammer},
    {"jiaohuan", paintSwitchTool},
    {"chongpai", paintRearrangeTool},
    {"houtui", paintBackStep},
    {"jiawubu", FIVE_STEPS},
    {"jia3bu", THREE_STEPS},
    {"huojian", ROCKET},
    {"shengchengzhadan", paintBombMaker},
    // Tools for a day
    {"muchuixianshi", timeLimited(paintHammer)},
    {"jiaohuanxianshi", timeLimited(paintSwitchTool)},
    {"chongpaixianshi", timeLimited(paintRearrangeTool)},
    {"houtuixianshi", timeLimited(paintBackStep)},
    {"jia5buxianshi", timeLimited(FIVE_STEPS)},
    {"huojianxianshi", timeLimited(ROCKET)},
    {"shengchengzhadanxianshi", timeLimited(paintBombMaker)},
    // Tools as sold in a level
    {"chongpai3", paintRearrangeTool},
    {"jiaohuan2", paintSwitchTool},
    {"muchui3", paintHammer},
    {"huojian2", ROCKET},
    // Packs
    {"chaozhibao2", pack(tint::PURPLE, {paintEnergy, STAR})},
    {"changwanbao2", pack(tint::ORANGE, {bottle(2), bottle(3)})},
    {"chuangguanbao2", pack(tint::PURPLE, {paintSwitchTool, paintHammer, FIVE_STEPS, ROCKET})},
    {"tequanlibaoa", pack(tint::ORANGE, {paintHammer, bottle(2)})},
    {"tequanlibaob", pack(tint::RED, {paintHammer, paintGoldLeaf, bottle(3)})},
    {"tequanlibaoc", pack(tint::PURPLE, {paintHammer, ROCKET, paintGoldLeaf, bottle(3)})},
    {"tililibao", pack(tint::GREEN, {bottle(2)})},
    {"tililibao1", pack(tint::GREEN, {bottle(1)})},
    {"tililibao3", pack(tint::BLUE, {bottle(1), bottle(2)})},
    {"tililibao6", pack(tint::ORANGE, {bottle(2), bottle(3)})},
    {"tililibao12", pack(tint::RED, {bottle(2), bottle(3), bottle(2)})},
    {"jia5bulibao", pack(tint::GREEN, {FIVE_STEPS})},
    {"jia5bulibao1", pack(tint::BLUE, {FIVE_STEPS})},
    {"jia5bulibao3", pack(tint::BLUE, {FIVE_STEPS, FIVE_STEPS})},
    {"jia5bulibao6", pack(tint::ORANGE, {FIVE_STEPS, FIVE_STEPS, FIVE_STEPS})},
    {"jia5bulibao12", pack(tint::RED, {FIVE_STEPS, FIVE_STEPS, FIVE_STEPS, FIVE_STEPS})},
    {"jinyezilibao3", pack(tint::BLUE, {paintGoldLeaf, paintGoldLeaf})},
    {"jinyezilibao6", pack(tint::PURPLE, {paintGoldLeaf, paintGoldLeaf, paintGoldLeaf})},
    {"jinyezilibao12", pack(tint::RED, {paintGoldLeaf, paintGoldLeaf, paintGoldLeaf, paintGoldLeaf})},
    // Gold for money
    {"shopjinyezi1", leaves(1)},
    {"shopjinyezi2", leaves(2)},
    {"shopjinyezi3", leaves(3)},
    {"shopjinyezi4", leaves(4)},
    {"shopjinyezi5", leaves(5)},
    {"shopjinyezi6", leaves(6)},
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    Sheet icons(folder, "icon/item/item");
    for (const auto& [name, painter] : ITEMS) {
        const std::string file = std::string(name) + ".png";
        icons.add("icon/item/" + file, 76, 76, painter);
        // The large picture is a file of its own and is painted anew at double scale, not enlarged
        // from the small one on the sheet.
        savePicture(folder, "icon/item/large/" + file, 150, 150, scaled(2, painter));
    }
    Sheet sheet(folder, "ui/bag/bag");
    sheet.add("ui/bag/pocketLining.png", POCKET_WIDTH, POCKET_HEIGHT, paintPocketLining);
    sheet.add("ui/bag/pocketFront.png", POCKET_WIDTH, POCKET_HEIGHT, paintPocketFront);
}
