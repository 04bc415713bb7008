// What the game sells, where, and for how much. The server decides that. The phone keeps the last answer, and
// comes with a first one.
#pragma once

#include "app/boot/readAssets.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/offers/paymentType.h"
#include "engine/files/keptFile.h"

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
    int realPrice = 0;     // for one, in gold leaves or in cents
    int originalPrice = 0; // before the discount
    int discount = 100;    // percent of the full price
    static constexpr int NO_LIMIT = 99;
    int limitCount = NO_LIMIT; // the most that the player may buy
    bool isSupportedSms = false;
    std::vector<AwardItem> award = {}; // what the player gets for each one bought

    bool isForMoney() const { return buyType != BuyType::GOLD; }
    bool operator==(const SellConfig& other) const;
};

// The tabs of the shop: packs, items, and gold leaves.
enum class ShopPage { LIBAO = 1, DAOJU = 2, DIAMOND = 3 };

class ShopHelper final : public Current<ShopHelper> {
public:
    ShopHelper();

    // Asks the server. When there is no answer, nothing changes.
    void sync();

    const SellConfig* getSellConfig(int itemId, StoreType storeType) const; // null when it isn't sold there
    // In the order in which the shop shows them.
    std::vector<SellConfig> getItemByStoreType(StoreType storeType) const;

    std::vector<SellConfig> item; // all of them
    // Whether the server allows payment by text message, and through Oppo's payment service.
    bool isMiguPossible = true, isOppoPossible = true;

private:
    void readPoints();
    void load();
    void take(const clientToServerMsg::GetStoreInfoResponse& store);

    KeptFile cache; // the last answer of the server
    // Codenames of the payment points, for the reports of purchases.
    std::map<std::pair<StoreType, int>, std::string> points;
    Connection reading = readAssets([this] {
        readPoints();
        load();
    });
};
inline ShopHelper& shopHelper() {
    return ShopHelper::alive();
}

// For example "40" for gold leaves, or "0.99" for 99 cents.
std::string priceText(BuyType buyType, int price);
