/*
 * Searches the board for connected cells and derives from them what a tap does, which bomb each
 * group would form, and which tap to suggest. findConnectedGrids does the search for both kinds of
 * group, with the condition for joining passed in. testClear joins their results into a ClearTest,
 * which findHintElementIds rates to find the best tap. The searches leave the board as it is, but
 * findBombTips stores its tips in the jewels, where its next call and the clearing of a group read
 * them.
 */
#include "app/game/model/groupSearch.h"

#include "app/game/elementModels/jewel.h"
#include "app/game/model/damageAreas.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/levelModel.h"

#include <algorithm>
#include <utility>

namespace {

// Accepts an empty pointer, so the searches can pass the top of an empty cell.
bool isGroupable(const ElementPtr& top) {
    return top && (top->isJewelOrBomb() || top->getType() == ElementType::BOX);
}

// A breadth-first search. The result is also the queue of cells to visit.
template <typename Joins>
GridList findConnectedGrids(const ElementGrids& grids, GridPos start, Joins joins) {
    GridList group;
    // A start that doesn't qualify gives an empty group, not a group of one.
    if (!joins(grids.at(start).getTopElement()))
        return group;
    GridMarks visited;
    group.push_back(start);
    visited.set(grids.indexOf(start));
    // The list grows during the loop, so the size is read anew each time and cells are reached by
    // index; iterators could become invalid.
    for (size_t i = 0; i < group.size(); ++i) {
        forEachOpenNeighbour(grids, group[i], [&](GridPos next) {
            const int index = grids.indexOf(next);
            if (!visited[index] && joins(grids.at(next).getTopElement())) {
                // Marked when it is queued, not when it is visited, so that a cell with two
                // neighbours in the group isn't added twice.
                visited.set(index);
                group.push_back(next);
            }
        });
    }
    return group;
}

std::optional<ElementType> chooseLineTip(LevelModel& model, const GridList& group) {
    const auto& forced = model.design->forcedBombs;
    // A bomb that the design forces for this round only applies to the group that contains its
    // cell. Other groups get a random direction.
    if (const auto bomb = forced.find(model.stats.round); bomb != forced.end()) {
        if (std::ranges::find(group, bomb->second.pos) != group.end())
            return bomb->second.type;
    }
    return model.getEnvironment().random(1, 100) <= 50 ? ElementType::COLUMN_BOMB : ElementType::ROW_BOMB;
}

std::optional<ElementType> findTipOfGroup(LevelModel& model, const GridList& group, bool flips) {
    if (group.size() < LINE_BOMB_GROUP)
        return std::nullopt;
    // The larger sizes are tested first, as a group that is large enough for a ghost bomb also
    // reaches the lower limits.
    if (group.size() >= GHOST_BOMB_GROUP)
        return ElementType::GHOST_BOMB;
    if (group.size() >= SURROUND_BOMB_GROUP)
        return ElementType::SURROUND_BOMB;
    // The direction that the jewels already show is kept, or swapped if `flips` is set, so that a
    // tip doesn't change at random with each update. The first jewel with a tip decides, which
    // matters when groups with different tips have merged.
    std::optional<ElementType> present;
    for (const GridPos grid : group) {
        if (const ElementPtr& jewel = model.grids.at(grid).getJewel())
            present = static_cast<const Jewel&>(*jewel).getGeneratedBombType();
        if (present)
            break;
    }
    if (present == ElementType::ROW_BOMB)
        return flips ? ElementType::COLUMN_BOMB : ElementType::ROW_BOMB;
    if (present == ElementType::COLUMN_BOMB)
        return flips ? ElementType::ROW_BOMB : ElementType::COLUMN_BOMB;
    // Reached when no jewel has a tip yet, or when the tip found is from a group that was large
    // enough for another bomb.
    return chooseLineTip(model, group);
}

int getHintPriority(ClearInfoType type) {
    switch (type) {
    case ClearInfoType::MORE_GHOST_BOMB:
        return 900;
    case ClearInfoType::GHOST_AND_ROW_COLUMN_BOMB:
        return 800;
    case ClearInfoType::GHOST_AND_SURROUND_BOMB:
        return 700;
    case ClearInfoType::SINGLE_GHOST_BOMB:
        return 600;
    case ClearInfoType::THREE_ROW_THREE_COLUMN_BOMB:
        return 500;
    case ClearInfoType::FIVE_MULTIPLE_FIVE_BOMB:
        return 400;
    case ClearInfoType::THREE_ROW_BOMB:
        return 300;
    case ClearInfoType::THREE_COLUMN_BOMB:
        return 200;
    case ClearInfoType::ONE_ROW_ONE_COLUMN_BOMB:
        return 100;
    default:
        return 0;
    }
}

// How good a tap would be. It depends on the kind of clear, the size of the group, and how many of the
// elements that it would hit are needed by the goals.
int rateClear(const LevelModel& model, GridPos grid, const ClearTest& test) {
    const ElementGrids& grids = model.grids;
    const ElementColor color = grids.at(grid).getTopElement()->getColor();
    // Shared by all calls of `count`, so that a cell which is hit in several ways is only counted
    // once.
    GridMarks counted;
    int numNeeded = 0;
    const auto count = [&](const GridList& hit, bool collides) {
        for (const GridPos pos : hit) {
            if (counted[grids.indexOf(pos)])
                continue;
            counted.set(grids.indexOf(pos));
            // Looks at all elements in the cell, not just the top one.
            for (const ElementPtr& element : grids.at(pos).getElements())
                if (isNeededByGoals(model, *element) && (!collides || element->isCanCollidedClear(color)))
                    ++numNeeded;
        }
    };
    count(test.grids, false);
    count(findLevelTwoClearGrids(grids, grid, test), false);
    // Comes last: cells that are hit directly are then already counted, and only the remaining
    // neighbours must meet the stricter condition for collisions.
    for (const GridPos member : test.grids)
        count(getOpenNeighbourGrids(grids, member), true);
    // A plain group of 5 that hits 3 needed elements gets 0 + 5 + 2 * 3 = 11; with THREE_ROW_BOMB
    // the same numbers give 311.
    return getHintPriority(*test.type) + static_cast<int>(test.grids.size()) + 2 * numNeeded;
}

} // namespace

// A jewel, bomb or box without a matching neighbour gives a group of one, so callers have to check
// the size.
GridList findColorGroup(const ElementGrids& grids, GridPos grid) {
    const ElementPtr& start = grids.at(grid).getTopElement();
    if (!isGroupable(start))
        return {};
    return findConnectedGrids(grids, grid, [color = start->getColor()](const ElementPtr& top) {
        return isGroupable(top) && top->getColor() == color;
    });
}

// Colours play no part here: bombs of different colours belong together.
GridList findBombGroup(const ElementGrids& grids, GridPos grid) {
    return findConnectedGrids(grids, grid, [](const ElementPtr& top) { return top && top->isBomb(); });
}

std::vector<GridList> findAllGroups(const ElementGrids& grids) {
    std::vector<GridList> groups;
    GridMarks covered;
    for (const ElementGrid& grid : grids.all()) {
        if (covered[grids.indexOf(grid.getGrid())])
            continue;
        GridList group = findColorGroup(grids, grid.getGrid());
        // A jewel beneath something that can't be grouped still gets a group of its own, so that
        // findBombTips reaches it.
        if (group.empty() && grid.getJewel())
            group.push_back(grid.getGrid());
        for (const GridPos member : group)
            covered.set(grids.indexOf(member));
        if (!group.empty())
            groups.push_back(std::move(group));
    }
    return groups;
}

std::optional<ClearInfoType> getCombinationType(const ElementGrids& grids, const GridList& bombs) {
    int ghosts = 0;
    int surrounds = 0;
    int rows = 0;
    int columns = 0;
    for (const GridPos grid : bombs) {
        const ElementPtr& top = grids.at(grid).getTopElement();
        const ElementType type = top ? top->getType() : ElementType::EMPTY;
        // The comparison adds 1 or 0.
        ghosts += type == ElementType::GHOST_BOMB;
        surrounds += type == ElementType::SURROUND_BOMB;
        rows += type == ElementType::ROW_BOMB;
        columns += type == ElementType::COLUMN_BOMB;
    }
    if (ghosts >= 2)
        return ClearInfoType::MORE_GHOST_BOMB;
    if (ghosts == 1) {
        // Line bombs take precedence: a ghost bomb with one row bomb and two surround bombs counts
        // as GHOST_AND_ROW_COLUMN_BOMB.
        return rows + columns >= 1 ? ClearInfoType::GHOST_AND_ROW_COLUMN_BOMB
               : surrounds >= 1    ? ClearInfoType::GHOST_AND_SURROUND_BOMB
                                   : ClearInfoType::SINGLE_GHOST_BOMB;
    }
    // Any mix of three or more will do. The tests below therefore deal with two bombs at most.
    if (surrounds + rows + columns >= 3)
        return ClearInfoType::THREE_ROW_THREE_COLUMN_BOMB;
    if (surrounds == 2)
        return ClearInfoType::FIVE_MULTIPLE_FIVE_BOMB;
    if (surrounds == 1 && rows == 1)
        return ClearInfoType::THREE_ROW_BOMB;
    if (surrounds == 1 && columns == 1)
        return ClearInfoType::THREE_COLUMN_BOMB;
    // The directions don't matter, so two row bombs also end up here.
    if (rows + columns == 2)
        return ClearInfoType::ONE_ROW_ONE_COLUMN_BOMB;
    return std::nullopt;
}

ClearTest testClear(const ElementGrids& grids, GridPos grid) {
    GridList colorGroup = findColorGroup(grids, grid);
    const ElementPtr& tapped = grids.at(grid).getTopElement();
    if (tapped && tapped->isBomb()) {
        GridList bombGroup = findBombGroup(grids, grid);
        // Bombs that touch take precedence over the colour group. A ghost bomb needs no partner,
        // while any other single bomb goes on to the test of the colour group.
        if (bombGroup.size() >= 2 || tapped->getType() == ElementType::GHOST_BOMB) {
            // Determined before the merge, so that bombs which are only linked through the colour
            // group don't change the type. Their cells are still cleared.
            const auto type = getCombinationType(grids, bombGroup);
            mergeGrids(bombGroup, colorGroup);
            return {type, std::move(bombGroup)};
        }
    }
    if (colorGroup.size() >= 2)
        return {ClearInfoType::MORE_JEWEL, std::move(colorGroup)};
    return {};
}

// Gives the same answer as testClear without building the groups, since one fitting neighbour is
// enough. A change to the rules there has to be made here too.
bool isClearable(const ElementGrids& grids, GridPos grid) {
    const ElementPtr& tapped = grids.at(grid).getTopElement();
    if (!isGroupable(tapped))
        return false;
    if (tapped->getType() == ElementType::GHOST_BOMB)
        return true;
    bool hasPartner = false;
    forEachOpenNeighbour(grids, grid, [&](GridPos next) {
        const ElementPtr& top = grids.at(next).getTopElement();
        hasPartner = hasPartner || (isGroupable(top) && (top->getColor() == tapped->getColor() ||
                                                         (top->isBomb() && tapped->isBomb())));
    });
    return hasPartner;
}

bool isNeededByGoals(const LevelModel& model, const BaseElement& element) {
    return std::ranges::any_of(model.stats.goals, [&element](const Goal& goal) {
        // Uses hasClearElement, so an element also counts as needed when the next hit is not yet
        // its last.
        return !goal.isScoreType() && goal.remainNum() > 0 && goal.hasClearElement(element);
    });
}

std::vector<BombTip> findBombTips(LevelModel& model, bool flips) {
    std::vector<BombTip> tips;
    for (const GridList& group : findAllGroups(model.grids)) {
        // Chosen once for the whole group, before any jewel is changed, so that all its jewels
        // agree. A group that is too small gives an empty tip, which replaces the old one.
        const std::optional<ElementType> tip = findTipOfGroup(model, group, flips);
        for (const GridPos grid : group) {
            if (const ElementPtr& jewel = model.grids.at(grid).getJewel()) {
                static_cast<Jewel&>(*jewel).setGeneratedBombType(tip);
                tips.push_back({tip, jewel->getId()});
            }
        }
    }
    return tips;
}

ElementList findBlendableBombs(const LevelModel& model) {
    ElementList blendable;
    if (model.allBombs.size() < 2)
        return blendable;
    const ElementGrids& grids = model.grids;
    GridMarks taken;
    for (const ElementPtr& bomb : model.allBombs) {
        // Ropes are ignored here, since the tip only says that the bombs are close to each other.
        GridList cluster{bomb->getGrid()};
        const auto joins = [&](GridPos grid) {
            // The test for a valid cell must come first, since neighbours may lie outside the
            // board.
            if (!grids.isValidGrid(grid) || taken[grids.indexOf(grid)])
                return false;
            const ElementPtr& top = grids.at(grid).getTopElement();
            return top && top->isBomb();
        };
        // Skips a bomb that an earlier cluster has taken, or whose cell no longer has a bomb on
        // top.
        if (!joins(cluster.front()))
            continue;
        taken.set(grids.indexOf(cluster.front()));
        for (size_t i = 0; i < cluster.size(); ++i) {
            for (const Direction direction : NEIGHBOUR_DIRECTIONS) {
                const GridPos next = neighbour(cluster[i], direction);
                if (joins(next)) {
                    taken.set(grids.indexOf(next));
                    cluster.push_back(next);
                }
            }
        }
        // A bomb without a neighbour is left out.
        if (cluster.size() >= 2)
            for (const GridPos grid : cluster)
                blendable.push_back(grids.at(grid).getTopElement());
    }
    return blendable;
}

std::vector<int> findHintElementIds(const LevelModel& model) {
    const ElementGrids& grids = model.grids;
    GridMarks covered;
    ClearTest best;
    // Lower than any rating, so the first possible tap is accepted. If there is none, the result
    // is empty.
    int bestValue = -1;
    for (const ElementGrid& grid : grids.all()) {
        if (covered[grids.indexOf(grid.getGrid())])
            continue;
        ClearTest test = testClear(grids, grid.getGrid());
        // The other cells of the group aren't tested again, so the group is rated by its first
        // cell in the order of the board.
        for (const GridPos member : test.grids)
            covered.set(grids.indexOf(member));
        if (!test)
            continue;
        const int value = rateClear(model, grid.getGrid(), test);
        // With equal values, the earlier group stays.
        if (value > bestValue) {
            bestValue = value;
            best = std::move(test);
        }
    }
    std::vector<int> ids;
    for (const GridPos grid : best.grids) {
        const ElementPtr& top = grids.at(grid).getTopElement();
        // Ghost bombs are cleared by the suggested tap, but their ids are left out of the hint.
        if (top->getType() != ElementType::GHOST_BOMB)
            ids.push_back(top->getId());
    }
    return ids;
}

// These functions are called when the view plays the command. By then, a step back may have replaced the
// model, so they ask for the current one.
CommandPtr makeBombTipsCommand(LevelModel& model, bool flips) {
    return makeCommand(UpdateBombTips{
        [controler = model.controler, flips] { return findBombTips(controler->getModel(), flips); }});
}

CommandPtr makeBlendableBombTipsCommand(LevelModel& model) {
    // Unlike the other two commands, this one takes the bombs at once, as they are when the
    // command is made.
    return makeCommand(UpdateBlendableBombTips{findBlendableBombs(model)});
}

CommandPtr makeClearHintCommand(LevelModel& model) {
    return makeCommand(
        UpdateClearHint{[controler = model.controler] { return findHintElementIds(controler->getModel()); }});
}
