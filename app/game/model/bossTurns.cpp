// A boss gathers strength for two rounds. In the third, it throws something onto a jewel or into an empty
// cell.
#include "app/game/define/commands/elementCommands.h"
#include "app/game/elementModels/boss.h"
#include "app/game/model/boardQueries.h"
#include "app/game/model/elementCreation.h"
#include "app/game/model/levelModel.h"
#include "app/game/model/specialTurns.h"

#include <algorithm>

namespace {

bool isOpenToBosses(const LevelModel& model, GridPos grid) {
    const auto& blackList = model.design->bossBlackList;
    return std::ranges::find(blackList, grid) == blackList.end();
}

// A jewel that hasn't fallen in this round.
ElementPtr findCastJewel(LevelModel& model) {
    for (const ElementPtr& jewel :
         getTopElementsByType(model.grids, ElementType::JEWEL, model.getEnvironment())) {
        // A jewel that came in after the snapshot has no entry, and one that fell has a different
        // cell; both are passed over. So recordJewelGrids has to run before the board moves.
        const auto before = model.jewelGrids.find(jewel->getId());
        if (before != model.jewelGrids.end() && before->second == jewel->getGrid() &&
            isOpenToBosses(model, jewel->getGrid()))
            return jewel;
    }
    return nullptr;
}

void castOnJewel(LevelModel& model, const ElementPtr& boss, const ElementPtr& jewel) {
    const ElementPtr object = createElement(model, static_cast<const Boss&>(*boss).getCastConfig());
    // Slime and ZHA_LAN are added to the jewel's cell and leave the jewel there; every other
    // object takes its place. The view learns of this choice through isReplace.
    const bool isReplace =
        object->getType() != ElementType::SLIME && object->getType() != ElementType::ZHA_LAN;
    ElementGrid& grid = model.grids.at(jewel->getGrid());
    if (isReplace) {
        grid.replaceElement(*jewel, object);
        // The jewel has left the board, so its colour is uncounted here. In the other branch it
        // stays and still counts.
        uncountElementColor(model, *jewel);
    } else {
        grid.addElement(object);
    }
    registerElement(model, object);
    model.move.afterClear->addCommand(
        makeCommand(BossCast{boss, jewel, object, isReplace, grid.getRow(), grid.getColumn()}));
}

// An empty cell in the lowest row that has any.
ElementGrid* findEmptyGrid(LevelModel& model) {
    // Rows are numbered from the top, so this goes upwards from the bottom and stops at the first
    // row with a candidate. With three open empty cells in that row, the draw is from 0 to 2;
    // cells in higher rows don't take part.
    for (int row = model.getMaxRow(); row >= 1; --row) {
        GridList empty;
        for (int column = 1; column <= model.getMaxColumn(); ++column) {
            const GridPos grid{row, column};
            if (model.grids.at(grid).isEmpty() && isOpenToBosses(model, grid))
                empty.push_back(grid);
        }
        if (!empty.empty()) {
            return &model.grids.at(
                empty[model.getEnvironment().random(0, static_cast<int>(empty.size()) - 1)]);
        }
    }
    return nullptr;
}

// A jewel that has rested is preferred to an empty cell. If there is neither, nothing is thrown,
// and updateBosses still sends the boss back to IDLE.
void castObject(LevelModel& model, const ElementPtr& boss) {
    if (const ElementPtr jewel = findCastJewel(model)) {
        castOnJewel(model, boss, jewel);
    } else if (ElementGrid* grid = findEmptyGrid(model)) {
        const ElementPtr object = createElement(model, static_cast<const Boss&>(*boss).getCastConfig());
        grid->addElement(object);
        registerElement(model, object);
        model.move.afterClear->addCommand(
            makeCommand(BossCast{boss, nullptr, object, false, grid->getRow(), grid->getColumn()}));
    }
}

} // namespace

void recordJewelGrids(LevelModel& model) {
    if (model.getElementTable(ElementType::BOSS).empty())
        return;
    model.jewelGrids.clear();
    for (const ElementPtr& element : getTopJewelsAndBombs(model.grids))
        if (element->getType() == ElementType::JEWEL)
            model.jewelGrids[element->getId()] = element->getGrid();
}

void updateBosses(LevelModel& model) {
    using State = Boss::State;
    for (const ElementPtr& element : model.getElementTable(ElementType::BOSS)) {
        auto& boss = static_cast<Boss&>(*element);
        const State before = boss.getState();
        switch (before) {
        case State::IDLE:
            boss.setState(State::CHARGE_1);
            break;
        case State::CHARGE_1:
            boss.setState(State::CHARGE_2);
            break;
        case State::CHARGE_2:
            castObject(model, element);
            boss.setState(State::IDLE);
            break;
        case State::STUN:
            // The flag is tested before it is flipped. If it starts as false, the first round only
            // sets it, and the second returns the boss to IDLE and resets the flag to false.
            if (boss.isRestoreNextRound())
                boss.setState(State::IDLE);
            boss.setRestoreNextRound(!boss.isRestoreNextRound());
            break;
        }
        // A boss that stays stunned hasn't changed its state, so the view gets no command for it.
        if (boss.getState() != before)
            model.move.afterClear->addCommand(makeCommand(UpdateEntity{element}));
    }
}
