/*
 * Turns the text of one level file into a LevelDesign or a list of faults. readLevelDesign runs
 * three stages, parsing, reading and checking, and a later stage starts only while the fault list
 * is still empty. LevelReader does the middle stage: it fills one design member key by key and
 * shares one Faults list with the Properties sections it opens. A wrong value is noted there and
 * reading goes on, so a single run can report several mistakes. The size of the board has to be
 * read before the rest, because cell texts and the drawing are measured against it.
 */
#include "app/game/levels/levelReader.h"

#include "app/game/levels/levelCheck.h"
#include "app/game/levels/shortForms.h"
#include "base/dataFile.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

namespace {

constexpr int MAX_SIZE = 9;
constexpr int MAX_GOALS = 4; // the display has room for four
// Fits into a 32-bit int, whose largest value is 2,147,483,647, so a number that passed a range
// check with this limit can be cast to int without loss.
constexpr int MAX_NUMBER = 1'000'000'000;

// Gives readElement the upper limit for the key "hp". A type without a case of its own may have up
// to 999, so a new type with fewer stages needs a case here.
int mostHp(ElementType type) {
    switch (type) {
    case ElementType::ICE:
        return 3;
    case ElementType::SNOW:
    case ElementType::FENG_CHE:
        return 5;
    default:
        return 999;
    }
}

// Good for one file only, since read moves the design out at the end. The list of faults belongs
// to the caller and must outlive the reader.
class LevelReader {
    // Binds a parser of short forms to the size of this board.
    auto on(auto parse, int rowsBelow = 0) const {
        // The size is copied when on() is called, so on() must not run before readSize. With 9
        // rows and rowsBelow 1, a cell in row 10 is still accepted.
        return [parse, reach = BoardSize{size.rows + rowsBelow, size.columns}](std::string_view text) {
            return parse(text, reach);
        };
    }
    // `parse` is one of the functions of shortForms.h.
    auto readShortForm(const SourceValue& value, auto parse) {
        // The call in decltype is never run, it only names the parser's result type. When the
        // parser throws, nothing is assigned, so the caller gets this empty value beside the new
        // fault.
        decltype(parse("")) result{};
        try {
            if (value.isText())
                result = parse(value.text);
            else
                faults.add(value, "should be a text");
        } catch (const std::invalid_argument& error) {
            // The parsers know only the text, so the key is put in front here. For the key "at"
            // with the text "12:1" on a full board the fault reads "at: cell 12:1 lies outside the
            // board of 9 rows and 9 columns".
            faults.add(value, (value.key.empty() ? "" : value.key + ": ") + error.what());
        }
        return result;
    }
    // Callers need no null check: when demand finds nothing, they get the empty result of the
    // parser, such as a list without cells.
    auto shortForm(Properties& section, std::string_view key, auto parse) {
        const SourceValue* value = section.demand(key);
        return value ? readShortForm(*value, parse) : decltype(parse("")){};
    }
    GridPos cell(Properties& section, std::string_view key) { return shortForm(section, key, on(parseCell)); }
    // Without this key there are no cells.
    std::vector<GridPos> cells(Properties& section, std::string_view key) {
        return section.has(key) ? shortForm(section, key, on(parseCells)) : std::vector<GridPos>();
    }

public:
    explicit LevelReader(Faults& list) : faults(list) {}

    // The order matters in two places: readSize sets the limits that on() and readBoard use, and
    // the colors must be there before readDifficulty, which may fall back on them. The result may
    // be incomplete, so the caller has to look at the faults before using it.
    LevelDesign read(const SourceValue& root) {
        Properties file(root, faults);
        if (!readSize(file)) {
            file.ignoreRest(); // otherwise every cell would be reported as a mistake
            return {};
        }
        design.id = file.whole("id", 1, MAX_NUMBER);
        design.steps = file.whole("steps", 1, 999);
        readStars(file);
        readGoals(file);
        design.colors = readColors(file, "colors");
        if (const auto* difficulty = file.find("difficulty"))
            readDifficulty(*difficulty);
        readBoard(file);
        readSupply(file);
        design.gather = cells(file, "gather");
        // Sorting gives up the order in which the text named the cells, whereas bossBlackList
        // keeps it.
        std::sort(design.gather.begin(), design.gather.end());
        for (const SourceValue& gate : file.list("gates")) {
            // A refused text still adds a gate between two default cells. It can't get out,
            // because readLevelDesign drops the design as soon as there is a fault.
            const auto [from, to] = readShortForm(gate, on(parseMove));
            design.gates.push_back({from, to});
        }
        readBelts(file);
        for (const SourceValue& value : file.list("ropes")) {
            Properties rope(value, faults);
            design.ropes.push_back(
                {cell(rope, "at"), rope.member<DoorHeading>("heading", DoorHeading::LANDSCAPE)});
        }
        if (const auto* bears = file.find("bears"))
            readBears(*bears);
        if (const auto* vines = file.find("vines"))
            readVines(*vines);
        if (const auto* stream = file.find("stream"))
            readStream(*stream);
        readGifts(file);
        design.bossBlackList = cells(file, "bossBlackList");
        readForcedBombs(file);
        design.eggWeights = readCellWeights(file, "eggWeights");
        design.satchelWeights = readCellWeights(file, "satchelWeights");
        // A member is not moved by a plain return, so without std::move the whole design would be
        // copied.
        return std::move(design);
    }

private:
    // Returns false only for a wrong size. A missing one is allowed and leaves the 9 rows and 9
    // columns with which BoardSize starts.
    bool readSize(Properties& file) {
        const auto* value = file.find("size");
        if (!value)
            return true;
        // The test for two numbers must come first, because the others read items 0 and 1.
        if (!value->isNumbers(2) || !value->items[0].isWhole(1, MAX_SIZE) ||
            !value->items[1].isWhole(1, MAX_SIZE)) {
            file.fault("size", "should be [rows, columns], each from 1 to 9");
            return false;
        }
        size = {static_cast<int>(value->items[0].number), static_cast<int>(value->items[1].number)};
        design.rows = size.rows;
        design.columns = size.columns;
        return true;
    }

    void readStars(Properties& file) {
        const auto& scores = file.list("stars");
        // The count is compared before the copy below, which writes one star for each score and
        // has no limit of its own.
        if (scores.size() != design.stars.size() || !std::ranges::all_of(scores, isScore))
            return file.fault("stars", "should list three scores");
        std::ranges::transform(scores, design.stars.begin(),
                               [](const SourceValue& score) { return static_cast<int>(score.number); });
    }
    static bool isScore(const SourceValue& value) { return value.isWhole(0, MAX_NUMBER); }

    void readGoals(Properties& file) {
        for (const SourceValue& value : file.list("goals")) {
            Properties section(value, faults);
            GoalSpec goal;
            goal.type = section.member<GoalType>("type");
            goal.num = section.whole("num", 1, MAX_NUMBER);
            goal.color = section.member<ElementColor>("color", ElementColor::NONE);
            // The fallback 0 lies outside the allowed 1 to 999, which lets the test for windmills
            // below recognize a goal without hp.
            goal.hp = section.whole("hp", 1, 999, 0);
            // Refuses NONE and also each color declared after it, so this test depends on the
            // order of the enum.
            if (goal.type == GoalType::JEWEL && goal.color >= ElementColor::NONE)
                faults.add(value, "a goal of jewels needs their color");
            if (goal.type == GoalType::FENG_CHE && goal.hp == 0)
                faults.add(value, "a goal of windmills needs their hp, the number of blades");
            design.goals.push_back(goal);
        }
        if (design.goals.empty() || design.goals.size() > MAX_GOALS)
            file.fault("goals", "should list one to four goals");
    }

    // Checks a sorted copy, so the result keeps the order of the file. Sorting puts the greatest
    // color last and equal ones side by side: RED, PINK, RED becomes RED, RED, PINK, where
    // adjacent_find meets the pair. The test for an empty list must stay first, since back() needs
    // an element.
    std::vector<ElementColor> readColors(Properties& section, std::string_view key) {
        auto colors = section.members<ElementColor>(key);
        auto sorted = colors;
        std::sort(sorted.begin(), sorted.end());
        if (colors.empty() || sorted.back() > ElementColor::PINK ||
            std::adjacent_find(sorted.begin(), sorted.end()) != sorted.end())
            section.fault(key, "should list the colours from RED to PINK that are in play, each once");
        return colors;
    }

    void readDifficulty(const SourceValue& value) {
        Properties section(value, faults);
        LevelDifficulty difficulty;
        difficulty.expectedFailures = section.whole("expectedFailures", 0, 999);
        // A difficulty without a sequence takes over the colors of the level, which read has
        // stored by then.
        difficulty.sequence = section.has("sequence") ? readColors(section, "sequence") : design.colors;
        // Weights don't depend on the board, so this parser is passed without on().
        difficulty.initWeights = shortForm(section, "init", parseWeights);
        difficulty.dropWeights = shortForm(section, "drop", parseWeights);
        design.difficulty = std::move(difficulty);
    }

    // Reads the keys that only some types have.
    void readOwnKeys(Properties& section, ElementSpec& element) {
        // The type must be set before this call, since it decides which keys are asked for. Where
        // a field is passed as its own fallback, as with state or number, the default of
        // ElementSpec stays when the key is missing.
        switch (element.type) {
        case ElementType::JEWEL:
            element.random = section.truth("random");
            break;
        case ElementType::BOX:
        case ElementType::PIRATE_BOX:
            element.random = section.truth("random");
            element.weightsID = section.text("weightsID");
            break;
        case ElementType::BOSS:
            // This leads back into readElement, so the element that is cast may have keys of its
            // own, and a boss inside a boss needs a "cast" as well.
            element.cast = readNested(section, "cast");
            if (!element.cast)
                section.fault("cast", "a boss needs an element to cast");
            break;
        case ElementType::HEDGEHOG:
            element.drop = readNested(section, "drop");
            break;
        case ElementType::DOOR:
            element.doorHeading = section.member<DoorHeading>("heading", DoorHeading::LANDSCAPE);
            break;
        case ElementType::ROCK_DOOR:
            element.state = section.whole("state", 1, 6, element.state);
            break;
        case ElementType::KEY:
        case ElementType::LOCK:
            // There is room for one digit only.
            element.number = section.whole("number", 1, 9, element.number);
            break;
        case ElementType::GUN:
        case ElementType::WATER_GUN:
            element.heading = section.member<HeadingType>("heading", HeadingType::LEFT);
            element.distance = section.whole("distance", 1, MAX_SIZE, element.distance);
            break;
        case ElementType::FIRECRACKER:
            element.isVertical = section.truth("isVertical");
            break;
        case ElementType::GOODS:
            element.goods = section.member<GoodsType>("goods", GoodsType::NONE);
            element.cdkey = section.whole("cdkey", 1, MAX_NUMBER, element.cdkey);
            element.count = section.whole("count", 1, MAX_NUMBER, element.count);
            break;
        default:
            break;
        }
    }

    // Works on a section that the caller has opened, so the caller can go on reading other keys
    // from it, as readSupply does with "min", "max" and "weight".
    ElementSpec readElement(Properties& section) {
        ElementSpec element;
        // The value returned for the type doesn't tell whether it was read correctly, so the
        // number of faults before and after is compared. Faults from earlier elements don't
        // disturb this.
        const auto faultsBefore = faults.lines.size();
        element.type = section.member<ElementType>("type");
        if (faults.lines.size() > faultsBefore) {
            section.ignoreRest(); // the allowed keys depend on the type, so the others can't be checked
            return element;
        }
        element.color = section.member<ElementColor>("color", ElementColor::NONE);
        element.hp = section.whole("hp", 1, mostHp(element.type), 1);
        readOwnKeys(section, element);
        return element;
    }

    ElementSpec readElement(const SourceValue& value) {
        Properties section(value, faults);
        return readElement(section);
    }

    // Null stands for a missing key. For the "cast" of a boss that is a fault, while the "drop" of
    // a hedgehog may stay null.
    std::shared_ptr<const ElementSpec> readNested(Properties& section, std::string_view key) {
        const auto* value = section.find(key);
        return value ? std::make_shared<const ElementSpec>(readElement(*value)) : nullptr;
    }

    std::map<char, CellDesign> readLegend(Properties& file) {
        // Three signs have a fixed meaning: '.' is a cell with default values, '_' one that starts
        // empty, and '#' one that holds AIR. As they are in the map from the start, the test for
        // known letters below also keeps a file from redefining them.
        std::map<char, CellDesign> legend{{'.', {}}, {'_', {}}, {'#', {}}};
        legend['_'].startsEmpty = true;
        ElementSpec air;
        air.type = ElementType::AIR;
        legend['#'].elements = {air};

        for (const SourceValue& stack : file.entries("legend")) {
            const std::string& letter = stack.key;
            // The length is tested before letter[0] is used. The range takes the printable ASCII
            // signs without the blank, which readBoard skips and which could therefore never stand
            // for a cell.
            if (letter.size() != 1 || letter[0] <= ' ' || letter[0] > '~' || legend.contains(letter[0])) {
                faults.add(stack, fmt::format("\"{}\" should be one letter, digit or sign other than . _ #",
                                              letter));
                continue;
            }
            // The entry is created here, so a letter with an empty list is still known and means
            // the same as '.'.
            CellDesign& cell = legend[letter[0]];
            if (!stack.isList())
                faults.add(stack, fmt::format("\"{}\" should be a list of elements", letter));
            for (const SourceValue& value : stack.items) {
                const ElementSpec element = readElement(value);
                // EMPTY is turned into a flag of the cell and never becomes one of its elements.
                if (element.type == ElementType::EMPTY)
                    cell.startsEmpty = true;
                else
                    cell.elements.push_back(element);
            }
        }
        return legend;
    }

    void readBoard(Properties& file) {
        const auto legend = readLegend(file);
        // The cells lie row by row in one list, and those that the drawing doesn't reach keep
        // their default values.
        design.cells.resize(static_cast<size_t>(size.rows) * size.columns);
        int row = 0;
        for (const SourceValue& value : file.list("board")) {
            ++row;
            if (!value.isText())
                faults.add(value, "a row of the board should be a text");
            design.drawing.push_back(value.text);
            int column = 0;
            for (const char letter : value.text) {
                // Blanks only space out the drawing and don't count as cells.
                if (letter == ' ')
                    continue;
                const auto entry = legend.find(letter);
                // Rows count from 1 here and columns from 0. On 9 columns the third cell of row 2
                // gets the index (2 - 1) * 9 + 2 = 11. The limits keep a row or column too many
                // from writing outside the list; the wrong count is reported further down.
                if (entry == legend.end())
                    faults.add(value, fmt::format("'{}' is not in the legend", letter));
                else if (row <= size.rows && column < size.columns)
                    design.cells[static_cast<size_t>(row - 1) * size.columns + column] = entry->second;
                // An unknown letter counts too, so one typing mistake doesn't also lead to a fault
                // about the length of the row.
                ++column;
            }
            if (column != size.columns)
                faults.add(value, fmt::format("row {} has {} cells, not {}", row, column, size.columns));
        }
        if (row != size.rows)
            file.fault("board", fmt::format("has {} rows, not {}", row, size.rows));
    }

    void readSupply(Properties& file) {
        for (const SourceValue& value : file.list("supply")) {
            Properties section(value, faults);
            SupplyPoint point;
            for (const SourceValue& option : section.list("options")) {
                Properties keys(option, faults);
                // Inside braces the values are computed from left to right, so readElement deals
                // with the type before the other three keys are read.
                point.options.push_back({readElement(keys), keys.whole("min", 0, 999),
                                         keys.whole("max", 0, 999), keys.whole("weight", 0, 1'000'000)});
            }
            for (const SourceValue& element : section.list("forced"))
                point.forced.push_back(readElement(element));
            // One entry can supply several cells, and each cell gets its own copy of the options
            // and forced elements.
            for (const GridPos pos : shortForm(section, "cells", on(parseCells))) {
                point.pos = pos;
                design.supply.push_back(point);
            }
        }
        const auto isBefore = [](const SupplyPoint& a, const SupplyPoint& b) { return a.pos < b.pos; };
        // Brings equal cells next to each other, so comparing neighbours is enough. parseCells
        // finds a repetition within one text, this one finds it between entries: "1:1-3" and "1:3"
        // leave 1:3 twice in a row.
        std::stable_sort(design.supply.begin(), design.supply.end(), isBefore);
        for (size_t index = 1; index < design.supply.size(); ++index)
            if (design.supply[index].pos == design.supply[index - 1].pos)
                file.fault("supply",
                           fmt::format("cell {} is named twice", cellText(design.supply[index].pos)));
    }

    void readBelts(Properties& file) {
        for (const SourceValue& value : file.list("belts")) {
            Properties section(value, faults);
            BeltDesign belt;
            belt.cells = shortForm(section, "path", on(parsePath));
            // One of the two keys is enough to have both read, and neither has a fallback, so a
            // belt names both moves or none.
            if (section.has("headMove") || section.has("tailMove")) {
                belt.headMove = section.member<Direction>("headMove");
                belt.tailMove = section.member<Direction>("tailMove");
                // Relies on UP being the last of the four plain directions in the enum.
                if (*belt.headMove > Direction::UP || *belt.tailMove > Direction::UP)
                    faults.add(value, "a belt moves RIGHT, DOWN, LEFT or UP");
            }
            design.belts.push_back(std::move(belt));
        }
    }

    // The bears are read first, because the groups refer to them by position. A group gets copies,
    // so one bear may appear in several groups.
    void readBears(const SourceValue& value) {
        Properties section(value, faults);
        std::vector<BearDesign> bears;
        for (const SourceValue& entry : section.list("list")) {
            Properties bear(entry, faults);
            bears.push_back({cell(bear, "at"), bear.whole("number", 1, 3),
                             bear.member<DoorHeading>("heading", DoorHeading::PORTRAIT),
                             bear.whole("hp", 1, 999, 1)});
        }
        // With three bears the numbers 1 to 3 are accepted.
        const auto isBear = [count = static_cast<int>(bears.size())](const SourceValue& number) {
            return number.isWhole(1, count);
        };
        for (const SourceValue& entry : section.list("groups")) {
            // The group is added before it is checked, so a refused one still counts and the fault
            // about missing groups is not reported on top.
            auto& group = design.bearGroups.emplace_back();
            if (!entry.isList() || !std::ranges::all_of(entry.items, isBear)) {
                faults.add(entry, "a group lists positions in the list of bears, from 1");
                continue;
            }
            // Positions count from 1 in the file and from 0 in the vector, so number 1 takes
            // bears[0].
            for (const SourceValue& number : entry.items)
                group.push_back(bears[static_cast<size_t>(number.number) - 1]);
        }
        if (design.bearGroups.empty())
            section.fault("groups", "should list at least one group");
    }

    VineDesign readVine(const SourceValue& value) {
        Properties section(value, faults);
        // A root may lie one row below the board, and the length allows for that row too: with 9
        // rows both limits are 10.
        return {shortForm(section, "root", on(parseCell, 1)), section.whole("length", 1, size.rows + 1)};
    }

    void readVines(const SourceValue& value) {
        Properties section(value, faults);
        for (const SourceValue& vine : section.list("start"))
            design.vines.push_back(readVine(vine));
        for (const SourceValue& list : section.entries("afterRound")) {
            const int round = readRound(list);
            if (!list.isList())
                faults.add(list, "should be a list of vines");
            // A round enters newVines with its first vine, so an empty list leaves no entry.
            for (const SourceValue& vine : list.items)
                design.newVines[round].push_back(readVine(vine));
        }
    }

    // Reads the number of a round, which is the key of this entry.
    int readRound(const SourceValue& entry) {
        const std::string& key = entry.key;
        // Allows one to four digits without a leading zero, that is 1 to 9999, which std::stoi can
        // always convert. Refusing "07" also means that a round can be written in one way only.
        const bool isNumber = !key.empty() && key.size() < 5 && key[0] != '0' &&
                              std::ranges::all_of(key, [](char sign) { return sign >= '0' && sign <= '9'; });
        if (!isNumber)
            faults.add(entry, fmt::format("\"{}\" should be the number of a round, from 1", key));
        // A wrong key counts as round 1, so the contents of the entry are still read and their
        // faults reported as well.
        return isNumber ? std::stoi(key) : 1;
    }

    void readStream(const SourceValue& value) {
        Properties section(value, faults);
        StreamDesign stream;
        // A refused text adds a default cell, so the test below complains only about a list
        // without entries.
        for (const SourceValue& entry : section.list("entries"))
            stream.entries.push_back(readShortForm(entry, on(parseCell)));
        if (stream.entries.empty())
            section.fault("entries", "should name where the water enters");
        stream.exit = cell(section, "exit");
        // A written 0 is outside the range here, while for "rewardSteps" it means the same as
        // leaving out the key.
        stream.nextLevel = section.whole("next", 1, MAX_NUMBER, 0);
        stream.rewardSteps = section.whole("rewardSteps", 0, 999, 0);
        if (const auto* special = section.find("special")) {
            Properties reward(*special, faults);
            stream.special = {reward.whole("limitSteps", 0, 999), reward.whole("rewardSteps", 0, 999)};
        }
        design.stream = std::move(stream);
    }

    GiftSpec readGift(const SourceValue& value) {
        Properties section(value, faults);
        return {section.member<GiftType>("type"), section.whole("weight", 1, 1'000'000),
                section.whole("num", 0, 999, 0)};
    }

    void readGifts(Properties& file) {
        for (const SourceValue& gift : file.list("gifts"))
            design.gifts.push_back(readGift(gift));
        for (const SourceValue& list : file.entries("specialGifts")) {
            // Unlike a round in "afterRound", an empty list is a fault here.
            if (!list.isList() || list.items.empty())
                faults.add(list, fmt::format("\"{}\" should list at least one gift", list.key));
            for (const SourceValue& gift : list.items)
                design.specialGifts[list.key].push_back(readGift(gift));
        }
    }

    void readForcedBombs(Properties& file) {
        for (const SourceValue& value : file.entries("forcedBombs")) {
            Properties section(value, faults);
            // Creates the bomb with its default values if the round is new. Its type then serves
            // as the fallback, and without "at" the position stays as it is.
            ForcedBomb& bomb = design.forcedBombs[readRound(value)];
            bomb.type = section.member<ElementType>("type", bomb.type);
            if (section.has("at"))
                bomb.pos = cell(section, "at");
        }
    }

    std::vector<CellWeight> readCellWeights(Properties& file, std::string_view key) {
        std::vector<CellWeight> weights;
        for (const SourceValue& value : file.list(key)) {
            Properties section(value, faults);
            const int weight = section.whole("weight", 0, 1'000'000);
            // Each cell becomes an entry of its own with the weight of its group. A cell named by
            // two groups is kept twice here.
            for (const GridPos pos : cells(section, "cells"))
                weights.push_back({pos, weight});
        }
        return weights;
    }

    Faults& faults;
    LevelDesign design;
    // Stays 9 by 9 unless readSize finds another size.
    BoardSize size;
};

} // namespace

LevelReading readLevelDesign(std::string_view text, const std::string& fileName) {
    Faults faults(fileName);
    LevelDesign design;
    const SourceValue file = parseSource(text, faults);
    if (faults.lines.empty())
        design = LevelReader(faults).read(file);
    // Whether the parts fit together can only be checked when each of them is correct.
    if (faults.lines.empty())
        for (const auto& [place, reason] : checkLevelDesign(design))
            faults.add(0, fmt::format("{}: {}", place, reason));
    // Covers all three stages, so the design is null exactly when the list of faults has lines.
    if (!faults.lines.empty())
        return {nullptr, faults.lines};
    return {std::make_shared<const LevelDesign>(std::move(design)), {}};
}
