/*
 * Builds the moving life of the city: travellers on the roads, rising balloons and leaping fish.
 * Each function fills a Moving with parts, which say what a sprite looks like, and with tracks
 * under the same names, which say what it does over time. Places in the picture have y growing
 * downwards but the tracks have it growing upwards, hence the minus signs.
 */
#include "art/city/streets.h"

#include "art/city/travellers.h"

#include <algorithm>
#include <cmath>

namespace {
std::string picture(const std::string& name) {
    return "skeletons/city/life/" + name + ".png";
}

// The part of a road that is on the island.
std::vector<Point> drivable(const Way& road) {
    std::vector<Point> way;
    // Keeps points inside an ellipse around (0, 4) that reaches 318 to the sides and 146 up and
    // down.
    for (const Point& point : sampled(road.through))
        if (std::hypot(point.x / 318, (point.y - 4) / 146) < 1)
            way.push_back(point);
    return way;
}

// The way there and back, always on the right side of the road. `start` is the place on the way where the
// animation begins, from 0 to 1.
Json journey(const std::vector<Point>& way, const Traveller& who, double start, Point bone) {
    std::vector<Point> there;
    // The route is cut by distance, so a slower traveller turns back earlier and all of them fill
    // the same STREET_LIFE. The last point may lie slightly beyond the reach.
    const double reach = who.speed * STREET_LIFE / 120.0;
    double gone = 0;
    for (std::size_t i = static_cast<std::size_t>(start * way.size()); i < way.size() && gone < reach; ++i) {
        if (!there.empty())
            gone += std::hypot(way[i].x - there.back().x, way[i].y - there.back().y);
        there.push_back(way[i]);
    }
    std::vector<Point> all = there;
    // Returning over the same points ends the route where it began, so it can repeat without a
    // jump. The turning point occurs twice in a row: A, B, C becomes A, B, C, C, B, A.
    all.insert(all.end(), there.rbegin(), there.rend());
    Json at = Json::array(), scale = Json::array();
    double facing = 0;
    for (std::size_t i = 0; i < all.size(); ++i) {
        const double frame = std::round(static_cast<double>(i) * STREET_LIFE / (all.size() - 1));
        const Point next = all[std::min(i + 1, all.size() - 1)];
        // A step without sideways movement keeps the last direction, so nobody flips on an upright
        // stretch or at the doubled turning point.
        const double side = next.x == all[i].x ? facing : next.x > all[i].x ? 1 : -1;
        const double edge = who.speed < 20 ? 9 : 4; // people walk at the side of the road
        // Someone going right is lowered and someone going left is raised, by 9 and 7 for walkers
        // and by 4 and 2 for faster travellers.
        const double lane = side > 0 ? edge : 2 - edge;
        // Every third point is enough, as movement between them is linear. The end and each change
        // of direction get their own key, so that the route closes and the lane changes at the
        // right moment.
        if (i % 3 == 0 || i + 1 == all.size() || side != facing)
            at.push_back(
                {frame, std::round(all[i].x - bone.x), std::round(-all[i].y - lane - bone.y), "linear"});
        if (side != facing)
            scale.push_back({frame, side, 1, "hold"});
        facing = side;
    }
    return {{"visible", {{0, true}}}, {"at", at}, {"scale", scale}};
}

} // namespace

// Needs at least one traveller in city.traffic, as the list is used with a remainder and its last
// entry is read.
Moving traffic(const City& city, Point bone) {
    Moving moving;
    int count = 0;
    const auto add = [&](const Traveller& who, const std::vector<Point>& way, double start) {
        // The count runs on across all roads, so the same traveller can appear twice without
        // sharing a name.
        const std::string part = who.name + std::to_string(++count);
        moving.parts[part] = {
            {"sprite", picture(who.name)}, {"anchor", {0.5, UNDER_FOOT / who.height}}, {"visible", false}};
        moving.tracks[part] = journey(way, who, start, bone);
    };
    for (std::size_t i = 0; i < city.ground.roads.size(); ++i) {
        const std::vector<Point> way = drivable(city.ground.roads[i]);
        // The different starts spread the travellers along the road.
        add(traveller(city.traffic[i % city.traffic.size()]), way, 0);
        if (i == 0)
            add(traveller(city.traffic.back()), way, 0.4);
        add(friendNumber(city.ground.city + i * 2), way, 0.15);
        add(friendNumber(city.ground.city + i * 2 + 1), way, 0.6);
    }
    return moving;
}

Moving balloons(const CityRow& row) {
    Moving moving;
    for (std::size_t i = 0; i < row.houses.size(); ++i) {
        const std::string part = "balloon" + std::to_string(i + 1);
        const double x = std::round(row.houses[i].foot.x - row.anchor.x + (i % 2 == 0 ? -66 : 66));
        const double y = std::round(-row.houses[i].foot.y - row.anchor.y + 40);
        // One balloon after the other leaves, 150 frames apart. Each climbs 6 * 62 = 372 in 600
        // frames and sways by 12 at every other step. It has faded out by frame 590, just before
        // the climb ends, so the second one is gone at 150 + 590 = 740.
        const int leaves = static_cast<int>(i) * 150;
        Json at = Json::array();
        for (int step = 0; step <= 6; ++step)
            at.push_back({leaves + step * 100, x + (step % 2 == 0 ? 0 : 12), y + step * 62});
        moving.parts[part] = {{"sprite", picture(part)}, {"visible", false}};
        moving.tracks[part] = {
            {"visible", {{0, true}}},
            {"at", at},
            {"opacity", {{leaves, 0}, {leaves + 30, 255}, {leaves + 480, 255}, {leaves + 590, 0}}}};
    }
    return moving;
}

Moving fish(Point pond) {
    Moving moving;
    // A leap lasts 44 frames: up by 48 in the first half, slowing down, and back in the second,
    // speeding up. The side of 1 or -1 mirrors the sprite, its turn and its path together.
    const auto leap = [&](const std::string& name, double x, double y, int start, double side) {
        moving.parts[name] = {{"sprite", picture("koi")}, {"visible", false}};
        moving.parts[name + "Splash"] = {
            {"sprite", picture("splash")}, {"at", {x + side * 34, y}}, {"opacity", 0}};
        moving.tracks[name] = {{"visible", {{start, true}, {start + 44, false}}},
                               {"scale", {{0, side, 1, "hold"}}},
                               {"rotation", {{start, side * -58}, {start + 44, side * 62, "linear"}}},
                               {"at",
                                {{start, x, y - 6},
                                 {start + 22, x + side * 17, y + 42, "out"},
                                 {start + 44, x + side * 34, y - 6, "in"}}}};
        // The splash waits unseen where the fish lands, 34 to the side. It reaches full strength
        // two frames before the fish disappears, which hides that moment, then grows and fades.
        moving.tracks[name + "Splash"] = {
            {"opacity", {{start + 40, 0, "hold"}, {start + 42, 255}, {start + 74, 0}}},
            {"scale", {{start + 42, 0.5}, {start + 74, 1.3, "out"}}}};
    };
    // The fish leap towards each other's side and at different times, from frame 40 to 84 and from
    // 190 to 234.
    leap("koi", pond.x - 26, -pond.y + 6, 40, 1);
    leap("otherKoi", pond.x + 30, -pond.y - 14, 190, -1);
    return moving;
}
