#pragma once

#include "art/city/city.h"
#include "art/city/cityTable.h"

#include <nlohmann/json.hpp>

// Written in the order in which it is built, as a layout needs it.
using Json = nlohmann::ordered_json;

// What moves in a city, as parts of its skeleton, which hide until an animation shows them, and as the tracks
// of that animation. Places are those of a skeleton: y upwards, from the bone on which they stand.
struct Moving {
    Json parts = Json::object();
    Json tracks = Json::object();
};

constexpr int streetLife = 1260; // frames of an animation with moving things, until it begins anew

Moving traffic(const City& city, Point bone);
Moving balloons(const CityRow& row);
// Jumps out of its pond.
Moving fish(Point pond);
