// The rules of one level. For a tap, the model computes everything up to the board at rest, and describes it
// to the view as a tree of commands.
//
// This class holds the state of the board, and answers questions about it. The rules themselves are functions
// in other files; begin with `roundEnd.cpp`. A copy of the model is an independent board, which is how a step
// back works.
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

// A level design, and what depends on the player.
struct LevelSetup {
    std::shared_ptr<const LevelDesign> design;
    std::optional<int> difficulty = std::nullopt; // the player's difficulty number for this level
    bool isRewardLevel = false;
    FlowDurations flowDurations = {};
};

struct LevelStats {
    int round = 1;
    int roundScore = 0; // points of the current move or item
    int totalScore = 0;
    std::vector<Goal> goals;
    bool clearGoals = false;  // this move has helped a goal
    int numNotClearGoals = 0; // how many moves in a row haven't helped any goal
    bool poisonGoalFail = false;
    bool hasVinesGrowTop = false;
    bool levelDead = false;
};

struct RewardRecord {
    ElementList colletedBoxes; // boxes that were opened
    int totalBoxes = 0;        // how many boxes there were at the start
    bool isStopOpenGiftBox = false;
};

// Where the bomb of a large group will be, and the group's other cells in which no box may leave one, too.
struct GeneratedBombInfo {
    GridPos grid;
    std::vector<GridPos> grids;
};

// The commands of the current move or item.
struct MoveCommands {
    std::shared_ptr<Sequence> rootSequence;
    std::shared_ptr<Parallax> rootParallax;
    // The clear of the group with its blasts, and whatever must follow these.
    std::shared_ptr<Sequence> clearSequence;
    std::shared_ptr<Parallax> otherClear;   // blasts caused by butterflies and firecrackers
    std::shared_ptr<Parallax> flowParallax; // flowing water
    std::shared_ptr<Parallax> beforeDrop;   // plays at the same time as the drop
    std::shared_ptr<Parallax> afterClear;
};

// Everything that a copy of the model contains.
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
    std::array<int, 9> numColors{}; // number of jewels, boxes and coloured snow of each colour
    int numTotalColor = 0;
    std::vector<int> numForceDrop; // for each supply point, how many of its forced elements it has given

    // By type, in the order in which they were added. Only for types that act after each round (see
    // `registerElement`).
    std::array<ElementList, ELEMENT_TYPE_COUNT> elementTables;
    ElementList allBombs; // bombs from the level design, from groups and from the player's items
    ElementList clearedButterflies;
    ElementList collectedGoods; // collected by the player's cart, or flying to it
    int numClearedPoisons = 0;  // since poison last had its turn
    bool hasRandomJewel = false;
    std::map<int, GridPos> jewelGrids; // by the jewel's id, its cell before the drop; bosses need this
    // Goods that are flying to the cart. Copies of the model share this number, since they share the view.
    std::shared_ptr<int> numFlyingGoods = std::make_shared<int>(0);

    ElementPtr generatedBomb; // kept until the end of the round
    std::optional<GeneratedBombInfo> generatedBombInfo;
};

class LevelModel final : public LevelState, private ClearRules {
public:
    explicit LevelModel(LevelControler& controler);
    LevelModel(const LevelModel& other);
    LevelModel& operator=(const LevelModel&) = delete;

    // Builds the board, and sends the first commands to the view.
    void init(const LevelSetup& level);

    // What a tap on this cell would do. The cell must be on the board.
    ClearTest testClear(GridPos grid) const;
    bool canClear(GridPos grid); // also tells the view when the tap does nothing
    void clear(GridPos grid);
    void stop() { isStop = true; }
    void resume() { isStop = false; }

    bool isValidGrid(GridPos grid) const { return grids.isValidGrid(grid); }
    const ElementGrid* getElementGrid(GridPos grid) const { return grids.find(grid); }
    const ElementList& getElements(GridPos grid) const;
    ElementPtr getTopElement(GridPos grid) const;
    bool isAirGrid(GridPos grid) const; // also true outside of the board
    bool isNullGrid(GridPos grid) const;
    bool isEmptyGrid(GridPos grid) const;
    int getMaxRow() const { return grids.getMaxRow(); }
    int getMaxColumn() const { return grids.getMaxColumn(); }
    std::vector<GridPos> getNotNullGrids() const;
    // From all layers, row by row. An element that covers several cells is listed once.
    ElementList getElementsByType(ElementType type) const;
    // How many cells a peapod here has to fall to a collection point; 9 when it can't get to one.
    int getDistanceToCollectionGrid(const BaseElement& element) const;
    int getNumOfBearCoveredGrids() const;
    void printGoals() const;

    int getTotalScore() const { return stats.totalScore; }
    int getStar() const;
    bool isGoalComplete() const;
    const Goal* getFallGoal() const;
    const Goal* getPoisonGoal() const;
    // The elements on the board that count for unfinished goals: for all of these goals, or for one chosen at
    // random.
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
    // Expires when the model is destroyed. Work that runs over several frames checks it.
    std::weak_ptr<const bool> getLifetime() const { return lifetime; }

    MoveCommands move;

private:
    void onElementCleared(ClearListener::Kind kind, ElementGrid& grid, const ElementPtr& element,
                          ElementColor color) override;

    std::shared_ptr<const bool> lifetime = std::make_shared<const bool>(true);
};
