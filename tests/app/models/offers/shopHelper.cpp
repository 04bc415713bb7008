// Tests what the game sells, and where the store comes from.

#include "app/models/offers/shopHelper.h"

#include "app/config/buyitemConfig.h"
#include "app/config/itemConfig.h"
#include "app/network/rpcService.h"
#include "engine/files/files.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

#include <set>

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

// What the contents of a row would cost one by one; 0 when the shop doesn't sell all of them.
int worthOf(const SellConfig& row) {
    int worth = 0;
    for (const AwardItem& award : row.award) {
        const SellConfig* const single = shopHelper().getSellConfig(award.itemId, StoreType::ITEM);
        if (!single)
            return 0;
        worth += single->realPrice * award.count;
    }
    return worth;
}

TEST_F(StoreTest, ThePackagedStoreIsHonest) {
    std::set<std::pair<StoreType, int>> sold;
    for (const SellConfig& row : shopHelper().item) {
        const ItemRow& item = *itemConfig().getById(row.itemId);
        SCOPED_TRACE(item.codename);
        EXPECT_TRUE(sold.emplace(row.storeType, row.itemId).second) << "it stands there twice";
        EXPECT_NE(item.gpid.empty(), row.isForMoney()) << "the phone's store has to know it";
        // The discount that is shown must be the real one.
        EXPECT_NEAR(row.realPrice, row.originalPrice * row.discount / 100.0, row.originalPrice * 0.02);
        if (row.discount < 100 && !row.isForMoney())
            EXPECT_EQ(row.originalPrice, worthOf(row));
    }
    for (const StoreType store : {StoreType::GIFT, StoreType::ITEM, StoreType::GOLD, StoreType::USE,
                                  StoreType::IN_GAME, StoreType::PUSH_GIFT})
        EXPECT_FALSE(shopHelper().getItemByStoreType(store).empty()) << static_cast<int>(store);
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

    // The next start must read the saved store, unless the file is damaged. Unchanged prices aren't written
    // again.
    const Files::Path cache = machine.files.writable / "config/clientStoreData.sd";
    shopHelper().sync();
    EXPECT_TRUE(machine.files.exists(cache));
    EXPECT_FALSE(machine.files.exists(cache.string() + ".before"));
    for (const bool isDamaged : {false, true}) {
        if (isDamaged)
            machine.files.write(cache, "");
        const ShopHelper next;
        EXPECT_EQ(next.item.size(), isDamaged ? packaged : 1);
    }
}

} // namespace
