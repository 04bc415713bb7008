#pragma once

#include "art/city/city.h"
#include "art/city/cityTable.h"

#include <nlohmann/json.hpp>

// Keeps the entries in the order in which they are added, since that matters in a layout.
using Json = nlohmann::ordered_json;

// Everything that moves in a city: parts of its skeleton, which are hidden until an animation shows them, and
// the tracks of that animation. Places are measured from the bone on which they are, with y upwards.
struct Moving {
    Json parts = Json::object();
    Json tracks = Json::object();
};

constexpr int STREET_LIFE = 1260; // frames of the animation until it begins again

Moving traffic(const City& city, Point bone);
Moving balloons(const CityRow& row);
// A fish that jumps out of its pond.
Moving fish(Point pond);
