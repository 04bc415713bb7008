// Goods for a player, for a paid order or a claimed reward. An answer can get lost, and a phone can be
// switched off. So each order is sent again after every login and every synchronisation, until a phone has
// confirmed its id.
//
//     response.set_orderid(addOrder(account, goods)); // the answer to a claim also contains the goods
#pragma once

#include "app/models/account/playerRecord.h"
#include "servers/serverData.pb.h"
#include "tools/servers/items.h"

#include <algorithm>
#include <ctime>
#include <optional>
#include <string>

// Adds an entry to a list of orders that are remembered for a while. `times` tells when each one was added.
template <typename List>
auto& remember(List& list, google::protobuf::RepeatedField<int64_t>& times) {
    const int64_t now = std::time(nullptr);
    times.Resize(list.size(), now); // older servers wrote no times
    const auto recent = std::ranges::lower_bound(times, now - KnownOrder::MEMORY);
    list.DeleteSubrange(0, static_cast<int>(recent - times.begin()));
    times.erase(times.begin(), recent);
    times.Add(now);
    return *list.Add();
}

// Returns the id of the order.
std::string addOrder(serverData::Account& account, const Goods& goods,
                     clientToServerMsg::DeliverItemNotify::Deed deed = {});
// Adds an order whose id is given. An order that exists already isn't added again.
void addOrder(serverData::Account& account, const std::string& orderId, const Goods& goods);
// Stops sending an order whose goods a phone has received. The order is remembered, since another phone may
// have received the goods as well.
void confirmOrder(serverData::Account& account, const std::string& orderId);
const clientToServerMsg::DeliverItemNotify*
findConfirmed(const serverData::Account& account,
              const std::string& orderId); // null when there is none
// Returns an id for goods that are only sent with the answer.
std::string nextOrderId(serverData::Account& account);

// The phone itself pays gold leaves, when it receives the goods.
enum class PaidWith { MONEY, GOLD_LEAVES };
bool isForGold(const clientToServerMsg::Purchase& purchase);

// Adds an order that is only sent after it was paid.
std::string addUnpaidOrder(serverData::Account& account, const Goods& goods,
                           const clientToServerMsg::Purchase& purchase);
// Marks the order as paid, so that it is sent from now on. Empty when no order with this id is waiting for
// such a payment.
std::optional<clientToServerMsg::DeliverItemNotify> payOrder(serverData::Account& account,
                                                             const std::string& orderId, PaidWith means);
bool isPaid(const serverData::Account& account, const std::string& orderId);
