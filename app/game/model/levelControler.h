// Connects a level with its board: it passes taps and items to the rules, and the rules' commands to the
// view.
#pragma once

#include "app/game/model/boardView.h"
#include "app/game/model/items.h"
#include "app/game/model/levelModel.h"

#include <functional>
#include <memory>
#include <vector>

class LevelControler {
public:
    // Builds the board. The view gets the first commands before this returns.
    LevelControler(const LevelSetup& level, RulesEnvironment& environment, BoardView& view);
    LevelControler(const LevelControler&) = delete;
    LevelControler& operator=(const LevelControler&) = delete;

    LevelModel& getModel() { return *model; }
    BoardView& getView() { return view; }
    RulesEnvironment& getEnvironment() { return environment; }
    void pushViewCommand(const CommandPtr& command) { view.pushViewCommand(command); }
    // Replaces the board by an earlier copy, for a step back. Call `useBackStepProp` afterwards to update the
    // view.
    void restoreModel(const LevelModel& copy);

    // Plays a move. Returns false when there was none, since the water has already reached the exit, or the
    // reward map is over.
    bool clear(GridPos grid);

    // The player's items, and what won levels and reward maps do by themselves (see items.h and bonusRun.h).
    void useConvert(ItemCallback callback);
    void useRearrangeProp(const std::vector<FixedExchange>& exchanges, ItemCallback callback);
    void useHammerProp(GridPos grid, ItemCallback callback);
    void useSwitchProp(GridPos first, GridPos second, ItemCallback callback);
    void useBackStepProp(ItemCallback callback);
    void useColumnClearProp(int column, ItemCallback callback);
    void winGame(int stepsLeft, ItemCallback callback);
    void clearAll(ItemCallback callback);

    bool isRewardLevel() const { return rewardLevel; }
    // The rounds that are left on a reward map. The level counts them, not the board.
    void setRemainRound(int rounds) { remainRound = rounds; }

    // Lets the vines that have reached the top poison the board. Calls back when all of them have finished.
    void polluteVines(const std::function<void()>& callback);

    // For the tutorial: the views of the elements in these cells, from the lowest up.
    std::vector<EntityView*> getElementViewsByGrids(const std::vector<GridPos>& grids);
    std::vector<EntityView*> getVinesByGrids(const std::vector<GridPos>& grids);
    // The ropes that run through any of these cells, and the belts that lie completely within them.
    std::vector<EntityView*> getRopesAndBeltsByGrids(const std::vector<GridPos>& grids);
    std::vector<EntityView*> getBombDamagedViews(GridPos grid);
    std::vector<EntityView*> getClearDamagedViews(GridPos grid);
    Vec2 getGridWorldXY(GridPos grid) { return view.getGridXY(grid); }
    Rect getGridRect(GridPos grid);

private:
    RulesEnvironment& environment;
    BoardView& view;
    bool rewardLevel;
    int remainRound = 0;
    std::unique_ptr<LevelModel> model;
};
