// The daily sign-in as the server describes it: a week of seven days, each with its own award. Nothing is
// known before the server's first answer.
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
    int todayIndex = 1;     // days count from 1
    AwardItem fullShowItem; // the award for signing in on all seven days
    int64_t resetTime = 0;  // when the next day begins, in seconds since the epoch

    const Day& day(int index) const { return days[static_cast<size_t>(index) - 1]; }
    int receivedDays() const;
    // The day whose award can be claimed: today, or else the first day that was missed. 0 when none is left.
    int claimableDay() const;
};

class SignInHelper final : public Current<SignInHelper> {
public:
    SignInHelper();

    std::optional<SigninInfo> info;

    void sync(); // asks the server; when there is no answer, nothing changes
    bool canSignInToday() const { return info && !info->day(info->todayIndex).isReceived; }
    void signIn(int index); // marks the award of this day as claimed
    // Seconds until the next day; 0 when that has already begun.
    int getRestTime() const;
};

inline SignInHelper& signInHelper() {
    return SignInHelper::alive();
}
