// The daily sign-in: the table `config/signinConfig2.json`. Only the servers use the rest of the table.
#pragma once

#include "app/boot/readAssets.h"
#include "base/current.h"

class SigninConfig2 final : public Current<SigninConfig2> {
public:
    int goldCost = 0; // gold leaves for signing in later for a missed day

private:
    void read();

    Connection reading = readAssets([this] { read(); });
};
inline SigninConfig2& signinConfig2() {
    return SigninConfig2::alive();
}
