// How well offers sell: who has bought one lately, and how many players have.
#pragma once

#include "base/current.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct PushGiftSellInfo {
    struct Buyer {
        int64_t accountId = 0;
        std::string nickname;
        int headImage = 1;
        int money = 0; // cents
    };
    std::vector<Buyer> buyers;
    int buyPlayerNum = 0;
};

class PushGiftSellHelper final : public Current<PushGiftSellHelper> {
public:
    void sync();

    std::optional<PushGiftSellInfo> info; // empty until the server has answered
    int shownPeopleNum = 0; // the number that the privilege pack's window shows, and raises while it is open
};

inline PushGiftSellHelper& pushGiftSellHelper() {
    return PushGiftSellHelper::alive();
}
