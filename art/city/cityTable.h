#pragma once

#include "art/kit/shape.h"

#include <string>
#include <vector>

// What the game's tables say about a city. The pictures must have the names and places that the game expects.
// Places are points from the city's middle, with y downwards.
struct HouseRow {
    std::string animation; // name of the animation, without the number of the stage
    Point foot;            // the middle of its lower edge
    int stages;
    int order;               // the drawing order; below 0 it is behind the ground
    std::string photoFriend; // the friend in front of it on the photo in the diary
};
struct CityRow {
    std::string skeleton;
    Point anchor; // the place of the bone with which the houses move, in the skeleton's space, with y upwards
    std::vector<HouseRow> houses;
};

// Cities count from 1.
CityRow cityRow(int city);
