// The endless voyage: how far each player has come today and this week, and what that brings.
#pragma once

#include "servers/serverData.pb.h"

// Of this day and this week: what is older counts no more.
serverData::Voyages& voyagesOf(serverData::Account& account);

void tellVoyage(serverData::Account& account, const clientToServerMsg::PlainRequest& request,
                clientToServerMsg::InfiniteModeResponse& response);
void rankEverybody(serverData::Account& account, const clientToServerMsg::PlainRequest& request,
                   clientToServerMsg::InfiniteModeRankResponse& response);
void rankFriendsAtSea(serverData::Account& account, const clientToServerMsg::PlainRequest& request,
                      clientToServerMsg::InfiniteModeRankResponse& response);
// One for each map finished today, in their order.
void giveVoyageAward(serverData::Account& account, const clientToServerMsg::PlainRequest& request,
                     clientToServerMsg::AwardResponse& response);
void invite(serverData::Account& account, const clientToServerMsg::InfiniteModeInviteRequest& request,
            clientToServerMsg::InfiniteModeInviteResponse& response);
void takeVoyage(serverData::Account& account, const clientToServerMsg::InfiniteModeWin& report);
