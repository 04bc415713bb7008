// The wait between the tap on the login screen and the first scene, in which the phone's data are
// synchronised with the server's. It shows its progress and never lasts long: without an answer, the game
// goes on with the data on the phone.
#pragma once

#include "engine/core/timers.h"
#include "engine/stage/node.h"

#include <functional>
#include <memory>

class LoginProgress {
public:
    // Called a second after the bar is full, with the pictures of the home screen.
    using EndListener = std::function<void(std::shared_ptr<void> homePictures)>;

    // `layout` is that of the login screen; without it nothing is shown.
    LoginProgress(NodePtr loginLayout, EndListener endListener);

private:
    void show(int stepsDone);
    void synchronize();
    void refresh();
    void end();
    // Returns a function that starts the next step. It is called with the answer, or after `seconds` if there
    // is none by then.
    std::function<void()> firstOf(const char* guardName, double seconds, void (LoginProgress::*next)());

    const NodePtr layout;
    const EndListener onEnd;
    std::shared_ptr<void> homePictures;
    Timer timer;
    // A new object for each step, so that late answers to former steps are ignored.
    std::shared_ptr<void> step;
};
