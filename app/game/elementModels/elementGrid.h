// One cell of the board: its elements, from the lowest to the highest, and its fixed roles. All changes of
// the board go through its cells, which also update the counts for the whole board (see ElementGrids).
#pragma once

#include "app/game/define/direction.h"
#include "app/game/define/elementColor.h"
#include "app/game/define/elementType.h"
#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"

#include <array>
#include <optional>
#include <vector>

class ElementGrids;

// Somebody who is told when an element is cleared in a cell: the board's own rules, or another element. It is
// stored by name instead of by pointer, so that it is still right in a copy of the board.
struct ClearListener {
    enum class Kind : uint8_t { POISON_COUNT, HEDGEHOG, LOTUS, GIFT_BOX, PIRATE_BOX, MAIN, ELEMENT };

    Kind kind = Kind::MAIN;
    int ownerId = 0; // for ELEMENT: its id, and one of its cells
    GridPos ownerGrid = {};

    bool operator==(const ClearListener&) const = default;
};

class ElementGrid {
public:
    ElementGrid(ElementGrids& itsBoard, GridPos itsPos) : board(&itsBoard), pos(itsPos) {}

    ElementGrids& getBoard() const { return *board; }
    GridPos getGrid() const { return pos; }
    int getRow() const { return pos.row; }
    int getColumn() const { return pos.column; }

    // The cells from which this one gets elements, and to which it passes them: those above and below, or the
    // other end of a gate. Null at the board's edge.
    ElementGrid* getUpConnectedElementGrid() const;
    ElementGrid* getDownConnectedElementGrid() const;
    ElementGrid* getNeighbour(Direction direction) const;
    // The cells below, lower left and lower right, as far as they exist.
    std::vector<ElementGrid*> getThreeBelowElementGrids() const;
    void setUpConnectedElementGrid(GridPos grid) { upLink = grid; }
    void setDownConnectedElementGrid(GridPos grid) { downLink = grid; }
    bool isTeleporter() const { return downLink.has_value(); }

    void setSuppliable() { suppliable = true; }
    bool isSuppliable() const { return suppliable; }
    void setCollectionPoint() { collectionPoint = true; }
    bool isCollectionPoint() const { return collectionPoint; }

    // From the lowest layer up; the last one is on top.
    const ElementList& getElements() const { return elements; }
    const ElementPtr& getTopElement() const;
    // The lowest element that fits; null when there is none.
    const ElementPtr& getElementById(int id) const;
    const ElementPtr& getElementByType(ElementType type) const;
    const ElementPtr& getJewel() const { return getElementByType(ElementType::JEWEL); }
    const ElementPtr& getBomb() const;
    // NONE stands for any colour.
    const ElementPtr& getJewelOrBombOrBox(ElementColor color = ElementColor::NONE) const;
    const ElementPtr& getBelowElement(const BaseElement& element) const;

    // Whether something can fall out of this cell: there must be a falling element, with nothing above it
    // that holds things back.
    bool hasDroppableElement() const;
    // Whether the cell can take in a piece. Elements that need no room, such as ice, don't count.
    bool isEmpty() const { return empty; }
    bool isNull() const;    // without elements, or a hole
    bool isAirGrid() const; // a hole
    bool isBlockWater() const;

    // Puts the element above the others of the same layer.
    void addElement(const ElementPtr& element);
    void removeElement(const BaseElement& element);
    void replaceElement(const BaseElement& old, const ElementPtr& element);
    // Moves everything that can fall to another cell, and returns it from the top down.
    ElementList moveElementsTo(ElementGrid& target);
    // Sorts the elements again, after one of them has changed its layer.
    void update();

    bool isUpCanDropElement() const;
    bool isLeftCanDropElement() const { return canDropDiagonally(Direction::LEFT); }
    bool isRightCanDropElement() const { return canDropDiagonally(Direction::RIGHT); }
    bool isAboveCanDropElement() const {
        return isUpCanDropElement() || isLeftCanDropElement() || isRightCanDropElement();
    }

    void addClearListener(const ClearListener& listener) { clearListeners.push_back(listener); }
    void removeClearListener(const ClearListener& listener);
    // Tells the listeners that the element was cleared here. What they clear as a consequence is added to the
    // list, and the listeners are told of that in the same way.
    void onClear(const ElementPtr& element, ElementColor color, ElementList& cleared);

    // Hit elements of this cell. What was cleared is added to the list: the element itself, and then whatever
    // was cleared with it.
    void clearElement(ElementPtr element, int level, ElementColor color, ElementList& cleared);
    void clearTopElement(int level, ElementColor color, ElementList& cleared);
    void collideTopElement(ElementColor color, ElementList& cleared);
    void forceClearTopElement(ElementList& cleared);

    // Ropes close sides of a cell. A later rope replaces an earlier one on the same side.
    void addRope(Direction side, int ropeId) { ropeIds[static_cast<size_t>(side)] = ropeId; }
    void removeRope(int ropeId);
    int getRopeId(Direction side) const { return ropeIds[static_cast<size_t>(side)]; } // 0 when there is none
    bool isBlocked(Direction side) const { return getRopeId(side) != 0; }

private:
    friend class ElementGrids;

    bool canDropDiagonally(Direction side) const;
    void finishHit(const ElementPtr& element, bool counts, ElementColor color, ElementList& cleared);
    void updateEmptiness();

    ElementGrids* board;
    GridPos pos;
    bool empty = true;
    bool suppliable = false;
    bool collectionPoint = false;
    std::optional<GridPos> upLink;
    std::optional<GridPos> downLink;
    ElementList elements;
    std::vector<ClearListener> clearListeners;
    std::array<int, 5> ropeIds{}; // by side
};
