#include "app/ui/guide/guideUI.h"

#include "app/gameMode.h"
#include "app/models/playerInfo.h"
#include "app/scenes/sceneManager.h"
#include "app/ui/guide/guideLayer.h"

#include <algorithm>

namespace {

using enum GuideTimePoint;

int numberOf(const Guide& guide) {
    return static_cast<int>(&guide - guideConfig().guides().data()) + 1;
}

// The first guide that fits decides, also when the player has seen it.
bool isPending(const GuideCondition& situation, std::initializer_list<GuideTimePoint> timePoints) {
    const std::vector<Guide>& guides = guideConfig().guides();
    const auto first = std::ranges::find_if(guides, [&](const Guide& guide) {
        return std::ranges::count(timePoints, guide.timePoint) > 0 && guide.fits(situation);
    });
    return first != guides.end() && !playerInfo().wasShowGuide(numberOf(*first));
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
        return; // the moment will come again
    for (const Guide& guide : guideConfig().guides()) {
        const int number = numberOf(guide);
        if (guide.timePoint != timePoint || playerInfo().wasShowGuide(number) || !guide.fits(situation))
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

bool isGuiding() {
    return GuideLayer::playing() != nullptr;
}

void hideGuide() {
    if (GuideLayer* const guide = GuideLayer::playing())
        guide->hide();
}
