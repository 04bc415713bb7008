// The numbers by which the servers and the payment services know the shop that this copy came from.
#pragma once

#include "app/sdk/channelsDef.h"

#include <string_view>

struct PlatformConfig final : public Current<PlatformConfig> {
    std::string_view appID;
    int opID = 0;
    int payID = 1;
    int pfID = 1;
    std::string_view pkID = "00";

    // Shops that aren't listed keep the default numbers.
    void choose(Channel channel) {
        payID = channel == Channel::MEIZU ? 3 : channel == Channel::VAREK ? 5 : 1;
        pfID = channel == Channel::MEIZU ? 4 : channel == Channel::VAREK ? 5 : 1;
    }
};
inline PlatformConfig& platformConfig() {
    return PlatformConfig::alive();
}
