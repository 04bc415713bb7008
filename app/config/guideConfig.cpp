/*
 * Turns the tutorial's table into a list of guides and decides whether a guide fits a situation.
 * `readGuides` goes down from guide to condition and steps, and from a step to its highlights,
 * item, event and panel, with one small reader for each. All of them share one `Faults`, so a
 * wrong value is noted there while reading goes on. `checkMoment` then compares each guide with
 * those before it, using the same `Guide::fits` that takes a screen's report.
 */
#include "app/config/guideConfig.h"

#include "app/config/dataTable.h"
#include "app/game/levels/shortForms.h"

#include <algorithm>
#include <stdexcept>

namespace {

// One row more than players see, since a vine's root may stand below the board.
constexpr BoardSize LARGEST_BOARD{10, 9};

// The events, and which of their arguments each one needs.
constexpr struct {
    // The table names an event by this type's `name`.
    EventType<GuideArgs> type;
    // An argument that is marked here is read from the table; the others stay 0.
    bool hasCity = false, hasBuilding = false, hasStage = false;
} EVENTS[] = {{eventType::click_build_button},
              {eventType::click_diary_button},
              {.type = eventType::click_build_panel_icon, .hasBuilding = true, .hasStage = true},
              {eventType::click_diary_close_button},
              {.type = eventType::click_build_complete_button, .hasBuilding = true},
              {.type = eventType::click_gift_bubble_button, .hasCity = true},
              {eventType::click_five_level_one_panel_close_button}};

// Reads cells in the short form that level designs use. Wrong ones are logged as faults and read as none.
template <typename Parse>
auto readCells(Properties& table, std::string_view key, Parse parse) {
    // Both an empty text and a wrong one end at the last line, with an empty result. That result
    // has whatever type `parse` returns, so the same code serves a single cell and a list of
    // cells.
    const std::string text = table.text(key);
    try {
        if (!text.empty())
            return parse(text, LARGEST_BOARD);
    } catch (const std::invalid_argument& wrong) {
        table.fault(key, wrong.what());
    }
    return decltype(parse(text, LARGEST_BOARD)){};
}

std::optional<GridPos> readCell(Properties& table, std::string_view key) {
    // A default `GridPos` stands for "no cell" here, so a missing text and a faulty one both give
    // an empty optional.
    const GridPos grid = readCells(table, key, parseCell);
    return grid == GridPos{} ? std::nullopt : std::optional(grid);
}

std::optional<Rect> readRect(Properties& table, std::string_view key) {
    const SourceValue* const value = table.find(key);
    if (!value)
        return std::nullopt;
    // A missing rectangle is allowed and isn't logged; one that isn't four numbers is a fault.
    if (!value->isNumbers(4)) {
        table.fault(*value, "[x, y, width, height] is needed here");
        return std::nullopt;
    }
    return Rect{value->items[0].number, value->items[1].number, value->items[2].number,
                value->items[3].number};
}

HighLight readHighLight(const SourceValue& value, Faults& faults) {
    using enum HighLightType;
    Properties table(value, faults);
    HighLight highLight{.type = table.member<HighLightType>("type")};
    // The type decides which fields are read. A tag needs `tag`, the whole board needs nothing,
    // and all other types need `grids`.
    if (highLight.type == HIGH_LIGHT_BY_TAG)
        highLight.tag = table.member<highLightTag::Tag>("tag");
    else if (highLight.type != HIGH_LIGHT_TERRAIN && table.demand("grids"))
        highLight.grids = readCells(table, "grids", parseCells);
    // For the other types `clickGrids` stays empty, which leaves every highlighted cell open to
    // taps.
    if (highLight.type == HIGH_LIGHT_BY_GRIDS)
        highLight.clickGrids = readCells(table, "clickGrids", parseCells);
    highLight.rect = readRect(table, "rect");
    return highLight;
}

UseProp readUseProp(const SourceValue& value, Faults& faults) {
    Properties table(value, faults);
    UseProp use{.type = table.member<GuideProp>("type"), .isResumeAfterUse = table.truth("isResumeAfterUse")};
    switch (use.type) {
    case GuideProp::PROP_CHONGPAI:
        for (const SourceValue& pair : table.list("exchangePairs")) {
            try {
                // Each pair is parsed on its own, so a wrong one is left out and the others still
                // count.
                const auto [from, to] = parseMove(pair.text, LARGEST_BOARD);
                use.exchangePairs.push_back({from, to});
            } catch (const std::invalid_argument& wrong) {
                table.fault(pair, wrong.what());
            }
        }
        break;
    case GuideProp::PROP_HUOJIAN:
        use.column = table.whole("column", 1, LARGEST_BOARD.columns);
        break;
    default:
        // The result isn't used, because `readCells` fetches the text itself and takes an empty
        // one without complaint. This call is there for the sake of a missing `grid`.
        table.demand("grid");
        use.grid = readCells(table, "grid", parseCell);
    }
    return use;
}

std::optional<GuideStep::Event> readEvent(const SourceValue& value, Faults& faults) {
    constexpr int MOST = 100;
    Properties table(value, faults);
    const std::string name = table.text("type");
    const auto* const event =
        std::ranges::find_if(EVENTS, [&](const auto& known) { return known.type.name == name; });
    // The step then goes on without an event; the rest of it is kept.
    if (event == std::end(EVENTS)) {
        table.fault("type", "\"" + name + "\" is no event for guides");
        return std::nullopt;
    }
    const SourceValue* const found = table.find("args");
    // Stands in for missing `args`, so that an event without arguments can leave them out. It
    // carries the line of the event for the faults.
    const SourceValue none{.kind = SourceValue::Kind::TABLE, .line = value.line};
    Properties args(found ? *found : none, faults);
    // For example, `click_build_panel_icon` reads `buildingId` and `buildingLevel`, each from 1 to
    // 100, and leaves `mapId` at 0.
    return GuideStep::Event{event->type,
                            {.mapId = event->hasCity ? args.whole("mapId", 1, MOST) : 0,
                             .buildingId = event->hasBuilding ? args.whole("buildingId", 1, MOST) : 0,
                             .buildingLevel = event->hasStage ? args.whole("buildingLevel", 1, MOST) : 0}};
}

PanelSpec readPanel(const SourceValue& value, Faults& faults) {
    Properties table(value, faults);
    PanelSpec panel{.path = table.text("path")};
    // Without this key `city` stays empty, and the panel shows its layout alone.
    if (const SourceValue* found = table.find("city")) {
        Properties city(*found, faults);
        panel.city = PanelSpec::City{city.text("parent"), city.whole("mapId", 1, 100)};
    }
    return panel;
}

GuideStep readStep(const SourceValue& value, Faults& faults) {
    Properties table(value, faults);
    // Without a value the darkness is 170 of 255.
    GuideStep step{.opacity = static_cast<double>(table.whole("oppcity", 0, 255, 170)),
                   .clickHighLight = table.truth("clickHighLight"),
                   .isSwallowTouch = table.truth("isSwallowTouch"),
                   .clickClear = readCell(table, "clickClear")};
    if (const SourceValue* found = table.find("panel"))
        step.panel = readPanel(*found, faults);
    for (const SourceValue& highLight : table.list("highLights"))
        step.highLights.push_back(readHighLight(highLight, faults));
    // An empty `finger` table is enough to point at the first highlight without an offset, since
    // both values have defaults.
    if (const SourceValue* found = table.find("finger")) {
        Properties finger(*found, faults);
        step.finger = GuideStep::Finger{finger.whole("highLightId", 1, 100, 1), finger.pair("offset", {})};
    }
    if (const SourceValue* found = table.find("autoGotoNext")) {
        Properties next(*found, faults);
        step.autoGotoNext = GuideStep::AutoGotoNext{next.number("delay", 0), readCell(next, "click")};
        // Read only when it is there: assigning any tag would fill the optional, and the step
        // would seem to wait for that part.
        if (next.find("until"))
            step.autoGotoNext->until = next.member<highLightTag::Tag>("until");
    }
    if (const SourceValue* found = table.find("useProp"))
        step.useProp = readUseProp(*found, faults);
    if (const SourceValue* found = table.find("event"))
        step.event = readEvent(*found, faults);
    // A rectangle that isn't four numbers is dropped, and the others are kept.
    for (const SourceValue& rect : table.list("clickRects"))
        if (rect.isNumbers(4))
            step.clickRects.push_back(
                {rect.items[0].number, rect.items[1].number, rect.items[2].number, rect.items[3].number});
        else
            table.fault(rect, "[x, y, width, height] is needed here");
    // This is only logged; the step keeps what was read.
    if (!step.clickHighLight && (step.useProp || step.clickClear || step.event))
        table.fault("clickHighLight", "only a tap on a highlight does something in the level or elsewhere");
    return step;
}

GuideCondition readCondition(Properties& guide, Faults& faults) {
    GuideCondition condition;
    const SourceValue* const value = guide.find("condition");
    if (!value)
        return condition;
    Properties table(*value, faults);
    // Pairs each key with the member that it fills, so a new whole number needs only a line here,
    // besides its member and its comparison in `Guide::fits`.
    for (const auto& [key, member] : {std::pair{"levelId", &GuideCondition::levelId},
                                      {"round", &GuideCondition::round},
                                      {"levelMapId", &GuideCondition::levelMapId},
                                      {"maxPassedLevelId", &GuideCondition::maxPassedLevelId},
                                      {"stageToBuild", &GuideCondition::stageToBuild}})
        if (table.has(key))
            condition.*member = table.whole(key, 0);
    if (table.has("isInfiniteMode"))
        condition.isInfiniteMode = table.truth("isInfiniteMode");
    if (table.has("isCanBuild"))
        condition.isCanBuild = table.truth("isCanBuild");
    return condition;
}

bool isOfMainScene(GuideTimePoint timePoint) {
    using enum GuideTimePoint;
    return timePoint == MAIN_SCENE_LOGIN || timePoint == MAIN_SCENE_VICTORY ||
           timePoint == MAIN_SCENE_AFTER_PLAY_STAR_ANIMATION;
}

// Finds guides that would block a screen for ever, and guides that could never start.
void checkMoment(Properties& table, const Guide& guide, const std::vector<Guide>& earlier) {
    using enum GuideTimePoint;
    if (guide.timePoint == GAME_END_ROUND || guide.timePoint == MAIN_SCENE_LOGIN ||
        guide.timePoint == MAIN_SCENE_VICTORY)
        table.fault("timePoint", "no screen announces this moment");
    // Asks only whether `isCanBuild` is given, be it true or false.
    if (isOfMainScene(guide.timePoint) && !guide.condition.isCanBuild)
        table.fault("condition", "without isCanBuild it blocks the build button");
    // True only for a `false` that was written down, since an empty optional doesn't equal
    // `false`. Screens leave this value empty outside an infinite run, so such a guide would never
    // fit.
    if (guide.condition.isInfiniteMode == false)
        table.fault("condition", "isInfiniteMode can only be true");
    // Treats this guide's demands as a situation. If an earlier guide asks for level 3 and this
    // one for level 3 in round 2, the earlier one fits whenever this one does. The other way round
    // is no fault, because round 2 isn't met by an empty round.
    for (const Guide& other : earlier)
        if (other.timePoint == guide.timePoint && other.fits(guide.condition))
            table.fault("condition", "an earlier guide takes this moment");
}

} // namespace

bool Guide::fits(const GuideCondition& situation) const {
    // A demand that the situation leaves empty isn't met: asked for level 3, only a reported 3
    // will do.
    const auto isRight = [](const auto& asked, const auto& told) { return !asked || asked == told; };
    return isRight(condition.levelId, situation.levelId) && isRight(condition.round, situation.round) &&
           isRight(condition.isInfiniteMode, situation.isInfiniteMode) &&
           isRight(condition.levelMapId, situation.levelMapId) &&
           isRight(condition.maxPassedLevelId, situation.maxPassedLevelId) &&
           isRight(condition.isCanBuild, situation.isCanBuild) &&
           isRight(condition.stageToBuild, situation.stageToBuild);
}

std::vector<Guide> readGuides(const SourceValue& table, Faults& faults) {
    std::vector<Guide> guides;
    for (const SourceValue& value : table.items) {
        Properties row(value, faults);
        Guide guide{.timePoint = row.member<GuideTimePoint>("timePoint"),
                    .condition = readCondition(row, faults)};
        for (const SourceValue& step : row.list("steps"))
            guide.steps.push_back(readStep(step, faults));
        // Must come before the guide is added, or it would be compared with itself and always
        // found taken.
        checkMoment(row, guide, guides);
        // Added whatever faults it has, since leaving it out would renumber all guides after it.
        guides.push_back(std::move(guide));
    }
    return guides;
}

void GuideConfig::read() {
    // The list is replaced as a whole. When the file can't be read, this function isn't run and
    // the old list stays.
    readTable("config/guideConfig.json",
              [this](const SourceValue& table, Faults& faults) { list = readGuides(table, faults); });
}
