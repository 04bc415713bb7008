// How the server's answer to a synchronisation changes the player's record.
#pragma once

#include "app/models/account/playerRecord.h"

// Makes the server's answer, with the account's sum in `agreedSum`, the player's record. `told` is what the
// server was sent. Whatever has changed on the phone since then is kept: gold that was won or spent, and
// items that came or went.
void takeOver(PlayerRecord& player, const PlayerRecord& told, PlayerRecord answer);

// Adds to `player` what was won and spent in another record of the same player, which he used before the
// servers could tell who he is.
void bringAlong(PlayerRecord& player, PlayerRecord other);
