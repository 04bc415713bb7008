// Interface pictures that have special names in the game's code and tables.
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/sheet.h"

namespace {
// The painter keeps its own units and the canvas enlarges them, so a scale of 2 lets paintBag,
// drawn for a smaller picture, be used at 150 by 150.
void paintScaled(Canvas& canvas, double scale, const Sheet::Painter& painter) {
    canvas.placed({.scale = scale}, [&] { painter(canvas); });
}

// A dark panel for bright letters.
void paintWoodenPanel(Canvas& canvas) {
    // The panel is 20 narrower and 24 lower than the canvas and sits 2 above the middle. That
    // leaves 10 free above it and 14 below, where the shadow needs room because it is moved down
    // by 7 and softened.
    const double width = canvas.width() - 20;
    const double height = canvas.height() - 24;
    const Shape outside = box(width, height, 40).at(0, -2);
    canvas.soft(outside.at(0, 7), clear(INK, 0.5), 4);
    canvas.body(outside, tint::WOOD, {.rim = 3, .depth = 6});
    const Shape inside = box(width - 34, height - 34, 26).at(0, -2);
    // The colours run over the height of the outer board, not of this field. At a canvas height of
    // 340 they go from -158 to 158, while the field ends 141 from its own middle, so the pure end
    // colours lie just outside it.
    canvas.fill(inside, Paint::down(-height / 2, hex(0x5C3720), height / 2, hex(0x47281A)));
    canvas.innerShade(inside, hex(0x1E0E08, 0.7), 0, 4, 4);
    canvas.line(inside, hex(0xFFE3A0, 0.5), 2);
}

void paintTipBand(Canvas& canvas) {
    const Shape band = box(canvas.width() - 24, canvas.height() - 24, 42);
    canvas.soft(band.at(0, 4), clear(INK, 0.4), 6);
    canvas.fill(band, hex(0x3A2416, 0.88));
    // This box is 10 smaller than the band both ways, so the line runs 5 inside the edge. The
    // corner shrinks by the same 5, from 42 to 37, which keeps the two curves parallel.
    canvas.line(box(canvas.width() - 34, canvas.height() - 34, 37), hex(0xFFE3A0, 0.75), 2.5);
}

void paintClock(Canvas& canvas, Color color) {
    canvas.body(circle(13), color, {.rim = 1.8, .depth = 3});
    canvas.fill(circle(9), WHITE);
    // Both hands start in the middle and are joined into one shape. They reach 6 and about 4.9
    // units, which keeps them inside the white face of radius 9.
    canvas.line(curve({{0, 0}, {0, -6}}) + curve({{0, 0}, {4.5, 2}}), INK, 2.2);
}

void paintPen(Canvas& canvas) {
    // The pen is drawn upright with its tip down at y = 28, and the whole drawing is turned at
    // once. New parts belong inside this call, in upright coordinates.
    canvas.placed({.degrees = 40}, [&] {
        canvas.soft(box(15, 46, 4).at(2, 5), clear(INK, 0.4), 3);
        canvas.body(polygon({{-7, 12}, {7, 12}, {0, 28}}, 1), hex(0xFFE9C2), {.rim = 2, .depth = 2});
        canvas.fill(polygon({{-2.4, 23}, {2.4, 23}, {0, 28}}), INK);
        // The barrel reaches from y = -20 to 12, so it comes after the point, whose upper edge is
        // at 12, and before the red end, which overlaps it from -20 to -18.5.
        canvas.body(box(14, 32, 1).at(0, -4), tint::GOLD, {.rim = 2, .depth = 3});
        canvas.body(box(14, 9, 3).at(0, -23), tint::RED, {.rim = 2, .depth = 2});
    });
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    // The names below carry no file ending, because it is added here. Anything that tells variants
    // apart must already be part of the name.
    const auto save = [&](const std::string& name, double width, double height,
                          const Sheet::Painter& painter) {
        savePicture(folder, name + ".png", width, height, painter);
    };
    // Each of these pictures is written twice, first plain and then with "_down", as in
    // commonNew_btn1.png and commonNew_btn1_down.png. The sizes are shared, so both states can
    // take each other's place.
    for (const bool pressed : {false, true}) {
        const std::string ending = pressed ? "_down" : "";
        save("ui/common_new/commonNew_btn1" + ending, 180, 76,
             [&](Canvas& canvas) { paintButton(canvas, tint::GREEN, pressed); });
        save("ui/common_new/commonNew_lbtn3" + ending, 180, 76,
             [&](Canvas& canvas) { paintButton(canvas, tint::ORANGE, pressed); });
        // The pressed field differs in its colour alone: light blue in place of sand.
        save("ui/common_new/commonNew_childBkg2" + ending, 560, 110,
             [&](Canvas& canvas) { paintField(canvas, pressed ? hex(0xBFE3FA) : hex(0xF6DDAE)); });
    }
    save("ui/setting/pen", 64, 64, paintPen);
    save("ui/common_new/commonNew_close", 80, 80, [](Canvas& canvas) {
        paintRoundButton(canvas, tint::RED, false);
        // The cross is raised by 3 from the middle of the canvas and drawn after the button, which
        // would otherwise cover it.
        canvas.placed({.y = -3}, [&] { paintSign(canvas, Sign::CLOSE); });
    });
    save("ui/common/commonBkg_mid1", 650, 340, paintWoodenPanel);
    // The background of a text that floats across the screen, and a small box for explanations.
    save("ui/common/tipBand", 640, 108, paintTipBand);
    save("ui/common/tipBox", 400, 190, paintPanel);
    // The painter draws nothing, so this picture is just the bare canvas of 16 by 16.
    save("ui/common/hyaline", 16, 16, [](Canvas&) {});

    save("ui/main/mainUI_flash", 76, 76, paintEnergy);
    save("ui/main/mainUI_goldye", 76, 76, paintGoldLeaf);
    save("ui/main/mainUI_greenye", 76, 76, paintGreenLeaf);
    save("ui/main/bag", 150, 150, [](Canvas& canvas) { paintScaled(canvas, 2, paintBag); });
    save("ui/main/headImgBox_z", 96, 96, [](Canvas& canvas) { canvas.fill(box(90, 90, 22), WHITE); });

    save("ui/game/signTemp", 32, 32, [](Canvas& canvas) { paintClock(canvas, tint::ORANGE); });
    save("ui/game/signLimit", 32, 32, [](Canvas& canvas) { paintClock(canvas, tint::PURPLE); });
    save("ui/game/sudutiao2", 156, 12, [](Canvas& canvas) { paintBarFill(canvas, tint::RED); });

    save("ui/task/progress", 300, 26, [](Canvas& canvas) { paintBarFill(canvas, tint::GREEN); });
    save("ui/task/item_unopen", 76, 76, [](Canvas& canvas) { paintGift(canvas, tint::GREY); });
    // The frame is 12 larger than the fill of the bar below in both directions. A centred fill
    // therefore keeps 6 units of frame on every side; change the two sizes together.
    save("ui/mainUi/cityBuild_progressingBg", 200, 36, paintBarFrame);
    save("ui/mainUi/cityBuild_progressbar", 188, 24,
         [](Canvas& canvas) { paintBarFill(canvas, tint::ORANGE); });
    save("ui/mainUi/cityBuild_speedBtn", 130, 50,
         [](Canvas& canvas) { paintButton(canvas, tint::GREEN, false); });
    save("ui/mainUi_cityMap/buildPanel", 700, 1120, paintPanel);
    save("ui/mainUi_cityMap/stageLight", 170, 164, [](Canvas& canvas) {
        const Shape frame = box(156, 150, 26);
        // The glow has the shape of the frame and is not moved, so it shows evenly all around. The
        // frame leaves 7 units to each edge of the picture for it.
        canvas.soft(frame, hex(0xFFD34A, 0.8), 5);
        canvas.fill(frame, hex(0xFFF6CF));
        canvas.line(frame, hex(0xFFB21F), 3.5);
    });
}
