// How the test servers combine a phone's data with their own. A star is kept, whichever phone has won it.
#pragma once

#include "messages/client2server.pb.h"
#include "servers/serverData.pb.h"

void synchronize(serverData::Account& account, const clientToServerMsg::SynchronizeRequest& request,
                 clientToServerMsg::SynchronizeResponse& response);
void synchronizeLevels(serverData::Account& account,
                       const clientToServerMsg::SynchronizeLevelRequest& request,
                       clientToServerMsg::SynchronizeLevelResponse& response);
