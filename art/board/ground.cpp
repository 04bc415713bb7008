// The ground below the pieces: two kinds of tiles that take turns, and a bright edge around the board and its
// holes.
#include "art/kit/sheet.h"

namespace {
constexpr double CELL = 78;
constexpr double EDGE = 5; // width of the bright edge; it lies outside the tiles

// The edge's colours, from the tile outwards.
Paint edgePaint(double from, double to) {
    return Paint::down(from, hex(0x12305E), to, hex(0x5C9BE0, 0.9))
        .via(0.25, hex(0xE9F6FF))
        .via(0.7, hex(0xA9D5FF));
}
Paint edgePaintRound(Point centre, double inner, double outer) {
    const Color dark = hex(0x12305E);
    const Color light = hex(0xE9F6FF);
    const double step = (outer - inner) / outer;
    const double start = inner / outer;
    return Paint::round(centre, dark, outer, hex(0x5C9BE0, 0.9))
        .via(start, dark)
        .via(start + step * 0.25, light)
        .via(start + step * 0.7, hex(0xA9D5FF));
}

// Each tile reaches a little below its neighbours, and is opaque. Otherwise there would be thin light lines
// between the tiles whenever a cell isn't a whole number of pixels wide.
constexpr double TILE_SIZE = CELL + 2;

void paintTile(Canvas& canvas, Color color) {
    const Shape tile = box(TILE_SIZE, TILE_SIZE);
    canvas.fill(tile, Paint::down(-39, lighter(color, 0.05), 39, color));
    canvas.line(box(CELL - 6, CELL - 6, 11), clear(WHITE, 0.07), 1.5);
}

// The board is above this line.
void paintEdge(Canvas& canvas, double length) {
    // The picture's middle lies 1.5 points outside the tiles.
    canvas.fill(box(length, EDGE).at(0, -1.5 + EDGE / 2), edgePaint(-1.5, -1.5 + EDGE));
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    Sheet sheet(folder, "temp/terrain/terrain");
    sheet.add("temp/terrain/grid_0.png", TILE_SIZE, TILE_SIZE,
              [](Canvas& canvas) { paintTile(canvas, hex(0x224074)); });
    sheet.add("temp/terrain/grid_1.png", TILE_SIZE, TILE_SIZE,
              [](Canvas& canvas) { paintTile(canvas, hex(0x2D5089)); });
    for (const int length : {60, 69, 78}) {
        sheet.add("temp/terrain/border_line_" + std::to_string(length) + "_inner.png", length + 2, 10,
                  [&](Canvas& canvas) { paintEdge(canvas, length + 2); });
    }
    // For this picture, the board is below.
    sheet.add("temp/terrain/border_line_80.png", TILE_SIZE, 10,
              [](Canvas& canvas) { canvas.placed({.degrees = 180}, [&] { paintEdge(canvas, TILE_SIZE); }); });
    // The corner of a hole. The board is above it and to its left.
    sheet.add("temp/terrain/border_corner_inner.png", 9, 9, [](Canvas& canvas) {
        const Point centre = {4.5, 4.5};
        const double bend = 9 - EDGE;
        Shape corner;
        corner.moveTo(-4.5, -4.5).lineTo(4.5, -4.5).lineTo(4.5, 4.5 - bend);
        corner.curveTo(4.5 - bend * 0.55, 4.5 - bend, 4.5 - bend, 4.5 - bend * 0.55, 4.5 - bend, 4.5);
        corner.lineTo(-4.5, 4.5).close();
        // Here the light runs from the outer side of the bend inwards.
        canvas.fill(corner, Paint::round(centre, hex(0x5C9BE0, 0.9), 9, hex(0x25457B))
                                .via(bend / 9, hex(0x5C9BE0, 0.9))
                                .via(bend / 9 + EDGE / 9 * 0.3, hex(0xA9D5FF))
                                .via(bend / 9 + EDGE / 9 * 0.75, hex(0xE9F6FF))
                                .via(0.99, hex(0x12305E)));
    });
    // The corner of the board itself. It is below and to the right, with its tip at (1.5, 1.5).
    sheet.add("temp/terrain/border_corner_outer.png", 10, 10, [](Canvas& canvas) {
        const Point tip = {1.5, 1.5};
        canvas.within(box(10, 10).at(tip.x - 5, tip.y - 5),
                      [&] { canvas.fill(circle(EDGE).at(tip.x, tip.y), edgePaintRound(tip, 0.01, EDGE)); });
    });
}
