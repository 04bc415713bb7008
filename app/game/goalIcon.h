// The picture that stands for a goal of a level, beside its number.
#pragma once

#include "app/game/levels/levelDesign.h"

#include <string_view>

std::string_view goalIcon(const GoalSpec& goal); // empty for goals that have none
