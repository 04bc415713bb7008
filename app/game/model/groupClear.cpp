/*
 * Turns a tap into changes of the model and a tree of commands for the view. clearGroup marks the
 * neighbours, clears the group, forms the new bomb, hits the marked cells that no blast will
 * reach, and counts the score; then it ignites the bombs of the group or hands over to the rules
 * for combinations. GroupClear carries the results from step to step, and its parallax gathers the
 * commands. The order matters, because each step reads what an earlier one has left in GroupClear
 * or on the board.
 */
#include "app/game/model/groupClear.h"

#include "app/game/define/commands/clearCommands.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/elementModels/jewel.h"
#include "app/game/model/bombs.h"
#include "app/game/model/elementCreation.h"
#include "app/game/model/levelModel.h"
#include "app/game/model/water.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace {

constexpr int GROUP_SCORE_STEP = 20;
constexpr int MAX_GROUP_SCORE_PER_ELEMENT = 220;
constexpr int BLAST_SCORE_PER_ELEMENT = 50;

int getTypeBonus(ClearInfoType type) {
    using enum ClearInfoType;
    switch (type) {
    case MORE_GHOST_BOMB:
        return 10000;
    case GHOST_AND_SURROUND_BOMB:
        return 2700;
    case GHOST_AND_ROW_COLUMN_BOMB:
    case THREE_ROW_THREE_COLUMN_BOMB:
    case FIVE_MULTIPLE_FIVE_BOMB:
        return 2400;
    case THREE_ROW_BOMB:
    case THREE_COLUMN_BOMB:
        return 2100;
    case ONE_ROW_ONE_COLUMN_BOMB:
        return 1800;
    // Groups of jewels and a single ghost bomb get no bonus here.
    default:
        return 0;
    }
}

int getBombBonus(ElementType type) {
    switch (type) {
    case ElementType::GHOST_BOMB:
        return 2500;
    case ElementType::SURROUND_BOMB:
        return 1500;
    default:
        return 1200;
    }
}

// The elements are listed before the first one is cleared: the gift of a box may land in another cell of the
// group, and must not be cleared with it.
ElementList clearGroupElements(ElementGrids& grids, const GridList& group, ElementColor color) {
    // Each cell of the group must have a top element, as the pointers are used without a test.
    ElementList tops;
    tops.reserve(group.size());
    for (const GridPos grid : group)
        tops.push_back(grids.at(grid).getTopElement());
    ElementList cleared;
    cleared.reserve(group.size());
    for (const ElementPtr& element : tops)
        grids.at(element->getGrid()).clearElement(element, GROUP_CLEAR, color, cleared);
    return cleared;
}

// When a group is cleared, all ropes at its cells are cut. A blast only cuts ropes between two of its cells.
void clearRopes(LevelModel& model, const GridList& grids, int level,
                const std::shared_ptr<Parallax>& parent) {
    // Without a parent the ropes stay uncut, in the model as well.
    if (!parent)
        return;
    const auto ropeClears = makeParallax();
    parent->addCommand(ropeClears);
    if (!model.grids.hasRope())
        return;
    const auto isListed = [&grids](GridPos grid) { return std::ranges::find(grids, grid) != grids.end(); };
    for (const GridPos grid : grids) {
        for (const Direction side : NEIGHBOUR_DIRECTIONS) {
            const int ropeId = model.grids.at(grid).getRopeId(side);
            // The id 0 stands for no rope. For a blast, a rope at the edge of the area stays,
            // because the cell on its other side isn't listed.
            if (ropeId == 0 || (level == BLAST_CLEAR && !isListed(neighbour(grid, side))))
                continue;
            // Relies on each rope id in a cell having its rope in model.ropes. The rope is taken
            // out of the cells at once, so its second cell no longer reports it when the loop gets
            // there.
            const auto rope = std::ranges::find(model.ropes, ropeId, &Rope::getId);
            (*rope)->removeFromElementGrids(model.grids);
            // Has to come before the erase, which invalidates the iterator.
            ropeClears->addCommand(makeCommand(NormalClear{*rope}));
            model.ropes.erase(rope);
        }
    }
}

void recordGeneratedBombInfo(LevelModel& model, GridPos tapped, const GridList& group) {
    // Reads the top elements, so it must run before the group is cleared. If no jewel carries a
    // tip, model.generatedBombInfo is left as it is.
    const bool isTipped = std::ranges::any_of(group, [&model](GridPos grid) {
        const ElementPtr& top = model.grids.at(grid).getTopElement();
        return top->getType() == ElementType::JEWEL && static_cast<const Jewel&>(*top).getGeneratedBombType();
    });
    if (!isTipped)
        return;
    GeneratedBombInfo info{tapped, {}};
    std::ranges::copy_if(group, std::back_inserter(info.grids), [&](GridPos grid) {
        return grid != tapped && model.grids.at(grid).getTopElement()->getType() != ElementType::BOX;
    });
    model.generatedBombInfo = std::move(info);
}

// Clears the group. When it is large enough, its jewels form a bomb, which is put onto the board at the end
// of the round.
void makeLevelOneClear(LevelModel& model, const GroupClear& clear) {
    LevelOneClear command;
    command.totalNum = static_cast<int>(clear.cleared.size());
    ElementList jewels;
    std::ranges::partition_copy(
        clear.cleared, std::back_inserter(jewels), std::back_inserter(command.otherClearedElements),
        [](const ElementPtr& element) { return element->getType() == ElementType::JEWEL; });
    // The first jewel speaks for all of them, since findBombTips gives the same tip to each jewel
    // of a group.
    const auto tip =
        jewels.empty() ? std::nullopt : static_cast<const Jewel&>(*jewels.front()).getGeneratedBombType();
    if (tip) {
        // Takes its colour from the jewels, so it must precede the move of the list below. Bombs
        // aren't among the counted types, so the colour counts don't change.
        model.generatedBomb = createElement(model, {.type = *tip, .color = jewels.front()->getColor()});
        model.generatedBomb->setGrid(clear.grid);
        model.pushViewCommand(makeCommand(AddEntity{model.generatedBomb}));
        command.generatedBombInfo =
            GeneratedBombClear{model.generatedBomb, std::move(jewels), clear.grid.row, clear.grid.column};
    } else {
        // Without a new bomb, the jewels go back among the others, in the order in which they were
        // cleared.
        command.otherClearedElements = clear.cleared;
    }
    clear.parallax->addCommand(checkWaterFlow(model, makeCommand(std::move(command))));
}

// The cells beside the group, without those that a blast of the same tap hits anyway.
GridMarks markCollisionGrids(const ElementGrids& grids, const GridList& group) {
    // A cell beside several members is marked once, and so is hit once. Members that adjoin each
    // other are marked too.
    GridMarks marks;
    for (const GridPos member : group)
        forEachOpenNeighbour(grids, member, [&](GridPos next) { marks.set(grids.indexOf(next)); });
    return marks;
}

void spareBlastArea(const ElementGrids& grids, const GroupClear& clear, GridMarks& marks) {
    const auto spare = [&](const GridList& area) {
        for (const GridPos grid : area)
            marks.reset(grids.indexOf(grid));
    };
    // A combination has one common area around the tapped cell. In a plain group, each bomb
    // explodes by itself, so the areas are taken out one by one. Without this, a cell could be hit
    // twice by the same tap.
    if (clear.type != ClearInfoType::MORE_JEWEL) {
        spare(getCombinationArea(grids, clear.type, clear.grid));
        return;
    }
    for (const ElementPtr& bomb : findBombs(clear.cleared))
        spare(getBombArea(grids, *bomb));
}

ElementList collideGrids(LevelModel& model, const GroupClear& clear, const GridMarks& marks) {
    ElementList collided;
    for (ElementGrid& grid : model.grids.all())
        if (marks[model.grids.indexOf(grid.getGrid())])
            grid.collideTopElement(clear.clickedElement->getColor(), collided);
    const auto collisions = makeParallax();
    addNormalClears(*collisions, collided);
    clear.parallax->addCommand(collisions);
    return collided;
}

int scoreGroup(const GroupClear& clear, const ElementList& collided) {
    const auto count = static_cast<int>(clear.cleared.size() + collided.size());
    // Each element is worth 20 points times the count, up to 220. Six elements give 120 * 6 = 720;
    // from 11 on the limit applies, so 12 give 220 * 12 = 2640.
    return std::min(MAX_GROUP_SCORE_PER_ELEMENT, GROUP_SCORE_STEP * count) * count +
           sumExtraScores(clear.cleared) + sumExtraScores(collided) + getTypeBonus(clear.type);
}

} // namespace

// Only the column is compared here; the row is passed on to the vine. Several cells in the same
// column lead to several calls.
void hitVines(LevelModel& model, const GridList& grids) {
    for (const auto& vine : model.vines) {
        for (const GridPos grid : grids)
            if (grid.column == vine->getColumn())
                vine->hit(grid.row);
    }
}

ElementList clearGrids(LevelModel& model, const GridList& grids, int level, ElementColor color,
                       const std::shared_ptr<Parallax>& parent) {
    ElementList cleared;
    // A group clear fixes its elements beforehand, while a blast takes whatever is on top when the
    // turn of a cell comes.
    if (level == GROUP_CLEAR)
        cleared = clearGroupElements(model.grids, grids, color);
    else
        for (const GridPos grid : grids)
            model.grids.at(grid).clearTopElement(level, color, cleared);
    clearRopes(model, grids, level, parent);
    hitVines(model, grids);
    return cleared;
}

// Finds each element by its own position, and touches neither ropes nor vines.
ElementList clearElements(LevelModel& model, const ElementList& elements, int level, ElementColor color) {
    ElementList cleared;
    for (const ElementPtr& element : elements)
        model.grids.at(element->getGrid()).clearElement(element, level, color, cleared);
    return cleared;
}

ElementList forceClearGrid(LevelModel& model, GridPos grid, const std::shared_ptr<Parallax>& parent) {
    ElementList cleared;
    // A position without a cell gives an empty list.
    if (ElementGrid* cell = model.grids.find(grid)) {
        cell->forceClearTopElement(cleared);
        // GROUP_CLEAR cuts all ropes at the cell. With BLAST_CLEAR none would be cut, because no
        // neighbour is in a list of one cell.
        clearRopes(model, {grid}, GROUP_CLEAR, parent);
        hitVines(model, {grid});
    }
    return cleared;
}

int sumExtraScores(const ElementList& elements) {
    int sum = 0;
    for (const ElementPtr& element : elements)
        sum += element->getExtraScore();
    return sum;
}

int getBlastScore(const ElementList& cleared) {
    return BLAST_SCORE_PER_ELEMENT * static_cast<int>(cleared.size()) + sumExtraScores(cleared);
}

CommandPtr makeScoreCommand(LevelModel& model, GridPos grid, ElementColor color, const ElementList& cleared,
                            double delay, int bonus) {
    const int score = getBlastScore(cleared) + bonus;
    // The points count for the round at once; the delay only holds back their display. Four
    // elements without extra points and a bonus of 1500 give 50 * 4 + 1500 = 1700.
    model.stats.roundScore += score;
    return makeSequence(std::make_shared<DelayTime>(delay),
                        makeCommand(ShowScore{grid.row, grid.column, score, color}));
}

CommandPtr makeCentreScoreCommand(LevelModel& model, const ElementList& cleared, double delay) {
    // The integer division rounds down: a maximum of 8 gives 4, and so does 7.
    const GridPos centre{(model.getMaxRow() + 1) / 2, (model.getMaxColumn() + 1) / 2};
    return makeScoreCommand(model, centre, ElementColor::NONE, cleared, delay);
}

CommandPtr makeBombScoreCommand(LevelModel& model, const BaseElement& bomb, const ElementList& cleared,
                                double delay) {
    return makeScoreCommand(model, bomb.getGrid(), bomb.getColor(), cleared, delay,
                            getBombBonus(bomb.getType()));
}

void addNormalClears(CompositeCommand& parent, const ElementList& elements) {
    for (const ElementPtr& element : elements)
        parent.addCommand(makeCommand(NormalClear{element}));
}

CommandPtr makeGroupScoreCommand(LevelModel& model, const GroupClear& clear) {
    // Each call adds the points again, so it may run only once for a clear, and not before
    // clearGroup has set the score.
    model.stats.roundScore += clear.score;
    return makeCommand(
        ShowScore{clear.grid.row, clear.grid.column, clear.score, clear.clickedElement->getColor()});
}

void clearGroup(LevelModel& model, GridPos tapped, const ClearTest& test) {
    // Holds on to the tapped element, because its colour is still needed after it has been
    // cleared.
    GroupClear clear{tapped, model.grids.at(tapped).getTopElement(), *test.type, {}, makeParallax()};
    // Marked before the clear, which cuts the ropes of the group; otherwise cells behind those
    // ropes would be hit as well.
    GridMarks collisions = markCollisionGrids(model.grids, test.grids);
    recordGeneratedBombInfo(model, tapped, test.grids);
    clear.cleared =
        clearGrids(model, test.grids, GROUP_CLEAR, clear.clickedElement->getColor(), clear.parallax);
    makeLevelOneClear(model, clear);
    // Needs the list of cleared elements, in which it looks for bombs, and must come before the
    // collisions.
    spareBlastArea(model.grids, clear, collisions);
    clear.score = scoreGroup(clear, collideGrids(model, clear, collisions));

    using enum ClearInfoType;
    switch (clear.type) {
    case MORE_JEWEL:
    case SINGLE_GHOST_BOMB:
        igniteBombs(model, findBombs(clear.cleared), *clear.parallax);
        clear.parallax->addCommand(makeGroupScoreCommand(model, clear));
        // Added last, when the parallax already holds the clears, the blasts and the score.
        model.move.clearSequence->addCommand(checkWaterFlow(model, clear.parallax));
        break;
    case MORE_GHOST_BOMB:
        clearMoreGhosts(model, clear);
        break;
    case GHOST_AND_SURROUND_BOMB:
    case GHOST_AND_ROW_COLUMN_BOMB:
        clearGhostAndBombs(model, clear);
        break;
    default:
        combineBombs(model, clear);
    }
}
