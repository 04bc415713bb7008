// The gift of the second day: who pays for something while it runs may take an hour of unlimited energy.
#pragma once

#include "app/models/offers/offerTime.h"
#include "base/current.h"

#include <optional>

struct SecondDayActivity {
    OfferTime time;
    bool isPaid = false;     // so the gift waits
    bool isReceived = false; // by now
};

class ActivitysHelper final : public Current<ActivitysHelper> {
public:
    ActivitysHelper();

    // Asks the server, once the player has come far enough.
    void sync();

    std::optional<SecondDayActivity> activity;
    bool hasLedToShop = false; // whose gold leaves are the first thing to buy from then on

    // Its time, while there is something to pay for, or to take when it is paid. Else nothing.
    const OfferTime* shown(bool isPaid) const {
        const bool isOpen = activity && activity->isPaid == isPaid && !activity->isReceived;
        return isOpen && !activity->time.isOver() ? &activity->time : nullptr;
    }
};

inline ActivitysHelper& activitysHelper() {
    return ActivitysHelper::alive();
}
