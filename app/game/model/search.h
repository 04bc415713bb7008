// A breadth-first search over the cells of a board: which cells can be reached, and on which way.
//
// `Step` is a struct with the cells `from` and `to`. It may contain more that the caller wants to know about
// the way.
#pragma once

#include "app/game/model/boardQueries.h"

#include <algorithm>
#include <vector>

template <typename Step>
class GridSearch {
public:
    // Begins at `start.to`. `forEachNext(step, visit)` must call `visit` with all steps that lead on from
    // `step.to`. Steps to cells that are outside of the board, not passable or already reached are ignored.
    template <typename IsPassable, typename ForEachNext>
    GridSearch(const ElementGrids& grids, const Step& start, IsPassable isPassable, ForEachNext forEachNext)
        : grids(&grids) {
        const auto visit = [&](const Step& step) {
            if (grids.isValidGrid(step.to) && !visited[grids.indexOf(step.to)] && isPassable(step.to)) {
                visited.set(grids.indexOf(step.to));
                path.push_back(step);
            }
        };
        visit(start);
        for (size_t i = 0; i < path.size(); ++i)
            forEachNext(Step(path[i]), visit);
    }

    // In the order in which the cells were reached. The start is the first.
    const std::vector<Step>& getSearchPath() const { return path; }
    const GridMarks& getVisited() const { return visited; }
    bool isInSearchPath(GridPos grid) const {
        return grids->isValidGrid(grid) && visited[grids->indexOf(grid)];
    }

    // The cells from the target back to the start. Empty when the target can't be reached.
    GridList getPath(GridPos target) const {
        GridList way;
        if (isInSearchPath(target)) {
            for (GridPos grid = target; way.empty() || way.back() != grid;) {
                way.push_back(grid);
                grid = std::ranges::find(path, grid, &Step::to)->from;
            }
        }
        return way;
    }

private:
    const ElementGrids* grids;
    GridMarks visited;
    std::vector<Step> path;
};
