// Pictures for dialogues: the friends with all their expressions, the signs above their heads, and the box
// for the text.
#include "art/board/animals.h"
#include "art/interface/widgets.h"
#include "art/kit/lettering.h"
#include "art/kit/sheet.h"
#include "art/story/actors.h"

namespace {
void paintSign(Canvas& canvas, const std::string& sign, Color top, Color bottom, Color rim) {
    canvas.placed({.y = -4}, [&] {
        paintLettering(canvas, sign, {.size = 78, .top = top, .bottom = bottom, .rim = rim});
    });
}

// The white lines are 13 wide and the red ones on top are 7, which leaves a white rim of 3 on both
// sides. The copies stand at 10, 100, 190 and 280 degrees.
void paintAnger(Canvas& canvas) {
    // Four bent lines around an empty cross, the sign for anger.
    for (int i = 0; i < 4; ++i)
        canvas.line(curve({{6, -25}, {8, -9}, {25, -7}}).turned(i * 90 + 10), WHITE, 13);
    // A loop of its own, because white must be finished before red begins. In one shared loop the
    // rim of a later line could cover the red of an earlier one.
    for (int i = 0; i < 4; ++i)
        canvas.line(curve({{6, -25}, {8, -9}, {25, -7}}).turned(i * 90 + 10), hex(0xE0261E), 7);
}

void paintGloom(Canvas& canvas) {
    for (int i = 0; i < 5; ++i) {
        // The bars start at y = -30 and hang down. Their lengths are 30, 46, 46, 46 and 30: the
        // part with i % 2 gives the second and fourth bar back the 8 that their distance from the
        // middle takes away.
        const double x = -32 + i * 16, length = 46 - std::abs(i - 2) * 8 + i % 2 * 8;
        canvas.fill(box(6, length, 3).at(x, -30 + length / 2),
                    Paint::down(-30, hex(0x2B2F5E), 26, hex(0x2B2F5E, 0.35)));
    }
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string home = "ui/story/newStoryMode/res/";
    Sheet frame(folder, home + "res", 1.5);
    frame.add(home + "box.png", 690, 214, paintPanel);
    frame.add(home + "mark.png", 90, 64, [](Canvas& canvas) {
        const Shape tail = polygon({{-34, 34}, {-22, -22}, {34, 34}}, 6);
        // It opens into the box, down to the inner edge of the frame.
        canvas.within(box(90, 55, 0).at(0, -4.5), [&] {
            // From wide to narrow: each layer covers the middle of the one before, so the two
            // blues stay visible as an outline. The base of the tail at y = 34 lies beyond the
            // clipping box, so no outline closes it there.
            canvas.line(tail, hex(0x1F6FBE), 16);
            canvas.line(tail, hex(0x4FB2F6), 11);
            canvas.fill(tail, hex(0xFFF8E8));
        });
    });
    frame.add(home + "next.png", 44, 36, [](Canvas& canvas) {
        canvas.body(polygon({{-15, -10}, {15, -10}, {0, 12}}, 5), tint::ORANGE, {.rim = 2, .depth = 3});
    });
    Sheet signs(folder, "plots/plots", 1.5);
    const auto add = [&](const char* name, const Sheet::Painter& painter) {
        signs.add("plots/" + std::string(name) + ".png", 110, 110, painter);
    };
    add("drop", [](Canvas& canvas) {
        canvas.body(drop(30, 46), hex(0x6FD0FF), {.rim = 3, .depth = 5, .gloss = 0.8});
    });
    add("gloom", paintGloom);
    add("exclamation",
        [](Canvas& canvas) { paintSign(canvas, "!", hex(0xFFE25A), hex(0xFF6A1F), hex(0x8A1F12)); });
    add("anger", paintAnger);
    add("question",
        [](Canvas& canvas) { paintSign(canvas, "?", hex(0xC8F0FF), hex(0x37A4F2), hex(0x1D4F94)); });
    add("star", [](Canvas& canvas) { canvas.placed({.scale = 1.6}, [&] { paintDizzyStar(canvas); }); });

    // The count itself is included: a friend with 3 looks gets files that end in 1.png, 2.png and
    // 3.png.
    for (const auto& [name, looks] : actorLooks())
        for (int look = 1; look <= looks; ++look)
            savePicture(
                folder, home + "NewStoryMode_" + name + std::to_string(look) + ".png", ACTOR_WIDTH,
                ACTOR_HEIGHT, [&](Canvas& canvas) { paintActor(canvas, name, look); }, 1.5);
}
