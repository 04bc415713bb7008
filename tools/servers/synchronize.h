// How the test servers combine a phone's data with their own. A star is kept, whichever phone has won it.
#pragma once

#include "messages/client2server.pb.h"
#include "servers/serverData.pb.h"

// Sets what other players see. A name that is too long to be typed is refused.
void setProfile(serverData::Account& account, const std::string& nickname, int headImage);
void synchronize(serverData::Account& account, const clientToServerMsg::SynchronizeRequest& request,
                 clientToServerMsg::SynchronizeResponse& response);
void synchronizeLevels(serverData::Account& account,
                       const clientToServerMsg::SynchronizeLevelRequest& request,
                       clientToServerMsg::SynchronizeLevelResponse& response);
