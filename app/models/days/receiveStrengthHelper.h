// Free energy, which every player may claim once within hours that the server sets.
#pragma once

#include "base/current.h"

class ReceiveStrengthHelper final : public Current<ReceiveStrengthHelper> {
public:
    ReceiveStrengthHelper();

    void sync(); // asks the server; when there is no answer, nothing changes

    bool canReceive() const { return isValidTime && !isReceived; }
    bool hasReceived() const { return isReceived; }
    void receive() { isReceived = true; } // called after a claim

    void setState(bool isItTime, bool wasReceived); // the server's answer

private:
    bool isValidTime = false;
    bool isReceived = false; // claimed within the current hours
};

inline ReceiveStrengthHelper& receiveStrengthHelper() {
    return ReceiveStrengthHelper::alive();
}
