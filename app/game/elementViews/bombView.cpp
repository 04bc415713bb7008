/*
 * Shows the four kinds of bombs with the skeleton of their colour and a looping animation that
 * depends on the type. The table LOOKS holds the animation names and sounds. crazy() switches to
 * the wilder loop, and update() goes back to the one at rest. The skeleton is chosen once, in the
 * constructor.
 */
#include "app/game/elementViews/bombView.h"

#include "app/game/elementViews/jewelView.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/sound/sound.h"
#include "engine/layout/skeleton.h"

#include <algorithm>

namespace {

struct BombLook {
    ElementType type;
    std::string_view rest;
    std::string_view crazy;
    std::string_view sound = {};
};

constexpr BombLook LOOKS[] = {
    {ElementType::ROW_BOMB, "zhadan_heng", "hengcrazy", "rowBomb"},
    {ElementType::COLUMN_BOMB, "zhadan_shu", "shucrazy", "columnBomb"},
    {ElementType::SURROUND_BOMB, "zhadan_fanwei", "fanweicrazy", "surroundBomb"},
    {ElementType::GHOST_BOMB, "caihong", "caihongcrazy"},
};

// The bomb's type must be in LOOKS, as the result of the search is used without a check. A new
// type of bomb needs an entry there.
const BombLook& lookOf(const BaseEntity& bomb) {
    return *std::ranges::find(LOOKS, bomb.getType(), &BombLook::type);
}

} // namespace

BombView::BombView(LevelView& board, const EntityPtr& shown)
    : EntityView(board, shown),
      bomb(add(std::make_shared<Skeleton>(getJewelSkeleton(shown->getColor())))) {
    bomb->loop(lookOf(*entity).rest);
}

void BombView::ignite() {
    // A ghost bomb isn't removed here and has no sound in the table.
    if (entity->getType() != ElementType::GHOST_BOMB) {
        sound().playBombEffect(lookOf(*entity).sound);
        dying = true;
        later(0, [this] { removeSelf(); });
    }
}

void BombView::crazy() {
    bomb->loop(lookOf(*entity).crazy);
}

void BombView::update(const EntityPtr& newEntity) {
    EntityView::update(newEntity);
    bomb->loop(lookOf(*entity).rest);
}

void BombView::onAppeared() {
    TaskInfoStatistics& statistics = taskInfoStatistics();
    if (entity->getType() == ElementType::GHOST_BOMB)
        statistics.setGhostBombStatistics();
    else if (entity->getType() == ElementType::SURROUND_BOMB)
        statistics.setRangeBombStatistics();
    else
        statistics.setSideBombStatistics();
}
