// Free energy: at hours that the server sets, every player may claim some once.
#pragma once

#include "base/current.h"

class ReceiveStrengthHelper final : public Current<ReceiveStrengthHelper> {
public:
    ReceiveStrengthHelper();

    void sync(); // asks the server; without an answer everything stays

    bool canReceive() const { return isValidTime && !isReceived; }
    bool hasReceived() const { return isReceived; }
    void receive() { isReceived = true; } // after a claim

    void setState(bool isItTime, bool wasReceived); // as the server says

private:
    bool isValidTime = false;
    bool isReceived = false; // in the hours of now
};

inline ReceiveStrengthHelper& receiveStrengthHelper() {
    return ReceiveStrengthHelper::alive();
}
