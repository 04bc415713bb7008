// Commands that bring elements onto the board, move them and change them.
#pragma once

#include "app/game/define/commands/viewCommand.h"
#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"

#include <optional>
#include <variant>
#include <vector>

// Creates the view of a new entity. Without a cell, it stays hidden until a later command shows it.
struct AddEntity {
    static constexpr std::string_view typeName = "AddEntity";
    static constexpr bool isQueued = false;

    EntityPtr entity;
    std::optional<int> row = std::nullopt;
    std::optional<int> column = std::nullopt;
    bool isShow = false;

    void fields(auto&& field) const {
        field("entity", entity);
        field("row", row);
        field("column", column);
        if (isShow)
            field("isShow", isShow);
    }
};

struct ConveyorMove {
    ElementPtr element;
    int row = 0; // the cell to which it is carried
    int column = 0;
    // Set when the element goes from the belt's end to its start and these two don't touch. It then leaves
    // through the cell `moveOut`, and comes in through `moveIn`.
    bool isSpecialMove = false;
    GridPos moveOut = {};
    GridPos moveIn = {};

    void fields(auto&& field) const {
        field("element", element);
        field("row", row);
        field("column", column);
        field("isSpecialMove", isSpecialMove);
        if (isSpecialMove) {
            field("moveOutRow", moveOut.row);
            field("moveOutColumn", moveOut.column);
            field("moveInRow", moveIn.row);
            field("moveInColumn", moveIn.column);
        }
    }
};

struct EntityChange {
    std::optional<std::vector<ConveyorMove>> moveInfos;
    std::optional<ElementList> otherElements;

    void fields(auto&& field) const {
        field("moveInfos", moveInfos);
        field("otherElements", otherElements);
    }
};

// Makes the entity's view show its present state. For conveyors and rock doors, the command finishes when the
// animation ends; for all others at once.
struct UpdateEntity {
    static constexpr std::string_view typeName = "UpdateEntity";

    EntityPtr entity;
    std::optional<std::vector<ConveyorMove>> moveInfos = std::nullopt; // only for a conveyor
    std::optional<ElementList> otherElements = std::nullopt; // only for a rock door: the elements in its cell

    void fields(auto&& field) const {
        field("entity", entity);
        if (moveInfos || otherElements)
            field("args", EntityChange{moveInfos, otherElements});
    }
};

struct MoveElement {
    static constexpr std::string_view typeName = "MoveElement";

    int elementId = 0;
    int row = 0;
    int column = 0;

    void fields(auto&& field) const {
        field("elementId", elementId);
        field("row", row);
        field("column", column);
    }
};

struct ExchangeInfo {
    int elementId = 0;
    int fromRow = 0;
    int fromColumn = 0;
    int toRow = 0;
    int toColumn = 0;

    void fields(auto&& field) const {
        field("elementId", elementId);
        field("fromRow", fromRow);
        field("fromColumn", fromColumn);
        field("toRow", toRow);
        field("toColumn", toColumn);
    }
};

struct ExchangeElement {
    static constexpr std::string_view typeName = "ExchangeElement";

    ExchangeInfo info1;
    ExchangeInfo info2;

    void fields(auto&& field) const {
        field("info1", info1);
        field("info2", info2);
    }
};

struct MoveInfo {
    int elementId = 0;
    int row = 0;
    int column = 0;

    void fields(auto&& field) const {
        field("elementId", elementId);
        field("row", row);
        field("column", column);
    }
};

struct Rearrange {
    static constexpr std::string_view typeName = "Rearrange";

    std::vector<MoveInfo> moveInfos;
    bool useProp = false; // done by the player's item, not because the board had no group left

    void fields(auto&& field) const {
        field("moveInfos", moveInfos);
        if (useProp)
            field("useProp", useProp);
    }
};

enum class DropType : uint8_t {
    NORMAL = 1,
    SUPPLEMENT,
    TELEPORTATION,
    COLLECTION,
};

template <>
inline constexpr auto enumKeys<DropType> = std::to_array<EnumKey<DropType>>({
    {DropType::NORMAL, "NORMAL"},
    {DropType::SUPPLEMENT, "SUPPLEMENT"},
    {DropType::TELEPORTATION, "TELEPORTATION"},
    {DropType::COLLECTION, "COLLECTION"},
});

// Elements that move together to the next cell.
struct DropRecord {
    DropType type = DropType::NORMAL;
    ElementList elements; // from the top down
    int fromRow = 0;
    int fromColumn = 0;
    int toRow = 0;
    int toColumn = 0;

    void fields(auto&& field) const {
        field("type", type);
        field("elements", elements);
        field("fromRow", fromRow);
        field("fromColumn", fromColumn);
        field("toRow", toRow);
        field("toColumn", toColumn);
    }
};

using DropPass = std::vector<DropRecord>;

struct DropElements {
    static constexpr std::string_view typeName = "DropElements";

    std::vector<DropPass> dropData; // played one after another

    void fields(auto&& field) const { field("dropData", dropData); }
};

struct SpreadPoison {
    static constexpr std::string_view typeName = "SpreadPoison";

    ElementPtr jewel;
    ElementPtr poison;

    void fields(auto&& field) const {
        field("jewel", jewel);
        field("poison", poison);
    }
};

struct BossCast {
    static constexpr std::string_view typeName = "BossCast";

    ElementPtr boss;
    ElementPtr jewel; // the jewel in the cell where the object lands; null if there is none
    ElementPtr object;
    bool isReplace = false; // the object replaces the jewel
    int row = 0;
    int column = 0;

    void fields(auto&& field) const {
        field("boss", boss);
        field("jewel", jewel);
        field("object", object);
        field("isReplace", isReplace);
        field("row", row);
        field("column", column);
    }
};

struct UpdateDoorColors {
    static constexpr std::string_view typeName = "UpdateDoorColors";

    ElementList doors;

    void fields(auto&& field) const { field("doors", doors); }
};

// At the end of a won level, drives the cart past the board to collect what is left.
struct DriveHorse {
    static constexpr std::string_view typeName = "DriveHorse";

    // Returns the elements of a cell. Called when the cart gets there.
    std::function<ElementList(GridPos)> getElements;

    void fields(auto&&) const {}
};
