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

// Stores what a phone has told, but for the items that it still has from its start. Its next report brings
// them along.
void keepTold(Phone& phone, AccountSum start, AccountSum told) {
    told.number = start.number;
    removeCommon(start.items, told.items);
    toMessage(start, *phone.mutable_start());
    toMessage(told, *phone.mutable_told());
}

AccountSum whatItHad(const AccountSum& sum, const Phone& phone, const SynchronizeRequest& request,
                     const AccountSum& start) {
    const AccountSum now = sumIn(request);
    if (!request.has_agreedsum() && request.needserverdata())
        return now;
    // The phone goes on from the same sum, since no answer has reached it.
    if (phone.has_told() && phone.told().number() == start.number)
        return withChange(start, sumIn(phone.start()), sumIn(phone.told()));
    if (request.has_agreedsum())
        return start;
    // The record comes from an older game. If it has more leaves than the account, they were won on this
    // phone.
    return {
        .gold = std::min(now.gold, sum.gold), .silver = std::min(now.silver, sum.silver), .items = now.items};
}

void countNews(Account& account, AccountSum& sum, Phone& phone, const SynchronizeRequest& request,
               const AccountSum& start) {
    // The record of an older game becomes the sum if the account has never used sums either.
    const bool isAlone = !request.has_agreedsum() &&
                         (!account.issynced() || (account.sums().empty() && !request.needserverdata()));
    if (isAlone)
        sum = AccountSum();
    const AccountSum had = isAlone ? AccountSum() : whatItHad(sum, phone, request, start);
    if (!isKnown(account, request.agreedsum().number()))
        sum = withLost(account, std::move(sum), request.agreedsum());
    sum = withChange(std::move(sum), withChange(had, {}, sumIn(phone.surplus())), sumIn(request));
    phone.clear_surplus();
    phone.set_number(request.number());
    phone.set_changetime(request.changetime());
    // An older game doesn't say which answer has reached it. Most likely it is the last one.
    keepTold(phone, start, request.phone().empty() ? sum : sumIn(request));
}

// A former report names only the items that came or went. Returns whether the others are needed, too.
bool needsAll(const Account& account, const SynchronizeRequest& former) {
    if (former.former_size() + former.formerreports_size() > 0)
        return false; // only an older game puts reports into others, and it names all items
    const auto phone = std::ranges::find(account.phones(), former.phone(), &Phone::id);
    const bool hasTold = phone != account.phones().end() && phone->has_told();
    if (hasTold && !phone->has_start())
        return true; // older servers stored all that the phone had
    const bool isIgnored = hasTold && isOvertaken(*phone, former);
    return !isIgnored && !isKnown(account, former.agreedsum().number());
}

void nameAll(SynchronizeRequest& former, const AccountSum& start) {
    const AccountSum now = afterReport(start, former);
    toMessage(start, *former.mutable_agreedsum());
    former.set_gold(now.gold);
    former.set_silver(now.silver);
    former.clear_items();
    toMessages(now.items, *former.mutable_items());
}

void countReport(Account& account, AccountSum& sum, const SynchronizeRequest& request) {
    AccountSum start = fromMessage(request.agreedsum());
    auto formerReports = request.former();
    formerReports.MergeFrom(request.formerreports());
    for (SynchronizeRequest& former : formerReports) {
        if (request.has_agreedsum()) {
            former.mutable_agreedsum()->set_number(start.number);
            if (needsAll(account, former))
                nameAll(former, start);
        }
        countReport(account, sum, former);
        start = afterReport(std::move(start), former);
    }
    Phone& phone = phoneOf(account, request.phone());
    if (phone.has_told() && !phone.has_start() && phone.told().number() == start.number)
        keepTold(phone, start, sumIn(phone.told())); // stored by older servers
    if (!formerReports.empty() && (!phone.has_told() || phone.told().number() < start.number))
        keepTold(phone, start, start);
    for (const std::string& orderId : request.receivedorders())
        takeOrder(account, phone, orderId);
    for (const std::string& orderId : request.repeatedorders())
        endOrder(account, orderId); // the servers had lost its confirmation, but not its goods
    takeLeaves(account, phone, request.goldsync());
    for (const int cdkey : fromFlags(request.usedcdkeys())) // the servers may have lost the account
        if (goldAward(cdkey) && std::ranges::count(account.usedcdkeys(), cdkey) == 0)
            account.add_usedcdkeys(cdkey);
    if (!isOvertaken(phone, request))
        countNews(account, sum, phone, request, start);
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
    AccountSum sum = account.issynced() ? sumIn(account) : sumOf(PlayerRecord());
    countReport(account, sum, request);
    account.set_gold(sum.gold);
    account.set_silver(sum.silver);
    account.clear_items();
    toMessages(sum.items, *account.mutable_items());
    numberSum(account);
    forgetOldPhones(account);
}
