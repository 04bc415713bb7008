#include "tools/servers/store.h"

#include "app/models/paymentType.h"
#include "app/network/rpcEnum.h"
#include "tools/servers/synchronize.h"

#include <ctime>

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
    account.set_ordercount(account.ordercount() + 1);
    const std::string order =
        "bought_" + std::to_string(account.accountid()) + "-" + std::to_string(account.ordercount());
    for (int unit = 1; unit <= count; ++unit) {
        commonMessage::Item& item = *response.add_awarditems();
        item.set_itemid(request.itemid());
        item.set_count(1);
        item.set_createtime(std::time(nullptr));
        item.set_type(static_cast<int>(ItemType::SERVER));
        item.set_objectid(order + "_" + std::to_string(unit));
    }
}
