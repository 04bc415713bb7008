// Offers for single players, and gifts for new ones. The table `giftConfig` in tables/ says which pack is
// offered when; its price and contents are those of the store.
#pragma once

#include "servers/serverData.pb.h"

#include <string>

class Gifts {
public:
    // Always offers this pack. With an empty name, the table decides.
    explicit Gifts(std::string offeredPack = "");

    void offer(serverData::Account& account, const clientToServerMsg::GetPushGiftRequest& request,
               clientToServerMsg::GetPushGiftResponse& response) const;

private:
    const std::string pack;
};
// Invents players who have bought a pack.
void tellSales(const serverData::Account& account, const clientToServerMsg::PlainRequest& request,
               clientToServerMsg::GetPushGiftSellResponse& response);
// Called when the player has bought the offered pack.
void endOffer(serverData::Account& account);

void tellNewbieGifts(serverData::Account& account, const clientToServerMsg::GetNewbieGiftInfoRequest& request,
                     clientToServerMsg::GetNewbieGiftInfoResponse& response);
// Marks the first gift as taken and makes an order of it, unless there is one already.
void giveFirstGift(serverData::Account& account);
void giveNewbieGift(serverData::Account& account, const clientToServerMsg::GetNewbieGiftRequest& request,
                    clientToServerMsg::GetNewbieGiftResponse& response);

// The offer lasts for a day from the phone's first request. The gift is given after a payment.
void tellSecondDay(serverData::Account& account, const clientToServerMsg::PlainRequest& request,
                   clientToServerMsg::Day2ActivityInfoResponse& response);
void giveSecondDay(serverData::Account& account, const clientToServerMsg::PlainRequest& request,
                   clientToServerMsg::AwardResponse& response);

// The gift for installing an update, once for each version.
void giveUpdateGift(serverData::Account& account, const clientToServerMsg::GetUpdatePrizeRequest& request,
                    clientToServerMsg::AwardResponse& response);
