#pragma once

#include "art/kit/canvas.h"

#include <string>
#include <vector>

// Who drives and walks through the cities' streets. Each looks to the right and stands on (0, 0).
struct Traveller {
    std::string name;
    double width;
    double height;
    void (*paint)(Canvas&);
    double speed; // points a second
};
extern const std::vector<Traveller> travellers;
const Traveller& traveller(const std::string& name);
// One of the six friends from the board, who are out for a walk; any number names one.
const Traveller& friendNumber(std::size_t number);

constexpr double underFoot = 4; // what their pictures have below their feet
