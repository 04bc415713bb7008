/*
 * Takes snapshots of an entity, which markStatus queues at a hit and getLastStatus hands out one
 * by one. As getStatus is virtual, the queued snapshots include what a subclass adds, such as the
 * state of a boss.
 */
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
    status.hp = hp;
    status.maxHp = maxHp;
    status.color = color;
    status.row = grid.row;
    status.column = grid.column;
    return status;
}

EntityStatus BaseEntity::getLastStatus() {
    if (statusQueue.empty())
        return getStatus();
    EntityStatus oldest = std::move(statusQueue.front());
    statusQueue.erase(statusQueue.begin());
    return oldest;
}
