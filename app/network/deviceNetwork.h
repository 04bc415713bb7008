// How the phone is connected, as its system tells it. It is noted with each return to the game.
#pragma once

#include "base/current.h"

#include <memory>
#include <string>

class DeviceNetwork final : public Current<DeviceNetwork> {
public:
    int type = 0;
    std::string typeName = "invalid";
    int subtype = 0;
    std::string subtypeName = "invalid";

    // From now on it follows the phone.
    void registerNetworkStatusHandler();

private:
    std::shared_ptr<void> life = std::make_shared<char>(); // for notices that come too late
};
inline DeviceNetwork& deviceNetwork() {
    return DeviceNetwork::alive();
}
