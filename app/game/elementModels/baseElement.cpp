/*
 * Sets up an element from its spec and decides which hits cost it a hit point. The constructor
 * fetches the traits of the type, and their hurtBy value then answers for each kind of hit, unless
 * a subclass overrides it.
 */
#include "app/game/elementModels/baseElement.h"

#include "app/game/define/rulesEnvironment.h"

BaseElement::BaseElement(const ElementSpec& spec, const ElementOrigin& origin)
    : BaseEntity(spec.type, origin.environment.nextEntityId(), spec.hp),
      traits(&traitsOf(spec.type)) {
    if (!traits->colored)
        return;
    // NONE and RANDOM both draw one of the level's jewel colours, so that list must not be empty
    // here.
    if (spec.color == ElementColor::NONE || spec.color == ElementColor::RANDOM) {
        const int last = static_cast<int>(origin.jewelColors.size()) - 1;
        setColor(origin.jewelColors.at(origin.environment.random(0, last)));
    } else {
        setColor(spec.color);
    }
}

bool BaseElement::takeHit() {
    setHp(getHp() - 1);
    // Recorded after the hit point is gone, so the view gets the state that follows the hit.
    markStatus();
    return true;
}

bool BaseElement::clear(int level, ElementColor) {
    switch (traits->hurtBy) {
    case HurtBy::BLAST_AND_FORCE:
        return level == BLAST_CLEAR && takeHit();
    case HurtBy::CLEAR_AND_FORCE:
    case HurtBy::EVERYTHING:
        return takeHit();
    default:
        return false;
    }
}

bool BaseElement::collidedClear(const ElementGrid&, ElementColor) {
    return traits->hurtBy == HurtBy::EVERYTHING && takeHit();
}

bool BaseElement::forceClear() {
    return traits->hurtBy != HurtBy::NOTHING && takeHit();
}

bool BaseElement::isCanForceClear() const {
    return traits->hurtBy != HurtBy::NOTHING && traits->hurtBy != HurtBy::FORCE;
}

bool BaseElement::isCanCollidedClear(ElementColor) const {
    return traits->hurtBy == HurtBy::EVERYTHING;
}
