// The menu in the lower left corner: who the player is, and the ways to what isn't needed every day. The next
// touch anywhere closes it.
#pragma once

#include "engine/layout/clipPlayer.h"
#include "engine/stage/touch.h"

class SceneBase;

class LeftBottomMenu {
public:
    LeftBottomMenu(Node& display, SceneBase& scene);

    // The entries are those of open features; the sign-in stands here once it is done for the day.
    void refresh();

private:
    void fillPlayerCard();
    void open();
    void followTasks();
    void updateTaskIcon();
    void visitTasks();

    Node& root;
    SceneBase& scene;
    ClipPlayer clips;
    TouchListening untilTouch;
    bool isOpen = false; // or on its way
};
