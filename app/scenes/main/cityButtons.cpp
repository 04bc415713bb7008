#include "app/scenes/main/cityButtons.h"

#include "app/config/cityConfig.h"
#include "app/config/highLightTag.h"
#include "app/models/account/userDefault.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/scenes/main/guideSituation.h"
#include "app/scenes/main/starJar.h"
#include "app/scenes/main/worldMapScene.h"
#include "app/screens/uiManager.h"
#include "app/sound/sound.h"
#include "app/ui/city/buildUI.h"
#include "app/ui/city/diaryUI.h"
#include "app/ui/guide/guideUI.h"
#include "engine/controls/button.h"
#include "engine/controls/panel.h"
#include "engine/engine.h"
#include "engine/graphics/loader.h"
#include "engine/layout/part.h"
#include "engine/layout/particles.h"
#include "engine/layout/skeleton.h"
#include "engine/text/label.h"

#include <algorithm>
#include <utility>

namespace {

constexpr auto HAMMER = "ui/mainUi/iconAndBtns/mainUiBtn_hummer.csb";
constexpr auto DIARY_NEWS = "tips_diary_change"; // this setting is true when there is news

// There is also news when a finished building's photo hasn't been seen. The setting alone may miss that, if
// the game was killed or the diary was opened in another city.
bool hasDiaryNews() {
    return userDefault()[DIARY_NEWS].boolean() ||
           std::ranges::any_of(cityBuildInfoHelper().getCityInfos(),
                               [](const CityRecord& city) { return !city.newCompletedBuildings.empty(); });
}

Action wiggle() {
    return sequence(rotateTo(0.1, 10), rotateTo(0.15, -10), rotateTo(0.15, 10), rotateTo(0.15, -10),
                    rotateTo(0.15, 10), rotateTo(0.15, -10), rotateTo(0.1, 0));
}

} // namespace

CityButtons::CityButtons(Node& mainDisplay, SceneBase& mainScene, const PageRecord& page)
    : display(mainDisplay),
      scene(mainScene),
      currentMapId(page.specifiedMapId),
      flyingStars(page.newStars),
      jar(*part(display, "build/stars").add(std::make_shared<StarJar>())),
      starsNum(part<Label>(display, "build/icon/starNum")),
      hammer(part(display, "build/hammer_node"), HAMMER),
      diary(part(display, "collection")),
      diaryIcon(part(diary, "button/icon1")) {
    fillJar();
    windowPictures = engine().loader.load({.sheets = cityWindowSheets(currentMapId)});
    setUpBuildButton();
    setUpDiary();
    part<Button>(display, "map/button").setClickHandler([this] {
        sound().playButtonEffect();
        leaveForMap({.enterMapId = currentMapId});
    });
    scene.life.on(eventType::change_city, [this](int mapId) { changeCity(mapId); });
    scene.life.on(eventType::city_rebuilt, [this](int mapId) {
        if (mapId == currentMapId)
            fillJar();
    });
    scene.life.on(eventType::scrolling_city, [this](bool isScrolling) { isScrollingCity = isScrolling; });
}

// Does nothing while the player turns to another city.
void CityButtons::openBuildPanel() const {
    sound().playButtonEffect();
    if (!isScrollingCity)
        uiManager().pushUi<BuildUI>({currentMapId});
}

// ---- The stars ----

void CityButtons::setUpBuildButton() {
    auto& build = part<Panel>(display, "build");
    build.tag = highLightTag::BUILD_BUTTON;
    scene.life.on(eventType::update_city_stars, [this] { showStars(); });
    scene.life.on(eventType::add_star_to_build_button, [this] { addStar(); });

    auto& tap = part<Panel>(build, "tap");
    tap.setTouchEnabled(true);
    tap.setClickHandler([this] {
        // A guide for this button may still be waiting, for example because the game was ended before it.
        if (!isScrollingCity)
            checkGuide(GuideTimePoint::MAIN_SCENE_AFTER_PLAY_STAR_ANIMATION, guideSituation(currentMapId));
        if (!isGuiding())
            openBuildPanel();
    });
    scene.life.on(eventType::click_build_button, [this] { openBuildPanel(); });
    scene.life.on(eventType::star_fly_to_building, [this](const FlyingStars& stars) { flyStars(stars); });
    stirring = scene.life.createTimer(5, [this](double) { stirHammer(); });
}

int CityButtons::countStars() const {
    // Another phone may have spent them before they land.
    return std::max(cityBuildInfoHelper().getCityStarsNum(currentMapId) - flyingStars, 0);
}

void CityButtons::showStars() {
    starsNum.setText(std::to_string(countStars()));
}

void CityButtons::changeCity(int mapId) {
    currentMapId = mapId;
    flyingStars = 0;
    windowPictures = engine().loader.load({.sheets = cityWindowSheets(mapId)});
    fillJar();
    shakeHammer();
}

void CityButtons::fillJar() {
    showStars();
    jar.setStars(countStars());
}

void CityButtons::addStar() {
    flyingStars = std::max(flyingStars - 1, 0);
    fillJar();
    jar.jump();
    starsNum.run(sequence(scaleTo(0.1, 1.35), scaleTo(0.15, 1)));
    shakeHammer();
}

void CityButtons::shakeHammer() {
    hammer.play("shacke");
    hasHammerShaken = true;
}

void CityButtons::stirHammer() {
    if (std::exchange(hasHammerShaken, false) || !cityBuildInfoHelper().isCanBuild(currentMapId))
        return;
    hammer.play("idle");
    scene.life.delayCall(5.0 / 3, [this] { hammer.play("idle2"); });
}

// The stars fly one after another. When the last one lands, construction begins.
void CityButtons::flyStars(const FlyingStars& stars) {
    constexpr Vec2 JAR{346, 139};            // on the screen
    constexpr double APART = 0.1, WAY = 0.5; // seconds
    fillJar();
    for (int star = 0; star < stars.costStar; ++star) {
        const bool isLast = star + 1 == stars.costStar;
        auto* const meteor = scene.rootView->add(std::make_shared<Skeleton>("skeletons/huodexx/huodexx"));
        meteor->loop("meteor");
        meteor->setPosition(JAR);
        Node* const trail = meteor->add(std::make_shared<Particles>("particles/particle_starG.plist"));
        const auto land = [meteor, trail, isLast, place = stars.place, staying = scene.stay()] {
            trail->removeFromParent();
            meteor->play("blow", [meteor] { meteor->removeFromParent(); });
            if (!isLast)
                return;
            // In this sound one can also hear the builders' hammers.
            sound().playEffect("S_Lottery");
            CityBuildInfoHelper::onStartBuilding(place.mapId, place.buildingId);
        };
        meteor->run(sequence(delay(APART * star), moveTo(WAY, stars.buildPosition), call(land)));
    }
}

// ---- The diary ----

void CityButtons::setUpDiary() {
    part<Button>(diary, "button").setClickHandler([this] { openDiary(); });
    showDiaryMark();
    wiggling = scene.life.createTimer(4, [this](double) { wiggleDiary(); });
    scene.life.on(eventType::click_diary_button, [this] { openDiary(); });
    scene.life.on(eventType::diary_change, [this] {
        userDefault().set(DIARY_NEWS, true);
        showDiaryMark();
    });
    scene.life.on(eventType::diary_award_count_change, [this] { showDiaryMark(); });
    scene.life.on(eventType::play_collectAni, [this] {
        showDiaryMark();
        diaryIcon.run(
            sequence(scaleTo(0.1333, 1.5), scaleTo(0.1333, 1), scaleTo(0.1667, 1.05), delay(0.1667)));
    });
}

void CityButtons::openDiary() {
    sound().playButtonEffect();
    if (isScrollingCity)
        return;
    userDefault().set(DIARY_NEWS, false);
    diaryIcon.stopActions();
    diaryIcon.setScale(1);
    diaryIcon.setRotation(0);
    uiManager().pushUi<DiaryUI>({.mapId = currentMapId});
}

void CityButtons::wiggleDiary() {
    if (hasDiaryNews() && diaryIcon.runningActions() == 0)
        diaryIcon.run(wiggle());
}

// Shows one mark at most. A reward is more important than news.
void CityButtons::showDiaryMark() {
    Node* const mark = diaryIcon.child("getTips");
    const bool isWaiting = cityBuildInfoHelper().onGetDiaryAwardCount() > 0;
    part(diary, "tip").setVisible(!isWaiting && hasDiaryNews());
    if (isWaiting && !mark) {
        auto* const added = diaryIcon.add(std::make_shared<Skeleton>("skeletons/citypakage/citypakage"));
        added->name = "getTips";
        added->setPosition({30, 34});
        added->play("start");
        added->thenLoop("hold");
    } else if (!isWaiting && mark) {
        mark->removeFromParent();
    }
}
