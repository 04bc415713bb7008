#include "tools/servers/sums.h"

#include "app/models/account/accountSum.h"
#include "app/models/account/messageRecords.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "tools/servers/daily.h"
#include "tools/servers/gifts.h"
#include "tools/servers/items.h"
#include "tools/servers/orders.h"

#include <algorithm>
#include <tuple>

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
    addToLast(*phone.mutable_orders()) = orderId;
    if (const auto* const order = findConfirmed(account, orderId))
        return addTo(*phone.mutable_surplus(), order->awarditems());
    if (orderId == FIRST_GIFT_ORDER)
        giveFirstGift(account); // the phone may have given it without the servers
    confirmOrder(account, orderId);
    phone.mutable_surplus()->set_gold(phone.surplus().gold() + priceOfDay(account, orderId));
    if (orderId == account.offers().order())
        endOffer(account);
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

// ---- What the phone had before ----

// The number of the sum from which the phone has started. A higher one than this can't be real.
int64_t numberIn(const SynchronizeRequest& request) {
    return std::clamp<int64_t>(request.agreedsum().number(), 0, 1'000'000'000'000);
}

// Whether the phone's whole record becomes the sum, since the servers know less than the phone.
bool isRightAlone(const Account& account, const SynchronizeRequest& request) {
    if (!account.issynced())
        return true;
    if (request.has_agreedsum())
        return numberIn(request) > account.sumnumber();
    return account.sumnumber() == 0 && !request.needserverdata(); // neither has ever used sums
}

// Whether a later message of the phone has come first. That one contained all that this one contains.
bool isOvertaken(const Phone& phone, const SynchronizeRequest& request) {
    return std::tuple(numberIn(request), request.number()) <
           std::tuple(phone.told().number(), phone.number());
}

AccountSum whatItHad(const Account& account, const Phone& phone, const SynchronizeRequest& request) {
    const AccountSum now = sumIn(request);
    if (isOvertaken(phone, request) || (!request.has_agreedsum() && request.needserverdata()))
        return now;
    if (phone.has_told() && numberIn(request) == phone.told().number())
        return sumIn(phone.told()); // no answer has reached the phone since then
    if (request.has_agreedsum())
        return sumIn(request.agreedsum());
    // The record comes from an older game. If it has more leaves than the account, they were won on this
    // phone.
    const AccountSum sum = sumIn(account);
    return {
        .gold = std::min(now.gold, sum.gold), .silver = std::min(now.silver, sum.silver), .items = now.items};
}

} // namespace

bool isKnown(const Account& account, const std::string& phoneId) {
    return std::ranges::any_of(
        account.phones(), [&](const Phone& phone) { return phone.id() == phoneId && phone.has_told(); });
}

void takeClaims(Account& account, const std::string& phoneId, const commonMessage::GoldSync& claims) {
    takeLeaves(account, phoneOf(account, phoneId), claims);
}

void countChanges(Account& account, const SynchronizeRequest& request) {
    Phone& phone = phoneOf(account, request.phone());
    for (const std::string& orderId : request.receivedorders())
        takeOrder(account, phone, orderId);
    takeLeaves(account, phone, request.goldsync());
    for (const int cdkey : fromFlags(request.usedcdkeys())) // the servers may have lost the account
        if (goldAward(cdkey) && std::ranges::count(account.usedcdkeys(), cdkey) == 0)
            account.add_usedcdkeys(cdkey);

    const bool isAlone = isRightAlone(account, request);
    const AccountSum had = isAlone ? AccountSum() : whatItHad(account, phone, request);
    const AccountSum counted = withChange(had, {}, sumIn(phone.surplus()));
    const AccountSum sum = withChange(isAlone ? AccountSum() : sumIn(account), counted, sumIn(request));
    account.set_gold(sum.gold);
    account.set_silver(sum.silver);
    account.clear_items();
    toMessages(sum.items, *account.mutable_items());
    account.set_sumnumber(std::max(account.sumnumber(), numberIn(request)) + 1);
    phone.clear_surplus();
    if (isOvertaken(phone, request))
        return;
    phone.set_number(request.number());
    // An older game doesn't say which answer has reached it. Most likely it is the last one.
    toMessage(request.phone().empty() ? sum : sumIn(request), *phone.mutable_told());
    phone.mutable_told()->set_number(numberIn(request));
}
