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
constexpr double underFoot = 4; // what their pictures have below their feet
