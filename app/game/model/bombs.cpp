/*
 * Works out what bombs hit, clears it in the model at once, and builds the tree of commands that
 * plays the result later. Each blast returns its cleared elements, and the bombs among them are
 * ignited in turn, so igniteBomb and igniteBombs call each other until a blast hits no further
 * bomb. Containers are often added to their parent first and filled afterwards, which works
 * because they are shared. The three functions for tapped groups expect a GroupClear whose own
 * elements are already listed in `cleared`, and they append to the clearSequence of the move.
 */
#include "app/game/model/bombs.h"

#include "app/game/model/drops.h"
#include "app/game/model/elementCreation.h"
#include "app/game/model/groupClear.h"
#include "app/game/model/levelModel.h"
#include "app/game/model/roundEnd.h"
#include "app/game/model/shaking.h"
#include "app/game/model/water.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace {

constexpr double BLAST_SCORE_DELAY = 0.25;

// Counts steps along rows and columns, with half a step off when both differ: a straight neighbour
// is 1 away, a diagonal one 1.5, and a cell two rows and one column away 2.5.
double getHopDistance(GridPos a, GridPos b) {
    const int rows = std::abs(a.row - b.row);
    const int columns = std::abs(a.column - b.column);
    return rows + columns - (rows > 0 && columns > 0 ? 0.5 : 0);
}

// When two elements were cleared in the same cell, the second one is cleared together with the first.
GhostTargets pairTargets(const ElementList& cleared) {
    GhostTargets targets;
    for (size_t i = 0; i < cleared.size(); ++i) {
        GhostTarget target{cleared[i]};
        // Only elements next to each other in the list are paired, so those of one cell must
        // follow each other. A third one in the same cell starts a target of its own.
        if (i + 1 < cleared.size() && cleared[i + 1]->getGrid() == cleared[i]->getGrid())
            target.extra = cleared[++i];
        targets.push_back(std::move(target));
    }
    return targets;
}

// A bomb goes off as soon as the lightning sets out for it. The following jumps are played at the same time
// as its blast.
std::shared_ptr<Sequence> makeHops(LevelModel& model, const GhostTargets& chain,
                                   const std::shared_ptr<GhostHopChain>& info) {
    const auto hops = makeSequence();
    auto current = hops;
    int index = 0;
    for (const GhostTarget& target : chain) {
        if (target.element->isBomb()) {
            // From here on the sequence forks: the blast runs beside `rest`, which takes this
            // bomb's own jump and all later ones. For jewel, bomb, jewel this gives the first
            // jump, and then the blast in parallel with the second jump and the end.
            const auto blast = makeParallax();
            const auto rest = makeSequence();
            current->addCommand(makeParallax(blast, rest));
            igniteBomb(model, target.element, *blast);
            current = rest;
        }
        ++index;
        // The index counts from 1, and the last target gets GhostJumpEnd instead of GhostJump. A
        // chain of one target therefore has only an end.
        if (index == static_cast<int>(chain.size()))
            current->addCommand(makeCommand(GhostJumpEnd{info, target, index}));
        else
            current->addCommand(makeCommand(GhostJump{info, target, index}));
    }
    return hops;
}

void igniteGhostBomb(LevelModel& model, const ElementPtr& ghost, CompositeCommand& parent) {
    // All targets are cleared before the first chain is built, so a bomb that goes off during the
    // jumps finds a board without them.
    const GhostTargets targets =
        pairTargets(clearGrids(model, getBombArea(model.grids, *ghost), BLAST_CLEAR, ghost->getColor()));
    const auto chains = buildGhostHopChains(ghost->getGrid(), targets);
    const auto hops = makeParallax();
    const auto start = makeCommand(GhostJumpStart{ghost, {}, targets});
    parent.addCommand(makeSequence(makeBombScoreCommand(model, *ghost, elementsOf(targets), 0), start, hops));
    for (const GhostTargets& chain : chains) {
        // The start command is already in the tree, but its list of infos is only filled here.
        // Each info object is shared by the start and all jumps of its chain.
        start->arguments.infos.push_back(std::make_shared<GhostHopChain>());
        hops->addCommand(makeHops(model, chain, start->arguments.infos.back()));
    }
}

// Clears the whole board at the end of a tap on several ghosts.
CommandPtr makeMoreGhostClearAll(LevelModel& model, ElementColor color,
                                 const std::shared_ptr<GhostGroup>& group) {
    const auto clearAll = makeParallax();
    // The cells are read when this is called, so the board must already have dropped by then.
    const ElementList cleared = clearGrids(model, getNotNullGrids(model.grids), BLAST_CLEAR, color, clearAll);
    // Needs at least one ghost in the group; the score is shown at the first one's cell, in its
    // colour.
    const ElementPtr& first = group->ghosts.front();
    const auto chained = makeParallax();
    clearAll->addCommand(checkWaterFlow(model, makeCommand(MoreGhostClearAll{group, cleared})));
    clearAll->addCommand(makeScoreCommand(model, first->getGrid(), first->getColor(), cleared, 0.3));
    clearAll->addCommand(chained);
    igniteBombs(model, findBombs(cleared), *chained);
    return clearAll;
}

} // namespace

GridList getBombArea(const ElementGrids& grids, const BaseElement& bomb) {
    const GridPos pos = bomb.getGrid();
    switch (bomb.getType()) {
    case ElementType::ROW_BOMB:
        return getLineGrids(grids, {pos.row}, {});
    case ElementType::COLUMN_BOMB:
        return getLineGrids(grids, {}, {pos.column});
    // The eight neighbours come first and the bomb's own cell last, so this list isn't sorted by
    // rows. In a corner, 4 of the 9 cells remain.
    case ElementType::SURROUND_BOMB: {
        GridList area;
        for (const Direction direction :
             {Direction::RIGHT, Direction::LEFT, Direction::DOWN, Direction::UP, Direction::DOWN_LEFT,
              Direction::UP_RIGHT, Direction::DOWN_RIGHT, Direction::UP_LEFT})
            if (const GridPos next = neighbour(pos, direction); grids.isValidGrid(next))
                area.push_back(next);
        area.push_back(pos);
        return area;
    }
    case ElementType::GHOST_BOMB:
        return getColorGrids(grids, bomb.getColor(), pos);
    default:
        return {};
    }
}

GridList getCombinationArea(const ElementGrids& grids, ClearInfoType type, GridPos tapped) {
    const auto [row, column] = tapped;
    switch (type) {
    case ClearInfoType::ONE_ROW_ONE_COLUMN_BOMB:
        return getLineGrids(grids, {row}, {column});
    case ClearInfoType::THREE_ROW_BOMB:
        // Next to the edge, one of these rows lies outside of the board and getLineGrids drops it:
        // a tap in row 1 clears rows 1 and 2.
        return getLineGrids(grids, {row - 1, row, row + 1}, {});
    case ClearInfoType::THREE_COLUMN_BOMB:
        return getLineGrids(grids, {}, {column - 1, column, column + 1});
    case ClearInfoType::FIVE_MULTIPLE_FIVE_BOMB:
        return getSquareGrids(grids, tapped, 3);
    case ClearInfoType::THREE_ROW_THREE_COLUMN_BOMB:
        return getLineGrids(grids, {row - 1, row, row + 1}, {column - 1, column, column + 1});
    default:
        return {};
    }
}

void igniteBomb(LevelModel& model, const ElementPtr& bomb, CompositeCommand& parent) {
    if (bomb->getType() == ElementType::GHOST_BOMB) {
        igniteGhostBomb(model, bomb, parent);
        return;
    }
    const auto blast = makeParallax();
    // The model is changed here, while the commands are still being built. The shaking below is
    // therefore worked out on the board after the clear.
    const ElementList cleared =
        clearGrids(model, getBombArea(model.grids, *bomb), BLAST_CLEAR, bomb->getColor(), blast);
    const auto chained = makeParallax();
    const auto clears = makeParallax();
    parent.addCommand(makeSequence(makeCommand(IgniteBomb{bomb, getShakenInfosByBomb(model.grids, *bomb)}),
                                   makeBombScoreCommand(model, *bomb, cleared, BLAST_SCORE_DELAY), blast));
    blast->addCommand(chained);
    addNormalClears(*clears, cleared);
    // The clears are filled in before they are handed to checkWaterFlow, and the call comes before
    // the chained bombs are ignited, so it sees the board as this blast alone left it.
    blast->addCommand(checkWaterFlow(model, clears));
    igniteBombs(model, findBombs(cleared), *chained);
}

void igniteBombs(LevelModel& model, const ElementList& bombs, CompositeCommand& parent) {
    for (const ElementPtr& bomb : bombs)
        igniteBomb(model, bomb, parent);
}

CommandPtr igniteBehindGate(LevelModel& model, const ElementList& cleared) {
    const ElementList bombs = findBombs(cleared);
    if (bombs.empty())
        return nullptr;
    // The gate only holds back how the blasts are played. In the model, the bombs go off during
    // this call, and otherClear must already exist to take their commands.
    const auto gate = std::make_shared<BaseCommand>();
    const auto blasts = makeParallax();
    blasts->setPrecommand(gate);
    igniteBombs(model, bombs, *blasts);
    model.move.otherClear->addCommand(blasts);
    return gate;
}

void igniteBombsInBatches(LevelModel& model, ElementList bombs, CompositeCommand& parent) {
    RulesEnvironment& environment = model.getEnvironment();
    double delay = 0;
    double step = 0.25;
    while (!bombs.empty()) {
        // The last batch can be a single bomb: 4 bombs go off as 2 and 2, or as 3 and 1. The
        // random number is drawn even when only one bomb is left.
        int left = std::min(static_cast<int>(bombs.size()), environment.random(2, 3));
        const auto batch = makeParallax();
        // The delays count from a common start, so the parent has to run its commands in parallel.
        parent.addCommand(makeSequence(std::make_shared<DelayTime>(delay), batch));
        for (; left > 0; --left) {
            const int index = environment.random(0, static_cast<int>(bombs.size()) - 1);
            igniteBomb(model, bombs[index], *batch);
            bombs.erase(bombs.begin() + index);
        }
        // The batches start at 0, 0.25, 0.45, 0.6 and 0.7, and from then on every 0.1.
        delay += step;
        step = std::max(0.1, step - 0.05);
    }
}

std::vector<GhostTargets> buildGhostHopChains(GridPos ghost, GhostTargets targets) {
    const auto toGhost = [ghost](const GhostTarget& target) {
        return getHopDistance(target.element->getGrid(), ghost);
    };
    // Sorted from near to far, so that each chain begins with the nearest target left and findNext
    // only has to look at later indexes. Targets at the same distance keep their order.
    std::ranges::stable_sort(targets, {}, toGhost);

    // The next target must be nearer to the present one than to the ghost, and no farther away than the
    // candidates before it. Among these, the one farthest from the ghost is taken.
    std::vector<bool> isTaken(targets.size());
    const auto findNext = [&](size_t current) {
        // The size of the list stands for no target found, and it ends the loop that builds the
        // chain.
        size_t next = targets.size();
        double nearest = 999999;
        for (size_t i = current + 1; i < targets.size(); ++i) {
            const double distance =
                getHopDistance(targets[i].element->getGrid(), targets[current].element->getGrid());
            if (isTaken[i] || distance >= toGhost(targets[i]) || distance > nearest)
                continue;
            // The limit shrinks even if the candidate isn't taken. Because of the sorting, a
            // candidate that isn't taken here is as far from the ghost as the present choice,
            // which then stays.
            nearest = distance;
            if (next == targets.size() || toGhost(targets[i]) > toGhost(targets[next]))
                next = i;
        }
        return next;
    };

    std::vector<GhostTargets> chains;
    for (size_t first = 0; first < targets.size(); ++first) {
        if (isTaken[first])
            continue;
        GhostTargets& chain = chains.emplace_back();
        // With the ghost at row 5, column 5 and targets in row 5 at columns 6, 7 and 9, one chain
        // visits 6, 7, 9: from 6, the target at 9 is 3 away and loses to the one at 7. A target at
        // row 4, column 5 gets its own chain, since it is 1.5 from column 6 but only 1 from the
        // ghost.
        for (size_t current = first; current < targets.size(); current = findNext(current)) {
            isTaken[current] = true;
            chain.push_back(targets[current]);
        }
    }
    return chains;
}

// The tapped bomb and the other bombs of its group merge, and go off as one.
void combineBombs(LevelModel& model, GroupClear& clear) {
    const ElementColor color = clear.clickedElement->getColor();
    const ElementList blasted = clearGrids(model, getCombinationArea(model.grids, clear.type, clear.grid),
                                           BLAST_CLEAR, color, clear.parallax);
    // The points of the blast have to be added before makeGroupScoreCommand gets the group below.
    clear.score += getBlastScore(blasted);
    const auto chained = makeParallax();
    // The bombs of the group don't go off one by one. They are only listed for the command, with
    // the tapped one apart from the others.
    const auto combine = makeCommand(CombineBombsAndIgnite{
        .clearType = clear.type,
        .clickedElement = clear.clickedElement,
        .ignitedBomb = clear.clickedElement,
        .otherBombs = without(findBombs(clear.cleared), {clear.clickedElement}),
        .levelTwoClearedElements = blasted,
        .shakenInfos = getCombinationShakenInfos(model.grids, clear.type, clear.grid),
    });
    clear.parallax->addCommand(
        makeSequence(checkWaterFlow(model, combine), makeGroupScoreCommand(model, clear), chained));
    // Only bombs hit by the combined blast are ignited, after the group's score in the sequence.
    igniteBombs(model, findBombs(blasted), *chained);
    model.move.clearSequence->addCommand(clear.parallax);
}

// Every jewel of the ghost's colour becomes a bomb like those beside the ghost. Then all of them go off.
void clearGhostAndBombs(LevelModel& model, GroupClear& clear) {
    RulesEnvironment& environment = model.getEnvironment();
    const ElementList groupBombs = findBombs(clear.cleared);
    // The result is used without a test, so the group must contain a ghost bomb.
    const ElementPtr ghost = *std::ranges::find(groupBombs, ElementType::GHOST_BOMB, &BaseElement::getType);
    const GridList besideGhost = getOpenNeighbourGrids(model.grids, ghost->getGrid());

    IgniteGhostAndBomb arcs{ghost, {}, {}};
    ElementList ignited;
    // Every other bomb of the group gets a stop and goes off, but only those directly beside the
    // ghost, with no rope between, count as connected.
    for (const ElementPtr& bomb : without(groupBombs, {ghost})) {
        if (std::ranges::find(besideGhost, bomb->getGrid()) != besideGhost.end())
            arcs.connectedBombs.push_back(bomb);
        arcs.clearedElements.push_back({bomb});
        ignited.push_back(bomb);
    }

    // The targets are collected before the clear, while they still lie in their cells. They have
    // the ghost's colour, whereas the clear is made with the colour of the tapped element.
    const ElementList targets = getColorElements(model.grids, ghost->getColor());
    const ElementColor color = clear.clickedElement->getColor();
    ElementList cleared = clearElements(model, targets, BLAST_CLEAR, color);
    ElementList boxes;
    for (const ElementPtr& target : targets) {
        if (target->getType() == ElementType::JEWEL) {
            // A line bomb is drawn anew for each jewel, so rows and columns can mix. With a
            // surround bomb, nothing is drawn.
            const ElementType type = clear.type == ClearInfoType::GHOST_AND_SURROUND_BOMB
                                         ? ElementType::SURROUND_BOMB
                                         : drawLineBombType(environment);
            const ElementPtr bomb = createElement(model, {.type = type, .color = ghost->getColor()});
            bomb->setGrid(target->getGrid());
            // The bomb is never put into the cell, but it counts as cleared there for goals that ask for
            // bombs.
            model.grids.at(target->getGrid()).onClear(bomb, color, cleared);
            arcs.clearedElements.push_back({target, bomb});
            ignited.push_back(bomb);
        }
    }
    // Bombs of the ghost's colour that were already on the board go off as they are. Boxes get a
    // stop too, but they don't go off and are cleared normally at the end.
    for (const ElementPtr& bomb : findBombs(targets)) {
        arcs.clearedElements.push_back({bomb});
        ignited.push_back(bomb);
    }
    for (const ElementPtr& target : targets) {
        if (target->getType() == ElementType::BOX) {
            arcs.clearedElements.push_back({target});
            boxes.push_back(target);
        }
    }
    // Whatever else was cleared in the cell of a stop is attached to that stop; the stop's own
    // element is left out.
    for (const ElementPtr& element : cleared) {
        for (GhostArcStop& stop : arcs.clearedElements)
            if (!stop.element->isSelf(*element) &&
                stop.element->getClearedGrid() == element->getClearedGrid())
                stop.clearedElements.push_back(element);
    }

    const auto blasts = makeParallax();
    // The command takes over `arcs` here, so all stops must be complete by now. The blasts are
    // filled in afterwards.
    clear.parallax->addCommand(makeSequence(makeCommand(std::move(arcs)), blasts));
    clear.parallax->addCommand(makeGroupScoreCommand(model, clear));
    model.move.clearSequence->addCommand(clear.parallax);
    igniteBombsInBatches(model, std::move(ignited), *blasts);
    addNormalClears(*blasts, boxes);
}

// All bombs on the board go off. Then the board drops, and everything on it is cleared.
void clearMoreGhosts(LevelModel& model, GroupClear& clear) {
    const ElementColor color = clear.clickedElement->getColor();
    const auto group = std::make_shared<GhostGroup>();
    ElementList ignited;
    // The ghosts of the group are kept apart: they don't go off by themselves but are used for
    // clearing the board at the end.
    for (const ElementPtr& bomb : findBombs(clear.cleared))
        (bomb->getType() == ElementType::GHOST_BOMB ? group->ghosts : ignited).push_back(bomb);
    // These are the bombs still on the board, fetched before they are cleared so that they can be
    // ignited afterwards.
    const ElementList boardBombs = getGridBombs(model.grids);
    const ElementList cleared = clearElements(model, boardBombs, BLAST_CLEAR, color);
    ignited.insert(ignited.end(), boardBombs.begin(), boardBombs.end());

    const auto blasts = makeParallax();
    clear.parallax->addCommand(
        makeSequence(makeCommand(MoreGhostStart{group}), blasts, makeCommand(MoreGhostCombine{group})));
    clear.parallax->addCommand(makeGroupScoreCommand(model, clear));
    model.move.clearSequence->addCommand(clear.parallax);
    igniteBombs(model, ignited, *blasts);
    // Bombs play their own end, so only what was cleared along with them gets a normal clear.
    addNormalClears(*blasts, without(cleared, boardBombs));

    // The order matters, because each step works on the board that the one before left: first the
    // generated bomb is placed, then the board drops, and only then is everything cleared.
    placeGeneratedBomb(model);
    model.move.clearSequence->addCommand(computeDrop(model));
    model.move.clearSequence->addCommand(makeMoreGhostClearAll(model, color, group));
}
