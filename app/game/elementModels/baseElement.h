// An element of a cell's stack. What its type is like stands in elementTraits.cpp; a type gets a class of its
// own only when it remembers something, or when a hit does more to it than cost a hit point.
#pragma once

#include "app/game/define/elementSpec.h"
#include "app/game/elementModels/baseEntity.h"
#include "app/game/elementModels/elementTraits.h"

#include <vector>

class ElementGrid;
class RulesEnvironment;

// What a new element takes from the board it is made for.
struct ElementOrigin {
    RulesEnvironment& environment;
    const std::vector<ElementColor>& jewelColors;                   // the level's
    std::shared_ptr<int> numFlyingGoods = std::make_shared<int>(0); // of the level
};

// Clears of a cell: the tapped group's own cells, and the cells of a blast.
inline constexpr int GROUP_CLEAR = 1;
inline constexpr int BLAST_CLEAR = 2;

class BaseElement : public BaseEntity {
public:
    BaseElement(const ElementSpec& spec, const ElementOrigin& origin);
    BaseElement(const BaseElement&) = default;

    // The same element, id included, for a copy of its board.
    virtual ElementPtr clone() const { return std::make_shared<BaseElement>(*this); }

    int getLayerIndex() const { return traits->layer; }
    int getSize() const { return traits->size; }
    int getExtraScore() const { return traits->extraScore; }
    bool isClickable() const { return traits->clickable; }
    bool isDroppable() const { return traits->droppable; }
    bool isDropBarrier() const { return traits->dropBarrier; }
    bool isCollected() const { return traits->collected; }
    bool isBlockWater() const { return traits->blocksWater; }
    bool isBomb() const { return isBombType(getType()); }
    bool isJewelOrBomb() const { return isJewelOrBombType(getType()); }

    // The three hits. The answer is whether the hit counts; a dead element is taken off by its cell.
    virtual bool clear(int level, ElementColor color);
    virtual bool collidedClear(const ElementGrid& grid, ElementColor color);
    virtual bool forceClear();

    // What the hammer and the clear hint ask; the hits themselves don't.
    virtual bool isCanForceClear() const;
    virtual bool isCanCollidedClear(ElementColor color) const;

    // The cell calls these when it has taken the element in or let it go.
    virtual void onAdd(ElementGrid&) {}
    virtual void onRemove(ElementGrid&) {}
    // The element takes the place of a cell that took it in. One that covers several cells keeps its first.
    virtual void setElementGrid(GridPos cell) { setGrid(cell); }

    // For an element that listens to a cell: something was cleared there. What it answers was cleared by
    // that, too.
    virtual ElementPtr onGridClear(ElementGrid&, const BaseElement&, ElementColor) { return nullptr; }

    // Where its last clear happened, for an element that is hurt through another cell.
    virtual GridPos getClearedGrid() const { return getGrid(); }

protected:
    void setTraits(const ElementTraits& newTraits) { traits = &newTraits; }
    // Costs one hit point, and notes it for the view.
    bool takeHit();

private:
    const ElementTraits* traits;
};

// Makes an element of the class that belongs to its type. The model's `createElement` is the way to make one
// for the board; this bypasses its draw and count of colours.
ElementPtr newElement(const ElementSpec& spec, const ElementOrigin& origin);
