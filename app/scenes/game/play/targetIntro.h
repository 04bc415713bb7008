// Shows what a level asks for, and lets each goal fly to its place in the display. Then the items that the
// player has brought along take effect. All this may go on while the first round has begun.
#pragma once

#include "app/attempt/gameArgs.h"
#include "engine/core/timers.h"
#include "engine/layout/clipPlayer.h"
#include "engine/stage/node.h"

#include <functional>
#include <string_view>

class GameScene;

class TargetIntro {
public:
    // `finished` comes last, once the items have had their effect.
    TargetIntro(GameScene& gameScene, std::function<void()> finished);

private:
    void build();
    void leave(std::string_view clip);
    void flyGoals();
    void useProps();

    GameScene& scene;
    // As they were when the level began; windows may change the record meanwhile.
    const std::array<SelectedProp, NUM_SELECTED_PROPS> props;
    const std::function<void()> onFinished;
    Node* view;
    ClipPlayer clips;
    bool stays = true; // until the player taps it away
    Timer staying;
};
