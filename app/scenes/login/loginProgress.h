// What the player waits for between the tap on the login screen and the first scene: the phone's data and the
// server's are brought together. It shows how far it is, and never waits long: without an answer the game
// goes on with what the phone has.
#pragma once

#include "engine/core/timers.h"
#include "engine/stage/node.h"

#include <functional>

class LoginProgress {
public:
    // The layout is that of the login screen; without one nothing shows. `onEnd` is called a second after the
    // bar is full.
    LoginProgress(NodePtr loginLayout, std::function<void()> endListener);

private:
    void show(int stepsDone);
    void synchronize();
    void refresh();
    void end();
    // The next step begins when the answer comes or time is up, whichever is first.
    std::function<void()> firstOf(const char* guardName, double seconds, void (LoginProgress::*next)());

    const NodePtr layout;
    const std::function<void()> onEnd;
    Timer timer;
    std::shared_ptr<void> step; // marks the one that is under way
};
