/*
 * Decides whether a tap may be played, hands moves and items to the rules, and finds the views
 * that belong to given cells. It owns the model, which points back to this object, while the view
 * and the environment belong to the caller and must outlive it. The lookups take ids from the
 * model and ask the view for each; entities without a view are left out, so a result can be
 * shorter than expected or empty.
 */
#include "app/game/model/levelControler.h"

#include "app/game/model/bonusRun.h"
#include "app/game/model/damageAreas.h"
#include "app/game/model/water.h"

#include <algorithm>
#include <utility>

LevelControler::LevelControler(const LevelSetup& level, RulesEnvironment& usedEnvironment,
                               BoardView& usedView)
    : environment(usedEnvironment),
      view(usedView),
      rewardLevel(level.isRewardLevel),
      model(std::make_unique<LevelModel>(*this)) {
    // The board is built only after the model pointer is set, so rules that come back through this
    // object during the build already find the model.
    model->init(level);
}

void LevelControler::restoreModel(const LevelModel& copy) {
    model = std::make_unique<LevelModel>(copy);
    // The copy still points to the controler that it was copied with, so it is set here. The
    // former model is destroyed, and references from `getModel` become invalid.
    model->controler = this;
}

bool LevelControler::clear(GridPos grid) {
    // A reward map is open while rounds are left and some boxes aren't collected. The rounds start
    // at 0, so it takes no taps until `setRemainRound` was called. Other levels close once the
    // water has found the exit.
    const RewardRecord& reward = model->reward;
    const bool isOpen =
        rewardLevel ? remainRound != 0 && static_cast<int>(reward.colletedBoxes.size()) < reward.totalBoxes
                    : !isFindWaterExit(*model);
    if (!isOpen || !model->testClear(grid))
        return false;
    model->clear(grid);
    return true;
}

// The leading colons reach the free function; without them the name would find this member, which
// takes no model.
void LevelControler::useConvert(ItemCallback callback) {
    ::useConvert(*model, std::move(callback));
}

void LevelControler::useRearrangeProp(const std::vector<FixedExchange>& exchanges, ItemCallback callback) {
    // Hidden before the board changes. The item's closing commands look for touching bombs again.
    view.hideBlendableEffects();
    useRearrange(*model, exchanges, std::move(callback));
}

void LevelControler::useHammerProp(GridPos grid, ItemCallback callback) {
    view.hideBlendableEffects();
    useHammer(*model, grid, std::move(callback));
}

void LevelControler::useSwitchProp(GridPos first, GridPos second, ItemCallback callback) {
    useSwitch(*model, first, second, std::move(callback));
}

void LevelControler::useBackStepProp(ItemCallback callback) {
    view.hideBlendableEffects();
    useBackStep(*model, std::move(callback));
}

void LevelControler::useColumnClearProp(int column, ItemCallback callback) {
    view.hideBlendableEffects();
    useColumnClear(*model, column, std::move(callback));
}

void LevelControler::winGame(int stepsLeft, ItemCallback callback) {
    view.hideBlendableEffects();
    ::winGame(*model, stepsLeft, std::move(callback));
}

void LevelControler::clearAll(ItemCallback callback) {
    view.hideBlendableEffects();
    ::clearAll(*model, std::move(callback));
}

void LevelControler::polluteVines(const std::function<void()>& callback) {
    // The ids are collected first because the counter needs their number before any vine starts.
    // With three vines at the top, the callback comes after the third has finished.
    std::vector<int> arrived;
    for (const auto& vine : model->vines)
        if (vine->isArriveTop())
            arrived.push_back(vine->getId());
    const auto done = createCounter(static_cast<int>(arrived.size()), callback);
    for (const int id : arrived)
        view.polluteVine(id, done);
}

std::vector<EntityView*> LevelControler::getElementViewsByGrids(const std::vector<GridPos>& grids) {
    std::vector<EntityView*> views;
    for (const GridPos grid : grids) {
        for (const ElementPtr& element : model->getElements(grid))
            if (EntityView* entityView = view.getEntityViewById(element->getId()))
                views.push_back(entityView);
    }
    return views;
}

std::vector<EntityView*> LevelControler::getVinesByGrids(const std::vector<GridPos>& grids) {
    std::vector<EntityView*> views;
    for (const GridPos grid : grids) {
        // A cell gives at most one vine, the first one found there. A cell that is listed twice
        // gives its vine twice.
        const auto vine = std::ranges::find(model->vines, grid, &Vine::getGrid);
        if (vine != model->vines.end()) {
            if (EntityView* entityView = view.getEntityViewById((*vine)->getId()))
                views.push_back(entityView);
        }
    }
    return views;
}

std::vector<EntityView*> LevelControler::getRopesAndBeltsByGrids(const std::vector<GridPos>& grids) {
    const auto isListed = [&grids](GridPos grid) { return std::ranges::count(grids, grid) > 0; };
    std::vector<EntityView*> views;
    const auto addView = [&](const BaseEntity& entity) {
        if (EntityView* entityView = view.getEntityViewById(entity.getId()))
            views.push_back(entityView);
    };
    // Goes through the ropes and not the cells, so a rope that crosses several listed cells
    // appears once.
    for (const auto& rope : model->ropes)
        if (std::ranges::any_of(rope->getGrids(), isListed))
            addView(*rope);
    for (const auto& belt : model->conveyors)
        if (std::ranges::all_of(belt->getGrids(), isListed))
            addView(*belt);
    return views;
}

std::vector<EntityView*> LevelControler::getBombDamagedViews(GridPos grid) {
    return getElementViewsByGrids(getBombDamagedGrids(model->grids, grid));
}

std::vector<EntityView*> LevelControler::getClearDamagedViews(GridPos grid) {
    std::vector<GridPos> grids = getClearDamagedGrids(model->grids, grid);
    // Adds the tapped cell, so that its own elements are listed with those around it.
    mergeGrids(grids, {grid});
    return getElementViewsByGrids(grids);
}

Rect LevelControler::getGridRect(GridPos grid) {
    // The view gives the centre of the cell, so half the size leads to the corner: centre (100,
    // 60) and size 40 give a corner at (80, 40).
    const Vec2 centre = view.getGridXY(grid);
    const double size = view.getGridSize();
    return {centre.x - size / 2, centre.y - size / 2, size, size};
}
