// Builds the board from the design of a level, and shows it.
#include "app/game/define/commands/boardCommands.h"
#include "app/game/define/rulesEnvironment.h"
#include "app/game/model/elementCreation.h"
#include "app/game/model/groupSearch.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/levelModel.h"
#include "app/game/model/roundEnd.h"
#include "app/game/model/specialTurns.h"
#include "app/game/model/water.h"

#include <algorithm>

namespace {

// In seconds of processor time.
constexpr double MAX_FILL_TIME = 1;

// Replaces the whole board, so it must run before anything is placed on a cell or registered with
// `grids`.
void initGrids(LevelModel& model) {
    const LevelDesign& design = *model.design;
    model.grids = ElementGrids(design.rows, design.columns);
    for (const SupplyPoint& point : design.supply)
        model.grids.at(point.pos).setSuppliable();
    // One counter for each supply point, in the order of `design.supply`. The index is the only
    // link between the two lists.
    model.numForceDrop.assign(design.supply.size(), 0);
    for (const GridPos grid : design.gather)
        model.grids.at(grid).setCollectionPoint();
    for (const GateDesign& gate : design.gates) {
        // A gate is stored at both ends. The upper cell needs the link so that a walk downwards,
        // as in `getDistanceToCollectionGrid`, continues at `to`. The lower cell gets the way
        // back.
        model.grids.at(gate.from).setDownConnectedElementGrid(gate.to);
        model.grids.at(gate.to).setUpConnectedElementGrid(gate.from);
    }
}

// Each gold leaf can be found once. Later, the piece on which it lay is alone.
bool isFoundLeaf(const LevelModel& model, const ElementSpec& spec) {
    return spec.type == ElementType::GOODS && spec.goods == GoodsType::GOLDEN_LEAF &&
           model.getEnvironment().isUsedCdkey(spec.cdkey);
}

// Places one element of the design on top of those already in the cell. The calls after
// `addElement` enter it in the model's own lists, which the rules read instead of searching the
// board. A leaf that was already found gets no element at all.
void addFromDesign(LevelModel& model, GridPos grid, const ElementSpec& spec) {
    if (isFoundLeaf(model, spec))
        return;
    const ElementPtr element = createElement(model, spec, Draw::START);
    model.grids.at(grid).addElement(element);
    registerElement(model, element);
    addToBombList(model, element);
}

// The rope is kept in the model's list and also entered in the cells. `setHasRope` then marks the
// board as a whole.
void addRope(LevelModel& model, const RopeDesign& design) {
    const int id = model.getEnvironment().nextEntityId();
    model.ropes.push_back(std::make_shared<Rope>(id, design.pos, design.heading));
    model.ropes.back()->addToElementGrids(model.grids);
    model.grids.setHasRope();
}

// Adds the elements cell by cell, together with the ropes, so that the ids are in reading order.
void initElements(LevelModel& model) {
    for (const ElementGrid& grid : model.grids.all()) {
        for (const ElementSpec& spec : model.design->cell(grid.getGrid()).elements) {
            addFromDesign(model, grid.getGrid(), spec);
            // The comparison adds 1 for a box and 0 for anything else. Only boxes of the design
            // are counted, since this runs once, at the start.
            model.reward.totalBoxes += spec.type == ElementType::BOX;
        }
        // All ropes are checked for each cell, which gives them their ids right after the elements
        // of the cell where they begin.
        for (const RopeDesign& rope : model.design->ropes)
            if (rope.pos == grid.getGrid())
                addRope(model, rope);
    }
}

// Fills the empty cells with random jewels, and repeats that until there is a group.
void fillEmptyGrids(LevelModel& model) {
    // The cells are chosen once, before the loop. After the first pass they are no longer empty,
    // so a later check would find none to refill.
    std::vector<ElementGrid*> candidates;
    for (ElementGrid& grid : model.grids.all())
        if (grid.isEmpty() && !model.design->cell(grid.getGrid()).startsEmpty)
            candidates.push_back(&grid);
    const double start = model.getEnvironment().processorTime();
    // The first pass fills the cells, and each further pass replaces all of these jewels. If there
    // are no candidates, it stops after one pass, as another would change nothing. When the time
    // is over, the last filling stays, with or without a group.
    do {
        for (ElementGrid* grid : candidates) {
            // On the first pass there is no jewel yet. Later, the old one must go before the new
            // one is added, or the cell would hold both.
            if (const ElementPtr jewel = grid->getJewel())
                grid->removeElement(*jewel);
            grid->addElement(createElement(model, {}, Draw::START));
        }
    } while (!candidates.empty() && isBoardDead(model) &&
             model.getEnvironment().processorTime() - start < MAX_FILL_TIME);
}

// The order matters. Ice that breaks leaves the list while a cleared jewel is being announced, and the
// listener that moves into its place isn't told of that jewel. The ice of the design comes before these
// listeners, so the first of them has to be one that jewels don't concern: if it were `MAIN`, goals would
// miss jewels.
void initClearListeners(LevelModel& model) {
    using enum ClearListener::Kind;
    for (ElementGrid& grid : model.grids.all())
        for (const auto kind : {POISON_COUNT, HEDGEHOG, LOTUS, GIFT_BOX, PIRATE_BOX, MAIN})
            grid.addClearListener({kind});
}

void initVines(LevelModel& model) {
    for (const VineDesign& vine : model.design->vines) {
        model.vines.push_back(
            std::make_shared<Vine>(model.getEnvironment().nextEntityId(), vine.root, vine.length));
    }
}

// Chooses one of the groups at random and places all of its bears. Without groups no random number
// is drawn. This matters for recordings, since a replayer hands out its numbers strictly in order.
void initBears(LevelModel& model) {
    const auto& groups = model.design->bearGroups;
    if (groups.empty())
        return;
    for (const BearDesign& bear :
         groups[model.getEnvironment().random(0, static_cast<int>(groups.size()) - 1)]) {
        addFromDesign(
            model, bear.pos,
            {.type = ElementType::BEAR, .hp = bear.hp, .doorHeading = bear.heading, .number = bear.number});
    }
}

void initConveyors(LevelModel& model) {
    for (const BeltDesign& belt : model.design->belts) {
        model.conveyors.push_back(std::make_shared<Conveyor>(model.getEnvironment().nextEntityId(),
                                                             belt.cells, belt.headMove, belt.tailMove));
    }
}

// Collects what the view needs to build the board. It reads the lists of ropes, vines and
// conveyors, so it must run after these have been filled.
Initialize describeBoard(const LevelModel& model) {
    const LevelDesign& design = *model.design;
    Initialize board;
    board.maxRow = model.getMaxRow();
    board.maxColumn = model.getMaxColumn();
    board.elements.resize(board.maxRow);
    for (const ElementGrid& grid : model.grids.all())
        board.elements[grid.getRow() - 1].push_back(grid.getElements());
    for (const SupplyPoint& point : design.supply) {
        board.supplementGrids.push_back(point.pos);
        // The cell is entered once for each peapod that the point can give. Two forced peapods and
        // one option with a peapod list it three times, and a point without any isn't listed.
        const auto count = std::ranges::count(point.forced, ElementType::PEAPOD, &ElementSpec::type) +
                           std::ranges::count_if(point.options, [](const SupplyOption& option) {
                               return option.element.type == ElementType::PEAPOD;
                           });
        board.peapodGrids.insert(board.peapodGrids.end(), count, point.pos);
    }
    board.collectionGrids = design.gather;
    for (const GateDesign& gate : design.gates)
        board.teleporters.push_back({gate.from, gate.to});
    board.entities.assign(model.ropes.begin(), model.ropes.end());
    board.entities.insert(board.entities.end(), model.vines.begin(), model.vines.end());
    if (design.stream)
        board.stream =
            StreamMarks{design.stream->entries, design.stream->exit, !model.controler->isRewardLevel()};
    board.conveyors.assign(model.conveyors.begin(), model.conveyors.end());
    return board;
}

} // namespace

// Sets up the model step by step, then sends the view a single command with the finished board.
// Ids and random numbers are drawn along the way, so another order of the steps would give other
// ids and wouldn't fit existing recordings.
void LevelModel::init(const LevelSetup& level) {
    design = level.design;
    colorDraw = colorDrawOf(*design, level.difficulty);
    // The design is shared and constant, so the model counts down in goals of its own.
    stats.goals = std::vector<Goal>(design->goals.begin(), design->goals.end());

    initGrids(*this);
    // Comes after `initGrids`, which replaces `grids` as a whole, and before the first element is
    // added.
    grids.setClearRules(*this);
    initElements(*this);
    fillEmptyGrids(*this);
    initClearListeners(*this);
    initVines(*this);
    initStream(*this, level.flowDurations);
    initBears(*this);
    initConveyors(*this);

    // The same id goes to `AddCommandQueue` and to the water command, which ties the flow to that
    // queue although the two are built separately.
    const int waterQueue = getEnvironment().nextQueueId();
    const CommandPtr board =
        makeSequence(makeCommand(describeBoard(*this)), makeDoorColorsCommand(*this),
                     makeBombTipsCommand(*this), makeBlendableBombTipsCommand(*this),
                     makeClearHintCommand(*this), std::make_shared<AddCommandQueue>(waterQueue));
    // Building the board and the water run side by side. The view gets `InitializationFinish` only
    // when both are done.
    pushViewCommand(makeSequence(makeParallax(board, makeWaterFlowCommand(*this, waterQueue)),
                                 makeCommand(InitializationFinish{})));
}
