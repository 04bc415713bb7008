// A card with one story of a city. When it closes, it flies into the diary.
#pragma once

#include "app/config/cityStories.h"
#include "app/screens/uiBase.h"

class StoryTipsUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.city.storyTipsUI";
    static constexpr auto assetName = "ui/diaryUi/story_unlock.csb";
    struct Arguments {
        int mapId = 1;
        const Story* story = nullptr;
        int groupId = 0; // for a new story: how many of its group the player now has
    };

    explicit StoryTipsUI(const Arguments& usedArguments) : arguments(usedArguments) {}
    void onCreated() override;

private:
    void flyAway(std::function<void()> callback);

    const Arguments arguments;
};
