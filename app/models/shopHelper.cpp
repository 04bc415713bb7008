/*
 * Reads the table of things for sale and finds the offer for an item in a store. read() turns each
 * row's codename into an item id through itemConfig(), so the item table has to be loaded first.
 * The constructor also gives BuyStat a way to get codenames, which it needs for its payment
 * points.
 */
#include "app/models/shopHelper.h"

#include "app/config/dataTable.h"
#include "app/models/itemConfig.h"
#include "app/stat/buyStat.h"

#include <fmt/format.h>

#include <algorithm>

template <>
inline constexpr auto enumKeys<StoreType> = std::to_array<EnumKey<StoreType>>({
    {StoreType::GIFT, "GIFT"},
    {StoreType::ITEM, "ITEM"},
    {StoreType::GOLD, "GOLD"},
    {StoreType::USE, "USE"},
    {StoreType::IN_GAME, "IN_GAME"},
    {StoreType::PUSH_GIFT, "PUSH_GIFT"},
});
template <>
inline constexpr auto enumKeys<BuyType> = std::to_array<EnumKey<BuyType>>({
    {BuyType::RMB, "RMB"},
    {BuyType::GOLD, "GOLD"},
    {BuyType::DOLLAR, "DOLLAR"},
});

ShopHelper::ShopHelper() {
    // Looks into the list at each call, so it follows a table that was read again. What isn't sold
    // in that store gets an empty codename.
    buyStat().paymentPointOf = [this](StoreType storeType, int itemId) {
        return getSellConfig(itemId, storeType) ? itemConfig().getById(itemId)->codename : "";
    };
}

void ShopHelper::read() {
    // Keeps a second reading from doubling the rows. Pointers that getSellConfig() gave out before
    // are no longer valid after this.
    item.clear();
    readTable("config/storeConfig.json", [this](const SourceValue& table, Faults& faults) {
        for (const SourceValue& value : table.items) {
            Properties row(value, faults);
            const std::string codename = row.text("item");
            const auto& items = itemConfig().getList();
            const auto sold = std::ranges::find(items, codename, &ItemRow::codename);
            const SellConfig config{
                .itemId = sold == items.end() ? 0 : sold->id,
                .storeType = row.member<StoreType>("store"),
                .buyType = row.member<BuyType>("for", BuyType::GOLD),
                .realPrice = row.whole("price", 1, 1'000'000),
                .discount = row.whole("discount", 1, 100, 100),
                .isSupportedSms = row.truth("canPayBySms"),
            };
            if (config.itemId != 0)
                item.push_back(config);
            else
                row.fault("item", "names no item");
        }
    });
}

const SellConfig* ShopHelper::getSellConfig(int itemId, StoreType storeType) const {
    // The store is compared too, since one item may be sold in several. If a pair is listed twice,
    // the first row wins.
    const auto found = std::ranges::find_if(
        item, [=](const SellConfig& row) { return row.itemId == itemId && row.storeType == storeType; });
    return found == item.end() ? nullptr : &*found;
}

std::string priceText(BuyType buyType, int price) {
    // Dividing by 100.0 keeps the cents: 1250 becomes "12.50" and 5 becomes "0.05".
    return buyType == BuyType::GOLD ? std::to_string(price) : fmt::format("{:.2f}", price / 100.0);
}
