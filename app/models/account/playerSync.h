// What becomes of the player's record when the server's answer arrives.
#pragma once

#include "app/models/account/playerRecord.h"

// The player takes over the answer to what the server was told. What has changed on the phone since then
// stays: gold that was won or spent, items that came or went.
void takeOver(PlayerRecord& player, const PlayerRecord& told, PlayerRecord answer);
