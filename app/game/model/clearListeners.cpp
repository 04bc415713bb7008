// What the board's own rules do whenever an element is cleared.
#include "app/game/define/commands/elementCommands.h"
#include "app/game/elementModels/firecracker.h"
#include "app/game/elementModels/giftBox.h"
#include "app/game/elementModels/hedgehog.h"
#include "app/game/elementModels/lotus.h"
#include "app/game/model/bombs.h"
#include "app/game/model/elementCreation.h"
#include "app/game/model/groupClear.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/levelModel.h"

#include <algorithm>
#include <stdexcept>

namespace {

void addToBoard(LevelModel& model, ElementGrid& grid, const ElementPtr& element) {
    grid.addElement(element);
    model.pushViewCommand(makeCommand(AddEntity{element, grid.getRow(), grid.getColumn()}));
}

// Marks the element with the 1-based number of the first unfinished goal it belongs to, then
// counts it for all goals. The mark has to come first: handleClearElement may use up the last item
// of a goal, and remainNum would then no longer be above 0.
void countForGoals(LevelStats& stats, BaseElement& element) {
    const auto marked = std::ranges::find_if(stats.goals, [&element](const Goal& goal) {
        return goal.remainNum() > 0 && goal.hasElement(element);
    });
    if (marked != stats.goals.end())
        element.markGoal(static_cast<int>(marked - stats.goals.begin()) + 1);
    for (Goal& goal : stats.goals) {
        goal.handleClearElement(element);
        // Any clear sets the flag when there is a score goal. Other goals set it only if they
        // still need something after this element was counted. Nothing here resets it.
        if (goal.isScoreType() || (goal.remainNum() > 0 && goal.hasClearElement(element)))
            stats.clearGoals = true;
    }
}

// The cell for a bomb that comes out of a box. If the group itself leaves a bomb in the box's cell, the box's
// bomb goes to another cell of the group, at best to a neighbour.
GridPos findGridForGift(const LevelModel& model, GridPos box) {
    const auto& groupBomb = model.generatedBombInfo;
    if (!groupBomb || groupBomb->grid != box)
        return box;
    const std::vector<GridPos>& free = groupBomb->grids;
    // Down is tried first, then up, right and left. When none of them is in the group, its first
    // listed cell is taken, and without any cells the bomb stays with the box.
    for (const Direction direction : {Direction::DOWN, Direction::UP, Direction::RIGHT, Direction::LEFT}) {
        const GridPos next = neighbour(box, direction);
        if (std::ranges::find(free, next) != free.end())
            return next;
    }
    return free.empty() ? box : free.front();
}

const GiftSpec& chooseGift(LevelModel& model, const GiftBox& box) {
    // A special list replaces the general one for boxes with this weights id; the two are never
    // mixed. The chosen list must have an entry, because the drawn index is used on it directly.
    const auto special = model.design->specialGifts.find(box.getWeightsId());
    const auto& gifts = special == model.design->specialGifts.end() ? model.design->gifts : special->second;
    if (gifts.empty())
        throw std::logic_error("can not find the config of gifts.");
    return gifts[drawByWeight(model.getEnvironment(), gifts)];
}

void openBox(LevelModel& model, GiftBox& box) {
    const GiftSpec& gift = chooseGift(model, box);
    box.setGift(gift.type, gift.num);
    if (model.controler->isRewardLevel())
        box.setOpenInstantly(false);
    if (box.isGeneratebomb()) {
        // The bomb's element type is the one with the same key as the gift type, so each gift that
        // generates a bomb needs an ElementType of that key.
        const ElementType type = *fromKey<ElementType>(keyOf(gift.type));
        const ElementPtr bomb = createElement(model, {.type = type, .color = box.getColor()});
        box.setGeneratedBomb(bomb);
        addToBoard(model, model.grids.at(findGridForGift(model, box.getGrid())), bomb);
    }
}

// Bombs that the firecracker hits go off when its blast gets there in the view.
void fireFirecracker(LevelModel& model, Firecracker& firecracker) {
    const auto sides = firecracker.isVertical() ? std::array{Direction::UP, Direction::DOWN}
                                                : std::array{Direction::LEFT, Direction::RIGHT};
    std::vector<ClearInfo> infos;
    for (const Direction side : sides) {
        const GridPos grid = neighbour(firecracker.getGrid(), side);
        // Only the next cell on each side is hit. A side where nothing was cleared gets no
        // ClearInfo.
        const ElementList cleared = forceClearGrid(model, grid);
        if (!cleared.empty())
            infos.push_back({grid.row, grid.column, cleared, igniteBehindGate(model, cleared)});
    }
    firecracker.setClearInfos(std::move(infos));
}

} // namespace

void LevelModel::onElementCleared(ClearListener::Kind kind, ElementGrid& grid, const ElementPtr& element,
                                  ElementColor color) {
    // A hit that leaves the element alive doesn't count for the cases that use this.
    const auto isDead = [&element](ElementType type) {
        return element->getType() == type && element->isDead();
    };
    switch (kind) {
    case ClearListener::Kind::POISON_COUNT:
        numClearedPoisons += isDead(ElementType::POISON);
        break;
    case ClearListener::Kind::HEDGEHOG:
        if (isDead(ElementType::HEDGEHOG)) {
            if (const ElementPtr& drop = static_cast<Hedgehog&>(*element).getDropElement()) {
                addToBoard(*this, grid, drop);
                registerElement(*this, drop);
            }
        }
        break;
    case ClearListener::Kind::LOTUS:
        if (isDead(ElementType::LOTUS)) {
            // The jewel takes the colour that was passed in with the clear, not one read from the
            // lotus.
            const ElementPtr jewel = createElement(*this, {.type = ElementType::JEWEL, .color = color});
            static_cast<Lotus&>(*element).setConvertedElement(jewel);
            addToBoard(*this, grid, jewel);
        }
        break;
    case ClearListener::Kind::GIFT_BOX:
        if (!isDead(ElementType::BOX))
            break;
        if (reward.isStopOpenGiftBox) {
            static_cast<GiftBox&>(*element).setOpenInstantly(false); // it comes too late, and just goes
        } else {
            openBox(*this, static_cast<GiftBox&>(*element));
            reward.colletedBoxes.push_back(element);
        }
        break;
    case ClearListener::Kind::PIRATE_BOX:
        // Unlike a gift box, a pirate box opens even after isStopOpenGiftBox is set, and it isn't
        // added to the collected boxes.
        if (isDead(ElementType::PIRATE_BOX))
            openBox(*this, static_cast<GiftBox&>(*element));
        break;
    case ClearListener::Kind::MAIN:
        // Goals are counted for every MAIN clear, whether the element is dead or not.
        countForGoals(stats, *element);
        uncountElementColor(*this, *element);
        unregisterDeadElement(*this, *element);
        removeFromBombList(*this, *element);
        // The butterfly is only queued here; checkClearedButterflies takes it from this list and
        // chooses its targets.
        if (isDead(ElementType::BUTTERFLY))
            clearedButterflies.push_back(element);
        if (element->getType() == ElementType::GOODS)
            collectedGoods.push_back(element);
        if (isDead(ElementType::FIRECRACKER))
            fireFirecracker(*this, static_cast<Firecracker&>(*element));
        break;
    case ClearListener::Kind::ELEMENT:
        break;
    }
}
