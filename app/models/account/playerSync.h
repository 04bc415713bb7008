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

// Called at each start of the game. The record may have been copied from another phone, or come back from a
// backup, and nobody can tell. Then what is in it has been reported already, or will be by the other phone,
// but what follows is new. So the game goes on as a new phone, and what has changed before is kept apart, as
// a last report of the former one. The servers count that once.
void startAnew(PlayerRecord& player, std::string phone);
// What a phone had after such a report, if it had `before`.
AccountSum afterReport(AccountSum before, const clientToServerMsg::SynchronizeRequest& report);

// Adds to `player` what was won and spent in another record of the same player, which he used before the
// servers could tell who he is.
void bringAlong(PlayerRecord& player, PlayerRecord other);
