/*
 * Fills the goal row of a layout: it takes the first four goals, writes what is left of each into
 * its part, and keeps just the parts of unfinished goals.
 */
#include "app/game/goalRow.h"

#include "app/game/goalIcon.h"
#include "engine/controls/stack.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

#include <algorithm>

void showOpenGoals(Stack& row, const std::vector<Goal>& goals) {
    constexpr size_t MOST = 4;
    std::vector<NodePtr> views;
    for (size_t i = 0; i < std::min(goals.size(), MOST); ++i) {
        const Goal& goal = goals[i];
        if (goal.remainNum() <= 0)
            continue;
        const bool isScore = goal.isScoreType();
        // Parts are named by the goal's place in the list, so when the first goal is finished, the
        // second still uses "target2".
        Node& view = part(row, isScore && i == 0 ? "scoreTarget" : "target" + std::to_string(i + 1));
        if (auto* icon = dynamic_cast<Sprite*>(&view); icon && !isScore)
            icon->setPicture(goalIcon(goal.getSpec()));
        part<Label>(view, "count").setText(std::to_string(goal.remainNum()));
        views.push_back(view.shared_from_this());
    }
    // Measured first, because `views` is moved away in the next step.
    const Size needed = lineUp(views, row.axis, row.margin, {});
    row.setChildren(std::move(views));
    row.setSize(needed);
    row.arrange();
}
