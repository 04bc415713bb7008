// Commands that clear elements, fire bombs and show scores.
#pragma once

#include "app/game/define/clearInfoType.h"
#include "app/game/define/commands/viewCommand.h"
#include "app/game/define/direction.h"
#include "app/game/define/elementColor.h"
#include "app/game/define/entityPtr.h"

#include <memory>
#include <optional>
#include <vector>

struct NormalClear {
    static constexpr std::string_view typeName = "NormalClear";

    EntityPtr entity;

    void fields(auto&& field) const { field("entity", entity); }
};

// The bomb that a large group leaves, and the jewels that gather into it.
struct GeneratedBombClear {
    ElementPtr bomb;
    ElementList jewels;
    int row = 0;
    int column = 0;

    void fields(auto&& field) const {
        field("bomb", bomb);
        field("jewels", jewels);
        field("row", row);
        field("column", column);
    }
};

// The tapped group goes.
struct LevelOneClear {
    static constexpr std::string_view typeName = "LevelOneClear";

    std::optional<GeneratedBombClear> generatedBombInfo;
    ElementList otherClearedElements;
    int totalNum = 0;

    void fields(auto&& field) const {
        field("generatedBombInfo", generatedBombInfo);
        field("otherClearedElements", otherClearedElements);
        field("totalNum", totalNum);
    }
};

struct ClearAll {
    static constexpr std::string_view typeName = "ClearAll";

    ElementList clearedElements;

    void fields(auto&& field) const { field("clearedElements", clearedElements); }
};

struct ShowScore {
    static constexpr std::string_view typeName = "ShowScore";

    int row = 0;
    int column = 0;
    int score = 0;
    ElementColor color = ElementColor::NONE;

    void fields(auto&& field) const {
        field("row", row);
        field("column", column);
        field("score", score);
        field("color", color);
    }
};

// Praise for a strong move.
struct AddSpecialScoreAnimation {
    static constexpr std::string_view typeName = "AddSpecialScoreAnimation";

    int rank = 0; // 1 to 4

    void fields(auto&& field) const { field("rank", rank); }
};

// Elements that recoil from a blast.
struct ShakenInfo {
    ElementList elements;
    Direction direction = Direction::RIGHT;

    void fields(auto&& field) const {
        field("elements", elements);
        field("direction", direction);
    }
};

struct IgniteBomb {
    static constexpr std::string_view typeName = "IgniteBomb";

    ElementPtr element;
    std::vector<ShakenInfo> shakenInfos;

    void fields(auto&& field) const {
        field("element", element);
        field("shakenInfos", shakenInfos);
    }
};

struct CombineBombsAndIgnite {
    static constexpr std::string_view typeName = "CombineBombsAndIgnite";

    ClearInfoType clearType = ClearInfoType::MORE_JEWEL;
    ElementPtr clickedElement;
    ElementPtr ignitedBomb; // the tapped bomb, as one of the group
    ElementList otherBombs; // these slide into it
    ElementList levelTwoClearedElements;
    std::vector<ShakenInfo> shakenInfos;

    void fields(auto&& field) const {
        field("clearType", clearType);
        field("clickedElement", clickedElement);
        field("ignitedBomb", ignitedBomb);
        field("otherBombs", otherBombs);
        field("levelTwoClearedElements", levelTwoClearedElements);
        field("shakenInfos", shakenInfos);
    }
};

// The elements that a ghost gets to, without what goes with them.
template <typename Stops>
ElementList elementsOf(const Stops& stops) {
    ElementList elements;
    for (const auto& stop : stops)
        elements.push_back(stop.element);
    return elements;
}

// A stop on the way of a ghost's arc.
struct GhostArcStop {
    ElementPtr element;
    ElementPtr convertedBomb = nullptr; // takes a jewel's place
    ElementList clearedElements = {};   // what else went in that cell
};

struct IgniteGhostAndBomb {
    static constexpr std::string_view typeName = "IgniteGhostAndBomb";

    ElementPtr ghost;
    std::vector<GhostArcStop> clearedElements;
    ElementList connectedBombs;

    void fields(auto&& field) const {
        field("ghost", ghost);
        field("clearedElements", elementsOf(clearedElements));
        field("connectedBombs", connectedBombs);
    }
};

// One chain of hops: what the view keeps of it, it finds again by this.
struct GhostHopChain {};

// An element that a ghost bomb hops to. Another one cleared in the same cell goes with it.
struct GhostTarget {
    ElementPtr element;
    ElementPtr extra = nullptr;
};

struct GhostJumpStart {
    static constexpr std::string_view typeName = "GhostJumpStart";

    ElementPtr ghost;
    std::vector<std::shared_ptr<GhostHopChain>> infos; // empty: the ghost bursts where it is
    std::vector<GhostTarget> clearedElements;

    void fields(auto&& field) const {
        field("ghost", ghost);
        field("clearedElements", elementsOf(clearedElements));
    }
};

struct GhostJump {
    static constexpr std::string_view typeName = "GhostJump";

    std::shared_ptr<GhostHopChain> info;
    GhostTarget target;
    int index = 0; // in its chain, from 1

    void fields(auto&& field) const {
        field("target", target.element);
        field("extra", target.extra);
        field("index", index);
    }
};

// The last hop of a chain.
struct GhostJumpEnd {
    static constexpr std::string_view typeName = "GhostJumpEnd";

    std::shared_ptr<GhostHopChain> info;
    GhostTarget target;
    int index = 0;

    void fields(auto&& field) const {
        field("target", target.element);
        field("extra", target.extra);
        field("index", index);
    }
};

// The ghosts of a tap that combines several, the first one leading; shared by the three commands that play
// them.
struct GhostGroup {
    ElementList ghosts;
};

struct MoreGhostStart {
    static constexpr std::string_view typeName = "MoreGhostStart";

    std::shared_ptr<GhostGroup> group;

    void fields(auto&& field) const { field("ghosts", group->ghosts); }
};

struct MoreGhostCombine {
    static constexpr std::string_view typeName = "MoreGhostCombine";

    std::shared_ptr<GhostGroup> group;

    void fields(auto&& field) const { field("ghosts", group->ghosts); }
};

struct MoreGhostClearAll {
    static constexpr std::string_view typeName = "MoreGhostClearAll";

    std::shared_ptr<GhostGroup> group;
    ElementList clearedElements;

    void fields(auto&& field) const {
        field("ghosts", group->ghosts);
        field("clearedElements", clearedElements);
    }
};

// The item that makes a jewel a bomb.
struct ConvertJewelToBomb {
    static constexpr std::string_view typeName = "ConvertJewelToBomb";

    ElementPtr jewel;
    ElementPtr bomb;

    void fields(auto&& field) const {
        field("jewel", jewel);
        field("bomb", bomb);
    }
};

struct FinalConvert {
    ElementPtr jewel;
    ElementPtr bomb;

    void fields(auto&& field) const {
        field("jewel", jewel);
        field("bomb", bomb);
    }
};

// The steps left of a won level become bombs.
struct FinalConvertBombs {
    static constexpr std::string_view typeName = "FinalConvertBombs";

    std::vector<FinalConvert> converts;
    int remainRound = 0;

    void fields(auto&& field) const {
        field("converts", converts);
        field("remainRound", remainRound);
    }
};
