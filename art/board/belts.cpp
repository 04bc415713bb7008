// Conveyor belts, piece by piece: a bed between two rails, and the slats that run over it. Every piece leads
// from the left; the game turns it. The slats move by one cell a turn, as what lies on them does.
#include "art/kit/sheet.h"

#include <cmath>
#include <numbers>

namespace {

constexpr double CELL = 78;
constexpr double HALF = CELL / 2;
constexpr double RAIL_AT = 35.5;  // from the belt's middle
constexpr double LANE = 31;       // half the width of the slats
constexpr int SLATS_PER_CELL = 3; // with more, the slats would seem to run backwards

enum class Way { STRAIGHT, RIGHT_TURN, LEFT_TURN };

// A point of the belt: how far along the cell (0 to 1), and how far to the right of its middle.
Point on(Way way, double along, double across) {
    if (way == Way::STRAIGHT)
        return {CELL * along - HALF, across};
    const double side = way == Way::RIGHT_TURN ? 1 : -1;
    const double radius = HALF - side * across;
    const double angle = along * std::numbers::pi / 2;
    return {radius * std::sin(angle) - HALF, side * (HALF - radius * std::cos(angle))};
}

// Lines that follow the belt.
void addLine(std::vector<Point>& points, Way way, Point from, Point to) {
    constexpr int STEPS = 10;
    for (int i = 0; i <= STEPS; ++i) {
        const double share = static_cast<double>(i) / STEPS;
        points.push_back(on(way, from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share));
    }
}

Shape strip(Way way, double from, double to, double left, double right) {
    std::vector<Point> points;
    addLine(points, way, {from, left}, {to, left});
    addLine(points, way, {to, right}, {from, right});
    return polygon(points);
}

Shape thread(Way way, std::initializer_list<Point> corners) {
    std::vector<Point> points;
    for (auto corner = corners.begin(); corner + 1 != corners.end(); ++corner)
        addLine(points, way, corner[0], corner[1]);
    Shape line;
    line.moveTo(points.front().x, points.front().y);
    for (const Point& point : points)
        line.lineTo(point.x, point.y);
    return line;
}

// Whatever reaches beyond the cell is cut off, since the next piece draws it.
void paintBed(Canvas& canvas, Way way) {
    canvas.within(box(CELL, CELL), [&] {
        canvas.fill(strip(way, -0.1, 1.1, -HALF, HALF), hex(0x141A2B));
        for (const double side : {-1.0, 1.0}) {
            const Shape rail = thread(way, {{-0.1, side * RAIL_AT}, {1.1, side * RAIL_AT}});
            canvas.line(rail, hex(0x2B3347), 8.5);
            canvas.line(rail, hex(0x8E9DB8), 5.5);
            canvas.line(rail, hex(0xDDE6F5), 1.8);
        }
    });
}

void paintSlats(Canvas& canvas, Way way, double time) {
    canvas.within(box(CELL, CELL), [&] {
        for (int i = -SLATS_PER_CELL; i <= SLATS_PER_CELL; ++i) {
            const double from = time + static_cast<double>(i) / SLATS_PER_CELL;
            const double to = from + 1.0 / SLATS_PER_CELL;
            if (to < -0.01 || from > 1.01)
                continue;
            canvas.fill(strip(way, from + 0.012, to - 0.012, -LANE, LANE), hex(0x4C566F));
            canvas.line(thread(way, {{from + 0.03, -LANE + 1}, {from + 0.03, LANE - 1}}), hex(0x6F7C98), 1.6);
            canvas.line(thread(way, {{to - 0.03, -LANE + 1}, {to - 0.03, LANE - 1}}), hex(0x343C52), 1.6);
        }
        // The arrows lie between the cells: there they show beside the pieces.
        for (const int i : {0, 1}) {
            const double tip = time + i + 0.1;
            const Shape arrow = thread(way, {{tip - 0.27, -27}, {tip, 0}, {tip - 0.27, 27}});
            canvas.line(arrow, hex(0x6B3A08), 11);
            canvas.line(arrow, hex(0xFFB52E), 7);
            canvas.line(arrow, hex(0xFFE48A), 2.4);
        }
    });
}

// The roller at an open end; the belt lies to its left.
void paintEnd(Canvas& canvas) {
    const Shape roller = box(9, 70, 4);
    canvas.soft(roller.at(-3, 0), hex(0x05080F, 0.7), 2.5);
    canvas.body(roller, hex(0x8E9DB8), {.rim = 1.6, .depth = 2.5});
    for (const double y : {-24.0, -8.0, 8.0, 24.0})
        canvas.line(curve({{-2.6, y - 3}, {2.6, y + 3}}), hex(0x4C566F), 1.8);
    for (const double side : {-1.0, 1.0})
        canvas.body(circle(6).at(0, side * 33), hex(0xFFB52E), {.rim = 1.6, .depth = 2, .gloss = 0.6});
}

} // namespace

void makeArt(const std::filesystem::path& folder) {
    // A single sheet, so that a whole belt is drawn in one batch.
    Sheet sheet(folder, "gameEffect/newyuansu/belts");
    sheet.add("temp/conveyor_line.png", CELL, CELL, [](Canvas& canvas) { paintBed(canvas, Way::STRAIGHT); });
    sheet.add("temp/conveyor_angular.png", CELL, CELL,
              [](Canvas& canvas) { paintBed(canvas, Way::RIGHT_TURN); });
    sheet.add("temp/conveyor_end.png", 20, CELL + 4, paintEnd);
    const struct {
        const char* name;
        Way way;
    } slats[] = {{"htrans", Way::STRAIGHT}, {"wtrans", Way::RIGHT_TURN}, {"wtransAnti", Way::LEFT_TURN}};
    for (const auto& [name, way] : slats) {
        // The first and the last picture show the belt at rest.
        sheet.addRun(std::string("gameEffect/newyuansu/") + name, 2, 0, 9, CELL, CELL,
                     [&, way = way](Canvas& canvas, double time) { paintSlats(canvas, way, time); });
    }
}
