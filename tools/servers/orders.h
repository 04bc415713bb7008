// Goods for a player, for a paid order or a claimed reward. An answer can get lost, and a phone can be
// switched off. So each order is sent again after every login and every synchronisation, until a phone has
// confirmed its id.
//
//     response.set_orderid(addOrder(account, goods)); // the answer to a claim also contains the goods
#pragma once

#include "servers/serverData.pb.h"
#include "tools/servers/items.h"

#include <optional>
#include <string>

// Returns the id of the order.
std::string addOrder(serverData::Account& account, const Goods& goods,
                     clientToServerMsg::DeliverItemNotify::Deed deed = {});
void confirmOrders(serverData::Account& account, const google::protobuf::RepeatedPtrField<std::string>& ids);

// Adds an order that is only sent after it was paid.
std::string addUnpaidOrder(serverData::Account& account, const Goods& goods,
                           const clientToServerMsg::Purchase& purchase);
// Marks the order as paid, so that it is sent from now on. Empty when no order with this id is waiting for
// its payment.
std::optional<clientToServerMsg::DeliverItemNotify> payOrder(serverData::Account& account,
                                                             const std::string& orderId);
// Also true for orders that have been paid or confirmed.
bool hasOrdered(const serverData::Account& account, const std::string& orderId);
