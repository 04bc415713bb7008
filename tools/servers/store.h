// The store. Prices, counts and limits come from its own table; an order that differs is refused.
//
// Gold leaves belong to the phone, which also takes the price off; so an answer that gets lost costs nothing,
// and brings nothing. Goods for money wait until they are paid.
#pragma once

#include "servers/serverData.pb.h"

class GoodsStore {
public:
    // A sale halves the price of more steps and of energy.
    explicit GoodsStore(bool isSale);

    void tell(const serverData::Account& account, clientToServerMsg::GetStoreInfoResponse& response) const;
    void sell(serverData::Account& account, const clientToServerMsg::BuyItemRequest& request,
              clientToServerMsg::BuyItemResponse& response) const;

private:
    clientToServerMsg::GetStoreInfoResponse table;
};

// The payment service says that an order has been paid. It may say so twice. False: there never was one.
bool takePayment(serverData::Account& account, const std::string& orderId);
