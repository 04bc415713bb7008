// How the test servers bring a phone's data and their own together: whichever phone won a star, it stays.
#pragma once

#include "messages/client2server.pb.h"
#include "servers/serverData.pb.h"

// Gold leaves that a phone has found on boards: each can be found once.
void takeClaims(serverData::Account& account, const commonMessage::GoldSync& claims);

void synchronize(serverData::Account& account, const clientToServerMsg::SynchronizeRequest& request,
                 clientToServerMsg::SynchronizeResponse& response);
void synchronizeLevels(serverData::Account& account,
                       const clientToServerMsg::SynchronizeLevelRequest& request,
                       clientToServerMsg::SynchronizeLevelResponse& response);
