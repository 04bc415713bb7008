/*
 * Draws solids, roofs and small ornaments in a slanted view from above, straight onto a canvas.
 * Places in three dimensions go through seen, and the solids join the resulting points to shapes,
 * while paintings on walls and floors get a changed cairo matrix instead. Nothing is sorted by
 * depth: a later call covers an earlier one, so callers go from back to front. Solids and roofs
 * first draw one dark outline and then fill their parts over it. A site that isn't standing paints
 * nothing, because the painting methods check isStanding themselves or leave that to a method they
 * call.
 */
#include "art/city/site.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

namespace {
// How far one step along x or y moves to the side in the picture; it moves down by half of that.
constexpr double SLANT = 0.9;

Color lit(Color color) {
    return lighter(color, 0.12);
}
Color shaded(Color color) {
    return darker(color, 0.24);
}
Color outline(Color color) {
    return darker(color, 0.8);
}

// The corners have to follow each other around the outline, without repeating the first, since
// close() adds the last edge. They may have different heights, which the slopes of the roofs rely
// on.
Shape shapeOf(const std::vector<Spot>& corners) {
    Shape shape;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const Point point = seen(corners[i]);
        i == 0 ? shape.moveTo(point.x, point.y) : shape.lineTo(point.x, point.y);
    }
    return shape.close();
}

// The wall between these two points.
Shape wallBetween(Point from, Point to, double height) {
    Shape wall;
    // The height is simply taken off y because seen passes z on unchanged. So a wall has upright
    // sides, and its upper edge runs parallel to the lower one.
    wall.moveTo(from.x, from.y)
        .lineTo(to.x, to.y)
        .lineTo(to.x, to.y - height)
        .lineTo(from.x, from.y - height);
    return wall.close();
}
} // namespace

// Ten steps along x lead to (9, 4.5) and ten along y to (-9, 4.5), while ten along z move the
// point up by 10, as y grows downwards in the picture. The matrices in flat, onLeft and onRight
// repeat these factors and have to change together with them.
Point seen(Spot spot) {
    return {(spot.x - spot.y) * SLANT, (spot.x + spot.y) * SLANT / 2 - spot.z};
}

// The height has to be at least half the width, or the curve would begin below the foot.
Shape archway(double width, double height) {
    const double x = width / 2;
    // The sides end half a width below the top. A curve rises to three quarters of the distance of
    // its control points, and 0.75 * 1.33 is about 1, so the arch peaks almost exactly at the
    // height. With a width of 10 and a height of 20, the sides end at -15 and the peak is at about
    // -20.
    const double spring = -height + x;
    Shape shape;
    shape.moveTo(-x, 0).lineTo(-x, spring).curveTo(-x, spring - x * 1.33, x, spring - x * 1.33, x, spring);
    return shape.lineTo(x, 0).close();
}

double Site::byStage(std::initializer_list<double> values) const {
    // Stages count from 1 and the list must have at least one value. With three values, stage 2
    // takes the second, and stage 5 is cut to 3 and takes the last.
    return values.begin()[std::min<std::size_t>(stage, values.size()) - 1];
}

// The shared way onto a wall. One step to the right in the painting moves by (right, down) in the
// picture, while a step down stays upright and keeps its length. Saving and restoring the cairo
// state keeps the slant from reaching whatever is painted next.
void Site::within(Point origin, double right, double down, const Paintings& paint) const {
    if (!isStanding)
        return;
    const cairo_matrix_t wall = {right, down, 0, 1, origin.x, origin.y};
    cairo_save(canvas.cairo());
    cairo_transform(canvas.cairo(), &wall);
    paint(canvas);
    cairo_restore(canvas.cairo());
}

// A step to the right in the painting is a step along x, so this suits walls that run along x.
void Site::onLeft(Spot foot, const Paintings& paint) const {
    within(seen(foot), SLANT, SLANT / 2, paint);
}

// A step to the right in the painting goes against y here, so the wall climbs to the right in the
// picture.
void Site::onRight(Spot foot, const Paintings& paint) const {
    within(seen(foot), SLANT, -SLANT / 2, paint);
}

void Site::flat(Spot place, const Paintings& paint) const {
    if (!isStanding)
        return;
    const Point origin = seen(place);
    // The same mapping as in seen, written as a matrix: the first pair is one step along x, the
    // second one step along y. The height of the place is already part of the origin.
    const cairo_matrix_t level = {SLANT, SLANT / 2, -SLANT, SLANT / 2, origin.x, origin.y};
    cairo_save(canvas.cairo());
    cairo_transform(canvas.cairo(), &level);
    paint(canvas);
    cairo_restore(canvas.cairo());
}

// Only the origin moves, without any slant, so shapes keep their proportions.
void Site::upright(Spot foot, const Paintings& paint) const {
    if (!isStanding)
        return;
    const Point place = seen(foot);
    canvas.placed({.x = place.x, .y = place.y}, [&] { paint(canvas); });
}

// The slabs lie on top of each other with growing z, so each must be painted after the one below
// it. What remains visible of the lower ones looks like the thickness of the plot.
void Site::ground(Color color, Color rim, double size) const {
    flat({3, 3, 0}, [&](Canvas&) { canvas.fill(box(size + 5, size + 5, 12).at(3, 3), hex(0x12341C, 0.25)); });
    flat({}, [&](Canvas&) { canvas.fill(box(size, size, 9), outline(rim)); });
    flat({0, 0, 1.2}, [&](Canvas&) { canvas.fill(box(size - 1.6, size - 1.6, 8.6), darker(rim, 0.2)); });
    flat({0, 0, 3.4}, [&](Canvas&) {
        canvas.fill(box(size - 1.6, size - 1.6, 8.6), rim);
        // The gradient uses the coordinates of the floor, so it runs from the corner at the back
        // to the one in front.
        canvas.fill(box(size - 8, size - 8, 6), Paint::along({-size / 2, -size / 2}, lighter(color, 0.2),
                                                             {size / 2, size / 2}, darker(color, 0.06)));
    });
}

// Expects the origin in the middle of the wall's lower edge, as within sets it up, so all heights
// are negative. The width is the true length of the wall, not the shortened one in the picture.
void Site::openings(const Wall& wall, double width, double height, bool isLit) const {
    if (wall.opening == Opening::NONE)
        return;
    // The distances in the wall are only wishes: whole columns and rows are counted first and then
    // spread over the space. A wall of 60 by 40 with the default distances gets int(57 / 12) = 4
    // columns and int(38 / 14) = 2 rows, which are then about 13.6 and 20 apart. Even a tiny wall
    // gets one opening.
    const int columns = std::max(1, static_cast<int>((width - 3) / wall.across));
    const int rows = std::max(1, static_cast<int>((height - wall.foot - 2) / wall.up));
    // The extra 0.4 leaves some more free wall at both ends.
    const double across = width / (columns + 0.4);
    const double up = (height - wall.foot) / rows;
    if (wall.opening == Opening::STRIP) {
        for (int row = 0; row < rows; ++row) {
            const double y = -wall.foot - (row + 0.5) * up;
            canvas.fill(box(width - 4, up * 0.52).at(0, y), isLit ? wall.glass : darker(wall.glass, 0.25));
            canvas.fill(box(width - 4, up * 0.12).at(0, y - up * 0.2), clear(WHITE, 0.45));
        }
        return;
    }
    const double wide = across * 0.54;
    const double tall = up * (wall.opening == Opening::TALL ? 0.8 : 0.6);
    // An archway stands on its origin, so it moves down by half its height. Then its middle is at
    // (0, 0) like that of the box, and both can be placed in the same way.
    const Shape pane =
        wall.opening == Opening::ARCH ? archway(wide, tall).at(0, tall / 2) : box(wide, tall, 0.6);
    // Scaling around the middle makes the frame stand out by 1 on each side, whatever the size of
    // the pane.
    const Shape frame = pane.sized((wide + 2) / wide, (tall + 2) / tall);
    // Row 0 is the lowest. The rule for the lit windows is a fixed pattern rather than chance, so
    // the same wall looks the same each time. With 4 columns, it picks column 2 in row 0 and
    // column 3 in row 1.
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            // Centres the columns around 0: four of them are at -1.5, -0.5, 0.5 and 1.5 times the
            // distance.
            const double x = (column - (columns - 1) / 2.0) * across;
            const double y = -wall.foot - (row + 0.48) * up;
            // Some of the windows are lit.
            const Color glass = (column * 7 + row * 5 + columns) % 6 == 0 ? hex(0xFFE08A) : wall.glass;
            canvas.fill(frame.at(x, y), isLit ? wall.frame : darker(wall.frame, 0.18));
            canvas.fill(pane.at(x, y), isLit ? glass : darker(glass, 0.22));
            canvas.fill(box(wide * 0.3, tall * 0.5).at(x - wide * 0.22, y - tall * 0.08), clear(WHITE, 0.35));
        }
}

void Site::block(Spot foot, Spot size, Color color, const Wall& wall) const {
    const double x = size.x / 2, y = size.y / 2;
    // This order is clockwise from above, as prism needs it to tell front walls from back ones.
    prism(foot, {{-x, -y}, {x, -y}, {x, y}, {-x, y}}, size.z, color, wall);
}

// Finds the walls that face the viewer, outlines them together with the roof, and then fills each
// one and hands it to openings. The direction of the corners decides which walls count as visible.
void Site::prism(Spot foot, const std::vector<Point>& corners, double height, Color color,
                 const Wall& wall) const {
    if (!isStanding)
        return;
    // The index wraps around, so the last wall leads back to the first corner.
    const auto spot = [&](std::size_t i, double up) {
        const Point& corner = corners[i % corners.size()];
        return Spot{foot.x + corner.x, foot.y + corner.y, foot.z + up};
    };
    struct Side {
        Point from, to; // the lower edge of the wall in the picture, from left to right
        double length;
        double shade; // 0 for a wall in the light, and 1 for one on the right side
    };
    std::vector<Side> sides;
    std::vector<Spot> rim;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        rim.push_back(spot(i, height));
        // The wall is read from the next corner back to this one. With clockwise corners, that
        // runs from left to right in the picture for a wall in front.
        const Spot from = spot(i + 1, 0), to = spot(i, 0);
        const double outX = to.y - from.y, outY = from.x - to.x;
        const Point left = seen(from), right = seen(to);
        // Walls at the back run from right to left and drop out here, as do those seen exactly
        // edge-on, which would have no width to paint.
        if (right.x - left.x > 0.1)
            sides.push_back(
                {left, right, std::hypot(outX, outY), std::atan2(outX, outY) / std::numbers::pi * 2});
    }
    const Shape roof = shapeOf(rim);
    Shape all = roof;
    for (const Side& side : sides)
        all = all + wallBetween(side.from, side.to, height);
    // One outline around everything comes first. The fills then cover its inner half and the lines
    // between the parts, so the dark border remains only outside.
    canvas.line(all, outline(color), 2);
    for (const Side& side : sides) {
        // The larger y is the lower end, as y grows downwards. The gradient is measured from
        // there.
        const double low = std::max(side.from.y, side.to.y);
        const double shade = std::clamp(side.shade, 0.0, 1.0);
        canvas.fill(wallBetween(side.from, side.to, height),
                    Paint::down(low - height, mix(lit(color), shaded(color), shade), low,
                                mix(darker(color, 0.1), darker(color, 0.36), shade)));
        const Point middle = {(side.from.x + side.to.x) / 2, (side.from.y + side.to.y) / 2};
        // Dividing by the true length gives the movement for one step along the wall. For a block
        // of 60 by 60, the right wall spans (54, -27), which makes 0.9 and -0.45, the same slant
        // as in onRight. Walls at other angles get their own.
        within(middle, (side.to.x - side.from.x) / side.length, (side.to.y - side.from.y) / side.length,
               [&](Canvas&) { openings(wall, side.length, height, shade < 0.6); });
    }
    canvas.fill(roof, lighter(color, 0.34));
    // The edges catch the light.
    for (const Side& side : sides) {
        canvas.line(curve({{side.from.x, side.from.y - height}, {side.to.x, side.to.y - height}}),
                    clear(WHITE, 0.5), 0.9);
        if (&side != &sides.front())
            canvas.line(curve({side.from, {side.from.x, side.from.y - height}}), clear(WHITE, 0.28), 0.8);
    }
}

// Doesn't look at isStanding, so its callers have to check that first.
void Site::round(Spot foot, double radius, double topRadius, double height, Color color) const {
    const Point base = seen(foot);
    const double wide = radius * SLANT * 1.1, narrow = topRadius * SLANT * 1.1;
    const double low = base.y, high = base.y - height;
    // The lower edge sags by about half of wide, because the curve reaches three quarters of 0.66.
    // This fits the cap, whose height is half its width.
    Shape body;
    body.moveTo(base.x - wide, low)
        .curveTo(base.x - wide, low + wide * 0.66, base.x + wide, low + wide * 0.66, base.x + wide, low);
    body.lineTo(base.x + narrow, high);
    // The upper edge follows the front of the cap, so that body and cap meet without a gap.
    body.curveTo(base.x + narrow, high + narrow * 0.66, base.x - narrow, high + narrow * 0.66,
                 base.x - narrow, high)
        .close();
    const Shape cap = ellipse(narrow, narrow / 2).at(base.x, high);
    canvas.line(body + cap, outline(color), 2);
    canvas.fill(body, Paint::along({base.x - wide, 0}, lit(color), {base.x + wide, 0}, darker(color, 0.4))
                          .via(0.28, lighter(color, 0.26))
                          .via(0.6, darker(color, 0.1)));
    // With a top this small the solid is a cone, and a pale cap would only blur its tip.
    if (topRadius > 0.5)
        canvas.fill(cap, lighter(color, 0.34));
}

void Site::taper(Spot foot, double radius, double topRadius, double height, Color color) const {
    if (isStanding)
        round(foot, radius, topRadius, height, color);
}

void Site::cylinder(Spot foot, double radius, double height, Color color, const Wall& wall) const {
    if (!isStanding)
        return;
    round(foot, radius, radius, height, color);
    if (wall.opening == Opening::NONE)
        return;
    // Around the bend, the openings look closer together.
    const Point base = seen(foot);
    const double wide = radius * SLANT * 1.1;
    // At least three columns, so that a thin tower also has openings towards both sides. With a
    // radius of 20 and the default distance, wide is 19.8, and int(51.48 / 12) gives 4.
    const int columns = std::max(3, static_cast<int>(wide * 2.6 / wall.across));
    const int rows = std::max(1, static_cast<int>((height - wall.foot - 2) / wall.up));
    const double up = (height - wall.foot) / rows;
    for (int column = 0; column < columns; ++column) {
        // Spreads the columns over the visible half, from -90 to 90 degrees in radians. Three
        // columns are at -60, 0 and 60 degrees, and those at the sides are half as wide as the
        // middle one.
        const double angle = (column + 0.5) / columns * 3.1416 - 1.5708;
        const double across = wall.across * 0.54 * std::cos(angle);
        const double x = base.x + std::sin(angle) * wide;
        // The front of the bend is lower in the picture, so the rows curve like the lower edge
        // drawn by round.
        const double shift = std::cos(angle) * wide / 2;
        for (int row = 0; row < rows; ++row) {
            const double y = base.y + shift - wall.foot - (row + 0.5) * up;
            const double tall = up * (wall.opening == Opening::STRIP ? 0.5 : 0.64);
            const double broad = wall.opening == Opening::STRIP ? across * 2 : across;
            const Shape pane = wall.opening == Opening::ARCH ? archway(broad, tall).at(x, y + tall / 2)
                                                             : box(broad, tall, 0.5).at(x, y);
            if (wall.opening != Opening::STRIP)
                canvas.line(pane, wall.frame, 1.4);
            // The light comes from the left, so panes more than about 29 degrees to the right are
            // darker.
            canvas.fill(pane, angle > 0.5 ? darker(wall.glass, 0.25) : wall.glass);
        }
    }
}

// The columns are painted from first to last, so the first should be the one farthest back. All of
// them stand at the height of the first.
void Site::columns(Spot first, Spot last, int count, double height, Color color, double radius) const {
    for (int i = 0; i < count; ++i) {
        // A single column stands at the first place, which also avoids dividing by zero. Three
        // columns get the parts 0, 0.5 and 1.
        const double part = count == 1 ? 0 : static_cast<double>(i) / (count - 1);
        const Spot foot = {first.x + (last.x - first.x) * part, first.y + (last.y - first.y) * part, first.z};
        cylinder(foot, radius, height, color);
    }
}

// Paints the two slopes in front and the flat top. With a top of 0, the corners of the flat part
// fall together and the slopes meet in a point.
void Site::hip(Spot foot, Spot size, Color color, double top) const {
    if (!isStanding)
        return;
    const auto [x, y, z] = foot;
    const double r = size.x / 2, l = size.y / 2, high = z + size.z;
    // Shrinks both directions by the same share, so the flat part keeps the proportions of the
    // roof.
    const double tr = r * top, tl = l * top;
    const Shape left =
        shapeOf({{x - r, y + l, z}, {x + r, y + l, z}, {x + tr, y + tl, high}, {x - tr, y + tl, high}});
    const Shape right =
        shapeOf({{x + r, y + l, z}, {x + r, y - l, z}, {x + tr, y - tl, high}, {x + tr, y + tl, high}});
    const Shape flatTop = shapeOf(
        {{x - tr, y - tl, high}, {x + tr, y - tl, high}, {x + tr, y + tl, high}, {x - tr, y + tl, high}});
    canvas.line(left + right + flatTop, outline(color), 2);
    const Point front = seen({x + r, y + l, z});
    canvas.fill(left, Paint::down(front.y - size.z - 8, lighter(color, 0.3), front.y, color));
    canvas.fill(right, Paint::down(front.y - size.z - 8, darker(color, 0.12), front.y, darker(color, 0.34)));
    canvas.fill(flatTop, lighter(color, 0.3));
    canvas.line(curve({front, seen({x + tr, y + tl, high})}), clear(WHITE, 0.4), 1);
}

// Along x, the ridge runs down to the right and the triangular end is on the right side. Otherwise
// the ridge runs down to the left, with the end on the left side. All shapes below come in these
// two versions.
void Site::gable(Spot foot, Spot size, Color color, Color end, bool isAlongX) const {
    if (!isStanding)
        return;
    const auto [x, y, z] = foot;
    const double r = size.x / 2, l = size.y / 2, high = z + size.z;
    const Spot near = isAlongX ? Spot{x + r, y, high} : Spot{x, y + l, high};
    const Spot far = isAlongX ? Spot{x - r, y, high} : Spot{x, y - l, high};
    const Spot front = {x + r, y + l, z};
    const Shape wall =
        isAlongX ? shapeOf({front, {x + r, y - l, z}, near}) : shapeOf({{x - r, y + l, z}, front, near});
    const Shape slope = isAlongX ? shapeOf({{x - r, y + l, z}, front, near, far})
                                 : shapeOf({front, {x + r, y - l, z}, far, near});
    // The slope behind the ridge. It shows above the ridge only if the roof is lower than 0.9
    // times half its depth across the ridge, for example lower than 18 at a half depth of 20. So
    // it's painted before the parts in front.
    const Shape back =
        isAlongX ? shapeOf({far, near, {x + r, y - l, z}}) : shapeOf({far, near, {x - r, y + l, z}});
    canvas.line(wall + slope + back, outline(color), 2);
    canvas.fill(back, darker(color, 0.3));
    // The roof stands out over the wall below.
    canvas.fill(wall, darker(color, 0.5));
    const Spot middle = isAlongX ? Spot{x + r, y, z} : Spot{x, y + l, z};
    // Pulls a corner of the end wall towards the middle of its lower edge. A roof 20 high keeps
    // 16.4 for the coloured wall, and the rest stays as a dark rim at the sides and the top, but
    // not at the bottom.
    const auto inner = [&](Spot spot) {
        return Spot{middle.x + (spot.x - middle.x) * 0.84, middle.y + (spot.y - middle.y) * 0.84,
                    z + (spot.z - z) * 0.82};
    };
    const Spot side = isAlongX ? Spot{x + r, y - l, z} : Spot{x - r, y + l, z};
    canvas.fill(shapeOf({inner(front), inner(side), inner(near)}), isAlongX ? shaded(end) : lit(end));
    const double low = seen(front).y;
    canvas.fill(slope, isAlongX
                           ? Paint::down(low - size.z - 10, lighter(color, 0.3), low, color)
                           : Paint::down(low - size.z - 10, darker(color, 0.1), low, darker(color, 0.3)));
    canvas.line(curve({seen(near), seen(far)}), clear(WHITE, 0.5), 1.2);
}

void Site::eaves(Spot foot, Spot size, Color color, double top) const {
    if (!isStanding)
        return;
    const auto [x, y, z] = foot;
    const double r = size.x / 2, l = size.y / 2, high = z + size.z;
    // The corners rise with the shorter side, so a long, narrow roof doesn't curl up too far. With
    // half sizes of 30 and 30, the lift is 6.3.
    const double lift = std::min(r, l) * 0.16 + 1.5;
    const Point west = seen({x - r, y + l, z + lift}), south = seen({x + r, y + l, z + lift});
    const Point east = seen({x + r, y - l, z + lift});
    const Point a = seen({x - r * top, y + l * top, high}), b = seen({x + r * top, y + l * top, high});
    const Point c = seen({x + r * top, y - l * top, high}), d = seen({x - r * top, y - l * top, high});
    // The ridges hang like ropes between the top and the corners.
    const auto rope = [](Shape& shape, Point from, Point to) {
        // The rope sags more the steeper it is, and at least a little. The curve itself gets half
        // of this offset: a difference of 20 in height gives an offset of 5, so the middle hangs
        // 2.5 lower.
        const Point middle = {from.x * 0.5 + to.x * 0.5,
                              from.y * 0.5 + to.y * 0.5 + std::abs(from.y - to.y) * 0.2 + 1};
        // Turns a curve with the single control point `middle` into one with two. The shape has to
        // be at `from` already, because only the control points and the end are added.
        shape.curveTo((from.x + 2 * middle.x) / 3, (from.y + 2 * middle.y) / 3, (to.x + 2 * middle.x) / 3,
                      (to.y + 2 * middle.y) / 3, to.x, to.y);
    };
    Shape left, right;
    left.moveTo(west.x, west.y);
    rope(left, west, south);
    rope(left, south, b);
    left.lineTo(a.x, a.y);
    rope(left, a, west);
    left.close();
    right.moveTo(south.x, south.y);
    rope(right, south, east);
    rope(right, east, c);
    right.lineTo(b.x, b.y);
    // Goes back along the rope from south to b. As the sag doesn't depend on the direction, both
    // slopes share exactly the same edge.
    rope(right, b, south);
    right.close();
    Shape cap;
    cap.moveTo(a.x, a.y).lineTo(b.x, b.y).lineTo(c.x, c.y).lineTo(d.x, d.y).close();
    canvas.line(left + right + cap, outline(color), 2.4);
    canvas.fill(left, Paint::down(b.y, lighter(color, 0.28), south.y, color));
    canvas.fill(right, Paint::down(c.y, darker(color, 0.08), south.y, darker(color, 0.34)));
    canvas.fill(cap, lighter(color, 0.2));
    // Eight seams per slope divide the lower and upper edges into equal parts. They start 5 below
    // the straight line between the corners because the real edge sags, and painting within the
    // slope removes what sticks out.
    const auto tiles = [&](const Shape& slope, Point from, Point to, Point topFrom, Point topTo) {
        canvas.within(slope, [&] {
            for (int i = 1; i < 9; ++i) {
                const double part = i / 9.0;
                canvas.line(curve({{from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part + 5},
                                   {topFrom.x + (topTo.x - topFrom.x) * part,
                                    topFrom.y + (topTo.y - topFrom.y) * part}}),
                            clear(darker(color, 0.6), 0.3), 0.8);
            }
        });
    };
    // The points are in the same left to right order below and above, otherwise the seams would
    // cross.
    tiles(left, west, south, a, b);
    tiles(right, south, east, b, c);
    Shape ridge;
    ridge.moveTo(south.x, south.y);
    rope(ridge, south, b);
    canvas.line(ridge, lighter(color, 0.5), 1.4);
}

void Site::dome(Spot foot, double radius, double height, Color color) const {
    if (!isStanding)
        return;
    const Point base = seen(foot);
    const double wide = radius * SLANT * 1.1;
    Shape body;
    body.moveTo(base.x - wide, base.y)
        .curveTo(base.x - wide, base.y + wide * 0.66, base.x + wide, base.y + wide * 0.66, base.x + wide,
                 base.y);
    // The sides leave the base upright and arrive level at the top, so the two halves join there
    // without a corner.
    body.curveTo(base.x + wide, base.y - height * 0.66, base.x + wide * 0.5, base.y - height, base.x,
                 base.y - height);
    body.curveTo(base.x - wide * 0.5, base.y - height, base.x - wide, base.y - height * 0.66, base.x - wide,
                 base.y)
        .close();
    canvas.line(body, outline(color), 2);
    // The brightest point lies left of the middle and above the base. The radius follows the
    // larger measure, so flat and tall domes both get the full range of tones.
    canvas.fill(body, Paint::round({base.x - wide * 0.35, base.y - height * 0.55}, lighter(color, 0.5),
                                   std::max(wide, height) * 1.5, darker(color, 0.4))
                          .via(0.4, color));
}

void Site::onion(Spot foot, double radius, double height, Color color, Color stripes) const {
    if (!isStanding)
        return;
    const Point base = seen(foot);
    const double w = radius * SLANT * 1.1;
    Shape body;
    // The outline is in coordinates around the foot and mirrored left to right. It swells to a
    // little more than w on each side, narrows to 0.34 w at 0.7 of the height and ends in a tip.
    body.moveTo(-w * 0.62, 0)
        .curveTo(-w * 1.5, -height * 0.24, -w * 1.02, -height * 0.52, -w * 0.34, -height * 0.7);
    body.curveTo(-w * 0.1, -height * 0.78, -w * 0.04, -height * 0.9, 0, -height);
    body.curveTo(w * 0.04, -height * 0.9, w * 0.1, -height * 0.78, w * 0.34, -height * 0.7);
    body.curveTo(w * 1.02, -height * 0.52, w * 1.5, -height * 0.24, w * 0.62, 0);
    body.curveTo(w * 0.4, w * 0.3, -w * 0.4, w * 0.3, -w * 0.62, 0).close();
    canvas.placed({.x = base.x, .y = base.y}, [&] {
        canvas.line(body, outline(color), 2);
        canvas.fill(body, color);
        canvas.within(body, [&] {
            // Each stripe starts farther right at the foot than halfway up, which makes the dome
            // look twisted, and all meet at the tip. For i = -1 it goes from 0.25 w over -0.28 w
            // to 0.
            for (int i = -3; i <= 3; ++i)
                canvas.line(
                    curve({{(i + 1.5) * w * 0.5, 4}, {(i + 0.5) * w * 0.56, -height * 0.34}, {0, -height}}),
                    stripes, w * 0.22);
            // The shading goes over the stripes, so that they seem to bend with the surface.
            canvas.fill(body, Paint::round({-w * 0.4, -height * 0.45}, clear(WHITE, 0.5), height * 0.9,
                                           hex(0x101040, 0.42))
                                  .via(0.42, clear(WHITE, 0)));
        });
        canvas.line(curve({{0, -height}, {0, -height - 6}}), hex(0xE8B030), 1.4);
        canvas.fill(circle(1.7).at(0, -height - 1), hex(0xFFD24A));
    });
}

void Site::plant(Spot foot, Plant plant, double scale) const {
    // Scaling happens after the move to the foot, so a plant of any size stays on its place.
    upright(foot, [&](Canvas&) { canvas.placed({.scale = scale}, [&] { paintPlant(canvas, plant); }); });
}

void Site::flag(Spot foot, double height, Color color) const {
    upright(foot, [&](Canvas&) {
        canvas.line(curve({{0, 0}, {0, -height}}), hex(0x6A6478), 1.5);
        Shape cloth;
        cloth.moveTo(0, -height).curveTo(5, -height - 3, 9, -height + 3, 14, -height).lineTo(14, -height + 8);
        // The lower edge repeats the wave of the upper one 8 units below, in the opposite
        // direction, so the cloth has the same height everywhere.
        cloth.curveTo(9, -height + 11, 5, -height + 5, 0, -height + 8).close();
        canvas.line(cloth, outline(color), 1.4);
        canvas.fill(cloth, Paint::along({0, 0}, lighter(color, 0.25), {14, 0}, darker(color, 0.15)));
    });
}

void Site::lamp(Spot place, double size, Color color) const {
    upright(place, [&](Canvas&) {
        // The glow fades to nothing at 2.4 times the size, so it has no visible edge. It falls on
        // what is already there, so the lamp has to come after the things it shines on.
        canvas.fill(circle(size * 2.4),
                    Paint::round({0, 0}, clear(color, 0.75), size * 2.4, clear(color, 0)));
        canvas.fill(circle(size), lighter(color, 0.5));
    });
}
