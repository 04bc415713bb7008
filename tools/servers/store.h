// The store. It has a table with prices, counts and limits, and refuses orders that don't match.
//
// Gold leaves are kept on the phone, which also pays the price. So if an answer gets lost, the player pays
// nothing and gets nothing. The servers count such a purchase when a phone confirms its order. Goods for real
// money wait for the payment.
#pragma once

#include "servers/serverData.pb.h"
#include "tools/servers/orders.h"
#include "tools/servers/storeTable.h"

class GoodsStore {
public:
    // During a sale, more steps and energy cost half.
    explicit GoodsStore(bool isSale, clientToServerMsg::GetStoreInfoResponse usedTable = storeTable());

    void tell(const serverData::Account& account, clientToServerMsg::GetStoreInfoResponse& response) const;
    void sell(serverData::Account& account, const clientToServerMsg::BuyItemRequest& request,
              clientToServerMsg::BuyItemResponse& response) const;

private:
    clientToServerMsg::GetStoreInfoResponse table;
};

// Called when the payment service or a phone reports that an order was paid, which may happen twice. Returns
// false when there is no such order.
bool takePayment(serverData::Account& account, const std::string& orderId, PaidWith means = PaidWith::MONEY);
