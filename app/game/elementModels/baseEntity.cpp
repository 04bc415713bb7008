#include "app/game/elementModels/baseEntity.h"

#include "app/game/elementModels/baseElement.h"

#include <utility>

int getEntityId(const BaseEntity& entity) {
    return entity.getId();
}
int getEntityId(const BaseElement& element) {
    return element.getId();
}

EntityStatus BaseEntity::getStatus() const {
    EntityStatus status;
    status.isDead = isDead();
    status.hp = hp_;
    status.maxHp = maxHp_;
    status.color = color_;
    status.row = grid_.row;
    status.column = grid_.column;
    return status;
}

EntityStatus BaseEntity::getLastStatus() {
    if (statusQueue_.empty())
        return getStatus();
    EntityStatus oldest = std::move(statusQueue_.front());
    statusQueue_.erase(statusQueue_.begin());
    return oldest;
}
