// What the players have built. Of two phones that play for one account, the further one counts.
#pragma once

#include "messages/client2server.pb.h"
#include "servers/serverData.pb.h"

void synchronizeCities(serverData::Account& account,
                       const clientToServerMsg::SynchronizeCityInfoRequest& request,
                       clientToServerMsg::SynchronizeCityInfoResponse& response);
