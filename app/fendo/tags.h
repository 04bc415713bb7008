// Tells the crash reports where in the game the player is.
#pragma once

#include <string_view>

// Names the place, such as "main", "mainScene" or "gameScene_12". Does nothing for a place without a tag, or
// on a phone without crash reports.
void fendoSetTag(std::string_view place);
