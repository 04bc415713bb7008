// Plays how jewels become bombs: one for the player's item, and one for each remaining step of a won level.
#include "app/game/define/commands/clearCommands.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/comet.h"
#include "app/game/viewCommands/scorePopup.h"
#include "app/game/viewCommands/viewCommands.h"
#include "app/sound/sound.h"

#include <algorithm>

namespace {

void removeJewel(LevelView& levelView, const ElementPtr& jewel) {
    if (EntityView* view = levelView.getEntityViewById(jewel->getId()))
        view->removeSelf();
}

// The bomb appears in the middle of the screen, and then flies to the jewel.
void convertJewel(LevelView& levelView, const ConvertJewelToBomb& convert, BaseCommand& command) {
    EntityView* const bomb = levelView.addEntityView(convert.bomb);
    const Vec2 target = levelView.getGridCenter(convert.jewel->getGrid());
    const auto [width, height] = levelView.size();
    bomb->setPosition({width / 2, height / 2 - 50});
    bomb->setVisible(true);
    // The steps add up to 0.3 + 0.1 + 0.5 + 0.4 = 1.3 seconds. The raised order and the removal of
    // the jewel both take their time from `flight`, so they stay in line when a step is changed.
    const Action flight = sequence(scaleTo(0.3, 1.3), scaleTo(0.1, 1), delay(0.5), moveTo(0.4, target));
    bomb->raise(flight.duration(), BoardOrder::ELEMENT_MAX);
    bomb->run(flight);
    // The jewel's view stays in its cell until the bomb has landed on it; otherwise the cell would
    // look empty during the flight.
    levelView.scheduleOnce(flight.duration(),
                           [&levelView, jewelElement = convert.jewel, done = command.finishedCallback()] {
                               removeJewel(levelView, jewelElement);
                               done();
                           });
}

constexpr int STEP_SCORE = 500;
constexpr double COMET_SPEED = 1200; // points a second

// A comet brings a step from the counter to the jewel.
void launchStep(LevelView& levelView, const FinalConvert& convert, std::function<void()> done) {
    // The view is made before the comet starts, but stays hidden while the jewel is still shown in
    // the same cell.
    if (EntityView* bomb = levelView.addEntityView(convert.bomb))
        bomb->setVisible(false);
    const Vec2 place = levelView.getGridCenter(convert.jewel->getGrid());
    // The comet flies in world coordinates, while the score popup takes the board's own. So both
    // forms of the place are kept.
    const Vec2 target = levelView.pointToWorld(place), start = levelView.getHud().getLimitStepPosition();
    const double seconds = launchComet(levelView, start, target, COMET_SPEED);
    levelView.scheduleOnce(seconds, [&levelView, convert, place, done = std::move(done)] {
        showScorePopup(levelView, place, {STEP_SCORE, convert.bomb->getColor()});
        levelView.onAddScore(STEP_SCORE);
        // `done` is called after the swap, so for the command a comet has landed 0.15 seconds
        // after it arrives.
        levelView.scheduleOnce(COMET_BURST_SECONDS, [&levelView, convert, done] {
            removeJewel(levelView, convert.jewel);
            // The bomb may already have gone off.
            if (EntityView* bomb = levelView.getEntityViewById(convert.bomb->getId())) {
                bomb->setVisible(true);
                bomb->setScale(1.2);
            }
            done();
        });
    });
}

// The comets start faster and faster. The command finishes with the first comet that lands after the last one
// has started.
void convertSteps(LevelView& levelView, const FinalConvertBombs& bonus, BaseCommand& command) {
    const size_t count = bonus.converts.size();
    // Without a comet nothing would call `done`, so the command has to be finished here.
    if (count == 0) {
        command.finish();
        return;
    }
    levelView.getHud().resetComboBombsData();
    const SoundId playing = sound().playEffect("S_Bomb_G");
    // Shared by the callbacks below, which run after this function has returned.
    const auto numLaunched = std::make_shared<size_t>(0);
    double time = 0, interval = 0.3;
    for (const FinalConvert& convert : bonus.converts) {
        levelView.scheduleOnce(time, [&levelView, convert, count, numLaunched, playing,
                                      steps = bonus.remainRound, done = command.finishedCallback()] {
            ++*numLaunched;
            const int left = steps - static_cast<int>(*numLaunched);
            // With 5 steps left, the first comet sets the counter to 4. If there are more jewels
            // than steps, the counter stays at 0.
            if (left >= 0)
                levelView.getHud().updateLimitStep(left);
            if (*numLaunched == count)
                sound().stopEffect(playing);
            launchStep(levelView, convert, [count, numLaunched, done] {
                // The comets fly different distances, so the last one to start needn't be the
                // first to meet this condition.
                if (*numLaunched == count)
                    done();
            });
        });
        // The interval shrinks before it is added, so the comets start at 0, 0.25, 0.45, 0.6, 0.7
        // and 0.8 seconds, and from then on every 0.1 seconds.
        interval = std::max(interval - 0.05, 0.1);
        time += interval;
    }
}

} // namespace

void addConvertPlayers(CommandPlayers& players, LevelView& levelView) {
    players.on<ConvertJewelToBomb>([&levelView](ConvertJewelToBomb& convert, BaseCommand& command) {
        convertJewel(levelView, convert, command);
    });
    players.on<FinalConvertBombs>([&levelView](FinalConvertBombs& bonus, BaseCommand& command) {
        convertSteps(levelView, bonus, command);
    });
}
