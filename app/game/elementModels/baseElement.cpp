#include "app/game/elementModels/baseElement.h"

#include "app/game/define/rulesEnvironment.h"

BaseElement::BaseElement(const ElementSpec& spec, const ElementOrigin& origin)
    : BaseEntity(spec.type, origin.environment.nextEntityId(), spec.hp),
      traits_(&traitsOf(spec.type)) {
    if (!traits_->colored)
        return;
    if (spec.color == ElementColor::NONE || spec.color == ElementColor::RANDOM) {
        const int last = static_cast<int>(origin.jewelColors.size()) - 1;
        setColor(origin.jewelColors.at(origin.environment.random(0, last)));
    } else {
        setColor(spec.color);
    }
}

bool BaseElement::takeHit() {
    setHp(getHp() - 1);
    markStatus();
    return true;
}

bool BaseElement::clear(int level, ElementColor) {
    switch (traits_->hurtBy) {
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
    return traits_->hurtBy == HurtBy::EVERYTHING && takeHit();
}

bool BaseElement::forceClear() {
    return traits_->hurtBy != HurtBy::NOTHING && takeHit();
}

bool BaseElement::isCanForceClear() const {
    return traits_->hurtBy != HurtBy::NOTHING && traits_->hurtBy != HurtBy::FORCE;
}

bool BaseElement::isCanCollidedClear(ElementColor) const {
    return traits_->hurtBy == HurtBy::EVERYTHING;
}
