// Goals of a level side by side, each as an icon with the number that is still to come.
#pragma once

#include "app/game/model/goal.h"

#include <vector>

class Stack;

// The row is part of a layout, and holds "scoreTarget" and "target1" to "target4". Those of goals that are
// done go, and the row becomes as wide as the rest.
void showOpenGoals(Stack& row, const std::vector<Goal>& goals);
