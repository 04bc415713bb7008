// A row of rewards in the windows of the cities: an icon and a count for each one.
#pragma once

#include "app/models/bag/itemModelHelper.h"
#include "engine/stage/node.h"

#include <functional>

// Shows the rewards in the parts "1", "2" and so on of `row`, and hides the parts that are left over.
void showAwards(Node& row, const std::vector<AwardItem>& awards);
// Lets the rewards fly from the row to where the player keeps them. Calls back when all have arrived.
void flyAwards(Node& row, const std::vector<AwardItem>& awards, const std::function<void()>& callback);
