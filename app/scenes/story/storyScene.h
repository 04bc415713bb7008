// Shows stories before the first scene and after a won level. There are none yet.
#pragma once

#include "app/screens/sceneBase.h"

#include <functional>
#include <string>

enum class StoryTime { loginScene_startGame, gameScene_exitGame };

// Tells the story for this moment, if there is one, and then calls `goOn`.
inline void checkStory(StoryTime, const std::function<void()>& goOn) {
    goOn();
}

// A picture with an animation on it.
class StoryScene final : public SceneBase {
public:
    static constexpr auto modulePath = "app.scenes.story.storyScene";
    struct Arguments : SceneArguments {
        std::string background;
        std::string skeleton, animation;
        std::function<void()> goOn;
    };

    void onOpened(const Arguments& arguments);
};
