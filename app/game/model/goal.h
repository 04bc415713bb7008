// One goal of a level: what counts for it, and how much is left. The board keeps its own goals, and the
// screens that show them keep theirs, made from the same design.
#pragma once

#include "app/game/levels/levelDesign.h"

#include <optional>

class BaseElement;

class Goal {
public:
    explicit Goal(const GoalSpec& spec);

    const GoalSpec& getSpec() const { return spec; }
    GoalType getType() const { return spec.type; }
    bool isScoreType() const { return spec.type == GoalType::SCORE; }

    // What is left; below 0 once more was counted than asked for.
    int remainNum() const { return spec.num - clearNum; }
    void setRemainNum(int num) { clearNum = spec.num - num; }

    // A clear of the element, as it stands now, counts.
    bool hasElement(const BaseElement& element) const;
    // Clears of the element bring the goal on, if not this one: balls and the like count when their last hit
    // point goes.
    bool hasClearElement(const BaseElement& element) const;

    // These count a clear, or points, and answer whether it was one for this goal.
    bool handleClearElement(const BaseElement& element);
    bool handleScore(int score);

private:
    GoalSpec spec;
    std::optional<ElementType> elementType; // absent: no element, or more than one
    int clearNum = 0;
};
