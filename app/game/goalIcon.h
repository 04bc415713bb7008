// The icon of a goal.
#pragma once

#include "app/game/levels/levelDesign.h"

#include <string_view>

std::string_view goalIcon(const GoalSpec& goal); // path of the picture; empty for goals without an icon
