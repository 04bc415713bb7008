/*
 * Offers the rows of a store table and sells from them in two steps. sell checks a request against
 * the table and leaves an unpaid order with a record of the purchase. takePayment later releases
 * that order and books what the record says: the money, the number bought and the effects on the
 * account. The numbers bought flow back into tell and sell, which lower the limits of the rows by
 * them.
 */
#include "tools/servers/store.h"

#include "app/messages/rpcEnum.h"
#include "app/models/offers/paymentType.h"
#include "tools/servers/gifts.h"
#include "tools/servers/items.h"
#include "tools/servers/orders.h"
#include "tools/servers/sums.h"

#include <algorithm>

using namespace clientToServerMsg;
using serverData::Account;

namespace {

// The privilege pack also raises the limit of energy for good.
void raiseStrength(Account& account, int boughtItem) {
    constexpr int RAISED = 30;
    // Set rather than added, so buying it twice still gives 30.
    if (boughtItem == itemIdOf("chaoZhibao"))
        account.set_maxstrength(RAISED);
}

// With a limit of 3 and 2 bought, 1 is left; with 5 bought, 0 rather than -2. Purchases are
// counted by item, so rows with the same item share their count.
int countLeft(const Account& account, const GetStoreInfoResponse::StoreItem& row) {
    const auto bought = account.bought().find(row.itemid());
    const bool isLimited = row.limitcount() < NO_LIMIT && bought != account.bought().end();
    return isLimited ? std::max(row.limitcount() - bought->second, 0) : row.limitcount();
}

} // namespace

GoodsStore::GoodsStore(bool isSale, GetStoreInfoResponse usedTable) : table(std::move(usedTable)) {
    for (auto& row : *table.mutable_item())
        if (isSale && (row.itemid() == itemIdOf("jia5Bu") || row.itemid() == itemIdOf("buTi"))) {
            // Based on the original price, so a row that is already reduced isn't halved twice. As
            // sell compares with this table, the sale price is also the one that a phone has to
            // offer.
            row.set_realprice(row.originalprice() / 2);
            row.set_discount(50);
        }
}

void GoodsStore::tell(const Account& account, GetStoreInfoResponse& response) const {
    // Only the answer gets the lowered limits. The table keeps the full ones, from which countLeft
    // subtracts.
    response = table;
    for (auto& row : *response.mutable_item())
        row.set_limitcount(countLeft(account, row));
}

void GoodsStore::sell(Account& account, const BuyItemRequest& request, BuyItemResponse& response) const {
    const auto row = std::ranges::find_if(table.item(), [&](const auto& sold) {
        return sold.itemid() == request.itemid() && sold.storetype() == request.storetype();
    });
    const int count = request.buycount();
    // The phone states the price that it has shown, so one with an outdated table is refused
    // instead of charged differently. 3 pieces at 20 need a total of 60.
    if (row == table.item().end() || request.buytype() != row->buytype() ||
        request.realprice() != row->realprice() || count < 1 || count > countLeft(account, *row) ||
        request.totalprice() != row->realprice() * count)
        return response.set_errorcode(static_cast<int>(ErrorCode::NOT_AVAILABLE));
    // Comes after the checks, so a refused request leaves the account as it was.
    takeClaims(account, request.phone(), request.goldsync());
    Goods goods;
    for (const commonMessage::AwardItem& award : row->award())
        addGoods(goods, award.itemid(), award.count() * count);
    // Kept with the order, since the request is gone when the payment arrives.
    Purchase purchase;
    purchase.set_itemid(row->itemid());
    purchase.set_storetype(row->storetype());
    purchase.set_buytype(row->buytype());
    purchase.set_buycount(count);
    purchase.set_realprice(row->realprice());
    purchase.set_totalprice(request.totalprice());
    purchase.set_discount(row->discount());
    response.set_orderid(addUnpaidOrder(account, goods, purchase));
    if (isForGold(purchase)) // the phone pays when it receives them, and both or neither happens
        *response.mutable_awarditems() = goods;
}

// Can be called again for the same order: the first call moves it out of the unpaid ones and books
// it, and a later one finds it paid and returns true without booking anything.
bool takePayment(Account& account, const std::string& orderId, PaidWith means) {
    const auto order = payOrder(account, orderId, means);
    if (!order)
        return isPaid(account, orderId);
    const Purchase& purchase = order->purchase();
    // Gold leaves don't count here, only money.
    if (means == PaidWith::MONEY)
        account.set_payamount(account.payamount() + purchase.totalprice());
    (*account.mutable_bought())[purchase.itemid()] += purchase.buycount();
    if (purchase.storetype() == static_cast<int>(StoreType::PUSH_GIFT))
        endOffer(account);
    raiseStrength(account, purchase.itemid());
    return true;
}
