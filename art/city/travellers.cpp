/*
 * Paints the vehicles and walkers of the cities from the side, and lists them in a table with
 * their picture sizes and speeds. The painters put the ground at y = 0 and build upwards into
 * negative y, where later layers cover earlier ones. Other code reaches an entry by its name
 * through traveller, or by any number through friendNumber, which turns the number into a name
 * first.
 */
#include "art/city/travellers.h"

#include "art/board/creatures.h"

#include <algorithm>
#include <array>

namespace {
constexpr Solid SLIM = {.rim = 1, .depth = 2};

// Places two wheels evenly around x = 0, with apart as the distance between their middles. A
// middle at y = -radius makes a wheel of any size touch the ground.
void paintWheels(Canvas& canvas, double apart, double radius = 3.4) {
    for (const double x : {-apart / 2, apart / 2}) {
        canvas.fill(circle(radius).at(x, -radius), hex(0x2E2C3A));
        canvas.fill(circle(radius * 0.45).at(x, -radius), hex(0xD8DCE4));
    }
}

void paintCar(Canvas& canvas, Color color) {
    canvas.fill(ellipse(15, 3).at(0, 0), hex(0x12203C, 0.3));
    // The cabin comes before the body. It reaches down to -9 and the body up to -11, so the body
    // covers the seam.
    canvas.body(polygon({{-8, -9}, {-5, -16}, {4, -16}, {9, -9}}, 2.4), lighter(color, 0.2), SLIM);
    canvas.body(box(28, 8, 3.4).at(0, -7), color, SLIM);
    // Two panes with a post of 1.6 between them. The wheels follow at the very end, since they
    // overlap the lower edge of the body.
    canvas.fill(polygon({{-5.6, -10}, {-3.6, -14.4}, {-0.8, -14.4}, {-0.8, -10}}, 0.8) +
                    polygon({{0.8, -10}, {0.8, -14.4}, {3.4, -14.4}, {6, -10}}, 0.8),
                hex(0xD3F1FF));
    canvas.fill(circle(1.3).at(13, -8), hex(0xFFF2A8));
    paintWheels(canvas, 16);
}

void paintTaxi(Canvas& canvas) {
    paintCar(canvas, hex(0xFFC62E));
    canvas.body(box(6, 3, 1).at(-0.5, -17.6), WHITE, {.rim = 0.7, .depth = 1});
    // Six squares, 3 apart, which alternate between two heights and so give a chequered band.
    for (int i = 0; i < 6; ++i)
        canvas.fill(box(2, 2).at(-7.5 + i * 3, i % 2 == 0 ? -7.6 : -5.6), INK);
}

void paintRedCar(Canvas& canvas) {
    paintCar(canvas, hex(0xF0503A));
}
void paintBlueCar(Canvas& canvas) {
    paintCar(canvas, hex(0x4A9CF0));
}

void paintBus(Canvas& canvas) {
    const Color color = hex(0xE8443A);
    canvas.fill(ellipse(19, 3).at(0, 0), hex(0x12203C, 0.3));
    canvas.body(box(35, 21, 3).at(0, -13), color, SLIM);
    // Five columns from -12.6 to 12.6 in two rows, one for each deck. The rows leave free -16.7 to
    // -13.3, where the pale stripe at -15 fits.
    for (int i = 0; i < 5; ++i)
        for (const double y : {-19.0, -11.0})
            canvas.fill(box(4.8, 4.6, 0.8).at(-12.6 + i * 6.3, y), hex(0xD3F1FF));
    canvas.fill(box(34, 1.4).at(0, -15), hex(0xFFE6B0));
    paintWheels(canvas, 21);
}

void paintRickshaw(Canvas& canvas) {
    canvas.fill(ellipse(13, 3).at(0, 0), hex(0x12203C, 0.3));
    canvas.body(polygon({{-11, -4}, {-11, -18}, {4, -19}, {10, -8}, {11, -4}}, 2.6), hex(0x3FA85A), SLIM);
    // The yellow roof overlaps the top of the green body, and the dark opening is painted after
    // both so that neither hides it.
    canvas.body(polygon({{-12, -15}, {-10, -21}, {4, -21}, {7, -15}}, 2), hex(0xFFC62E), SLIM);
    canvas.fill(polygon({{-6, -7}, {-6, -14}, {2, -14}, {5, -7}}, 1), hex(0x4A3A3A));
    paintWheels(canvas, 15, 3);
}

void paintJeep(Canvas& canvas) {
    const Color color = hex(0xC8A86A);
    canvas.fill(ellipse(16, 3).at(0, 0), hex(0x12203C, 0.3));
    canvas.body(box(28, 9, 2).at(0, -8), color, SLIM);
    canvas.body(box(19, 2.6, 1).at(-3, -21), hex(0xF4ECD8), SLIM);
    // The posts run from just inside the top of the body at -12.5 up into the canopy, whose lower
    // edge is at -19.7.
    canvas.line(curve({{-11, -12}, {-11, -20}}) + curve({{-2, -12}, {-2, -20}}) + curve({{5, -12}, {4, -20}}),
                hex(0x5A4A3A), 1.4);
    canvas.fill(circle(2.4).at(-6, -14.6) + circle(2.4).at(1.4, -14.6), hex(0x9A5A3A));
    paintWheels(canvas, 17, 4);
}

// The horse walks in front, to the right. Its head reaches to about x = 29, which is why this
// entry needs a width of 62, with 31 on each side of 0.
void paintSleigh(Canvas& canvas) {
    canvas.line(curve({{-15, -1}, {4, -1}, {8, -5}}), hex(0x8A5A3A), 1.8);
    canvas.body(blob({{-15, -12}, {-9, -7}, {1, -8}, {5, -12}, {3, -3}, {-11, -3}}), hex(0xD8384A), SLIM);
    canvas.line(curve({{5, -6}, {11, -8}}), hex(0x6A4A3A), 1);
    const Color horse = hex(0xA86A42);
    // The legs begin at -7, inside the horse's body, which is painted next and hides their upper
    // ends.
    canvas.line(curve({{12, -7}, {11, 0}}) + curve({{20, -7}, {21, 0}}), darker(horse, 0.4), 2);
    canvas.body(ellipse(7, 4).at(16, -9) + ellipse(2.6, 5).turned(24).at(22, -14) +
                    ellipse(4, 2.2).turned(24).at(25, -18),
                horse, SLIM);
    canvas.line(curve({{19, -18}, {18, -12}}), hex(0x4A2E22), 2);
}

void paintBicycle(Canvas& canvas) {
    // A radius of 4.6 around y = -4.6 lets the wheels touch the ground. The bars of the frame
    // start from these same middles.
    const Shape wheels = circle(4.6).at(-6.4, -4.6) + circle(4.6).at(6.4, -4.6);
    canvas.line(wheels, INK, 1.4);
    canvas.line(curve({{-6.4, -4.6}, {-2, -11}}) + curve({{-2, -11}, {5, -11}}) +
                    curve({{4, -14}, {6.4, -4.6}}) + curve({{-2, -11}, {0.6, -4.6}}) +
                    curve({{0.6, -4.6}, {5, -11}}),
                hex(0xF0503A), 1.7);
    canvas.body(polygon({{-5, -12}, {-2, -22}, {3, -22}, {2, -12}}, 2), hex(0x4A9CF0), SLIM);
    canvas.line(curve({{1, -19}, {5, -14}}), hex(0xF2B98A), 1.8);
    canvas.body(circle(4).at(1, -26), hex(0xF6C49A), SLIM);
    canvas.fill(arc(4.2, 180, 360).at(1, -27), hex(0x8A4A2A));
}

// The six friends of the board are out for a walk.
template <Jewel jewel>
void paintWalker(Canvas& canvas) {
    // The jewel is a template argument because Traveller::paint is a plain function pointer, which
    // cannot carry a value with it. Each jewel thus gets a function of its own.
    const Color color = namesOf(jewel).color;
    canvas.fill(ellipse(7, 2).at(0, 0), hex(0x12203C, 0.3));
    canvas.body(ellipse(2.6, 2).at(-3, -1.4) + ellipse(2.6, 2).at(3.4, -1.4), darker(color, 0.2),
                {.rim = 0.7, .depth = 1});
    canvas.body(ellipse(5.6, 6).at(0, -6.4), lighter(color, 0.1), SLIM);
    // The board's creature, shrunk to 0.27, becomes the head. It comes last so that it covers the
    // top of the small body.
    canvas.placed({.y = -17, .scale = 0.27}, [&] { paintCreature(canvas, jewel); });
}
} // namespace

// An entry holds the name, the width and height of the picture, the painter and the speed. Names
// are the keys and must differ, as a search stops at the first match. The table is filled when the
// program starts, so global values in other files must not look things up in it while they are
// being set up.
const std::vector<Traveller> TRAVELLERS = {
    {"taxi", 36, 26, paintTaxi, 52},
    {"redCar", 36, 26, paintRedCar, 56},
    {"blueCar", 36, 26, paintBlueCar, 48},
    {"bus", 44, 30, paintBus, 40},
    {"rickshaw", 32, 28, paintRickshaw, 44},
    {"jeep", 38, 30, paintJeep, 46},
    {"sleigh", 62, 30, paintSleigh, 44},
    {"bicycle", 28, 36, paintBicycle, 34},
    {"fox", 28, 34, paintWalker<Jewel::RED>, 16},
    {"frog", 28, 34, paintWalker<Jewel::GREEN>, 15},
    {"hippo", 28, 34, paintWalker<Jewel::BLUE>, 12},
    {"chick", 28, 34, paintWalker<Jewel::YELLOW>, 14},
    {"bear", 28, 34, paintWalker<Jewel::PURPLE>, 13},
    {"rabbit", 28, 34, paintWalker<Jewel::PINK>, 17},
};

// The name must be in the table. The result refers to the entry itself and not to a copy.
const Traveller& traveller(const std::string& name) {
    return *std::ranges::find(TRAVELLERS, name, &Traveller::name);
}

// The remainder lets the six names repeat: 0 and 6 give the fox, 7 the rabbit. Names added here
// must also be in TRAVELLERS.
const Traveller& friendNumber(std::size_t number) {
    constexpr std::array NAMES = {"fox", "rabbit", "bear", "frog", "hippo", "chick"};
    return traveller(NAMES[number % NAMES.size()]);
}
