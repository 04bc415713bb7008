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

    // The line at which a ticker of ten buyers stands. After the last line comes the first one again.
    int getBuyHongBaoPeople() const { return tickerLine; }
    void setBuyHongBaoPeople(int line) { tickerLine = line > 10 ? 1 : line; }

private:
    int tickerLine = 6;
};

inline PushGiftSellHelper& pushGiftSellHelper() {
    return PushGiftSellHelper::alive();
}
