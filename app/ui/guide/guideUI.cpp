#include "app/ui/guide/guideUI.h"

#include "app/attempt/runningLevel.h"
#include "app/boot/gameMode.h"
#include "app/game/model/levelControler.h"
#include "app/models/account/playerInfo.h"
#include "app/screens/sceneManager.h"
#include "app/ui/guide/guideLayer.h"

#include <algorithm>

namespace {

using enum GuideTimePoint;

int numberOf(const Guide& guide) {
    return static_cast<int>(&guide - guideConfig().guides().data()) + 1;
}

// Whether a guide will play in this situation. Only the first guide that fits counts: when the player has
// seen it, no other one plays.
bool isPending(const GuideCondition& situation, std::initializer_list<GuideTimePoint> timePoints) {
    const std::vector<Guide>& guides = guideConfig().guides();
    const auto first = std::ranges::find_if(guides, [&](const Guide& guide) {
        return std::ranges::count(timePoints, guide.timePoint) > 0 && guide.fits(situation);
    });
    return first != guides.end() && !playerInfo().wasShowGuide(numberOf(*first));
}

bool isBeside(GridPos cell, const std::vector<GridPos>& group) {
    return std::ranges::any_of(NEIGHBOUR_DIRECTIONS, [&](Direction direction) {
        return std::ranges::count(group, neighbour(cell, direction)) > 0;
    });
}

// Whether the tap that the guide asks for still does what the guide says. If a guide was interrupted and the
// player began the level again, the board may have changed.
bool isTrueOnBoard(const GuideStep& step) {
    const RunningLevel* const running = runningLevel();
    if (!running || !step.clickClear)
        return true;
    LevelControler& level = *running->getCurrentLevel();
    const LevelModel& model = level.getModel();
    const std::vector<GridPos> group = model.testClear(*step.clickClear).grids;
    const auto isHit = [&](GridPos cell) {
        const ElementPtr& top = model.grids.at(cell).getTopElement();
        return std::ranges::count(group, cell) > 0 || (top && !top->isJewelOrBomb() && isBeside(cell, group));
    };
    return std::ranges::all_of(step.highLights, [&](const HighLight& highLight) {
        if (highLight.type == HighLightType::HIGH_LIGHT_BY_CLEAR) // even one bomb hits more than its own cell
            return level.getClearDamagedViews(highLight.grids.front()).size() > 1;
        return std::ranges::all_of(highLight.grids, isHit);
    });
}

} // namespace

void checkGuide(GuideTimePoint timePoint, const GuideCondition& situation,
                const std::function<void()>& callback) {
    if (!gameMode().guideEnabled) {
        if (callback)
            callback();
        return;
    }
    SceneBase* const scene = sceneManager().getCurrentScene();
    if (!scene || isGuiding())
        return; // the same moment will come again
    for (const Guide& guide : guideConfig().guides()) {
        const int number = numberOf(guide);
        if (guide.timePoint != timePoint || playerInfo().wasShowGuide(number) || !guide.fits(situation))
            continue;
        if (guide.condition.round.value_or(1) > 1 && !isTrueOnBoard(guide.steps.front()))
            continue;
        playerInfo().setShowGuide(number);
        GuideLayer::start(*scene, number, guide.steps, callback);
        return;
    }
}

bool hasGuideInGame(const GuideCondition& situation) {
    return isPending(situation, {GAME_BEGIN_ROUND, GAME_END_ROUND});
}

bool hasGuideInMainScene(const GuideCondition& situation) {
    return isPending(situation, {MAIN_SCENE_LOGIN, MAIN_SCENE_VICTORY, MAIN_SCENE_AFTER_PLAY_STAR_ANIMATION});
}

bool hasGuideBeforeLevel(int levelId) {
    return isPending({.levelId = levelId}, {ENTER_LEVEL_PANEL});
}

bool isGuiding() {
    return GuideLayer::playing() != nullptr;
}

void hideGuide() {
    if (GuideLayer* const guide = GuideLayer::playing())
        guide->hide();
}
