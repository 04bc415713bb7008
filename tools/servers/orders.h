// Goods on their way to a player, for an order that was paid or a reward that was claimed. An answer can get
// lost and a phone can die, so each order is sent again after every login and every synchronisation, until a
// phone has confirmed its id.
//
//     response.set_orderid(addOrder(account, goods)); // the answer to a claim also brings the goods
//     themselves
#pragma once

#include "servers/serverData.pb.h"
#include "tools/servers/items.h"

#include <optional>
#include <string>

// The order's id.
std::string addOrder(serverData::Account& account, const Goods& goods,
                     clientToServerMsg::DeliverItemNotify::Deed deed = {});
void confirmOrders(serverData::Account& account, const google::protobuf::RepeatedPtrField<std::string>& ids);

// These goods set out once they are paid.
std::string addUnpaidOrder(serverData::Account& account, const Goods& goods,
                           const clientToServerMsg::Purchase& purchase);
// The order, which is on its way from now on; nothing when none of that id waits to be paid.
std::optional<clientToServerMsg::DeliverItemNotify> payOrder(serverData::Account& account,
                                                             const std::string& orderId);
// Whatever has become of it.
bool hasOrdered(const serverData::Account& account, const std::string& orderId);
