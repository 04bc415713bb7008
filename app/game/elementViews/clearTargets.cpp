/*
 * Finds the cells that an entity has cleared and plays the hits on them, with one shared counter
 * for the callback.
 */
#include "app/game/elementViews/clearTargets.h"

#include "app/game/elementModels/butterfly.h"
#include "app/game/elementModels/firecracker.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/blasts.h"

// The span doesn't own its entries, so the entity must live as long as it is used.
std::span<const ClearInfo> getClearInfos(const BaseEntity& entity) {
    switch (entity.getType()) {
    case ElementType::BUTTERFLY:
        return static_cast<const Butterfly&>(entity).getClearInfos();
    case ElementType::FIRECRACKER:
        return static_cast<const Firecracker&>(entity).getClearInfos();
    default:
        return {};
    }
}

void clearTargets(LevelView& levelView, std::span<const ClearInfo> infos, std::function<void()> done) {
    int numTargets = 0;
    // The counter needs the total before the first hit is played: two cells with 2 and 3 elements
    // make 5.
    for (const ClearInfo& info : infos)
        numTargets += static_cast<int>(info.clearedElements.size());
    const auto count = createCounter(
        numTargets, done ? std::move(done) : [] {});
    for (const ClearInfo& info : infos) {
        if (info.igniteCommand)
            info.igniteCommand->finish();
        for (const ElementPtr& element : info.clearedElements)
            clearEntity(levelView, element, count);
    }
}
