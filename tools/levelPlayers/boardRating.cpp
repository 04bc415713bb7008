#include "tools/levelPlayers/boardRating.h"

#include "app/game/elementModels/baseElement.h"
#include "app/game/elementModels/keyOrLock.h"
#include "app/game/elementModels/vine.h"
#include "app/game/model/groupSearch.h"
#include "app/game/model/levelModel.h"
#include "app/game/model/water.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

namespace {

constexpr double WON = 1000;
constexpr double LOST = -1000;

// Which part of a move is usually needed for one more of this goal.
double costOf(GoalType goal) {
    switch (goal) {
    case GoalType::JEWEL:
        return 0.2;
    case GoalType::ICE:
    case GoalType::SNOW:
    case GoalType::RANDOM_JEWEL:
        return 0.35;
    case GoalType::PEAPOD:
    case GoalType::BOSS:
        return 2;
    case GoalType::PIG:
    case GoalType::HEDGEHOG:
    case GoalType::FENG_CHE:
    case GoalType::ROW_COLUMN_BOMB:
    case GoalType::SURROUND_BOMB:
    case GoalType::GHOST_BOMB:
    case GoalType::BEAR:
    case GoalType::SLIME:
        return 1.2;
    case GoalType::SCORE:
        return 1.0 / 2000;
    case GoalType::INFINITE:
        return 0;
    default:
        return 0.5;
    }
}

// What a bomb is worth, in moves that it saves later.
double worthOf(ElementType bomb) {
    switch (bomb) {
    case ElementType::ROW_BOMB:
    case ElementType::COLUMN_BOMB:
        return 0.25;
    case ElementType::SURROUND_BOMB:
        return 0.5;
    case ElementType::GHOST_BOMB:
        return 1.2;
    default:
        return 0;
    }
}

// Whether the element stops the pieces above it.
bool isObstacle(const BaseElement& element) {
    return element.isDropBarrier() && element.getType() != ElementType::AIR;
}

double rateBombs(const LevelModel& model) {
    double worth = 0;
    for (const GridList& group : findAllGroups(model.grids))
        worth += group.size() > 10  ? 0.8
                 : group.size() > 7 ? 0.3
                 : group.size() > 4 ? 0.1
                                    : 0; // the limits are those of the three kinds of bombs
    for (const ElementPtr& bomb : model.allBombs) {
        worth += worthOf(bomb->getType());
        for (const Direction direction : {Direction::DOWN, Direction::RIGHT}) {
            const ElementPtr next = model.getTopElement(neighbour(bomb->getGrid(), direction));
            if (next && next->isBomb())
                worth += 0.3;
        }
    }
    return worth;
}

// How hard it is to get to a collection point, including everything in the way.
double wayOut(const LevelModel& model, const BaseElement& peapod) {
    double way = 0;
    const ElementGrid* grid = model.grids.find(peapod.getGrid());
    for (int row = 0; grid && !grid->isCollectionPoint() && row < MAX_GRIDS; ++row) {
        grid = grid->getDownConnectedElementGrid();
        way += 0.3;
        if (grid && grid->isAirGrid())
            way += 1;
        if (grid)
            for (const ElementPtr& element : grid->getElements())
                if (isObstacle(*element))
                    way += 0.5 * element->getHp();
    }
    return grid ? way : way + 2;
}

double rateVines(const LevelModel& model) {
    double danger = 0;
    for (const auto& vine : model.vines) {
        const int tip = vine->getRow() - vine->getLength() + 1;
        danger += tip <= 3 ? 4.0 * (4 - tip) : 1.0 / tip;
    }
    return danger;
}

} // namespace

double rateBoard(const LevelModel& model) {
    if (model.isGoalComplete())
        return WON;
    if (model.isGameOver())
        return LOST;
    double left = rateVines(model);
    for (const Goal& goal : model.stats.goals)
        left += std::max(goal.remainNum(), 0) * costOf(goal.getType());
    for (const ElementGrid& grid : model.grids.all()) {
        for (const ElementPtr& element : grid.getElements()) {
            // The first of two hits doesn't count for a goal, but half of the work is done.
            if (isObstacle(*element) || element->getMaxHp() > 1)
                left += 0.25 * element->getHp();
            if (element->getType() == ElementType::PEAPOD)
                left += wayOut(model, *element);
        }
    }
    if (const Goal* poisons = model.getPoisonGoal(); poisons && poisons->remainNum() > 0)
        left += 6.0 / model.grids.getElementCount(ElementType::POISON); // without poison the level is lost
    left += 0.3 * model.getNumOfBearCoveredGrids();
    return rateBombs(model) - left;
}

namespace {

// How many hits are needed until water can pass this cell.
double holdOf(const ElementGrid& grid) {
    double hits = 0.15; // even a free cell costs a little, since more can go wrong on a longer way
    for (const ElementPtr& element : grid.getElements()) {
        if (!element->isBlockWater())
            continue;
        switch (element->getType()) {
        case ElementType::AIR:
            return std::numeric_limits<double>::infinity();
        case ElementType::ROCK_DOOR:
            hits += 1;
            break;
        case ElementType::LOCK:
            hits += 4;
            break;
        case ElementType::COLOR_SNOW:
        case ElementType::ZHA_LAN:
        case ElementType::DOOR:
            hits += 1.5 * element->getHp();
            break;
        default:
            hits += element->getHp();
        }
    }
    return hits;
}

using Ways = std::array<double, MAX_GRIDS>;

// The distance from the water to every cell. Boards are small, so all cells are simply visited until nothing
// changes any more.
Ways findWays(const LevelModel& model) {
    Ways ways;
    ways.fill(std::numeric_limits<double>::infinity());
    const ElementGrids& grids = model.grids;
    std::array<double, MAX_GRIDS> holds;
    for (const ElementGrid& grid : grids.all()) {
        const int index = grids.indexOf(grid.getGrid());
        holds[index] = holdOf(grid);
        if (model.water.waters[index])
            ways[index] = 0;
    }
    const GridPos source = model.design->stream->entries.front();
    ways[grids.indexOf(source)] = std::min(ways[grids.indexOf(source)], holds[grids.indexOf(source)]);
    for (bool changes = true; changes;) {
        changes = false;
        const auto lead = [&](GridPos from, GridPos to) {
            if (!grids.isValidGrid(to))
                return;
            const double way = ways[grids.indexOf(from)] + holds[grids.indexOf(to)];
            if (way < ways[grids.indexOf(to)]) {
                ways[grids.indexOf(to)] = way;
                changes = true;
            }
        };
        for (const ElementGrid& grid : grids.all())
            for (const Direction direction : NEIGHBOUR_DIRECTIONS)
                lead(grid.getGrid(), neighbour(grid.getGrid(), direction));
        for (const WaterGate& gate : model.water.waterGates)
            lead(gate.from, gate.to);
    }
    return ways;
}

bool isMachine(ElementType type) {
    return type == ElementType::KEY || type == ElementType::GUN || type == ElementType::WATER_GUN;
}

} // namespace

double rateStream(const LevelModel& model) {
    if (isFindWaterExit(model))
        return WON;
    if (model.isGameOver())
        return LOST;
    const Ways ways = findWays(model);
    // Exits behind holes can only be reached with a cannon.
    const GridPos exit = model.design->stream->exit;
    double left = std::min(ways[model.grids.indexOf(exit)], 30.0);
    for (const ElementGrid& grid : model.grids.all())
        for (const ElementPtr& element : grid.getElements())
            if (isMachine(element->getType()))
                left += 0.5 + 0.5 * std::min(ways[model.grids.indexOf(grid.getGrid())], 30.0);
    return rateBombs(model) - left;
}
