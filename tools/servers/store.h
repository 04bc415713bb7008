// The store, as far as its goods cost gold leaves. Those belong to the phone, which also takes the price off;
// so an answer that gets lost costs nothing, and brings nothing.
#pragma once

#include "messages/client2server.pb.h"
#include "servers/serverData.pb.h"

void buyItem(serverData::Account& account, const clientToServerMsg::BuyItemRequest& request,
             clientToServerMsg::BuyItemResponse& response);
