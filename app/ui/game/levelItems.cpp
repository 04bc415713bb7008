/*
 * Works out, slot by slot, what the player can take into a level, from the item table, the level
 * progress and the bag.
 */
#include "app/ui/game/levelItems.h"

#include "app/config/itemConfig.h"
#include "app/models/levels/levelInfo.h"

OfferedItems offeredItems() {
    const ItemConfig& items = itemConfig();
    const int timeLimited[] = {0, items.idEnum("chongPaiXianShi"), items.idEnum("shengChengZhaDanXianShi")};
    OfferedItems offered;
    for (size_t slot = 0; slot < offered.size(); ++slot) {
        const ItemLock& lock = items.getItemLockConfig()[slot];
        offered[slot].silver = lock.silver;
        // A locked slot keeps itemId 0 and stock 0, but already has its price.
        if (levelInfo().getMaxPassedLevelId() < lock.unlockLevelId)
            continue;
        // The time-limited item goes first while the bag holds one; otherwise the slot gets the
        // item of its lock row.
        offered[slot].itemId = getItemCount(timeLimited[slot]) > 0 ? timeLimited[slot] : lock.id;
        offered[slot].stock = getItemCount(offered[slot].itemId);
    }
    return offered;
}
