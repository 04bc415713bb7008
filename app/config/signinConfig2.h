// The daily sign-in: the table `config/signinConfig2.json`. All else in it is for the servers.
#pragma once

#include "app/boot/bootloader.h"
#include "base/current.h"

class SigninConfig2 final : public Current<SigninConfig2> {
public:
    int goldCost = 0; // gold leaves for a day that was missed

private:
    void read();

    Connection reading = bootloader().readAssets([this] { read(); });
};
inline SigninConfig2& signinConfig2() {
    return SigninConfig2::alive();
}
