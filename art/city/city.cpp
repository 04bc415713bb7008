/*
 * Paints the pictures of one city and writes the skeleton that shows them. The Maker's constructor
 * paints the stages of the buildings into `painted`; the building pictures, festival, icons and
 * photos are then stamped from there. Names, places and stage counts come from the city's table
 * row. The skeleton finds pictures by the names under which they were saved, so both sides build
 * those names with `file` and `animation`. Canvases have y downwards from their middle but the
 * skeleton has y upwards, so y changes its sign between them.
 */
#include "art/city/city.h"

#include "art/city/cityTable.h"
#include "art/city/sketch.h"
#include "art/city/streets.h"
#include "art/city/travellers.h"
#include "art/kit/sheet.h"
#include "art/skeletons/layoutFile.h"
#include "art/story/actors.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numeric>

namespace {
// At 1.5 pixels for each point, a picture of the whole city has 1110 by 1140 pixels.
constexpr double CITY_WIDTH = 740, CITY_HEIGHT = 760;
// Pixels for each point. Whole cities are loaded while the player turns pages, so their pictures must be
// small.
constexpr double HOUSE_DENSITY = 2, CITY_DENSITY = 1.5;
// The size of a building's picture, and the distance from its lower edge to the building's lower edge.
constexpr double HOUSE_WIDTH = 250, HOUSE_HEIGHT = 400, HOUSE_FOOT = 64;

// Flags on a rope from one pole to the next.
void paintGarland(Canvas& canvas, const std::vector<Point>& poles, double height) {
    const Color flags[] = {hex(0xF0404A), hex(0xFFC22E), hex(0x3FB0F0), hex(0x6AC84A), hex(0xF07AC0)};
    for (const Point& pole : poles) {
        canvas.line(curve({pole, {pole.x, pole.y - height}}), hex(0x6A5A6A), 2.6);
        canvas.line(curve({pole, {pole.x, pole.y - height}}), hex(0xF6F0E6), 1.4);
        canvas.body(circle(2.4).at(pole.x, pole.y - height), hex(0xFFC83A), {.rim = 0.7, .depth = 1});
    }
    // Comparing `i + 1` with the size, instead of `i` with the size less one, keeps an empty list
    // from wrapping round to a huge unsigned number.
    for (std::size_t i = 0; i + 1 < poles.size(); ++i) {
        const Point from = poles[i], to = poles[i + 1];
        // The rope sags by 30 * part * (1 - part): nothing at the poles and 7.5 points halfway.
        const auto rope = [&](double part) {
            return Point{from.x + (to.x - from.x) * part,
                         from.y + (to.y - from.y) * part - height + 30 * part * (1 - part)};
        };
        canvas.line(curve({rope(0), rope(0.25), rope(0.5), rope(0.75), rope(1)}), hex(0x8A7A8A), 1);
        // One flag for every 9 points, so poles 100 points apart get 11. Poles closer than 9
        // points get none, and the division by `count` is then not reached.
        const int count = static_cast<int>(std::hypot(to.x - from.x, to.y - from.y) / 9);
        for (int flag = 0; flag < count; ++flag) {
            const Point at = rope((flag + 0.5) / count);
            const Shape cloth = polygon({{-3.6, 0}, {3.6, 0}, {0, 8.4}}, 0.6).at(at.x, at.y);
            canvas.line(cloth, hex(0x5A3A4A, 0.7), 0.9);
            // Each rope starts two colours further on than the one before it.
            canvas.fill(cloth, flags[(flag + i * 2) % 5]);
        }
    }
}

// Holds a reference to the described city, which must outlive it, but its own copy of the table
// row.
class Maker {
public:
    // Members are initialised in the order of their declaration, so `row` must stay declared
    // before `place`, which is built from it.
    Maker(std::filesystem::path assets, const City& described)
        : folder(std::move(assets)),
          city(described),
          row(cityRow(described.ground.city)),
          place(std::filesystem::path(row.skeleton).parent_path().string() + "/") {
        // Buildings and table rows are matched by index, so the table needs at least as many rows
        // as `city.houses` has entries.
        for (std::size_t i = 0; i < city.houses.size(); ++i)
            for (int stage = 1; stage <= row.houses[i].stages; ++stage)
                painted[i].push_back(paintHouse(i, stage));
    }

    void make() {
        picture("ground", CITY_DENSITY, CITY_WIDTH, CITY_HEIGHT,
                [&](Canvas& canvas) { paintGround(canvas, city.ground); });
        for (std::size_t i = 0; i < city.houses.size(); ++i)
            for (int stage = 1; stage <= row.houses[i].stages; ++stage)
                picture(animation(i, stage), HOUSE_DENSITY, HOUSE_WIDTH, HOUSE_HEIGHT,
                        [&](Canvas& canvas) { canvas.stamp(house(i, stage).canvas); });
        picture("festival", CITY_DENSITY, CITY_WIDTH, CITY_HEIGHT,
                [&](Canvas& canvas) { paintFestival(canvas); });
        makeIcons();
        makePhotos();
        saveLayout(folder, row.skeleton, skeleton().dump() + "\n");
    }

private:
    // Each picture made here gets a sheet of its own, named like the picture but without the
    // ending.
    void picture(const std::string& name, double density, double width, double height,
                 const Sheet::Painter& painter) const {
        Sheet(folder, place + name, density).add(file(name), width, height, painter);
    }
    std::string file(const std::string& name) const { return place + name + ".png"; }
    // This is both the name of the picture and that of the clip which shows it: the table's name
    // followed by the stage, counted from 1.
    std::string animation(std::size_t house, int stage) const {
        return row.houses[house].animation + std::to_string(stage);
    }

    // Each building is painted only once, and this picture is used everywhere.
    struct House {
        Canvas canvas;
        double x, y, width, height; // the area that it covers; the place is that of its middle
    };
    House paintHouse(std::size_t i, int stage) const {
        Canvas canvas(HOUSE_WIDTH, HOUSE_HEIGHT, HOUSE_DENSITY);
        // Moves the origin 200 - 64 = 136 points below the middle, so the building stands there
        // with 64 points left beneath it. `paintFestival` takes the same distance off again.
        canvas.placed({.y = HOUSE_HEIGHT / 2 - HOUSE_FOOT}, [&] {
            const Site site(canvas, stage);
            city.houses[i](site);
            // A finished building has visitors.
            const Site finished = site.from(row.houses[i].stages);
            finished.upright({-16, 43, 3}, [&](Canvas&) { visitor(i).paint(canvas); });
            finished.upright({43, -18, 3}, [&](Canvas&) { visitor(i + 2).paint(canvas); });
        });
        // The box is in pixels from the upper left corner, while the House needs points from the
        // middle. With 2 pixels for each point, a box from x = 100 with a width of 300 has its
        // middle at 250 / 2 - 125 = 0.
        const Box covered = visibleBox(canvas.surface());
        return {canvas, (covered.x + covered.width / 2.0) / HOUSE_DENSITY - HOUSE_WIDTH / 2,
                (covered.y + covered.height / 2.0) / HOUSE_DENSITY - HOUSE_HEIGHT / 2,
                covered.width / HOUSE_DENSITY, covered.height / HOUSE_DENSITY};
    }
    const Traveller& visitor(std::size_t number) const { return friendNumber(city.ground.city + number); }
    // Stages count from 1 but the list from 0. A house or stage that was not painted throws an
    // exception.
    const House& house(std::size_t i, int stage) const { return painted.at(i).at(stage - 1); }

    // The order in which they are drawn, from back to front.
    std::vector<std::size_t> inOrder() const {
        // Sorts indices instead of rows, since an index leads to the table row and to the painted
        // pictures alike.
        std::vector<std::size_t> order(city.houses.size());
        std::iota(order.begin(), order.end(), 0);
        std::ranges::sort(order, {}, [&](std::size_t house) { return row.houses[house].order; });
        return order;
    }

    // The finished buildings with decorations. Those behind the ground are shown without any.
    void paintFestival(Canvas& canvas) const {
        for (const std::size_t i : inOrder()) {
            const HouseRow& house = row.houses[i];
            if (house.order < 0)
                continue;
            // The picture's middle belongs 136 points above the foot, which undoes the shift made
            // in `paintHouse`.
            canvas.placed({.x = house.foot.x, .y = house.foot.y - HOUSE_HEIGHT / 2 + HOUSE_FOOT},
                          [&] { canvas.stamp(this->house(i, house.stages).canvas); });
            canvas.placed({.x = house.foot.x, .y = house.foot.y}, [&] {
                paintGarland(canvas, {seen({-46, 46, 0}), seen({46, 46, 0}), seen({46, -46, 0})}, 26);
            });
        }
        std::vector<Point> rim;
        // Nine poles along the front edge, from 164 down to 20 degrees, so from left to right.
        // 0.01745 turns degrees into radians, and a positive sine lies towards the viewer, since y
        // points downwards.
        for (int angle = 164; angle >= 16; angle -= 18)
            rim.push_back({std::cos(angle * 0.01745) * 316, 12 + std::sin(angle * 0.01745) * 146});
        paintGarland(canvas, rim, 34);
    }

    // The pictures for the build panel: each stage, also as a sketch for stages that are still to come.
    void makeIcons() const {
        const std::string name = "citymap" + std::to_string(city.ground.city);
        const std::string icons = "ui/mainUi_cityMap/" + name + "/";
        Sheet sheet(folder, icons + name, 1.5);
        for (std::size_t i = 0; i < city.houses.size(); ++i)
            for (int stage = 1; stage <= row.houses[i].stages; ++stage) {
                // Buildings count from 1 in these names, so the second stage of the first building
                // ends in "1_2.png".
                const std::string ending = std::to_string(i + 1) + "_" + std::to_string(stage) + ".png";
                // The painters refer to loop variables and to `paint` itself, so `add` has to run
                // them before it returns.
                const auto paint = [&](Canvas& canvas) { paintFitted(canvas, i, stage); };
                sheet.add(icons + ending, 200, 160, paint);
                sheet.add(icons + "sketchIcon" + ending, 150, 120, [&](Canvas& canvas) {
                    // The sketch is derived from a finished picture, so the building is first
                    // painted on a separate canvas of the same size and density.
                    Canvas picture(150, 120, 1.5);
                    paint(picture);
                    paintSketch(canvas, picture);
                });
            }
    }

    // Paints the building as large as the canvas allows, but keeps small houses smaller than tall ones. The
    // build panel has less room beside a house than above it.
    void paintFitted(Canvas& canvas, std::size_t i, int stage) const {
        // The largest scale at which the building keeps within 74% of the width and 92% of the
        // height. For one of 100 by 200 points on an icon of 200 by 160 that is min(1.48, 0.736) =
        // 0.736.
        const auto fit = [&](const House& shown) {
            return std::min(canvas.width() * 0.74 / shown.width, canvas.height() * 0.92 / shown.height);
        };
        const House& now = house(i, stage);
        // An early stage may be at most 1.4 times as large as the finished building would be. If
        // that one fits at 0.736, a hut that could be scaled by 2.4 stops at about 1.03.
        const double scale = std::min(fit(now), fit(house(i, row.houses[i].stages)) * 1.4);
        // Brings the middle of the visible part to the middle of the canvas. The shift is
        // multiplied by the scale because `now.x` and `now.y` are measured before scaling.
        canvas.placed({.x = -now.x * scale, .y = -now.y * scale, .scale = scale},
                      [&] { canvas.stamp(now.canvas); });
    }

    // The photos for the diary. The friend who wrote about the building stands in front of it.
    void makePhotos() const {
        const std::string photos = "ui/diaryUi/photos" + std::to_string(city.ground.city);
        Sheet sheet(folder, photos, 1.5);
        for (std::size_t i = 0; i < city.houses.size(); ++i)
            sheet.add(photos + "/" + std::to_string(i + 1) + ".png", 200, 160, [&](Canvas& canvas) {
                // A transparent edge keeps the photo's sides smooth when it is turned.
                canvas.fill(box(197, 157), Paint::down(-80, hex(0x6FC0F6), 40, hex(0xE4F6FF)));
                canvas.fill(ellipse(190, 70).at(0, 98),
                            Paint::down(28, lighter(city.ground.grass, 0.3), 80, city.ground.grass));
                canvas.placed({.x = -30, .y = -2, .scale = 0.98},
                              [&] { paintFitted(canvas, i, row.houses[i].stages); });
                constexpr double SCALE = 0.24;
                // The photo's lower edge is at 80, so going up by half of the scaled height puts
                // the actor's lower end on it.
                canvas.placed({.x = 54, .y = 80 - ACTOR_HEIGHT / 2 * SCALE, .scale = SCALE},
                              [&] { paintActor(canvas, row.houses[i].photoFriend); });
            });
    }

    // A single skeleton serves for the city's ground and for each building, and an animation shows the parts
    // that are needed. Hidden parts use the picture of the ground, since that is loaded anyway.
    Json skeleton() const {
        const auto [x, y] = row.anchor;
        const Json shown = {{0, true}};
        // The anchor is 64 / 400 = 0.16 of the height from the lower edge, which is the building's
        // foot. A clip can therefore place it directly by the table's foot.
        const Json house = {
            {"sprite", file("ground")}, {"anchor", {0.5, HOUSE_FOOT / HOUSE_HEIGHT}}, {"visible", false}};
        // Moving by the negative anchor cancels the place of "dizuo", so the ground's middle stays
        // at the skeleton's origin.
        const Json land = {{"sprite", file("ground")}, {"at", {-x, -y}}, {"visible", false}};
        // Keys alternate between 0 and -8 every 210 frames. A length of 420 gives 0, -8, 0; a
        // multiple of 420 ends where it began, so it can repeat without a jump.
        const auto floating = [](int length) {
            Json by = Json::array({Json::array({0, 0, 0})});
            for (int frame = 210; frame <= length; frame += 210)
                by.push_back({frame, 0, frame % 420 == 0 ? 0 : -8});
            return Json{{"by", by}};
        };

        Json clips;
        clips["dizuo"] = {{"dizuo", floating(420)}, {"ground", {{"visible", shown}}}};
        const Moving streets = traffic(city, {x, y});
        clips["dizuo2"] = {{"dizuo", floating(STREET_LIFE)}, {"ground", {{"visible", shown}}}};
        clips["dizuo2"].update(streets.tracks);
        // Copied only after the traffic has been merged, so the finished city has the same
        // vehicles. Later additions to "dizuo2" would not reach it.
        clips["finish"] = clips["dizuo2"];
        clips["finish"]["festival"] = {{"visible", shown}, {"picture", {{0, file("festival")}}}};
        const Moving party = balloons(row);
        clips["finish"].update(party.tracks);

        // The parts are added from back to front: the building behind, the ground, the streets,
        // the festival and the balloons.
        Json onLand = Json::object();
        for (std::size_t i = 0; i < row.houses.size(); ++i)
            if (const HouseRow& hidden = row.houses[i]; hidden.order < 0) {
                // There is only one such part, so at most one building of a city may have a
                // negative order.
                onLand["behind"] = house;
                // This part hangs on "dizuo", so its place is relative to the anchor. With the
                // anchor at (10, -20), a foot at (100, 50) becomes (90, -30).
                clips["finish"]["behind"] = {{"visible", shown},
                                             {"picture", {{0, file(animation(i, hidden.stages))}}},
                                             {"at", {{0, hidden.foot.x - x, -hidden.foot.y - y}}}};
            }
        onLand["ground"] = land;
        onLand.update(streets.parts);
        onLand["festival"] = land;
        onLand.update(party.parts);
        // "house" stands beside "dizuo" and not in it, so its place needs no correction for the
        // anchor and the floating does not move it.
        Json parts = {{"dizuo", {{"at", {x, y}}, {"parts", onLand}}}, {"house", house}};
        if (city.pond) {
            const Moving jumping = fish(*city.pond);
            parts.update(jumping.parts);
            clips["yu"] = jumping.tracks;
            clips["yu"]["length"] = 420;
        }

        // One part serves all stages: each clip swaps its picture, moves it to the foot and lets
        // its size swing past 1 before it settles at frame 16.
        for (std::size_t i = 0; i < city.houses.size(); ++i)
            for (int stage = 1; stage <= row.houses[i].stages; ++stage)
                clips[animation(i, stage)] = {{"house",
                                               {{"visible", shown},
                                                {"picture", {{0, file(animation(i, stage))}}},
                                                {"at", {{0, row.houses[i].foot.x, -row.houses[i].foot.y}}},
                                                {"grow", {{0, 1.04, 0.9}, {9, 0.98, 1.05}, {16, 1, 1}}}}}};
        return {{"parts", parts}, {"clips", clips}};
    }

    const std::filesystem::path folder;
    const City& city;
    const CityRow row;
    const std::string place;
    std::map<std::size_t, std::vector<House>> painted;
};
} // namespace

// The Maker lives until `make` returns, so its reference to `city` stays valid throughout.
void makeCity(const std::filesystem::path& folder, const City& city) {
    Maker(folder, city).make();
}
