#include "tools/servers/gifts.h"

#include "app/messages/rpcEnum.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "app/models/offers/paymentType.h"
#include "tools/servers/assets.h"
#include "tools/servers/items.h"
#include "tools/servers/orders.h"
#include "tools/servers/players.h"
#include "tools/servers/storeTable.h"

#include <fmt/format.h>

#include <algorithm>
#include <ctime>
#include <map>
#include <vector>

using namespace clientToServerMsg;
using serverData::Account;

namespace {

constexpr int DAY = 86'400, HOUR = 3'600; // seconds

// ---- Offers ----

struct Rules {
    int giftValidTime = 0, limitGiftCd = 0, privateGiftCd = 0; // seconds
    std::vector<std::string> limitedGifts;                     // the packs of these two lists take turns
    std::vector<std::string> privateGifts;
};

Rules rulesOf(Properties& table) {
    Rules rules{table.whole("giftValidTime", 0),
                table.whole("limitGiftCd", 0),
                table.whole("privateGiftCd", 0),
                {table.text("strongthGift"), table.text("morestepsGift")},
                {}};
    // Packs for real money and packs for gold leaves take turns.
    constexpr const char* FOR_GOLD[] = {"tequanlibaoA", "tequanlibaoB", "tequanlibaoC"};
    for (const SourceValue& row : table.list("privateGifts"))
        for (const SourceValue& pack : row.items) {
            rules.privateGifts.push_back(pack.text);
            rules.privateGifts.emplace_back(FOR_GOLD[rules.privateGifts.size() / 2 % std::size(FOR_GOLD)]);
        }
    return rules;
}

const Rules& rules() {
    static const Rules READ = readRules("giftConfig.json", rulesOf);
    return READ;
}

PushGiftType typeOf(const std::string& pack) {
    return pack == rules().limitedGifts[0]   ? PushGiftType::STRONGTH_GIFT
           : pack == rules().limitedGifts[1] ? PushGiftType::MORESTEPS_GIFT
                                             : PushGiftType::PRIVATE_GIFT;
}

const std::string& next(const std::vector<std::string>& packs, int number) {
    return packs[static_cast<size_t>(number) % packs.size()];
}

// The next pack to offer; empty when it isn't time yet.
std::string choosePack(serverData::Offers& offers, int64_t now) {
    if (offers.lastlimited() == 0)
        offers.set_lastlimited(now); // the first offer is the private one
    if (now - offers.lastlimited() >= rules().limitGiftCd) {
        offers.set_lastlimited(now);
        offers.set_limitedcount(offers.limitedcount() + 1);
        return next(rules().limitedGifts, offers.limitedcount() - 1);
    }
    if (now - offers.lastprivate() >= rules().privateGiftCd) {
        offers.set_lastprivate(now);
        offers.set_privatecount(offers.privatecount() + 1);
        return next(rules().privateGifts, offers.privatecount() - 1);
    }
    return "";
}

void describe(const std::string& pack, GetPushGiftResponse::PushGift& gift) {
    const auto& rows = storeTable().item();
    const auto row = std::find_if(rows.begin(), rows.end(), [&](const auto& sold) {
        return sold.itemid() == itemIdOf(pack) && sold.storetype() == static_cast<int>(StoreType::PUSH_GIFT);
    });
    if (row == rows.end())
        throw std::runtime_error("The store has no offer \"" + pack + "\"");
    gift.set_itemid(row->itemid());
    gift.set_buytype(row->buytype());
    gift.set_originalprice(row->originalprice());
    gift.set_realprice(row->realprice());
    *gift.mutable_award() = row->award();
    gift.set_storetype(row->storetype());
    gift.set_discount(row->discount());
}

} // namespace

Gifts::Gifts(std::string offeredPack) : pack(std::move(offeredPack)) {
    if (GetPushGiftResponse::PushGift tried; !pack.empty())
        describe(pack, tried); // throws if the name is wrong
}

void Gifts::offer(Account& account, const GetPushGiftRequest&, GetPushGiftResponse& response) const {
    constexpr int LEVELS_WITHOUT = 8; // new players get no offers
    if (pack.empty() && account.levels_size() < LEVELS_WITHOUT)
        return;
    const int64_t now = std::time(nullptr);
    serverData::Offers& offers = *account.mutable_offers();
    const bool isWanted = !pack.empty() && offers.pack() != pack;
    const bool isOver = now - offers.start() > rules().giftValidTime;
    if (isWanted || isOver) {
        offers.set_pack(isWanted ? pack : choosePack(offers, now));
        offers.set_start(now);
        response.set_isfirstrequest(true);
    }
    if (offers.pack().empty())
        return response.clear_isfirstrequest();
    response.set_hasgift(true);
    response.set_gifttype(static_cast<int>(typeOf(offers.pack())));
    response.set_remaintime(static_cast<int>(offers.start() + rules().giftValidTime - now));
    describe(offers.pack(), *response.mutable_pushgiftinfo());
}

void tellSales(const Account&, const PlainRequest&, GetPushGiftSellResponse& response) {
    constexpr int BUYERS = 10, PRICES[] = {300, 600, 1200};
    for (const FriendInfo& player : madeUpPlayers()) {
        if (response.accountids_size() == BUYERS)
            break;
        response.add_money(PRICES[response.money_size() % std::size(PRICES)]);
        response.add_accountids(player.accountid());
        response.add_headimage(player.headimage());
        response.add_nickname(player.nickname());
    }
    response.set_buyplayernum(48'213);
}

void endOffer(Account& account) {
    account.mutable_offers()->clear_pack();
}

// ---- Gifts for newcomers ----

namespace {

Goods newbieGift(const std::string& codename) {
    Faults faults("giftConfig.json");
    const SourceValue source = parseSource(readAsset("config/giftConfig.json"), faults);
    Properties gifts(source, faults);
    gifts.ignoreRest();
    const SourceValue* const gift = gifts.demand(codename);
    return gift ? goodsOf(*gift) : Goods();
}

void tell(const Account& account, NewbieGiftInfo& info) {
    const int64_t now = std::time(nullptr);
    const serverData::NewbieGifts& gifts = account.newbiegifts();
    info.set_isgetfirst(gifts.isgetfirst());
    info.set_isgetsecond(gifts.isgetsecond());
    info.set_remainstrengthtime(static_cast<int>(std::max<int64_t>(gifts.strengthend() - now, 0)));
    info.set_remainsecondtime(static_cast<int>(std::max<int64_t>(gifts.secondstart() - now, 0)));
}

// A phone that gives the gift without the servers names the items in the same way.
Goods firstGift() {
    Goods goods = newbieGift("newbieFirstGift");
    std::map<int, int> units;
    for (commonMessage::Item& item : goods)
        item.set_objectid(fmt::format("{}_{}_{}", FIRST_GIFT_ORDER, item.itemid(), ++units[item.itemid()]));
    return goods;
}

void takeFirst(serverData::NewbieGifts& gifts, int strengthTime, int secondTime) {
    gifts.set_isgetfirst(true);
    gifts.set_strengthend(std::time(nullptr) + strengthTime);
    gifts.set_secondstart(std::time(nullptr) + secondTime);
}

} // namespace

void tellNewbieGifts(Account& account, const GetNewbieGiftInfoRequest& request,
                     GetNewbieGiftInfoResponse& response) {
    // The phone may have given this gift without a server. Then it counts as taken.
    if (const NewbieGiftInfo& told = request.info(); told.isgetfirst() && !account.newbiegifts().isgetfirst())
        takeFirst(*account.mutable_newbiegifts(), std::min(told.remainstrengthtime(), HOUR),
                  std::min(told.remainsecondtime(), DAY));
    tell(account, *response.mutable_info());
}

void giveFirstGift(Account& account) {
    if (!account.newbiegifts().isgetfirst())
        takeFirst(*account.mutable_newbiegifts(), HOUR, DAY);
    addOrder(account, FIRST_GIFT_ORDER, firstGift());
}

void giveNewbieGift(Account& account, const GetNewbieGiftRequest& request, GetNewbieGiftResponse& response) {
    serverData::NewbieGifts& gifts = *account.mutable_newbiegifts();
    const bool isFirst = request.index() == 1;
    if (isFirst ? gifts.isgetfirst() : gifts.isgetsecond()) {
        response.set_errorcode(static_cast<int>(ErrorCode::ALREADY_RECEIVED));
    } else if (isFirst) {
        giveFirstGift(account);
        *response.mutable_items() = firstGift();
        response.set_orderid(FIRST_GIFT_ORDER);
    } else if (!gifts.isgetfirst() || gifts.secondstart() > std::time(nullptr)) {
        response.set_errorcode(static_cast<int>(ErrorCode::CAN_NOT_RECEIVE));
    } else {
        gifts.set_isgetsecond(true);
        *response.mutable_items() = newbieGift("newbieSecondGift");
        response.set_orderid(addOrder(account, response.items()));
    }
    tell(account, *response.mutable_info());
}

// ---- The second day ----

void tellSecondDay(Account& account, const PlainRequest&, Day2ActivityInfoResponse& response) {
    const int64_t now = std::time(nullptr);
    serverData::SecondDay& day = *account.mutable_secondday();
    if (day.end() == 0) {
        day.set_end(now + DAY);
        day.set_payamount(account.payamount());
    }
    if (day.istaken() || day.end() < now)
        return response.set_errorcode(static_cast<int>(ErrorCode::NOT_AVAILABLE));
    response.set_remaintime(static_cast<int>(day.end() - now));
    response.set_canreceive(account.payamount() > day.payamount());
}

void giveSecondDay(Account& account, const PlainRequest& request, AwardResponse& response) {
    Day2ActivityInfoResponse day;
    tellSecondDay(account, request, day);
    if (!day.canreceive())
        return response.set_errorcode(static_cast<int>(ErrorCode::CAN_NOT_RECEIVE));
    account.mutable_secondday()->set_istaken(true);
    addGoods(*response.mutable_awarditems(), itemIdOf("unlimitStreng"), HOUR);
    response.set_orderid(addOrder(account, response.awarditems()));
}

// ---- Updates ----

void giveUpdateGift(Account& account, const GetUpdatePrizeRequest& request, AwardResponse& response) {
    if (request.version().empty() || std::ranges::count(account.rewardedversions(), request.version()) > 0)
        return response.set_errorcode(static_cast<int>(ErrorCode::UPDATE_ALREADY_RECEIVED));
    account.add_rewardedversions(request.version());
    addGoods(*response.mutable_awarditems(), itemIdOf("zhongTi"), 1);
    response.set_orderid(addOrder(account, response.awarditems()));
}
