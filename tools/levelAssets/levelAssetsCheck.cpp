#include "tools/levelAssets/levelAssetsCheck.h"

#include "app/game/levels/shortForms.h"
#include "app/game/model/goal.h"
#include "tools/levelAssets/levelFiles.h"
#include "tools/levelAssets/peapodTraps.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <map>
#include <set>

namespace {

using Path = std::filesystem::path;
using Faults = std::vector<std::string>;
using Designs = std::map<int, std::shared_ptr<const LevelDesign>>;

// Each blade needs a different colour. There must be enough of them even for players who fail often, and so
// get fewer colours.
void checkWindMills(const LevelDesign& design, const std::string& place, Faults& faults) {
    auto numColors = static_cast<double>(design.colors.size());
    if (design.difficulty)
        for (const double weight : design.difficulty->dropWeights)
            numColors = std::min(numColors, std::ceil(weight));
    for (const GoalSpec& goal : design.goals) {
        if (goal.type == GoalType::FENG_CHE && goal.hp > numColors) {
            faults.push_back(place + ": goals: a windmill of " + std::to_string(goal.hp) +
                             " blades needs as many colours, and only " +
                             std::to_string(static_cast<int>(numColors)) + " may fall");
        }
    }
}

void forEachElement(const LevelDesign& design, const std::function<void(const ElementSpec&)>& visit) {
    const std::function<void(const ElementSpec&)> visitAll = [&](const ElementSpec& element) {
        visit(element);
        for (const auto& inner : {element.drop, element.cast})
            if (inner)
                visitAll(*inner);
    };
    for (const CellDesign& cell : design.cells)
        std::ranges::for_each(cell.elements, visitAll);
    for (const SupplyPoint& point : design.supply) {
        std::ranges::for_each(point.forced, visitAll);
        for (const SupplyOption& option : point.options)
            visitAll(option.element);
    }
}

// How often the pieces that stand on the board at first count for the goal.
int countAtStart(const LevelDesign& design, const Goal& goal) {
    int count = 0;
    for (const CellDesign& cell : design.cells)
        for (const ElementSpec& element : cell.elements)
            count += goal.countOf(element);
    std::vector<int> bears; // by group; the level draws one of them
    for (const auto& group : design.bearGroups) {
        bears.push_back(0);
        for (const BearDesign& bear : group)
            bears.back() += goal.countOf({.type = ElementType::BEAR, .hp = bear.hp});
    }
    return count + (bears.empty() ? 0 : std::ranges::min(bears));
}

// Whether pieces that count for the goal can appear later: from above, out of another piece, or thrown by a
// boss.
bool mayCome(const LevelDesign& design, const Goal& goal) {
    bool isFound = false;
    const std::function<void(const ElementSpec&)> look = [&](const ElementSpec& element) {
        isFound |= goal.countOf(element) > 0;
    };
    for (const SupplyPoint& point : design.supply) {
        std::ranges::for_each(point.forced, look);
        for (const SupplyOption& option : point.options)
            look(option.element);
    }
    forEachElement(design, [&](const ElementSpec& element) {
        for (const auto& inner : {element.drop, element.cast})
            if (inner)
                look(*inner);
    });
    return isFound;
}

// Whether there can be jewels of this colour: they fall, or a piece brings them along.
bool mayCome(const LevelDesign& design, ElementColor color) {
    const std::vector<ElementColor> falling = colorDrawOf(design, 0).sequence;
    bool isFound = std::ranges::find(falling, color) != falling.end();
    forEachElement(design, [&](const ElementSpec& element) {
        const bool dyesRed = element.type == ElementType::EGG && color == ElementColor::RED;
        isFound |= element.color == color || dyesRed;
    });
    return isFound;
}

// If the drawing has one piece less than the goal asks for, nobody can win.
void checkGoals(const LevelDesign& design, const std::string& place, Faults& faults) {
    if (design.stream)
        return; // such a map is won by water
    if (!std::ranges::is_sorted(design.stars))
        faults.push_back(place + ": stars: each needs a higher score than the one before");
    for (const GoalSpec& goal : design.goals) {
        using enum GoalType;
        if (goal.type == JEWEL && !mayCome(design, goal.color))
            faults.push_back(place + ": goals: no jewel is " + std::string(keyOf(goal.color)));
        if (goal.type == PEAPOD && design.gather.empty())
            faults.push_back(
                place + ": goals: peapods leave the board at the cells of \"gather\", and there are none");
        if (goal.type == JEWEL || goal.type == POISON || goal.type == ROW_COLUMN_BOMB ||
            goal.type == SURROUND_BOMB || goal.type == GHOST_BOMB || goal.type == SCORE)
            continue; // these fall, grow or are earned during the level
        const int present = countAtStart(design, Goal(goal));
        if (present < goal.num && !mayCome(design, Goal(goal)))
            faults.push_back(place + ": goals: " + std::to_string(goal.num) + " " +
                             std::string(keyOf(goal.type)) + " are asked for, and there are only " +
                             std::to_string(present));
    }
}

// A board that begins with more peapods than it asks for can spare one.
void checkPeapods(const std::shared_ptr<const LevelDesign>& design, const std::string& place,
                  Faults& faults) {
    const auto goal = std::ranges::find(design->goals, GoalType::PEAPOD, &GoalSpec::type);
    if (goal == design->goals.end() || design->gather.empty() ||
        countAtStart(*design, Goal(*goal)) > goal->num)
        return;
    std::string traps;
    for (const GridPos trap : findPeapodTraps(design))
        traps += (traps.empty() ? "" : ", ") + cellText(trap);
    if (!traps.empty())
        faults.push_back(place + ": gather: a peapod can get to " + traps + " and never leaves the board");
}

// Designs that players have known for long, and that stay as they are. Advice doesn't help them any more.
bool isClassic(int design) {
    constexpr std::pair<int, int> CLASSICS[] = {{100, 289}, {529, 693}, {1501, 1545}, {2116, 5007}};
    return std::ranges::any_of(
        CLASSICS, [design](const auto& series) { return design >= series.first && design <= series.second; });
}

// Levels that can be won, but that seem unfair. The game plays them; the tools ask their makers to mend them.
void adviseOnGoals(const LevelDesign& design, const std::string& place, Faults& faults) {
    const auto asksFor = [&design](std::initializer_list<GoalType> types) {
        return std::ranges::any_of(design.goals, [types](const GoalSpec& goal) {
            return std::ranges::find(types, goal.type) != types.end();
        });
    };
    for (const GoalSpec& goal : design.goals) {
        if (goal.type != GoalType::POISON)
            continue;
        const int present = countAtStart(design, Goal(goal));
        if (present < goal.num && !mayCome(design, Goal(goal)))
            faults.push_back(place + ": goals: whoever clears fast loses, since " + std::to_string(goal.num) +
                             " POISON are asked for, and only " + std::to_string(present) +
                             " stand there at first");
    }
    if (asksFor({GoalType::JEWEL}) &&
        asksFor({GoalType::ROW_COLUMN_BOMB, GoalType::SURROUND_BOMB, GoalType::RANDOM_JEWEL}))
        faults.push_back(place + ": goals: one piece can fill two of them, and the display shows only one");
}

// The board hides the cell out of which new pieces fall, so nothing else may stand there.
void checkEntrances(const LevelDesign& design, const std::string& place, Faults& faults) {
    std::vector<GridPos> entrances;
    for (const SupplyPoint& point : design.supply)
        entrances.push_back(point.pos);
    for (const GateDesign& gate : design.gates)
        entrances.push_back(gate.to);
    for (const GridPos entrance : entrances) {
        const GridPos above{entrance.row - 1, entrance.column};
        if (design.contains(above) &&
            std::ranges::find(design.cell(above).elements, ElementType::AIR, &ElementSpec::type) ==
                design.cell(above).elements.end())
            faults.push_back(place + ": board " + cellText(above) +
                             ": must be a hole, since the board hides what stands above an entrance");
    }
}

LevelReading readChecked(const Path& file) {
    LevelReading level = readLevelFile(file);
    if (level.design) {
        checkWindMills(*level.design, file.string(), level.faults);
        checkGoals(*level.design, file.string(), level.faults);
        checkPeapods(level.design, file.string(), level.faults);
        checkEntrances(*level.design, file.string(), level.faults);
        if (!isClassic(level.design->id))
            adviseOnGoals(*level.design, file.string(), level.faults);
    }
    return level;
}

// What a player must know about a board: its kinds of pieces and the things beside them. Bombs aren't listed,
// since every board has them.
std::set<std::string> findPieces(const LevelDesign& design) {
    std::set<std::string> pieces;
    forEachElement(design, [&](const ElementSpec& element) {
        const ElementType type = element.type;
        if (type == ElementType::JEWEL && element.random)
            pieces.insert("JEWEL that changes its colour");
        else if (type != ElementType::JEWEL && type != ElementType::GOODS && type != ElementType::AIR &&
                 type != ElementType::EMPTY && !std::string_view(keyOf(type)).ends_with("_BOMB"))
            pieces.insert(std::string(keyOf(type)));
    });
    if (!design.gates.empty())
        pieces.insert("gates");
    if (!design.belts.empty())
        pieces.insert("belts");
    if (!design.ropes.empty())
        pieces.insert("ropes");
    if (!design.bearGroups.empty())
        pieces.insert("bears");
    if (!design.vines.empty() || !design.newVines.empty())
        pieces.insert("vines");
    return pieces;
}

void checkList(const LevelTable& table, const Designs& designs, Faults& faults) {
    std::map<int, int> levelOf; // by design
    std::set<std::string> knownPieces;
    for (const auto& [levelId, row] : table.levels) {
        const std::string place =
            "levelConfig.json: level " + std::to_string(levelId) + ": design " + std::to_string(row.fileId);
        const auto design = designs.find(row.fileId);
        if (design == designs.end())
            faults.push_back(place + " doesn't exist");
        else if (design->second && design->second->stream)
            faults.push_back(place + " is a stream map, whose goals can't be met");
        const auto [known, isNew] = levelOf.try_emplace(row.fileId, levelId);
        if (!isNew)
            faults.push_back(place + " was level " + std::to_string(known->second) +
                             " already, and each level has a board of its own");
        if (!isNormalLevel(levelId))
            continue;

        if (design == designs.end() || !design->second || design->second->stream)
            continue;
        std::string newPieces;
        int count = 0;
        for (const std::string& piece : findPieces(*design->second))
            if (knownPieces.insert(piece).second)
                newPieces += (count++ ? " and " : "") + piece;
        if (count > 1)
            faults.push_back(place + " brings " + newPieces + " at once; each should come alone first");
    }
}

// Each key of a gold leaf can be used only once. A second leaf with the same key would be missing.
void checkGoldLeaves(const Designs& designs, Faults& faults) {
    std::map<int, int> designOfKey;
    for (const auto& [id, design] : designs) {
        if (!design)
            continue;
        forEachElement(*design, [&, id = id](const ElementSpec& element) {
            if (element.type != ElementType::GOODS || element.goods != GoodsType::GOLDEN_LEAF)
                return;
            const auto [first, isNew] = designOfKey.try_emplace(element.cdkey, id);
            if (!isNew)
                faults.push_back(std::to_string(id) + ".json: the gold leaf " +
                                 std::to_string(element.cdkey) + " lies in " + std::to_string(first->second) +
                                 ".json already");
        });
    }
}

} // namespace

Faults checkLevelFile(const Path& file) {
    return readChecked(file).faults;
}

Faults checkLevelAssets(const Path& assets) {
    Faults faults;
    Designs designs; // null for a design with faults
    for (const Path& file : findLevelFiles(assets)) {
        const LevelReading level = readChecked(file);
        std::ranges::copy(level.faults, std::back_inserter(faults));
        const std::string name = file.stem().string();
        // The game finds a design by the name of its file.
        if (level.design && std::to_string(level.design->id) != name)
            faults.push_back(file.string() + ": id: must be the file's name");
        designs[std::atoi(name.c_str())] = level.design;
    }
    const LevelTable table = readLevelTables(assets);
    std::ranges::copy(table.faults, std::back_inserter(faults));
    checkList(table, designs, faults);
    checkGoldLeaves(designs, faults);
    return faults;
}
