#include "tools/servers/orders.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>

using clientToServerMsg::DeliverItemNotify;

namespace {

std::string idOf(const serverData::Account& account, int number) {
    return std::to_string(account.accountid()) + "-" + std::to_string(number);
}

DeliverItemNotify makeOrder(serverData::Account& account, const Goods& goods) {
    // Phones ignore ids that they know. Because of the time, servers that were restored from a backup don't
    // use an id twice.
    const auto now = static_cast<int32_t>(std::time(nullptr));
    account.set_ordercount(std::max(account.ordercount() + 1, now));
    DeliverItemNotify order;
    order.set_orderid(idOf(account, account.ordercount()));
    *order.mutable_awarditems() = goods;
    return order;
}

} // namespace

std::string addOrder(serverData::Account& account, const Goods& goods, DeliverItemNotify::Deed deed) {
    DeliverItemNotify order = makeOrder(account, goods);
    order.set_deed(deed);
    return (*account.add_deliveries() = std::move(order)).orderid();
}

void confirmOrders(serverData::Account& account, const google::protobuf::RepeatedPtrField<std::string>& ids) {
    auto& orders = *account.mutable_deliveries();
    orders.erase(std::remove_if(orders.begin(), orders.end(),
                                [&](const auto& order) {
                                    return std::find(ids.begin(), ids.end(), order.orderid()) != ids.end();
                                }),
                 orders.end());
}

std::string addUnpaidOrder(serverData::Account& account, const Goods& goods,
                           const clientToServerMsg::Purchase& purchase) {
    DeliverItemNotify order = makeOrder(account, goods);
    *order.mutable_purchase() = purchase;
    return (*account.add_unpaid() = order).orderid();
}

std::optional<DeliverItemNotify> payOrder(serverData::Account& account, const std::string& orderId) {
    auto& unpaid = *account.mutable_unpaid();
    const auto found = std::ranges::find(unpaid, orderId, &DeliverItemNotify::orderid);
    if (found == unpaid.end())
        return std::nullopt;
    DeliverItemNotify order = *found;
    unpaid.erase(found);
    *account.add_deliveries() = order;
    return order;
}

bool hasOrdered(const serverData::Account& account, const std::string& orderId) {
    const int number = std::atoi(orderId.substr(orderId.find('-') + 1).c_str());
    return number > 0 && number <= account.ordercount() && orderId == idOf(account, number);
}
