/*
 * Reports steps in red envelope offers to one HTTP address, from two sources. The game passes an
 * offer, from which the kind and price step are worked out; the phone passes a JSON text with the
 * four values ready. Both end in the same report().
 */
#include "app/models/reports/hongBaoclientEvent.h"

#include "app/config/itemConfig.h"
#include "app/models/account/accountInfo.h"
#include "app/models/offers/shopHelper.h"
#include "app/network/httpService.h"
#include "base/log.h"
#include "engine/files/json.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

void report(const std::string& accountId, const std::string& kind, const std::string& priceStep,
            const std::string& step) {
    httpService::report(
        "/hongbao_event",
        {{"accountid", accountId}, {"gifttype", kind}, {"subtype", priceStep}, {"step", step}});
}

} // namespace

void hongBaoClientEvent(const SellConfig& offer, int step) {
    // A double, so that the division keeps fractions: an original price of 600 gives step 3, and
    // 500 gives 2.5.
    constexpr double PRICE_STEP = 200;
    constexpr std::pair<std::string_view, int> KINDS[] = {{"jia5bulibao3", 2},  {"jia5bulibao6", 2},
                                                          {"jia5bulibao12", 2}, {"jinYeZilibao3", 1},
                                                          {"jinYeZilibao6", 1}, {"jinYeZilibao12", 1}};
    // Stays 0 for an offer that isn't in the table.
    int kind = 0;
    for (const auto& [codename, number] : KINDS)
        if (offer.itemId == itemConfig().idEnum(codename))
            kind = number;
    report(std::to_string(accountInfo().getAccountId()), std::to_string(kind),
           fmt::format("{}", offer.originalPrice / PRICE_STEP), std::to_string(step));
}

void onHongBaoClientEvent(const std::string& values) {
    const Json told = parseJson(values).value;
    // Anything but exactly four numbers is logged and not sent, since the values are then taken by
    // position.
    if (told.items().size() != 4 || !std::ranges::all_of(told.items(), &Json::isNumber))
        return logLine("hongBaoClientEvent can't report " + values);
    report(writeJson(told.items()[0]), writeJson(told.items()[1]), writeJson(told.items()[2]),
           writeJson(told.items()[3]));
}
