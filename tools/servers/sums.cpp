#include "tools/servers/sums.h"

#include "app/models/account/accountSum.h"
#include "app/models/account/messageRecords.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "tools/servers/daily.h"
#include "tools/servers/gifts.h"
#include "tools/servers/items.h"
#include "tools/servers/orders.h"
#include "tools/servers/store.h"

#include <algorithm>
#include <chrono>
#include <tuple>
#include <utility>

using clientToServerMsg::SynchronizeRequest;
using serverData::Account;
using serverData::Phone;

namespace {

Phone& phoneOf(Account& account, const std::string& id) {
    const auto found = std::ranges::find(*account.mutable_phones(), id, &Phone::id);
    if (found != account.mutable_phones()->end())
        return *found;
    Phone& phone = *account.add_phones();
    phone.set_id(id);
    return phone;
}

// The record of a new phone may be a copy. Then what is known of the former phone is true for the new one,
// too, unless the former one has synchronised since the copy.
void takeFormer(const Account& account, Phone& phone, const SynchronizeRequest& request) {
    const auto former = std::ranges::find(account.phones(), request.formerphone(), &Phone::id);
    if (phone.has_told() || request.formerphone().empty() || former == account.phones().end() ||
        former->told().number() != request.agreedsum().number() || former->number() >= request.number())
        return;
    phone.MergeFrom(Phone(*former));
    phone.set_id(request.phone());
}

template <typename Message>
AccountSum sumIn(const Message& message) {
    return {.gold = static_cast<int>(message.gold()),
            .silver = static_cast<int>(message.silver()),
            .items = fromMessages(message.items())};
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

void takeOrder(Account& account, Phone& phone, const std::string& orderId) {
    if (std::ranges::find(phone.orders(), orderId) != phone.orders().end())
        return confirmOrder(account, orderId); // it may have been sent again
    remember(*phone.mutable_orders(), *phone.mutable_ordertimes()) = orderId;
    if (const auto* const order = findConfirmed(account, orderId))
        return addTo(*phone.mutable_surplus(), order->awarditems());
    if (orderId == FIRST_GIFT_ORDER)
        giveFirstGift(account); // the phone may have given it without the servers
    takePayment(account, orderId, PaidWith::GOLD_LEAVES);
    confirmOrder(account, orderId);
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

void numberSum(Account& account) {
    auto& sums = *account.mutable_sums();
    const int64_t now = numberOfNow(), last = sums.empty() ? 0 : sums[sums.size() - 1];
    sums.erase(sums.begin(), std::ranges::lower_bound(sums, now - SUM_MEMORY));
    sums.Add(std::max(last + 1, now));
}

// Returns false for a sum that the servers have lost, with all that came after a backup or with the account.
bool isKnown(const Account& account, int64_t sum) {
    return account.issynced() &&
           (sum < numberOfNow() - SUM_MEMORY || std::ranges::count(account.sums(), sum) > 0);
}

// Whether a later message of the phone has come first. That one contained all that this one contains.
bool isOvertaken(const Phone& phone, const SynchronizeRequest& request) {
    return request.has_agreedsum() && phone.has_told() &&
           std::tuple(request.agreedsum().number(), request.number()) <=
               std::tuple(phone.told().number(), phone.number());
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
    AccountSum sum = isAlone ? AccountSum() : sumIn(account);
    const AccountSum had = isAlone ? AccountSum() : whatItHad(account, phone, request);
    if (const int64_t agreed = request.agreedsum().number();
        request.has_agreedsum() && !isKnown(account, agreed)) {
        sum = withMore(std::move(sum), sumIn(request.agreedsum()));
        account.add_sums(std::min(agreed, numberOfNow())); // from now on they know it
    }
    sum = withChange(std::move(sum), withChange(had, {}, sumIn(phone.surplus())), sumIn(request));
    phone.clear_surplus();
    account.set_gold(sum.gold);
    account.set_silver(sum.silver);
    account.clear_items();
    toMessages(sum.items, *account.mutable_items());
    phone.set_number(request.number());
    // An older game doesn't say which answer has reached it. Most likely it is the last one.
    toMessage(request.phone().empty() ? sum : sumIn(request), *phone.mutable_told());
    phone.mutable_told()->set_number(request.agreedsum().number());
}

} // namespace

void takeClaims(Account& account, const std::string& phoneId, const commonMessage::GoldSync& claims) {
    takeLeaves(account, phoneOf(account, phoneId), claims);
}

void countChanges(Account& account, const SynchronizeRequest& request) {
    Phone& phone = phoneOf(account, request.phone());
    takeFormer(account, phone, request);
    for (const std::string& orderId : request.receivedorders())
        takeOrder(account, phone, orderId);
    takeLeaves(account, phone, request.goldsync());
    for (const int cdkey : fromFlags(request.usedcdkeys())) // the servers may have lost the account
        if (goldAward(cdkey) && std::ranges::count(account.usedcdkeys(), cdkey) == 0)
            account.add_usedcdkeys(cdkey);
    if (!isOvertaken(phone, request))
        countNews(account, phone, request);
    numberSum(account);
}
