// Packs that the server offers to this player alone for some time. Also knows whether the player has just
// bought the privilege pack, which can be bought only once.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/models/offers/offerTime.h"
#include "app/models/offers/shopHelper.h"

#include <map>
#include <set>

struct PushGift {
    SellConfig offer;
    OfferTime time;
    bool isNew = false; // the offer has only just begun
};

class PushGiftHelper final : public Current<PushGiftHelper> {
public:
    // Asks the server for the current offer. It may answer with a new one.
    void sync();

    std::map<PushGiftType, PushGift> gifts;
    bool isGiftBought = false; // one of the gifts was bought, which ends the others

    bool isPackBought = false; // the privilege pack
    bool isPackOnSale() const; // whether this player can still buy it

    // Null when there is no such offer, or when its time is over.
    const PushGift* getPushGiftInfo(PushGiftType type) const;
    // The gift to show, since only one is shown at a time. The private gift comes first, then energy, then
    // steps. Empty when there is none, or when one was bought.
    std::optional<PushGiftType> shownType() const;
    // The time left for the private gift, or for the other one that is shown. Null when that isn't shown.
    const OfferTime* shown(bool isPrivate) const;
    // Whether the private gift is the only offer. Only then may its window open by itself.
    bool isPrivateAlone() const;

    // Whether this offer's window should open by itself now: once when the offer is new. The private gift's
    // window also does so every three hours. The offer of more steps takes turns instead: every second call
    // says yes.
    bool isPopupGiftUI(PushGiftType type);
    std::set<PushGiftType> hasPopupGift; // those whose window has opened by itself since the game was started
    // The same for the privilege pack, which is always on offer: says yes every three hours at most.
    bool isBeyondCoolDownTime();

    // Which of the three offers a pack belongs to.
    static PushGiftType getItemId2GiftType(int itemId);

private:
    bool isPrivateDueAgain();

    bool isTurnOfMoreSteps = true;
};

inline PushGiftHelper& pushGiftHelper() {
    return PushGiftHelper::alive();
}
