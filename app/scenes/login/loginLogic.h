// Lets the player in: loads the player's data and opens the first scene of the game.
#pragma once

#include "base/current.h"
#include "engine/core/signal.h"
#include "engine/core/timers.h"
#include "engine/stage/node.h"

#include <string>

class LoginLogic final : public Current<LoginLogic> {
public:
    ~LoginLogic();

    // Starts on the next frame. The layout is that of the login screen; an empty id is a guest.
    void run(NodePtr layout, std::string socialId);

private:
    void setUp();

    Timer starting;
    Connection spaceKey, backKey, toBackground, toForeground;
    bool isSetUp = false;
};
inline LoginLogic& loginLogic() {
    return LoginLogic::alive();
}
