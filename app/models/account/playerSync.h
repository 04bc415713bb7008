// What a synchronisation tells the server of the player's record, and how the answer changes it.
#pragma once

#include "app/models/account/playerRecord.h"

namespace clientToServerMsg {
class SynchronizeRequest;
}

// Fills in what the server is told of the player, all but the levels.
void tellPlayer(const PlayerRecord& player, clientToServerMsg::SynchronizeRequest& request);

// Makes the server's answer, with the account's sum in `agreedSum`, the player's record. `told` is what the
// server was sent. Whatever has changed on the phone since then is kept: gold that was won or spent, and
// items that came or went.
void takeOver(PlayerRecord& player, const PlayerRecord& told, PlayerRecord answer);

// Called for a record that was copied from another phone. Both phones may be used from then on, and both
// would report what was won before. So that is kept apart, as a last report of the other phone.
void startAsCopy(PlayerRecord& player);

// Adds to `player` what was won and spent in another record of the same player, which he used before the
// servers could tell who he is.
void bringAlong(PlayerRecord& player, PlayerRecord other);
