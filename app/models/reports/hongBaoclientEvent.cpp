#include "app/models/reports/hongBaoclientEvent.h"

#include "app/config/itemConfig.h"
#include "app/models/account/accountInfo.h"
#include "app/models/offers/shopHelper.h"
#include "app/network/httpService.h"

#include <fmt/format.h>

void hongBaoClientEvent(const SellConfig& offer, int step) {
    constexpr double PRICE_STEP = 200;
    constexpr std::pair<std::string_view, int> KINDS[] = {{"jia5bulibao3", 2},  {"jia5bulibao6", 2},
                                                          {"jia5bulibao12", 2}, {"jinYeZilibao3", 1},
                                                          {"jinYeZilibao6", 1}, {"jinYeZilibao12", 1}};
    int kind = 0;
    for (const auto& [codename, number] : KINDS)
        if (offer.itemId == itemConfig().idEnum(codename))
            kind = number;
    httpService::report("/hongbao_event", {{"accountid", std::to_string(accountInfo().getAccountId())},
                                           {"gifttype", std::to_string(kind)},
                                           {"subtype", fmt::format("{}", offer.originalPrice / PRICE_STEP)},
                                           {"step", std::to_string(step)}});
}
