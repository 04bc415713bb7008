// A row of rewards in the windows of the cities: one part for each, with its icon and how many.
#pragma once

#include "app/models/bag/itemModelHelper.h"
#include "engine/stage/node.h"

#include <functional>

// The parts "1", "2" and so on below `row` show them; those left over are hidden.
void showAwards(Node& row, const std::vector<AwardItem>& awards);
// From there to where the player keeps them. Calls back when all have arrived.
void flyAwards(Node& row, const std::vector<AwardItem>& awards, const std::function<void()>& callback);
