// Plays bombs that go off, that merge into one blast, and that are made of jewels.
#include "app/event/eventBus.h"
#include "app/game/boardEvents.h"
#include "app/game/define/commands/boardCommands.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/elementViews/bombView.h"
#include "app/game/elementViews/jewelView.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/blasts.h"
#include "app/game/viewCommands/viewCommands.h"
#include "app/sound/sound.h"
#include "engine/layout/particles.h"

namespace {

// Plays a single bomb. Without a view, or for a ghost bomb, there is no blast, no event and no
// shaking.
void igniteBomb(LevelView& levelView, const IgniteBomb& ignition) {
    const BaseElement& bomb = *ignition.element;
    auto* const view = levelView.getView<BombView>(bomb.getId());
    if (!view || bomb.getType() == ElementType::GHOST_BOMB)
        return;
    // Taken before the bomb ignites, so that the event and the shaking both use the place where it
    // stood.
    const Vec2 place = view->position();
    view->ignite();
    if (bomb.getType() == ElementType::ROW_BOMB)
        playClearRowAnimation(levelView, bomb.getGrid(), bomb.getColor());
    else if (bomb.getType() == ElementType::COLUMN_BOMB)
        playClearColumnAnimation(levelView, bomb.getGrid(), bomb.getColor());
    else
        playClearSurroundAnimation(levelView, bomb.getGrid(), bomb.getColor());
    eventBus().dispatch(eventType::ignite_bombs, {.num = 1, .x = place.x, .y = place.y, .level = 1});
    constexpr double shakeDelay = 0.09;
    playShakenAnimation(levelView, ignition.shakenInfos, shakeDelay, place);
}

// How a combination of bombs bursts.
struct Combination {
    ClearInfoType type;
    // Lines are laid out evenly around the centre, so the count has to be odd, or 0 for none. A
    // count of 2 would play 3 lines.
    int rows; // number of blasts side by side
    int columns;
    bool isLargeSurround;
    bool hasSparks;
    int level;
};

// A clear type that isn't listed here plays nothing: `combineBombs` then finishes its command at
// once.
constexpr Combination COMBINATIONS[] = {
    {ClearInfoType::THREE_ROW_THREE_COLUMN_BOMB, 3, 3, false, true, 3},
    {ClearInfoType::THREE_COLUMN_BOMB, 0, 3, false, false, 3},
    {ClearInfoType::THREE_ROW_BOMB, 3, 0, false, false, 3},
    {ClearInfoType::FIVE_MULTIPLE_FIVE_BOMB, 0, 0, true, false, 3},
    {ClearInfoType::ONE_ROW_ONE_COLUMN_BOMB, 1, 1, false, false, 2},
};

void playBlasts(LevelView& levelView, const Combination& combination, const BaseElement& bomb) {
    const GridPos centre = bomb.getGrid();
    // Plays `count` lines around `middle` and drops those off the board, whose lines are numbered
    // from 1. With a count of 3 in row 1, the loop runs over 0, 1 and 2, and only 1 and 2 are
    // played. A count of 0 still enters the loop once, for the middle line, which is why the count
    // is checked inside.
    const auto forLines = [&](int count, int middle, int last, auto play) {
        for (int line = middle - count / 2; line <= middle + count / 2; ++line)
            if (count > 0 && line >= 1 && line <= last)
                play(line);
    };
    forLines(combination.rows, centre.row, levelView.getMaxRow(), [&](int row) {
        playClearRowAnimation(levelView, {row, centre.column}, bomb.getColor());
    });
    forLines(combination.columns, centre.column, levelView.getMaxColumn(), [&](int column) {
        playClearColumnAnimation(levelView, {centre.row, column}, bomb.getColor());
    });
    if (combination.isLargeSurround)
        playClearSurroundAnimation(levelView, centre, bomb.getColor(), SurroundBlast::LARGE);
    if (combination.hasSparks) {
        auto* const sparks = levelView.add(std::make_shared<Particles>("particles/particle_shssbao.plist"),
                                           BoardOrder::HIGH_EFFECT);
        sparks->setPosition(levelView.getGridCenter(centre));
        sparks->setScale(2);
    }
}

// The bombs slide together for 0.3 seconds and rest for 0.15. `combineBombs` starts the blast and
// the shaking after the same sum, 0.45 seconds, so a change here moves all of them together.
constexpr double MERGE_SECONDS = 0.3;
constexpr double MERGE_REST = 0.15;

void mergeBombs(LevelView& levelView, const CombineBombsAndIgnite& combine) {
    EntityView* const centre = levelView.getEntityViewById(combine.ignitedBomb->getId());
    // Without a view of the ignited bomb, the others still gather at the centre of its cell.
    const Vec2 target = centre ? centre->position() : levelView.getGridCenter(combine.ignitedBomb->getGrid());
    if (centre) {
        // Raised by one, so that bombs of the same order slide in beneath it.
        centre->setOriginLocalZOrder(centre->order() + 1);
        centre->run(sequence(scaleTo(MERGE_SECONDS, 1.3), delay(MERGE_REST),
                             call([centre] { centre->removeSelf(); })));
    }
    for (const ElementPtr& bomb : combine.otherBombs) {
        if (EntityView* view = levelView.getEntityViewById(bomb->getId())) {
            view->run(sequence(together(moveTo(MERGE_SECONDS, target), scaleTo(MERGE_SECONDS, 0.2)),
                               delay(MERGE_REST), call([view] { view->removeSelf(); })));
        }
    }
}

// Runs in three stages: the bombs merge for 0.45 seconds, then the blasts and the event follow,
// and 0.1 or 0.12 seconds later the hits spread from the clicked cell. The command finishes only
// when the last hit has reported back.
void combineBombs(LevelView& levelView, const CombineBombsAndIgnite& combine, BaseCommand& command) {
    const auto* const combination = std::ranges::find(COMBINATIONS, combine.clearType, &Combination::type);
    if (combination == std::end(COMBINATIONS)) {
        command.finish();
        return;
    }
    mergeBombs(levelView, combine);
    const Vec2 place = levelView.getGridCenter(combine.clickedElement->getGrid());
    // Called now but delayed by the length of the merge, so that the neighbours jump when the
    // blast appears.
    playShakenAnimation(levelView, combine.shakenInfos, MERGE_SECONDS + MERGE_REST, place);

    // The command's data is copied into the callback, which keeps the elements alive until the
    // hits are played. `combination` can stay a pointer, since it points into the constant table.
    levelView.scheduleOnce(MERGE_SECONDS + MERGE_REST, [&levelView, combination, combine, place,
                                                        done = command.finishedCallback()] {
        sound().playBombEffect("surroundBomb");
        playBlasts(levelView, *combination, *combine.clickedElement);
        // The ignited bomb isn't among the others, so two other bombs give a count of 3.
        eventBus().dispatch(eventType::ignite_bombs, {.num = static_cast<int>(combine.otherBombs.size()) + 1,
                                                      .x = place.x,
                                                      .y = place.y,
                                                      .level = combination->level});
        const double wait = combination->isLargeSurround ? 0.12 : 0.1;
        // `done` is handed on to the ripple instead of being called here, so the commands that
        // wait for this one start after the last hit.
        levelView.scheduleOnce(wait, [&levelView, combine, done] {
            clearInRipple(levelView, combine.clickedElement->getGrid(), combine.levelTwoClearedElements,
                          done);
        });
    });
}

} // namespace

void addBombPlayers(CommandPlayers& players, LevelView& levelView) {
    // The command finishes at once, since the scores and clears after it play at the same time as the blast.
    players.on<IgniteBomb>([&levelView](IgniteBomb& ignition, BaseCommand& command) {
        command.finish();
        igniteBomb(levelView, ignition);
    });
    players.on<CombineBombsAndIgnite>([&levelView](CombineBombsAndIgnite& combine, BaseCommand& command) {
        combineBombs(levelView, combine, command);
    });

    players.on<UpdateBombTips>([&levelView](UpdateBombTips& tips, BaseCommand& command) {
        // Finishing through the scheduler keeps the next command from adding its work to this
        // frame. The tips are worked out when the command is played, not when it is made, and a
        // tip whose jewel has no view is passed over.
        levelView.scheduleOnce(0, command.finishedCallback());
        for (const BombTip& tip : tips.findTips())
            if (auto* jewel = levelView.getView<JewelView>(tip.elementId))
                jewel->updateBombTips(tip.type);
    });
}
