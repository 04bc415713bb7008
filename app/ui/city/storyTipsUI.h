// A card with one story of a city. It leaves for the diary, which keeps it.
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
        int groupId = 0; // of a story that is new: how many of its group are there
    };

    explicit StoryTipsUI(const Arguments& usedArguments) : arguments(usedArguments) {}
    void onCreated() override;

private:
    void flyAway(std::function<void()> callback);

    const Arguments arguments;
};
