// The player's mail. Its window will fetch it; until then there is none.
#pragma once

#include "base/current.h"

class MailHelper final : public Current<MailHelper> {
public:
    int mailCount = 0;
};

inline MailHelper& mailHelper() {
    return MailHelper::alive();
}
