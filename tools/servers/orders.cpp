#include "tools/servers/orders.h"

#include <algorithm>

std::string addOrder(serverData::Account& account, const Goods& goods) {
    account.set_ordercount(account.ordercount() + 1);
    clientToServerMsg::DeliverItemNotify& order = *account.add_deliveries();
    order.set_orderid(std::to_string(account.accountid()) + "-" + std::to_string(account.ordercount()));
    *order.mutable_awarditems() = goods;
    return order.orderid();
}

void confirmOrders(serverData::Account& account, const google::protobuf::RepeatedPtrField<std::string>& ids) {
    auto& orders = *account.mutable_deliveries();
    orders.erase(std::remove_if(orders.begin(), orders.end(),
                                [&](const auto& order) {
                                    return std::find(ids.begin(), ids.end(), order.orderid()) != ids.end();
                                }),
                 orders.end());
}
