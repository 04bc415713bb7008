/*
 * Fetches the recent buyers and their number for display. The reply has one list for each
 * property, which are joined here into one entry per buyer. The information is replaced only when
 * the reply is a success, so a failed request leaves the former one.
 */
#include "app/models/offers/pushGiftSellHelper.h"

#include "app/network/rpcService.h"
#include "messages/client2server.pb.h"

#include <algorithm>

void PushGiftSellHelper::sync() {
    rpcService().ask(rpc::getPushGiftSellRequest, plainRequest(),
                     [](const clientToServerMsg::GetPushGiftSellResponse& reply) {
                         if (errorCodeOf(reply) != ErrorCode::SUCCESS)
                             return;
                         PushGiftSellInfo info{.buyers = {}, .buyPlayerNum = reply.buyplayernum()};
                         // The lists belong together by index. With 10 ids but 9 nicknames, only 9
                         // buyers are taken, as a tenth would read past the end.
                         const int count = std::min({reply.accountids_size(), reply.nickname_size(),
                                                     reply.headimage_size(), reply.money_size()});
                         for (int i = 0; i < count; ++i)
                             info.buyers.push_back({reply.accountids(i), reply.nickname(i),
                                                    reply.headimage(i), reply.money(i)});
                         pushGiftSellHelper().info = std::move(info);
                     });
}
