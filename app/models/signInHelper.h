// The daily sign-in, as the server tells it. Its window will ask the server; until then nothing is known.
#pragma once

#include "base/current.h"

#include <optional>

struct SigninInfo {
    bool isTodayReceived = false;
};

class SignInHelper final : public Current<SignInHelper> {
public:
    std::optional<SigninInfo> info;

    bool canSignInToday() const { return info && !info->isTodayReceived; }
};

inline SignInHelper& signInHelper() {
    return SignInHelper::alive();
}
