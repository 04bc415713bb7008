// The contents of one file of assets/res/levels: what a level looks like at the start, and what controls its
// random events. A design never changes after it was read. Boards share it, and copy the parts that they
// change.
//
// All lists name only cells on the board, since `readLevelDesign` checks every design.
#pragma once

#include "app/game/define/direction.h"
#include "app/game/define/elementColor.h"
#include "app/game/define/elementSpec.h"
#include "app/game/define/giftType.h"
#include "app/game/define/goalType.h"
#include "app/game/define/gridPos.h"

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

struct GoalSpec {
    GoalType type = GoalType::SCORE;
    int num = 0;
    ElementColor color = ElementColor::NONE; // JEWEL: only jewels of this colour count
    int hp = 0;                              // FENG_CHE: only windmills with this many blades count

    bool operator==(const GoalSpec&) const = default;
};

// How the colours of new jewels are drawn. With a weight of 3.7, the first three colours of the sequence are
// equally likely, the fourth one comes 0.7 times as often, and all others never.
struct ColorDraw {
    std::vector<ElementColor> sequence;
    double initWeight = 0; // for elements that are on the board at the start
    double dropWeight = 0; // for all later elements
};

// Makes a level easier for players who fail it. The weights are listed by the player's difficulty number,
// from 0 on.
struct LevelDifficulty {
    int expectedFailures = 0;
    std::vector<ElementColor> sequence;
    std::vector<double> initWeights;
    std::vector<double> dropWeights;
};

struct CellDesign {
    std::vector<ElementSpec> elements; // in any order
    bool startsEmpty = false;          // the cell gets no jewel at the start
};

// A kind of element that a supply point can give. It is given as long as the board has fewer than `min` of
// its type. As long as there are fewer than `max`, it can be drawn by its `weight`.
struct SupplyOption {
    ElementSpec element;
    int min = 0;
    int max = 0;
    int weight = 0;
};

// Where new elements enter the board. Without options, they are jewels of random colours.
struct SupplyPoint {
    GridPos pos;
    std::vector<ElementSpec> forced; // given first, once and in this order
    std::vector<SupplyOption> options;
};

// Whatever falls out of the cell `from` enters the cell `to` from above.
struct GateDesign {
    GridPos from;
    GridPos to;
};

struct BeltDesign {
    // In the order in which elements travel; from the last cell they go to the first.
    std::vector<GridPos> cells;
    // Only needed when the two ends don't touch: the directions in which elements enter the first cell and
    // leave the last.
    std::optional<Direction> headMove;
    std::optional<Direction> tailMove;
};

// LANDSCAPE closes the lower side of the cell, and PORTRAIT its right side.
struct RopeDesign {
    GridPos pos;
    DoorHeading heading = DoorHeading::LANDSCAPE;
};

struct BearDesign {
    GridPos pos; // the upper left cell
    int number = 1;
    DoorHeading heading = DoorHeading::PORTRAIT;
    int hp = 1;
};

struct VineDesign {
    GridPos root; // may lie one row below the board
    int length = 1;
};

struct GiftSpec {
    GiftType type = GiftType::NONE;
    int weight = 0;
    int num = 0; // ADD_STEPS: number of steps
};

struct ForcedBomb {
    ElementType type = ElementType::COLUMN_BOMB;
    GridPos pos{1, 1};
};

struct CellWeight {
    GridPos pos;
    int weight = 100;
};

struct StreamDesign {
    struct SpecialReward {
        int limitSteps = 0; // for players who win by this round
        int rewardSteps = 0;
    };

    std::vector<GridPos> entries;
    GridPos exit;
    int nextLevel = 0; // id of the next design; 0 for none
    int rewardSteps = 0;
    std::optional<SpecialReward> special;
};

struct LevelDesign {
    int id = 0;
    int rows = 9;
    int columns = 9;
    int steps = 0;
    std::array<int, 3> stars{};
    std::vector<GoalSpec> goals;
    std::vector<ElementColor> colors;
    std::optional<LevelDifficulty> difficulty;

    std::vector<CellDesign> cells;    // row by row
    std::vector<std::string> drawing; // the rows as they are drawn in the file
    std::vector<SupplyPoint> supply;  // row by row
    std::vector<GridPos> gather;      // row by row
    std::vector<GateDesign> gates;
    std::vector<BeltDesign> belts;
    std::vector<RopeDesign> ropes;
    std::vector<std::vector<BearDesign>> bearGroups; // one of the groups is drawn when the level starts
    std::vector<VineDesign> vines;
    // Vines that appear later, by the round after which they do.
    std::map<int, std::vector<VineDesign>> newVines;
    std::optional<StreamDesign> stream;

    std::vector<GiftSpec> gifts;
    // For boxes that name one of these lists in their `weightsID`.
    std::map<std::string, std::vector<GiftSpec>> specialGifts;
    std::vector<GridPos> bossBlackList;    // cells onto which no boss throws anything
    std::map<int, ForcedBomb> forcedBombs; // by round
    // How likely an egg or a satchel charge chooses the jewel in this cell. The weight of all other cells is
    // 100.
    std::vector<CellWeight> eggWeights;
    std::vector<CellWeight> satchelWeights;

    bool contains(GridPos pos) const {
        return pos.row >= 1 && pos.row <= rows && pos.column >= 1 && pos.column <= columns;
    }
    const CellDesign& cell(GridPos pos) const {
        return cells.at(static_cast<size_t>(pos.row - 1) * columns + pos.column - 1);
    }
};

// How to draw colours for a player with this difficulty number. Without a number or a difficulty record, all
// colours of the level are equally likely.
ColorDraw colorDrawOf(const LevelDesign& design, std::optional<int> difficulty);
