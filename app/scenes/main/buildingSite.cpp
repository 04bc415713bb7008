#include "app/scenes/main/buildingSite.h"

#include "app/config/cityConfig.h"
#include "app/config/highLightTag.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/screens/uiManager.h"
#include "app/sound/sound.h"
#include "app/ui/city/buildSpeedUpUI.h"
#include "engine/controls/button.h"
#include "engine/controls/panel.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"

namespace {

constexpr Vec2 TICK{0, 160};
constexpr int SHORT_STAGE = 3; // seconds; a stage as short as this ends without a tap
constexpr double REMINDER = 3; // seconds between two shakes of the tick

int costTime(int mapId, int buildingId) {
    const int stage = cityBuildInfoHelper().onGetBuildingInfo(mapId, buildingId).process + 1;
    return cityConfig().getStage(mapId, buildingId, stage)->costTime;
}

} // namespace

BuildingSite::BuildingSite(int usedMapId, int usedBuildingId, SiteState state)
    : light(std::make_shared<Sprite>("ui/mainUi_cityMap/buildSpeedUpUi_res/bjguang.png")),
      mapId(usedMapId),
      buildingId(usedBuildingId),
      view(add(engine().layouts.make("ui/mainUi_cityMap/buildingSite.csb"))),
      crew(*view->add(std::make_shared<Skeleton>("skeletons/qiaoda/qiaoda"))),
      tick(*view->add(std::make_shared<Skeleton>("skeletons/uigougou/uigogo"))),
      bar(part<PercentBar>(*view, "progress/bar")) {
    tick.setPosition(TICK);
    tick.setVisible(false);
    if (mapId == 1 && buildingId == 1) // the guide to building is about this house, whatever else is finished
        tick.tag = highLightTag::BUILD_COMPLETE_BUTTON;
    auto& collecting = part<Panel>(*view, "collect");
    collecting.setTouchEnabled(false);
    collecting.setClickHandler([this] { collect(); });
    auto& speedUp = part<Button>(*view, "speedUp");
    speedUp.setClickHandler([this] {
        sound().playButtonEffect();
        uiManager().pushUi<BuildSpeedUpUI>({mapId, buildingId});
    });
    if (state == SiteState::BEGINNING)
        crew.play("in");
    else if (cityBuildInfoHelper().onCountDown(mapId, buildingId) <= 0)
        crew.setVisible(false); // the stage was finished while nobody was looking
    crew.thenLoop("work");
}

void BuildingSite::onEnter() {
    const BuildingRecord& building = cityBuildInfoHelper().onGetBuildingInfo(mapId, buildingId);
    if (building.speedUp)
        return endWork();
    working = every(0, [this](double) { advance(); });
    advance();
}

void BuildingSite::advance() {
    const double left = cityBuildInfoHelper().onCountDown(mapId, buildingId);
    const int whole = costTime(mapId, buildingId);
    bar.setPercent(whole > 0 ? 100 * (whole - left) / whole : 100);
    if (left <= 0)
        finishWork();
}

// Lets the crew end its work and leave.
void BuildingSite::finishWork() {
    working.stop();
    part(*view, "speedUp").setVisible(false);
    if (crew.isVisible())
        crew.thenPlay("out", [this] { endStage(); });
    else
        later(0, [this] { endStage(); });
}

void BuildingSite::endStage() {
    if (costTime(mapId, buildingId) <= SHORT_STAGE)
        end(false);
    else
        waitForTap();
}

void BuildingSite::endWork() {
    working.stop();
    part(*view, "speedUp").setVisible(false);
    waitForTap();
}

void BuildingSite::waitForTap() {
    isWaiting = true;
    setOrder(order() + 1); // no other crew may cover the tick
    crew.setVisible(false);
    light->setVisible(false);
    bar.setPercent(100);
    tick.setVisible(true);
    part<Panel>(*view, "collect").setTouchEnabled(true);
    const auto shake = [this](double = 0) { tick.play("doudong"); };
    shake();
    ticking = every(REMINDER, shake);
}

void BuildingSite::collect() {
    if (!std::exchange(isWaiting, false))
        return;
    sound().playEffect("S_Victory");
    end(true);
}

void BuildingSite::end(bool isCollected) {
    working.stop();
    ticking.stop();
    light->removeFromParent();
    const auto tell = finished; // a copy, since the call destroys this object
    tell(isCollected);
}
