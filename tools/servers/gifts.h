// Offers to single players and gifts for newcomers. Which pack is offered when is ruled by the table
// `giftConfig` of tables/; what it costs and holds is what the store says.
#pragma once

#include "servers/serverData.pb.h"

#include <string>

class Gifts {
public:
    // Always offers this pack; an empty name: as the table has it.
    explicit Gifts(std::string offeredPack = "");

    void offer(serverData::Account& account, const clientToServerMsg::GetPushGiftRequest& request,
               clientToServerMsg::GetPushGiftResponse& response) const;

private:
    const std::string pack;
};
// Made-up players who have bought one.
void tellSales(const serverData::Account& account, const clientToServerMsg::PlainRequest& request,
               clientToServerMsg::GetPushGiftSellResponse& response);
// The player has what he was offered.
void endOffer(serverData::Account& account);

void tellNewbieGifts(serverData::Account& account, const clientToServerMsg::GetNewbieGiftInfoRequest& request,
                     clientToServerMsg::GetNewbieGiftInfoResponse& response);
void giveNewbieGift(serverData::Account& account, const clientToServerMsg::GetNewbieGiftRequest& request,
                    clientToServerMsg::GetNewbieGiftResponse& response);

// It runs for a day from when the phone first asks, and is given after a payment.
void tellSecondDay(serverData::Account& account, const clientToServerMsg::PlainRequest& request,
                   clientToServerMsg::Day2ActivityInfoResponse& response);
void giveSecondDay(serverData::Account& account, const clientToServerMsg::PlainRequest& request,
                   clientToServerMsg::AwardResponse& response);

// For whoever has installed an update; once for each version.
void giveUpdateGift(serverData::Account& account, const clientToServerMsg::GetUpdatePrizeRequest& request,
                    clientToServerMsg::AwardResponse& response);
