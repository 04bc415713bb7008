// The daily sign-in, as the server tells it: a week of seven days, each with an award of its own. Nothing is
// known before the first answer.
#pragma once

#include "app/models/bag/itemModelHelper.h"
#include "base/current.h"

#include <array>
#include <optional>

struct SigninInfo {
    static constexpr int DAYS = 7;

    struct Day {
        AwardItem award;
        bool isReceived = false;
    };
    std::array<Day, DAYS> days;
    int todayIndex = 1;     // from 1 on, as all days here
    AwardItem fullShowItem; // for all seven
    int64_t resetTime = 0;  // when the next day begins

    const Day& day(int index) const { return days[static_cast<size_t>(index) - 1]; }
    int receivedDays() const;
    // The day that can be claimed: today's, or else the first one that was missed. 0: none is left.
    int claimableDay() const;
};

class SignInHelper final : public Current<SignInHelper> {
public:
    SignInHelper();

    std::optional<SigninInfo> info;

    // Asks the server. False: it has been asked already.
    bool sync();
    bool canSignInToday() const { return info && !info->day(info->todayIndex).isReceived; }
    void signIn(int index); // that day has been claimed
    // Seconds until the next day. Never below 0, where the list is an old one.
    int getRestTime() const;
};

inline SignInHelper& signInHelper() {
    return SignInHelper::alive();
}
