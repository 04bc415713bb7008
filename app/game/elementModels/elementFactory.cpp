/*
 * Maps each element type to the class that carries out its behaviour. The class chosen here
 * decides which overrides run when the element is hit, added or removed, while the type in the
 * spec still selects its traits. Some classes serve two types and tell them apart by that type.
 */
#include "app/game/elementModels/baseElement.h"
#include "app/game/elementModels/bear.h"
#include "app/game/elementModels/boss.h"
#include "app/game/elementModels/butterfly.h"
#include "app/game/elementModels/cage.h"
#include "app/game/elementModels/colorSnow.h"
#include "app/game/elementModels/cycleElement.h"
#include "app/game/elementModels/door.h"
#include "app/game/elementModels/firecracker.h"
#include "app/game/elementModels/giftBox.h"
#include "app/game/elementModels/goods.h"
#include "app/game/elementModels/gun.h"
#include "app/game/elementModels/hedgehog.h"
#include "app/game/elementModels/ice.h"
#include "app/game/elementModels/jewel.h"
#include "app/game/elementModels/keyOrLock.h"
#include "app/game/elementModels/lotus.h"
#include "app/game/elementModels/rockDoor.h"
#include "app/game/elementModels/slime.h"
#include "app/game/elementModels/windMill.h"

#include <memory>

// The result is not yet in any cell: it has its id, but addElement must still set its place, call
// onAdd and count it.
ElementPtr newElement(const ElementSpec& spec, const ElementOrigin& origin) {
    switch (spec.type) {
    case ElementType::JEWEL:
        return std::make_shared<Jewel>(spec, origin);
    case ElementType::BEAR:
        return std::make_shared<Bear>(spec, origin);
    case ElementType::BOSS:
        return std::make_shared<Boss>(spec, origin);
    case ElementType::BOX:
    case ElementType::PIRATE_BOX:
        return std::make_shared<GiftBox>(spec, origin);
    case ElementType::BUTTERFLY:
        return std::make_shared<Butterfly>(spec, origin);
    case ElementType::COLOR_SNOW:
        return std::make_shared<ColorSnow>(spec, origin);
    case ElementType::DOOR:
        return std::make_shared<Door>(spec, origin);
    // The constructor replaces the spec's hit points with the cycle length, 3 for an egg and 2 for
    // a satchel charge.
    case ElementType::EGG:
    case ElementType::SATCHEL_CHARGE:
        return std::make_shared<CycleElement>(spec, origin);
    case ElementType::FENG_CHE:
        return std::make_shared<WindMill>(spec, origin);
    case ElementType::FIRECRACKER:
        return std::make_shared<Firecracker>(spec, origin);
    case ElementType::GOODS:
        return std::make_shared<Goods>(spec, origin);
    case ElementType::GUN:
    case ElementType::WATER_GUN:
        return std::make_shared<Gun>(spec, origin);
    case ElementType::HEDGEHOG:
        return std::make_shared<Hedgehog>(spec, origin);
    case ElementType::ICE:
        return std::make_shared<Ice>(spec, origin);
    case ElementType::KEY:
    case ElementType::LOCK:
        return std::make_shared<KeyOrLock>(spec, origin);
    case ElementType::LOTUS:
        return std::make_shared<Lotus>(spec, origin);
    // Bear casts elements of this type to RockDoor without a check, so the type must keep this
    // class.
    case ElementType::ROCK_DOOR:
        return std::make_shared<RockDoor>(spec, origin);
    case ElementType::SLIME:
        return std::make_shared<Slime>(spec, origin);
    case ElementType::ZHA_LAN:
        return std::make_shared<Cage>(spec, origin);
    // A type without a case gets no error but a plain element, whose hits follow its traits alone.
    // A type that is given its own class therefore needs a case above.
    default:
        return std::make_shared<BaseElement>(spec, origin);
    }
}
