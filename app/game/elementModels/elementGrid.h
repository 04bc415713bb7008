// One cell of the board: the stack of elements that stand in it, and its fixed roles. All that changes the
// board goes through its cells, so they also keep the records that span it (see ElementGrids).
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

// Who hears of a clear in a cell: the board's own rules, or an element that watches the cell. A listener says
// who it is for, instead of holding on to it, so that it goes along when the board is copied.
struct ClearListener {
    enum class Kind : uint8_t { POISON_COUNT, HEDGEHOG, LOTUS, GIFT_BOX, PIRATE_BOX, MAIN, ELEMENT };

    Kind kind = Kind::MAIN;
    int ownerId = 0; // an ELEMENT's id, and a cell that it stands in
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

    // The cells that it passes elements on to and gets them from: through a gate, else below and above. Null
    // past the board's edge.
    ElementGrid* getUpConnectedElementGrid() const;
    ElementGrid* getDownConnectedElementGrid() const;
    ElementGrid* getNeighbour(Direction direction) const;
    // Below, lower left, lower right; those that there are.
    std::vector<ElementGrid*> getThreeBelowElementGrids() const;
    void setUpConnectedElementGrid(GridPos grid) { upLink = grid; }
    void setDownConnectedElementGrid(GridPos grid) { downLink = grid; }
    bool isTeleporter() const { return downLink.has_value(); }

    void setSuppliable() { suppliable = true; }
    bool isSuppliable() const { return suppliable; }
    void setCollectionPoint() { collectionPoint = true; }
    bool isCollectionPoint() const { return collectionPoint; }

    // Lowest layer first. The last one is the top.
    const ElementList& getElements() const { return elements; }
    const ElementPtr& getTopElement() const;
    // The first one from the bottom that fits; null when there is none.
    const ElementPtr& getElementById(int id) const;
    const ElementPtr& getElementByType(ElementType type) const;
    const ElementPtr& getJewel() const { return getElementByType(ElementType::JEWEL); }
    const ElementPtr& getBomb() const;
    // Of that colour, or of any colour for NONE.
    const ElementPtr& getJewelOrBombOrBox(ElementColor color = ElementColor::NONE) const;
    const ElementPtr& getBelowElement(const BaseElement& element) const;

    // Something can fall out of the cell: from the top down, it comes before anything that holds things back.
    bool hasDroppableElement() const;
    // Nothing that takes room stands here; ice and the like don't.
    bool isEmpty() const { return empty; }
    bool isNull() const;    // no element, or a hole
    bool isAirGrid() const; // a hole
    bool isBlockWater() const;

    // A newcomer lies above the others of its layer.
    void addElement(const ElementPtr& element);
    void removeElement(const BaseElement& element);
    void replaceElement(const BaseElement& old, const ElementPtr& element);
    // Takes what can fall to another cell; answers it, top first.
    ElementList moveElementsTo(ElementGrid& target);
    // Sorts the stack again, after an element has changed its layer.
    void update();

    bool isUpCanDropElement() const;
    bool isLeftCanDropElement() const { return canDropDiagonally(Direction::LEFT); }
    bool isRightCanDropElement() const { return canDropDiagonally(Direction::RIGHT); }
    bool isAboveCanDropElement() const {
        return isUpCanDropElement() || isLeftCanDropElement() || isRightCanDropElement();
    }

    void addClearListener(const ClearListener& listener) { clearListeners.push_back(listener); }
    void removeClearListener(const ClearListener& listener);
    // Tells the listeners that the element was cleared here. What they clear in turn is appended to the list,
    // and told in the same way before the walk goes on.
    void onClear(const ElementPtr& element, ElementColor color, ElementList& cleared);

    // Hits of an element of this cell. They append what was cleared: the element, then what went with it.
    void clearElement(ElementPtr element, int level, ElementColor color, ElementList& cleared);
    void clearTopElement(int level, ElementColor color, ElementList& cleared);
    void collideTopElement(ElementColor color, ElementList& cleared);
    void forceClearTopElement(ElementList& cleared);

    // Ropes close sides. A later rope on the same side takes the place of the earlier one.
    void addRope(Direction side, int ropeId) { ropeIds[static_cast<size_t>(side)] = ropeId; }
    void removeRope(int ropeId);
    int getRopeId(Direction side) const { return ropeIds[static_cast<size_t>(side)]; } // 0: none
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
