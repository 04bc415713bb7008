#pragma once

#include "art/kit/canvas.h"

#include <string>
#include <vector>

// The vehicles and people in the streets of the cities. Each looks to the right, and stands on (0, 0).
struct Traveller {
    std::string name;
    double width;
    double height;
    void (*paint)(Canvas&);
    double speed; // points a second
};
extern const std::vector<Traveller> TRAVELLERS;
const Traveller& traveller(const std::string& name);
// One of the six friends from the board on a walk. Any number is allowed.
const Traveller& friendNumber(std::size_t number);

constexpr double UNDER_FOOT = 4; // empty space below their feet in the pictures
