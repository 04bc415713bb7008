// Lets the player in: loads the player's data and opens the first scene of the game. As long as the game
// runs, it also handles the keys of the phone, and what happens when the game goes to the background and
// comes back: the music pauses and goes on, and the servers are told.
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
    // Starts in the next frame. `layout` is that of the login screen. An empty id stands for a guest.
    void run(NodePtr layout, std::string socialId);
    // Loads another player in place of the current one, without opening a scene.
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
