// What the game sells, where, and for how much. The server tells it; the phone keeps the last answer, and has
// a first one from the package.
#pragma once

#include "app/boot/bootloader.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/offers/paymentType.h"

#include <map>
#include <string>
#include <vector>

namespace clientToServerMsg {
class GetStoreInfoResponse;
}

struct SellConfig {
    int itemId = 0;
    StoreType storeType = StoreType::ITEM;
    BuyType buyType = BuyType::GOLD;
    int realPrice = 0;     // of one: gold leaves, or cents
    int originalPrice = 0; // before the discount
    int discount = 100;    // percent of the full price
    int limitCount = 99;   // the most that the player may buy
    bool isSupportedSms = false;
    std::vector<AwardItem> award = {}; // what one of it gives

    bool isForMoney() const { return buyType != BuyType::GOLD; }
};

// The tabs of the shop.
enum class ShopPage { LIBAO = 1, DAOJU = 2, DIAMOND = 3 }; // packs, items, gold leaves

class ShopHelper final : public Current<ShopHelper> {
public:
    ShopHelper();

    // Asks the server. Without its answer all stays as it is.
    void sync();

    const SellConfig* getSellConfig(int itemId, StoreType storeType) const; // or null
    // In the order in which the shop shows them.
    std::vector<SellConfig> getItemByStoreType(StoreType storeType) const;

    std::vector<SellConfig> item; // all of them
    bool isMiguPossible = true;   // the server lets players pay by text message

private:
    void readPoints();
    void load();
    void take(const clientToServerMsg::GetStoreInfoResponse& store);
    Files::Path cache() const;

    std::map<std::pair<StoreType, int>, std::string> points; // payment points, for the reports of purchases
    Connection reading = bootloader().readAssets([this] {
        readPoints();
        load();
    });
};
inline ShopHelper& shopHelper() {
    return ShopHelper::alive();
}

// "40" gold leaves, or "0.99" for 99 cents
std::string priceText(BuyType buyType, int price);
