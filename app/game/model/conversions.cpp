/*
 * Turns hits that are already over into further changes of the board, and stores what happened in
 * the element or status that caused it. Satchel charges and eggs share one path: their finished
 * statuses are collected, jewels are drawn by weight from a pool, and each drawn jewel is replaced
 * in its cell. Butterflies are taken from the model's clearedButterflies list instead, and clear
 * cells with a preference for unfinished goals. Those clears can put new butterflies into the same
 * list, so it is worked off in batches.
 */
#include "app/game/model/conversions.h"

#include "app/game/define/commands/elementCommands.h"
#include "app/game/elementModels/butterfly.h"
#include "app/game/elementModels/door.h"
#include "app/game/elementModels/jewel.h"
#include "app/game/model/boardQueries.h"
#include "app/game/model/bombs.h"
#include "app/game/model/elementCreation.h"
#include "app/game/model/groupClear.h"
#include "app/game/model/groupSearch.h"
#include "app/game/model/levelModel.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int JEWELS_PER_EGG = 5;
constexpr int TARGETS_OF_BLASTED_BUTTERFLY = 3;

// Jewels with a generated bomb type are spared where possible: eggs draw them last, and
// butterflies don't count them as goal elements. The argument must be a Jewel.
bool hasTip(const BaseElement& jewel) {
    return static_cast<const Jewel&>(jewel).getGeneratedBombType().has_value();
}

// Draws jewels by the weights of their cells, each one only once.
class JewelPool {
public:
    // Keeps only a pointer, so the weights must outlive the pool.
    explicit JewelPool(const std::vector<CellWeight>& itsWeights) : weights(&itsWeights) {}

    void add(const ElementPtr& jewel) {
        const auto found = std::ranges::find(*weights, jewel->getGrid(), &CellWeight::pos);
        // A cell without an entry gets the default weight of CellWeight. A weight of 0 or less
        // keeps the jewel out of the draw.
        const int weight = found == weights->end() ? CellWeight{}.weight : found->weight;
        if (weight > 0)
            candidates.push_back({jewel, weight});
    }

    // Null when none is left.
    ElementPtr draw(RulesEnvironment& environment) {
        if (candidates.empty())
            return nullptr;
        const auto drawn = candidates.begin() + static_cast<int>(drawByWeight(environment, candidates));
        const ElementPtr jewel = drawn->jewel;
        candidates.erase(drawn);
        return jewel;
    }

private:
    struct Candidate {
        ElementPtr jewel;
        int weight;
    };

    const std::vector<CellWeight>* weights;
    std::vector<Candidate> candidates;
};

// Finds hits that have completed a cycle, but haven't changed any jewels yet.
std::vector<EntityStatus*> findClearedStatuses(LevelModel& model, ElementType type) {
    // The pointers lead into the elements' own status queues, so those must not change while the
    // result is in use. A status that got no jewel keeps its convertInfos empty, and is found
    // again if it is still queued at the next call.
    std::vector<EntityStatus*> cleared;
    for (const ElementPtr& element : model.getElementTable(type)) {
        for (EntityStatus& status : element->getStatusQueue())
            if (status.isCleared && status.convertInfos.empty())
                cleared.push_back(&status);
    }
    return cleared;
}

// Puts a new element into the jewel's cell. The view shows it when it plays the hit.
ConvertInfo convertJewel(LevelModel& model, const BaseElement& jewel, const ElementSpec& spec) {
    const GridPos grid = jewel.getGrid();
    const ElementPtr element = createElement(model, spec);
    model.grids.at(grid).replaceElement(jewel, element);
    model.pushViewCommand(makeCommand(AddEntity{element, grid.row, grid.column}));
    return {jewel.getId(), grid.row, grid.column, element};
}

// Chooses the targets of butterflies and clears them. No cell is hit twice.
class ButterflyFlight {
public:
    explicit ButterflyFlight(LevelModel& usedModel) : model(usedModel) {
        for (const ElementGrid& grid : usedModel.grids.all())
            cells.push_back(grid.getGrid());
        shuffleList(usedModel.getEnvironment(), cells);
    }

    bool clearTarget(std::vector<ClearInfo>& infos);

private:
    bool hit(GridPos grid, std::vector<ClearInfo>& infos);
    // An element in this cell that an unfinished goal needs.
    ElementPtr findGoalElement(const ElementGrid& grid) const;

    LevelModel& model;
    GridList cells;
    GridMarks hits;
};

bool ButterflyFlight::hit(GridPos grid, std::vector<ClearInfo>& infos) {
    if (hits[model.grids.indexOf(grid)])
        return false;
    ElementList cleared;
    model.grids.at(grid).forceClearTopElement(cleared);
    // A cell is marked only once something was cleared there, so a failed try leaves it open for
    // later.
    if (cleared.empty())
        return false;
    hits.set(model.grids.indexOf(grid));
    hitVines(model, {grid});
    // This needs the cleared list before the next line moves it away.
    const CommandPtr gate = igniteBehindGate(model, cleared);
    infos.push_back({grid.row, grid.column, std::move(cleared), gate});
    return true;
}

ElementPtr ButterflyFlight::findGoalElement(const ElementGrid& grid) const {
    // All layers are searched, but hit calls forceClearTopElement, so the butterfly may strike
    // something that lies above the wanted element.
    const ElementList& elements = grid.getElements();
    const auto found = std::ranges::find_if(elements, [this](const ElementPtr& element) {
        return isNeededByGoals(model, *element) &&
               !(element->getType() == ElementType::JEWEL && hasTip(*element));
    });
    return found == elements.end() ? nullptr : *found;
}

// Clears something that the goals need. Otherwise a cell below a peapod; and any cell at all only if no
// peapods have to fall.
bool ButterflyFlight::clearTarget(std::vector<ClearInfo>& infos) {
    for (const GridPos cell : cells) {
        if (const ElementPtr wanted = findGoalElement(model.grids.at(cell))) {
            // A door is hit at its middle cell, wherever it was found. If that cell was already
            // hit, hit returns false and the search goes on with the next cell.
            const bool isDoor = wanted->getType() == ElementType::DOOR;
            if (hit(isDoor ? static_cast<const Door&>(*wanted).getMiddleGrid() : cell, infos))
                return true;
        }
    }
    // any_of stops at the first successful hit, so one call clears one target.
    if (!model.getFallGoal())
        return std::ranges::any_of(cells, [&](GridPos cell) { return hit(cell, infos); });
    for (const GridPos cell : cells) {
        const ElementGrid& grid = model.grids.at(cell);
        if (grid.getElementByType(ElementType::PEAPOD) &&
            std::ranges::any_of(grid.getThreeBelowElementGrids(),
                                [&](const ElementGrid* below) { return hit(below->getGrid(), infos); }))
            return true;
    }
    return false;
}

} // namespace

void checkClearedSatchelCharges(LevelModel& model) {
    const auto cleared = findClearedStatuses(model, ElementType::SATCHEL_CHARGE);
    if (cleared.empty())
        return;
    JewelPool jewels(model.design->satchelWeights);
    for (const ElementPtr& jewel : getElementsByType(model.grids, ElementType::JEWEL))
        jewels.add(jewel);
    RulesEnvironment& environment = model.getEnvironment();
    for (EntityStatus* status : cleared) {
        if (const ElementPtr jewel = jewels.draw(environment)) {
            const ElementType type = drawLineBombType(environment);
            jewel->markPassiveClear();
            status->convertInfos = {convertJewel(model, *jewel, {.type = type, .color = jewel->getColor()})};
        }
    }
}

void checkClearedEgges(LevelModel& model) {
    const auto cleared = findClearedStatuses(model, ElementType::EGG);
    if (cleared.empty())
        return;
    JewelPool plain(model.design->eggWeights);
    JewelPool tipped(model.design->eggWeights); // used only when there are no others
    for (const ElementPtr& jewel : getElementsByType(model.grids, ElementType::JEWEL))
        if (jewel->getColor() != ElementColor::RED)
            (hasTip(*jewel) ? tipped : plain).add(jewel);
    for (EntityStatus* status : cleared) {
        std::vector<ConvertInfo> converted;
        for (int i = 0; i < JEWELS_PER_EGG; ++i) {
            // With three plain and four tipped jewels, the first egg takes the three plain and two
            // tipped ones, and a second egg gets the last two. When both pools run out, fewer than
            // five are converted.
            ElementPtr jewel = plain.draw(model.getEnvironment());
            if (!jewel)
                jewel = tipped.draw(model.getEnvironment());
            if (jewel)
                converted.push_back(convertJewel(model, *jewel, {.color = ElementColor::RED}));
        }
        status->convertInfos = std::move(converted);
    }
}

// Butterflies that are killed by other butterflies fly after them.
void checkClearedButterflies(LevelModel& model) {
    while (!model.clearedButterflies.empty()) {
        // The list is emptied first, so butterflies killed during this batch form the next one.
        // Each batch gets a new flight, with a new order and no cells marked as hit.
        const ElementList butterflies = std::exchange(model.clearedButterflies, {});
        ButterflyFlight flight(model);
        for (const ElementPtr& element : butterflies) {
            auto& butterfly = static_cast<Butterfly&>(*element);
            const size_t numTargets = butterfly.isLevelTwoCleared() ? TARGETS_OF_BLASTED_BUTTERFLY : 1;
            std::vector<ClearInfo> infos;
            while (infos.size() < numTargets && flight.clearTarget(infos)) {
            }
            // A search that fails leaves the board as it was, so the rest of the batch wouldn't
            // find anything either; they get no clear infos.
            if (infos.empty())
                break;
            butterfly.setClearInfos(std::move(infos));
        }
    }
}
