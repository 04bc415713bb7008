// How the phone is connected, according to its system. It is logged each time the player returns to the game.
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

    // Starts following changes of the connection.
    void registerNetworkStatusHandler();

private:
    std::shared_ptr<void> life = std::make_shared<char>(); // notices that come after the end are ignored
};
inline DeviceNetwork& deviceNetwork() {
    return DeviceNetwork::alive();
}
