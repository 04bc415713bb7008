/*
 * Carries changes of a player's gold, silver and items between the phone and the servers by
 * applying the difference between two known states to a third, so that neither side's changes get
 * lost. `tellPlayer` fills a request from a record, and `takeOver` needs that same record again to
 * see what has changed since. `startAnew` turns earlier changes into a serialized report, which
 * `afterReport` applies to a sum and `bringAlong` searches for claims. `withChange` gets its
 * arguments in the order base, before, now.
 */
#include "app/models/account/playerSync.h"

#include "app/config/itemConfig.h"
#include "app/models/account/accountSum.h"
#include "app/models/account/messageRecords.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "messages/client2server.pb.h"

#include <algorithm>
#include <cstddef>
#include <utility>

using clientToServerMsg::SynchronizeRequest;

namespace {

// Keeps what was changed on the phone while the answer was under way. `Value` is deduced from
// `answer` too, which must therefore be an rvalue, even for an int.
template <typename Value>
void takeUnlessChanged(Value& now, const Value& told, Value&& answer) {
    if (now == told)
        now = std::move(answer);
}

// Removes told entries wherever they stand and keeps later ones: of 5, 7, 9 with 5, 7 told, 9 is
// left.
template <typename Value>
void forget(std::vector<Value>& news, const std::vector<Value>& told) {
    std::erase_if(news, [&](const Value& each) { return std::ranges::find(told, each) != told.end(); });
}

void setSum(PlayerRecord& player, AccountSum sum) {
    player.gold = sum.gold;
    player.silver = sum.silver;
    player.items = std::move(sum.items);
}

SynchronizeRequest parsed(const std::string& report) {
    SynchronizeRequest message;
    message.ParseFromString(report);
    return message;
}

void tellClaims(const PlayerRecord& player, SynchronizeRequest& request) {
    for (const int cdkey : player.clientGold)
        request.mutable_goldsync()->add_clientgold()->set_cdkey(cdkey);
    for (const std::string& orderId : player.receivedOrders)
        request.add_receivedorders(orderId);
}

// An older game stored no `changeTime`. Of two states that it left behind, the later one is that after which
// more energy has come back. Otherwise it is the one with news, since a backup is often made right after a
// synchronisation.
int64_t guessChangeTime(const PlayerRecord& player) {
    AccountSum now = sumOf(player);
    // The number says nothing about what the player has, so it mustn't make the sums differ. With
    // a recover time of 1000, the result is 1000 for equal sums and 1001 otherwise.
    now.number = player.agreedSum->number;
    return player.lastStrengthRecoverTime + (now == *player.agreedSum ? 0 : 1);
}

// What the phone has done since its last start, as the servers will hear it.
std::string reportOf(const PlayerRecord& player) {
    // `before` becomes what the phone had at its last start. With 100 gold agreed, a former report
    // from 100 to 130 and 120 now, the report goes from 130 to 120: 10 were spent.
    AccountSum before = *player.agreedSum, now = sumOf(player);
    for (const std::string& former : player.formerReports)
        before = afterReport(std::move(before), parsed(former));
    removeCommon(before.items, now.items);
    SynchronizeRequest report;
    report.set_phone(player.phone);
    report.set_number(player.syncNumber);
    report.set_changetime(player.changeTime);
    toMessage(before, *report.mutable_agreedsum());
    report.set_gold(now.gold);
    report.set_silver(now.silver);
    toMessages(now.items, *report.mutable_items());
    tellClaims(player, report);
    return report.SerializeAsString();
}

} // namespace

void tellPlayer(const PlayerRecord& player, SynchronizeRequest& request) {
    request.set_gold(player.gold);
    request.set_silver(player.silver);
    request.set_headimage(player.headImage);
    request.set_nickname(player.nickname);
    request.set_needserverdata(player.needServerData);
    toMessages(player.items, *request.mutable_items());
    toMessages(player.usedItems, *request.mutable_useditems());
    tellClaims(player, request);
    for (const std::string& orderId : player.repeatedOrders)
        request.add_repeatedorders(orderId);
    request.set_phone(player.phone);
    request.set_number(player.syncNumber);
    if (player.agreedSum)
        toMessage(*player.agreedSum, *request.mutable_agreedsum());
    toFlags(player.usedCdkeys, *request.mutable_usedcdkeys());
    request.set_maxstrength(player.maxStrength);
    for (const std::string& report : player.formerReports)
        *request.add_formerreports() = parsed(report);
}

void takeOver(PlayerRecord& player, const PlayerRecord& told, PlayerRecord answer) {
    // With 100 gold told, 90 now and 150 in the answer, the player gets 140. The answer must have
    // a sum, and it is moved away only afterwards.
    setSum(player, withChange(*answer.agreedSum, sumOf(told), sumOf(player)));
    player.agreedSum = std::move(answer.agreedSum);
    takeUnlessChanged(player.headImage, told.headImage, std::move(answer.headImage));
    takeUnlessChanged(player.nickname, told.nickname, std::move(answer.nickname));
    takeUnlessChanged(player.maxStrength, told.maxStrength, std::move(answer.maxStrength));
    player.payAmount = answer.payAmount;
    player.needServerData = false;
    forget(player.formerReports, told.formerReports);

    // The server now knows the used items and claimed keys that it was told about. New ones were only added
    // at the end of these lists, so the told ones are removed from the front.
    for (const auto& [itemId, items] : told.usedItems) {
        // May create an empty list for an id that is gone; the `erase_if` after the loop removes
        // it.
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

void startAnew(PlayerRecord& player, std::string phone) {
    if (!player.phone.empty()) {
        if (!player.agreedSum)
            return; // an older game's record keeps its id until the servers have told a sum
        // Must come before `reportOf`, which writes the time into the report.
        if (player.changeTime == 0)
            player.changeTime = guessChangeTime(player);
        player.formerReports.push_back(reportOf(player));
        // The report now holds these claims. If they stayed, they would be told again under the
        // new id.
        player.receivedOrders.clear();
        player.clientGold.clear();
    }
    // Comes last, because the report has to carry the former id.
    player.phone = std::move(phone);
}

AccountSum afterReport(AccountSum before, const SynchronizeRequest& report) {
    const AccountSum now{.gold = static_cast<int>(report.gold()),
                         .silver = static_cast<int>(report.silver()),
                         .items = fromMessages(report.items())};
    return withChange(std::move(before), fromMessage(report.agreedsum()), now);
}

void bringAlong(PlayerRecord& player, PlayerRecord other) {
    // `startAnew` has moved older claims out of the lists and into the reports, so they are
    // collected again here.
    for (const std::string& former : other.formerReports) {
        const SynchronizeRequest report = parsed(former);
        for (const auto& claim : report.goldsync().clientgold())
            other.clientGold.push_back(claim.cdkey());
        other.receivedOrders.insert(other.receivedOrders.end(), report.receivedorders().begin(),
                                    report.receivedorders().end());
    }
    // Without an agreed sum, the other record's present state is the starting point.
    AccountSum before = other.agreedSum.value_or(sumOf(other));
    // A leaf found in both records must count once. If the other went from 100 to 150 gold, 20 of
    // it from such a leaf, `before` rises to 120 and only 30 are added.
    for (const int cdkey : other.clientGold)
        if (player.usedCdkeys.insert(cdkey).second)
            player.clientGold.push_back(cdkey);
        else
            before.gold += itemConfig().goldAward(cdkey); // found in both records
    // If both records have the first gift, its items leave the other's bag before `sumOf(other)`
    // is taken below.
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
