#include "app/game/levels/levelReader.h"

#include "app/game/levels/designSection.h"
#include "app/game/levels/levelCheck.h"

#include <algorithm>

namespace {

using Json = nlohmann::json;

constexpr int MAX_SIZE = 9;
constexpr int MAX_GOALS = 4; // the panels have four places
constexpr int MAX_NUMBER = 1'000'000'000;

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

class LevelReader {
    // The parsers of short forms, bound to this board.
    auto on(auto parse, int rowsBelow = 0) const {
        return [parse, reach = BoardSize{size.rows + rowsBelow, size.columns}](std::string_view text) {
            return parse(text, reach);
        };
    }
    GridPos cell(DesignSection& section, const std::string& key) {
        return section.shortForm(key, on(parseCell));
    }
    // An absent key names no cells.
    std::vector<GridPos> cells(DesignSection& section, const std::string& key) {
        return section.shortForm(key, on(parseCells), true);
    }

public:
    explicit LevelReader(FaultList& list) : faults(list) {}

    LevelDesign read(const Json& root) {
        DesignSection file(root, "", faults);
        if (!readSize(file)) {
            file.ignoreRest(); // every cell would seem misplaced
            return {};
        }
        design.id = file.integer("id", 1, MAX_NUMBER);
        design.steps = file.integer("steps", 1, 999);
        readStars(file);
        readGoals(file);
        design.colors = readColors(file, "colors");
        if (const auto* difficulty = file.find("difficulty"))
            readDifficulty(*difficulty);
        readBoard(file);
        readSupply(file);
        design.gather = cells(file, "gather");
        std::sort(design.gather.begin(), design.gather.end());
        file.eachOf("gates", [&](const Json& gate, const std::string& place) {
            const auto [from, to] = readShortForm(gate, place, faults, on(parseMove));
            design.gates.push_back({from, to});
        });
        readBelts(file);
        file.eachOf("ropes", [&](const Json& value, const std::string& place) {
            DesignSection rope(value, place, faults);
            design.ropes.push_back(
                {cell(rope, "at"), rope.choice<DoorHeading>("heading", DoorHeading::LANDSCAPE)});
        });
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
        return std::move(design);
    }

private:
    bool readSize(DesignSection& file) {
        const auto* value = file.find("size");
        if (!value)
            return true;
        const auto isSide = [](const Json& side) {
            return side.is_number_integer() && side >= 1 && side <= MAX_SIZE;
        };
        if (!value->is_array() || value->size() != 2 || !isSide((*value)[0]) || !isSide((*value)[1])) {
            file.fault("size", "must be [rows, columns], each from 1 to 9");
            return false;
        }
        size = {(*value)[0].get<int>(), (*value)[1].get<int>()};
        design.rows = size.rows;
        design.columns = size.columns;
        return true;
    }

    void readStars(DesignSection& file) {
        const auto* value = file.find("stars");
        const auto isScore = [](const Json& score) {
            return score.is_number_integer() && score >= 0 && score <= MAX_NUMBER;
        };
        if (!value || !value->is_array() || value->size() != 3 ||
            !std::all_of(value->begin(), value->end(), isScore)) {
            file.fault("stars", "must list three scores");
            return;
        }
        design.stars = value->get<std::array<int, 3>>();
    }

    void readGoals(DesignSection& file) {
        file.eachOf("goals", [&](const Json& value, const std::string& place) {
            DesignSection section(value, place, faults);
            GoalSpec goal;
            goal.type = section.choice<GoalType>("type");
            goal.num = section.integer("num", 1, MAX_NUMBER);
            goal.color = section.choice<ElementColor>("color", ElementColor::NONE);
            goal.hp = section.integer("hp", 1, 999, 0);
            if (goal.type == GoalType::JEWEL && goal.color >= ElementColor::NONE)
                faults.add(place, "a goal of jewels needs their color");
            if (goal.type == GoalType::FENG_CHE && goal.hp == 0)
                faults.add(place, "a goal of windmills needs their hp, the number of blades");
            design.goals.push_back(goal);
        });
        if (design.goals.empty() || design.goals.size() > MAX_GOALS)
            file.fault("goals", "must list one to four goals");
    }

    std::vector<ElementColor> readColors(DesignSection& section, const std::string& key) {
        auto colors = section.choices<ElementColor>(key);
        auto sorted = colors;
        std::sort(sorted.begin(), sorted.end());
        if (colors.empty() || sorted.back() > ElementColor::PINK ||
            std::adjacent_find(sorted.begin(), sorted.end()) != sorted.end())
            section.fault(key, "must list the colours from RED to PINK that are in play, each once");
        return colors;
    }

    void readDifficulty(const Json& value) {
        DesignSection section(value, "difficulty", faults);
        LevelDifficulty difficulty;
        difficulty.expectedFailures = section.integer("expectedFailures", 0, 999);
        difficulty.sequence = section.has("sequence") ? readColors(section, "sequence") : design.colors;
        difficulty.initWeights = section.shortForm("init", parseWeights);
        difficulty.dropWeights = section.shortForm("drop", parseWeights);
        difficulty.afterFirstBuild = section.flag("afterFirstBuild");
        design.difficulty = std::move(difficulty);
    }

    // The keys that a type reads beyond type, color and hp.
    void readOwnKeys(DesignSection& section, ElementSpec& element) {
        switch (element.type) {
        case ElementType::JEWEL:
            element.random = section.flag("random");
            break;
        case ElementType::BOX:
        case ElementType::PIRATE_BOX:
            element.random = section.flag("random");
            element.weightsID = section.text("weightsID");
            break;
        case ElementType::BOSS:
            element.cast = readNested(section, "cast");
            if (!element.cast)
                section.fault("cast", "a boss needs an element to cast");
            break;
        case ElementType::HEDGEHOG:
            element.drop = readNested(section, "drop");
            break;
        case ElementType::DOOR:
            element.doorHeading = section.choice<DoorHeading>("heading", DoorHeading::LANDSCAPE);
            break;
        case ElementType::ROCK_DOOR:
            element.state = section.integer("state", 1, 6, element.state);
            break;
        case ElementType::KEY:
        case ElementType::LOCK:
            element.number = section.integer("number", 1, 999, element.number);
            break;
        case ElementType::GUN:
        case ElementType::WATER_GUN:
            element.heading = section.choice<HeadingType>("heading", HeadingType::LEFT);
            element.distance = section.integer("distance", 1, MAX_SIZE, element.distance);
            break;
        case ElementType::FIRECRACKER:
            element.isVertical = section.flag("isVertical");
            break;
        case ElementType::GOODS:
            element.goods = section.choice<GoodsType>("goods", GoodsType::NONE);
            element.cdkey = section.integer("cdkey", 1, MAX_NUMBER, element.cdkey);
            element.count = section.integer("count", 1, MAX_NUMBER, element.count);
            break;
        default:
            break;
        }
    }

    ElementSpec readElement(DesignSection& section) {
        ElementSpec element;
        const auto faultsBefore = faults.all().size();
        element.type = section.choice<ElementType>("type");
        if (faults.all().size() > faultsBefore) {
            section.ignoreRest(); // which keys are right depends on the type
            return element;
        }
        element.color = section.choice<ElementColor>("color", ElementColor::NONE);
        element.hp = section.integer("hp", 1, mostHp(element.type), 1);
        readOwnKeys(section, element);
        return element;
    }

    ElementSpec readElement(const Json& value, const std::string& place) {
        DesignSection section(value, place, faults);
        return readElement(section);
    }

    std::shared_ptr<const ElementSpec> readNested(DesignSection& section, const std::string& key) {
        const auto* value = section.find(key);
        return value ? std::make_shared<const ElementSpec>(readElement(*value, section.placeOf(key)))
                     : nullptr;
    }

    std::map<char, CellDesign> readLegend(DesignSection& file) {
        std::map<char, CellDesign> legend{{'.', {}}, {'_', {}}, {'#', {}}};
        legend['_'].startsEmpty = true;
        ElementSpec air;
        air.type = ElementType::AIR;
        legend['#'].elements = {air};

        file.eachEntry("legend", [&](const std::string& letter, const Json& stack, const std::string& place) {
            if (letter.size() != 1 || letter[0] <= ' ' || letter[0] > '~' || legend.contains(letter[0])) {
                faults.add(place, "must be one letter, digit or sign other than . _ #");
                return;
            }
            auto& cell = legend[letter[0]];
            if (!stack.is_array()) {
                faults.add(place, "must be a list of elements in brackets");
                return;
            }
            for (const auto& value : stack) {
                const auto element = readElement(value, place);
                if (element.type == ElementType::EMPTY)
                    cell.startsEmpty = true;
                else
                    cell.elements.push_back(element);
            }
        });
        return legend;
    }

    void readBoard(DesignSection& file) {
        const auto legend = readLegend(file);
        design.cells.resize(static_cast<size_t>(size.rows) * size.columns);
        int row = 0;
        file.eachOf("board", [&](const Json& value, const std::string&) {
            const auto place = "board, row " + std::to_string(++row);
            if (!value.is_string()) {
                faults.add(place, "must be a text");
                return;
            }
            design.drawing.push_back(value.get<std::string>());
            int column = 0;
            for (const char letter : design.drawing.back()) {
                if (letter == ' ')
                    continue;
                const auto entry = legend.find(letter);
                if (entry == legend.end())
                    faults.add(place, std::string("'") + letter + "' is not in the legend");
                else if (row <= size.rows && column < size.columns)
                    design.cells[static_cast<size_t>(row - 1) * size.columns + column] = entry->second;
                ++column;
            }
            if (column != size.columns)
                faults.add(place,
                           "has " + std::to_string(column) + " cells, not " + std::to_string(size.columns));
        });
        if (row != size.rows)
            file.fault("board", "has " + std::to_string(row) + " rows, not " + std::to_string(size.rows));
    }

    void readSupply(DesignSection& file) {
        file.eachOf(
            "supply",
            [&](const Json& value, const std::string& place) {
                DesignSection section(value, place, faults);
                SupplyPoint point;
                section.eachOf(
                    "options",
                    [&](const Json& option, const std::string& optionPlace) {
                        DesignSection keys(option, optionPlace, faults);
                        point.options.push_back({readElement(keys), keys.integer("min", 0, 999),
                                                 keys.integer("max", 0, 999),
                                                 keys.integer("weight", 0, 1'000'000)});
                    });
                section.eachOf(
                    "forced",
                    [&](const Json& element, const std::string& elementPlace) {
                        point.forced.push_back(readElement(element, elementPlace));
                    });
                if (!section.has("cells"))
                    section.fault("cells", "must name where the elements enter");
                for (const auto pos : cells(section, "cells")) {
                    point.pos = pos;
                    design.supply.push_back(point);
                }
            });
        const auto isBefore = [](const SupplyPoint& a, const SupplyPoint& b) { return a.pos < b.pos; };
        std::stable_sort(design.supply.begin(), design.supply.end(), isBefore);
        for (size_t index = 1; index < design.supply.size(); ++index)
            if (design.supply[index].pos == design.supply[index - 1].pos)
                file.fault("supply", "cell " + cellText(design.supply[index].pos) + " is named twice");
    }

    void readBelts(DesignSection& file) {
        file.eachOf(
            "belts",
            [&](const Json& value, const std::string& place) {
                DesignSection section(value, place, faults);
                BeltDesign belt;
                belt.cells = section.shortForm("path", on(parsePath));
                if (section.has("headMove") || section.has("tailMove")) {
                    belt.headMove = section.choice<Direction>("headMove");
                    belt.tailMove = section.choice<Direction>("tailMove");
                    if (*belt.headMove > Direction::UP || *belt.tailMove > Direction::UP)
                        faults.add(place, "a belt moves RIGHT, DOWN, LEFT or UP");
                }
                design.belts.push_back(std::move(belt));
            });
    }

    void readBears(const Json& value) {
        DesignSection section(value, "bears", faults);
        std::vector<BearDesign> bears;
        section.eachOf(
            "list",
            [&](const Json& entry, const std::string& place) {
                DesignSection bear(entry, place, faults);
                bears.push_back({cell(bear, "at"), bear.integer("number", 1, 3),
                                 bear.choice<DoorHeading>("heading", DoorHeading::PORTRAIT),
                                 bear.integer("hp", 1, 999, 1)});
            });
        section.eachOf("groups", [&](const Json& entry, const std::string& place) {
            auto& group = design.bearGroups.emplace_back();
            const auto isBear = [&](const Json& number) {
                return number.is_number_integer() && number >= 1 && number <= bears.size();
            };
            if (!entry.is_array() || !std::all_of(entry.begin(), entry.end(), isBear)) {
                faults.add(place, "must list positions in the list of bears, from 1");
                return;
            }
            for (const auto& number : entry) {
                group.push_back(bears[number.get<size_t>() - 1]);
            }
        });
        if (design.bearGroups.empty())
            section.fault("groups", "must list at least one group");
    }

    VineDesign readVine(const Json& value, const std::string& place) {
        DesignSection section(value, place, faults);
        return {section.shortForm("root", on(parseCell, 1)), section.integer("length", 1, size.rows + 1)};
    }

    void readVines(const Json& value) {
        DesignSection section(value, "vines", faults);
        section.eachOf(
            "start", [&](const Json& vine,
                         const std::string& place) { design.vines.push_back(readVine(vine, place)); });
        section.eachEntry("afterRound",
                          [&](const std::string& key, const Json& list, const std::string& place) {
                              const int round = readRound(key, place);
                              if (!list.is_array()) {
                                  faults.add(place, "must be a list in brackets");
                                  return;
                              }
                              for (const auto& vine : list) {
                                  design.newVines[round].push_back(readVine(vine, place));
                              }
                          });
    }

    int readRound(const std::string& key, const std::string& place) {
        const bool isNumber =
            !key.empty() && key.size() < 5 && key[0] != '0' &&
            std::all_of(key.begin(), key.end(), [](char sign) { return sign >= '0' && sign <= '9'; });
        if (!isNumber)
            faults.add(place, "must be the number of a round, from 1");
        return isNumber ? std::stoi(key) : 1;
    }

    void readStream(const Json& value) {
        DesignSection section(value, "stream", faults);
        StreamDesign stream;
        section.eachOf("entries", [&](const Json& entry, const std::string& place) {
            stream.entries.push_back(readShortForm(entry, place, faults, on(parseCell)));
        });
        if (stream.entries.empty())
            section.fault("entries", "must name where the water enters");
        stream.exit = cell(section, "exit");
        stream.nextLevel = section.integer("next", 1, MAX_NUMBER, 0);
        stream.rewardSteps = section.integer("rewardSteps", 0, 999, 0);
        if (const auto* special = section.find("special")) {
            DesignSection reward(*special, section.placeOf("special"), faults);
            stream.special = {reward.integer("limitSteps", 0, 999), reward.integer("rewardSteps", 0, 999)};
        }
        design.stream = std::move(stream);
    }

    GiftSpec readGift(const Json& value, const std::string& place) {
        DesignSection section(value, place, faults);
        return {section.choice<GiftType>("type"), section.integer("weight", 1, 1'000'000),
                section.integer("num", 0, 999, 0)};
    }

    void readGifts(DesignSection& file) {
        file.eachOf(
            "gifts", [&](const Json& gift,
                         const std::string& place) { design.gifts.push_back(readGift(gift, place)); });
        file.eachEntry("specialGifts",
                       [&](const std::string& name, const Json& list, const std::string& place) {
                           if (!list.is_array() || list.empty()) {
                               faults.add(place, "must list at least one gift");
                               return;
                           }
                           for (const auto& gift : list) {
                               design.specialGifts[name].push_back(readGift(gift, place));
                           }
                       });
    }

    void readForcedBombs(DesignSection& file) {
        file.eachEntry(
            "forcedBombs",
            [&](const std::string& key, const Json& value, const std::string& place) {
                DesignSection section(value, place, faults);
                ForcedBomb& bomb = design.forcedBombs[readRound(key, place)];
                bomb.type = section.choice<ElementType>("type", bomb.type);
                if (section.has("at"))
                    bomb.pos = cell(section, "at");
            });
    }

    std::vector<CellWeight> readCellWeights(DesignSection& file, const std::string& key) {
        std::vector<CellWeight> weights;
        file.eachOf(key, [&](const Json& value, const std::string& place) {
            DesignSection section(value, place, faults);
            const int weight = section.integer("weight", 0, 1'000'000);
            for (const auto pos : cells(section, "cells"))
                weights.push_back({pos, weight});
        });
        return weights;
    }

    FaultList& faults;
    LevelDesign design;
    BoardSize size;
};

} // namespace

LevelReading readLevelDesign(std::string_view text, const std::string& fileName) {
    FaultList faults(fileName);
    LevelDesign design;
    if (const auto root = parseDesignText(text, faults))
        design = LevelReader(faults).read(*root);
    // The pieces are looked at together only once each of them is sound.
    if (faults.all().empty())
        for (const auto& [place, reason] : checkLevelDesign(design))
            faults.add(place, reason);
    if (!faults.all().empty())
        return {nullptr, faults.all()};
    return {std::make_shared<const LevelDesign>(std::move(design)), {}};
}
