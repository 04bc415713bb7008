// The guides of the tutorial, from `config/guideConfig.json`: when each may start, and the steps that it
// plays.
//
// A guide's place in the list, from 1, is its name for ever: the player's record and the log know it by that.
// So new ones go to the end, and a faulty one keeps its place.
#pragma once

#include "app/boot/readAssets.h"
#include "app/config/highLightTag.h"
#include "app/event/eventType.h"
#include "app/game/define/gridPos.h"
#include "app/game/model/roundEnd.h"
#include "base/current.h"
#include "base/dataFile.h"
#include "base/geometry.h"

#include <optional>
#include <string>
#include <vector>

enum class GuideTimePoint {
    GAME_BEGIN_ROUND,
    GAME_END_ROUND,
    ENTER_LEVEL_PANEL,
    VICTORY_UI,
    MAIN_SCENE_LOGIN,
    MAIN_SCENE_VICTORY,
    MAIN_SCENE_AFTER_PLAY_STAR_ANIMATION,
    BUILD_PANEL,
    BUILD_PANEL_AFTER_BUILD,
    DIARY_PANEL_AFTER_CLOSE,
    BUILDING_COMPLETE_ANIMATION,
};

template <>
inline constexpr auto enumKeys<GuideTimePoint> = std::to_array<EnumKey<GuideTimePoint>>({
    {GuideTimePoint::GAME_BEGIN_ROUND, "gameBeginRound"},
    {GuideTimePoint::GAME_END_ROUND, "gameEndRound"},
    {GuideTimePoint::ENTER_LEVEL_PANEL, "enterLevelPanel"},
    {GuideTimePoint::VICTORY_UI, "victoryUI"},
    {GuideTimePoint::MAIN_SCENE_LOGIN, "mainScene_login"},
    {GuideTimePoint::MAIN_SCENE_VICTORY, "mainScene_victory"},
    {GuideTimePoint::MAIN_SCENE_AFTER_PLAY_STAR_ANIMATION, "mainScene_afterPlayStarAnimation"},
    {GuideTimePoint::BUILD_PANEL, "buildPanel"},
    {GuideTimePoint::BUILD_PANEL_AFTER_BUILD, "buildPanel_after_build"},
    {GuideTimePoint::DIARY_PANEL_AFTER_CLOSE, "diaryPanel_after_close"},
    {GuideTimePoint::BUILDING_COMPLETE_ANIMATION, "building_complete_animation"},
});

// What a screen reports about its situation, and what a guide demands of it. Whatever a guide leaves empty
// may be anything.
struct GuideCondition {
    std::optional<int> levelId;         // 0 during an infinite run
    std::optional<int> round;           // from 1 on
    std::optional<bool> isInfiniteMode; // reported only during an infinite run
    std::optional<int> levelMapId;      // the number of the level design in play
    std::optional<int> maxPassedLevelId;
    std::optional<bool> isCanBuild; // the stars are enough for the city's next building
    // Next stage of the first city's first building; 0 when it can't be begun now.
    std::optional<int> stageToBuild;
};

enum class HighLightType {
    HIGH_LIGHT_BY_TAG,
    HIGH_LIGHT_BY_GRIDS,
    HIGH_LIGHT_VINES,
    HIGH_LIGHT_BY_CLEAR, // all cells that a tap on the given cell would hit
    HIGH_LIGHT_TERRAIN,  // the whole board
};

template <>
inline constexpr auto enumKeys<HighLightType> = std::to_array<EnumKey<HighLightType>>({
    {HighLightType::HIGH_LIGHT_BY_TAG, "HIGH_LIGHT_BY_TAG"},
    {HighLightType::HIGH_LIGHT_BY_GRIDS, "HIGH_LIGHT_BY_GRIDS"},
    {HighLightType::HIGH_LIGHT_VINES, "HIGH_LIGHT_VINES"},
    {HighLightType::HIGH_LIGHT_BY_CLEAR, "HIGH_LIGHT_BY_CLEAR"},
    {HighLightType::HIGH_LIGHT_TERRAIN, "HIGH_LIGHT_TERRAIN"},
});

// The items that a guide may use. None is taken from the bag.
enum class GuideProp { PROP_CHONGPAI, PROP_JIAOHUAN, PROP_MUCHUI, PROP_HUOJIAN };

template <>
inline constexpr auto enumKeys<GuideProp> = std::to_array<EnumKey<GuideProp>>({
    {GuideProp::PROP_CHONGPAI, "PROP_CHONGPAI"},
    {GuideProp::PROP_JIAOHUAN, "PROP_JIAOHUAN"},
    {GuideProp::PROP_MUCHUI, "PROP_MUCHUI"},
    {GuideProp::PROP_HUOJIAN, "PROP_HUOJIAN"},
});

// What a step shows above the darkened screen, and where that can be tapped.
struct HighLight {
    HighLightType type{};
    highLightTag::Tag tag{};
    std::vector<GridPos> grids;
    std::vector<GridPos> clickGrids; // the cells among `grids` that can be tapped; when empty, all of them
    // The area to tap, from the highlighted thing's place; by default a cell, or the node's size.
    std::optional<Rect> rect;
};

struct UseProp {
    GuideProp type{};
    GridPos grid;                             // the target of a hammer, or the first cell of a switch
    int column = 0;                           // the target of a rocket
    std::vector<FixedExchange> exchangePairs; // the exchanges that a shuffle begins with
    bool isResumeAfterUse = false; // the player finishes using the item; the next step waits for that
};

struct PanelSpec {
    std::string path; // path of the layout; empty when the step has no panel
    // Shows a city, all finished, below the layout's part `parent`, or below the panel itself without a name.
    struct City {
        std::string parent;
        int mapId = 1;
    };
    std::optional<City> city;
};

// On what a step's event acts. Its receiver reads only what it needs.
struct GuideArgs {
    int mapId = 0; // number of the city
    int buildingId = 0;
    int buildingLevel = 0; // number of the stage
};

struct GuideStep {
    double opacity = 170; // how dark the rest of the screen becomes, from 0 to 255
    std::vector<HighLight> highLights;
    PanelSpec panel;

    struct Finger {
        int highLightId = 1; // number of the highlighted node that the finger points at, from 1 on
        Vec2 offset;
    };
    std::optional<Finger> finger;

    // What leads to the next step: the first of these that the step has. Without any, a tap anywhere does.
    struct AutoGotoNext {
        double delay = 0;
        std::optional<GridPos> click;
        std::optional<highLightTag::Tag> until; // ends the delay as soon as this part is shown
    };
    std::optional<AutoGotoNext> autoGotoNext;
    bool clickHighLight = false;
    std::vector<Rect> clickRects; // areas of the screen

    // What else a tap on a highlight does.
    bool isSwallowTouch = false; // what lies below the highlight doesn't get the tap
    std::optional<UseProp> useProp;
    std::optional<GridPos> clickClear;
    // Does what a button of the screen behind the guide does.
    struct Event {
        EventType<GuideArgs> type;
        GuideArgs args;
    };
    std::optional<Event> event;
};

struct Guide {
    GuideTimePoint timePoint{};
    GuideCondition condition;
    std::vector<GuideStep> steps;

    bool fits(const GuideCondition& situation) const;
};

// Faults in the table are logged. A faulty guide keeps its place in the list.
std::vector<Guide> readGuides(const SourceValue& table, Faults& faults);

class GuideConfig final : public Current<GuideConfig> {
public:
    const std::vector<Guide>& guides() const { return list; }

private:
    void read();

    std::vector<Guide> list;
    Connection reading = readAssets([this] { read(); });
};
inline GuideConfig& guideConfig() {
    return GuideConfig::alive();
}
