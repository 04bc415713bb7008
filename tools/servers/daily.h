// The weeks of the sign-in, the tasks, and the awards for stars. The tables of the game describe them.
#pragma once

#include "servers/serverData.pb.h"
#include "tools/servers/calendar.h"

void tellSignin(serverData::Account& account, const Day& today,
                clientToServerMsg::GetSigninInfo2Response& response);
void giveSigninAward(serverData::Account& account, const Day& today,
                     const clientToServerMsg::GetSigninAward2Request& request,
                     clientToServerMsg::GetSigninAward2Response& response);
// The price of a missed day when this order has made up for one, otherwise 0. The servers take it, not the
// phone.
int priceOfDay(const serverData::Account& account, const std::string& orderId);

void tellTasks(serverData::Account& account, const Day& today,
               clientToServerMsg::GetTaskListResponse& response);
void giveTaskReward(serverData::Account& account, const Day& today,
                    const clientToServerMsg::GetTaskRewardRequest& request,
                    clientToServerMsg::GetTaskRewardResponse& response);

void giveStarAward(serverData::Account& account, const clientToServerMsg::StarAwardRequest& request,
                   clientToServerMsg::AwardResponse& response);

// Makes a player who has been here for some days: he has missed two days of the week, claimed some rewards,
// and can claim two awards for stars.
void liveThroughDays(serverData::Account& account, const Day& today);
