/*
 * Plays guides by passing frames and tapping. open() brings up the wanted guide, using play() to
 * get through those before it, and play() taps until no guide is left. Both rely on waitFor(),
 * which passes frames until a condition holds or the limit is reached. The guide on the screen is
 * asked for afresh through GuideLayer::playing() at each use, since it can end or change between
 * frames.
 */
#include "tools/guidePlayer/guidePlayer.h"

#include "app/attempt/gameArgs.h"
#include "app/models/account/playerInfo.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/game/input/gameInputStates.h"
#include "app/scenes/game/play/ui.h"
#include "app/screens/sceneManager.h"
#include "app/ui/guide/guideUI.h"
#include "engine/engine.h"
#include "tools/tap.h"

#include <chrono>
#include <thread>

namespace {

constexpr int MOST_FRAMES = 60 * 60;

// The second cell of a switch, which the player may choose.
std::optional<Vec2> findSecondOfSwitch(const GuideStep& step) {
    GameScene* const level = GameScene::running();
    if (!level || !level->gameInputFsm->current<GuideSwitch>())
        return std::nullopt;
    const LevelView& board = level->attempt->level().getView();
    return board.pointToWorld(board.getGridCenter(getSwitchGrids(*level, step.useProp->grid).back()));
}

GameArgsPtr levelOf(const GuideCondition& condition) {
    if (condition.isInfiniteMode)
        return makeInfiniteArgs();
    // A condition with neither infinite mode nor a levelId must have a levelMapId.
    return condition.levelId ? makeLevelArgs(*condition.levelId) : makeDesignArgs(*condition.levelMapId);
}

} // namespace

bool GuidePlayer::open(int guideNumber) {
    const std::vector<Guide>& guides = guideConfig().guides();
    if (guideNumber < 1 || guideNumber > static_cast<int>(guides.size()))
        return false;
    const Guide& guide = guides[static_cast<size_t>(guideNumber) - 1];
    if (guide.timePoint != GuideTimePoint::GAME_BEGIN_ROUND) {
        GuideLayer::start(*sceneManager().getCurrentScene(), guideNumber, guide.steps, {});
        return true;
    }
    for (int other = 1; other <= static_cast<int>(guides.size()); ++other) {
        const Guide& earlier = guides[static_cast<size_t>(other) - 1];
        // Guides of lower rounds in the same level are left alone here, since the loop below plays
        // them first: for round 3, those of rounds 1 and 2.
        const bool isOnTheWay = earlier.timePoint == guide.timePoint &&
                                earlier.condition.levelId == guide.condition.levelId &&
                                earlier.condition.levelMapId == guide.condition.levelMapId &&
                                earlier.condition.round < guide.condition.round;
        if (other != guideNumber && !isOnTheWay)
            playerInfo().setShowGuide(other);
    }
    openGameScene(levelOf(guide.condition));
    const auto isOpen = [&] { return GuideLayer::playing() && GuideLayer::playing()->number == guideNumber; };
    while (!isOpen()) {
        if (!waitFor([] { return isGuiding(); }))
            return false;
        if (!isOpen())
            play();
    }
    return true;
}

void GuidePlayer::play(const OnStep& onStep) {
    std::optional<Vec2> place;
    const auto findPlace = [&place] {
        place = placeToTap();
        return !GuideLayer::playing() || place;
    };
    while (waitFor(findPlace) && GuideLayer::playing()) {
        // The layer itself names no place for the second cell of a switch, so onStep isn't called
        // for that tap.
        if (onStep && GuideLayer::playing()->placeToTap())
            onStep(*GuideLayer::playing());
        tap(*std::exchange(place, std::nullopt));
    }
}

std::optional<Vec2> GuidePlayer::placeToTap() {
    const GuideLayer* const guide = GuideLayer::playing();
    if (!guide)
        return std::nullopt;
    const auto place = guide->placeToTap();
    return place ? place : findSecondOfSwitch(guide->step());
}

bool GuidePlayer::waitFor(const std::function<bool()>& isDone) {
    // The condition is tested before the first frame, so one that already holds costs none. It
    // runs again for the result, and so must bear being called twice in a row.
    for (int i = 0; i < MOST_FRAMES && !isDone(); ++i) {
        frame();
        const GameScene* const level = GameScene::running();
        if (level && !level->display) // other threads are loading
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return isDone();
}
