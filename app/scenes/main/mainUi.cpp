#include "app/scenes/main/mainUi.h"

#include "app/config/highLightTag.h"
#include "app/models/cityBuildInfoHelper.h"
#include "app/models/itemModelHelper.h"
#include "app/models/levelInfo.h"
#include "app/models/signInHelper.h"
#include "app/models/strengthHelper.h"
#include "app/scenes/main/starJar.h"
#include "app/scenes/main/worldMapScene.h"
#include "app/scenes/sceneManager.h"
#include "app/sound/sound.h"
#include "app/ui/uiManager.h"
#include "engine/controls/button.h"
#include "engine/controls/panel.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/layout/skeleton.h"
#include "engine/text/label.h"

namespace {

// Those beyond the price of energy and gold are only explained.
constexpr struct {
    const char* name;
    const char* window;
    bool sells;
} COUNTERS[] = {{"strength", "app.ui.strength.buyStrengthUI", true},
                {"coins", "app.ui.panels.silverHelperUI", false},
                {"diamond", "app.ui.buy.shopUI", true}};

constexpr struct {
    const char* name;
    const char* window;
} BUTTONS[] = {{"shop", "app.ui.buy.shopUI"}, {"collection", "app.ui.city.diaryUI"}};

// The feature that this very level opens is still to fly in.
int levelOfIcons(const PageRecord& page) {
    return levelInfo().getMaxPlayableLevelId() - (page.isFirstPassLevel ? 1 : 0);
}

} // namespace

MainUi::MainUi(const PageRecord& page, SceneBase& mainScene)
    : Node(Scene::SIZE),
      scene(mainScene),
      currentMapId(page.specifiedMapId),
      display(*add(engine().layouts.make("ui/mainUi/mainUI1.csb"))),
      jar(*part(display, "build/stars").add(std::make_shared<StarJar>())),
      starsNum(part<Label>(display, "build/icon/starNum")),
      energy(display, scene.life),
      icons(display, scene, levelOfIcons(page)),
      menu(display, scene) {
    setUpCounters();
    setUpButtons();
    part(display, "build").tag = highLightTag::BUILD_BUTTON;
    const int stars = page.oldCityStars.value_or(cityBuildInfoHelper().getCityStarsNum(currentMapId));
    starsNum.setText(std::to_string(stars));
    jar.setStars(stars);
    listen();
}

void MainUi::setUpCounters() {
    part<Label>(display, "diamond/text").setText(std::to_string(getGold()));
    part<Label>(display, "coins/text").setText(std::to_string(getSilver()));
    for (const auto& [name, window, sells] : COUNTERS) {
        auto& counter = part<Panel>(display, name);
        const bool leadsOn = findWindowClass(window).has_value();
        part(counter, "plus").setVisible(leadsOn && sells);
        counter.setTouchEnabled(leadsOn);
        counter.setClickHandler([window] { uiManager().pushUi(window); });
    }
}

void MainUi::setUpButtons() {
    for (const auto& [name, window] : BUTTONS) {
        Node& place = part(display, name);
        place.setVisible(findWindowClass(window).has_value());
        part<Button>(place, "button").setClickHandler([window] {
            sound().playButtonEffect();
            uiManager().pushUi(window);
        });
    }
    part<Button>(display, "map/button").setClickHandler([this] { leaveForMap(); });
}

void MainUi::listen() {
    auto& life = scene.life;
    life.on(
        eventType::update_gold_value,
        [this](int gold) { part<Label>(display, "diamond/text").setText(std::to_string(gold)); });
    life.on(
        eventType::update_silver_value,
        [this](int silver) { part<Label>(display, "coins/text").setText(std::to_string(silver)); });
    life.on(
        eventType::update_strength_value, [this](int strength) { energy.show(strength); });
    life.on(eventType::update_max_strength, [this] { energy.show(strengthHelper().getStrength()); });

    for (const auto& mayChangeIcons :
         {eventType::mail_change, eventType::get_update_prize, eventType::infinite_mode_change,
          eventType::shop_config_update, eventType::private_gift_close_handle,
          eventType::notenough_strength_handle, eventType::pushgift_response_handle,
          eventType::pushgift_buysucc_handle, eventType::seconday_getsucc_handle,
          eventType::can_sign_in_today_handle})
        life.on(mayChangeIcons, [this] {
            icons.refresh();
            menu.refresh();
        });
    life.on(
        eventType::sign_in_close_handle,
        [this] {
            if (signInHelper().canSignInToday())
                return;
            icons.flyToMenu(FunctionName::SIGN_IN);
            menu.refresh();
        });
    life.on(
        eventType::check_open_function, [this](const OpenedFunction& opened) { icons.flyIn(opened); });

    life.on(
        eventType::change_city, [this](int mapId) { changeCity(mapId); });
    life.on(
        eventType::update_city_stars, [this] { showCityStars(); });
    life.on(eventType::add_star_to_build_button, [this] { addStarToJar(); });
}

// ---- The stars of the city ----

void MainUi::showCityStars() {
    starsNum.setText(std::to_string(cityBuildInfoHelper().getCityStarsNum(currentMapId)));
}

void MainUi::changeCity(int mapId) {
    currentMapId = mapId;
    showCityStars();
    jar.setStars(cityBuildInfoHelper().getCityStarsNum(mapId));
}

void MainUi::addStarToJar() {
    jar.setStars(jar.stars() + 1);
    jar.jump();
    showCityStars();
    starsNum.run(sequence(scaleTo(0.1, 1.35), scaleTo(0.15, 1)));
}

// ---- The way to the map ----

void MainUi::leaveForMap() {
    constexpr double SECONDS = 1;
    sound().playButtonEffect();
    scene.disableTouchScene();
    scene.rootView->add(std::make_shared<Skeleton>("cloud/cloud"))->play("cloud4");
    for (const auto* name : {"cityLayer", "background"})
        if (Node* const content = scene.rootView->child(name))
            content->run(scaleTo(SECONDS, 0.9));
    scene.life.delayCall(SECONDS,
                         [this] { sceneManager().openScene<WorldMapScene>({.enterMapId = currentMapId}); });
}
