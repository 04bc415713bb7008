// Where a story may be told: on the way into the game, and out of a won level. So far there are none.
#pragma once

#include "app/screens/sceneBase.h"

#include <functional>
#include <string>

enum class StoryTime { loginScene_startGame, gameScene_exitGame };

// Tells the story of that moment, then goes on.
inline void checkStory(StoryTime, const std::function<void()>& goOn) {
    goOn();
}

// A picture with a show on it.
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
