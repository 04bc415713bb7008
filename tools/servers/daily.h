// What comes day by day, and what much playing brings: the weeks of the sign-in, tasks, and awards for stars.
// The tables of the game say what there is.
#pragma once

#include "servers/serverData.pb.h"
#include "tools/servers/calendar.h"

void tellSignin(serverData::Account& account, const Day& today,
                clientToServerMsg::GetSigninInfo2Response& response);
void giveSigninAward(serverData::Account& account, const Day& today,
                     const clientToServerMsg::GetSigninAward2Request& request,
                     clientToServerMsg::GetSigninAward2Response& response);
// What made-up days cost, by the orders that a phone still names: it goes on until an answer has told it of
// its gold, so the price is off that gold once, whatever gets lost.
int64_t priceOfDays(const serverData::Account& account,
                    const google::protobuf::RepeatedPtrField<std::string>& orderIds);

void tellTasks(serverData::Account& account, const Day& today,
               clientToServerMsg::GetTaskListResponse& response);
void giveTaskReward(serverData::Account& account, const Day& today,
                    const clientToServerMsg::GetTaskRewardRequest& request,
                    clientToServerMsg::GetTaskRewardResponse& response);

void giveStarAward(serverData::Account& account, const clientToServerMsg::StarAwardRequest& request,
                   clientToServerMsg::AwardResponse& response);

// Makes somebody who has been here for days: two of the week were missed, some rewards were claimed, and two
// awards for stars wait.
void liveThroughDays(serverData::Account& account, const Day& today);
