// What is offered for a while to this player alone: packs that the server picks. It also knows whether the
// privilege pack has just been bought, which everybody can have once.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/models/offers/offerTime.h"
#include "app/models/offers/shopHelper.h"

#include <map>

struct PushGift {
    SellConfig offer;
    OfferTime time;
    bool isNew = false; // the server has only just begun it
};

class PushGiftHelper final : public Current<PushGiftHelper> {
public:
    // Asks for the player's own offer. When another one is due, the server answers with that.
    void sync();

    std::map<PushGiftType, PushGift> gifts;
    bool isGiftBought = false; // one of them, which ends the others

    bool isPackBought = false; // the privilege pack
    bool isPackOnSale() const; // to this player

    // Null when there is none, or when its time is over.
    const PushGift* getPushGiftInfo(PushGiftType type) const;
    // Only one is offered at a time, however many there are: the private gift before energy, and that before
    // steps. Nothing once one was bought.
    std::optional<PushGiftType> shownType() const;
    // The time of the one in question, or null.
    const OfferTime* shown(bool isPrivate) const;
    // The private gift may come by itself only when no other runs.
    bool isPrivateAlone() const;

    // Whether the private gift should come by itself once more: when it is new, and then every three hours.
    bool isPopupGiftUI();
    bool hasPopupGift = false; // it has done so in this run of the game
};

inline PushGiftHelper& pushGiftHelper() {
    return PushGiftHelper::alive();
}
