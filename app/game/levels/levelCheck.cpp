/*
 * Runs a fixed series of checks over a finished design and returns the faults in the order in
 * which they were found. Most checks look at one piece and its position. The search for endless
 * rings is the exception: it first works out which cells are surely fed, and then follows the way
 * of falling elements backwards from the end of each gate. The checks share just the design, which
 * they don't change, and the list of faults, and no check stops those after it. Lists of cells are
 * taken to lie on the board already.
 */
#include "app/game/levels/levelCheck.h"

#include "app/game/elementModels/elementTraits.h"
#include "app/game/levels/shortForms.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace {

std::string keyText(ElementType type) {
    return std::string(keyOf(type));
}

// How an element gets onto the board.
enum class Entrance { START, SUPPLY, LEFT_BEHIND };

// An empty text means that the element may enter this way. Types with their own list in the design
// are refused for all entrances, the large or fixed ones for all but the start.
std::string entranceFault(ElementType type, Entrance entrance) {
    switch (type) {
    case ElementType::BASE_BOMB:
    case ElementType::BASE_ELEMENT:
    case ElementType::BASE_ENTITY:
    case ElementType::CONVEYOR:
    case ElementType::VINE:
        return keyText(type) + " is no element that a cell can hold";
    case ElementType::ROPE:
        return "ropes belong into \"ropes\"";
    case ElementType::BEAR:
        return "bears belong into \"bears\"";
    case ElementType::AIR:
    case ElementType::EMPTY:
    case ElementType::BOSS:
    case ElementType::DOOR:
    case ElementType::ROCK_DOOR:
        return entrance == Entrance::START ? "" : keyText(type) + " can only stand on the board at the start";
    default:
        // A supply point whose cell still counts as empty would go on supplying for ever.
        return entrance == Entrance::SUPPLY && traitsOf(type).size == 0
                   ? keyText(type) + " doesn't fill the cell that supplies it"
                   : "";
    }
}

class LevelCheck {
public:
    explicit LevelCheck(const LevelDesign& level) : design(level) {}

    // Moves the faults out, so a checker serves for one run.
    std::vector<DesignFault> run() {
        checkWeights();
        checkElements();
        checkPieceSizes();
        checkGates();
        checkBelts();
        checkStream();
        checkForcedBombs();
        return std::move(faults);
    }

private:
    void fault(const std::string& place, const std::string& reason) { faults.push_back({place, reason}); }

    void checkWeights() {
        if (!design.difficulty)
            return;
        const auto colors = design.difficulty->sequence.size();
        const auto check = [&](const std::string& key, const std::vector<double>& weights) {
            for (const double weight : weights) {
                // Written as a negation so that a NaN, for which both comparisons are false, is
                // refused too. With five colours, 1 and 5 pass and 5.1 doesn't. One fault per list
                // is enough, hence the return.
                if (!(weight >= 1 && weight <= static_cast<double>(colors))) {
                    fault("difficulty, " + key,
                          fmt::format("every weight must lie between 1 and the {} colours of the sequence",
                                      colors));
                    return;
                }
            }
        };
        check("init", design.difficulty->initWeights);
        check("drop", design.difficulty->dropWeights);
    }

    void checkElements() {
        for (int row = 1; row <= design.rows; ++row) {
            for (int column = 1; column <= design.columns; ++column)
                for (const auto& element : design.cell({row, column}).elements)
                    checkElement(element, "board " + cellText({row, column}), Entrance::START);
        }
        for (const auto& point : design.supply) {
            const auto place = "supply " + cellText(point.pos);
            for (const auto& element : point.forced)
                checkElement(element, place, Entrance::SUPPLY);
            for (const auto& option : point.options)
                checkElement(option.element, place, Entrance::SUPPLY);
        }
    }

    // Calls itself for what the element casts or drops, under the same place. Those are checked as
    // LEFT_BEHIND, so a door may not be dropped, but an element without size may. One element can
    // cause several faults.
    void checkElement(const ElementSpec& element, const std::string& place, Entrance entrance) {
        if (const auto reason = entranceFault(element.type, entrance); !reason.empty())
            fault(place, reason);
        if (element.type == ElementType::JEWEL && element.random && !hasSecondColor())
            fault(place, "a jewel that changes its colour needs two colours, at every difficulty");
        const bool isBox = element.type == ElementType::BOX || element.type == ElementType::PIRATE_BOX;
        // The general list of gifts serves all boxes; only without it must the box name a special
        // list that exists.
        if (isBox && design.gifts.empty() && !design.specialGifts.contains(element.weightsID))
            fault(place, keyText(element.type) + " needs a list of gifts");
        for (const auto& nested : {element.cast, element.drop})
            if (nested)
                checkElement(*nested, place, Entrance::LEFT_BEHIND);
    }

    // A weight of 1 draws nothing but the first colour. After rounding, 1.004 becomes 100
    // hundredths and still means one colour, while 1.01 becomes 101 and lets a second one in.
    // Every drop weight must pass, since a player may have any of the difficulty numbers.
    bool hasSecondColor() const {
        if (design.colors.size() < 2)
            return false;
        // Weights are rounded to hundredths.
        return !design.difficulty ||
               std::all_of(design.difficulty->dropWeights.begin(), design.difficulty->dropWeights.end(),
                           [](double weight) { return std::lround(weight * 100) > 100; });
    }

    void checkPieceSizes() {
        for (int row = 1; row <= design.rows; ++row) {
            for (int column = 1; column <= design.columns; ++column) {
                for (const auto& element : design.cell({row, column}).elements) {
                    if (element.type == ElementType::BOSS) {
                        demandRoom("BOSS", {row, column}, 2, 2);
                    } else if (element.type == ElementType::DOOR) {
                        // A standing door takes three rows and one column, a lying one the
                        // reverse.
                        const bool stands = element.doorHeading == DoorHeading::PORTRAIT;
                        demandRoom("DOOR", {row, column}, stands ? 3 : 1, stands ? 1 : 3);
                    }
                }
            }
        }
        for (const auto& group : design.bearGroups) {
            for (const auto& bear : group) {
                // The number of a bear is its width, and its length follows from it: 1 by 2, 2 by
                // 3, and 3 by 5, where the rule of one more would give 4.
                const int length = bear.number == 3 ? 5 : bear.number + 1;
                const bool stands = bear.heading == DoorHeading::PORTRAIT;
                demandRoom("BEAR", bear.pos, stands ? length : bear.number, stands ? bear.number : length);
            }
        }
        for (const auto& vine : design.vines)
            checkVine(vine);
        // Vines that appear later must fit as well; they are checked by the same rule, whatever
        // their round.
        for (const auto& [round, vines] : design.newVines)
            std::for_each(vines.begin(), vines.end(), [&](const VineDesign& vine) { checkVine(vine); });
    }

    // `pos` is the upper left cell and lies on the board, so testing the lower right one is
    // enough. On a board of 9 by 9, a BOSS at 8:8 ends at 9:9 and fits; at 8:9 it would end at
    // 9:10.
    void demandRoom(const std::string& name, GridPos pos, int rows, int columns) {
        if (!design.contains({pos.row + rows - 1, pos.column + columns - 1}))
            fault("board " + cellText(pos), name + " reaches over the edge of the board");
    }

    void checkVine(const VineDesign& vine) {
        // A vine reaches upwards from its root, which counts towards the length. From row 3, a
        // length of 3 ends in row 1, and 4 would need row 0.
        if (vine.length > vine.root.row)
            fault("vines " + cellText(vine.root), "the vine reaches over the edge of the board");
    }

    bool isHole(GridPos pos) const {
        const auto& elements = design.cell(pos).elements;
        return std::any_of(elements.begin(), elements.end(),
                           [](const ElementSpec& element) { return element.type == ElementType::AIR; });
    }

    bool holdsUp(GridPos pos) const {
        const auto& elements = design.cell(pos).elements;
        return std::any_of(elements.begin(), elements.end(),
                           [](const ElementSpec& element) { return traitsOf(element.type).dropBarrier; });
    }

    bool has(ElementType type) const {
        for (int row = 1; row <= design.rows; ++row)
            for (int column = 1; column <= design.columns; ++column)
                for (const auto& element : design.cell({row, column}).elements)
                    if (element.type == type)
                        return true;
        return false;
    }

    bool isSupply(GridPos pos) const {
        return std::any_of(design.supply.begin(), design.supply.end(),
                           [&](const SupplyPoint& point) { return point.pos == pos; });
    }

    void checkGates() {
        // Compares each pair once and blames the later gate. Gates may form a chain, where one
        // ends in the cell from which another starts; only two equal starts or two equal ends are
        // refused.
        for (size_t index = 0; index < design.gates.size(); ++index) {
            for (size_t other = 0; other < index; ++other) {
                if (design.gates[index].from == design.gates[other].from ||
                    design.gates[index].to == design.gates[other].to) {
                    fault("gates " + std::to_string(index + 1),
                          "shares an end with gate " + std::to_string(other + 1));
                }
            }
        }
        checkRings();
    }

    // Without anything new, what goes round in a ring of gates would never come to rest.
    void checkRings() {
        if (design.gates.empty())
            return;
        const auto reliable = findReliableCells();
        // Cells that a reported ring has already covered. A ring that runs through several gates
        // would otherwise be reported once for each of them.
        std::vector<GridPos> told;
        for (const auto& gate : design.gates) {
            if (std::find(told.begin(), told.end(), gate.to) != told.end())
                continue;
            // The cell is in its own list only if a way leads back to it. On a board with one
            // column, nine rows and no supply, a gate from 9:1 to 1:1 leads back over 9:1, 8:1 and
            // so on to 2:1, which is fed by 1:1 again.
            const auto before = cellsBefore(gate.to, reliable);
            if (std::find(before.begin(), before.end(), gate.to) == before.end())
                continue;
            told.insert(told.end(), before.begin(), before.end());
            fault("gates",
                  fmt::format(
                      "what falls from {} to {} comes round again for ever: the ring needs a supply point",
                      cellText(gate.from), cellText(gate.to)));
        }
    }

    // The cells that always get something from a supply point. Snow, closed doors and the like aren't among
    // them, nor are cells that depend on these, since they hold up everything above them for a time. Bosses
    // and poison can put such pieces anywhere.
    std::vector<GridPos> findReliableCells() const {
        std::vector<GridPos> found;
        // With no reliable cell, `sourcesOf` rules out no diagonal way, so the search for rings is
        // at its strictest.
        if (has(ElementType::BOSS) || has(ElementType::POISON))
            return found;
        // Repeats until a pass adds nothing; the 1 only makes sure that the first pass runs. One
        // pass isn't enough because a gate can lead upwards: with a gate from 9:1 to 1:3, the cell
        // 1:3 is visited before 9:1 is found, and joins in the next pass.
        for (size_t before = 1; before != found.size();) {
            before = found.size();
            for (int row = 1; row <= design.rows; ++row) {
                for (int column = 1; column <= design.columns; ++column) {
                    const GridPos pos{row, column};
                    const auto isFound = [&found](GridPos other) {
                        return std::find(found.begin(), found.end(), other) != found.end();
                    };
                    // The empty list keeps `sourcesOf` from stopping early, so all possible
                    // sources are seen, and a single reliable one is enough. A supply point has no
                    // sources and needs its own test.
                    const auto sources = sourcesOf(pos, {});
                    if (!isFound(pos) && !holdsUp(pos) &&
                        (isSupply(pos) || std::any_of(sources.begin(), sources.end(), isFound)))
                        found.push_back(pos);
                }
            }
        }
        return found;
    }

    // The cells from which this one may get its elements: the one above, or a gate's, and those diagonally
    // above, first the left one. Each serves only when nothing comes from those before it.
    std::vector<GridPos> sourcesOf(GridPos pos, const std::vector<GridPos>& reliable) const {
        std::vector<GridPos> sources;
        // A supply point makes its own elements, so the way back ends here. This is what breaks a
        // ring.
        if (isSupply(pos))
            return sources;
        const auto gate = std::find_if(design.gates.begin(), design.gates.end(),
                                       [pos](const GateDesign& other) { return other.to == pos; });
        // A gate replaces the cell above as a source; it isn't added to it.
        const auto above = gate != design.gates.end() ? gate->from : neighbour(pos, Direction::UP);
        for (const auto source :
             {above, neighbour(pos, Direction::UP_LEFT), neighbour(pos, Direction::UP_RIGHT)}) {
            // Nothing falls through a hole, so a cell below one can be fed only from the diagonals
            // or by a gate.
            if (!design.contains(source) || isHole(source))
                continue;
            sources.push_back(source);
            // A reliable source never runs dry, so those after it don't get their turn. Without
            // this stop, rings would be reported that no element ever enters.
            if (std::find(reliable.begin(), reliable.end(), source) != reliable.end())
                break;
        }
        return sources;
    }

    // All cells through which elements may come to this one. It is among them itself when they go round.
    std::vector<GridPos> cellsBefore(GridPos start, const std::vector<GridPos>& reliable) const {
        // The list grows while it is walked, hence the index instead of iterators. Each cell
        // enters once, so the walk ends even in a ring. The start isn't put in beforehand, since
        // its presence is the sign that `checkRings` looks for.
        auto before = sourcesOf(start, reliable);
        for (size_t i = 0; i < before.size(); ++i)
            for (const auto source : sourcesOf(before[i], reliable))
                if (std::find(before.begin(), before.end(), source) == before.end())
                    before.push_back(source);
        return before;
    }

    void checkBelts() {
        for (size_t index = 0; index < design.belts.size(); ++index) {
            const auto& belt = design.belts[index];
            const auto place = "belts " + std::to_string(index + 1);
            const auto hole =
                std::find_if(belt.cells.begin(), belt.cells.end(), [&](GridPos pos) { return isHole(pos); });
            if (hole != belt.cells.end())
                fault(place, "runs over the hole at " + cellText(*hole));
            const auto first = belt.cells.front();
            const auto last = belt.cells.back();
            // Counts steps along rows and columns, so 1 means that the cells share a side;
            // diagonal neighbours have 2. The belt 1:1, 1:2, 2:2, 2:1 closes, as 2:1 and 1:1 are
            // one step apart.
            const int distance = std::abs(first.row - last.row) + std::abs(first.column - last.column);
            // Tested first because a single cell has distance 0 to itself and would otherwise be
            // told that it is no ring.
            if (belt.cells.size() < 2) {
                fault(place, "needs two cells or more");
            } else if (!belt.headMove && distance != 1) {
                fault(place,
                      fmt::format(
                          "is no ring: {} doesn't touch {}; an open belt names its headMove and tailMove",
                          cellText(last), cellText(first)));
            }
            // Compares only with earlier belts, so each pair is looked at once and the later belt
            // gets the fault.
            for (size_t other = 0; other < index; ++other)
                checkApart(place, belt.cells, design.belts[other].cells, other + 1);
        }
    }

    // An element on two belts would have to move in two directions.
    void checkApart(const std::string& place, const std::vector<GridPos>& cells,
                    const std::vector<GridPos>& others, size_t number) {
        // Finds the first shared cell in the order of this belt; further crossings with the same
        // belt aren't listed.
        const auto shared = std::find_first_of(cells.begin(), cells.end(), others.begin(), others.end());
        if (shared != cells.end())
            fault(place, "crosses belt " + std::to_string(number) + " at " + cellText(*shared));
    }

    void checkStream() {
        if (!design.stream)
            return;
        for (const GridPos entry : design.stream->entries)
            if (isHole(entry))
                fault("stream, entries", "the water can't enter by the hole at " + cellText(entry));
    }

    void checkForcedBombs() {
        for (const auto& [round, bomb] : design.forcedBombs)
            if (!isBombType(bomb.type))
                fault("forcedBombs " + std::to_string(round), keyText(bomb.type) + " is no bomb");
    }

    // Only a reference: the design must outlive the checker, which holds here because
    // `checkLevelDesign` uses it within one call.
    const LevelDesign& design;
    std::vector<DesignFault> faults;
};

} // namespace

// An empty list means that no check objected.
std::vector<DesignFault> checkLevelDesign(const LevelDesign& design) {
    return LevelCheck(design).run();
}
