// The first screen. It looks for an update, installs one that the server asks for, and then lets the player
// in: as a guest, or with a social account that the phone remembers from then on.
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
    bool onBackKey() override { return true; } // it has one of its own, also before anybody has logged in

private:
    void show(std::string_view part, bool isShown);
    void checkForUpdate();
    void endCheck();
    void installUpdate(const std::string& target);
    void offerLogin();
    void askSocialLogin();
    void logIn(const std::string& socialId);

    NodePtr layout;
    Timer checking;
    Connection backKey;
    bool isLoggingIn = false;
};

// Ends the game of whoever plays, and waits for the next one on this screen.
void logOut();
