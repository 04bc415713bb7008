/*
 * Paints a city's floating island from back to front: horizon and landmark, rock, meadow, water,
 * plots, roads, waterfalls and plants. The Painter first turns rivers and roads into dense rows of
 * points, because its tests for water and free room measure distances to points. Each scattering
 * step has its own random generator seeded with the city's number, so a city looks the same every
 * time and a change to one step leaves the others alone. The functions at the end supply smooth
 * lines, an island outline and distant scenery.
 */
#include "art/city/ground.h"

#include "art/city/cityTable.h"
#include "art/city/landmarks.h"
#include "art/scenery/landscape.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <random>
#include <utility>

namespace {
// Not to be confused with the constant of the same name in city.cpp, which is the width of a
// picture.
constexpr double HOUSE_WIDTH = 88; // half the width of a plot; its height is half of its width
constexpr Color HAZE = hex(0xC4E6FA);

// The distance on the ground. Since the ground is seen at an angle, heights in the picture count twice.
double distance(Point a, Point b) {
    // A point 10 to the side and 10 below is hypot(10, 20) = 22.4 away.
    return std::hypot(a.x - b.x, (a.y - b.y) * 2);
}
double distance(Point point, const std::vector<Point>& line) {
    // Only the points count, not the pieces between them, so the line must be densely sampled. An
    // empty line is 1e9 away, which is far from everything.
    double nearest = 1e9;
    for (const Point& other : line)
        nearest = std::min(nearest, distance(point, other));
    return nearest;
}

bool isInside(Canvas& canvas, const Shape& shape, Point point) {
    // Nothing is drawn. The shape only becomes cairo's current path, and cairo's fill test ignores
    // clipping, so the answer is the same inside `within`.
    shape.trace(canvas.cairo());
    return cairo_in_fill(canvas.cairo(), point.x, point.y);
}

// Draws something flat on the ground. The paths for `paint` must be twice as high as in the picture.
void paintFlat(Canvas& canvas, const std::function<void()>& paint) {
    // The scale squashes the thickness of lines too: a road 20 wide looks 20 wide when it runs up
    // the picture, but only 10 when it runs across.
    canvas.placed({.scale = 1, .scaleY = 0.5}, paint);
}
// Doubles y to make up for `paintFlat`: a point at (40, 30) becomes (40, 60) and is drawn at (40,
// 30) again.
Shape flat(const std::vector<Point>& line) {
    Shape shape;
    for (std::size_t i = 0; i < line.size(); ++i)
        i == 0 ? shape.moveTo(line[i].x, line[i].y * 2) : shape.lineTo(line[i].x, line[i].y * 2);
    return shape;
}

// Keeps references to the canvas and the description, so both must outlive it.
class Painter {
public:
    Painter(Canvas& painted, const Ground& described)
        : canvas(painted),
          ground(described),
          land(blob(described.outline)),
          houses(cityRow(described.city).houses) {
        // Sampling happens once here, since `isWater` and `isFree` go through these points for
        // thousands of places.
        for (const Way& river : ground.rivers)
            rivers.push_back({sampled(river.through), river.width});
        for (const Way& road : ground.roads)
            roads.push_back({sampled(road.through), road.width});
    }

    void paint() {
        // The horizon is optional; calling an empty function would throw an exception.
        if (ground.horizon)
            ground.horizon(canvas);
        const auto& [x, y, scale, width] = ground.landmark;
        paintHazy(canvas, 0.2, [&] {
            // A width of 0 means that the landmark has no islet of its own.
            if (width > 0)
                canvas.placed({.x = x, .y = y}, [&] { paintIslet(width); });
            canvas.placed({.x = x, .y = y, .scale = scale}, [&] { paintLandmark(canvas, ground.city); });
        });
        // Clouds hide the lower ends of distant things.
        for (const auto& [cloudX, cloudY, cloudWidth] :
             {std::array{-290.0, -88.0, 144.0}, std::array{292.0, -96.0, 152.0}})
            canvas.placed({.x = cloudX, .y = cloudY}, [&] { paintCloud(canvas, cloudWidth); });
        paintRock();
        canvas.body(land, ground.grass, {.rim = 1.6, .depth = 7});
        // Rivers and roads may run past the shore, and this clipping cuts them off there.
        // Waterfalls and plants come after it because they reach beyond the outline.
        canvas.within(land, [&] {
            paintMeadow();
            paintWater();
            paintPlots();
            paintRoads();
        });
        paintFalls();
        paintPlants();
    }

private:
    struct Line {
        std::vector<Point> points;
        double width;
    };

    // Snow has blue shadows.
    Color shade(double amount) const {
        // `amount` goes from 0, the plain grass, to 1, the full shadow.
        return ground.isSnowy ? mix(ground.grass, hex(0x5E9CE8), amount) : darker(ground.grass, amount);
    }

    // A small separate island for the landmark.
    void paintIslet(double width) {
        // The islet is drawn 100 points wide, so dividing by 100 gives the wanted width.
        canvas.placed({.scale = width / 100}, [&] {
            canvas.body(
                blob({{-46, 2}, {-34, 18}, {-16, 24}, {-2, 40}, {14, 30}, {32, 20}, {46, 2}, {0, -6}}),
                ground.soil, {.rim = 1.2, .depth = 6});
            canvas.body(ellipse(50, 12), ground.grass, {.rim = 1.2, .depth = 4});
        });
    }

    // The island's underside.
    void paintRock() {
        // The outline reaches up to -60, behind the place of the land that is painted over it, so
        // that no gap opens between the two.
        const Shape rock = blob({{-296, 60},
                                 {-276, 118},
                                 {-246, 134},
                                 {-222, 172},
                                 {-172, 182},
                                 {-128, 216},
                                 {-66, 222},
                                 {-18, 252},
                                 {44, 240},
                                 {92, 212},
                                 {150, 206},
                                 {196, 170},
                                 {240, 146},
                                 {272, 116},
                                 {298, 60},
                                 {0, -60}});
        canvas.soft(ellipse(250, 16).at(0, 268), hex(0x3A6FA8, 0.22), 12);
        canvas.body(rock, ground.soil, {.rim = 1.8, .depth = 16});
        canvas.within(rock, [&] {
            const Color deep = darker(ground.soil, 0.28);
            for (const auto& [x, y, size] : std::vector<std::array<double, 3>>{{-250, 120, 30},
                                                                               {-170, 168, 34},
                                                                               {-80, 200, 38},
                                                                               {10, 226, 34},
                                                                               {96, 196, 36},
                                                                               {186, 160, 34},
                                                                               {268, 112, 26},
                                                                               {-20, 188, 22},
                                                                               {146, 184, 18},
                                                                               {-130, 186, 18}})
                canvas.fill(
                    blob({{-size, -size * 0.3}, {size * 0.2, -size * 0.5}, {size, 0}, {0, size * 0.6}})
                        .at(x, y),
                    clear(deep, 0.4));
        });
        // Two shifted copies of the land give it a thick edge. Once the land itself is painted on
        // top, 5 points of dark turf and 8 points of pale soil remain visible below its front.
        canvas.body(land.at(0, 13), lighter(ground.soil, 0.25), {.rim = 1.4, .depth = 7});
        canvas.fill(land.at(0, 5), shade(0.42));
    }

    void paintMeadow() {
        // A fixed seed repeats the same numbers on every run. The other steps multiply the city by
        // other factors, so their patterns do not echo this one.
        std::mt19937 chance(ground.city * 13);
        const auto random = [&](double from, double to) {
            // Divides by the generator's largest value, so both `from` and `to` can occur.
            return from + (to - from) * (chance() / 4294967295.0);
        };
        if (ground.isSnowy) {
            canvas.fill(land, Paint::down(-170, WHITE, 175, ground.grass));
            canvas.innerShade(land, shade(0.35), 0, -6, 8);
            for (int i = 0; i < 30; ++i) {
                const Shape drift =
                    ellipse(random(30, 74), random(10, 18)).at(random(-320, 320), random(-150, 160));
                // The shadow is moved by (6, 7) and painted first, so it shows only at the drift's
                // lower right.
                canvas.soft(drift.at(6, 7), clear(shade(0.5), 0.6), 5);
                canvas.fill(drift, WHITE);
            }
            for (int i = 0; i < 60; ++i)
                canvas.fill(star(4, random(2, 4.2), 1).at(random(-330, 330), random(-160, 165)),
                            hex(0x8CC4F8, 0.75));
            // Snow replaces the patches and blades of grass below.
            return;
        }
        for (int i = 0; i < 26; ++i) {
            const Color color = i % 2 == 0 ? lighter(ground.grass, 0.4) : shade(0.22);
            canvas.fill(ellipse(random(24, 66), random(8, 20)).at(random(-320, 320), random(-150, 160)),
                        clear(color, 0.2));
        }
        for (int i = 0; i < 150; ++i) {
            const double x = random(-330, 330), y = random(-160, 165);
            canvas.line(curve({{x - 2.4, y - 3}, {x, y}, {x + 2.4, y - 3.4}}), clear(shade(0.4), 0.5), 0.9);
        }
    }

    void paintWater() {
        const Color deep = darker(ground.water, 0.18);
        std::vector<Shape> lakes;
        for (const std::vector<Point>& lake : ground.lakes)
            lakes.push_back(blob(lake));
        // Paints one layer of all the water at a time. If each lake and river were finished by
        // itself, the bank of one would cut across the other where they meet.
        const auto everywhere = [&](double more, const Paint& paint) {
            for (const Shape& lake : lakes) {
                canvas.fill(lake, paint);
                // Half of a stroke lies outside the outline, so `more` widens a lake by half of it
                // on each side, just as it does a river. A stroke cannot make a lake smaller, so
                // negative values are left to the rivers.
                if (more > 0)
                    canvas.line(lake, paint, more);
            }
            paintFlat(canvas, [&] {
                for (const Line& river : rivers)
                    canvas.line(flat(river.points), paint, river.width + more);
            });
        };
        // The layers narrow step by step: 5.5 points of dark bank on each side, then 4.25 of
        // shore, then 0.75 of deep water.
        everywhere(11, darker(ground.shore, 0.4));
        everywhere(8.5, ground.shore);
        everywhere(1.5, deep);
        // The far bank throws a little shadow.
        canvas.placed({.y = 2.2}, [&] { everywhere(-1.5, ground.water); });
        std::mt19937 chance(ground.city * 7);
        const auto random = [&](double from, double to) {
            return from + (to - from) * (chance() / 4294967295.0);
        };
        // Places are tried at random and those off the water skipped, so larger waters get more
        // ripples.
        for (int i = 0; i < 900; ++i) {
            const Point place = {random(-340, 340), random(-170, 170)};
            // The second test lies 14 to the right because a ripple can be up to 13 long and must
            // not end on land.
            if (!isWater(place, -7) || !isWater({place.x + 14, place.y}, -7))
                continue;
            const double length = random(6, 13);
            canvas.line(
                curve(
                    {{place.x, place.y}, {place.x + length / 2, place.y - 1.2}, {place.x + length, place.y}}),
                clear(WHITE, random(0.25, 0.6)), 1.1);
        }
    }

    // A positive margin also counts the bank beside a river, a negative one only its inner part.
    // With a width of 30, a margin of 3 reaches 18 from the middle line. The distance is that on
    // the ground, which matches how `paintFlat` squashes the river.
    bool isWater(Point point, double margin) {
        for (const Line& river : rivers)
            if (distance(point, river.points) < river.width / 2 + margin)
                return true;
        for (const std::vector<Point>& lake : ground.lakes) {
            const Shape shape = blob(lake);
            if (isInside(canvas, shape, {point.x - margin, point.y}) ||
                isInside(canvas, shape, {point.x + margin, point.y}))
                return true;
        }
        return false;
    }

    // Clearings with flowers, in which houses can be built later.
    void paintPlots() {
        std::mt19937 chance(ground.city * 5);
        const auto random = [&](double from, double to) {
            return from + (to - from) * (chance() / 4294967295.0);
        };
        for (const HouseRow& house : houses) {
            const Shape clearing =
                ellipse(HOUSE_WIDTH * 0.86, HOUSE_WIDTH * 0.43).at(house.foot.x, house.foot.y);
            canvas.fill(clearing, Paint::round(house.foot, clear(lighter(ground.grass, 0.55), 0.95),
                                               HOUSE_WIDTH * 0.9, clear(lighter(ground.grass, 0.3), 0.5)));
            canvas.line(clearing, clear(lighter(ground.grass, 0.7), 0.55), 1.6);
            for (int i = 0; i < 26; ++i) {
                // The root spreads the flowers evenly over the area; without it they would crowd
                // in the middle. A random 0.25 gives a radius of 0.5 * 0.74 = 0.37. The limit of
                // 0.74 stays within the clearing's 0.86.
                const double angle = random(0, 6.283), radius = std::sqrt(random(0, 1)) * 0.74;
                const Point place = {house.foot.x + std::cos(angle) * radius * HOUSE_WIDTH,
                                     house.foot.y + std::sin(angle) * radius * HOUSE_WIDTH / 2};
                // Takes the colours in turn, so a city with houses needs at least one blossom
                // colour.
                const Color petal = ground.blossoms[i % ground.blossoms.size()];
                canvas.fill(ellipse(2.5, 1.8).at(place.x, place.y + 0.7), shade(0.4));
                canvas.fill(ellipse(2.3, 1.7).at(place.x, place.y), petal);
                canvas.fill(ellipse(0.8, 0.6).at(place.x, place.y), hex(0xFFB020));
            }
        }
    }

    void paintRoads() {
        // Where a road crosses water, it becomes a bridge, whose side and shadow can be seen.
        for (const Line& road : roads)
            for (std::size_t i = 0; i + 1 < road.points.size(); ++i) {
                // One end near water is enough, so a bridge starts a little before the bank.
                if (!isWater(road.points[i], 3) && !isWater(road.points[i + 1], 3))
                    continue;
                const std::vector<Point> stretch = {road.points[i], road.points[i + 1]};
                paintFlat(canvas, [&] {
                    // Inside `paintFlat` heights are halved, so the shadow falls 11 points below
                    // the road and the side 5.5.
                    canvas.line(flat(stretch).at(0, 22), hex(0x0E3A5C, 0.28), road.width + 4);
                    canvas.line(flat(stretch).at(0, 11), darker(ground.kerb, 0.45), road.width + 10);
                    canvas.line(flat(stretch), darker(ground.kerb, 0.15), road.width + 10);
                });
            }
        // As with the water, all roads get one layer before the next, so that no kerb runs across
        // a junction.
        const auto all = [&](double more, const Paint& paint) {
            paintFlat(canvas, [&] {
                for (const Line& road : roads)
                    canvas.line(flat(road.points), paint, road.width + more);
            });
        };
        all(10, clear(shade(0.5), 0.45));
        all(7, ground.kerb);
        all(1.4, darker(ground.road, 0.3));
        all(0, ground.road);
        if (!ground.hasMarkings)
            return;
        const double dashes[] = {9, 9};
        // The dashes belong to cairo's state and apply to every later stroke, so they must be
        // switched off again after the markings.
        cairo_set_dash(canvas.cairo(), dashes, 2, 0);
        paintFlat(canvas, [&] {
            for (const Line& road : roads)
                canvas.line(flat(road.points), clear(WHITE, 0.85), 1.8);
        });
        cairo_set_dash(canvas.cairo(), nullptr, 0, 0);
    }

    // Water that reaches the front edge of the island falls down.
    void paintFalls() {
        std::vector<Point> edge; // of a single waterfall
        // Looks for the front edge column by column, one point apart. Neighbouring wet columns
        // gather in `edge`, and the first dry one paints them as a single fall. The land has to
        // end before 350, since a fall still open after the last column is not painted.
        for (double x = -350; x <= 350; ++x) {
            double y = 200;
            // Climbs from below the island to its lowest land in this column, or to 0 if there is
            // none.
            while (y > 0 && !isInside(canvas, land, {x, y}))
                y -= 1;
            // The limit of 20 leaves out the back and the sides, and the test 3 points above the
            // edge asks whether water arrives there.
            if (y > 20 && isWater({x, y - 3}, -1))
                edge.push_back({x, y - 1});
            else if (!edge.empty())
                paintFall(std::exchange(edge, {}));
        }
    }

    // Wide waterfalls turn into spray earlier.
    void paintFall(const std::vector<Point>& edge) {
        const int width = static_cast<int>(edge.size());
        // There is one column for each point, so the size is the width. A fall 30 wide is 88 long,
        // one 60 wide is 70, and from 84 on it stays at 46.
        const double length = std::clamp(130.0 - width, 46.0, 88.0);
        for (int i = 0; i < width; ++i) {
            const auto [x, y] = edge[i];
            // Two sine waves of different lengths make the lower end uneven by up to 9 points.
            const double end = y + length + 5 * std::sin(x / 9) + 4 * std::sin(x / 3.7);
            Shape drop;
            // Each column is a strip of its own, because the edge and the lower end differ from
            // one to the next.
            drop.moveTo(x, y - 1).lineTo(x + 1, y - 1).lineTo(x + 1, end).lineTo(x, end).close();
            canvas.fill(drop, Paint::down(y, lighter(ground.water, 0.35), end, clear(WHITE, 0))
                                  .via(0.25, ground.water)
                                  .via(0.6, clear(lighter(ground.water, 0.5), 0.8)));
            if (i % 5 == 2)
                canvas.line(curve({{x, y + 2}, {x + 0.6, y + length * 0.3}, {x, y + length * 0.7}}),
                            clear(WHITE, 0.45), 1.2);
            // A puff of spray every 14 columns, starting with the eighth, so narrower falls have
            // none.
            if (i % 14 == 7)
                canvas.soft(ellipse(13, 7).at(x, end - 6), clear(WHITE, 0.5), 5);
        }
        canvas.line(curve(edge), clear(WHITE, 0.7), 1.6);
    }

    // Tests the foot, and for tall plants also points above it, because the crown would cover what
    // lies behind.
    bool isFree(Point foot, bool isTall) {
        for (const HouseRow& house : houses)
            for (const double up : {0.0, 14.0, 28.0}) {
                if (up > 0 && !isTall)
                    continue;
                // A plot is a diamond on the picture, here widened to 102 by 52 from its middle. A
                // plant 60 to the side and 20 below gives 0.59 + 0.38 = 0.97, which is still too
                // close.
                if (std::abs(foot.x - house.foot.x) / (HOUSE_WIDTH + 14) +
                        std::abs(foot.y - up - house.foot.y) / (HOUSE_WIDTH / 2 + 8) <
                    1)
                    return false;
            }
        // No tree may cover a road, since the traffic is drawn above the trees.
        for (const Line& road : roads)
            for (const double up : {0.0, 12.0, 24.0, 34.0})
                if ((up == 0 || isTall) &&
                    distance({foot.x, foot.y - up}, road.points) < road.width / 2 + (up == 0 ? 9 : 4))
                    return false;
        // The smaller copy of the land keeps plants away from the very edge.
        return !isWater(foot, 10) && isInside(canvas, land.sized(0.95, 0.93), foot);
    }

    void paintPlants() {
        if (ground.plants.empty())
            return;
        std::mt19937 chance(ground.city * 31);
        const auto random = [&](double from, double to) {
            return from + (to - from) * (chance() / 4294967295.0);
        };
        struct Grown {
            Point foot;
            Plant plant;
        };
        std::vector<Grown> grown;
        // The limit on attempts ends the search on a crowded island, which then gets fewer plants
        // than `plantCount`.
        for (int attempt = 0; attempt < 3000 && std::ssize(grown) < ground.plantCount; ++attempt) {
            const Point foot = {random(-330, 330), random(-165, 168)};
            // Every attempt draws three numbers, whether it succeeds or not, so a rejected plant
            // does not shift the places tried after it.
            const Plant plant = ground.plants[chance() % ground.plants.size()];
            const bool isTall = plant != Plant::FLOWERS && plant != Plant::TULIPS && plant != Plant::BUSH;
            // The room depends only on the new plant: 30 for a tall one, 24 for a low one.
            const bool hasRoom = std::ranges::none_of(
                grown, [&](const Grown& other) { return distance(foot, other.foot) < (isTall ? 30 : 24); });
            if (hasRoom && isFree(foot, isTall))
                grown.push_back({foot, plant});
        }
        // Plants further down are nearer and must be painted later to cover those behind them.
        std::ranges::sort(grown, {}, [](const Grown& plant) { return plant.foot.y; });
        // Nearer plants are also larger, from about 0.81 at the back to 1.09 at the front.
        for (const Grown& plant : grown)
            canvas.placed({.x = plant.foot.x, .y = plant.foot.y, .scale = 0.95 + plant.foot.y / 1200},
                          [&] { paintPlant(canvas, plant.plant); });
    }

    Canvas& canvas;
    const Ground& ground;
    const Shape land;
    const std::vector<HouseRow> houses;
    std::vector<Line> rivers;
    std::vector<Line> roads;
};
} // namespace

// Draws a Catmull-Rom spline, which passes through the given points. It needs at least one point,
// and a single one comes back alone.
std::vector<Point> sampled(const std::vector<Point>& points) {
    std::vector<Point> line;
    for (std::size_t i = 0; i + 1 < points.size(); ++i) {
        // At both ends the missing neighbour is replaced by the end point itself.
        const Point a = points[i == 0 ? 0 : i - 1], b = points[i], c = points[i + 1];
        const Point d = points[std::min(i + 2, points.size() - 1)];
        const auto along = [](double t, double p, double q, double r, double s) {
            return q + 0.5 * t * (r - p + t * (2 * p - 5 * q + 4 * r - s + t * (3 * (q - r) + s - p)));
        };
        // Stops before the next given point, which the next piece adds as its own start. Only the
        // last is added separately, so three points give 2 * 14 + 1 = 29.
        for (int step = 0; step < 14; ++step)
            line.push_back({along(step / 14.0, a.x, b.x, c.x, d.x), along(step / 14.0, a.y, b.y, c.y, d.y)});
    }
    line.push_back(points.back());
    return line;
}

std::vector<Point> islandOutline(int city) {
    std::vector<Point> shore;
    for (int i = 0; i < 16; ++i) {
        // A sixteenth of a full turn in radians.
        const double angle = i * 0.3927;
        // The size varies by up to 5%, in a pattern that depends on the city's number.
        const double size = 1 + 0.05 * std::sin(i * 2.4 + city * 1.9);
        // Wider than an ellipse
        const auto wide = [](double part) { return std::copysign(std::pow(std::abs(part), 0.82), part); };
        shore.push_back({std::clamp(338 * size * wide(std::cos(angle)), -346.0, 346.0),
                         2 + 168 * size * wide(std::sin(angle))});
    }
    return shore;
}

void paintGround(Canvas& canvas, const Ground& ground) {
    Painter(canvas, ground).paint();
}

void paintHazy(Canvas& canvas, double amount, const std::function<void()>& paint) {
    // The group collects the painting on a layer of its own, so the haze can tint it without
    // touching what is already on the canvas.
    cairo_push_group(canvas.cairo());
    paint();
    // ATOP colours only where the layer has been painted and leaves the rest transparent. Popping
    // the group also restores the former operator, so the last call lays the layer down normally.
    cairo_set_operator(canvas.cairo(), CAIRO_OPERATOR_ATOP);
    cairo_set_source_rgba(canvas.cairo(), HAZE.red, HAZE.green, HAZE.blue, amount);
    cairo_paint(canvas.cairo());
    cairo_pop_group_to_source(canvas.cairo());
    cairo_paint(canvas.cairo());
}

void paintRange(Canvas& canvas, Color color, const std::vector<Point>& ridge) {
    // The ridge must have at least one point, since its ends are used to close the shape; the
    // lower corners are drawn in to 0.8 of their distance from the middle.
    Shape hills = curve(ridge);
    hills.lineTo(ridge.back().x * 0.8, -40).lineTo(ridge.front().x * 0.8, -40).close();
    canvas.fill(hills, Paint::down(-260, lighter(color, 0.2), -90, color));
    canvas.innerShade(hills, clear(WHITE, 0.45), 1, 4, 4);
}

void paintMountain(Canvas& canvas, Color rock, double height) {
    // The peak is drawn at -100, so a height of 150 scales everything by 1.5.
    canvas.placed({.scale = height / 100}, [&] {
        Shape mountain;
        mountain.moveTo(-86, 30).lineTo(-40, -38).lineTo(-28, -34).lineTo(0, -100).lineTo(18, -66).lineTo(
            28, -72);
        mountain.lineTo(90, 30).close();
        canvas.fill(mountain, Paint::along({-30, -60}, lighter(rock, 0.25), {40, 0}, rock));
        // The snow and the shaded side are drawn roughly beyond the outline and cut to it here.
        canvas.within(mountain, [&] {
            canvas.fill(polygon({{0, -104},
                                 {40, -76},
                                 {34, -50},
                                 {22, -58},
                                 {12, -40},
                                 {2, -60},
                                 {-10, -44},
                                 {-20, -56},
                                 {-50, -14},
                                 {-60, -50}}),
                        WHITE);
            canvas.fill(polygon({{0, -104}, {10, -70}, {4, -40}, {30, 30}, {120, 30}, {60, -90}}),
                        clear(darker(rock, 0.4), 0.25));
        });
    });
}

void paintSkyline(Canvas& canvas, Color color, const std::vector<double>& heights, double width) {
    double x = -static_cast<double>(heights.size()) * width / 2;
    for (std::size_t i = 0; i < heights.size(); ++i, x += width) {
        const Color shade = i % 2 == 0 ? color : lighter(color, 0.18);
        // The box reaches from the roof at `-heights[i]` to 40 below the base line. It is a tenth
        // wider than its share, so no gaps open between neighbours.
        canvas.fill(box(width * 1.1, heights[i] + 40).at(x, 20 - heights[i] / 2),
                    Paint::down(-heights[i], lighter(shade, 0.25), 20, shade));
        // Rows of windows start 8 below the roof and stop at the base line: a height of 30 has
        // rows at -22, -15, -8 and -1, and a height of 8 or less has none.
        for (double y = -heights[i] + 8; y < 0; y += 7)
            for (const double column : {-0.28, 0.0, 0.28})
                canvas.fill(box(width * 0.14, 3).at(x + column * width, y), clear(WHITE, 0.35));
    }
}
