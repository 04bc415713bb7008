// Commands that set up the board, frame a move, and refresh tips and hints.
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

// A water map's figures that the view draws: where the boat starts, and where it leaves.
struct StreamMarks {
    std::vector<GridPos> entries;
    std::optional<GridPos> exit;
    bool isMarked = true; // a reward map shows neither inlets nor the exit

    void fields(auto&& field) const {
        field("entries", entries);
        field("exit", exit);
    }
};

struct BoardData {
    int maxRow = 0;
    int maxColumn = 0;
    std::vector<std::vector<ElementList>> elements; // by row and column, from 0; the lowest layer first
    std::vector<GridPos> supplementGrids;
    std::vector<GridPos> peapodGrids; // those that also supply peapods, once for each way in which they do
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

// The view builds its board.
struct Initialize : BoardData {
    static constexpr std::string_view typeName = "Initialize";
    static constexpr bool isQueued = false;

    void fields(auto&& field) const { field("data", static_cast<const BoardData&>(*this)); }
};

// The view starts taking play.
struct InitializationFinish {
    static constexpr std::string_view typeName = "InitializationFinish";
    void fields(auto&&) const {}
};

struct RestoredBoardData {
    ElementList elements; // an element that covers several cells comes once a cell
    std::vector<EntityPtr> entities;
    std::optional<std::vector<GridPos>> waters; // on a board with a stream

    void fields(auto&& field) const {
        field("elements", elements);
        field("entities", entities);
        field("waters", waters);
    }
};

// After a step back: the view brings itself in line with the restored board.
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

// The tapped cell's element takes no taps.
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

// The tapped element forms no group.
struct NotClearable {
    static constexpr std::string_view typeName = "NotClearable";
    static constexpr bool isQueued = false;

    int elementId = 0;

    void fields(auto&& field) const { field("elementId", elementId); }
};

struct BombTip {
    std::optional<ElementType> type; // absent: the jewel shows no tip any more
    int elementId = 0;

    void fields(auto&& field) const {
        field("type", type);
        field("elementId", elementId);
    }
};

// Jewels show which bomb their group would leave. The finder must be called once, when the command plays: the
// rules themselves go by what it finds.
struct UpdateBombTips {
    static constexpr std::string_view typeName = "UpdateBombTips";

    std::function<std::vector<BombTip>()> findTips;

    void fields(auto&&) const {}
};

struct UpdateBlendableBombTips {
    static constexpr std::string_view typeName = "UpdateBlendableBombTips";

    ElementList bombs; // those that touch another

    void fields(auto&& field) const { field("bombs", bombs); }
};

// Arms the idle hint. The finder is called each time that the hint shows.
struct UpdateClearHint {
    static constexpr std::string_view typeName = "UpdateClearHint";

    std::function<std::vector<int>()> findHintElementIds;

    void fields(auto&&) const {}
};

struct DisableClearHint {
    static constexpr std::string_view typeName = "DisableClearHint";
    void fields(auto&&) const {}
};
