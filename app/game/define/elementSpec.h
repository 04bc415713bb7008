// Describes an element to be made, as a level design or a rule wants it. Each type uses only some of these
// members.
#pragma once

#include "app/game/define/direction.h"
#include "app/game/define/elementColor.h"
#include "app/game/define/elementType.h"
#include "app/game/define/goodsType.h"

#include <memory>
#include <string>

struct ElementSpec {
    ElementType type = ElementType::JEWEL;
    // For types that have a colour, NONE and RANDOM mean that it is drawn.
    ElementColor color = ElementColor::NONE;
    int hp = 1;

    bool random = false; // JEWEL: changes its colour after every round; also used by BOX and PIRATE_BOX
    HeadingType heading = HeadingType::LEFT;           // GUN, WATER_GUN
    DoorHeading doorHeading = DoorHeading::LANDSCAPE;  // DOOR, ROPE ("heading" in a design)
    int distance = 1;                                  // GUN, WATER_GUN: cells that the shot travels
    int number = 1;                                    // KEY, LOCK: a key opens the lock of its number
    int state = 4;                                     // ROCK_DOOR: 1 to 3 open, 4 to 6 closed
    bool isVertical = false;                           // FIRECRACKER: blasts up and down, not left and right
    std::shared_ptr<const ElementSpec> cast = nullptr; // BOSS: what it throws onto the board
    std::shared_ptr<const ElementSpec> drop = nullptr; // HEDGEHOG: what it leaves behind
    GoodsType goods = GoodsType::NONE;                 // GOODS
    int cdkey = 1;                                     // GOODS: the one-time award key of a gold leaf
    int count = 1;                                     // GOODS
    std::string weightsID = {}; // BOX, PIRATE_BOX: names one of the design's special gift lists
};
