// What the parts of the main scene tell each other.
#pragma once

#include "app/models/city/cityRecords.h"
#include "base/geometry.h"

#include <functional>

// enter_level: a level is to be played.
struct EnteredLevel {
    int levelId = 0;
    bool isAuto = false; // the game leads the player on, who has tapped nothing
};

// star_fly_to_building: a stage was paid, and its stars leave the jar.
struct FlyingStars {
    BuildingPlace place;
    int costStar = 0;
    Vec2 buildPosition; // in the world
};

// check_open_function: the next level opens a feature, whose icon flies from here to its place.
struct OpenedFunction {
    Vec2 startPosition;             // in the world
    std::function<void()> callback; // once it has arrived
};
