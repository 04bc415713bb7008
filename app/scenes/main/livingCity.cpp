#include "app/scenes/main/livingCity.h"

#include "app/config/cityConfig.h"
#include "app/language/languageConfig.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/city/diaryProgress.h"
#include "app/models/levels/levelInfo.h"
#include "app/screens/sceneBase.h"
#include "app/screens/uiManager.h"
#include "app/ui/city/diaryUI.h"
#include "app/ui/guide/guideUI.h"
#include "app/ui/mainEvents.h"
#include "engine/controls/image.h"
#include "engine/engine.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/layout/particles.h"
#include "engine/text/label.h"

#include <algorithm>

namespace {

constexpr double STARS_LEAVE = 0.5; // seconds after the payment
constexpr double DIARY_OPENS = 1.2; // seconds after the tap on the tick
constexpr double TIMES = 1.0 / 30;  // seconds; the shake of a new house is given in these frames
constexpr int SHOWS = 10;           // drawing order of the animations, above the houses
constexpr int BEHIND_HOUSE = -1;

Action shakeOfNewHouse() {
    return sequence(scaleTo(5 * TIMES, 1.1), scaleTo(3 * TIMES, 1.05), scaleTo(4 * TIMES, 1),
                    moveBy(4 * TIMES, {0, 6}), moveBy(4 * TIMES, {0, -6}));
}

} // namespace

LivingCity::LivingCity(int usedMapId, SceneBase& usedScene)
    : City(cityBuildInfoHelper().onGetCityInfo(usedMapId)),
      scene(usedScene),
      bubbles(*this, usedScene) {
    const auto ofThisCity = [this](auto work) {
        return [this, work](const BuildingPlace& place) {
            if (place.mapId == mapId)
                (this->*work)(place.buildingId);
        };
    };
    on<BuildingPlace>(eventType::delay_building, ofThisCity(&LivingCity::pay));
    on<BuildingPlace>(eventType::start_building, ofThisCity(&LivingCity::build));
    on<BuildingPlace>(eventType::building_complete, [this](const BuildingPlace& place) {
        if (const auto site = sites.find(place.buildingId); place.mapId == mapId && site != sites.end())
            site->second->endWork();
    });
    on<GuideArgs>(eventType::click_build_complete_button, [this](const GuideArgs& tick) {
        if (const auto site = sites.find(tick.buildingId); site != sites.end())
            site->second->collect();
    });
    on<GuideArgs>(eventType::click_gift_bubble_button, [this](const GuideArgs& bubble) {
        if (bubble.mapId == mapId)
            bubbles.openGift();
    });

    on<NoPayload>(eventType::diary_award_count_change, [this](NoPayload) { bubbles.checkGiftBubble(); });

    const auto& buildings = cityBuildInfoHelper().onGetCityInfo(mapId).buildings;
    for (int buildingId = 1; buildingId <= std::ssize(buildings); ++buildingId)
        if (buildings[static_cast<size_t>(buildingId) - 1].buildStatus)
            addSite(buildingId, SiteState::AS_LEFT);
    if (cityBuildInfoHelper().onGetCityBuildingStatus(mapId))
        sparkle();
}

// ---- From the payment to the house ----

void LivingCity::pay(int buildingId) {
    const int costStar = cityBuildInfoHelper().updateCityStarNum(mapId, buildingId);
    if (costStar == 0)
        return;
    later(STARS_LEAVE, [this, buildingId, costStar, staying = scene.stay()] {
        eventBus().dispatch(
            eventType::star_fly_to_building,
            FlyingStars{{mapId, buildingId}, costStar, above().pointToWorld(placeOf(buildingId))});
    });
}

void LivingCity::build(int buildingId) {
    const BuildingRecord& record = cityBuildInfoHelper().onGetBuildingInfo(mapId, buildingId);
    // When the player has looked at another city meanwhile, the building site may exist before its stars
    // arrive.
    if (sites.contains(buildingId) || !record.buildStatus)
        return;
    addSite(buildingId, SiteState::BEGINNING);
    showCost(buildingId, record.process + 1);
}

void LivingCity::addSite(int buildingId, SiteState state) {
    bubbles.destroyBubbleInstantly(buildingId);
    auto* const site = above().add(std::make_shared<BuildingSite>(mapId, buildingId, state), SHOWS);
    site->setPosition(placeOf(buildingId));
    house(buildingId).add(site->light, BEHIND_HOUSE);
    site->finished = [this, buildingId](bool isCollected) { finish(buildingId, isCollected); };
    sites[buildingId] = site;
}

void LivingCity::finish(int buildingId, bool isCollected) {
    sites.at(buildingId)->removeFromParent();
    sites.erase(buildingId);
    const int stage = cityBuildInfoHelper().onGetBuildingInfo(mapId, buildingId).process + 1;
    bubbles.destroyBubbleInstantly(buildingId);
    showStage(buildingId, stage);
    house(buildingId).run(shakeOfNewHouse());
    auto* const sparks = house(buildingId).add(std::make_shared<Skeleton>("skeletons/shenji/shenji"));
    sparks->setScale(2);
    sparks->play("star3", [this, buildingId, sparks, staying = scene.stay()] {
        sparks->removeFromParent();
        onStageStands(buildingId);
    });
    if (isCollected && checkNewBranchRecord(mapId, buildingId, stage))
        showDiary(buildingId, stage);
}

void LivingCity::onStageStands(int buildingId) {
    CityBuildInfoHelper& cities = cityBuildInfoHelper();
    cities.onEndBuilding(mapId, buildingId);
    const auto& buildings = cities.onGetCityInfo(mapId).buildings;
    const int stage = buildings[static_cast<size_t>(buildingId) - 1].process;
    const bool isLastStage = !cityConfig().getStage(mapId, buildingId, stage + 1);
    const bool isCityFinished = cities.onGetCityBuildingStatus(mapId);

    bubbles.checkGiftBubble();
    bubbles.checkCreateBubble(buildingId, stage);
    const bool hasFirstStages =
        std::ranges::all_of(buildings, [](const BuildingRecord& building) { return building.process > 0; });
    if (stage == 1 && hasFirstStages) {
        playGround("dizuo2");
        auto* const welcome =
            add(std::make_shared<Skeleton>("skeletons/huanyingqindian/huanyingqindian"), SHOWS);
        welcome->setPosition({0, 180});
        welcome->play("animation", [welcome] { welcome->removeFromParent(); });
    }
    cities.save();
    eventBus().dispatch(eventType::diary_award_count_change);
    eventBus().dispatch(eventType::update_buildingUI, BuildingPlace{mapId, buildingId});
    if (isCityFinished)
        celebrate();
    else if (isLastStage)
        showPhoto(buildingId);
}

// ---- What goes with it ----

void LivingCity::showCost(int buildingId, int stage) {
    Node* const label = above().add(engine().layouts.make("ui/mainUi_cityMap/cityBuildScore.csb"), SHOWS + 1);
    label->setPosition(placeOf(buildingId));
    part<Label>(*label, "text")
        .setText(languageConfig().getString("city_tips_1",
                                            cityConfig().getStage(mapId, buildingId, stage)->costStar));
    ClipPlayer(*label, "ui/mainUi_cityMap/cityBuildScore.csb").play("rise", [label] {
        label->removeFromParent();
    });
}

void LivingCity::showDiary(int buildingId, int stage) {
    scene.disableTouchScene();
    // The delay belongs to the scene, since this city may be drawn anew meanwhile.
    scene.life.delayCall(DIARY_OPENS, [&scene = scene, mapId = mapId, buildingId, stage] {
        scene.enableTouchScene();
        uiManager().pushUi<DiaryUI>(
            {.mapId = mapId, .isAutoOpen = true, .buildingId = buildingId, .buildingLevel = stage});
    });
}

void LivingCity::showPhoto(int buildingId) {
    constexpr auto PHOTO = "ui/mainUi/mainUI_perfectbuld.csb";
    constexpr double LANDS = 0.5; // seconds before the end of the clip
    Node* const photo = scene.rootView->add(engine().layouts.make(PHOTO));
    const int stages = cityBuildInfoHelper().onGetBuildingInfo(mapId, buildingId).process;
    part<Image>(*photo, "xiangce/img").setPicture(buildingIcon(mapId, buildingId, stages));
    ClipPlayer player(*photo, PHOTO);
    scene.life.delayCall(player.seconds() - LANDS, [] {
        eventBus().dispatch(eventType::play_collectAni);
        eventBus().dispatch(eventType::diary_change);
    });
    player.play(ClipPlayer::WHOLE, [photo, staying = scene.stay()] {
        photo->removeFromParent();
        checkGuide(GuideTimePoint::BUILDING_COMPLETE_ANIMATION,
                   {.maxPassedLevelId = levelInfo().getMaxPassedLevelId()});
    });
}

void LivingCity::celebrate() {
    constexpr double DRESSES = 0.3; // seconds until the city wears its festive dress
    eventBus().dispatch(eventType::diary_change);
    // The words are as wide as the screen, and must lie in front of its buttons.
    auto* const words = scene.rootView->add(std::make_shared<Skeleton>("skeletons/chenshijianman/csjianman"));
    words->setPosition(scene.rootView->pointFromWorld(worldPosition()));
    words->play("chenping", [words, staying = scene.stay()] { words->removeFromParent(); });
    auto* const fireworks = add(std::make_shared<Skeleton>("skeletons/yanhua/yanhua"), SHOWS);
    fireworks->play("yanghua");
    later(DRESSES, [this, fireworks] {
        auto* const second = fireworks->add(std::make_shared<Skeleton>("skeletons/yanhua/yanhuadanzhi"));
        second->setScale(0.8);
        second->setPosition({-192.7, 349.6});
        second->play("yanghua_vio");
        showFinished();
        sparkle();
    });
}

// A finished city never ceases to sparkle.
void LivingCity::sparkle() {
    auto* const sparks = add(std::make_shared<Particles>("particles/particle_citylizi.plist"), SHOWS);
    sparks->setRotation(-9.19);
    sparks->setScale(2.62);
}
