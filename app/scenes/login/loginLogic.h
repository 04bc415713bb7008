// Lets the player in: loads the player's data and opens the first scene of the game.
#pragma once

#include "app/scenes/login/loginProgress.h"
#include "app/sdk/channelsDef.h"
#include "base/current.h"
#include "engine/core/signal.h"
#include "engine/core/timers.h"
#include "engine/stage/node.h"

#include <string>

class LoginLogic final : public Current<LoginLogic> {
public:
    // Starts on the next frame. The layout is that of the login screen; an empty id is a guest.
    void run(NodePtr layout, std::string socialId);
    // Takes the place of whoever played before, without a way in.
    void letIn(const std::string& socialId);

private:
    void setUp();
    void setUpPlayer();
    void comeToForeground();
    void openFirstScene();

    Timer starting;
    Timer resuming;
    std::unique_ptr<LoginProgress> progress;
    Connection spaceKey, backKey, toBackground, toForeground;
    Channel channel = Channel::NONE;
    bool isSetUp = false;
};
inline LoginLogic& loginLogic() {
    return LoginLogic::alive();
}
