#include "tools/servers/store.h"

#include "app/models/paymentType.h"
#include "app/network/rpcEnum.h"
#include "tools/servers/items.h"
#include "tools/servers/synchronize.h"

void buyItem(serverData::Account& account, const clientToServerMsg::BuyItemRequest& request,
             clientToServerMsg::BuyItemResponse& response) {
    constexpr int MOST = 1000; // in one order
    const int count = request.buycount();
    if (request.buytype() != static_cast<int>(BuyType::GOLD) || count < 1 || count > MOST ||
        request.totalprice() != int64_t{request.realprice()} * count)
        return response.set_errorcode(static_cast<int>(ErrorCode::NOT_AVAILABLE));
    takeClaims(account, request.goldsync());
    if (request.storetype() == static_cast<int>(StoreType::USE))
        return; // the phone has used it when it hears of it
    addGoods(*response.mutable_awarditems(), request.itemid(), count);
}
