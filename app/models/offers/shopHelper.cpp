/*
 * Holds the list of what is sold, from three sources: the cached store, the packaged one when
 * there is no cached one, and the server's reply. All of them pass through `take`, which drops
 * rows that this game can't sell and converts the others. A reply is also cached for the next
 * start and announced by an event, while `load` announces nothing. The payment points come
 * separately from a table and are looked up by place of sale and item.
 */
#include "app/models/offers/shopHelper.h"

#include "app/config/dataTable.h"
#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/models/reports/buyStat.h"
#include "app/network/rpcService.h"
#include "app/sdk/deviceFacts.h"
#include "base/log.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <fmt/format.h>

#include <algorithm>
#include <tuple>

using clientToServerMsg::GetStoreInfoRequest;
using clientToServerMsg::GetStoreInfoResponse;

namespace {

constexpr auto PACKAGED = "config/clientStoreData.sd";
// One limit for both kinds of price: 1,000,000 gold, or 10,000.00 in real money, which is counted
// in cents.
constexpr int DEAREST = 1'000'000;

// A value without a key isn't a member: `StoreType` has 1 to 6, so 7 is refused.
template <typename Enum>
bool isMember(int value) {
    return !keyOf(static_cast<Enum>(value)).empty();
}

// What later code relies on: known items, valid enum values for the casts, prices from 1 to the
// limit, and a discount from 1 to 100 percent.
bool isPossible(const GetStoreInfoResponse::StoreItem& row) {
    const auto isPrice = [](int price) { return price > 0 && price <= DEAREST; };
    return itemConfig().getById(row.itemid()) && isMember<StoreType>(row.storetype()) &&
           isMember<BuyType>(row.buytype()) && isPrice(row.realprice()) && isPrice(row.originalprice()) &&
           row.discount() > 0 && row.discount() <= 100 &&
           std::ranges::all_of(row.award(), [](const commonMessage::AwardItem& award) {
               return itemConfig().getById(award.itemid()) && award.count() > 0;
           });
}

// A damaged file can be read as a store without any items, so such a store is refused.
std::optional<GetStoreInfoResponse> readStore(std::string_view bytes) {
    GetStoreInfoResponse store;
    const bool isRead = store.ParseFromArray(bytes.data(), static_cast<int>(bytes.size()));
    return isRead && store.item_size() > 0 ? std::optional(std::move(store)) : std::nullopt;
}

// Only for rows that `isPossible` has accepted, since the casts check nothing.
SellConfig fromMessage(const GetStoreInfoResponse::StoreItem& row) {
    SellConfig config{
        .itemId = row.itemid(),
        .storeType = static_cast<StoreType>(row.storetype()),
        .buyType = static_cast<BuyType>(row.buytype()),
        .realPrice = row.realprice(),
        .originalPrice = row.originalprice(),
        .discount = row.discount(),
        .limitCount = row.limitcount(),
        .isSupportedSms = row.issupportedsms(),
    };
    for (const commonMessage::AwardItem& award : row.award())
        config.award.push_back({award.itemid(), award.count()});
    return config;
}

} // namespace

// Two offers are equal when all simple values agree and the awards match one by one in id and
// count. The same awards in another order make a different offer.
bool SellConfig::operator==(const SellConfig& other) const {
    const auto values = [](const SellConfig& row) {
        return std::tuple(row.itemId, row.storeType, row.buyType, row.realPrice, row.originalPrice,
                          row.discount, row.limitCount, row.isSupportedSms);
    };
    const auto goods = [](const AwardItem& one) { return std::pair(one.itemId, one.count); };
    return values(*this) == values(other) && std::ranges::equal(award, other.award, {}, goods, goods);
}

// The cached store has the packaged one's relative path, below the writable folder. The cache
// checks bytes with `readStore`, the same test that `load` applies.
ShopHelper::ShopHelper()
    : cache(engine().files, engine().files.writable / PACKAGED,
            [](std::string_view bytes) { return readStore(bytes).has_value(); }) {
    // Looks into `points` at each call, so it may be installed before `readPoints` has filled
    // them. Without an entry the point is empty.
    buyStat().paymentPointOf = [this](StoreType storeType, int itemId) {
        const auto found = points.find({storeType, itemId});
        return found == points.end() ? "" : found->second;
    };
}

void ShopHelper::readPoints() {
    points.clear();
    readTable("config/storeConfig.json", [this](const SourceValue& table, Faults& faults) {
        for (const SourceValue& value : table.items) {
            Properties row(value, faults);
            row.ignoreRest(); // the rest of the row is for the servers, from which the store comes
            const std::string item = row.text("item");
            // Rows for items that this game doesn't know are skipped. The codename is passed along
            // as the fallback for a row without a point.
            if (const ItemRow* const sold = itemConfig().getByCodename(item))
                points[{row.member<StoreType>("store"), sold->id}] = row.text("point", item);
        }
    });
}

// ---- What is sold ----

void ShopHelper::load() {
    // The packaged file is read only when the cache has nothing.
    const auto packaged = cache.content() ? std::nullopt : engine().files.read(PACKAGED);
    // If neither file can be had, no bytes are parsed, which gives no items and so no store. The
    // list then stays as it was.
    if (const auto store = readStore(cache.content() ? *cache.content() : packaged.value_or("")))
        take(*store);
    else
        logLine("There is no store");
}

// Replaces the whole list, so pointers from `getSellConfig` end here. A bad row costs only itself,
// not the rest of the store.
void ShopHelper::take(const GetStoreInfoResponse& store) {
    item.clear();
    for (const GetStoreInfoResponse::StoreItem& row : store.item())
        if (isPossible(row))
            item.push_back(fromMessage(row));
        else
            logLine("The store can't sell " + row.ShortDebugString());
}

void ShopHelper::sync() {
    GetStoreInfoRequest request;
    request.set_placeholder(1);
    request.set_iccid(deviceFacts().iccid);
    rpcService().ask(rpc::getStoreInfo, request, [this](const GetStoreInfoResponse& reply) {
        if (errorCodeOf(reply) != ErrorCode::SUCCESS)
            return;
        GetStoreInfoResponse store;
        // Rows with a limit of 0 are left out before the store is used and cached, so the next
        // start sees the same selection.
        for (const GetStoreInfoResponse::StoreItem& row : reply.item())
            if (row.limitcount() > 0)
                *store.add_item() = row;
        take(store);
        // A reply that doesn't mention the service counts as open; only an explicit no closes it.
        isMiguPossible = !reply.has_migucharge() || reply.migucharge().isopen();
        isOppoPossible = !reply.has_oppocharge() || reply.oppocharge().isopen();
        // Caches the server's rows, including those that `take` refused. They are checked again
        // when loaded.
        cache.save(store.SerializeAsString());
        eventBus().dispatch(eventType::shop_config_update);
    });
}

// The same item can be sold in several places, so both values are needed to find it. The result
// points into the list and is good until the next `take`.
const SellConfig* ShopHelper::getSellConfig(int itemId, StoreType storeType) const {
    const auto found = std::ranges::find_if(
        item, [=](const SellConfig& row) { return row.itemId == itemId && row.storeType == storeType; });
    return found == item.end() ? nullptr : &*found;
}

std::vector<SellConfig> ShopHelper::getItemByStoreType(StoreType storeType) const {
    std::vector<SellConfig> rows;
    std::ranges::copy_if(item, std::back_inserter(rows),
                         [=](const SellConfig& row) { return row.storeType == storeType; });
    // Rows with the same `order` keep the store's sequence. The item is looked up without a null
    // check, because `take` admits only known ones.
    std::ranges::stable_sort(rows, {},
                             [](const SellConfig& row) { return itemConfig().getById(row.itemId)->order; });
    return rows;
}

// Gold is a plain number, other money is in cents: 1250 becomes "1250" or "12.50". The currency
// sign isn't included.
std::string priceText(BuyType buyType, int price) {
    return buyType == BuyType::GOLD ? std::to_string(price) : fmt::format("{:.2f}", price / 100.0);
}
