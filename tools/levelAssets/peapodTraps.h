// Finds where a peapod gets stuck. It can't be cleared, so a level that needs it is lost from then on.
#pragma once

#include "app/game/levels/levelDesign.h"

#include <memory>
#include <vector>

// The cells without an exit that a peapod can reach, but never leave for good. On a belt, or in a ring of
// gates, these are all cells of the round.
std::vector<GridPos> findPeapodTraps(const std::shared_ptr<const LevelDesign>& design);
