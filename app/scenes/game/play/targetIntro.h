// Shows the goals of a level, and lets each one fly to its place in the display. Then the items that the
// player has chosen before the level take effect. The first round may already have begun by then.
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
    // `finished` is called at the end, after the chosen items have taken effect.
    TargetIntro(GameScene& gameScene, std::function<void()> finished);

private:
    void build();
    void leave(std::string_view clip);
    void flyGoals();
    void useProps();
    void spend(const SelectedProp& prop);
    void keep(const SelectedProp& prop);

    GameScene& scene;
    // A copy from the beginning of the level, since windows may change the record meanwhile.
    const std::array<SelectedProp, NUM_SELECTED_PROPS> props;
    const std::function<void()> onFinished;
    Node* view;
    ClipPlayer clips;
    bool stays = true; // shown until the player taps it away
    Timer staying;
};
