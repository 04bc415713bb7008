// Shows the reward for a group of stories that isn't complete yet.
#pragma once

#include "app/config/cityStories.h"
#include "app/screens/uiBase.h"
#include "app/ui/city/awardRow.h"

// Shows the awards of one story group in the city that mapId names; both buttons merely close the
// window.
class StoryRewardTipsUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.city.storyRewardTipsUI";
    static constexpr auto assetName = "ui/diaryUi/diaryUi_storyClubAward.csb";
    struct Arguments {
        int mapId = 1;
        int groupId = 1;
    };

    explicit StoryRewardTipsUI(const Arguments& usedArguments) : arguments(usedArguments) {}

    void onCreated() override {
        const auto& groups = cityStories().groupsOf(arguments.mapId);
        // Group ids count from 1, so group 1 is at index 0. An id of 0 would wrap round to a huge
        // index, so callers must pass a real group.
        showAwards(child<Node>("itemNode"), groups[static_cast<size_t>(arguments.groupId) - 1].awards);
        for (const auto* button : {"closeBtn", "buildBtn"})
            pairClickEvent(child(button), [this] { close(); });
    }

private:
    const Arguments arguments;
};
