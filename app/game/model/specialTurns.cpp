/*
 * Changes the board for each creature or machine at once, and records commands that show the
 * change. Some functions add their commands to the move's `beforeDrop` or `afterClear`, others
 * return them for the caller to place. Because the board is already changed when the next element
 * or function has its turn, each sees the results of those before it, and several loops guard
 * against handling an element twice. The colour counts are kept in step when a jewel is replaced
 * or recoloured.
 */
#include "app/game/model/specialTurns.h"

#include "app/game/define/commands/clearCommands.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/elementModels/bear.h"
#include "app/game/elementModels/door.h"
#include "app/game/elementModels/jewel.h"
#include "app/game/elementModels/rockDoor.h"
#include "app/game/elementModels/slime.h"
#include "app/game/model/boardQueries.h"
#include "app/game/model/elementCreation.h"
#include "app/game/model/levelModel.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <stdexcept>
#include <utility>

namespace {

// Seconds between the colour changes of two jewels.
constexpr double COLOR_CHANGE_DELAY = 0.02;

bool isTop(const LevelModel& model, const BaseElement& element) {
    return model.grids.at(element.getGrid()).getTopElement()->isSelf(element);
}

// Returns null, without drawing a random number, when there is no such jewel. Both bounds of the
// draw are included, so three jewels give 0 to 2.
ElementPtr pickNeighbourJewel(LevelModel& model, const BaseElement& element) {
    RulesEnvironment& environment = model.getEnvironment();
    const ElementList jewels = getNeighbourJewels(model.grids, element.getGrid(), environment);
    return jewels.empty() ? nullptr : jewels[environment.random(0, static_cast<int>(jewels.size()) - 1)];
}

// Moves the slime onto a neighbouring jewel.
void creep(LevelModel& model, const ElementPtr& slime) {
    if (const ElementPtr jewel = pickNeighbourJewel(model, *slime)) {
        model.grids.at(slime->getGrid()).removeElement(*slime);
        model.grids.at(jewel->getGrid()).addElement(slime);
        // Made after the move, since it reads the slime's row and column in the new cell. The
        // jewel stays in that cell too.
        model.move.beforeDrop->addCommand(
            makeCommand(MoveElement{slime->getId(), slime->getRow(), slime->getColumn()}));
    }
}

bool canDrawOtherColor(const ColorDraw& draw, ElementColor color) {
    // Rounding to hundredths first keeps a tiny excess from adding a colour: 3.001 gives 3, while
    // 3.2 gives 4.
    const auto numDrawn = static_cast<size_t>(std::ceil(std::lround(draw.dropWeight * 100) / 100.0));
    return std::ranges::any_of(draw.sequence | std::views::take(numDrawn),
                               [color](ElementColor other) { return other != color; });
}

// Call this only if `canDrawOtherColor` holds, since the loop draws until the colour differs and
// might otherwise never end.
void changeColor(LevelModel& model, BaseElement& jewel) {
    const ElementColor old = jewel.getColor();
    while (jewel.getColor() == old)
        jewel.setColor(drawColor(model, Draw::LATER));
    uncountColor(model, old);
    countColor(model, jewel.getColor());
}

// Each element moves by one cell only, even if the belt would carry it further from its new cell.
std::vector<ConveyorMove> moveConveyor(ElementGrids& grids, const Conveyor& conveyor) {
    const std::vector<GridPos> cells = conveyor.getGrids();
    std::vector<ConveyorMove> moves;
    // On a belt A, B, C, the jewel from A is already in B when B has its turn. It is found in
    // `moves` and stays, while B's own jewel goes on to C.
    const auto canTravel = [&moves](const ElementPtr& element) {
        return element->getGrids().size() == 1 && // bears, for example, also cover cells beside the belt
               std::ranges::none_of(
                   moves, [&element](const ConveyorMove& move) { return move.element->isSelf(*element); });
    };
    for (size_t i = 0; i < cells.size(); ++i) {
        const bool isLast = i + 1 == cells.size();
        ElementGrid& source = grids.at(cells[i]);
        ElementGrid& target = grids.at(isLast ? cells.front() : cells[i + 1]);
        if (source.isAirGrid())
            throw std::logic_error("try to move air by conveyor!");
        const size_t numBefore = moves.size();
        // Moves are only collected here and carried out below, so that the cell's list doesn't
        // change while it is being walked.
        for (const ElementPtr& element : source.getElements()) {
            if (!canTravel(element))
                continue;
            ConveyorMove move{element, target.getRow(), target.getColumn()};
            if (isLast && !conveyor.isHeadTailAdjacent()) {
                // The ends of the belt are apart, so the element leaves beyond the tail and comes
                // in from before the head. With a head at (3, 1) moving right, the step is (0, 1)
                // and `moveIn` is (3, 0).
                const GridPos step = neighbour({}, *conveyor.getHeadMoveDirection());
                move.isSpecialMove = true;
                move.moveOut = neighbour(cells.back(), *conveyor.getTailMoveDirection());
                move.moveIn = {cells.front().row - step.row, cells.front().column - step.column};
            }
            moves.push_back(std::move(move));
        }
        for (const ConveyorMove& move : moves | std::views::drop(numBefore)) {
            source.removeElement(*move.element);
            target.addElement(move.element);
        }
    }
    return moves;
}

} // namespace

// Poison doesn't spread after a move that has cleared some of it.
void spreadPoison(LevelModel& model) {
    // The count is reset in either case, so it covers only the poison cleared since the last call.
    if (std::exchange(model.numClearedPoisons, 0) > 0)
        return;
    // At most one poison spreads per call: the first that is on top of its cell and has a jewel
    // beside it.
    for (const ElementPtr& poison : model.getElementTable(ElementType::POISON)) {
        const ElementPtr jewel = isTop(model, *poison) ? pickNeighbourJewel(model, *poison) : nullptr;
        if (jewel) {
            const ElementPtr spread = createElement(model, {.type = ElementType::POISON});
            jewel->markPassiveClear();
            model.grids.at(jewel->getGrid()).replaceElement(*jewel, spread);
            registerElement(model, spread);
            uncountElementColor(model, *jewel);
            model.move.afterClear->addCommand(makeCommand(SpreadPoison{jewel, spread}));
            return;
        }
    }
}

void updateSlimes(LevelModel& model, TurnOf turn) {
    for (const ElementPtr& element : model.getElementTable(ElementType::SLIME)) {
        auto& slime = static_cast<Slime&>(*element);
        if (slime.getHp() < Slime::WHOLE_HP) {
            // Healing takes two calls: the first marks the damaged slime, and a later one restores
            // it if it is for a round. An unmarked slime that is damaged in round 5 is marked at
            // the end of that round and restored at the end of round 6. An item can set the mark,
            // but doesn't restore. A slime doesn't creep in the call that marks or restores it.
            if (!slime.isRestoreNextRound()) {
                slime.setRestoreNextRound(true);
            } else if (turn == TurnOf::ROUND) {
                slime.restore();
                model.move.beforeDrop->addCommand(makeCommand(UpdateEntity{element}));
            }
        } else if (turn == TurnOf::ROUND && isTop(model, slime)) {
            creep(model, element);
        }
    }
}

// Each hedgehog changes places with a neighbouring jewel that no other hedgehog has moved.
void moveHedgehogs(LevelModel& model) {
    // Ids of the jewels already moved. Exchanges take effect at once, so a moved jewel can turn up
    // beside the next hedgehog.
    std::vector<int> taken;
    for (const ElementPtr& hedgehog : model.getElementTable(ElementType::HEDGEHOG)) {
        const ElementList jewels =
            getNeighbourJewels(model.grids, hedgehog->getGrid(), model.getEnvironment());
        const auto jewel = std::ranges::find_if(jewels, [&taken](const ElementPtr& candidate) {
            return std::ranges::find(taken, candidate->getId()) == taken.end();
        });
        if (jewel != jewels.end()) {
            taken.push_back((*jewel)->getId());
            model.move.beforeDrop->addCommand(exchangeElements(model, hedgehog, *jewel));
        }
    }
}

void updateVines(LevelModel& model, TurnOf turn, const std::shared_ptr<CompositeCommand>& parent) {
    const auto updates = makeParallax();
    updates->setName("update vines");
    // Existing vines are updated before new ones join the list, so a vine isn't updated in the
    // call that creates it.
    for (const auto& vine : model.vines) {
        vine->update(model.grids, turn == TurnOf::ROUND);
        updates->addCommand(makeCommand(UpdateEntity{vine}));
    }
    const auto newVines = model.design->newVines.find(model.stats.round);
    if (turn == TurnOf::ROUND && newVines != model.design->newVines.end()) {
        for (const VineDesign& design : newVines->second) {
            const auto vine =
                std::make_shared<Vine>(model.getEnvironment().nextEntityId(), design.root, design.length);
            model.vines.push_back(vine);
            updates->addCommand(makeCommand(AddEntity{.entity = vine, .isShow = true}));
        }
    }
    (parent ? *parent : *model.move.afterClear).addCommand(updates);
}

void changeJewelColors(LevelModel& model) {
    // Grows only with jewels that really change, so the third of them starts after 0.04 seconds.
    double delay = 0;
    for (const ElementPtr& jewel : getElementsByType(model.grids, ElementType::JEWEL)) {
        if (static_cast<const Jewel&>(*jewel).isChangeColor() &&
            canDrawOtherColor(model.colorDraw, jewel->getColor())) {
            changeColor(model, *jewel);
            model.move.afterClear->addCommand(
                makeSequence(std::make_shared<DelayTime>(delay), makeCommand(UpdateEntity{jewel})));
            delay += COLOR_CHANGE_DELAY;
        }
    }
}

CommandPtr updateRockDoors(LevelModel& model) {
    const auto updates = makeParallax();
    for (const ElementPtr& door : model.getElementTable(ElementType::ROCK_DOOR)) {
        ElementGrid& grid = model.grids.at(door->getGrid());
        // Copied before the door updates, so the command holds the elements that shared its cell
        // until then.
        ElementList others = grid.getElements();
        std::erase(others, door);
        static_cast<RockDoor&>(*door).update(grid);
        updates->addCommand(makeCommand(UpdateEntity{.entity = door, .otherElements = std::move(others)}));
    }
    return updates;
}

CommandPtr moveConveyors(LevelModel& model) {
    const auto updates = makeParallax();
    // Each belt keeps its own list of moves, so the limit of one cell per element holds within one
    // belt.
    for (const auto& conveyor : model.conveyors)
        updates->addCommand(makeCommand(UpdateEntity{conveyor, moveConveyor(model.grids, *conveyor)}));
    return updates;
}

CommandPtr checkBears(LevelModel& model) {
    const auto clears = makeParallax();
    // A copy, since dead bears are removed from the list.
    const ElementList bears = model.getElementTable(ElementType::BEAR);
    for (const ElementPtr& bear : std::views::reverse(bears)) {
        // Asked at each bear's turn, so that one which dies while the loop runs isn't cleared
        // again.
        if (!bear->isDead() && static_cast<Bear&>(*bear).checkClear(model.grids)) {
            // The bear also listens to its own cell, so this takes its other hit points. The view shows its
            // end once.
            ElementList others;
            model.grids.at(bear->getGrid()).onClear(bear, ElementColor::NONE, others);
            clears->addCommand(makeCommand(NormalClear{bear}));
        }
    }
    return clears;
}

CommandPtr makeDoorColorsCommand(LevelModel& model) {
    const ElementList& doors = model.getElementTable(ElementType::DOOR);
    // A door with nothing between its posts keeps its colour. The command gets the whole list,
    // changed or not.
    for (const ElementPtr& door : doors)
        if (const ElementPtr top = model.getTopElement(static_cast<const Door&>(*door).getMiddleGrid()))
            door->setColor(top->getColor());
    return makeCommand(UpdateDoorColors{doors});
}

CommandPtr exchangeElements(LevelModel& model, const ElementPtr& a, const ElementPtr& b) {
    // Read before the exchange, since afterwards each element is in the other's cell. With `a` at
    // (2, 3) and `b` at (2, 4), `a` is recorded as going from (2, 3) to (2, 4), and `b` the other
    // way.
    const GridPos gridOfA = a->getGrid();
    const GridPos gridOfB = b->getGrid();
    model.grids.exchangeElements(a, b);
    return makeCommand(ExchangeElement{
        {a->getId(), gridOfA.row, gridOfA.column, gridOfB.row, gridOfB.column},
        {b->getId(), gridOfB.row, gridOfB.column, gridOfA.row, gridOfA.column},
    });
}
