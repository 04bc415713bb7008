#pragma once

#include "art/city/plants.h"
#include "art/kit/canvas.h"

#include <functional>
#include <vector>

// A road or a river: a smooth line through these points. The width is that of parts that run up and down in
// the picture. Parts that run across look half as wide, since the ground is seen at an angle.
struct Way {
    std::vector<Point> through;
    double width = 26;
};

// The shore of the city's island. Each city has a different one.
std::vector<Point> islandOutline(int city);

// The ground of a city: a floating island with water, roads and trees, and the city's landmark on the
// horizon. All places are points from the city's middle, with y downwards.
struct Ground {
    int city; // number of the city, from 1 on; needed for its plots and its landmark
    Color grass = hex(0x8ED05A);
    Color soil = hex(0xB07A4E);
    Color water = hex(0x3FB4EE);
    Color shore = hex(0xF3E3B4);
    Color road = hex(0x8C93A6);
    Color kerb = hex(0xE9E4D8);
    bool hasMarkings = true; // a dashed line along the roads
    bool isSnowy = false;    // with drifts in place of tufts of grass
    std::vector<Color> blossoms = {WHITE, hex(0xFF8FC0), hex(0xFFD84A), hex(0xB98CFF), hex(0xFF7A5C)};
    std::vector<Point> outline = islandOutline(city);
    std::function<void(Canvas&)> horizon; // paints what is behind the island
    struct {
        double x;
        double y;
        double scale;
        // Width of the small island below the landmark; with 0, the landmark stands behind the city's own
        // island.
        double islet;
    } landmark;
    std::vector<Way> rivers;
    std::vector<std::vector<Point>> lakes;
    std::vector<Way> roads;
    std::vector<Plant> plants; // a plant that is listed several times grows more often
    int plantCount = 46;
};

void paintGround(Canvas& canvas, const Ground& ground);
// Divides a smooth line into many short straight parts.
std::vector<Point> sampled(const std::vector<Point>& points);

// For things on the horizon: makes the colours as pale as they look from far away.
void paintHazy(Canvas& canvas, double haze, const std::function<void()>& paint);
// A soft range of hills through these points. It reaches down to the island, which hides its lower edge.
void paintRange(Canvas& canvas, Color color, const std::vector<Point>& ridge);
// A mountain with snow. Its top is at (0, -height).
void paintMountain(Canvas& canvas, Color rock, double height);
// Simple towers side by side, which all stand on the same line.
void paintSkyline(Canvas& canvas, Color color, const std::vector<double>& heights, double width);
