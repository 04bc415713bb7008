// The menu in the lower left corner: the player's name and picture, and the buttons that aren't needed every
// day. The next touch anywhere closes it.
#pragma once

#include "engine/layout/clipPlayer.h"
#include "engine/stage/touch.h"

class SceneBase;

class LeftBottomMenu {
public:
    LeftBottomMenu(Node& display, SceneBase& scene);

    // Shows the buttons of open features. The sign-in and free energy move here once they are done for the
    // day.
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
    std::shared_ptr<void> staying; // until the menu has closed completely
};
