/*
 * Works out from a level's design, without playing it, what its board holds. countBoard looks only
 * at the cells as they are at the start, and divides those without a filling element into empty
 * ones and ones for random jewels. findTypes and findJewelColors go further: through
 * forEachElement they also see supplied elements and those held by others, and they add what the
 * design keeps in separate lists.
 */
#include "app/game/levels/boardCount.h"

#include "app/game/elementModels/elementTraits.h"

namespace {

// Builds the key for counting: the type, then the colour if there is one, then the hit points
// unless they are 1. Equal keys are counted together.
std::string describe(const ElementSpec& element) {
    std::string text(keyOf(element.type));
    if (element.color < ElementColor::NONE)
        text += "/" + std::string(keyOf(element.color));
    if (element.hp != 1)
        text += "/" + std::to_string(element.hp);
    return text;
}

// The cells in which an element at this place leaves no room for a jewel.
std::vector<GridPos> filledCells(const ElementSpec& element, GridPos pos) {
    const auto [row, column] = pos;
    switch (element.type) {
    case ElementType::ROCK_DOOR:
        // A state of 3 or less leaves room for a jewel; from 4 on the cell is filled.
        return element.state <= 3 ? std::vector<GridPos>{} : std::vector{pos};
    case ElementType::BOSS:
        // `pos` is the top left of four cells: {3, 4} also fills {3, 5}, {4, 4} and {4, 5}.
        return {pos, {row, column + 1}, {row + 1, column}, {row + 1, column + 1}};
    case ElementType::DOOR:
        // Only the two ends are filled; the cell between them still has room.
        return element.doorHeading == DoorHeading::PORTRAIT ? std::vector{pos, {row + 2, column}}
                                                            : std::vector{pos, {row, column + 2}};
    default:
        return traitsOf(element.type).size == 0 ? std::vector<GridPos>{} : std::vector{pos};
    }
}

// Calls `visit` for all elements that the design names, including those that enter the board later, that a
// boss throws, or that a hedgehog carries.
template <typename Visit>
void forEachElement(const LevelDesign& design, const Visit& visit) {
    // A lambda can't call itself by name, so it receives itself as an argument. The recursion ends
    // at elements that hold nothing.
    const auto tell = [&visit](const ElementSpec& element, const auto& tellOther) -> void {
        visit(element);
        for (const auto& held : {element.cast, element.drop})
            if (held)
                tellOther(*held, tellOther);
    };
    for (const CellDesign& cell : design.cells)
        for (const ElementSpec& element : cell.elements)
            tell(element, tell);
    for (const SupplyPoint& point : design.supply) {
        for (const ElementSpec& element : point.forced)
            tell(element, tell);
        for (const SupplyOption& option : point.options)
            tell(option.element, tell);
    }
}

} // namespace

BoardCount countBoard(const LevelDesign& design) {
    BoardCount count;
    std::set<GridPos> filled;
    std::set<GridPos> keptEmpty;
    for (int row = 1; row <= design.rows; ++row) {
        for (int column = 1; column <= design.columns; ++column) {
            const GridPos pos{row, column};
            const auto& cell = design.cell(pos);
            if (cell.startsEmpty)
                keptEmpty.insert(pos);
            for (const auto& element : cell.elements) {
                ++count.elements[describe(element)];
                const auto cells = filledCells(element, pos);
                filled.insert(cells.begin(), cells.end());
            }
        }
    }
    // Needs a pass of its own, because a boss or door also fills cells further on. A filled cell
    // counts as neither kind, even if it is marked to start empty.
    for (int row = 1; row <= design.rows; ++row) {
        for (int column = 1; column <= design.columns; ++column)
            if (!filled.contains({row, column}))
                ++(keptEmpty.contains({row, column}) ? count.emptyCells : count.randomJewels);
    }
    return count;
}

ElementTypes findTypes(const LevelDesign& design) {
    ElementTypes types;
    forEachElement(design, [&](const ElementSpec& element) { types.set(static_cast<size_t>(element.type)); });
    // Ropes, vines, belts and bears have their own lists in the design, which forEachElement
    // doesn't visit.
    if (!design.ropes.empty())
        types.set(static_cast<size_t>(ElementType::ROPE));
    if (!design.vines.empty() || !design.newVines.empty())
        types.set(static_cast<size_t>(ElementType::VINE));
    if (!design.belts.empty())
        types.set(static_cast<size_t>(ElementType::CONVEYOR));
    if (!design.bearGroups.empty())
        types.set(static_cast<size_t>(ElementType::BEAR));
    return types;
}

std::set<ElementColor> findJewelColors(const LevelDesign& design) {
    std::set<ElementColor> colors(design.colors.begin(), design.colors.end());
    if (design.difficulty)
        colors.insert(design.difficulty->sequence.begin(), design.difficulty->sequence.end());
    forEachElement(design, [&](const ElementSpec& element) {
        if (element.type == ElementType::JEWEL)
            colors.insert(element.color);
    });
    // Done last, so that it covers all sources. It relies on the real colours standing before NONE
    // in the enumeration.
    std::erase_if(colors, [](ElementColor color) { return color >= ElementColor::NONE; });
    return colors;
}
