// How offers sell: who bought one lately, and how many have.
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

    std::optional<PushGiftSellInfo> info; // nothing before the server has told it
    int shownPeopleNum = 0; // by the window of the privilege pack, which counts on while it is open
};

inline PushGiftSellHelper& pushGiftSellHelper() {
    return PushGiftSellHelper::alive();
}
