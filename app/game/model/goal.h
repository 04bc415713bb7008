// One goal of a level: which elements count for it, and how many are left. The board and the display each
// have their own goals, made from the same design.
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

    // What is left. Below 0 when the player has cleared more than necessary.
    int remainNum() const { return spec.num - clearNum; }
    void setRemainNum(int num) { clearNum = spec.num - num; }

    // Whether clearing the element in its present state counts for this goal.
    bool hasElement(const BaseElement& element) const;
    // Whether clearing the element brings the goal closer, even if this hit doesn't count. Balls, for
    // example, only count at their last hit point.
    bool hasClearElement(const BaseElement& element) const;
    // How often a piece that a design describes counts for this goal until it has left the board.
    int countOf(const ElementSpec& piece) const;

    // Count a clear, or points. They return whether this goal was concerned.
    bool handleClearElement(const BaseElement& element);
    bool handleScore(int score);

private:
    // Windmills only count with the goal's number of blades.
    bool isCountedSize(int maxHp) const { return spec.type != GoalType::FENG_CHE || maxHp == spec.hp; }

    GoalSpec spec;
    std::optional<ElementType> elementType; // empty when the goal asks for no element, or for several types
    int clearNum = 0;
};
