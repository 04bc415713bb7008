// What the game sells, and where that comes from.

#include "app/models/offers/shopHelper.h"

#include "app/config/buyitemConfig.h"
#include "app/config/itemConfig.h"
#include "app/network/rpcService.h"
#include "engine/files/files.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

using clientToServerMsg::GetStoreInfoResponse;

namespace {

class StoreTest : public WindowTest {
protected:
    StoreTest() {
        rpcService().standIn = [this](const RpcService::Question& question) {
            static_cast<GetStoreInfoResponse&>(*question.reply) = reply;
            question.answer();
        };
    }
    GetStoreInfoResponse::StoreItem& offer(const char* item, int price, int limit = 99) {
        GetStoreInfoResponse::StoreItem& row = *reply.add_item();
        row.set_itemid(itemConfig().idEnum(item));
        row.set_storetype(static_cast<int>(StoreType::ITEM));
        row.set_buytype(static_cast<int>(BuyType::GOLD));
        row.set_realprice(price);
        row.set_originalprice(price);
        row.set_discount(100);
        row.set_limitcount(limit);
        return row;
    }

    GetStoreInfoResponse reply;
};

TEST_F(StoreTest, ThePackageSellsThisWhere) {
    const struct {
        StoreType store;
        std::vector<std::string> items; // with their prices, in the shop's order
    } cases[] = {
        {StoreType::GIFT, {"chaoZhibao 99", "changWanbao 190", "chuangGuanbao 360"}},
        {StoreType::ITEM,
         {"chongPai 20", "zhongTi 20", "daTi 110", "muChui 30", "jiaoHuan 30", "houTui 20", "jia5Bu 40",
          "huoJian 30", "lvYeZi 30", "daTidazhe 88", "muChuidazhe 24", "huoJiandazhe 24"}},
        {StoreType::GOLD,
         {"diamond380 999", "diamond35 99", "diamond180 499", "diamond800 1999", "diamond2200 4999",
          "diamond5000 9999"}},
        {StoreType::USE, {"buTi 2"}},
        {StoreType::IN_GAME,
         {"houTui 20", "jia5Bu 40", "chongPai3 48", "jiaoHuan2 48", "muChui3 72", "huoJian2 48"}},
    };
    for (const auto& [store, items] : cases) {
        std::vector<std::string> sold;
        for (const SellConfig& row : shopHelper().getItemByStoreType(store))
            sold.push_back(itemConfig().getById(row.itemId)->codename + " " + std::to_string(row.realPrice));
        EXPECT_EQ(sold, items);
    }
    for (const SellConfig& row : shopHelper().item) {
        const ItemRow& item = *itemConfig().getById(row.itemId);
        EXPECT_NE(item.gpid.empty(), row.isForMoney())
            << item.codename << ": the phone's store has to know it";
    }
}

TEST_F(StoreTest, OnlyAGoodAnswerReplacesTheStore) {
    const size_t packaged = shopHelper().item.size();
    reply.set_errorcode(static_cast<int>(ErrorCode::NOT_AVAILABLE));
    shopHelper().sync();
    EXPECT_EQ(shopHelper().item.size(), packaged);

    reply.set_errorcode(0);
    offer("muChui", 25);
    offer("huoJian", 30, 0); // sold out
    offer("jia5Bu", 0);
    offer("houTui", 20).set_itemid(77777);
    offer("jiaoHuan", 20).set_storetype(9);
    logLines.clear();
    shopHelper().sync();
    ASSERT_EQ(shopHelper().item.size(), 1u);
    EXPECT_EQ(shopHelper().item[0].realPrice, 25);
    EXPECT_EQ(std::ranges::count_if(
                  logLines, [](const std::string& line) { return line.starts_with("The store can't sell"); }),
              3);

    // The next start knows it, unless the file is damaged.
    const Files::Path cache = machine.files.writable / "config/clientStoreData.sd";
    for (const bool isDamaged : {false, true}) {
        if (isDamaged)
            machine.files.write(cache, "");
        const ShopHelper next;
        EXPECT_EQ(next.item.size(), isDamaged ? packaged : 1);
    }
}

} // namespace
