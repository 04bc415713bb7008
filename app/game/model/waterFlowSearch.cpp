/*
 * Works out when water arrives in each newly reachable cell, and from which neighbour. The fresh
 * cells and the old water cells that feed them form a mask. One search runs from each feeding
 * cell, confined to that mask, and the earliest arrival in each cell is kept. Nothing here changes
 * the board or the water state.
 */
#include "app/game/model/waterFlowSearch.h"

#include <array>
#include <optional>

namespace {

struct WaterSide {
    WaterDirection direction;
    int rows;
    int columns;
};

constexpr std::array SIDES{
    WaterSide{WaterDirection::LEFT, 0, -1},      WaterSide{WaterDirection::RIGHT, 0, 1},
    WaterSide{WaterDirection::UP, -1, 0},        WaterSide{WaterDirection::DOWN, 1, 0},
    WaterSide{WaterDirection::UP_LEFT, -1, -1},  WaterSide{WaterDirection::UP_RIGHT, -1, 1},
    WaterSide{WaterDirection::DOWN_LEFT, 1, -1}, WaterSide{WaterDirection::DOWN_RIGHT, 1, 1},
};

// The rows decide first, and the columns count only when both cells share a row. A gate from row 2
// to row 5 gives DOWN, however many holes lie between.
WaterDirection directionOf(const WaterGate& gate) {
    if (gate.to.row != gate.from.row)
        return gate.to.row > gate.from.row ? WaterDirection::DOWN : WaterDirection::UP;
    return gate.to.column > gate.from.column ? WaterDirection::RIGHT : WaterDirection::LEFT;
}

// A cell begins to fill when the one before it is full. Cells beside old water begin at once.
GridSearch<WaterEdge> searchFlow(const ElementGrids& grids, const WaterState& water, GridPos source,
                                 const GridMarks& passable) {
    const auto isPassable = [&](GridPos grid) {
        return grids.isValidGrid(grid) && passable[grids.indexOf(grid)];
    };
    const auto forEachNext = [&](const WaterEdge& step, const auto& visit) {
        const GridPos grid = step.to;
        const double duration =
            isSlashDirection(step.direction) ? water.durations.diagonal : water.durations.straight;
        // The time to fill a cell depends on how the water came in. With the default durations, a
        // first new cell entered diagonally begins at 0, and the cell after it at 0.375.
        const double depth = water.waters[grids.indexOf(grid)] ? 0 : step.depth + duration;
        for (const WaterGate& gate : water.waterGates)
            if (gate.from == grid)
                visit(WaterEdge{grid, gate.to, depth, directionOf(gate)});
        for (const WaterSide& side : SIDES) {
            const GridPos next{grid.row + side.rows, grid.column + side.columns};
            // Water can't flow diagonally between two blocked cells.
            if (isSlashDirection(side.direction) &&
                !(isPassable({grid.row, next.column}) && isPassable({next.row, grid.column}))) {
                continue;
            }
            visit(WaterEdge{grid, next, depth, side.direction});
        }
    };
    return {grids, WaterEdge{source, source}, isPassable, forEachNext};
}

} // namespace

std::vector<WaterEdge> retimeNewWaters(const ElementGrids& grids, const WaterState& water,
                                       const std::vector<WaterReach>& fresh) {
    GridList sources;
    GridMarks passable;
    for (const WaterReach& step : fresh) {
        passable.set(grids.indexOf(step.to));
        // The mark also records which sources are listed already, so an old cell that feeds three
        // fresh ones is searched from once, not three times.
        if (water.waters[grids.indexOf(step.from)] && !passable[grids.indexOf(step.from)]) {
            passable.set(grids.indexOf(step.from));
            sources.push_back(step.from);
        }
    }

    std::array<std::optional<WaterEdge>, MAX_GRIDS> earliest;
    for (const GridPos source : sources) {
        const auto search = searchFlow(grids, water, source, passable);
        for (const WaterEdge& step : search.getSearchPath()) {
            std::optional<WaterEdge>& best = earliest[grids.indexOf(step.to)];
            // The seed of a search has no direction to flow in and is left out. On equal depths
            // the source listed first wins.
            if (step.direction != WaterDirection::NONE && (!best || step.depth < best->depth))
                best = step;
        }
    }
    // Walking the array by cell index gives board order, whatever order the searches found the
    // cells in.
    std::vector<WaterEdge> newWaters;
    for (const auto& edge : earliest)
        if (edge)
            newWaters.push_back(*edge);
    return newWaters;
}
