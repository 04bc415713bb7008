// The endless voyage: how far each player has come today and this week, and what that brings.
#pragma once

#include "servers/serverData.pb.h"
#include "tools/servers/friends.h"

// Of this day and this week: what is older counts no more.
serverData::Voyages& voyagesOf(serverData::Account& account);

void tellVoyage(serverData::Account& account, Friends& friends,
                clientToServerMsg::InfiniteModeResponse& response);
void rankEverybody(serverData::Account& account, clientToServerMsg::InfiniteModeRankResponse& response);
void rankFriendsAtSea(serverData::Account& account, Friends& friends,
                      clientToServerMsg::InfiniteModeRankResponse& response);
// One for each map finished today, in their order.
void giveVoyageAward(serverData::Account& account, const clientToServerMsg::PlainRequest& request,
                     clientToServerMsg::AwardResponse& response);
void takeVoyage(serverData::Account& account, const clientToServerMsg::InfiniteModeWin& report);
