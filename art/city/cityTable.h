#pragma once

#include "art/kit/shape.h"

#include <string>
#include <vector>

// What the game's tables say of a city. The art puts plots and houses where the game looks for them, under
// the names that it asks for. Places are points from the city's middle, y downwards as in a picture.
struct HouseRow {
    std::string animation; // without the stage's number
    Point foot;            // its middle
    int stages;
    int order;               // of drawing; below 0 it stands behind the ground
    std::string photoFriend; // who stands in front of it on the diary's photo
};
struct CityRow {
    std::string skeleton;
    Point anchor; // of the bone that houses move with, in the skeleton's space: y upwards
    std::vector<HouseRow> houses;
};

// Cities count from 1.
CityRow cityRow(int city);
