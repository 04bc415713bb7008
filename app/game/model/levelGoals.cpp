// The functions of LevelModel that deal with goals.
#include "app/game/define/rulesEnvironment.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/model/levelModel.h"

#include <algorithm>
#include <string>

namespace {

// Searches in list order, so the first goal of a type wins. The result points into `stats.goals`
// and becomes invalid when that vector is replaced, as `init` does.
const Goal* findGoal(const LevelStats& stats, GoalType type) {
    const auto found = std::ranges::find(stats.goals, type, &Goal::getType);
    return found == stats.goals.end() ? nullptr : &*found;
}

} // namespace

bool LevelModel::isGoalComplete() const {
    // Without goals this is true, because `all_of` accepts an empty list.
    return std::ranges::all_of(stats.goals, [](const Goal& goal) { return goal.remainNum() <= 0; });
}

const Goal* LevelModel::getFallGoal() const {
    return findGoal(stats, GoalType::PEAPOD);
}

const Goal* LevelModel::getPoisonGoal() const {
    return findGoal(stats, GoalType::POISON);
}

ElementList LevelModel::getGoalElements(bool all) const {
    std::vector<const Goal*> goals;
    for (const Goal& goal : stats.goals)
        if (goal.remainNum() > 0)
            goals.push_back(&goal);
    // `random` includes both ends, hence the `- 1`. Without an unfinished goal nothing may be
    // drawn, as the range would run from 0 to -1.
    if (!all && !goals.empty())
        goals = {goals[getEnvironment().random(0, static_cast<int>(goals.size()) - 1)]};
    ElementList elements;
    for (const Goal* goal : goals) {
        for (const ElementGrid& grid : grids.all()) {
            // With `all`, an element that counts for two unfinished goals is added twice.
            std::ranges::copy_if(
                grid.getElements(), std::back_inserter(elements), [goal](const ElementPtr& element) {
                    return element->getType() != ElementType::BEAR && goal->hasClearElement(*element);
                });
        }
    }
    return elements;
}

int LevelModel::getStar() const {
    // The search runs from the last threshold to the first and needs them in ascending order. With
    // 100, 200, 300 and a score of 250, it stops at 200, and the distance to `rend` gives 2 stars.
    // Below 100 it gives 0.
    const auto reached = std::find_if(design->stars.rbegin(), design->stars.rend(),
                                      [this](int score) { return stats.totalScore >= score; });
    return static_cast<int>(design->stars.rend() - reached);
}

void LevelModel::printGoals() const {
    int position = 0;
    for (const Goal& goal : stats.goals) {
        ++position;
        getEnvironment().log("printGoals goal " + std::to_string(position) + " " +
                             std::to_string(goal.remainNum()));
    }
}
