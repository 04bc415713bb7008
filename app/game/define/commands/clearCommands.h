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

// The bomb that a large group leaves, and the jewels that fly together to form it.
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

// Clears the tapped group.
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

    int row = 1;
    int column = 1;
    int score = 0;
    ElementColor color = ElementColor::NONE;
    bool isSmall = false;
    double delay = 0; // seconds until the number appears; the points count at once

    void fields(auto&& field) const {
        field("row", row);
        field("column", column);
        field("score", score);
        field("color", color);
        field("isSmall", isSmall);
        field("delay", delay);
    }
};

// Praises a strong move.
struct AddSpecialScoreAnimation {
    static constexpr std::string_view typeName = "AddSpecialScoreAnimation";

    int rank = 0; // 1 to 4

    void fields(auto&& field) const { field("rank", rank); }
};

// Elements that jump away from a blast and come back.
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
    ElementPtr ignitedBomb; // the tapped bomb, as a member of the group
    ElementList otherBombs; // these slide into the tapped bomb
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

// The elements where a ghost's lightning stops, without those that are cleared with them.
template <typename Stops>
ElementList elementsOf(const Stops& stops) {
    ElementList elements;
    for (const auto& stop : stops)
        elements.push_back(stop.element);
    return elements;
}

// One stop of the lightning between a ghost and other bombs.
struct GhostArcStop {
    ElementPtr element;
    ElementPtr convertedBomb = nullptr; // replaces the jewel
    ElementList clearedElements = {};   // what else was cleared in the same cell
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

// Identifies one chain of jumps, so that the view can find what belongs to it.
struct GhostHopChain {};

// An element to which a ghost's lightning jumps. `extra` is another one that is cleared in the same cell.
struct GhostTarget {
    ElementPtr element;
    ElementPtr extra = nullptr;
};

struct GhostJumpStart {
    static constexpr std::string_view typeName = "GhostJumpStart";

    ElementPtr ghost;
    std::vector<std::shared_ptr<GhostHopChain>> infos; // without chains, the ghost bursts where it is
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
    int index = 0; // position in its chain, from 1 on

    void fields(auto&& field) const {
        field("target", target.element);
        field("extra", target.extra);
        field("index", index);
    }
};

// Ends a chain after its last jump.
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

// The ghosts of a tap that combines several; the first one leads. Three commands share this object.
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

// Turns a jewel into a bomb, for the player's item.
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

// Turns the remaining steps of a won level into bombs.
struct FinalConvertBombs {
    static constexpr std::string_view typeName = "FinalConvertBombs";

    std::vector<FinalConvert> converts;
    int remainRound = 0;

    void fields(auto&& field) const {
        field("converts", converts);
        field("remainRound", remainRound);
    }
};
