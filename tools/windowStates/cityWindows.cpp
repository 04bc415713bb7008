// The windows of a city under construction. It is the second one, and has an example of each kind of stage.
#include "app/config/cityConfig.h"
#include "app/config/cityStories.h"
#include "app/game/city.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "app/ui/city/buildSpeedUpUI.h"
#include "app/ui/city/buildUI.h"
#include "app/ui/city/collectionUI.h"
#include "app/ui/city/diaryUI.h"
#include "app/ui/city/fiveLevelOneTipsUI.h"
#include "app/ui/city/photoTipsUI.h"
#include "app/ui/city/rewardTipsUI.h"
#include "app/ui/city/storyRewardTipsUI.h"
#include "app/ui/city/storyTipsUI.h"
#include "app/ui/city/unlockCityTipsUI.h"
#include "engine/engine.h"
#include "engine/graphics/loader.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sprite.h"
#include "tools/windowStates/windowStates.h"

#include <chrono>
#include <thread>

namespace {

// Wins the levels in order from the first, each with 3 stars. With 0, nothing is won.
void winLevels(int last) {
    for (int level = 1; level <= last; ++level)
        levelInfo().win(level, 3, 10'000);
}

// Sets the stages of the buildings. With `isAtWork`, the first building is under construction.
void build(int mapId, const std::vector<int>& stages, bool isAtWork = false) {
    // This is a reference into the player's record, so the changes count at once. There must be no
    // more stages than the city has buildings.
    CityRecord& city = cityBuildInfoHelper().onGetCityInfo(mapId);
    for (size_t building = 0; building < stages.size(); ++building)
        city.buildings[building].process = stages[building];
    if (isAtWork) {
        city.buildings[0].buildStatus = true;
        // The work starts at this moment, so the whole building time is still ahead.
        city.buildings[0].startTime = engine().clock->now();
    }
    city.cityProgress = 30;
    // Adds the eight ids after that of the city's first story: if that one is 100, 101 to 108 are
    // added. The first story itself is left out.
    for (int story = 1; story <= 8; ++story)
        city.storyMap.insert(cityStories().groupsOf(mapId)[0].stories.front().globalId + story);
}

// Holds the loaded pictures as a part of the scene, so that they live as long as its root keeps
// this node.
class PictureKeeper final : public Node {
public:
    std::shared_ptr<void> pictures;
};

// Shows the home screen below the window, and loads its city and the pictures for the city's windows.
void openHomeBelow(int mapId) {
    // Where nothing is drawn, the window opens without a home below it, and the loading is saved.
    if (!engine().screen.isDrawn())
        return;
    bool isLoaded = false;
    const auto pictures =
        engine().loader.load({.sheets = cityWindowSheets(mapId), .finished = [&] { isLoaded = true; }});
    // The loader reports back while the engine advances. The short sleep gives it time without
    // keeping the processor busy. The callback refers to a local variable, so the function must
    // not leave before it was called.
    while (!isLoaded) {
        engine().advance(1.0 / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Not earlier: the home may have opened anew meanwhile, since levels were won.
    Node& root = *sceneManager().getCurrentScene()->rootView;
    // The sky is added first, so that the city lies above it.
    root.add(std::make_shared<Sprite>("ui/mainUi/newbkg.jpg"))->setPosition({360, 640});
    root.add(std::make_shared<City>(cityBuildInfoHelper().onGetCityInfo(mapId)))->setPosition({360, 640});
    root.add(std::make_shared<PictureKeeper>())->pictures = pictures;
    engine().screen.draw();
}

// Makes the opening function of a state. The window type has to be named in the call, since it
// cannot be deduced from its arguments.
template <typename Window>
std::function<void()> opened(int lastLevel, int mapId, std::vector<int> stages,
                             const typename Window::Arguments& arguments, bool isAtWork = false) {
    // Copies all values, because the state runs long after the list was made. The order counts:
    // winning levels may open the home anew, the city is drawn from the stages set by `build`, and
    // the window comes last to lie on top.
    return [=] {
        winLevels(lastLevel);
        build(mapId, stages, isAtWork);
        openHomeBelow(mapId);
        uiManager().pushUi<Window>(arguments);
    };
}

} // namespace

// The numbers are the last level won, the city, the stages of its buildings, and the arguments of
// the window. In the second state, the first building is also under construction.
WindowStates buildStates() {
    return {{"at the start", opened<BuildUI>(3, 1, {0, 0, 0, 0, 0}, {1})},
            {"half built", opened<BuildUI>(30, 2, {1, 2, 3, 0, 1}, {2}, true)},
            {"five stages", opened<BuildUI>(310, 9, {5, 2, 3, 0, 1}, {9})}};
}

// The first building of city 9 has reached stage 4, and work on it has just begun.
WindowStates buildSpeedUpStates() {
    return {{"an hour to go", opened<BuildSpeedUpUI>(310, 9, {4, 0, 0, 0, 0}, {9, 1}, true)}};
}

// The two states differ only in the last two buildings: at stage 0 they are missing, at stage 1
// all five are there.
WindowStates fiveLevelOneStates() {
    return {{"two are missing", opened<FiveLevelOneTipsUI>(30, 2, {1, 2, 3, 0, 0}, {2})},
            {"all there", opened<FiveLevelOneTipsUI>(30, 2, {1, 2, 3, 1, 1}, {2})}};
}

WindowStates cityRewardStates() {
    return {{"", opened<RewardTipsUI>(30, 2, {1, 2, 3, 0, 0}, {2})}};
}

WindowStates storyRewardStates() {
    return {{"", opened<StoryRewardTipsUI>(30, 2, {1, 2, 3, 0, 0}, {1, 1})}};
}

WindowStates storyStates() {
    // Does not use `opened`, since the arguments point to a story. It is looked up only when the
    // state runs.
    const auto story = [](int group) {
        return [group] {
            winLevels(3);
            build(1, {1, 1, 0, 0, 0});
            openHomeBelow(1);
            // This is the longest text.
            uiManager().pushUi<StoryTipsUI>(
                {.mapId = 1, .story = &cityStories().groupsOf(1)[0].stories[0], .groupId = group});
        };
    };
    return {{"new", story(1)}, {"from the diary", story(0)}};
}

WindowStates unlockCityStates() {
    return {{"", opened<UnlockCityTipsUI>(40, 2, {1, 2, 3, 0, 0}, {3})}};
}

// Both have the same city, where the first building is at stage 3 and the second at stage 2. Only
// the last argument differs.
WindowStates photoStates() {
    return {{"finished", opened<PhotoTipsUI>(30, 2, {3, 2, 3, 0, 0}, {2, 1})},
            {"not yet", opened<PhotoTipsUI>(30, 2, {3, 2, 3, 0, 0}, {2, 2})}};
}

// Needs no progress, so the window opens for a new player with nothing below it.
WindowStates collectionStates() {
    return {{"", [] { uiManager().pushUi<CollectionUI>(); }}};
}

// For the new record, the building and its level match the list: the first building has just
// reached stage 2.
WindowStates diaryStates() {
    return {{"a finished city", opened<DiaryUI>(40, 1, {3, 3, 3, 3, 3}, {.mapId = 1})},
            {"half built", opened<DiaryUI>(40, 2, {3, 3, 2, 0, 1}, {.mapId = 2})},
            {"a new record",
             opened<DiaryUI>(12, 1, {2, 1, 0, 0, 0},
                             {.mapId = 1, .isAutoOpen = true, .buildingId = 1, .buildingLevel = 2})},
            {"stories", opened<DiaryUI>(12, 1, {2, 1, 0, 0, 0}, {.mapId = 1, .isShowStory = true})}};
}
