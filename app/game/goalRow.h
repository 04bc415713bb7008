// Shows the goals of a level side by side, each as an icon with the number that is left.
#pragma once

#include "app/game/model/goal.h"

#include <vector>

class Stack;

// `row` is part of a layout, and has the parts "scoreTarget" and "target1" to "target4". Those of finished
// goals are removed, and the row becomes as wide as the others need.
void showOpenGoals(Stack& row, const std::vector<Goal>& goals);
