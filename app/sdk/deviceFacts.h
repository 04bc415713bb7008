// What kind of phone the game runs on.
#pragma once

#include "base/current.h"

#include <string>

class DeviceFacts final : public Current<DeviceFacts> {
public:
    std::string model = "unknown";
    int sdk = 0;
    // Of the SIM card; empty when there is none. It tells who plays, so it goes to the game's server only.
    std::string iccid;

    void ask(); // what this phone can tell
};
inline DeviceFacts& deviceFacts() {
    return DeviceFacts::alive();
}
