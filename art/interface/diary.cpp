// The diary of the journey: a leather book with cream pages, ribbons between them, and room for photos.
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/sheet.h"
#include "art/story/actors.h"

namespace {
constexpr Color PAPER = hex(0xFFF6E0), PENCIL = hex(0xC9A878), LEATHER = hex(0x9A5A2E);

void paintCover(Canvas& canvas) {
    const Shape outside = box(canvas.width() - 16, canvas.height() - 20, 34).at(0, -2);
    canvas.soft(outside.at(0, 8), clear(INK, 0.5), 7);
    canvas.body(outside, LEATHER, {.rim = 3, .depth = 8});
    canvas.line(box(canvas.width() - 38, canvas.height() - 42, 26).at(0, -2), hex(0xFFD98A, 0.7), 3);
}

// Some other pages can be seen below this one, at the right and at the lower edge.
void paintPage(Canvas& canvas, bool lined) {
    // With the origin in the centre and y growing downwards, the edges lie at plus and minus half
    // of these.
    const double width = canvas.width(), height = canvas.height();
    // This counts down so that the farthest page is painted first and the nearer one covers it. On
    // a canvas 650 wide the farthest ends at 322 + 3 = 325, exactly the canvas edge, so another
    // page or a larger offset would be cut off.
    for (int below = 2; below > 0; --below)
        canvas.fill(box(width - 6, height - 6, 10).at(below * 1.5, below * 1.5),
                    below % 2 ? hex(0xEAD3A6) : hex(0xDDBF88));
    const Shape sheet = box(width - 6, height - 6, 10).at(-1, -1);
    // Both ends of the shade are measured from the left edge, -325 and -265 on a page 650 wide, so
    // it doesn't stretch with the page.
    canvas.fill(sheet, Paint::along({-width / 2, 0}, hex(0xEBD6AC), {-width / 2 + 60, 0}, PAPER));
    // The lines are as far apart as those of a text of size 30, which stands on them.
    if (lined)
        for (double y = -height / 2 + 80; y < height / 2 - 80; y += 36)
            canvas.line(curve({{-width / 2 + 34, y}, {width / 2 - 34, y}}), hex(0xD8C4E8, 0.55), 2);
}

// Stories stand on shelves, as open books once they have been told, and as closed ones before.
void paintStory(Canvas& canvas) {
    canvas.soft(box(150, 20, 10).at(0, 52), clear(INK, 0.3), 5);
    canvas.body(box(154, 100, 14).at(0, 8), hex(0xC8553A), {.rim = 3.6, .depth = 7});
    // Only the right page is described; a side of -1 mirrors it for the left one. The paint isn't
    // part of the shape, so its end has to be multiplied by side too, or the shadow of the fold
    // would fall the wrong way on the left page.
    for (const double side : {-1.0, 1.0}) {
        Shape page;
        page.moveTo(0, -38).curveTo(18, -56, 52, -54, 69, -44).lineTo(69, 46);
        page.curveTo(52, 36, 18, 36, 0, 50).close();
        canvas.fill(page.sized(side, 1), Paint::along({0, 0}, hex(0xE6CFA0), {side * 30, 0}, hex(0xFFFAEA)));
        canvas.line(page.sized(side, 1), PENCIL, 2);
    }
    canvas.placed({.x = -36, .y = -16, .scale = 0.62}, [&] { paintGoldLeaf(canvas); });
    // Each line ends 2 higher at the outer edge, as the page rises there. The five start at y -34,
    // -20, -6, 8 and 22; the two on the left page begin at 12 to leave room for the leaf above
    // them.
    for (int line = 0; line < 5; ++line)
        canvas.line(curve({{16, line * 14.0 - 34}, {56, line * 14.0 - 36}}), hex(0xB98F5C), 4);
    for (int line = 0; line < 2; ++line)
        canvas.line(curve({{-56, line * 13.0 + 12}, {-16, line * 13.0 + 14}}), hex(0xB98F5C), 4);
    // The ribbon comes last to lie over both the page and its outline. The inner point at y -20,
    // between -14 and -13, cuts the notch into its end.
    canvas.body(polygon({{4, -46}, {16, -48}, {16, -14}, {10, -20}, {4, -13}}, 1), tint::ORANGE,
                {.rim = 1.6, .depth = 2});
}

void paintClosedStory(Canvas& canvas, Color cover) {
    canvas.soft(box(104, 20, 10).at(2, 54), clear(INK, 0.3), 5);
    // The paper goes first and further to the right than the cover: it ends at x 53 and the cover
    // at 46, which leaves a strip of 7 to be seen as the edge of the pages.
    canvas.body(box(98, 122, 10).at(4, -2), hex(0xF4E3BE), {.rim = 3, .depth = 3});
    canvas.body(box(96, 124, 10).at(-2, -2), cover, {.rim = 3.4, .depth = 7});
    // The darker strip is the spine. It takes the left part of the cover, so the golden frame and
    // the question mark are centred at x 7 and not at the cover's own middle, -2.
    canvas.fill(box(13, 118, 5).at(-41, -2), clear(darker(cover, 0.5), 0.6));
    canvas.line(box(62, 98, 8).at(7, -2), hex(0xFFE3A0, 0.9), 3);
    canvas.placed({.x = 7, .y = -2}, [&] { canvas.text("?", 62, hex(0xFFE3A0), darker(cover, 0.7), 3); });
}

void paintShelf(Canvas& canvas) {
    const double width = canvas.width(), height = canvas.height();
    // The shadow spans y 1 to 15 and fades to nothing at the lower edge of a canvas 30 high. The
    // board, painted over it, ends at 3. Nothing here changes from left to right and no margin is
    // left at the sides, so shelves set side by side join without a seam.
    canvas.fill(box(width, 14).at(0, 8), Paint::down(1, hex(0x7A4A20, 0.45), 15, hex(0x7A4A20, 0)));
    canvas.fill(box(width, height - 12).at(0, -6), Paint::down(-height / 2, hex(0xE0A468), 4, hex(0xB87438)));
    canvas.fill(box(width, 3).at(0, -height / 2 + 1.5), hex(0xF7CFA0));
    canvas.fill(box(width, 3).at(0, height / 2 - 13), hex(0x8A5426));
}

// White, with room for a name below the picture.
void paintPhotoFrame(Canvas& canvas) {
    const Shape card = box(203, 211, 6);
    canvas.soft(card.at(0, 3), clear(INK, 0.35), 3);
    canvas.fill(card, hex(0xFFFDF6));
}

// Starting from the same frame keeps the card equal to that of photoFrame, so both pictures fit
// the same place. The field ends at y 49.5 and the card at 105.5, which leaves 56 for the name.
void paintPhotoBack(Canvas& canvas) {
    paintPhotoFrame(canvas);
    canvas.fill(box(184, 147, 4).at(0, -24), hex(0xE6D7BB));
    canvas.placed({.y = -16}, [&] { canvas.text("?", 82, hex(0xC3A97B)); });
}

void paintFrame(Canvas& canvas) {
    const Shape frame = box(canvas.width() - 8, canvas.height() - 8, 12);
    canvas.soft(frame.at(0, 3), clear(INK, 0.3), 3);
    canvas.fill(frame, hex(0xFFFDF6));
    canvas.fill(box(canvas.width() - 24, canvas.height() - 24, 6),
                Paint::down(-canvas.height() / 2, hex(0x6FC0F6), canvas.height() / 2, hex(0xD8F0FF)));
}

void paintStamp(Canvas& canvas) {
    canvas.line(circle(40), hex(0xE5483A, 0.85), 6);
    canvas.line(circle(31), hex(0xE5483A, 0.85), 2.5);
    // The star's points reach 30 * 0.85 = 25.5 from the middle, which keeps them clear of the
    // inner ring at 31.
    canvas.placed({.scale = 0.85}, [&] { paintStar(canvas, true); });
}

// For a record that can't be read yet: the page is still folded.
void paintLocked(Canvas& canvas) {
    const Shape card = box(canvas.width() - 12, canvas.height() - 12, 16);
    canvas.fill(card, hex(0xF1E0BC));
    canvas.line(card, hex(0xD9BE8C), 3);
    canvas.text("?", 110, hex(0xD9BE8C));
}

void paintBookmark(Canvas& canvas, Color color) {
    // Both values are positive half sizes, so -top is the upper edge and top the lower one. Only
    // the two right corners are cut; the left end stays straight.
    const double right = canvas.width() / 2 - 5, top = canvas.height() / 2 - 6;
    const Shape ribbon = polygon({{-right, -top},
                                  {right - 12, -top},
                                  {right, -top + 14},
                                  {right, top - 14},
                                  {right - 12, top},
                                  {-right, top}});
    canvas.soft(ribbon.at(0, 3), clear(INK, 0.35), 3);
    canvas.body(ribbon, color, {.rim = 2.5, .depth = 4});
}

void paintArrow(Canvas& canvas) {
    paintRoundButton(canvas, tint::BLUE, false);
    canvas.line(curve({{-12, 5}, {0, -8}}) + curve({{0, -8}, {12, 5}}), hex(0xFFFFFF), 7);
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    // The name may contain a folder, as for the locked page. These large pictures become files of
    // their own, while the small ones below are gathered in sheets.
    const auto save = [&](const std::string& name, double width, double height,
                          const Sheet::Painter& painter) {
        savePicture(folder, "ui/diaryUi/" + name + ".png", width, height, painter, 1);
    };
    save("cover", 716, 1140, paintCover);
    save("page", 650, 1050, [](Canvas& canvas) { paintPage(canvas, false); });
    // At a height of 1050 the lines start at y -445 and stop before 445, which gives 25 of them,
    // the last at 419.
    save("pageLined", 650, 1050, [](Canvas& canvas) { paintPage(canvas, true); });
    save("screenshot", 584, 354, paintFrame);
    save("diaries/page_locked", 580, 280, paintLocked);

    Sheet sheet(folder, "ui/diaryUi/diaryUi", 1.5);
    sheet.add("ui/diaryUi/story.png", 168, 134, paintStory);
    int number = 1;
    // The number in the name follows the order of the colours, so reordering them changes which
    // cover storyClosed1 shows. The painter holds cover by reference and must therefore run before
    // this round of the loop ends.
    for (const Color cover : {hex(0x5F9FDC), hex(0xE08A5A), hex(0x74B868)})
        sheet.add("ui/diaryUi/storyClosed" + std::to_string(number++) + ".png", 120, 140,
                  [&](Canvas& canvas) { paintClosedStory(canvas, cover); });
    sheet.add("ui/diaryUi/shelf.png", 196, 30, paintShelf);
    sheet.add("ui/diaryUi/photoBack.png", 213, 223, paintPhotoBack);
    sheet.add("ui/diaryUi/photoFrame.png", 213, 223, paintPhotoFrame);
    sheet.add("ui/diaryUi/completed.png", 96, 96, paintStamp);

    // The friends' signatures below their records.
    constexpr double SMALL = 0.2;
    Sheet writers(folder, "ui/diaryUi/writers/writers", 1.5);
    for (const ActorLooks& writer : actorLooks())
        writers.add("ui/diaryUi/writers/" + writer.name + ".png", ACTOR_WIDTH * SMALL, ACTOR_HEIGHT * SMALL,
                    [&](Canvas& canvas) {
                        // The actor is painted at full size and shrunk as a whole. The canvas
                        // above is shrunk by the same SMALL, and the two must stay equal, or the
                        // figure would be cut off or lost in empty space.
                        canvas.placed({.scale = SMALL}, [&] { paintActor(canvas, writer.name); });
                    });

    Sheet marks(folder, "ui/diaryUi/res/res", 1.5);
    const auto add = [&](const std::string& name, double width, double height,
                         const Sheet::Painter& painter) {
        marks.add("ui/diaryUi/res/" + name + ".png", width, height, painter);
    };
    add("arrow", 60, 60, paintArrow);
    add("diaryUi_pageTag", 18, 18, [](Canvas& canvas) { canvas.fill(circle(7), hex(0xDCC79C)); });
    // The dot of the current page is larger, but its canvas is the same, so it stays centred when
    // the two are exchanged.
    add("diaryUi_pageTag_on", 18, 18, [](Canvas& canvas) { canvas.fill(circle(8), tint::ORANGE); });
    add("bookmark_normal", 72, 171, [](Canvas& canvas) { paintBookmark(canvas, tint::BLUE); });
    // The 8 more in width go into the ribbon, which grows from 62 to 70, so the selected bookmark
    // sticks out further.
    add("bookmark_selected", 80, 171, [](Canvas& canvas) { paintBookmark(canvas, tint::ORANGE); });
    add("bookmark_completed", 72, 171, [](Canvas& canvas) { paintBookmark(canvas, tint::GREEN); });
}
