#include "app/models/account/playerSync.h"

#include "app/config/itemConfig.h"
#include "app/models/account/accountSum.h"
#include "app/models/account/messageRecords.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <algorithm>
#include <cstddef>
#include <utility>

namespace {

template <typename Value>
void takeUnlessChanged(Value& now, const Value& told, Value&& answer) {
    if (now == told)
        now = std::move(answer);
}

template <typename Value>
void forget(std::vector<Value>& news, const std::vector<Value>& told) {
    std::erase_if(news, [&](const Value& each) { return std::ranges::find(told, each) != told.end(); });
}

void setSum(PlayerRecord& player, AccountSum sum) {
    player.gold = sum.gold;
    player.silver = sum.silver;
    player.items = std::move(sum.items);
}

} // namespace

void tellPlayer(const PlayerRecord& player, clientToServerMsg::SynchronizeRequest& request) {
    request.set_gold(player.gold);
    request.set_silver(player.silver);
    request.set_headimage(player.headImage);
    request.set_nickname(player.nickname);
    request.set_needserverdata(player.needServerData);
    toMessages(player.items, *request.mutable_items());
    toMessages(player.usedItems, *request.mutable_useditems());
    for (const int cdkey : player.clientGold)
        request.mutable_goldsync()->add_clientgold()->set_cdkey(cdkey);
    for (const std::string& orderId : player.receivedOrders)
        request.add_receivedorders(orderId);
    for (const std::string& orderId : player.repeatedOrders)
        request.add_repeatedorders(orderId);
    request.set_phone(player.phone);
    request.set_number(player.syncNumber);
    if (player.agreedSum)
        toMessage(*player.agreedSum, *request.mutable_agreedsum());
    toFlags(player.usedCdkeys, *request.mutable_usedcdkeys());
    if (!player.formerReport.empty())
        request.mutable_former()->ParseFromString(player.formerReport);
}

void takeOver(PlayerRecord& player, const PlayerRecord& told, PlayerRecord answer) {
    setSum(player, withChange(*answer.agreedSum, sumOf(told), sumOf(player)));
    player.agreedSum = std::move(answer.agreedSum);
    takeUnlessChanged(player.headImage, told.headImage, std::move(answer.headImage));
    takeUnlessChanged(player.nickname, told.nickname, std::move(answer.nickname));
    takeUnlessChanged(player.maxStrength, told.maxStrength, std::move(answer.maxStrength));
    player.payAmount = answer.payAmount;
    player.needServerData = false;
    player.formerReport.clear();

    // The server now knows the used items and claimed keys that it was told about. New ones were only added
    // at the end of these lists, so the told ones are removed from the front.
    for (const auto& [itemId, items] : told.usedItems) {
        std::vector<ItemRecord>& used = player.usedItems[itemId];
        used.erase(used.begin(),
                   used.begin() + static_cast<std::ptrdiff_t>(std::min(items.size(), used.size())));
    }
    std::erase_if(player.usedItems, [](const auto& entry) { return entry.second.empty(); });
    forget(player.receivedOrders, told.receivedOrders);
    forget(player.repeatedOrders, told.repeatedOrders);
    forget(player.clientGold, told.clientGold);

    player.usedCdkeys.merge(answer.usedCdkeys); // a leaf that was found once can't be found again
}

void startAsCopy(PlayerRecord& player) {
    clientToServerMsg::SynchronizeRequest report;
    tellPlayer(player, report);
    report.set_copytime(engine().clock->seconds());
    player.formerReport = report.SerializeAsString();
    player.phone.clear();
    player.receivedOrders.clear();
    player.clientGold.clear();
}

void bringAlong(PlayerRecord& player, PlayerRecord other) {
    AccountSum before = other.agreedSum.value_or(sumOf(other));
    for (const int cdkey : other.clientGold)
        if (player.usedCdkeys.insert(cdkey).second)
            player.clientGold.push_back(cdkey);
        else
            before.gold += itemConfig().goldAward(cdkey); // found in both records
    if (!player.newbieGift.isGetFirst)
        player.newbieGift = other.newbieGift;
    else if (other.newbieGift.isGetFirst)
        for (auto& [itemId, units] : other.items)
            std::erase_if(units,
                          [](const ItemRecord& unit) { return unit.objectId.starts_with(FIRST_GIFT_ORDER); });
    for (const std::string& orderId : other.receivedOrders)
        if (std::ranges::find(player.receivedOrders, orderId) == player.receivedOrders.end())
            player.receivedOrders.push_back(orderId);
    setSum(player, withChange(sumOf(player), before, sumOf(other)));
}
