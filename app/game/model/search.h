// Breadth-first search over the cells of a board: what can be reached from a cell, and by which way.
//
// A step is a struct that names the cells `from` and `to`; it may carry more that the caller wants to know of
// the way.
#pragma once

#include "app/game/model/boardQueries.h"

#include <algorithm>
#include <vector>

template <typename Step>
class GridSearch {
public:
    // From `start.to`. `forEachNext(step, visit)` calls `visit` with the steps that lead on from `step.to`;
    // those to cells off the board, not passable or reached before are passed over.
    template <typename IsPassable, typename ForEachNext>
    GridSearch(const ElementGrids& grids, const Step& start, IsPassable isPassable, ForEachNext forEachNext)
        : grids_(&grids) {
        const auto visit = [&](const Step& step) {
            if (grids.isValidGrid(step.to) && !visited_[grids.indexOf(step.to)] && isPassable(step.to)) {
                visited_.set(grids.indexOf(step.to));
                path_.push_back(step);
            }
        };
        visit(start);
        for (size_t i = 0; i < path_.size(); ++i)
            forEachNext(Step(path_[i]), visit);
    }

    // In the order in which the cells were reached, the start first.
    const std::vector<Step>& getSearchPath() const { return path_; }
    const GridMarks& getVisited() const { return visited_; }
    bool isInSearchPath(GridPos grid) const {
        return grids_->isValidGrid(grid) && visited_[grids_->indexOf(grid)];
    }

    // The cells from the target back to the start; none when the target was not reached.
    GridList getPath(GridPos target) const {
        GridList path;
        if (isInSearchPath(target)) {
            for (GridPos grid = target; path.empty() || path.back() != grid;) {
                path.push_back(grid);
                grid = std::ranges::find(path_, grid, &Step::to)->from;
            }
        }
        return path;
    }

private:
    const ElementGrids* grids_;
    GridMarks visited_;
    std::vector<Step> path_;
};
