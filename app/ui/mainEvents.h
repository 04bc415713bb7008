// The events that the parts of the main scene send each other.
#pragma once

#include "app/models/city/cityRecords.h"
#include "base/geometry.h"

#include <functional>

// enter_level: the player is to play this level.
struct EnteredLevel {
    int levelId = 0;
    bool isAuto = false; // the game leads on by itself, without a tap
};

// star_fly_to_building: a stage was paid, and its stars fly out of the jar.
struct FlyingStars {
    BuildingPlace place;
    int costStar = 0;
    Vec2 buildPosition; // in the world
};

// check_open_function: the next level opens a feature, whose icon flies from `startPosition` to its place.
struct OpenedFunction {
    Vec2 startPosition;             // in the world
    std::function<void()> callback; // called when the icon has arrived
};
