// Plays the clear of a tapped group. The jewels of a large group fly together and form a bomb.
#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/elementViews/jewelView.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/blasts.h"
#include "app/game/viewCommands/viewCommands.h"
#include "app/sound/sound.h"

namespace {

// Seconds for a small step back, and the same again for the way to the bomb's cell.
constexpr double GATHER_PHASE = 0.14;

void gather(LevelView& levelView, const GeneratedBombClear& made) {
    constexpr double stepBack = 5;
    const Vec2 target = levelView.getGridCenter({made.row, made.column});
    for (const ElementPtr& element : made.jewels) {
        auto* const jewel = levelView.getView<JewelView>(element->getId());
        if (!jewel) {
            levelView.onClearElement(element);
            continue;
        }
        // Set as the order at rest: a jewel that still bounces after a fall would otherwise return to its old
        // order.
        jewel->setOriginLocalZOrder(BoardOrder::EFFECT);
        jewel->addShadow(made.bomb->getColor(), made.bomb->getType());
        const Vec2 away = sidesFrom({made.row, made.column}, element->getGrid());
        jewel->run(sequence(moveBy(GATHER_PHASE, away * stepBack),
                            together(moveTo(GATHER_PHASE, target), scaleTo(GATHER_PHASE, 1.2)),
                            call([jewel] { jewel->removeSelf(); })));
    }
}

// The bomb's view has been hidden in its cell since the move began. A butterfly may already have cleared it.
void showBomb(LevelView& levelView, const GeneratedBombClear& made) {
    EntityView* const bomb = levelView.getEntityViewById(made.bomb->getId());
    if (bomb && !bomb->isLeaving()) {
        bomb->setVisible(true);
        animationUtils().playAnimation(
            animationConfig().get("bombAppearEffect"),
            {.parent = bomb, .position = {6, 4}, .localZOrder = BoardOrder::EFFECT});
    }
}

void clearGroup(LevelView& levelView, const LevelOneClear& clear, BaseCommand& command) {
    const auto& made = clear.generatedBombInfo;
    const auto count = createCounter(static_cast<int>(clear.otherClearedElements.size()) + (made ? 1 : 0),
                                     command.finishedCallback());
    if (made) {
        gather(levelView, *made);
        levelView.scheduleOnce(2 * GATHER_PHASE, [&levelView, made = *made, count] {
            showBomb(levelView, made);
            count();
        });
    }
    for (const ElementPtr& element : clear.otherClearedElements)
        clearEntity(levelView, element, count);
    sound().playBodyClearEffect(clear.totalNum);
}

void clearAll(LevelView& levelView, const ClearAll& clear, BaseCommand& command) {
    constexpr double factor = 0.02;
    const GridPos centre{(levelView.getMaxRow() + 1) / 2, (levelView.getMaxColumn() + 1) / 2};
    clearInRipple(levelView, centre, clear.clearedElements, command.finishedCallback(), factor);
    animationUtils().playAnimation(animationConfig().get("ylxzdZJBao"),
                                   {.parent = &levelView,
                                    .position = levelView.getGridCenter(centre),
                                    .scale = {3, 3},
                                    .localZOrder = BoardOrder::HIGH_EFFECT});
}

} // namespace

void addClearPlayers(CommandPlayers& players, LevelView& levelView) {
    players.on<LevelOneClear>(
        [&levelView](LevelOneClear& clear, BaseCommand& command) { clearGroup(levelView, clear, command); });
    players.on<NormalClear>([&levelView](NormalClear& clear, BaseCommand& command) {
        clearEntity(levelView, clear.entity, command.finishedCallback());
    });
    players.on<ClearAll>(
        [&levelView](ClearAll& clear, BaseCommand& command) { clearAll(levelView, clear, command); });
}
