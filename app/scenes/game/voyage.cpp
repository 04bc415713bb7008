#include "app/scenes/game/voyage.h"

#include "app/game/readDesign.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/language/languageConfig.h"
#include "app/scenes/game/levelBoard.h"
#include "app/scenes/game/levelDisplay.h"
#include "base/log.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

#include <utility>

namespace {

constexpr auto DISPLAY_LAYOUT = "ui/game/levelSceneInfinite.csb";
constexpr auto RUDDER_LAYOUT = "ui/game/infinite/freeze.csb";
constexpr int FREE_RUDDER = 46;   // the frame of the clip that shows the wheel without ice
constexpr int CROSSING_ROW = 11;  // the row in which the water turns to the column of the next entry
constexpr double BOX_SPEED = 800; // points a second

} // namespace

std::shared_ptr<const LevelDesign> readMap(int designId) {
    auto design = readDesign(designId);
    if (!design || design->stream)
        return design;
    logLine("No water leads through " + std::to_string(designId));
    return nullptr;
}

ExtraPath calculateExtraPath(GridPos exit, GridPos nextEntry, double seconds) {
    ExtraPath path;
    GridPos here = exit;
    const auto flow = [&](GridPos to, WaterDirection direction) {
        path.edges.push_back({here, to, seconds * static_cast<double>(path.edges.size()), direction});
        here = to;
    };
    while (here.row < CROSSING_ROW) {
        flow({here.row + 1, here.column}, WaterDirection::DOWN);
        path.grids.push_back(here);
    }
    while (here.column != nextEntry.column) {
        const bool isRight = nextEntry.column > here.column;
        flow({here.row, here.column + (isRight ? 1 : -1)},
             isRight ? WaterDirection::RIGHT : WaterDirection::LEFT);
        path.grids.push_back(here);
    }
    while (here.row < nextEntry.row + Voyage::ROWS_BETWEEN_MAPS - 1)
        flow({here.row + 1, here.column}, WaterDirection::DOWN);
    return path;
}

Voyage::Voyage(LevelDisplay& levelDisplay)
    : display(levelDisplay),
      rudderTimeline(part(display.node(), "rudder"), RUDDER_LAYOUT),
      octopusTimeline(display.node(), DISPLAY_LAYOUT) {
    display.onUpdateLimitStep = [this] { turnRudder(); };
}

void Voyage::turnRudder() {
    part(display.node(), "rudder/rudder/rudder").run(rotateBy(0.35, 360));
}

void Voyage::begin() {
    rudderTimeline.showFrame(FREE_RUDDER);
    part(display.node(), "rudder/Particle_1").setVisible(false);
    showing = true;
    hideRewardLevelUi();
    numFlyingBoxes = 0;
    boatNode = animationUtils().createAnimation(animationConfig().get("shipFloating"));
    display.flights().add(boatNode);
}

void Voyage::showLevelNo(int levelNo) {
    part<Label>(display.node(), "levelId").setText(languageConfig().getString("level_no", levelNo));
}

// ---- Reward maps ----

void Voyage::showRewardLevelUi() {
    if (std::exchange(showing, true))
        return;
    for (const auto* name : {"heart", "top_bar/box", "top_bar/num_boxes"})
        part(display.node(), name).setVisible(true);
    rudderTimeline.play("freeze");
    part(display.node(), "rudder/Particle_1").setVisible(true);
    octopusTimeline.play("ready");
}

void Voyage::updateRewardLevelUi(int rounds, size_t boxes) {
    part<Label>(display.node(), "heart/count").setText(std::to_string(rounds));
    part<Label>(display.node(), "top_bar/num_boxes").setText("x" + std::to_string(boxes));
}

void Voyage::beginRewardRound(int rounds, size_t boxes) {
    if (isCatching())
        part<Label>(display.node(), "heart/count").setText(std::to_string(rounds));
    else
        updateRewardLevelUi(rounds, boxes);
}

void Voyage::hideRewardLevelUi() {
    if (!std::exchange(showing, false))
        return;
    for (const auto* name : {"heart", "top_bar/box", "top_bar/num_boxes", "shuiBao0001_1", "box_blue_14"})
        part(display.node(), name).setVisible(false);
    octopusTimeline.showFrame(0);
}

void Voyage::rudderThaws() {
    rudderTimeline.play("thaws");
    part(display.node(), "rudder/Particle_1").setVisible(false);
}

Vec2 Voyage::boxPlace() const {
    return display.node().pointFromWorld(part(display.node(), "top_bar/box").worldPosition());
}

void Voyage::collecteGiftBox(const std::shared_ptr<Sprite>& box, Vec2 source,
                             const std::function<void()>& caught) {
    Node& flights = display.flights();
    const Vec2 from = flights.pointFromWorld(source), to = boxPlace() + Vec2{75, -59};
    flights.add(box);
    box->setPosition(from);
    const PicturePtr picture = box->picture();
    ++numFlyingBoxes;
    box->run(sequence(moveTo((to - from).length() / BOX_SPEED, to), call([=, this] {
                          const auto show = [this](bool isShown) {
                              for (const auto* name : {"shuiBao0001_1", "box_blue_14"})
                                  part(display.node(), name).setVisible(isShown);
                          };
                          --numFlyingBoxes;
                          part<Sprite>(display.node(), "box_blue_14").setPicture(picture);
                          show(true);
                          octopusTimeline.play("box", [show, caught] {
                              show(false);
                              caught();
                          });
                      }),
                      removeSelf()));
}

void addRewardLevelSignToEntry(LevelBoard& level) {
    const GridPos entry = level.design->stream->entries.front();
    level.getView().water.addRewardLevelSign(level.getView().getGridCenter({entry.row - 1, entry.column}));
}

void addRewardLevelSignToExit(LevelBoard& level) {
    const GridPos exit = level.design->stream->exit;
    level.getView().water.addRewardLevelSign(level.getView().getGridCenter({exit.row + 1, exit.column}));
}
