#include "app/game/model/goal.h"

#include "app/game/elementModels/jewel.h"

#include "app/game/define/elementType.h"

namespace {

// Most goals have the same name as the element that they ask for.
std::optional<ElementType> getElementType(GoalType goal) {
    return goal == GoalType::RANDOM_JEWEL ? ElementType::JEWEL : fromKey<ElementType>(keyOf(goal));
}

} // namespace

Goal::Goal(const GoalSpec& itsSpec) : spec(itsSpec), elementType(getElementType(itsSpec.type)) {}

bool Goal::hasClearElement(const BaseElement& element) const {
    switch (spec.type) {
    case GoalType::JEWEL:
        return element.isJewelOrBomb() && element.getColor() == spec.color;
    case GoalType::RANDOM_JEWEL:
        return element.getType() == elementType && static_cast<const Jewel&>(element).isChangeColor();
    case GoalType::ROW_COLUMN_BOMB:
        return element.getType() == ElementType::ROW_BOMB || element.getType() == ElementType::COLUMN_BOMB;
    default:
        return element.getType() == elementType;
    }
}

bool Goal::hasElement(const BaseElement& element) const {
    if (!hasClearElement(element))
        return false;
    switch (spec.type) {
    case GoalType::BOSS:
    case GoalType::BALL:
    case GoalType::SLIME:
        return element.isDead();
    case GoalType::FENG_CHE:
        return element.isDead() && element.getMaxHp() == spec.hp;
    default:
        return true;
    }
}

bool Goal::handleClearElement(const BaseElement& element) {
    if (!hasElement(element))
        return false;
    ++clearNum;
    return true;
}

bool Goal::handleScore(int score) {
    if (!isScoreType())
        return false;
    clearNum += score;
    return true;
}
