// What the servers and the payment services call this copy of the game, by the shop that it came from.
#pragma once

#include "app/sdk/channelsDef.h"

#include <string_view>

struct PlatformConfig final : public Current<PlatformConfig> {
    std::string_view appID;
    int opID = 0;
    int payID = 1;
    int pfID = 1;
    std::string_view pkID = "00";

    // Other shops have no numbers of their own.
    void choose(Channel channel) {
        payID = channel == Channel::MEIZU ? 3 : channel == Channel::VAREK ? 5 : 1;
        pfID = channel == Channel::MEIZU ? 4 : channel == Channel::VAREK ? 5 : 1;
    }
};
inline PlatformConfig& platformConfig() {
    return PlatformConfig::alive();
}
