/*
 * Keeps the stack of elements in one cell, sorted by layer with the topmost last, and passes hits
 * to it. An element's own hit method says whether the hit counts; finishHit then removes it if it
 * is dead, adds it to the cleared list and calls the listeners, which may hand back further
 * elements. Elements must come and go through addElement and removeElement, which keep the
 * emptiness flag, the board's count per type and the elements' own listeners in step.
 */
#include "app/game/elementModels/elementGrid.h"

#include "app/game/elementModels/baseElement.h"
#include "app/game/elementModels/elementGrids.h"

#include <algorithm>
#include <ranges>

namespace {

// The getters return references, so a miss needs a null pointer that outlives the call.
const ElementPtr NO_ELEMENT;

// Searches from the bottom up. The result refers into the list itself, so a caller that goes on to
// change the list must copy the pointer first.
template <typename Fits>
const ElementPtr& firstThat(const ElementList& elements, Fits fits) {
    const auto found =
        std::ranges::find_if(elements, [&](const ElementPtr& element) { return fits(*element); });
    return found == elements.end() ? NO_ELEMENT : *found;
}

// NONE as the wanted colour accepts every element.
bool isOfColor(const BaseElement& element, ElementColor color) {
    return color == ElementColor::NONE || element.getColor() == color;
}

} // namespace

ElementGrid* ElementGrid::getNeighbour(Direction direction) const {
    return board->find(neighbour(pos, direction));
}

ElementGrid* ElementGrid::getUpConnectedElementGrid() const {
    // A link replaces the neighbour completely: if its cell isn't found, the neighbour is not
    // tried instead.
    return upLink ? board->find(*upLink) : getNeighbour(Direction::UP);
}

ElementGrid* ElementGrid::getDownConnectedElementGrid() const {
    return downLink ? board->find(*downLink) : getNeighbour(Direction::DOWN);
}

std::vector<ElementGrid*> ElementGrid::getThreeBelowElementGrids() const {
    std::vector<ElementGrid*> below{getDownConnectedElementGrid(), getNeighbour(Direction::DOWN_LEFT),
                                    getNeighbour(Direction::DOWN_RIGHT)};
    std::erase(below, nullptr);
    return below;
}

const ElementPtr& ElementGrid::getTopElement() const {
    return elements.empty() ? NO_ELEMENT : elements.back();
}

const ElementPtr& ElementGrid::getElementById(int id) const {
    return firstThat(elements, [id](const BaseElement& element) { return element.getId() == id; });
}

const ElementPtr& ElementGrid::getElementByType(ElementType type) const {
    return firstThat(elements, [type](const BaseElement& element) { return element.getType() == type; });
}

const ElementPtr& ElementGrid::getBomb() const {
    return firstThat(elements, [](const BaseElement& element) { return element.isBomb(); });
}

const ElementPtr& ElementGrid::getJewelOrBombOrBox(ElementColor color) const {
    return firstThat(elements, [color](const BaseElement& element) {
        return (element.isJewelOrBomb() || element.getType() == ElementType::BOX) &&
               isOfColor(element, color);
    });
}

const ElementPtr& ElementGrid::getBelowElement(const BaseElement& element) const {
    const auto found = std::ranges::find_if(
        elements, [&element](const ElementPtr& other) { return other->isSelf(element); });
    return found == elements.end() || found == elements.begin() ? NO_ELEMENT : *std::prev(found);
}

bool ElementGrid::hasDroppableElement() const {
    for (const ElementPtr& element : std::views::reverse(elements)) {
        // Tested before droppable, so a barrier holds back itself and all that lies below it,
        // while a droppable element above it still counts.
        if (element->isDropBarrier())
            return false;
        if (element->isDroppable())
            return true;
    }
    return false;
}

bool ElementGrid::isNull() const {
    return elements.empty() || isAirGrid();
}

bool ElementGrid::isAirGrid() const {
    return !elements.empty() && elements.back()->getType() == ElementType::AIR;
}

bool ElementGrid::isBlockWater() const {
    return std::ranges::any_of(elements, [](const ElementPtr& element) { return element->isBlockWater(); });
}

void ElementGrid::updateEmptiness() {
    // Elements of size 0 don't fill a cell, so a cell that holds only those is empty.
    empty = std::ranges::none_of(elements, [](const ElementPtr& element) { return element->getSize() > 0; });
}

void ElementGrid::addElement(const ElementPtr& element) {
    // Finds the place above all elements of the same or a lower layer: with layers 1, 3, 3, 5, a
    // new 3 goes in just before the 5.
    const auto above =
        std::ranges::upper_bound(elements, element->getLayerIndex(), {},
                                 [](const ElementPtr& other) { return other->getLayerIndex(); });
    elements.insert(above, element);
    // The place must be set before onAdd, because elements such as the bear work out from it where
    // to put their listeners.
    element->setElementGrid(pos);
    element->onAdd(*this);
    ++board->elementCounts[static_cast<size_t>(element->getType())];
    updateEmptiness();
}

void ElementGrid::removeElement(const BaseElement& element) {
    const auto found = std::ranges::find_if(
        elements, [&element](const ElementPtr& other) { return other->isSelf(element); });
    if (found == elements.end())
        return;
    // This copy keeps the element alive after the erase, as the list may have held the last
    // pointer to it.
    const ElementPtr removed = *found;
    elements.erase(found);
    removed->onRemove(*this);
    --board->elementCounts[static_cast<size_t>(removed->getType())];
    updateEmptiness();
}

void ElementGrid::replaceElement(const BaseElement& old, const ElementPtr& element) {
    removeElement(old);
    addElement(element);
}

ElementList ElementGrid::moveElementsTo(ElementGrid& target) {
    // Collected first, since removing elements while walking through the list would break the
    // loop.
    ElementList moved;
    for (const ElementPtr& element : std::views::reverse(elements)) {
        if (element->isDropBarrier())
            break;
        if (element->isDroppable())
            moved.push_back(element);
    }
    for (const ElementPtr& element : moved) {
        removeElement(*element);
        target.addElement(element);
    }
    return moved;
}

void ElementGrid::update() {
    // A layer can change while an element is in the cell, as setTraits swaps the traits. Elements
    // of equal layer keep their order.
    std::ranges::stable_sort(elements, {},
                             [](const ElementPtr& element) { return element->getLayerIndex(); });
    updateEmptiness();
}

bool ElementGrid::isUpCanDropElement() const {
    const ElementGrid* up = getUpConnectedElementGrid();
    return up && up->hasDroppableElement() && !up->isBlocked(Direction::DOWN);
}

// An element can take two ways around the corner between the cells. It is stopped only if ropes close both
// ways.
bool ElementGrid::canDropDiagonally(Direction side) const {
    const bool isLeft = side == Direction::LEFT;
    const ElementGrid* source = getNeighbour(isLeft ? Direction::UP_LEFT : Direction::UP_RIGHT);
    if (!source || !source->hasDroppableElement())
        return false;
    if (!board->hasRope())
        return true;
    const bool sourceDown = source->isBlocked(Direction::DOWN);
    const bool sourceSide = source->isBlocked(isLeft ? Direction::RIGHT : Direction::LEFT);
    const bool targetUp = isBlocked(Direction::UP);
    const bool targetSide = isBlocked(side);
    // One way leads down from the source and then in through this cell's side, the other sideways
    // and then in through its top. With sourceDown and targetSide closed the second way is still
    // open; with sourceDown and targetUp closed, neither is.
    return !((sourceDown || targetSide) && (sourceSide || targetUp));
}

void ElementGrid::removeClearListener(const ClearListener& listener) {
    const auto found = std::ranges::find(clearListeners, listener);
    if (found != clearListeners.end())
        clearListeners.erase(found);
}

// Listeners may be added and removed during this loop, so it looks up each one by its current index.
void ElementGrid::onClear(const ElementPtr& element, ElementColor color, ElementList& cleared) {
    for (size_t i = 0; i < clearListeners.size(); ++i) {
        // A copy, because a listener added during the call may move the list in memory.
        const ClearListener listener = clearListeners[i];
        if (listener.kind != ClearListener::Kind::ELEMENT) {
            board->getClearRules()->onElementCleared(listener.kind, *this, element, color);
            continue;
        }
        // Null when the owner has left that cell in the meantime; its listener is then passed
        // over.
        const ElementPtr owner = board->at(listener.ownerGrid).getElementById(listener.ownerId);
        const ElementPtr cascade = owner ? owner->onGridClear(*this, *element, color) : nullptr;
        if (cascade) {
            cleared.push_back(cascade);
            // The cascade counts as a clear in this cell too, so it can set off further listeners,
            // and each result is listed after its cause.
            onClear(cascade, color, cleared);
        }
    }
}

// A dead element is removed before the listeners are called, so that they see what was below it.
void ElementGrid::finishHit(const ElementPtr& element, bool counts, ElementColor color,
                            ElementList& cleared) {
    if (element->isDead())
        removeElement(*element);
    if (counts) {
        cleared.push_back(element);
        onClear(element, color, cleared);
    }
}

// Takes the pointer by value: clearTopElement passes a reference into the list, and finishHit may
// erase that very entry.
void ElementGrid::clearElement(ElementPtr element, int level, ElementColor color, ElementList& cleared) {
    if (element)
        finishHit(element, element->clear(level, color), color, cleared);
}

void ElementGrid::clearTopElement(int level, ElementColor color, ElementList& cleared) {
    clearElement(getTopElement(), level, color, cleared);
}

void ElementGrid::collideTopElement(ElementColor color, ElementList& cleared) {
    // Copied for the same reason, so that the element outlives its removal.
    if (const ElementPtr top = getTopElement())
        finishHit(top, top->collidedClear(*this, color), color, cleared);
}

void ElementGrid::forceClearTopElement(ElementList& cleared) {
    if (const ElementPtr top = getTopElement())
        finishHit(top, top->forceClear(), ElementColor::NONE, cleared);
}

void ElementGrid::removeRope(int ropeId) {
    // Overwrites the id instead of erasing it, so the other ids keep their positions.
    std::ranges::replace(ropeIds, ropeId, 0);
}
