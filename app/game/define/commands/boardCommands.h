// Commands that set up the board, begin and end a move, and update tips and hints.
#pragma once

#include "app/game/define/commands/viewCommand.h"
#include "app/game/define/elementType.h"
#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"

#include <functional>
#include <optional>
#include <vector>

struct Teleporter {
    GridPos from;
    GridPos to;

    void fields(auto&& field) const {
        field("from", from);
        field("to", to);
    }
};

// Where the boat starts and leaves on a map with water.
struct StreamMarks {
    std::vector<GridPos> entries;
    std::optional<GridPos> exit;
    bool isMarked = true; // a reward map shows neither of them

    void fields(auto&& field) const {
        field("entries", entries);
        field("exit", exit);
    }
};

struct BoardData {
    int maxRow = 0;
    int maxColumn = 0;
    // By row and column, from 0; each cell's elements from the lowest up.
    std::vector<std::vector<ElementList>> elements;
    std::vector<GridPos> supplementGrids;
    // Supply points that can bring peapods; a cell is listed once for each way to get one.
    std::vector<GridPos> peapodGrids;
    std::vector<GridPos> collectionGrids;
    std::vector<Teleporter> teleporters;
    std::vector<EntityPtr> entities; // ropes and vines
    std::optional<StreamMarks> stream;
    std::vector<EntityPtr> conveyors;

    void fields(auto&& field) const {
        field("maxRow", maxRow);
        field("maxColumn", maxColumn);
        field("elements", elements);
        field("supplementGrids", supplementGrids);
        field("peapodGrids", peapodGrids);
        field("collectionGrids", collectionGrids);
        field("teleporters", teleporters);
        field("entities", entities);
        field("stream", stream);
        field("conveyors", conveyors);
    }
};

// Lets the view build its board.
struct Initialize : BoardData {
    static constexpr std::string_view typeName = "Initialize";
    static constexpr bool isQueued = false;

    void fields(auto&& field) const { field("data", static_cast<const BoardData&>(*this)); }
};

// Lets the view accept taps.
struct InitializationFinish {
    static constexpr std::string_view typeName = "InitializationFinish";
    void fields(auto&&) const {}
};

struct RestoredBoardData {
    ElementList elements; // an element that covers several cells is listed once for each
    std::vector<EntityPtr> entities;
    std::optional<std::vector<GridPos>> waters; // cells that hold water; empty on a board without a stream

    void fields(auto&& field) const {
        field("elements", elements);
        field("entities", entities);
        field("waters", waters);
    }
};

// Used for a step back: makes the view show the restored board.
struct Reinitialize : RestoredBoardData {
    static constexpr std::string_view typeName = "Reinitialize";
    static constexpr bool isQueued = false;

    void fields(auto&& field) const { field("data", static_cast<const RestoredBoardData&>(*this)); }
};

struct StartClear {
    static constexpr std::string_view typeName = "StartClear";
    static constexpr bool isQueued = false;

    int round = 0;

    void fields(auto&& field) const { field("round", round); }
};

struct EndClear {
    static constexpr std::string_view typeName = "EndClear";

    int round = 0;

    void fields(auto&& field) const { field("round", round); }
};

// Shows that the tapped element can't be tapped.
struct NotClickable {
    static constexpr std::string_view typeName = "NotClickable";
    static constexpr bool isQueued = false;

    int row = 0;
    int column = 0;

    void fields(auto&& field) const {
        field("row", row);
        field("column", column);
    }
};

// Shows that the tapped element isn't part of a group.
struct NotClearable {
    static constexpr std::string_view typeName = "NotClearable";
    static constexpr bool isQueued = false;

    int elementId = 0;

    void fields(auto&& field) const { field("elementId", elementId); }
};

struct BombTip {
    std::optional<ElementType> type; // empty when the jewel no longer shows a tip
    int elementId = 0;

    void fields(auto&& field) const {
        field("type", type);
        field("elementId", elementId);
    }
};

// Lets jewels show which bomb their group would leave. `findTips` must be called once, when this command
// plays, since the rules use its result, too.
struct UpdateBombTips {
    static constexpr std::string_view typeName = "UpdateBombTips";

    std::function<std::vector<BombTip>()> findTips;

    void fields(auto&&) const {}
};

struct UpdateBlendableBombTips {
    static constexpr std::string_view typeName = "UpdateBlendableBombTips";

    ElementList bombs; // bombs that touch another bomb

    void fields(auto&& field) const { field("bombs", bombs); }
};

// Prepares the hint for a player who does nothing. The function is called each time the hint is shown.
struct UpdateClearHint {
    static constexpr std::string_view typeName = "UpdateClearHint";

    std::function<std::vector<int>()> findHintElementIds;

    void fields(auto&&) const {}
};

struct DisableClearHint {
    static constexpr std::string_view typeName = "DisableClearHint";
    void fields(auto&&) const {}
};
