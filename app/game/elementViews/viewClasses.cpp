/*
 * Links each drawn entity type to a drawing order and to a function that makes its view. A caller
 * asks viewClassOf for the type's row, then uses the row's function to build the view. Several
 * types may share one class, such as the bombs, which then tells them apart by the entity it
 * receives. Larger orders lie nearer the front: ice at 12 is behind a jewel at 15, and a slime at
 * 16 is in front of it. The rock door has no order here, because its view changes it whenever the
 * door opens or closes.
 */
#include "app/game/elementViews/viewClasses.h"

#include "app/game/elementViews/ballView.h"
#include "app/game/elementViews/bearView.h"
#include "app/game/elementViews/bombView.h"
#include "app/game/elementViews/bossView.h"
#include "app/game/elementViews/butterflyView.h"
#include "app/game/elementViews/conveyorView.h"
#include "app/game/elementViews/doorView.h"
#include "app/game/elementViews/eggView.h"
#include "app/game/elementViews/firecrackerView.h"
#include "app/game/elementViews/giftBoxView.h"
#include "app/game/elementViews/goodsView.h"
#include "app/game/elementViews/hedgehogView.h"
#include "app/game/elementViews/jewelView.h"
#include "app/game/elementViews/lotusView.h"
#include "app/game/elementViews/obstacleView.h"
#include "app/game/elementViews/pictureView.h"
#include "app/game/elementViews/pigView.h"
#include "app/game/elementViews/rockDoorView.h"
#include "app/game/elementViews/ropeView.h"
#include "app/game/elementViews/satchelChargeView.h"
#include "app/game/elementViews/slimeView.h"
#include "app/game/elementViews/vineView.h"
#include "app/game/elementViews/windMillView.h"

#include <algorithm>

namespace {

// Gives every view class a function of the same signature, so that the table can hold plain
// function pointers. A class used here needs a constructor that takes the board and the entity,
// and must derive from EntityView.
template <typename View>
std::shared_ptr<EntityView> make(LevelView& levelView, const EntityPtr& entity) {
    return std::make_shared<View>(levelView, entity);
}

// Sorted by drawing order, lowest first.
const ViewClass CLASSES[] = {
    {ElementType::VINE, 8, make<VineView>},
    {ElementType::CONVEYOR, 10, make<ConveyorView>},
    {ElementType::BEAR, 11, make<BearView>},
    {ElementType::ICE, 12, make<ObstacleView>},
    {ElementType::BALL, 13, make<BallView>},
    {ElementType::SNOW, 13, make<ObstacleView>},
    {ElementType::FENG_CHE, 13, make<WindMillView>},
    {ElementType::BOSS, 13, make<BossView>},
    {ElementType::PIG, 13, make<PigView>},
    {ElementType::PEAPOD, 13, make<PictureView>},
    {ElementType::DOOR, 13, make<DoorView>},
    {ElementType::GUN, 13, make<PictureView>},
    {ElementType::WATER_GUN, 13, make<PictureView>},
    {ElementType::KEY, 13, make<PictureView>},
    {ElementType::LOCK, 13, make<PictureView>},
    {ElementType::BOX, 13, make<GiftBoxView>},
    {ElementType::PIRATE_BOX, 13, make<GiftBoxView>},
    {ElementType::ROPE, 14, make<RopeView>},
    {ElementType::JEWEL, 15, make<JewelView>},
    {ElementType::ROW_BOMB, 15, make<BombView>},
    {ElementType::COLUMN_BOMB, 15, make<BombView>},
    {ElementType::SURROUND_BOMB, 15, make<BombView>},
    {ElementType::LOTUS, 15, make<LotusView>},
    {ElementType::COLOR_SNOW, 15, make<ObstacleView>},
    {ElementType::SATCHEL_CHARGE, 15, make<SatchelChargeView>},
    {ElementType::EGG, 15, make<EggView>},
    {ElementType::BUTTERFLY, 15, make<ButterflyView>},
    {ElementType::FIRECRACKER, 15, make<FirecrackerView>},
    {ElementType::GHOST_BOMB, 16, make<BombView>},
    {ElementType::GOODS, 16, make<GoodsView>}, // drawn above the jewel
    {ElementType::POISON, 16, make<ObstacleView>},
    {ElementType::ZHA_LAN, 16, make<ObstacleView>},
    {ElementType::HEDGEHOG, 16, make<HedgehogView>},
    {ElementType::SLIME, 16, make<SlimeView>},
    {ElementType::ROCK_DOOR, std::nullopt, make<RockDoorView>},
};

} // namespace

const ViewClass* viewClassOf(ElementType type) {
    // The table is sorted by order, not by type, so this is a linear search. It returns the first
    // match, so a second row for the same type would have no effect.
    const auto found = std::ranges::find(CLASSES, type, &ViewClass::type);
    // The pointer leads into the static table, so it stays valid while the program runs and the
    // caller must not delete it.
    return found == std::end(CLASSES) ? nullptr : found;
}
