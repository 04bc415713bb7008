#include "app/game/model/levelControler.h"

#include "app/game/model/bonusRun.h"
#include "app/game/model/damageAreas.h"
#include "app/game/model/water.h"

#include <algorithm>
#include <utility>

LevelControler::LevelControler(const LevelSetup& level, RulesEnvironment& environment, BoardView& view)
    : environment_(environment),
      view_(view),
      isRewardLevel_(level.isRewardLevel),
      model_(std::make_unique<LevelModel>(*this)) {
    model_->init(level);
}

void LevelControler::restoreModel(const LevelModel& copy) {
    model_ = std::make_unique<LevelModel>(copy);
    model_->controler = this;
}

void LevelControler::clear(GridPos grid) {
    const RewardRecord& reward = model_->reward;
    const bool isOpen = isRewardLevel_ ? remainRound_ != 0 &&
                                             static_cast<int>(reward.colletedBoxes.size()) < reward.totalBoxes
                                       : !isFindWaterExit(*model_);
    if (isOpen)
        model_->clear(grid);
}

void LevelControler::useConvert(ItemCallback callback) {
    ::useConvert(*model_, std::move(callback));
}

void LevelControler::useRearrangeProp(const std::vector<FixedExchange>& exchanges, ItemCallback callback) {
    view_.hideBlendableEffects();
    useRearrange(*model_, exchanges, std::move(callback));
}

void LevelControler::useHammerProp(GridPos grid, ItemCallback callback) {
    view_.hideBlendableEffects();
    useHammer(*model_, grid, std::move(callback));
}

void LevelControler::useSwitchProp(GridPos first, GridPos second, ItemCallback callback) {
    useSwitch(*model_, first, second, std::move(callback));
}

void LevelControler::useBackStepProp(ItemCallback callback) {
    view_.hideBlendableEffects();
    useBackStep(*model_, std::move(callback));
}

void LevelControler::useColumnClearProp(int column, ItemCallback callback) {
    view_.hideBlendableEffects();
    useColumnClear(*model_, column, std::move(callback));
}

void LevelControler::winGame(int stepsLeft, ItemCallback callback) {
    view_.hideBlendableEffects();
    ::winGame(*model_, stepsLeft, std::move(callback));
}

void LevelControler::clearAll(ItemCallback callback) {
    view_.hideBlendableEffects();
    ::clearAll(*model_, std::move(callback));
}

void LevelControler::polluteVines(const std::function<void()>& callback) {
    std::vector<int> arrived;
    for (const auto& vine : model_->vines)
        if (vine->isArriveTop())
            arrived.push_back(vine->getId());
    const auto done = createCounter(static_cast<int>(arrived.size()), callback);
    for (const int id : arrived)
        view_.polluteVine(id, done);
}

std::vector<EntityView*> LevelControler::getElementViewsByGrids(const std::vector<GridPos>& grids) {
    std::vector<EntityView*> views;
    for (const GridPos grid : grids) {
        for (const ElementPtr& element : model_->getElements(grid))
            if (EntityView* view = view_.getEntityViewById(element->getId()))
                views.push_back(view);
    }
    return views;
}

std::vector<EntityView*> LevelControler::getVinesByGrids(const std::vector<GridPos>& grids) {
    std::vector<EntityView*> views;
    for (const GridPos grid : grids) {
        const auto vine = std::ranges::find(model_->vines, grid, &Vine::getGrid);
        if (vine != model_->vines.end()) {
            if (EntityView* view = view_.getEntityViewById((*vine)->getId()))
                views.push_back(view);
        }
    }
    return views;
}

std::vector<EntityView*> LevelControler::getBombDamagedViews(GridPos grid) {
    return getElementViewsByGrids(getBombDamagedGrids(model_->grids, grid));
}

std::vector<EntityView*> LevelControler::getClearDamagedViews(GridPos grid) {
    std::vector<GridPos> grids = getClearDamagedGrids(model_->grids, grid);
    mergeGrids(grids, {grid});
    return getElementViewsByGrids(grids);
}

Rect LevelControler::getGridRect(GridPos grid) {
    const Vec2 centre = view_.getGridXY(grid);
    const double size = view_.getGridSize();
    return {centre.x - size / 2, centre.y - size / 2, size, size};
}
