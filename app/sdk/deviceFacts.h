// What kind of phone the game runs on.
#pragma once

#include "base/current.h"

#include <string>

class DeviceFacts final : public Current<DeviceFacts> {
public:
    std::string model = "unknown";
    int sdk = 0;
    // The number of the SIM card; empty when there is none. It identifies the player, so only the game's
    // server may get it.
    std::string iccid;

    void ask(); // reads all of these from the phone
};
inline DeviceFacts& deviceFacts() {
    return DeviceFacts::alive();
}
