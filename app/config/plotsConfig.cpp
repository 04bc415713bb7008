/*
 * Turns the table of dialogues into `Plot` values, one list for each `PlotTime`. The constructor
 * of `Reader` first collects the expressions and the friends, because the dialogues name them and
 * are checked against them. One `Reader` serves all the lists and carries the numbering on from
 * one to the next. A dialogue with a fault is left out, while the others are kept.
 */
#include "app/config/plotsConfig.h"

#include "app/config/dataTable.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>

namespace {

constexpr double USUAL_SPEED = 30;
constexpr int MOST_LEVELS = 100'000;

std::vector<Vec2> readPlaces(Properties& person, std::string_view key) {
    std::vector<Vec2> places;
    for (const SourceValue& place : person.list(key))
        if (place.isNumbers(2))
            places.push_back({place.items[0].number, place.items[1].number});
        else
            person.fault(place, "expected [x, y]");
    return places;
}

class Reader {
public:
    Reader(Properties& table, Faults& heardFaults) : faults(heardFaults) {
        for (const SourceValue& name : table.list("expressions"))
            expressions.push_back(name.text);
        for (const SourceValue& entry : table.entries("actors")) {
            Properties person(entry, faults);
            people.push_back(
                {entry.key, readPlaces(person, "faces"), readPlaces(person, "expressionOffsets")});
        }
    }

    // The player's record refers to the numbers. So the later dialogues keep theirs when a faulty one is left
    // out, or when one with a name is added.
    std::vector<Plot> readPlots(const std::vector<SourceValue>& values) {
        std::vector<Plot> plots;
        for (const SourceValue& value : values) {
            // A fault that `readPlot` reports, even deep in a line or an actor, raises this
            // number, and so the comparison below finds it. Faults from the constructor are
            // counted already and cost no dialogue.
            const size_t faultsBefore = faults.lines.size();
            Plot plot = readPlot(value);
            // Numbered before the check: of three dialogues without a name, the second of them
            // faulty, 1 and 3 remain.
            if (plot.name.empty())
                plot.plotId = ++lastPlotId;
            if (faults.lines.size() == faultsBefore)
                plots.push_back(std::move(plot));
        }
        return plots;
    }

private:
    struct Person {
        std::string name;
        std::vector<Vec2> faces;
        std::vector<Vec2> expressionOffsets;
    };

    Plot readPlot(const SourceValue& value) {
        Properties entry(value, faults);
        Plot plot;
        plot.name = entry.text("name");
        plot.maxPassedLevelId = entry.whole("maxPassedLevelId", 0, MOST_LEVELS);
        for (const auto& [side, actor] : {std::pair("left", &plot.left), {"right", &plot.right}}) {
            if (const SourceValue* stands = entry.find(side)) {
                Properties who(*stands, faults);
                *actor = readActor(who);
            }
        }
        for (const SourceValue& line : entry.list("dialogues"))
            plot.dialogues.push_back(readLine(line));
        return plot;
    }

    PlotActor readActor(Properties& entry) {
        const std::string name = entry.text("actor");
        const auto found = std::ranges::find(people, name, &Person::name);
        if (found == people.end()) {
            entry.fault("actor", "names nobody");
            entry.ignoreRest();
            return {};
        }
        // A friend without `faces` still has picture 1, with the default `Vec2()` as forehead.
        // Otherwise the limit is the number of faces, because `face - 1` is an index below: face 2
        // takes `faces[1]`.
        const int face = entry.whole("face", 1, std::max(1, static_cast<int>(found->faces.size())));
        return {static_cast<int>(found - people.begin()) + 1,
                fmt::format("ui/story/newStoryMode/res/NewStoryMode_{}{}.png", name, face),
                found->faces.empty() ? Vec2() : found->faces[static_cast<size_t>(face) - 1]};
    }

    PlotLine readLine(const SourceValue& value) {
        Properties entry(value, faults);
        PlotLine line{readActor(entry), entry.text("english"), entry.text("chinese"), entry.truth("bounces")};
        // Number 0 must stop here, because the number less one is an index into `people` further
        // down.
        if (!entry.has("expression") || line.actor.id == 0)
            return line;
        line.expression = entry.text("expression");
        const auto found = std::ranges::find(expressions, line.expression);
        if (found == expressions.end()) {
            entry.fault("expression", "names none of them");
            return line;
        }
        const auto& offsets = people[static_cast<size_t>(line.actor.id) - 1].expressionOffsets;
        const auto index = static_cast<size_t>(found - expressions.begin());
        // The third expression takes the friend's third offset: a forehead at (100, 200) and an
        // offset of (5, -10) give (105, 190). Where the friend has fewer offsets, the forehead
        // itself is the place.
        line.expressionPlace = line.actor.forehead + (index < offsets.size() ? offsets[index] : Vec2());
        return line;
    }

    Faults& faults;
    std::vector<std::string> expressions;
    std::vector<Person> people;
    int lastPlotId = 0;
};

} // namespace

void PlotsConfig::read() {
    readTable("config/plotsConfig.json", [this](const SourceValue& value, Faults& faults) {
        Properties table(value, faults);
        speechSpeed = table.number("speechSpeed", USUAL_SPEED);
        if (speechSpeed <= 0)
            speechSpeed = USUAL_SPEED;
        Reader reader(table, faults);
        const SourceValue* const times = table.demand("plots");
        if (!times)
            return;
        Properties lists(*times, faults);
        // The order of `enumKeys<PlotTime>` decides the numbers: with four nameless dialogues in
        // the first list, the second list starts at 5. `PlotTime` begins at 1, hence the index
        // less one.
        for (const auto& [time, key] : enumKeys<PlotTime>)
            plots[static_cast<size_t>(time) - 1] = reader.readPlots(lists.list(key));
    });
}
