/*
 * Turns the rows of the store's JSON into the message that phones get, and keeps the result for
 * later calls. A first pass reads the rows, and a second one fills in the full prices that rows
 * left open, because the full price of a pack depends on rows that may come after it. Mistakes are
 * collected over the whole table and thrown together, so a table with faults is not returned.
 */
#include "tools/servers/storeTable.h"

#include "app/models/offers/paymentType.h"
#include "tools/servers/assets.h"
#include "tools/servers/items.h"

#include <algorithm>
#include <stdexcept>

using clientToServerMsg::GetStoreInfoResponse;

namespace {

constexpr int MOST = 1'000'000;

void readRow(Properties& row, GetStoreInfoResponse::StoreItem& sold) {
    const std::string item = row.text("item");
    sold.set_itemid(itemIdOf(item));
    if (sold.itemid() == 0)
        row.fault("item", "names no item");
    sold.set_storetype(static_cast<int>(row.member<StoreType>("store")));
    sold.set_buytype(static_cast<int>(row.member<BuyType>("for", BuyType::GOLD)));
    sold.set_realprice(row.whole("price", 1, MOST));
    // 0 means that the row names no full price. read() then has setFullPrice() work it out, once
    // all rows are there.
    sold.set_originalprice(row.whole("list", 1, MOST, 0));
    sold.set_discount(row.whole("discount", 1, 100, 100));
    sold.set_limitcount(row.whole("limit", 1, NO_LIMIT, NO_LIMIT));
    sold.set_issupportedsms(row.truth("sms"));
    row.text("point"); // only used for the reports of purchases
    const auto add = [&](const std::string& codename, int count) {
        commonMessage::AwardItem& award = *sold.add_award();
        award.set_itemid(itemIdOf(codename));
        award.set_count(count);
    };
    // Goods that list no contents are handed out as one piece of the item itself.
    if (!row.has("award"))
        return add(item, 1);
    for (const SourceValue& award : row.entries("award")) {
        if (itemIdOf(award.key) == 0 || award.key == "jinYeZiClient" || !award.isWhole(1, MOST))
            row.fault(award, "is no item that can be sold, or not so many of it");
        add(award.key, static_cast<int>(award.number));
    }
}

// What the contents cost one by one in the shop; 0 when it doesn't sell all of them.
int worth(const GetStoreInfoResponse& store, const GetStoreInfoResponse::StoreItem& offer) {
    int sum = 0;
    for (const commonMessage::AwardItem& award : offer.award()) {
        // The same item may also stand in other parts of the store, but only a row of the item
        // shop tells its single price.
        const auto single = std::ranges::find_if(store.item(), [&](const auto& row) {
            return row.itemid() == award.itemid() && row.storetype() == static_cast<int>(StoreType::ITEM);
        });
        if (single == store.item().end())
            return 0;
        sum += single->realprice() * award.count();
    }
    return sum;
}

// Sets the price before the discount, and for gold also the discount itself: what a pack saves follows from
// the prices of its contents, so it is always true.
void setFullPrice(const GetStoreInfoResponse& store, GetStoreInfoResponse::StoreItem& sold) {
    const int price = sold.realprice();
    // Goods that aren't sold for gold keep the discount of their row: a price of 30 at 50 gives 30
    // * 100 / 50 = 60, and the default of 100 makes both prices equal.
    if (sold.buytype() != static_cast<int>(BuyType::GOLD))
        return sold.set_originalprice(price * 100 / sold.discount());
    const bool isPack = std::ranges::none_of(
        sold.award(), [&](const auto& award) { return award.itemid() == sold.itemid(); });
    // A pack for 60 whose contents cost 100 singly gets the full price 100 and the discount 60.
    // When worth() finds 0 or less than the price, the price itself counts as full, which makes
    // the discount 100.
    const int full = std::max(isPack ? worth(store, sold) : price, price);
    sold.set_originalprice(full);
    sold.set_discount(price * 100 / full);
}

GetStoreInfoResponse read() {
    Faults faults("config/storeConfig.json");
    GetStoreInfoResponse store;
    for (const SourceValue& value : parseSource(readAsset(faults.file), faults).items) {
        Properties row(value, faults);
        readRow(row, *store.add_item());
    }
    for (GetStoreInfoResponse::StoreItem& sold : *store.mutable_item())
        if (sold.originalprice() == 0)
            setFullPrice(store, sold);
    std::string wrong;
    for (const std::string& line : faults.lines)
        wrong += line + "\n";
    if (!wrong.empty())
        throw std::runtime_error(wrong);
    return store;
}

} // namespace

const GetStoreInfoResponse& storeTable() {
    // If read() throws, the static stays unset and the next call reads the file again.
    static const GetStoreInfoResponse TABLE = read();
    return TABLE;
}
