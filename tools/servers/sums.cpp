#include "tools/servers/sums.h"

#include "app/models/account/accountSum.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerSync.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "tools/servers/daily.h"
#include "tools/servers/gifts.h"
#include "tools/servers/items.h"
#include "tools/servers/orders.h"
#include "tools/servers/store.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <tuple>
#include <utility>

using clientToServerMsg::SynchronizeRequest;
using serverData::Account;
using serverData::Phone;
using serverData::ToldSum;

namespace {

Phone& phoneOf(Account& account, const std::string& id) {
    const auto found = std::ranges::find(*account.mutable_phones(), id, &Phone::id);
    Phone& phone = found == account.mutable_phones()->end() ? *account.add_phones() : *found;
    phone.set_id(id);
    phone.set_lasttime(std::time(nullptr));
    return phone;
}

// Each start of the game brings a new phone.
void forgetOldPhones(Account& account) {
    auto& phones = *account.mutable_phones();
    const int64_t start = std::time(nullptr) - KnownOrder::MEMORY;
    const auto isOld = [start](const Phone& phone) {
        return phone.lasttime() != 0 && phone.lasttime() < start;
    };
    phones.erase(std::remove_if(phones.begin(), phones.end(), isOld), phones.end());
}

template <typename Message>
AccountSum leavesIn(const Message& message) {
    return {.gold = static_cast<int>(message.gold()), .silver = static_cast<int>(message.silver())};
}

template <typename Message>
AccountSum sumIn(const Message& message) {
    AccountSum sum = leavesIn(message);
    sum.items = fromMessages(message.items());
    return sum;
}

void addTo(commonMessage::AccountSum& sum, const Goods& goods) {
    for (const commonMessage::Item& item : goods)
        if (isForBag(item.itemid()))
            *sum.add_items() = item;
        else if (item.itemid() == itemIdOf("jinYeZi"))
            sum.set_gold(sum.gold() + item.count());
        else if (item.itemid() == itemIdOf("lvYeZi"))
            sum.set_silver(sum.silver() + item.count());
}

// Called when the goods have reached the sum.
void endOrder(Account& account, const std::string& orderId) {
    if (orderId == FIRST_GIFT_ORDER)
        giveFirstGift(account); // the phone may have given it without the servers
    takePayment(account, orderId, PaidWith::GOLD_LEAVES);
    confirmOrder(account, orderId);
}

void takeOrder(Account& account, Phone& phone, const std::string& orderId) {
    if (std::ranges::find(phone.orders(), orderId) != phone.orders().end())
        return confirmOrder(account, orderId); // it may have been sent again
    remember(*phone.mutable_orders(), *phone.mutable_ordertimes()) = orderId;
    if (const auto* const order = findConfirmed(account, orderId))
        return addTo(*phone.mutable_surplus(), order->awarditems());
    endOrder(account, orderId);
    phone.mutable_surplus()->set_gold(phone.surplus().gold() + priceOfDay(account, orderId));
}

void takeLeaves(Account& account, Phone& phone, const commonMessage::GoldSync& claims) {
    for (const auto& claim : claims.clientgold()) {
        const std::optional<int> award = goldAward(claim.cdkey());
        if (!award || std::ranges::count(phone.cdkeys(), claim.cdkey()) > 0)
            continue;
        phone.add_cdkeys(claim.cdkey());
        if (std::ranges::count(account.usedcdkeys(), claim.cdkey()) > 0)
            phone.mutable_surplus()->set_gold(phone.surplus().gold() + *award);
        else
            account.add_usedcdkeys(claim.cdkey());
    }
}

// ---- What is new ----

// Sums are numbered by the time when they were told, in microseconds. So servers that were restored from a
// backup don't use a number twice.
constexpr int64_t SUM_MEMORY = KnownOrder::MEMORY * 1'000'000;

int64_t numberOfNow() {
    using namespace std::chrono;
    return duration_cast<microseconds>(system_clock::now().time_since_epoch()).count();
}

template <typename Message>
ToldSum& addSum(Account& account, int64_t number, const Message& leaves) {
    ToldSum& sum = *account.add_sums();
    sum.set_number(number);
    sum.set_gold(leaves.gold());
    sum.set_silver(leaves.silver());
    return sum;
}

void numberSum(Account& account) {
    auto& sums = *account.mutable_sums();
    const int64_t now = numberOfNow(), last = sums.empty() ? 0 : sums.rbegin()->number();
    const auto recent = std::ranges::lower_bound(sums, now - SUM_MEMORY, {}, &ToldSum::number);
    if (recent != sums.begin())
        sums.erase(sums.begin(), std::prev(recent)); // `withLost` needs the one before
    addSum(account, std::max(last + 1, now), account);
}

// Returns false for a sum that the servers have lost, with all that came after a backup or with the account.
bool isKnown(const Account& account, int64_t sum) {
    const int64_t now = numberOfNow();
    return sum == 0 || sum > now ||
           (account.issynced() &&
            (sum < now - SUM_MEMORY || account.sums().empty() || // older servers stored none
             std::ranges::count(account.sums(), sum, &ToldSum::number) > 0));
}

// Adds what a lost sum has more than the last one before it that the servers know. If a phone has already
// brought back a later one, that contained it.
AccountSum withLost(Account& account, AccountSum sum, const commonMessage::AccountSum& lost) {
    auto& sums = *account.mutable_sums();
    const auto next = std::ranges::upper_bound(sums, lost.number(), {}, &ToldSum::number);
    if (next == sums.end() || !next->waslost()) {
        const AccountSum now = leavesIn(lost);
        AccountSum before = next == sums.begin() ? sumOf(PlayerRecord()) : leavesIn(*std::prev(next));
        before.gold = std::min(before.gold, now.gold);
        before.silver = std::min(before.silver, now.silver);
        sum = withItems(withChange(std::move(sum), before, now), fromMessages(lost.items()));
    }
    addSum(account, lost.number(), lost).set_waslost(true);
    std::ranges::sort(sums, {}, &ToldSum::number);
    return sum;
}

// Whether a later message of the phone has come first. That one contained all that this one contains. The
// same message may come twice, and then has no news.
bool isOvertaken(const Phone& phone, const SynchronizeRequest& request) {
    return request.has_agreedsum() && phone.has_told() &&
           std::tuple(request.agreedsum().number(), request.number(), request.changetime()) <
               std::tuple(phone.told().number(), phone.number(), phone.changetime());
}

AccountSum whatItHad(const Account& account, const Phone& phone, const SynchronizeRequest& request) {
    const AccountSum now = sumIn(request);
    if (!request.has_agreedsum() && request.needserverdata())
        return now;
    if (phone.has_told() && phone.told().number() == request.agreedsum().number())
        return sumIn(phone.told()); // no answer has reached the phone since then
    if (request.has_agreedsum())
        return sumIn(request.agreedsum());
    // The record comes from an older game. If it has more leaves than the account, they were won on this
    // phone.
    const AccountSum sum = sumIn(account);
    return {
        .gold = std::min(now.gold, sum.gold), .silver = std::min(now.silver, sum.silver), .items = now.items};
}

void countNews(Account& account, Phone& phone, const SynchronizeRequest& request) {
    // The record of an older game becomes the sum if the account has never used sums either.
    const bool isAlone = !request.has_agreedsum() &&
                         (!account.issynced() || (account.sums().empty() && !request.needserverdata()));
    AccountSum sum = isAlone ? AccountSum() : account.issynced() ? sumIn(account) : sumOf(PlayerRecord());
    const AccountSum had = isAlone ? AccountSum() : whatItHad(account, phone, request);
    if (!isKnown(account, request.agreedsum().number()))
        sum = withLost(account, std::move(sum), request.agreedsum());
    sum = withChange(std::move(sum), withChange(had, {}, sumIn(phone.surplus())), sumIn(request));
    phone.clear_surplus();
    account.set_gold(sum.gold);
    account.set_silver(sum.silver);
    account.clear_items();
    toMessages(sum.items, *account.mutable_items());
    phone.set_number(request.number());
    phone.set_changetime(request.changetime());
    // An older game doesn't say which answer has reached it. Most likely it is the last one.
    toMessage(request.phone().empty() ? sum : sumIn(request), *phone.mutable_told());
    phone.mutable_told()->set_number(request.agreedsum().number());
}

void countReport(Account& account, const SynchronizeRequest& request) {
    AccountSum had = fromMessage(request.agreedsum());
    auto formerReports = request.former();
    formerReports.MergeFrom(request.formerreports());
    for (SynchronizeRequest& former : formerReports) {
        const AccountSum now = afterReport(had, former);
        if (request.has_agreedsum())
            toMessage(had, *former.mutable_agreedsum());
        former.set_gold(now.gold);
        former.set_silver(now.silver);
        former.clear_items();
        toMessages(now.items, *former.mutable_items());
        countReport(account, former);
        had = now;
    }
    Phone& phone = phoneOf(account, request.phone());
    if (!formerReports.empty() && (!phone.has_told() || phone.told().number() < had.number))
        toMessage(had, *phone.mutable_told());
    for (const std::string& orderId : request.receivedorders())
        takeOrder(account, phone, orderId);
    for (const std::string& orderId : request.repeatedorders())
        endOrder(account, orderId); // the servers had lost its confirmation, but not its goods
    takeLeaves(account, phone, request.goldsync());
    for (const int cdkey : fromFlags(request.usedcdkeys())) // the servers may have lost the account
        if (goldAward(cdkey) && std::ranges::count(account.usedcdkeys(), cdkey) == 0)
            account.add_usedcdkeys(cdkey);
    if (!isOvertaken(phone, request))
        countNews(account, phone, request);
    account.set_issynced(true);
}

} // namespace

void takeClaims(Account& account, const std::string& phoneId, const commonMessage::GoldSync& claims) {
    takeLeaves(account, phoneOf(account, phoneId), claims);
}

bool hasLostSum(const Account& account, const SynchronizeRequest& request) {
    const auto sum = std::ranges::find(account.sums(), request.agreedsum().number(), &ToldSum::number);
    return sum != account.sums().end() && sum->waslost();
}

void countChanges(Account& account, const SynchronizeRequest& request) {
    countReport(account, request);
    numberSum(account);
    forgetOldPhones(account);
}
