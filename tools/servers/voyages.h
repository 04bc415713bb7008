// Infinite runs: how far each player has come today and this week, and his awards.
#pragma once

#include "servers/serverData.pb.h"
#include "tools/servers/calendar.h"
#include "tools/servers/friends.h"

// The results of today and this week. Older ones are removed, and the prize for the last week with a score is
// sent by mail.
serverData::Voyages& voyagesOf(serverData::Account& account, const Day& today);

void tellVoyage(serverData::Account& account, const Day& today, Friends& friends,
                clientToServerMsg::InfiniteModeResponse& response);
void rankEverybody(serverData::Account& account, const Day& today,
                   clientToServerMsg::InfiniteModeRankResponse& response);
void rankFriendsAtSea(serverData::Account& account, const Day& today, Friends& friends,
                      clientToServerMsg::InfiniteModeRankResponse& response);
// Gives the award for the next map that was finished today.
void giveVoyageAward(serverData::Account& account, const Day& today,
                     clientToServerMsg::AwardResponse& response);
void takeVoyage(serverData::Account& account, const Day& today,
                const clientToServerMsg::InfiniteModeWin& report);
