#pragma once

#include "art/city/plants.h"
#include "art/kit/canvas.h"

#include <functional>
#include <vector>

// A road or a river: a soft line through the points. Its width counts where it runs up and down the picture;
// across it looks half as wide, as the ground is seen from a hill.
struct Way {
    std::vector<Point> through;
    double width = 26;
};

// No two islands have the same shore.
std::vector<Point> islandOutline(int city);

// The land on which a city stands: an island in the sky, with water, roads and trees, and the city's landmark
// on the horizon. All places are points from the city's middle, y downwards.
struct Ground {
    int city; // from 1, for its plots and its landmark
    Color grass = hex(0x8ED05A);
    Color soil = hex(0xB07A4E);
    Color water = hex(0x3FB4EE);
    Color shore = hex(0xF3E3B4);
    Color road = hex(0x8C93A6);
    Color kerb = hex(0xE9E4D8);
    bool hasMarkings = true; // a dashed line along the roads
    bool isSnowy = false;    // drifts lie where others have tufts of grass
    std::vector<Color> blossoms = {white, hex(0xFF8FC0), hex(0xFFD84A), hex(0xB98CFF), hex(0xFF7A5C)};
    std::vector<Point> outline = islandOutline(city);
    std::function<void(Canvas&)> horizon; // what lies behind the island
    struct {
        double x;
        double y;
        double scale;
        double islet; // width of the small island under it; 0: it stands behind the city's own
    } landmark;
    std::vector<Way> rivers;
    std::vector<std::vector<Point>> lakes;
    std::vector<Way> roads;
    std::vector<Plant> plants; // those that stand more than once grow more often
    int plantCount = 46;
};

void paintGround(Canvas& canvas, const Ground& ground);
// A way as many short stretches, so that one can follow it.
std::vector<Point> sampled(const std::vector<Point>& points);

// For horizons. What `paint` draws, as pale as it looks from afar.
void paintHazy(Canvas& canvas, double haze, const std::function<void()>& paint);
// A soft range of hills through these points; it goes down to the island behind which it stands.
void paintRange(Canvas& canvas, Color color, const std::vector<Point>& ridge);
// Snow lies on a mountain with its top at (0, -height).
void paintMountain(Canvas& canvas, Color rock, double height);
// Plain towers side by side, with their feet on a line.
void paintSkyline(Canvas& canvas, Color color, const std::vector<double>& heights, double width);
