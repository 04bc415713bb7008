/*
 * Fills a card with a story's name and text and, for a story with a group, the group's progress.
 * Both buttons leave through flyAway, which shrinks the card before closing; the build button then
 * opens the diary at its stories.
 */
#include "app/ui/city/storyTipsUI.h"

#include "app/models/city/cityBuildInfoHelper.h"
#include "app/screens/uiManager.h"
#include "app/ui/city/diaryUI.h"
#include "engine/text/label.h"

#include <fmt/format.h>

#include <algorithm>

void StoryTipsUI::onCreated() {
    // Without a story there is nothing to fill in, and the lines below would read through a null
    // pointer.
    if (!arguments.story)
        return close();
    child<Label>("title").setText(arguments.story->name.now());
    child<Label>("text").setText(arguments.story->desc.now());
    // Group 0 means no group: the count and the build button stay hidden, and the lookup below,
    // which subtracts 1, is skipped.
    const bool isNew = arguments.groupId != 0;
    child<Label>("collectionTip").setVisible(isNew);
    child("buildBtn").setVisible(isNew);
    if (isNew) {
        const StoryGroup& group =
            cityStories().groupsOf(arguments.mapId)[static_cast<size_t>(arguments.groupId) - 1];
        const auto& collected = cityBuildInfoHelper().onGetCityInfo(arguments.mapId).storyMap;
        const auto count = std::ranges::count_if(
            group.stories, [&](const Story& story) { return collected.contains(story.globalId); });
        child<Label>("collectionTip")
            .setText(fmt::format("【{}：{}/{}】", group.groupName.now(), count, group.stories.size()));
    }
    pairClickEvent(child("closeBtn"), [this] { flyAway({}); });
    pairClickEvent(child("buildBtn"), [this] {
        flyAway([mapId = arguments.mapId] {
            uiManager().pushUi<DiaryUI>({.mapId = mapId, .isShowStory = true});
        });
    });
}

// The buttons are disabled first, so a second click can't start another flight. The callback is
// handed to close after both steps of the movement.
void StoryTipsUI::flyAway(std::function<void()> callback) {
    constexpr double STEP = 5.0 / 30;
    for (const auto* button : {"closeBtn", "buildBtn"})
        child(button).setTouchEnabled(false);
    const auto leave = [this, callback = std::move(callback)] {
        eventBus().dispatch(eventType::play_collectAni);
        close(callback);
    };
    child<Node>("panel").run(
        sequence(together(scaleTo(STEP, 0.55), moveTo(STEP, {320, 540}), rotateTo(STEP, -100)),
                 together(scaleTo(STEP, 0.1), moveTo(STEP, {198, 26}), rotateTo(STEP, -200)), call(leave)));
}
