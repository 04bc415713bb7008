// The one object through which a level's flow reaches its board: it passes taps and items on to the rules,
// and the commands of the rules on to the view.
#pragma once

#include "app/game/model/boardView.h"
#include "app/game/model/items.h"
#include "app/game/model/levelModel.h"

#include <functional>
#include <memory>
#include <vector>

class LevelControler {
public:
    // Builds the board; the view gets its first commands before this returns.
    LevelControler(const LevelSetup& level, RulesEnvironment& environment, BoardView& view);
    LevelControler(const LevelControler&) = delete;
    LevelControler& operator=(const LevelControler&) = delete;

    LevelModel& getModel() { return *model; }
    BoardView& getView() { return view; }
    RulesEnvironment& getEnvironment() { return environment; }
    void pushViewCommand(const CommandPtr& command) { view.pushViewCommand(command); }
    // A step back: the board goes on from a copy that was made of it, or of another board of the level.
    // `useBackStepProp` then tells the view.
    void restoreModel(const LevelModel& copy);

    // Plays a move, and answers whether there was one: none once the water has found the exit, and on a
    // reward level that is over.
    bool clear(GridPos grid);

    // The player's tools, and what a won level and a reward map do by themselves (see items.h and
    // bonusRun.h).
    void useConvert(ItemCallback callback);
    void useRearrangeProp(const std::vector<FixedExchange>& exchanges, ItemCallback callback);
    void useHammerProp(GridPos grid, ItemCallback callback);
    void useSwitchProp(GridPos first, GridPos second, ItemCallback callback);
    void useBackStepProp(ItemCallback callback);
    void useColumnClearProp(int column, ItemCallback callback);
    void winGame(int stepsLeft, ItemCallback callback);
    void clearAll(ItemCallback callback);

    bool isRewardLevel() const { return rewardLevel; }
    // Rounds that a reward level still has; the level's flow counts them.
    void setRemainRound(int rounds) { remainRound = rounds; }

    // The vines that have reached the top poison the board; the callback runs when the last one is done.
    void polluteVines(const std::function<void()>& callback);

    // What the tutorial points at: the views of the elements in these cells, lowest layer first.
    std::vector<EntityView*> getElementViewsByGrids(const std::vector<GridPos>& grids);
    std::vector<EntityView*> getVinesByGrids(const std::vector<GridPos>& grids);
    // The ropes that a clear of these cells cuts, and the belts of which no cell is missing.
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
