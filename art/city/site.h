#pragma once

#include "art/city/plants.h"
#include "art/kit/canvas.h"

#include <algorithm>
#include <functional>
#include <initializer_list>
#include <vector>

// A place on a building site, or the size of a block. In the picture, x goes down to the right, y goes down
// to the left, and z goes up. (0, 0, 0) is the middle of the building's lower edge. A plot reaches about 44
// points from there in each direction.
struct Spot {
    double x = 0;
    double y = 0;
    double z = 0;
};

// What a wall contains at regular distances.
enum class Opening { NONE, WINDOW, TALL, ARCH, STRIP };
struct Wall {
    Opening opening = Opening::NONE;
    double across = 12; // distance from one opening to the next
    double up = 14;
    double foot = 0; // height of the free part below the openings
    Color glass = hex(0x86CBEF);
    Color frame = hex(0xFFF6E0);
};

// The place where a building stands. The code lists its blocks from back to front and from the ground up, and
// says for each from which stage on it is there:
//
//     void paintTower(const Site& site) {
//         site.block({}, {60, 60, 40}, stone, {.opening = Opening::WINDOW});
//         site.only(1).hip({0, 0, 40}, {66, 66, 20}, red);      // gone when the tower grows
//         site.from(2).block({0, 0, 40}, {40, 40, 80}, stone);
//     }
//
// The place of a block is the middle of its lower side. The light comes from the upper left.
class Site {
public:
    Site(Canvas& painted, int buildingStage) : canvas(painted), stage(buildingStage) {}

    // The returned site only paints at these stages.
    Site from(int first) const { return when(stage >= first); }
    Site only(int first, int last = 0) const {
        return when(stage >= first && stage <= std::max(first, last));
    }
    // The value for the current stage. The last one is also used for all later stages.
    double byStage(std::initializer_list<double> values) const;

    // The pavement or garden on which everything stands.
    void ground(Color color, Color rim, double size = 88) const;

    void block(Spot foot, Spot size, Color color, const Wall& wall = {}) const;
    // A block with any outline. The corners are around `foot`, clockwise when seen from above.
    void prism(Spot foot, const std::vector<Point>& corners, double height, Color color,
               const Wall& wall = {}) const;
    void cylinder(Spot foot, double radius, double height, Color color, const Wall& wall = {}) const;
    // A round block that is narrower at the top. With a `topRadius` of 0, it is a cone.
    void taper(Spot foot, double radius, double topRadius, double height, Color color) const;
    void columns(Spot first, Spot last, int count, double height, Color color, double radius = 2.6) const;

    // Roofs. Their sizes include the parts that reach beyond the walls.
    // `top` is the size of the flat part, from 0 to 1.
    void hip(Spot foot, Spot size, Color color, double top = 0) const;
    void gable(Spot foot, Spot size, Color color, Color end, bool isAlongX = true) const;
    // A roof with corners that are bent upwards.
    void eaves(Spot foot, Spot size, Color color, double top = 0.45) const;
    void dome(Spot foot, double radius, double height, Color color) const;
    void onion(Spot foot, double radius, double height, Color color, Color stripes) const;

    void plant(Spot foot, Plant plant, double scale = 0.8) const;
    void flag(Spot foot, double height, Color color) const;
    void lamp(Spot place, double size, Color color) const; // a light that glows

    // Paints on a wall. (0, 0) is the middle of the wall's lower edge, x goes to the right and y down.
    using Paintings = std::function<void(Canvas&)>;
    void onLeft(Spot foot, const Paintings& paint) const;
    void onRight(Spot foot, const Paintings& paint) const;
    // On the ground or a flat roof; x and y are like those of a Spot.
    void flat(Spot place, const Paintings& paint) const;
    // Something that faces the viewer, such as a statue.
    void upright(Spot foot, const Paintings& paint) const;

private:
    Site when(bool isSo) const {
        Site site = *this;
        site.isStanding = isStanding && isSo;
        return site;
    }
    void openings(const Wall& wall, double width, double height, bool isLit) const;
    void round(Spot foot, double radius, double topRadius, double height, Color color) const;
    void within(Point origin, double right, double down, const Paintings& paint) const;

    Canvas& canvas;
    int stage;
    bool isStanding = true;
};

// The place of a spot in the picture.
Point seen(Spot spot);
// A door, a window or a gate that is round at the top and stands on (0, 0).
Shape archway(double width, double height);
