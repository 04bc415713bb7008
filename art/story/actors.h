#pragma once

#include "art/kit/canvas.h"

#include <string>
#include <vector>

// The friends who travel with the player. Five of them have faces that the player knows from the board. They
// stand behind the lower edge of their picture. config/plotsConfig.json says where an expression is shown on
// each picture: that place is the `forehead` here.
constexpr double ACTOR_WIDTH = 500, ACTOR_HEIGHT = 440;

struct ActorLooks {
    std::string name;
    int count;
};
std::vector<ActorLooks> actorLooks();
// Looks count from 1. A friend who carries something holds both arms in front.
void paintActor(Canvas& canvas, const std::string& name, int look = 1, bool carries = false);
