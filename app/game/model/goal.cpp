/*
 * Decides which elements move a goal forward, and by how much. hasElement narrows hasClearElement
 * by size and, for some goals, to dead elements; handleClearElement relies on it before it raises
 * clearNum, which handleScore raises by points instead.
 */
#include "app/game/model/goal.h"

#include "app/game/elementModels/jewel.h"

#include "app/game/define/elementType.h"

namespace {

// Most goals have the same name as the element that they ask for.
std::optional<ElementType> getElementType(GoalType goal) {
    return goal == GoalType::RANDOM_JEWEL ? ElementType::JEWEL : fromKey<ElementType>(keyOf(goal));
}

// All other goals count each hit.
bool countsOnlyTheLastHit(GoalType goal) {
    return goal == GoalType::BOSS || goal == GoalType::BALL || goal == GoalType::SLIME ||
           goal == GoalType::FENG_CHE;
}

} // namespace

Goal::Goal(const GoalSpec& itsSpec) : spec(itsSpec), elementType(getElementType(itsSpec.type)) {}

bool Goal::hasClearElement(const BaseElement& element) const {
    switch (spec.type) {
    case GoalType::JEWEL:
        return element.isJewelOrBomb() && element.getColor() == spec.color;
    case GoalType::RANDOM_JEWEL:
        // The type has to be tested first, since only that makes the cast to Jewel valid.
        return element.getType() == elementType && static_cast<const Jewel&>(element).isChangeColor();
    case GoalType::ROW_COLUMN_BOMB:
        return element.getType() == ElementType::ROW_BOMB || element.getType() == ElementType::COLUMN_BOMB;
    default:
        // An empty elementType equals no type, so a goal without an element matches nothing here.
        return element.getType() == elementType;
    }
}

bool Goal::hasElement(const BaseElement& element) const {
    return hasClearElement(element) && isCountedSize(element.getMaxHp()) &&
           (element.isDead() || !countsOnlyTheLastHit(spec.type));
}

int Goal::countOf(const ElementSpec& piece) const {
    const bool isAskedFor = piece.type == elementType && isCountedSize(piece.hp) &&
                            (spec.type != GoalType::RANDOM_JEWEL || piece.random);
    if (!isAskedFor)
        return 0;
    // A piece with 3 hit points counts three times for a goal that counts each hit, but once if
    // only the last hit counts or the type is collected.
    return countsOnlyTheLastHit(spec.type) || traitsOf(piece.type).collected ? 1 : piece.hp;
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
