// The first screen. It looks for an update, installs one if the server demands it, and then lets the player
// log in: as a guest, or with a social account, which the phone remembers.
#pragma once

#include "app/screens/sceneBase.h"

#include <string>

class LoginScene final : public SceneBase {
public:
    static constexpr auto modulePath = "app.scenes.login.loginScene";
    struct Arguments : SceneArguments {
        bool looksForUpdate = true;
    };

    void onOpened(const Arguments& arguments);
    bool onBackKey() override { return true; } // handled by `backKey`, which works even before a login

private:
    void show(std::string_view part, bool isShown);
    void checkForUpdate();
    void endCheck();
    void installUpdate(const std::string& target);
    void offerLogin();
    void askSocialLogin();
    void logInAs(const std::string& socialId);
    void logIn(const std::string& socialId);

    NodePtr layout;
    Timer checking;
    Connection backKey;
    bool isLoggingIn = false;
};

// Starts the game anew, with the assets and the player that are on the disk now. Where an app can't restart
// itself, all that was read is forgotten, and this screen comes again.
void restartGame();
// Ends the current player's session, and returns to this screen.
void logOut();
