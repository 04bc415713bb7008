// Tells the crash reports where in the game the player is.
#pragma once

#include <string_view>

// A place such as "main", "mainScene" or "gameScene_12". A place without a tag, or a phone without crash
// reports, changes nothing.
void fendoSetTag(std::string_view place);
