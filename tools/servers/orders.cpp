/*
 * Keeps a player's orders in three lists of the account: unpaid, deliveries and confirmed. A
 * purchase starts in unpaid and moves to deliveries with payOrder, while a reward goes to
 * deliveries at once. confirmOrder moves an order on to confirmed, where its id still prevents a
 * second delivery until remember drops it. An id is thus looked up in the list that fits the step,
 * and a step whose order isn't there changes nothing.
 */
#include "tools/servers/orders.h"

#include "app/models/offers/paymentType.h"

#include <algorithm>
#include <ctime>

using clientToServerMsg::DeliverItemNotify;

namespace {

// The account's id comes first because two accounts can reach the same number: 7 and 1000 give
// "7-1000".
std::string idOf(const serverData::Account& account, int number) {
    return std::to_string(account.accountid()) + "-" + std::to_string(number);
}

DeliverItemNotify makeOrder(serverData::Account& account, const Goods& goods) {
    DeliverItemNotify order;
    order.set_orderid(nextOrderId(account));
    *order.mutable_awarditems() = goods;
    return order;
}

// The result points into the list itself, so it must not be used after the list has changed.
const DeliverItemNotify* find(const google::protobuf::RepeatedPtrField<DeliverItemNotify>& orders,
                              const std::string& orderId) {
    const auto order = std::ranges::find(orders, orderId, &DeliverItemNotify::orderid);
    return order == orders.end() ? nullptr : &*order;
}

} // namespace

std::string addOrder(serverData::Account& account, const Goods& goods, DeliverItemNotify::Deed deed) {
    DeliverItemNotify order = makeOrder(account, goods);
    order.set_deed(deed);
    // The id is read from the stored order, since the local one has been moved from.
    return (*account.add_deliveries() = std::move(order)).orderid();
}

void addOrder(serverData::Account& account, const std::string& orderId, const Goods& goods) {
    // Both lists count: a confirmed order has left deliveries, but its goods must not be sent
    // again.
    if (findConfirmed(account, orderId) || find(account.deliveries(), orderId))
        return;
    DeliverItemNotify& order = *account.add_deliveries();
    order.set_orderid(orderId);
    *order.mutable_awarditems() = goods;
}

void confirmOrder(serverData::Account& account, const std::string& orderId) {
    auto& orders = *account.mutable_deliveries();
    const auto order = std::ranges::find(orders, orderId, &DeliverItemNotify::orderid);
    if (order == orders.end())
        return;
    // Copied before the erase, which ends the life of the element that `order` points to.
    remember(*account.mutable_confirmed(), *account.mutable_confirmedtimes()) = *order;
    orders.erase(order);
}

const DeliverItemNotify* findConfirmed(const serverData::Account& account, const std::string& orderId) {
    return find(account.confirmed(), orderId);
}

std::string nextOrderId(serverData::Account& account) {
    // Phones ignore ids that they know. Because of the time, servers that were restored from a backup don't
    // use an id twice.
    const auto now = static_cast<int32_t>(std::time(nullptr));
    // Always larger than the last number, even for two orders within a second or after the clock
    // was set back: with a count of 1000, a time of 1000 gives 1001, and a time of 5000 gives
    // 5000.
    account.set_ordercount(std::max(account.ordercount() + 1, now));
    return idOf(account, account.ordercount());
}

bool isForGold(const clientToServerMsg::Purchase& purchase) {
    return purchase.buytype() == static_cast<int>(BuyType::GOLD);
}

std::string addUnpaidOrder(serverData::Account& account, const Goods& goods,
                           const clientToServerMsg::Purchase& purchase) {
    constexpr int MOST_UNPAID = 50; // by then, the player has given up the oldest one
    // New orders are appended, so the oldest are in front. With 50 orders, 50 - 50 + 1 = 1 is
    // deleted, and the new one makes it 50 again.
    if (account.unpaid_size() >= MOST_UNPAID)
        account.mutable_unpaid()->DeleteSubrange(0, account.unpaid_size() - MOST_UNPAID + 1);
    DeliverItemNotify order = makeOrder(account, goods);
    *order.mutable_purchase() = purchase;
    return (*account.add_unpaid() = order).orderid();
}

std::optional<DeliverItemNotify> payOrder(serverData::Account& account, const std::string& orderId,
                                          PaidWith means) {
    auto& unpaid = *account.mutable_unpaid();
    const auto found = std::ranges::find(unpaid, orderId, &DeliverItemNotify::orderid);
    // The means must fit the price: an order for gold leaves that is reported as paid with money
    // gives true != false, and stays unpaid.
    if (found == unpaid.end() || isForGold(found->purchase()) != (means == PaidWith::GOLD_LEAVES))
        return std::nullopt;
    DeliverItemNotify order = *found;
    unpaid.erase(found);
    *account.add_deliveries() = order;
    return order;
}

// Only addUnpaidOrder stores a purchase, and the copies in the later lists keep it. That tells a
// paid order from a reward, before and after its confirmation.
bool isPaid(const serverData::Account& account, const std::string& orderId) {
    const DeliverItemNotify* const waiting = find(account.deliveries(), orderId);
    const DeliverItemNotify* const order = waiting ? waiting : findConfirmed(account, orderId);
    return order && order->has_purchase();
}
