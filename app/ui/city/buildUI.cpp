/*
 * Draws each stage of a city's buildings as an icon and starts construction when the next one is
 * tapped. fill() makes the icons and names them by building and stage; showStage() finds them
 * again by those names, so fill() has to come first. The panel holds one mapId, and the
 * change_city event swaps it and rebuilds the rows. A tap goes to press(), which may explain a
 * refusal with a tip or call begin(), and begin() closes the panel once the city's record shows
 * that work has started.
 */
#include "app/ui/city/buildUI.h"

#include "app/config/cityAniNameConfig.h"
#include "app/config/cityConfig.h"
#include "app/config/highLightTag.h"
#include "app/config/levelConfig.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/city/journey.h"
#include "app/models/levels/levelInfo.h"
#include "app/screens/uiManager.h"
#include "app/ui/guide/guideUI.h"
#include "app/ui/mainEvents.h"
#include "app/ui/star/getMoreStarUI.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/text/label.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

constexpr double TIP_SECONDS = 0.25, TIP_STAYS = 1;

// The x positions of a row's stages; they depend on how many stages there are.
std::vector<double> places(size_t stages) {
    // A row with fewer than 3 stages uses the first of these places. fill() indexes the list by
    // stage, so a row can hold 5 stages at most.
    if (stages <= 3)
        return {137.5, 312.5, 487.5};
    if (stages == 4)
        return {125, 250, 375, 500};
    return {62.5, 187.5, 312.5, 437.5, 562.5};
}

const CityLevels& levelsOf(int mapId) {
    // Map ids count from 1, the list from 0.
    return levelConfig().cities()[static_cast<size_t>(mapId) - 1];
}

bool hasStarsToWin(int mapId) {
    // Levels that aren't open yet don't count. If a city has the levels 21 to 40 and 33 is the
    // last open one, 21 to 33 are looked at; if even its first level is closed, the loop doesn't
    // run and the answer is false.
    const int last = std::min(levelsOf(mapId).tail, lastOpenLevel());
    for (int levelId = levelsOf(mapId).head; levelId <= last; ++levelId)
        if (levelInfo().getLevelDetail(levelId).star < 3)
            return true;
    return false;
}

GuideCondition situation() {
    return {.maxPassedLevelId = levelInfo().getMaxPassedLevelId()};
}

} // namespace

void BuildUI::onCreated() {
    eventBus().dispatch(eventType::goto_city, mapId); // only a city at which the player looks can be built
    fill();
    pairClickEvent(child("closeBtn"), [this] { close(); });
    pairClickEvent(child("btn"), [this] { uiManager().pushUi<GetMoreStarUI>({mapId}, {.hideOld = true}); });
    life.on(eventType::change_city, [this](int shown) {
        mapId = shown;
        fill();
    });
    // Building ids repeat from city to city, so an update for another city must not redraw the row
    // with the same number here.
    life.on(eventType::update_buildingUI, [this](const BuildingPlace& place) {
        if (place.mapId == mapId)
            showBuilding(place.buildingId);
    });
    // Starts a stage without a tap on its icon. Unlike press(), it stays silent when the stage
    // doesn't exist or can't be started.
    life.on(eventType::click_build_panel_icon, [this](const GuideArgs& icon) {
        if (cityConfig().getStage(mapId, icon.buildingId, icon.buildingLevel) &&
            cityBuildInfoHelper().ifCanStartBuild(mapId, icon.buildingId) == BuildAnswer::START_BUILDING)
            begin(icon.buildingId, icon.buildingLevel);
    });
}

void BuildUI::onAdded() {
    checkGuide(GuideTimePoint::BUILD_PANEL, situation());
}

// ---- What it shows ----

void BuildUI::fill() {
    Node& rows = child<Node>("buildmenubox");
    rows.removeChildren();
    const auto& buildings = cityConfig().getCity(mapId)->buildings;
    for (size_t building = 0; building < buildings.size(); ++building) {
        Node* const row = rows.add(std::make_shared<Node>());
        // showStage() looks for an icon under "building/stage", for example "2/3", so the names of
        // row and icon must count from 1 as the ids do.
        row->name = std::to_string(building + 1);
        // Rows go downwards: the third one lies at -352.
        row->setPosition({0, -static_cast<double>(building) * 176});
        const size_t stages = buildings[building].stages.size();
        for (size_t stage = 0; stage < stages; ++stage) {
            const NodePtr icon = engine().layouts.make("ui/mainUi_cityMap/buildStage.csb");
            row->add(icon);
            icon->name = std::to_string(stage + 1);
            icon->setPosition({places(stages)[stage], 0});
            // Four or five stages stand 125 apart instead of 175, so the highlight is made
            // narrower to fit.
            part(*icon, "highLight").setScale(stages <= 3 ? 1 : 0.74, 1);
            if (building == 0 && stage < 3)
                icon->tag = highLightTag::BUILD_PANEL_ICON_1_1 + static_cast<int>(stage);
            // A plain reference to the icon is enough, as the handler belongs to a part of that
            // icon. A shared pointer here would let the icon keep itself alive.
            pairClickEvent(part<Panel>(*icon, "click"), [this, building, stage, &place = *icon] {
                press(static_cast<int>(building) + 1, static_cast<int>(stage) + 1, place);
            });
        }
    }
    refresh();
}

void BuildUI::refresh() {
    for (int building = 1; building <= std::ssize(cityConfig().getCity(mapId)->buildings); ++building)
        showBuilding(building);
    // Earned stars can change this answer, so it is worked out at each refresh, not just when the
    // rows are made.
    part(child<Node>("starNum"), "btn").setVisible(hasStarsToWin(mapId));
}

// Also rewrites the city's star count and progress, since a change to one building can alter both.
// The loop ends at the first stage that the config doesn't have.
void BuildUI::showBuilding(int buildingId) {
    part<Label>(child<Node>("starNum"), "count")
        .setText(std::to_string(cityBuildInfoHelper().getCityStarsNum(mapId)));
    part<Label>(child<Node>("completeness"), "count")
        .setText(std::to_string(cityBuildInfoHelper().getCityProgress(mapId)));
    for (int stage = 1; cityConfig().getStage(mapId, buildingId, stage); ++stage)
        showStage(buildingId, stage);
}

void BuildUI::showStage(int buildingId, int stage) {
    const BuildingRecord& building = cityBuildInfoHelper().onGetBuildingInfo(mapId, buildingId);
    const BuildingStage& costs = *cityConfig().getStage(mapId, buildingId, stage);
    const bool isLocked = levelInfo().getMaxPassedLevelId() < costs.lockLevel;
    const bool isBuilt = stage <= building.process;
    // With `process` at 2, stages 1 and 2 are built, stage 3 is next and stage 4 has to wait. Only
    // the next stage can be under construction or affordable.
    const bool isNext = stage == building.process + 1;
    const bool isConstructing = isNext && building.buildStatus;
    const bool isAffordable =
        isNext && !isLocked && cityBuildInfoHelper().getCityStarsNum(mapId) >= costs.costStar;
    // A locked stage is drawn as a sketch even if it is the next one.
    const bool isSketch = isLocked || !(isBuilt || isNext);

    Node& icon = part(child<Node>("buildmenubox"), fmt::format("{}/{}", buildingId, stage));
    const auto set = [&](std::string_view name, bool isShown) { part(icon, name).setVisible(isShown); };
    set("highLight", isNext);
    set("locked", isLocked);
    set("constructing", isConstructing);
    set("done", isBuilt);
    set("stars", !isBuilt && !isConstructing && isAffordable);
    set("stars_notenough", !isBuilt && !isConstructing && !isAffordable);
    set("img", !isBuilt && !isConstructing);
    // Both labels get the price, although at most one of them is visible: a stage that is built or
    // under construction shows neither.
    for (const auto* price : {"stars", "stars_notenough"})
        part<Label>(icon, price).setText(std::to_string(costs.costStar));
    auto& picture = part<Sprite>(icon, "icon");
    picture.setPicture(isSketch ? buildingSketch(mapId, buildingId, stage)
                                : buildingIcon(mapId, buildingId, stage));
    const Size built =
        cityAniNameConfig().getCity(mapId)->buildings[static_cast<size_t>(buildingId) - 1].buildSize;
    // A sketch is held within 150 by 120: a building of 200 by 100 gets a sketch of 150 by 100.
    const Size size = isSketch ? Size{std::min(built.width, 150.0), std::min(built.height, 120.0)} : built;
    // The smaller ratio keeps the picture's shape and lets it fit both ways. A picture of 300 by
    // 100 in a space of 150 by 100 is scaled by 0.5, not by 1. The size is read after
    // setPicture(), because it is the new picture that must fit.
    picture.setScale(std::min(size.width / picture.size().width, size.height / picture.size().height));
}

// ---- A tap on a stage ----

void BuildUI::press(int buildingId, int stage, Node& icon) {
    const BuildingRecord& building = cityBuildInfoHelper().onGetBuildingInfo(mapId, buildingId);
    // The lock is tested first, so a locked stage names the missing level even when earlier stages
    // are unfinished too.
    if (levelInfo().getMaxPassedLevelId() < cityConfig().getStage(mapId, buildingId, stage)->lockLevel)
        return showTip(icon, "build_ui_tips_1", "build_ui_tips_2", false);
    // With `process` at 2, a tap on stage 4 is told off, while stage 3 goes on to the checks
    // below.
    if (stage > building.process + 1)
        return showTip(icon, "build_ui_tips_1", "build_ui_tips_3", false);
    if (stage <= building.process)
        return;
    switch (cityBuildInfoHelper().ifCanStartBuild(mapId, buildingId)) {
    case BuildAnswer::START_BUILDING:
        return begin(buildingId, stage);
    case BuildAnswer::STARS_NOT_ENOUGH:
        // While the building is under construction its stars are no longer asked for, so no tip
        // appears.
        return building.buildStatus ? void() : showTip(icon, "build_ui_tips_4", "build_ui_tips_5", true);
    case BuildAnswer::BUILDING_PROCESS:
        return;
    }
}

void BuildUI::begin(int buildingId, int stage) {
    CityBuildInfoHelper::delayBuild(mapId, buildingId);
    if (!cityBuildInfoHelper().onGetBuildingInfo(mapId, buildingId).buildStatus)
        return; // the city is still being loaded, so nobody has begun; another tap will do
    showStage(buildingId, stage);
    // The panel may be gone when this runs, so the callback captures nothing and situation() is a
    // free function.
    close([] { checkGuide(GuideTimePoint::BUILD_PANEL_AFTER_BUILD, situation()); });
}

void BuildUI::showTip(Node& icon, std::string_view title, std::string_view text, bool isAboutStars) {
    hideTip(0);
    tip = engine().layouts.make("ui/mainUi_cityMap/buildTips_notEnoughStar.csb");
    view().add(tip);
    // Keeps the whole tip on the screen.
    constexpr double HALF = 200;
    const Vec2 place = view().pointFromWorld(icon.worldPosition());
    // The tip is centred on the icon but kept 200 from either edge: an icon at x = 50 gets its tip
    // at 200.
    tip->setPosition({std::clamp(place.x, HALF, Scene::SIZE.width - HALF), place.y});
    Node& box = part(*tip, "tips");
    part<Label>(box, "title").setText(getStr(title));
    part<Label>(box, "desc").setText(getStr(text));
    for (const auto* button : {"ok", "close"})
        part(box, button).setVisible(isAboutStars);
    pairClickEvent(part<Button>(box, "ok"), [this] { winStars(); });
    pairClickEvent(part<Button>(box, "close"), [this] { hideTip(0); });
    tip->setScale(0);
    tip->run(easeBackOut(scaleTo(TIP_SECONDS, 1)));
    // The time includes the growing, so the tip stands at full size for TIP_STAYS. A tip about
    // stars has buttons and stays until it is dismissed.
    if (!isAboutStars)
        hideTip(TIP_STAYS + TIP_SECONDS);
}

// With a positive delay this only sets the timer, and the timer then calls it with 0 to do the
// work.
void BuildUI::hideTip(double after) {
    if (after > 0) {
        tipTimer = life.createTimer(after, [this](double) { hideTip(0); });
        return;
    }
    // A timer left running from an earlier tip would hide the next one too soon.
    tipTimer.stop();
    // `tip` is emptied at once, so a new tip can appear while the old one still shrinks, and a
    // second call finds nothing to remove.
    if (const NodePtr old = std::exchange(tip, nullptr))
        old->run(sequence(scaleTo(TIP_SECONDS, 0), removeSelf()));
}

void BuildUI::winStars() {
    // While the city has levels that the player hasn't passed, new stars come from playing on.
    // After its last level they can only come from replaying, which the other window offers.
    if (levelInfo().getMaxPassedLevelId() < levelsOf(mapId).tail)
        return close([] { eventBus().dispatch(eventType::enter_level, EnteredLevel{lastOpenLevel()}); });
    uiManager().pushUi<GetMoreStarUI>({mapId}, {.hideOld = true});
}
