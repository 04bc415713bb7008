// What the game sells, where, and for how much: the table `config/storeConfig.json` of the assets.
#pragma once

#include "app/boot/bootloader.h"
#include "app/models/paymentType.h"

#include <string>
#include <vector>

struct SellConfig {
    int itemId = 0;
    StoreType storeType = StoreType::ITEM;
    BuyType buyType = BuyType::GOLD;
    int realPrice = 0;  // of one: gold leaves, or cents
    int discount = 100; // percent of the full price
    bool isSupportedSms = false;
};

class ShopHelper final : public Current<ShopHelper> {
public:
    ShopHelper();

    const SellConfig* getSellConfig(int itemId, StoreType storeType) const; // or nothing

    std::vector<SellConfig> item; // all of them

private:
    void read();

    Connection reading = bootloader().readAssets([this] { read(); });
};
inline ShopHelper& shopHelper() {
    return ShopHelper::alive();
}

// "40" gold leaves, or "0.99" for 99 cents
std::string priceText(BuyType buyType, int price);
