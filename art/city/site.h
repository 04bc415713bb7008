#pragma once

#include "art/city/plants.h"
#include "art/kit/canvas.h"

#include <algorithm>
#include <functional>
#include <initializer_list>
#include <vector>

// A place on a building site, and the size of a block: x runs down to the right, y down to the left, z up.
// (0, 0, 0) is the middle of the building's foot; a plot reaches about 44 points from it each way.
struct Spot {
    double x = 0;
    double y = 0;
    double z = 0;
};

// What a wall has in it, again and again.
enum class Opening { NONE, WINDOW, TALL, ARCH, STRIP };
struct Wall {
    Opening opening = Opening::NONE;
    double across = 12; // from one to the next
    double up = 14;
    double foot = 0; // what stays free below
    Color glass = hex(0x86CBEF);
    Color frame = hex(0xFFF6E0);
};

// Where a building rises. Its description names the blocks from back to front and from the ground up, and
// from which stage on each of them stands:
//
//     void paintTower(const Site& site) {
//         site.block({}, {60, 60, 40}, stone, {.opening = Opening::WINDOW});
//         site.only(1).hip({0, 0, 40}, {66, 66, 20}, red);      // gone when the tower grows
//         site.from(2).block({0, 0, 40}, {40, 40, 80}, stone);
//     }
//
// A block's place is the middle of its foot. Light comes from the top left.
class Site {
public:
    Site(Canvas& painted, int buildingStage) : canvas(painted), stage(buildingStage) {}

    // What is asked of these only happens at such a stage.
    Site from(int first) const { return when(stage >= first); }
    Site only(int first, int last = 0) const {
        return when(stage >= first && stage <= std::max(first, last));
    }
    // The value for the stage; the last one holds from there on.
    double byStage(std::initializer_list<double> values) const;

    // The pavement or garden on which everything stands.
    void ground(Color color, Color rim, double size = 88) const;

    void block(Spot foot, Spot size, Color color, const Wall& wall = {}) const;
    // Any outline: its corners around the foot, clockwise as seen from above.
    void prism(Spot foot, const std::vector<Point>& corners, double height, Color color,
               const Wall& wall = {}) const;
    void cylinder(Spot foot, double radius, double height, Color color, const Wall& wall = {}) const;
    // Narrower at the top; with 0 there it is a cone.
    void taper(Spot foot, double radius, double topRadius, double height, Color color) const;
    void columns(Spot first, Spot last, int count, double height, Color color, double radius = 2.6) const;

    // Roofs; their size includes what hangs over.
    void hip(Spot foot, Spot size, Color color, double top = 0) const; // `top`: its flat part, from 0 to 1
    void gable(Spot foot, Spot size, Color color, Color end, bool isAlongX = true) const;
    void eaves(Spot foot, Spot size, Color color, double top = 0.45) const; // with corners that sweep up
    void dome(Spot foot, double radius, double height, Color color) const;
    void onion(Spot foot, double radius, double height, Color color, Color stripes) const;

    void plant(Spot foot, Plant plant, double scale = 0.8) const;
    void flag(Spot foot, double height, Color color) const;
    void lamp(Spot place, double size, Color color) const; // a light that glows

    // What is drawn on a wall, around the middle of its foot: x to the right, y down.
    using Paintings = std::function<void(Canvas&)>;
    void onLeft(Spot foot, const Paintings& paint) const;
    void onRight(Spot foot, const Paintings& paint) const;
    void flat(Spot place, const Paintings& paint) const; // on the ground or a flat roof; x and y as for spots
    void upright(Spot foot, const Paintings& paint) const; // facing us, such as a statue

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

// Where a spot lies in the picture.
Point seen(Spot spot);
// A door, a window or a gate that is round at the top and stands on (0, 0).
Shape archway(double width, double height);
