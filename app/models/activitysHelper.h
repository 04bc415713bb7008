// The gift of the second day: who pays something gets it. The shop will ask the server for it; until then
// there is none.
#pragma once

#include "app/models/offerTime.h"
#include "base/current.h"

#include <optional>

struct SecondDayActivity {
    OfferTime time;
    bool isPaid = false;     // so the gift waits
    bool isReceived = false; // by now
};

class ActivitysHelper final : public Current<ActivitysHelper> {
public:
    std::optional<SecondDayActivity> activity;

    // Its time, while there is something to pay for, or to take when it is paid. Else nothing.
    const OfferTime* shown(bool isPaid) const {
        const bool isOpen = activity && activity->isPaid == isPaid && !activity->isReceived;
        return isOpen && !activity->time.isOver() ? &activity->time : nullptr;
    }
};

inline ActivitysHelper& activitysHelper() {
    return ActivitysHelper::alive();
}
