#include "app/scenes/main/cityBubbles.h"

#include "app/config/cityStories.h"
#include "app/config/highLightTag.h"
#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/game/city.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/screens/sceneBase.h"
#include "app/screens/uiManager.h"
#include "app/sound/sound.h"
#include "app/ui/award/awardAnimation.h"
#include "app/ui/city/fiveLevelOneTipsUI.h"
#include "app/ui/city/storyTipsUI.h"
#include "base/log.h"
#include "engine/controls/panel.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

#include <algorithm>

namespace {

constexpr Vec2 DIARY{198, 36}; // where the diary's button is on the screen
constexpr Vec2 GIFT{0, -20};
constexpr int GIFT_ORDER = 6, ABOVE_ALL = 10;

// Puts the gift into the bubble, so that it lies behind the bubble's skin and moves with it.
Node* fill(Skeleton& bubble, NodePtr content) {
    Node* bone = bubble.bone("all");
    if (!bone) {
        logLine("The skeleton of the bubbles has no part \"all\"");
        bone = &bubble;
    }
    Node* const held = bone->add(std::move(content), -1);
    held->setPosition({0, -8});
    return held;
}

// Saves the gift before the bubble is removed. If the game is killed in between, the gift comes twice, but it
// is never lost.
void receive(const BubbleRow& award) {
    receiveItems(newBagItem({{award.itemId, award.count}}, ItemEvent::LEVEL_SUCCESS));
}

} // namespace

CityBubbles::CityBubbles(City& usedCity, SceneBase& usedScene) : city(usedCity), scene(usedScene) {
    const auto& buildings = cityBuildInfoHelper().onGetCityInfo(city.mapId).buildings;
    for (int buildingId = 1; buildingId <= std::ssize(buildings); ++buildingId)
        if (const auto& bubble = buildings[static_cast<size_t>(buildingId) - 1].bubble)
            createBubble(buildingId, bubble->config);
    checkGiftBubble();
    growing = city.every(1, [this](double) { grow(); });
}

void CityBubbles::grow() {
    const std::vector<int> grown = cityBuildInfoHelper().growBubbles(city.mapId);
    for (const int buildingId : grown)
        createBubble(buildingId,
                     cityBuildInfoHelper().onGetBuildingInfo(city.mapId, buildingId).bubble->config);
}

void CityBubbles::checkCreateBubble(int buildingId, int stage) {
    const auto award = bubbleConfig().getBubbleA(stage);
    if (!award)
        return;
    cityBuildInfoHelper().onCreateBubble(city.mapId, buildingId, *award, true);
    createBubble(buildingId, *award);
}

void CityBubbles::createBubble(int buildingId, const BubbleRow& award) {
    const BubblePlace place = bubbleConfig().placeOf(city.mapId, buildingId);
    Skeleton*& bubble = bubbles[buildingId];
    if (bubble)
        bubble->removeFromParent();
    bubble = city.above().add(std::make_shared<Skeleton>("skeletons/paopao/paopao"), ABOVE_ALL);
    bubble->setPosition(city.placeOf(buildingId) + place.offset);
    bubble->setScale(place.scale.x, place.scale.y);
    bubble->play("chuxian");
    bubble->thenLoop("xuanfu");

    const bool isStory = award.type == BubbleAward::STORY;
    Node* const content = fill(*bubble, engine().layouts.make("ui/mainUi/mainUi_bubble.csb"));
    part(*content, "story").setVisible(isStory);
    part(*content, "award").setVisible(!isStory);
    if (const ItemRow* const item = itemConfig().getById(award.itemId))
        part<Sprite>(*content, "award/icon").setPicture(item->icon);
    content->setScale(0);
    content->run(scaleTo(1.5, 1));
    auto& click = part<Panel>(*content, "click");
    click.setClickHandler([this, buildingId, &click] {
        click.setTouchEnabled(false);
        destroyBubble(buildingId);
    });
}

// ---- What they give ----

void CityBubbles::destroyBubble(int buildingId) {
    const Skeleton* const bubble = bubbles.at(buildingId);
    if (!bubble) // it pops already, and its gift was given when the next stage began
        return;
    const Vec2 from = bubble->worldPosition();
    const auto award = cityBuildInfoHelper().onDestroyBubble(city.mapId, buildingId);
    if (award && award->type == BubbleAward::STORY)
        giveStory(from, true);
    else if (award) {
        receive(*award);
        playAwardAnimation({{award->itemId, award->count}}, from);
    }
    pop(buildingId);
}

void CityBubbles::destroyBubbleInstantly(int buildingId) {
    const auto award = cityBuildInfoHelper().onDestroyBubble(city.mapId, buildingId);
    if (!award)
        return;
    if (award->type == BubbleAward::STORY)
        giveStory({}, false);
    else {
        receive(*award);
        eventBus().dispatch(eventType::update_gold_value, getGold());
        eventBus().dispatch(eventType::update_silver_value, getSilver());
        eventBus().dispatch(eventType::update_strength_value, strengthHelper().getStrength());
    }
    pop(buildingId);
}

void CityBubbles::pop(int buildingId) {
    cityBuildInfoHelper().save();
    if (Skeleton* const bubble = std::exchange(bubbles[buildingId], nullptr))
        bubble->play("xiaoshi", [bubble] { bubble->removeFromParent(); });
}

void CityBubbles::giveStory(Vec2 from, bool isShown) {
    const auto [story, group] = cityStories().getRandomStory(city.mapId);
    if (!story)
        return;
    if (cityBuildInfoHelper().onGetCityInfo(city.mapId).storyMap.contains(story->globalId)) {
        if (isShown)
            flyStoryText(from, story->name.now());
        return;
    }
    cityBuildInfoHelper().onActiveStory(city.mapId, story->globalId);
    eventBus().dispatch(eventType::diary_award_count_change);
    if (isShown)
        uiManager().pushUi<StoryTipsUI>({.mapId = city.mapId, .story = story, .groupId = group});
}

void CityBubbles::flyStoryText(Vec2 from, const std::string& text) {
    TextStyle style;
    style.size = 32;
    style.color = {255, 243, 219};
    style.outline = 2;
    style.outlineColor = {233, 112, 23};
    Node* const label = scene.rootView->add(std::make_shared<Label>(text, style));
    label->setPosition(from);
    label->run(sequence(together(moveTo(0.8, DIARY), scaleTo(0.8, 0.5)),
                        call([] { eventBus().dispatch(eventType::play_collectAni); }), removeSelf()));
}

// ---- The large one ----

void CityBubbles::checkGiftBubble() {
    const CityRecord& record = cityBuildInfoHelper().onGetCityInfo(city.mapId);
    if (record.isLevelOneAward) {
        if (Skeleton* const given = std::exchange(gift, nullptr))
            given->removeFromParent();
        return;
    }
    if (city.mapId == 1 && record.buildings.front().process < 1)
        return;
    if (!gift) {
        gift = city.above().add(std::make_shared<Skeleton>("skeletons/paopao/paopao"), GIFT_ORDER);
        gift->setPosition(GIFT);
        gift->tag = highLightTag::GIFT_BUBBLE;
        gift->loop("da_xuanfu");
        gift->setScale(0);
        gift->run(scaleTo(0.2, 1));
        giftContent = fill(*gift, std::make_shared<Panel>(Size{110, 110}));
        giftContent->setAnchor({0.5, 0.5});
        auto* const icon = giftContent->add(
            std::make_shared<Sprite>("ui/mainUi/mainUi_fiveLevel1Award_res/mainUi_fiveLevel1Award_icon.png"));
        icon->setPosition({55, 55});
        auto& panel = static_cast<Panel&>(*giftContent);
        panel.setTouchEnabled(true);
        panel.setClickHandler([this] { openGift(); });
    }
    const bool isReady = std::ranges::all_of(
        record.buildings, [](const BuildingRecord& building) { return building.process > 0; });
    if (!isReady || giftContent->child("tips"))
        return;
    auto* const ready = giftContent->add(std::make_shared<Skeleton>("skeletons/citypakage/citypakage"));
    ready->name = "tips";
    ready->setPosition({90, 90});
    ready->play("start");
    ready->thenLoop("hold");
}

void CityBubbles::openGift() {
    sound().playButtonEffect();
    uiManager().pushUi<FiveLevelOneTipsUI>({city.mapId});
}
