// An element in a cell. What all elements of a type have in common is listed in elementTraits.cpp. A type has
// its own class only if it keeps data of its own, or if a hit does more than take a hit point.
#pragma once

#include "app/game/define/elementSpec.h"
#include "app/game/elementModels/baseEntity.h"
#include "app/game/elementModels/elementTraits.h"

#include <vector>

class ElementGrid;
class RulesEnvironment;

// What a new element needs from the board for which it is made.
struct ElementOrigin {
    RulesEnvironment& environment;
    const std::vector<ElementColor>& jewelColors;                   // the colours of the level's jewels
    std::shared_ptr<int> numFlyingGoods = std::make_shared<int>(0); // shared by all goods of the level
};

// The two levels of a clear: for the cells of the tapped group, and for the cells of a blast.
inline constexpr int GROUP_CLEAR = 1;
inline constexpr int BLAST_CLEAR = 2;

class BaseElement : public BaseEntity {
public:
    BaseElement(const ElementSpec& spec, const ElementOrigin& origin);
    BaseElement(const BaseElement&) = default;

    // Copies the element with its id, for a copy of its board.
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

    // The three kinds of hits. They return whether the hit has an effect. The cell removes an element that
    // has died.
    virtual bool clear(int level, ElementColor color);
    virtual bool collidedClear(const ElementGrid& grid, ElementColor color);
    virtual bool forceClear();

    // Whether such a hit would have an effect. Used by the hammer and the clear hint, not by the hits
    // themselves.
    virtual bool isCanForceClear() const;
    virtual bool isCanCollidedClear(ElementColor color) const;

    // Called by the cell after it has taken the element in, or has let it go.
    virtual void onAdd(ElementGrid&) {}
    virtual void onRemove(ElementGrid&) {}
    // Called by a cell that took the element in. An element that covers several cells keeps its first one.
    virtual void setElementGrid(GridPos cell) { setGrid(cell); }

    // Called for an element that listens to a cell, when something was cleared there. Returns the element
    // that is cleared as a consequence, or null.
    virtual ElementPtr onGridClear(ElementGrid&, const BaseElement&, ElementColor) { return nullptr; }

    // The cell of the last clear, which may be another one than the element's own.
    virtual GridPos getClearedGrid() const { return getGrid(); }

protected:
    void setTraits(const ElementTraits& newTraits) { traits = &newTraits; }
    // Takes one hit point, and records the hit for the view.
    bool takeHit();

private:
    const ElementTraits* traits;
};

// Makes an element of the class for its type. Elements for the board are made by the model's `createElement`,
// which also draws and counts colours.
ElementPtr newElement(const ElementSpec& spec, const ElementOrigin& origin);
