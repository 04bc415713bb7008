// The rules of one level. The model plays a tap at once, to the settled board, and tells the view what
// happened as a tree of commands.
//
// It holds the board's state and what others ask of it. The rules stand in files of their own, as functions
// over the model; `roundEnd.cpp` is the place to begin. A copy of a model is a board of its own; with it, the
// player takes a step back.
#pragma once

#include "app/game/define/commands/compositeCommands.h"
#include "app/game/elementModels/conveyor.h"
#include "app/game/elementModels/elementGrids.h"
#include "app/game/elementModels/rope.h"
#include "app/game/elementModels/vine.h"
#include "app/game/levels/levelDesign.h"
#include "app/game/model/clearTest.h"
#include "app/game/model/goal.h"
#include "app/game/model/waterState.h"

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <vector>

class LevelControler;
class RulesEnvironment;

// A design as a player meets it.
struct LevelSetup {
    std::shared_ptr<const LevelDesign> design;
    std::optional<int> difficulty = std::nullopt; // of the player for this level
    bool isRewardLevel = false;
    FlowDurations flowDurations = {};
};

struct LevelStats {
    int round = 1;
    int roundScore = 0; // of the move or the item that is being played
    int totalScore = 0;
    std::vector<Goal> goals;
    bool clearGoals = false;  // this move has brought a goal forward
    int numNotClearGoals = 0; // moves in a row that did not
    bool poisonGoalFail = false;
    bool hasVinesGrowTop = false;
    bool levelDead = false;
};

struct RewardRecord {
    ElementList colletedBoxes; // the opened ones
    int totalBoxes = 0;        // those that stood on the board at the start
    bool isStopOpenGiftBox = false;
};

// Where the bomb of a large group will stand, and which cells the group held.
struct GeneratedBombInfo {
    GridPos grid;
    std::vector<GridPos> grids;
};

// The command tree of the move or item that is being played.
struct MoveCommands {
    std::shared_ptr<Sequence> rootSequence;
    std::shared_ptr<Parallax> rootParallax;
    std::shared_ptr<Sequence> clearSequence; // the group and its blasts, then what must follow them
    std::shared_ptr<Parallax> otherClear;    // blasts that butterflies and firecrackers set off
    std::shared_ptr<Parallax> flowParallax;  // water
    std::shared_ptr<Parallax> beforeDrop;    // turns that play beside the drop
    std::shared_ptr<Parallax> afterClear;
};

// All that a copy of the model takes along.
struct LevelState {
    LevelControler* controler = nullptr;
    std::shared_ptr<const LevelDesign> design;

    ElementGrids grids;
    std::vector<std::shared_ptr<Rope>> ropes;
    std::vector<std::shared_ptr<Vine>> vines;
    std::vector<std::shared_ptr<Conveyor>> conveyors;
    WaterState water;

    LevelStats stats;
    RewardRecord reward;
    bool isStop = false;

    ColorDraw colorDraw;
    std::array<int, 9> numColors{}; // by colour: jewels, boxes and coloured snow
    int numTotalColor = 0;
    std::vector<int> numForceDrop; // by supply point: forced elements that it has handed out

    // By type, in the order in which they came; only of the types that take turns (see `registerElement`).
    std::array<ElementList, ELEMENT_TYPE_COUNT> elementTables;
    ElementList allBombs; // those that the level, groups and the player's item made
    ElementList clearedButterflies;
    ElementList collectedGoods; // on their way to the player's cart, or there
    int numClearedPoisons = 0;  // since the last poison turn
    bool hasRandomJewel = false;
    std::map<int, GridPos> jewelGrids; // by id: where the jewels stood before the drop; kept for bosses
    // On their way to the cart. Copies share the number, as they share the view in which the goods fly.
    std::shared_ptr<int> numFlyingGoods = std::make_shared<int>(0);

    ElementPtr generatedBomb; // held until the round's end
    std::optional<GeneratedBombInfo> generatedBombInfo;
};

class LevelModel final : public LevelState, private ClearRules {
public:
    explicit LevelModel(LevelControler& controler);
    LevelModel(const LevelModel& other);
    LevelModel& operator=(const LevelModel&) = delete;

    // Builds the board and pushes the first commands.
    void init(const LevelSetup& level);

    // The tap. The cell must be on the board.
    ClearTest testClear(GridPos grid) const;
    bool canClear(GridPos grid); // tells the view when the tap is refused
    void clear(GridPos grid);
    void stop() { isStop = true; }
    void resume() { isStop = false; }

    bool isValidGrid(GridPos grid) const { return grids.isValidGrid(grid); }
    const ElementGrid* getElementGrid(GridPos grid) const { return grids.find(grid); }
    const ElementList& getElements(GridPos grid) const;
    ElementPtr getTopElement(GridPos grid) const;
    bool isAirGrid(GridPos grid) const; // also past the board's edge
    bool isNullGrid(GridPos grid) const;
    bool isEmptyGrid(GridPos grid) const;
    int getMaxRow() const { return grids.getMaxRow(); }
    int getMaxColumn() const { return grids.getMaxColumn(); }
    std::vector<GridPos> getNotNullGrids() const;
    // In any layer, row by row; one that covers several cells comes once.
    ElementList getElementsByType(ElementType type) const;
    // Steps down to a collection cell; 9 when the way doesn't lead to one.
    int getDistanceToCollectionGrid(const BaseElement& element) const;
    int getNumOfBearCoveredGrids() const;
    void printGoals() const;

    int getTotalScore() const { return stats.totalScore; }
    int getStar() const;
    bool isGoalComplete() const;
    const Goal* getFallGoal() const;
    const Goal* getPoisonGoal() const;
    // What on the board counts for the unfinished goals: for all of them, or for one picked at random.
    ElementList getGoalElements(bool all) const;
    int getNumNotClearGoals() const { return stats.numNotClearGoals; }
    void resetNumNotClearGoals() { stats.numNotClearGoals = 0; }

    bool isGameOver() const { return stats.poisonGoalFail || stats.levelDead || stats.hasVinesGrowTop; }
    bool isPoisonGoalFail() const { return stats.poisonGoalFail; }
    bool isVinesGrowTop() const { return stats.hasVinesGrowTop; }
    bool isLevelDead() const { return stats.levelDead; }

    // For the rules.
    RulesEnvironment& getEnvironment() const;
    void pushViewCommand(const CommandPtr& command) const;
    ElementList& getElementTable(ElementType type) { return elementTables[static_cast<size_t>(type)]; }
    // Gone with the model; what runs over frames looks at it.
    std::weak_ptr<const bool> getLifetime() const { return lifetime; }

    MoveCommands move;

private:
    void onElementCleared(ClearListener::Kind kind, ElementGrid& grid, const ElementPtr& element,
                          ElementColor color) override;

    std::shared_ptr<const bool> lifetime = std::make_shared<const bool>(true);
};
