// What is offered for money to this player alone. The shop will ask the server for it; until then there is
// nothing.
#pragma once

#include "app/models/offerTime.h"
#include "app/network/rpcEnum.h"
#include "base/current.h"

#include <map>

class PushGiftHelper final : public Current<PushGiftHelper> {
public:
    std::map<PushGiftType, OfferTime> gifts;
    bool isGiftBought = false; // one of them, which ends the others

    // Only one gift is offered at a time, however many there are: the private gift before energy, and that
    // before steps. The time of the one in question, or nothing.
    const OfferTime* shown(bool isPrivate) const {
        for (const PushGiftType type :
             {PushGiftType::PRIVATE_GIFT, PushGiftType::STRONGTH_GIFT, PushGiftType::MORESTEPS_GIFT})
            if (const auto gift = gifts.find(type);
                !isGiftBought && gift != gifts.end() && !gift->second.isOver())
                return isPrivate == (type == PushGiftType::PRIVATE_GIFT) ? &gift->second : nullptr;
        return nullptr;
    }

    bool isPackOnSale = false; // the privilege pack, all that the newbie shop sells
    bool isPackBought = false;
};

inline PushGiftHelper& pushGiftHelper() {
    return PushGiftHelper::alive();
}
