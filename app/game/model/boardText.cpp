/*
 * Joins the elements of a cell with plus signs and writes only the details that differ from the
 * usual; a cell without elements gives an empty text.
 */
#include "app/game/model/boardText.h"

#include "app/game/elementModels/elementGrid.h"
#include "app/game/elementModels/jewel.h"

std::string describeGrid(const ElementGrid& grid) {
    std::string text;
    for (const ElementPtr& element : grid.getElements()) {
        text += text.empty() ? "" : "+";
        text += keyOf(element->getType());
        if (element->getColor() != ElementColor::NONE)
            text += "/" + std::string(keyOf(element->getColor()));
        // Any number but 1 is written, 0 included.
        if (element->getHp() != 1)
            text += "/" + std::to_string(element->getHp());
        if (element->getType() == ElementType::JEWEL) {
            // The cast relies on the type test just before it.
            if (const auto tip = static_cast<const Jewel&>(*element).getGeneratedBombType())
                text += "*" + std::string(keyOf(*tip));
        }
    }
    return text;
}
