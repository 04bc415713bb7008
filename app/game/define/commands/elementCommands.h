// Commands that bring elements onto the board, move them and change them.
#pragma once

#include "app/game/define/commands/viewCommand.h"
#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"

#include <optional>
#include <variant>
#include <vector>

// The view of a new entity. Without a cell it waits, hidden, for a later command that shows it.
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
    int row = 0; // the cell that it is carried to
    int column = 0;
    // Carried from the belt's end round to its start, when these don't touch: out by one cell, in by another.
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

// The entity's view takes the entity's present state. Conveyors and rock doors finish the command when their
// own animation ends, the others at once.
struct UpdateEntity {
    static constexpr std::string_view typeName = "UpdateEntity";

    EntityPtr entity;
    std::optional<std::vector<ConveyorMove>> moveInfos = std::nullopt; // a conveyor's
    std::optional<ElementList> otherElements = std::nullopt;           // those in a rock door's cell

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
    bool useProp = false; // the player's item did it, not a board without a group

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

// Elements that move together by one cell.
struct DropRecord {
    DropType type = DropType::NORMAL;
    ElementList elements; // the top one first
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

    std::vector<DropPass> dropData; // the passes play one after another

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
    ElementPtr jewel; // on the cell that the object lands on; absent on an empty cell
    ElementPtr object;
    bool isReplace = false; // the jewel goes when the object lands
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

// The last run of a won level: the cart takes in what stands on the board.
struct DriveHorse {
    static constexpr std::string_view typeName = "DriveHorse";

    // A cell's stack, read when the cart gets there.
    std::function<ElementList(GridPos)> getElements;

    void fields(auto&&) const {}
};
