// The pages of the diary on which rewards can be claimed: the finished city, its photos, and its stories.
#include "app/config/cityConfig.h"
#include "app/config/cityStories.h"
#include "app/game/city.h"
#include "app/language/languageConfig.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/city/citySync.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/award/awardAnimation.h"
#include "app/ui/city/diaryUI.h"
#include "app/ui/city/photoTipsUI.h"
#include "app/ui/city/rewardTipsUI.h"
#include "app/ui/city/storyRewardTipsUI.h"
#include "app/ui/city/storyTipsUI.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/image.h"
#include "engine/controls/percentBar.h"
#include "engine/controls/scrollView.h"
#include "engine/engine.h"
#include "engine/graphics/clipping.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/text/label.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

constexpr Size SCREENSHOT{560, 330};
constexpr double CITY_SCALE = 0.65; // leaves room for the highest spire
constexpr Vec2 CITY{SCREENSHOT.width / 2, 96};
// Marks the swinging among a node's actions, so that stopSwinging() can end it and nothing else.
constexpr int SWING_TAG = 1;
constexpr Color COMPLETE{6, 96, 134}, INCOMPLETE{122, 46, 21}; // colours of a group's name

// Rewards that can be claimed swing.
Action swing() {
    // One round swings between 10 and -10 degrees and comes to rest at 0. It takes 0.1 + 5 * 0.15
    // + 0.1 = 0.95 seconds, followed by 2 seconds of rest.
    std::vector<Action> steps{rotateTo(0.1, 10)};
    for (const int way : {-1, 1, -1, 1, -1})
        steps.push_back(rotateTo(0.15, 10 * way));
    steps.insert(steps.end(), {rotateTo(0.1, 0), delay(2)});
    return repeatForever(sequence(std::move(steps)));
}

void stopSwinging(Node& node) {
    node.stopAction(SWING_TAG);
    // The swing may be stopped at any angle, so the node is set upright again.
    node.setRotation(0);
}

bool isFinished(int mapId, int buildingId) {
    const int process = cityBuildInfoHelper().onGetBuildingInfo(mapId, buildingId).process;
    // `process` counts finished stages. A building with 3 stages is finished at 3, because the
    // config has no stage 4.
    return !cityConfig().getStage(mapId, buildingId, process + 1);
}

// The stars that were spent on the city, and all that it costs.
std::pair<int, int> starsOf(int mapId) {
    // If a building's stages cost 2, 3 and 4 stars and 2 of them are finished, it adds 5 to
    // `built` and 9 to `all`.
    int built = 0, all = 0;
    int buildingId = 0;
    for (const CityBuilding& building : cityConfig().getCity(mapId)->buildings) {
        const int process = cityBuildInfoHelper().onGetBuildingInfo(mapId, ++buildingId).process;
        int stage = 0;
        for (const BuildingStage& costs : building.stages) {
            all += costs.costStar;
            built += ++stage <= process ? costs.costStar : 0;
        }
    }
    return {built, all};
}

} // namespace

// ---- The city ----

void DiaryUI::fillCity(int mapId, Node& paper) {
    Node* const view = paper.add(engine().layouts.make("ui/diaryUi/page_city.csb"));
    // The city is larger than its frame, so the clip node cuts off whatever lies outside the
    // screenshot.
    auto* const window =
        part(*view, "screenshot/image_panel")
            .add(std::make_shared<ClipNode>(std::vector<Rect>{{0, 0, SCREENSHOT.width, SCREENSHOT.height}}));
    Node* const city = window->add(std::make_shared<City>(cityBuildInfoHelper().onGetCityInfo(mapId)));
    city->setScale(CITY_SCALE);
    city->setPosition(CITY);
    part<Label>(*view, "city_name").setText(cityName(mapId));

    const bool isComplete = cityBuildInfoHelper().onGetCityBuildingStatus(mapId);
    const auto [built, all] = starsOf(mapId);
    part<Label>(*view, "progress/progress_text")
        .setText(languageConfig().getString("diary_ui_tips_3", built, all));
    part<PercentBar>(*view, "progress/loading_bar").setPercent(100.0 * built / all);
    part(*view, "screenshot/completed_sign").setVisible(isComplete);
    // Kept by map, so that showCityRewards() can later hide the reward without searching the page
    // for it.
    cityRewards[mapId] = &part(*view, "progress/completed_reward");
    showCityRewards();
    auto& reward = part<Image>(*view, "progress/completed_reward/reward");
    // The touch also goes on to whatever lies behind the reward.
    reward.setSwallowsTouches(false);
    if (isComplete)
        reward.run(swing(), SWING_TAG);
    pairClickEvent(reward, [this, mapId, isComplete, &reward] {
        // The book can hold several pages at once, so a tap counts only if this city's page is the
        // current one.
        if (currentPage().mapId != mapId || currentPage().type != PageType::CITY)
            return;
        if (!isComplete)
            uiManager().pushUi<RewardTipsUI>(
                {.mapId = mapId, .leaveDiary = life.whileOpen([this] { close(); })});
        else
            claimCityReward(mapId, reward);
    });
    fillPhotos(mapId, part(*view, "pictures"));
}

// Goes through the rewards of all cities in the map, so a claimed one disappears even if its page
// isn't the current one.
void DiaryUI::showCityRewards() {
    for (const auto& [mapId, reward] : cityRewards)
        reward->setVisible(!cityBuildInfoHelper().onGetCityInfo(mapId).isAward);
}

void DiaryUI::claimCityReward(int mapId, Control& button) {
    // A reward that the record already marks as received needs no request.
    if (cityBuildInfoHelper().onGetCityInfo(mapId).isAward)
        return;
    // The position is taken now, so the animation starts where the button was at the tap.
    // `waiting` lives as long as the callback does.
    const auto onResult = [mapId, place = button.worldPosition(), waiting = showWaiting(button)](
                              ErrorCode code, const std::vector<AwardItem>& goods) {
        switch (code) {
        case ErrorCode::SUCCESS:
            return playAwardAnimation(goods, place);
        case ErrorCode::IO_ERROR:
            return showTextTip(getStr("noNetwork"));
        case ErrorCode::BUILD_NOT_FULL_CITY:
            return showTextTip(getStr("city_tips_2"));
        case ErrorCode::BUILD_ALREADY_RECEIVED:
            showTextTip(getStr("city_tips_3"));
            // The server knows of an earlier claim that this record lacks, so the record is
            // brought into line. This comes before the event, so that whoever counts the open
            // rewards on it reads the new state.
            cityBuildInfoHelper().onGetCityInfo(mapId).isAward = true;
            cityBuildInfoHelper().save();
            return eventBus().dispatch(eventType::diary_award_count_change);
        default:
            return;
        }
    };
    CitySync::claim(rpc::getCityRewardRequest, mapId, life.whileOpen(onResult));
}

// ---- The photos ----

void DiaryUI::fillPhotos(int mapId, Node& wall) {
    // revealPhotos() finds the photos through this entry, so the wall is stored before anything
    // else happens.
    photoWalls[mapId] = &wall;
    const CityDiary* const diary = diaryConfig().getCity(mapId);
    // A city without a diary has no photos, and its wall stays hidden.
    wall.setVisible(diary != nullptr);
    if (!diary)
        return;
    const auto& photos = diary->photos;
    const std::set<int>& hidden = cityBuildInfoHelper().onGetCityInfo(mapId).newCompletedBuildings;
    for (int buildingId = 1; buildingId <= std::ssize(photos); ++buildingId) {
        Node& photo = part(wall, std::to_string(buildingId));
        // A photo stays face down until its building is finished. Just after that it still does,
        // because its id waits in newCompletedBuildings for revealPhotos() to turn it over.
        const bool isFaceUp = isFinished(mapId, buildingId) && !hidden.contains(buildingId);
        part(photo, "photo").setVisible(isFaceUp);
        part(photo, "unknow").setVisible(!isFaceUp);
        part<Sprite>(photo, "photo/picture")
            .setPicture(fmt::format("ui/diaryUi/photos{}/{}.png", mapId, buildingId));
        part<Label>(photo, "name").setText(photos[static_cast<size_t>(buildingId) - 1].name.now());
        auto& tap = part<Panel>(photo, "tap");
        tap.setSwallowsTouches(false);
        pairClickEvent(tap, [this, mapId, buildingId] {
            if (currentPage().mapId == mapId && currentPage().type == PageType::CITY && !book->isTurning())
                uiManager().pushUi<PhotoTipsUI>({mapId, buildingId});
        });
    }
}

// Turns over the photos of buildings that were finished since the player last looked, one after another.
void DiaryUI::revealPhotos() {
    // A turn takes 0.75 seconds and the next starts 1.2 seconds after the one before, so no two
    // overlap.
    constexpr double STEP = 36.0 / 30, HALF_TURN = 0.25;
    const int mapId = currentPage().mapId;
    CityRecord& record = cityBuildInfoHelper().onGetCityInfo(mapId);
    if (isDestroyed() || currentPage().type != PageType::CITY || record.newCompletedBuildings.empty())
        return;
    // Input stays blocked until the delayed call below releases it.
    block(true);
    double start = 0;
    // The exchange empties the record's set while the loop runs over the old contents. The save
    // further down then stores the empty set, and the same photos aren't turned over again next
    // time.
    for (const int buildingId : std::exchange(record.newCompletedBuildings, {})) {
        Node& photo = part(*photoWalls.at(mapId), std::to_string(buildingId));
        // The photo is squeezed to no width, which looks like a card seen from its edge. Its faces
        // are swapped at that moment, when neither can be seen, and then it widens again.
        photo.run(sequence(delay(start), scaleTo(HALF_TURN, 0, 1.15), call([&photo] {
                               part(photo, "photo").setVisible(true);
                               part(photo, "unknow").setVisible(false);
                           }),
                           scaleTo(HALF_TURN, 1.15, 1.15), scaleTo(HALF_TURN, 1)));
        start += STEP;
    }
    cityBuildInfoHelper().save();
    // `start` has grown by one step for each photo: three photos start at 0, 1.2 and 2.4 seconds,
    // and the block ends at 3.6.
    life.delayCall(start, [this] {
        block(false);
        showBookmarks();
    });
}

// ---- The stories ----

void DiaryUI::fillStories(int mapId, Node& paper) {
    constexpr double MARGIN = 16;
    Node* const view = paper.add(engine().layouts.make("ui/diaryUi/page_story.csb"));
    part<Label>(*view, "city_name").setText(cityName(mapId));
    auto& list = part<ScrollView>(*view, "container");
    // The groups are made before they are placed, because the first one hangs at the top of the
    // list and that height is known only when all have been measured.
    std::vector<NodePtr> groups;
    double height = MARGIN;
    for (int group = 1; group <= std::ssize(cityStories().groupsOf(mapId)); ++group) {
        groups.push_back(engine().layouts.make("ui/diaryUi/storyGroup.csb"));
        fillStoryGroup(mapId, group, *groups.back());
        // fillStoryGroup() sets the group's size, so it must run before the size is read. Groups
        // of 344 and 566 make 16 + 344 + 16 + 566 + 16 = 958.
        height += groups.back()->size().height + MARGIN;
    }
    list.setInnerSize({list.size().width, height});
    double top = list.innerSize().height - MARGIN;
    for (const NodePtr& group : groups) {
        group->setAnchor({0.5, 1});
        group->setPosition({list.size().width / 2, top});
        list.content().add(group);
        top -= group->size().height + MARGIN;
    }
    // When the page is only written anew, it stays as far from its top as the player has scrolled it.
    std::shared_ptr<ScrollView>& last = storyLists[mapId];
    // Heights count from the bottom, so a list that has grown must move down by the difference to
    // keep its distance from the top: from 958 to 1180, the position changes by -222.
    if (last)
        list.setInnerPosition(last->innerPosition() +
                              Vec2{0, last->innerSize().height - list.innerSize().height});
    // The shared pointer keeps the list alive after its page is removed, so that its position can
    // still be read when the page is filled again.
    last = std::static_pointer_cast<ScrollView>(list.shared_from_this());
}

void DiaryUI::fillStoryGroup(int mapId, int group, Node& view) {
    constexpr int COLUMNS = 3, COVERS = 3;
    constexpr double WIDTH = 196, HEIGHT = 222, FRAME = 122, SHELF = 136; // SHELF: from the top of a row
    const StoryGroup& stories = cityStories().groupsOf(mapId)[static_cast<size_t>(group) - 1];
    const CityRecord& record = cityBuildInfoHelper().onGetCityInfo(mapId);
    const int all = static_cast<int>(stories.stories.size());
    // Rounds up, so that 7 stories take 3 rows.
    const int rows = (all + COLUMNS - 1) / COLUMNS;
    // Three rows make a height of 122 + 3 * 222 = 788. The head and the marks are placed from this
    // height, so it is set first.
    view.setSize({view.size().width, FRAME + rows * HEIGHT});
    part(view, "head").setPosition({view.size().width / 2, view.size().height});

    int place = 0, collected = 0;
    for (const Story& story : stories.stories) {
        const bool isThere = record.storyMap.contains(story.globalId);
        collected += isThere;
        Node* const mark = view.add(engine().layouts.make("ui/diaryUi/storyMark.csb"));
        // A last row that isn't full is centred: one mark stands in the middle, and two stand 98
        // to its left and right.
        const int row = place / COLUMNS, inRow = std::min(COLUMNS, all - row * COLUMNS);
        mark->setPosition({view.size().width / 2 + (place % COLUMNS - (inRow - 1) / 2.0) * WIDTH,
                           view.size().height - FRAME - SHELF - row * HEIGHT});
        auto& closed = part<Sprite>(*mark, "off");
        closed.setVisible(!isThere);
        // Adding the row shifts the covers, so that a column doesn't repeat the same one: the
        // first row shows 1, 2, 3 and the second 2, 3, 1.
        closed.setPicture(fmt::format("ui/diaryUi/storyClosed{}.png", (place + row) % COVERS + 1));
        ++place;
        part(*mark, "on").setVisible(isThere);
        part<Label>(*mark, "text").setText(isThere ? story.name.now() : "");
        auto& tap = part<Panel>(*mark, "tap");
        // The touch also goes on to what lies behind, such as the list that scrolls.
        tap.setSwallowsTouches(false);
        pairClickEvent(tap, [this, mapId, isThere, &story] {
            // Taps on a page that isn't current, or while a page turns, open nothing.
            if (currentPage().mapId != mapId || currentPage().type != PageType::STORY || book->isTurning())
                return;
            if (isThere)
                uiManager().pushUi<StoryTipsUI>({.mapId = mapId, .story = &story});
            else
                showTextTip(getStr("story_where"));
        });
    }
    const bool isComplete = collected == all;
    auto& name = part<Label>(view, "head/group_name");
    name.setText(stories.groupName.now());
    name.setTextColor(isComplete ? COMPLETE : INCOMPLETE);
    part<PercentBar>(view, "head/award/progressbar").setPercent(100.0 * collected / all);
    part<Label>(view, "head/award/progress").setText(fmt::format("{}/{}", collected, all));
    // Once the group's number is in the record, the reward stays hidden whenever the page is
    // filled anew.
    part(view, "head/award").setVisible(!record.gotStoryAwards.contains(group));
    auto& icon = part<Image>(view, "head/award/icon");
    if (isComplete)
        icon.run(swing(), SWING_TAG);
    pairClickEvent(icon, [this, mapId, group, isComplete, &icon, &view] {
        if (isComplete)
            claimStoryReward(mapId, group, icon, view);
        else
            uiManager().pushUi<StoryRewardTipsUI>({mapId, group});
    });
}

void DiaryUI::claimStoryReward(int mapId, int group, Control& icon, Node& view) {
    // The goods are handed out here without asking the server, so this check is what keeps a group
    // from being paid twice.
    if (cityBuildInfoHelper().onGetCityInfo(mapId).gotStoryAwards.contains(group))
        return;
    // The icon stays visible until the animation calls back, so it is made deaf to further taps.
    icon.setTouchEnabled(false);
    stopSwinging(icon);
    const auto& awards = cityStories().groupsOf(mapId)[static_cast<size_t>(group) - 1].awards;
    // The reward is saved before the note that it was received, so that it can't be lost.
    receiveItems(newBagItem(awards, ItemEvent::LEVEL_SUCCESS));
    cityBuildInfoHelper().onGetCityInfo(mapId).gotStoryAwards.insert(group);
    cityBuildInfoHelper().save();
    // Sent after the record has changed, so that listeners who count the open rewards no longer
    // find this one.
    eventBus().dispatch(eventType::diary_award_count_change);
    // The callback holds the group's view, because the page may be removed while the rewards are
    // still flying.
    playAwardAnimation(awards, icon.worldPosition(),
                       [shown = view.shared_from_this()] { part(*shown, "head/award").setVisible(false); });
}
