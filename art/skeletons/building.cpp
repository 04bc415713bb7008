// The animations for a city's buildings: the crew at work, the tick that waits for a tap, the next stage,
// bubbles, the celebrations, and the pen of the diary. Their names come from the game's tables: "qiaoda" is
// hammering, "shenji" the next stage, "paopao" a bubble, and "yanhua" a firework.
#include "art/city/site.h"
#include "art/city/travellers.h"
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/sheet.h"
#include "art/scenery/landscape.h"
#include "art/skeletons/layoutFile.h"
#include "art/story/actors.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

namespace {
// Paints the pictures for a city's buildings and writes the JSON layouts that move them. makeArt
// runs it all: makePictures paints first, and the layouts then name pictures by path, so a
// "sprite" path must match the one under which its picture was made. Simple motions are fixed JSON
// texts. The larger celebrations are built in loops as two objects, parts and clip, which are tied
// together by equal part names and written by save. A key in a clip is a list of the frame, the
// values and sometimes an easing. Pictures have their origin in the middle with y downwards, while
// layouts count y upwards.
constexpr auto PLACE = "skeletons/building/";

// ---- Pictures ----

// Poles and planks around a plot.
void paintScaffold(Canvas& canvas) {
    const Color wood = hex(0xE0A860);
    // One beam is three strokes on the same path: a darker one 2 wider that leaves an outline, the
    // wood, and a thin light line moved up and left. The order matters, since the outline would
    // hide the other two if it came last. seen turns a place on the plot, with its height, into a
    // point on the canvas.
    const auto beam = [&](Spot from, Spot to, double width) {
        canvas.line(curve({seen(from), seen(to)}), darker(wood, 0.8), width + 2);
        canvas.line(curve({seen(from), seen(to)}), wood, width);
        canvas.line(curve({seen(from), seen(to)}).at(-0.6, -0.8), lighter(wood, 0.5), width * 0.3);
    };
    constexpr double REACH = 43, HEIGHT = 92;
    // The poles stand along two sides of the plot only and meet at the corner (43, 43). Five poles
    // make four bays, so the loops below stop at i < 4 because they also read corner i + 1.
    const Spot corners[] = {{-REACH, REACH}, {0, REACH}, {REACH, REACH}, {REACH, 0}, {REACH, -REACH}};
    for (int i = 0; i < 4; ++i) {
        // The two braces of a bay start far apart on one pole, at heights 6 and 84, and come
        // together on the next at 42 and 48, just under and over the middle plank at 44.
        beam({corners[i].x, corners[i].y, 6}, {corners[i + 1].x, corners[i + 1].y, 42}, 2);
        beam({corners[i].x, corners[i].y, 84}, {corners[i + 1].x, corners[i + 1].y, 48}, 2);
    }
    for (const double up : {44.0, 86.0})
        for (int i = 0; i < 4; ++i)
            beam({corners[i].x, corners[i].y, up}, {corners[i + 1].x, corners[i + 1].y, up}, 6);
    // The poles come last so that they cover the ends of the planks and braces. At 92 they stand a
    // little higher than the upper planks at 86.
    for (const Spot& corner : corners)
        beam({corner.x, corner.y, 0}, {corner.x, corner.y, HEIGHT}, 4);
}

// Puts a helmet on a traveller of the city. The name goes straight to traveller, so it must be one
// that function knows. Helmet and traveller share one placement, so a new scale or position moves
// both together.
void paintWorker(Canvas& canvas, const std::string& name) {
    canvas.placed({.y = 30, .scale = 1.8}, [&] {
        traveller(name).paint(canvas);
        Shape helmet;
        // The two upper control points at -32 only pull the curve. Its top is at a quarter of -21
        // plus three quarters of -32, about -29, so the dome is some 8 units high before scaling.
        helmet.moveTo(-9, -21).curveTo(-9, -32, 9, -32, 9, -21).close();
        canvas.body(helmet, hex(0xFFC82E), {.rim = 1, .depth = 2.4});
        canvas.body(box(22, 3, 1.5).at(0, -21), hex(0xFFB21E), {.rim = 0.9, .depth = 1});
        canvas.fill(box(3, 9, 1.4).at(0, -26), lighter(hex(0xFFC82E), 0.5));
    });
}

void paintTick(Canvas& canvas) {
    // The glow fades to nothing at radius 49, which just fits the picture of 100 by 100. A larger
    // circle would be cut off at the edges.
    canvas.fill(circle(49),
                Paint::round({0, 0}, hex(0xFFF6B0, 0.95), 49, hex(0xFFF6B0, 0)).via(0.7, hex(0xFFF6B0, 0.7)));
    canvas.placed({.scale = 0.92}, [&] {
        canvas.body(circle(37), WHITE, {.rim = 2.4, .depth = 4});
        canvas.body(circle(31), tint::GREEN, {.rim = 1.6, .depth = 7, .gloss = 0.7});
        const Shape tick = curve({{-14, 1}, {-4, 11}, {15, -11}});
        // The same tick in dark green, 2 lower and a little wider, lies under the white one as its
        // shadow, so it has to be drawn first.
        canvas.line(tick.at(0, 2), darker(tint::GREEN, 0.5), 10);
        canvas.line(tick, WHITE, 8.4);
    });
}

void paintBubble(Canvas& canvas) {
    const Shape skin = circle(38);
    // The skin is nearly clear in the middle, 0.08, and thickens to 0.62 at the rim, so whatever
    // is shown inside the bubble stays visible.
    canvas.fill(
        skin,
        Paint::round({0, 0}, hex(0xE8F8FF, 0.08), 38, hex(0x9ADCFF, 0.62)).via(0.72, hex(0xCFF0FF, 0.16)));
    canvas.line(circle(37),
                Paint::along({-34, -34}, hex(0xFFFFFF, 0.95), {34, 34}, hex(0xFF9AE0, 0.75))
                    .via(0.5, hex(0x7AD8FF, 0.85)),
                2.4);
    // The bright arc, the dot and the weaker arc opposite are reflections. They go on top of skin
    // and rim, or the rim's colours would dull them.
    canvas.line(arc(30, 196, 250), clear(WHITE, 0.95), 5.4);
    canvas.fill(circle(3).at(-11, -28), clear(WHITE, 0.95));
    canvas.line(arc(30, 22, 62), clear(WHITE, 0.6), 3);
}

void paintReady(Canvas& canvas) {
    canvas.body(circle(17), tint::RED, {.rim = 2.4, .depth = 4, .gloss = 0.7});
    canvas.fill(polygon({{-3.6, -11}, {3.6, -11}, {2, 3}, {-2, 3}}, 1.6), WHITE);
    canvas.fill(circle(2.8).at(0, 8.4), WHITE);
}

// The tip is at the lower left.
void paintPen(Canvas& canvas) {
    // The nib ends at (-40, 45) in a picture of 90 by 100, which is 5 from the left and 5 from the
    // bottom. That gives the anchor in WRITING: 5 / 90 is about 0.06 and 5 / 100 is 0.05. If the
    // tip or the picture's size changes, the anchor must change too, or the pen will write beside
    // its line.
    Shape feather;
    feather.moveTo(-30, 34).curveTo(-26, 0, 2, -34, 36, -38).curveTo(34, -8, 8, 18, -22, 30).close();
    canvas.body(feather, hex(0xF8FBFF), {.rim = 1.6, .depth = 5});
    for (int i = 0; i < 6; ++i)
        canvas.line(curve({{-18.0 + i * 8, 19.0 - i * 9}, {-6.0 + i * 7, 15.0 - i * 7.4}}), hex(0xA8BCD8),
                    1.2);
    canvas.line(curve({{-38, 42}, {-20, 18}, {34, -36}}), hex(0x6A88B8), 2);
    canvas.fill(polygon({{-40, 45}, {-34, 33}, {-28, 37}}, 0.6), hex(0x2A3048));
}

void paintPhotoFrame(Canvas& canvas) {
    canvas.soft(box(292, 266, 6).at(5, 9), hex(0x1A2A4A, 0.4), 8);
    canvas.body(box(292, 266, 7), hex(0xFFFDF4), {.rim = 1.8, .depth = 5});
    // The window is 200 high and centred at -16, so it runs from -116 to 84, the same two numbers
    // as the gradient. The wider strip left below it holds the three stars at 108.
    canvas.fill(box(256, 200, 3).at(0, -16), Paint::down(-116, hex(0x7CCBF8), 84, hex(0xE9F8E0)));
    canvas.innerShade(box(256, 200, 3).at(0, -16), hex(0x2A4A6A, 0.4), 2, 3, 5);
    for (const double x : {-34.0, 0.0, 34.0})
        canvas.placed({.x = x, .y = 108, .scale = 0.42}, [&] { paintStar(canvas, true); });
}

// Leaves and flowers in two rows, thin at both ends.
void paintHedge(Canvas& canvas) {
    const Color petals[] = {hex(0xFF8FC0), WHITE, hex(0xFFD84A), hex(0xB98CFF)};
    // The upper row is drawn first and the lower one overlaps it. The lower row is also shifted by
    // 11, about half the step of 22.5, so that its leaves cover the gaps.
    for (const double y : {-6.0, 8.0})
        for (int i = -13; i <= 13; ++i) {
            // far is 0 in the middle and 1 at both ends. It shortens the leaves from 58 to 36 and
            // lowers them by up to 4, which makes the hedge thin out.
            const double far = std::abs(i) / 13.0, x = i * 22.5 + (y > 0 ? 11 : 0);
            // In C++ the remainder of a negative odd number is -1, so odd leaves lean left in the
            // left half and right in the right half: i = -13 turns by about -52 and i = 13 by 52.
            // For the shade, i + 13 keeps the remainder from going below 0.
            canvas.body(leaf(30, 58 - 22 * far).turned(i % 2 * 34 + i * 1.4).at(x, y + 4 * far),
                        mix(hex(0x58B93A), hex(0x7FD456), (i + 13) % 3 / 2.0), {.rim = 1.8, .depth = 4});
        }
    for (int i = -6; i <= 6; ++i)
        canvas.placed({.x = i * 46.0 + 4, .y = i % 2 ? 12.0 : -8.0},
                      [&] { paintFlower(canvas, 27, petals[(i + 6) % 4]); });
}

// Pictures used by the layouts go on one sheet, while the parts of the game's own windows are
// saved one by one at fixed paths. The sizes here belong to the drawings and to the anchors in the
// layouts, so change them together.
void makePictures(const std::filesystem::path& folder) {
    const std::string base = PLACE;
    Sheet sheet(folder, base + "building");
    // The plot's origin is moved down by 45 to leave room for the poles. It then lies 95 - 45 = 50
    // above the lower edge, and 50 / 190 is the 0.263 in the scaffold's anchor in CREW. With
    // another offset or height the scaffold would no longer stand on its spot.
    sheet.add(base + "scaffold.png", 190, 190,
              [](Canvas& canvas) { canvas.placed({.y = 45}, [&] { paintScaffold(canvas); }); });
    sheet.add(base + "bear.png", 60, 80, [](Canvas& canvas) { paintWorker(canvas, "bear"); });
    sheet.add(base + "fox.png", 60, 80, [](Canvas& canvas) { paintWorker(canvas, "fox"); });
    sheet.add(base + "hammer.png", 40, 40,
              [](Canvas& canvas) { canvas.placed({.scale = 0.6}, [&] { paintHammer(canvas); }); });
    sheet.add(base + "tick.png", 100, 100, paintTick);
    sheet.add(base + "bubble.png", 84, 84, paintBubble);
    sheet.add(base + "ready.png", 42, 42, paintReady);
    sheet.add(base + "pen.png", 90, 100, paintPen);
    sheet.add(base + "photo.png", 320, 300, paintPhotoFrame);
    sheet.add(base + "hedge.png", 640, 90, paintHedge);

    savePicture(folder, "ui/mainUi/cityBuild_progressingBg.png", 130, 26, paintBarFrame);
    savePicture(folder, "ui/mainUi/cityBuild_progressbar.png", 120, 16,
                [](Canvas& canvas) { paintBarFill(canvas, tint::GREEN); });
    savePicture(folder, "ui/mainUi/cityBuild_speedBtn.png", 100, 44,
                [](Canvas& canvas) { paintButton(canvas, tint::BLUE, false); });
    savePicture(folder, "ui/mainUi_cityMap/buildSpeedUpUi_res/bjguang.png", 260, 200, [](Canvas& canvas) {
        // A round glow pressed flat: 128 wide each way and 128 * 0.76, about 97, up and down. Both
        // stay just inside the halves of the picture, 130 and 100.
        canvas.placed({.scale = 1, .scaleY = 0.76}, [&] {
            canvas.fill(
                circle(128),
                Paint::round({0, 0}, hex(0xFFF3A8, 0.9), 128, hex(0xFFF3A8, 0)).via(0.5, hex(0xFFE88A, 0.5)));
        });
    });
    savePicture(folder, "ui/mainUi/mainUi_fiveLevel1Award_res/mainUi_fiveLevel1Award_icon.png", 70, 70,
                [](Canvas& canvas) { paintGift(canvas, tint::RED); });
}

// ---- Animations ----

// Two friends hammer, one on each side. One round of this is short, since a finished stage waits for its end.
constexpr auto CREW = R"json({
    "parts": {
        "scaffold": {"sprite": "skeletons/building/scaffold.png", "anchor": [0.5, 0.263], "visible": false},
        "dustLeft": {"sprite": "gameEffect/light/puff.png", "at": [-46, -14], "color": "#fff0d8", "opacity": 0},
        "dustRight": {"sprite": "gameEffect/light/puff.png", "at": [48, -14], "color": "#fff0d8", "opacity": 0},
        "dustFront": {"sprite": "gameEffect/light/puff.png", "at": [2, -36], "color": "#fff0d8", "opacity": 0},
        "left": {"at": [-62, -8], "visible": false, "parts": {
            "bear": {"sprite": "skeletons/building/bear.png", "anchor": [0.5, 0.1]},
            "bearHammer": {"sprite": "skeletons/building/hammer.png", "at": [16, 18], "anchor": [0.2, 0.15]}}},
        "right": {"at": [62, -8], "scale": [-1, 1], "visible": false, "parts": {
            "fox": {"sprite": "skeletons/building/fox.png", "anchor": [0.5, 0.1]},
            "foxHammer": {"sprite": "skeletons/building/hammer.png", "at": [16, 18], "anchor": [0.2, 0.15]}}},
        "hitLeft": {"sprite": "gameEffect/light/spark.png", "at": [-24, -2], "color": "#fff3a0", "opacity": 0},
        "hitRight": {"sprite": "gameEffect/light/spark.png", "at": [24, -2], "color": "#fff3a0", "opacity": 0}
    },
    "clips": {
        "in": {
            "length": 34,
            "scaffold": {"visible": [[0, true]], "scale": [[0, 0.8, 0.05], [16, 1, 1.08, "out"], [24, 1, 1]]},
            "left": {"visible": [[0, true]], "by": [[0, -70, 0], [12, -34, 54, "out"], [24, 0, 0, "in"]],
                     "grow": [[23, 1, 1], [27, 1.14, 0.84], [34, 1, 1]]},
            "right": {"visible": [[0, true]], "by": [[0, 70, 0], [12, 34, 54, "out"], [24, 0, 0, "in"]],
                      "grow": [[23, 1, 1], [27, 1.14, 0.84], [34, 1, 1]]},
            "dustLeft": {"opacity": [[0, 220], [28, 0]], "scale": [[0, 0.5], [28, 1.6, "out"]]},
            "dustRight": {"opacity": [[0, 220], [28, 0]], "scale": [[0, 0.5], [28, 1.6, "out"]]},
            "dustFront": {"opacity": [[0, 220], [28, 0]], "scale": [[0, 0.5], [28, 1.7, "out"]]}
        },
        "work": {
            "length": 28,
            "scaffold": {"visible": [[0, true]], "by": [[0, 0, 0], [8, 0, 0], [10, 1.5, 0], [13, 0, 0], [22, 0, 0],
                                                        [24, -1.5, 0], [28, 0, 0]]},
            "left": {"visible": [[0, true]], "grow": [[0, 1, 1.05], [9, 1.05, 0.93, "in"], [28, 1, 1.05]]},
            "right": {"visible": [[0, true]], "grow": [[0, 1.02, 0.98], [14, 1, 1.05], [23, 1.05, 0.93, "in"],
                                                       [28, 1.02, 0.98]]},
            "bearHammer": {"turn": [[0, -60], [9, 52, "in"], [13, 38], [28, -60]]},
            "foxHammer": {"turn": [[0, 20], [14, -60], [23, 52, "in"], [28, 20]]},
            "hitLeft": {"opacity": [[8, 0, "hold"], [9, 255], [17, 0]], "scale": [[9, 0.4], [17, 1.3, "out"]],
                        "turn": [[9, 0], [17, 60]]},
            "hitRight": {"opacity": [[22, 0, "hold"], [23, 255], [28, 0]], "scale": [[23, 0.4], [28, 1.1, "out"]]},
            "dustLeft": {"opacity": [[8, 0], [10, 150], [27, 0]], "scale": [[9, 0.3], [27, 0.9, "out"]]},
            "dustRight": {"opacity": [[0, 120], [12, 0], [22, 0], [24, 150], [28, 120]],
                          "scale": [[0, 0.6], [12, 0.9], [22, 0.3, "hold"], [28, 0.6]]}
        },
        "out": {
            "length": 32,
            "scaffold": {"visible": [[0, true]], "scale": [[0, 1, 1], [6, 1, 1.08], [20, 0.9, 0.04, "in"]],
                         "opacity": [[15, 255], [20, 0]]},
            "left": {"visible": [[0, true]], "by": [[4, 0, 0], [14, -30, 56, "out"], [28, -74, 0, "in"]],
                     "opacity": [[20, 255], [28, 0]]},
            "right": {"visible": [[0, true]], "by": [[4, 0, 0], [14, 30, 56, "out"], [28, 74, 0, "in"]],
                      "opacity": [[20, 255], [28, 0]]},
            "dustLeft": {"opacity": [[9, 0], [14, 240], [32, 0]], "scale": [[10, 0.6], [32, 1.9, "out"]]},
            "dustRight": {"opacity": [[9, 0], [14, 240], [32, 0]], "scale": [[10, 0.6], [32, 1.9, "out"]]},
            "dustFront": {"opacity": [[9, 0], [14, 240], [32, 0]], "scale": [[10, 0.6], [32, 2, "out"]]}
        }
    }
}
)json";

// Turn, growth and jump all start and end at rest, the last of them at frame 54, so the clip can
// repeat without a jerk.
constexpr auto TICK_MARK = R"json({
    "parts": {"tick": {"sprite": "skeletons/building/tick.png"}},
    "clips": {
        "doudong": {
            "length": 54,
            "tick": {"turn": [[0, 0], [6, -13], [13, 12], [20, -10], [27, 8], [34, -4], [42, 0]],
                     "grow": [[0, 1, 1], [6, 1.16, 1.16], [34, 1.12, 1.12], [46, 0.97, 0.97], [54, 1, 1]],
                     "by": [[0, 0, 0], [10, 0, 12, "out"], [22, 0, 0, "in"], [30, 0, 5, "out"], [38, 0, 0, "in"]]}
        }
    }
}
)json";

// The contents of a bubble move with the bone "all".
constexpr auto BUBBLE = R"json({
    "parts": {
        "all": {"parts": {"bubble": {"sprite": "skeletons/building/bubble.png"}}},
        "drop1": {"sprite": "gameEffect/light/bubble.png", "opacity": 0, "scale": 0.4},
        "drop2": {"sprite": "gameEffect/light/bubble.png", "opacity": 0, "scale": 0.3},
        "drop3": {"sprite": "gameEffect/light/bubble.png", "opacity": 0, "scale": 0.35},
        "drop4": {"sprite": "gameEffect/light/bubble.png", "opacity": 0, "scale": 0.3},
        "ring": {"sprite": "gameEffect/light/ring.png", "opacity": 0, "color": "#d8f6ff"}
    },
    "clips": {
        "chuxian": {
            "length": 90,
            "all": {"by": [[0, 0, -56], [60, 0, 6, "out"], [90, 0, 0]]},
            "bubble": {"grow": [[0, 0, 0], [26, 0.6, 0.7], [44, 0.86, 0.78], [62, 1.04, 1.08], [76, 0.98, 0.97], [90, 1, 1]],
                       "opacity": [[0, 0], [14, 255]]}
        },
        "xuanfu": {
            "length": 180,
            "all": {"by": [[0, 0, 0], [45, 3, 6], [90, 0, 10], [135, -3, 5], [180, 0, 0]]},
            "bubble": {"grow": [[0, 1, 1], [45, 1.03, 0.97], [90, 1, 1], [135, 0.97, 1.03], [180, 1, 1]]}
        },
        "da_xuanfu": {
            "length": 200,
            "all": {"by": [[0, 0, 0], [50, 3, 7], [100, 0, 12], [150, -3, 6], [200, 0, 0]]},
            "bubble": {"grow": [[0, 1.57, 1.57], [50, 1.62, 1.52], [100, 1.57, 1.57], [150, 1.52, 1.62], [200, 1.57, 1.57]]}
        },
        "xiaoshi": {
            "length": 24,
            "bubble": {"grow": [[0, 1, 1], [4, 0.9, 0.9], [11, 1.36, 1.36, "out"]], "opacity": [[6, 255], [11, 0]]},
            "ring": {"opacity": [[6, 0, "hold"], [7, 230], [22, 0]], "scale": [[7, 0.7], [22, 1.5, "out"]]},
            "drop1": {"opacity": [[6, 0, "hold"], [7, 255], [24, 0]], "at": [[7, -20, 18], [24, -56, 26, "out"]]},
            "drop2": {"opacity": [[6, 0, "hold"], [7, 255], [24, 0]], "at": [[7, 16, 22], [24, 44, 50, "out"]]},
            "drop3": {"opacity": [[6, 0, "hold"], [7, 255], [24, 0]], "at": [[7, 22, -10], [24, 58, -26, "out"]]},
            "drop4": {"opacity": [[6, 0, "hold"], [7, 255], [24, 0]], "at": [[7, -16, -18], [24, -42, -48, "out"]]}
        }
    }
}
)json";

// "start" ends at full size and upright, which is just how "hold" begins, so one can follow the
// other without a jump. In "hold" the hops are over by frame 28 and the mark rests until 90.
constexpr auto READY_MARK = R"json({
    "parts": {"mark": {"sprite": "skeletons/building/ready.png"}},
    "clips": {
        "start": {"length": 24, "mark": {"grow": [[0, 0, 0], [14, 1.2, 1.2, "out"], [24, 1, 1]], "turn": [[0, -90], [16, 0, "beyond"]]}},
        "hold": {"length": 90, "mark": {"by": [[0, 0, 0], [8, 0, 9, "out"], [16, 0, 0, "in"], [22, 0, 4, "out"], [28, 0, 0, "in"]],
                                        "grow": [[0, 1, 1], [4, 0.94, 1.08], [16, 1.1, 0.88], [24, 1, 1]]}}
    }
}
)json";

// The pen writes two lines and disappears.
constexpr auto WRITING = R"json({
    "parts": {"pen": {"sprite": "skeletons/building/pen.png", "anchor": [0.06, 0.05], "opacity": 0}},
    "clips": {
        "all": {
            "length": 96,
            "pen": {"opacity": [[0, 0], [8, 255], [84, 255], [96, 0]],
                    "at": [[0, -150, 70], [10, -140, 22, "out"], [PATH], [96, 190, 60, "out"]],
                    "turn": [[0, 0], [12, -8], [20, 6], [28, -8], [36, 6], [44, -8], [52, 6], [60, -8], [68, 6], [76, -8], [84, 0]]}
        }
    }
}
)json";

// Builds the keys that fill the place of PATH in WRITING. The template already has the outer
// brackets, so the text starts and ends inside a key and puts "], [" only between keys. The first
// one reads 12, -140, 22, "linear".
std::string penPath() {
    std::string path;
    for (int line = 0; line < 2; ++line)
        for (int i = 0; i <= 8; ++i) {
            // A line takes 8 steps of 4 frames. The first runs from frame 12 to 44 and the second
            // from 49 to 81, which leaves 5 frames to go back to the left. The frames must stay
            // between the template's own keys at 10 and 96, or the keys would be out of order.
            const int frame = 12 + line * 37 + i * 4;
            // Whole numbers are used throughout, since to_string would write a double with six
            // decimals. Odd points are 9 higher, which gives the zigzag of handwriting, and the
            // second line lies 34 lower, at -12.
            path += (path.empty() ? "" : "], [") + std::to_string(frame) + ", " +
                    std::to_string(-140 + i * 34) + ", " +
                    std::to_string(22 - line * 34 + (i % 2 == 0 ? 0 : 9)) + ", \"linear\"";
        }
    return path;
}

// A part made here starts invisible, so a clip has to give it opacity before it shows.
// nlohmann/json turns a list of pairs that begin with a string into an object. Lists of keys begin
// with a frame number, so they stay arrays.
Json sprite(const std::string& picture, const std::string& color) {
    return {{"sprite", "gameEffect/light/" + picture + ".png"}, {"color", color}, {"opacity", 0}};
}

// Sparks fly from one point in all directions, then sink and disappear.
void addBurst(Json& parts, Json& clip, const std::string& name, double x, double y, int start, double reach,
              int rays, const std::vector<std::string>& colors) {
    // colors must hold at least one entry: the glow takes the first, and the rays below divide by
    // the size of the list.
    parts[name + "Glow"] = sprite("glow", colors[0]);
    // The key at start - 1 holds 0, so the glow appears at once instead of fading in. The same is
    // done for rays, rockets and confetti, so start should be at least 1 to avoid a frame below 0.
    clip[name + "Glow"] = {{"at", {{0, x, y}}},
                           {"opacity", {{start - 1, 0, "hold"}, {start, 235}, {start + 22, 0}}},
                           {"scale", {{start, 0.5}, {start + 20, reach / 36, "out"}}}};
    for (int i = 0; i < rays; ++i) {
        const double angle = i * 6.28319 / rays;
        const bool isStar = i % 2 == 0;
        // Stars fly the whole reach and the streaks between them 72 percent of it, which makes two
        // rings. For the first firework, at (-170, 330) with reach 120, ray 0 ends at (-50, 330)
        // and ray 1 at (-87, 354).
        const double far = reach * (isStar ? 1 : 0.72);
        const std::string part = name + std::to_string(i);
        const double endX = std::round(x + far * std::cos(angle)),
                     endY = std::round(y + far * std::sin(angle));
        // i / 2 gives a star and the streak after it the same colour, and the next pair takes the
        // next one. With i alone and two colours, all stars would have one and all streaks the
        // other.
        parts[part] = sprite(isStar ? "star" : "streak", colors[i / 2 % colors.size()]);
        clip[part] = {
            {"at", {{start, x, y}, {start + 26, endX, endY, "out"}, {start + 62, endX, endY - 34, "in"}}},
            {"opacity", {{start - 1, 0, "hold"}, {start, 255}, {start + 34, 255}, {start + 62, 0}}},
            {"scale", {{start, 0.4}, {start + 16, isStar ? 1.1 : 1.5}, {start + 62, 0.3}}}};
        // A star looks right at any angle, so it spins in the clip. A streak must lie along its
        // flight, so it gets a fixed rotation. That counts the opposite way to the angle and in
        // degrees: a ray going straight up gets -90, like the rocket in addRocket.
        if (isStar)
            clip[part]["turn"] = {{start, 0}, {start + 62, 200, "linear"}};
        else
            parts[part]["rotation"] = std::round(-angle * 57.2958);
    }
}

// The rocket climbs 330 in 26 frames, drifts outwards from 0.6 of its final x, and fades in the
// last 6 frames. To meet its burst it has to start 26 frames before it, and the callers see to
// that.
void addRocket(Json& parts, Json& clip, const std::string& name, double x, double y, int start,
               const std::string& color) {
    parts[name] = sprite("streak", color);
    parts[name]["rotation"] = -90;
    clip[name] = {{"at", {{start, x * 0.6, y - 330}, {start + 26, x, y, "out"}}},
                  {"opacity", {{start - 1, 0, "hold"}, {start, 255}, {start + 20, 255}, {start + 26, 0}}}};
}

// Wraps one clip under its name and writes it with its parts. ordered_json keeps the order in
// which entries were added, so the order of the calls above decides the order of the parts in the
// file.
void save(const std::filesystem::path& folder, const std::string& name, const std::string& animation,
          const Json& parts, const Json& clip) {
    saveLayout(folder, name, Json{{"parts", parts}, {"clips", {{animation, clip}}}}.dump() + "\n");
}

void makeFireworks(const std::filesystem::path& folder) {
    Json parts, clip;
    // Position, frame of the burst, reach and colours. The first rocket leaves at 28 - 26 = 2,
    // from (-102, 0), and the last burst ends at 136 + 62 = 198. A burst before frame 27 would
    // need a rocket key below frame 0.
    const struct {
        double x, y;
        int start;
        double reach;
        std::vector<std::string> colors;
    } bursts[] = {{-170, 330, 28, 120, {"#ffd84a", "#ff8a3a"}},
                  {180, 390, 52, 130, {"#ff6ab0", "#ffd0e8"}},
                  {10, 450, 82, 150, {"#6ad8ff", "#ffffff"}},
                  {-210, 470, 112, 110, {"#9aff7a", "#fff3a0"}},
                  {220, 280, 136, 110, {"#ffb03a", "#ff5a4a"}}};
    int number = 0;
    for (const auto& [x, y, start, reach, colors] : bursts) {
        // The number keeps the bursts apart, because equal names would overwrite each other in
        // parts and clip. The underscore separates it from the number of the ray, as in
        // "burst1_12".
        const std::string name = "burst" + std::to_string(++number) + "_";
        addRocket(parts, clip, name + "rocket", x, y, start - 26, colors[0]);
        addBurst(parts, clip, name, x, y, start, reach, 22, colors);
    }
    save(folder, "skeletons/yanhua/yanhua", "yanghua", parts, clip);

    // A single firework around its own origin. The rocket starts at frame 1 from (0, -330) and
    // arrives at 27, when the small burst opens. The larger one follows 4 frames later and is over
    // at 31 + 62 = 93.
    Json one, oneClip;
    addRocket(one, oneClip, "rocket", 0, 0, 1, "#c88aff");
    addBurst(one, oneClip, "inner", 0, 0, 27, 76, 14, {"#ffffff", "#e0b0ff"});
    addBurst(one, oneClip, "outer", 0, 0, 31, 150, 26, {"#b06aff", "#ff8af0"});
    save(folder, "skeletons/yanhua/yanhuadanzhi", "yanghua_vio", one, oneClip);
}

// The game shows this at twice its size, and for at most a second.
void makeStageUp(const std::filesystem::path& folder) {
    Json parts, clip;
    // The length must cover the last key. The latest star starts at 16 and ends at 52, and the
    // last beam ends at 46. Later starts or longer flights need a larger length.
    clip["length"] = 54;
    parts["ring"] = sprite("ring", "#fff0a0");
    clip["ring"] = {{"at", {{0, 0, 6}}},
                    {"opacity", {{0, 255}, {26, 0}}},
                    {"scale", {{0, 0.3, 0.15}, {26, 1.5, 0.75, "out"}}}};
    for (int i = 0; i < 5; ++i) {
        const std::string beam = "beam" + std::to_string(i);
        // The beams rise one after another from left to right, 4 frames apart.
        const int start = i * 4;
        parts[beam] = sprite("beam", i % 2 == 0 ? "#fff3b0" : "#ffd84a");
        parts[beam]["rotation"] = 90;
        clip[beam] = {{"at", {{start, -32 + i * 16, -6}, {start + 30, -32 + i * 16, 62, "out"}}},
                      {"opacity", {{start, 0}, {start + 6, 210}, {start + 30, 0}}},
                      {"scale", {{0, 0.5}}}};
    }
    for (int i = 0; i < 9; ++i) {
        const std::string star = "star" + std::to_string(i);
        const double side = (i - 4) * 13.0;
        // The product is taken before the remainder, so i = 3 gives 15 % 14 = 1 and starts at
        // frame 5. The nine starts all differ and lie between 4 and 16, so the stars rise in a
        // mixed order and not as a row.
        const int start = 4 + i * 5 % 14;
        parts[star] = sprite("star", i % 3 == 0 ? "#ffffff" : i % 3 == 1 ? "#ffd84a" : "#ff9ad0");
        // The stars open into an arch: the middle one climbs to 76, and the outer ones, 52 to the
        // side, only to 50. They then fall by 26 while drifting a little further out.
        clip[star] = {{"at",
                       {{start, side * 0.3, 0},
                        {start + 20, side, 76 - std::abs(side) * 0.5, "out"},
                        {start + 36, side * 1.2, 50 - std::abs(side) * 0.5, "in"}}},
                      {"opacity", {{start - 1, 0, "hold"}, {start, 255}, {start + 26, 255}, {start + 36, 0}}},
                      {"scale", {{start, 0.2}, {start + 12, 0.62}, {start + 36, 0.3}}},
                      {"turn", {{start, 0}, {start + 36, side > 0 ? 220 : -220, "linear"}}}};
    }
    save(folder, "skeletons/shenji/shenji", "star3", parts, clip);
}

// Shoots 24 pieces from below on both sides, even ones from the left and odd ones from the right.
// The last piece is gone at start + 135, so the caller's clip must be at least that long: 151 of
// 172 in makeWelcome, 165 of 244 in makeCityComplete.
void addConfetti(Json& parts, Json& clip, int start, double top) {
    const std::string colors[] = {"#ff5a5a", "#ffc82e", "#4ab8ff", "#7ad84a", "#ff8ac8"};
    for (int i = 0; i < 24; ++i) {
        const std::string name = "confetti" + std::to_string(i);
        const double side = i % 2 == 0 ? -1 : 1;
        // Remainders scatter the pieces without random numbers, so the same input gives the same
        // file. With top 40, piece 1 gets far 93 and high 77. It leaves (330, -40) at start + 3,
        // peaks at (93, 77) and sinks to (119, -223).
        const double far = 40 + i * 53 % 250, high = top + i * 37 % 130;
        const int leaves = start + i % 6 * 3;
        parts[name] = sprite(i % 3 == 0 ? "heart" : "leaf", colors[i % 5]);
        clip[name] = {
            {"at",
             {{leaves, side * 330, -40},
              {leaves + 26, side * far, high, "out"},
              {leaves + 120, side * (far + 26), high - 300, "in"}}},
            {"opacity", {{leaves - 1, 0, "hold"}, {leaves, 255}, {leaves + 90, 255}, {leaves + 120, 0}}},
            {"scale", {{0, 0.9}}},
            {"turn", {{leaves, 0}, {leaves + 120, side * 700, "linear"}}}};
    }
}

// The friends from the dialogues have come to see the new street. They rise from behind a hedge.
void makeWelcome(const std::filesystem::path& folder) {
    // The base line for the crowd, the hedge and the word, which all take their height from it.
    // Moving it moves the three together.
    constexpr double GROUND = -60;
    Json parts, clip;
    parts["glow"] = sprite("glow", "#fff3b0");
    clip["glow"] = {{"scale", {{0, 1, 0.6}, {24, 8, 4, "out"}}},
                    {"opacity", {{0, 0}, {14, 190}, {140, 150}, {170, 0}}}};
    addConfetti(parts, clip, 16, 40);
    const struct {
        const char* name;
        double x, scale;
    } friends[] = {{"xiong", 8, 0.54},
                   {"qingwa", -214, 0.54},
                   {"ji", 224, 0.54},
                   {"tuzi", -108, 0.56},
                   {"huli", 112, 0.52}};
    const std::string base = "skeletons/huanyingqindian/";
    Sheet sheet(folder, base + "huanyingqindian", 1.5);
    Json crowd;
    int start = 8;
    for (const auto& [name, x, scale] : friends) {
        // The name serves as the picture's file name, as the key in crowd and clip, and as the
        // actor to paint, so it must be one that paintActor accepts.
        const std::string picture = base + name + ".png";
        // The picture and the drawing shrink by the same factor, so the actor fills its picture in
        // the same way at any scale.
        sheet.add(picture, ACTOR_WIDTH * scale, ACTOR_HEIGHT * scale, [&](Canvas& canvas) {
            canvas.placed({.scale = scale}, [&] { paintActor(canvas, name, 2); });
        });
        // The friends rise 4 frames apart, at 12, 16, 20, 24 and 28. The last one has settled at
        // 28 + 24 = 52, before the first hop at 58. Keys are added in order of time, so a later
        // rise must not run into the hops.
        start += 4;
        Json by = Json::array({{start, 0, -260}, {start + 14, 0, 22, "out"}, {start + 24, 0, 0, "in"}});
        for (int hop = 0; hop < 3; ++hop) {
            // start % 8 is 4 or 0 here, so the friends hop in two groups, 12 frames apart: one
            // from frame 70, the other from 58. A hop takes 18 of its 26 frames. The last one ends
            // at 70 + 52 + 18 = 140, before the crowd fades at 150.
            const int frame = 58 + hop * 26 + start % 8 * 3;
            by.push_back({frame, 0, 0});
            by.push_back({frame + 9, 0, 16, "out"});
            by.push_back({frame + 18, 0, 0, "in"});
        }
        // The pictures end below the upper edge of the hedge.
        crowd[name] = {{"sprite", picture}, {"at", {360 + x, -16}}, {"anchor", {0.5, 0}}};
        clip[name] = {{"by", by}};
    }
    // The crowd stands in a window of 720 by 400 that hides what lies below its edge, so friends
    // at -260 cannot be seen before they rise. Its corner is at -360, which is why 360 is added to
    // each x: 224 becomes 584 inside and is 224 again on the stage.
    parts["crowd"] = {{"clip", {720, 400}}, {"at", {-360, GROUND}}, {"opacity", 0}, {"parts", crowd}};
    clip["crowd"] = {{"opacity", {{0, 255}, {150, 255}, {168, 0}}}};
    // The hedge is added after the crowd, so it also follows it in the file. Keep that order,
    // since it has to cover the line where the friends are cut off.
    parts["hedge"] = {{"sprite", "skeletons/building/hedge.png"}, {"at", {0, GROUND - 4}}, {"opacity", 0}};
    clip["hedge"] = {{"grow", {{0, 0.2, 1}, {14, 1, "beyond"}}},
                     {"opacity", {{0, 0}, {5, 255}, {150, 255}, {168, 0}}}};
    parts["word"] = {{"sprite", "skeletons/festival/welcome.png"}, {"at", {0, GROUND - 52}}, {"opacity", 0}};
    clip["word"] = {{"scale", {{6, 0.2}, {26, 1, "beyond"}, {140, 1.03}, {168, 1.2}}},
                    {"opacity", {{6, 0}, {12, 255}, {148, 255}, {168, 0}}}};
    // The glow has the last key, at 170. Crowd, hedge and word are gone by 168.
    clip["length"] = 172;
    save(folder, "skeletons/huanyingqindian/huanyingqindian", "animation", parts, clip);
}

void makeCityComplete(const std::filesystem::path& folder) {
    Json parts, clip;
    for (int i = 0; i < 10; ++i) {
        // Ten rays, 36 degrees apart, make a full circle. The anchor at the foot lets them turn
        // about the common point (0, 250), where the word also stands, and all of them move on by
        // 60 degrees in 240 frames.
        const std::string name = "ray" + std::to_string(i);
        parts[name] = sprite("ray", i % 2 == 0 ? "#fff3a0" : "#ffd84a");
        parts[name]["at"] = {0, 250};
        parts[name]["anchor"] = {0.5, 0};
        clip[name] = {{"opacity", {{10, 0}, {34, 190}, {200, 150}, {240, 0}}},
                      {"scale", {{10, 0.6}, {40, 2.6, "out"}}},
                      {"rotation", {{0, i * 36}, {240, i * 36 + 60, "linear"}}}};
    }
    addConfetti(parts, clip, 30, 190);
    for (int i = 0; i < 5; ++i) {
        const std::string name = "star" + std::to_string(i);
        const double x = (i - 2) * 84.0;
        // The middle star comes first, at 46, then its neighbours at 55 and the outer two at 64.
        // They also stand lower towards the sides, at 352, 332 and 312, which forms an arch.
        const int start = 46 + std::abs(i - 2) * 9;
        parts[name] = sprite("star", "#ffd23a");
        parts[name]["at"] = {x, 352 - std::abs(i - 2) * 20};
        clip[name] = {
            {"scale",
             {{start, 0.2}, {start + 18, i == 2 ? 2.6 : 2, "beyond"}, {start + 60, 2}, {start + 90, 2.2}}},
            {"opacity", {{start, 0}, {start + 5, 255}, {212, 255}, {236, 0}}},
            {"turn", {{start, -140}, {start + 20, 0, "out"}}}};
    }
    parts["word"] = {{"sprite", "skeletons/festival/finished.png"}, {"at", {0, 250}}, {"opacity", 0}};
    // The word drops in from 2.4 times its size and lands at frame 36, so that it is there before
    // the first star at 46. Word and stars fade together from 212 to 236.
    clip["word"] = {{"scale", {{22, 2.4}, {36, 0.92, "in"}, {46, 1.05}, {54, 1}, {212, 1.04}, {236, 1.3}}},
                    {"opacity", {{22, 0}, {30, 255}, {212, 255}, {236, 0}}}};
    // The rays end last, at 240, so the clip runs slightly beyond them.
    clip["length"] = 244;
    save(folder, "skeletons/chenshijianman/csjianman", "chenping", parts, clip);
}
} // namespace

// The folder, file and clip names are spelled as they are looked up, even where they differ from
// each other, as in uigougou and uigogo. Do not make them match.
void makeArt(const std::filesystem::path& folder) {
    makePictures(folder);
    saveLayout(folder, "skeletons/qiaoda/qiaoda", CREW);
    saveLayout(folder, "skeletons/uigougou/uigogo", TICK_MARK);
    saveLayout(folder, "skeletons/paopao/paopao", BUBBLE);
    saveLayout(folder, "skeletons/citypakage/citypakage", READY_MARK);
    // WRITING is not valid JSON until PATH has been replaced, so unlike the other texts it cannot
    // be passed on as it is.
    saveLayout(folder, "skeletons/riji/write", replaced(WRITING, "PATH", penPath()));
    makeStageUp(folder);
    makeFireworks(folder);
    makeWelcome(folder);
    makeCityComplete(folder);
}
