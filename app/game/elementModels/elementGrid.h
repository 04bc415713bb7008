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
    ElementGrid(ElementGrids& board, GridPos pos) : board_(&board), pos_(pos) {}

    ElementGrids& getBoard() const { return *board_; }
    GridPos getGrid() const { return pos_; }
    int getRow() const { return pos_.row; }
    int getColumn() const { return pos_.column; }

    // The cells that it passes elements on to and gets them from: through a gate, else below and above. Null
    // past the board's edge.
    ElementGrid* getUpConnectedElementGrid() const;
    ElementGrid* getDownConnectedElementGrid() const;
    ElementGrid* getNeighbour(Direction direction) const;
    // Below, lower left, lower right; those that there are.
    std::vector<ElementGrid*> getThreeBelowElementGrids() const;
    void setUpConnectedElementGrid(GridPos grid) { upLink_ = grid; }
    void setDownConnectedElementGrid(GridPos grid) { downLink_ = grid; }
    bool isTeleporter() const { return downLink_.has_value(); }

    void setSuppliable() { isSuppliable_ = true; }
    bool isSuppliable() const { return isSuppliable_; }
    void setCollectionPoint() { isCollectionPoint_ = true; }
    bool isCollectionPoint() const { return isCollectionPoint_; }

    // Lowest layer first. The last one is the top.
    const ElementList& getElements() const { return elements_; }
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
    bool isEmpty() const { return isEmpty_; }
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

    void addClearListener(const ClearListener& listener) { clearListeners_.push_back(listener); }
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
    void addRope(Direction side, int ropeId) { ropeIds_[static_cast<size_t>(side)] = ropeId; }
    void removeRope(int ropeId);
    int getRopeId(Direction side) const { return ropeIds_[static_cast<size_t>(side)]; } // 0: none
    bool isBlocked(Direction side) const { return getRopeId(side) != 0; }

private:
    friend class ElementGrids;

    bool canDropDiagonally(Direction side) const;
    void finishHit(const ElementPtr& element, bool counts, ElementColor color, ElementList& cleared);
    void updateEmptiness();

    ElementGrids* board_;
    GridPos pos_;
    bool isEmpty_ = true;
    bool isSuppliable_ = false;
    bool isCollectionPoint_ = false;
    std::optional<GridPos> upLink_;
    std::optional<GridPos> downLink_;
    ElementList elements_;
    std::vector<ClearListener> clearListeners_;
    std::array<int, 5> ropeIds_{}; // by side
};
