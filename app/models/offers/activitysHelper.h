// The gift of the second day: whoever pays for something during this offer gets an hour of unlimited energy.
#pragma once

#include "app/models/offers/offerTime.h"
#include "base/current.h"

#include <optional>

struct SecondDayActivity {
    OfferTime time;
    bool isPaid = false;     // the player has paid, so the gift can be taken
    bool isReceived = false; // the gift was taken
};

class ActivitysHelper final : public Current<ActivitysHelper> {
public:
    ActivitysHelper();

    // Asks the server, but only when the player has come far enough for this offer.
    void sync();

    std::optional<SecondDayActivity> activity;
    // The offer has sent the player to the shop, which then shows gold leaves first.
    bool hasLedToShop = false;

    // The time that is left, while the offer is open and `isPaid` fits. Otherwise null.
    const OfferTime* shown(bool isPaid) const {
        const bool isOpen = activity && activity->isPaid == isPaid && !activity->isReceived;
        return isOpen && !activity->time.isOver() ? &activity->time : nullptr;
    }
};

inline ActivitysHelper& activitysHelper() {
    return ActivitysHelper::alive();
}
