// Plays several ghost bombs together. Lightning connects them to the first one. They wait until the other
// bombs have gone off, merge, and clear the whole board.
#include "app/event/eventBus.h"
#include "app/game/animationUtils.h"
#include "app/game/boardEvents.h"
#include "app/game/define/commands/clearCommands.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/blasts.h"
#include "app/game/viewCommands/lightning.h"
#include "app/game/viewCommands/viewCommands.h"

#include <map>

namespace {

// What the ghosts show, from the first flash to the blast.
struct Gathering {
    // The nodes belong to the layers of `lightning`, so they mustn't be used after it has been
    // removed. `arc` stays null for the first ghost, and for the others until their arc has been
    // sent.
    struct Ghost {
        ElementPtr element;
        Node* spark = nullptr;
        Node* arc = nullptr; // from the first ghost
    };

    LevelView& levelView;
    Lightning lightning;
    // In the order of the group. The first ghost marks the centre of the merge, the strikes and
    // the blast.
    std::vector<Ghost> ghosts;
};
using GatheringPtr = std::shared_ptr<Gathering>;
using Gatherings = std::map<const GhostGroup*, GatheringPtr>;

// Keeps the gathering under the address of the group, where the later clear command looks it up.
// Both commands must therefore share the same group object, and it needs at least one ghost.
void startGhosts(LevelView& levelView, Gatherings& gatherings, const MoreGhostStart& start,
                 BaseCommand& command) {
    constexpr double stepSeconds = 0.1, arcSpeed = 1000;
    const auto gathering = std::make_shared<Gathering>(Gathering{levelView, Lightning(levelView), {}});
    gatherings[start.group.get()] = gathering;
    const GridPos first = start.group->ghosts.front()->getGrid();
    const Vec2 centre = levelView.getGridCenter(first);
    for (const ElementPtr& ghost : start.group->ghosts) {
        // The other ghosts move away from the first one.
        const GridPos grid = ghost->getGrid();
        const Vec2 away = sidesFrom(first, grid) * LevelView::GRID_SIZE;
        const bool isFirst = grid == first;
        const Vec2 place = levelView.getGridCenter(grid);
        gathering->lightning.flash(place)->run(moveBy(stepSeconds, away));
        Node* const spark = gathering->lightning.addSpark(place);
        spark->run(moveBy(stepSeconds, away));
        if (EntityView* view = levelView.getEntityViewById(ghost->getId())) {
            lift(levelView, *view, isFirst ? GhostOrder::GHOST : GhostOrder::OTHER_GHOST);
            view->run(moveBy(stepSeconds, away));
        }
        const size_t index = gathering->ghosts.size();
        gathering->ghosts.push_back({ghost, spark});
        if (!isFirst) {
            // The arc waits until the ghost has moved, and aims at its new place. The index is
            // captured instead of a pointer, because a later `push_back` can move the entries of
            // the vector.
            levelView.scheduleOnce(stepSeconds, [gathering, index, centre, to = place + away] {
                gathering->ghosts[index].arc = gathering->lightning.sendArc(centre, to, arcSpeed).node;
            });
        }
    }
    eventBus().dispatch(
        eventType::ignite_bombs,
        {.num = static_cast<int>(start.group->ghosts.size()), .x = centre.x, .y = centre.y, .level = 4});
    // The command finishes when the arcs start, not when they arrive.
    levelView.scheduleOnce(stepSeconds, command.finishedCallback());
}

// The blast comes 0.4 + 0.15 = 0.55 seconds after the merge begins.
constexpr double MERGE_SECONDS = 0.4;
constexpr double MERGE_REST = 0.15;

// The first ghost swells in its place, while the others shrink to nothing on their way to it.
// Sparks get the same action as their ghosts, so that they stay together.
void mergeGhosts(Gathering& gathering) {
    LevelView& levelView = gathering.levelView;
    const Vec2 centre = levelView.getGridCenter(gathering.ghosts.front().element->getGrid());
    const Action swallowed =
        together(easeBackOut(moveTo(MERGE_SECONDS, centre)), easeBackOut(scaleTo(MERGE_SECONDS, 0)));
    const Action swollen = scaleTo(MERGE_SECONDS, 1.5);
    bool isFirst = true;
    for (const Gathering::Ghost& ghost : gathering.ghosts) {
        const Action& merge = isFirst ? swollen : swallowed;
        ghost.spark->run(merge);
        // The y scale of an arc is its length. It shrinks to 0 in the time of the merge, while the
        // width stays as it is.
        if (ghost.arc)
            ghost.arc->run(scaleTo(MERGE_SECONDS, ghost.arc->scaleX(), 0));
        // The views rest after the merge, so that they disappear at the moment of the blast.
        if (EntityView* view = levelView.getEntityViewById(ghost.element->getId()))
            view->run(sequence(merge, delay(MERGE_REST), call([view] { view->removeSelf(); })));
        isFirst = false;
    }
}

// Jewels are struck by lightning before the blast reaches them.
void strikeJewels(const GatheringPtr& gathering, const ElementList& elements) {
    constexpr double secondsPerSquare = 0.005, sparkDelay = 0.1;
    LevelView& levelView = gathering->levelView;
    const GridPos centre = gathering->ghosts.front().element->getGrid();
    for (const ElementPtr& element : elements) {
        if (element->getType() != ElementType::JEWEL)
            continue;
        const int rows = element->getRow() - centre.row, columns = element->getColumn() - centre.column;
        // The delay grows with the square of the distance. A jewel 3 rows and 4 columns away is
        // struck after 25 * 0.005 = 0.125 seconds. One that is 11 columns away would be due after
        // 0.605 seconds, when the lightning has already been removed at 0.55.
        const double wait = (rows * rows + columns * columns) * secondsPerSquare;
        levelView.scheduleOnce(wait, [gathering, element] {
            EntityView* const view = gathering->levelView.getEntityViewById(element->getId());
            // A removed lightning has no layers left to draw on, so late strikes must be dropped.
            // The jewel is lifted without `hold`, so the lightning doesn't put it back on the
            // board before it is cleared.
            if (view && !gathering->lightning.isRemoved()) {
                lift(gathering->levelView, *view, GhostOrder::OTHER_GHOST);
                gathering->lightning.flash(view->position());
            }
        });
        // This takes the cell's centre and not the view's position, so it needs no view. Order 0
        // draws the spark above those of the ghosts, which have the default order of -1.
        levelView.scheduleOnce(wait + sparkDelay, [gathering, element] {
            if (!gathering->lightning.isRemoved())
                gathering->lightning.addSpark(gathering->levelView.getGridCenter(element->getGrid()), 1, 0);
        });
    }
}

void clearAll(const GatheringPtr& gathering, const ElementList& elements, std::function<void()> done) {
    constexpr double rippleFactor = 0.015;
    mergeGhosts(*gathering);
    strikeJewels(gathering, elements);
    gathering->levelView.scheduleOnce(
        MERGE_SECONDS + MERGE_REST, [gathering, elements, done = std::move(done)] {
            const GridPos centre = gathering->ghosts.front().element->getGrid();
            LevelView& levelView = gathering->levelView;
            playSkeleton(levelView, "skeletons/fanweibaozha_youling/fanweibaozha_youling", "baozha",
                         levelView.getGridCenter(centre), GhostOrder::TARGET)
                ->setScale(2);
            // Strikes that are still waiting see this through `isRemoved`, and add nothing more.
            gathering->lightning.remove();
            clearInRipple(levelView, centre, elements, done, rippleFactor);
        });
}

} // namespace

void addGhostGroupPlayers(CommandPlayers& players, LevelView& levelView) {
    // Shared by both players, because the first command fills it and the second one empties it.
    const auto gatherings = std::make_shared<Gatherings>();
    players.on<MoreGhostStart>([&levelView, gatherings](MoreGhostStart& start, BaseCommand& command) {
        startGhosts(levelView, *gatherings, start, command);
    });
    players.on<MoreGhostClearAll>([&levelView, gatherings](MoreGhostClearAll& clear, BaseCommand& command) {
        constexpr double breath = 0.3; // a short pause after the board has dropped
        // `extract` takes the gathering out of the map at once, before the pause. From then on the
        // callbacks share it, and it goes with the last of them. The group must have been started
        // before, since an empty result has no `mapped()`.
        levelView.scheduleOnce(breath, [gathering = gatherings->extract(clear.group.get()).mapped(),
                                        elements = clear.clearedElements, done = command.finishedCallback()] {
            clearAll(gathering, elements, done);
        });
    });
}
