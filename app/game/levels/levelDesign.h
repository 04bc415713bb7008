// What a level looks like when it starts, and what steers its chances: the contents of one file of
// assets/res/levels. A design never changes once it is read; boards share it and copy what they change.
//
// Lists name the cells of the board only; a design that `readLevelDesign` hands out has passed every check.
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
    ElementColor color = ElementColor::NONE; // JEWEL: the colour that counts
    int hp = 0;                              // FENG_CHE: the number of blades that counts

    bool operator==(const GoalSpec&) const = default;
};

// How the colours of new jewels are drawn. The first colours of the sequence, as many as the whole part of
// the weight, come alike; the next one comes with the weight's fraction, and later ones never.
struct ColorDraw {
    std::vector<ElementColor> sequence;
    double initWeight = 0; // elements that stand on the board at the start
    double dropWeight = 0; // all later ones
};

// Makes a level easier for a player who fails it: weights by the player's difficulty, from 0 on.
struct LevelDifficulty {
    int expectedFailures = 0;
    std::vector<ElementColor> sequence;
    std::vector<double> initWeights;
    std::vector<double> dropWeights;
    // The record is unknown until the level has been built once in this run.
    bool afterFirstBuild = false;
};

struct CellDesign {
    std::vector<ElementSpec> elements; // in any order
    bool startsEmpty = false;          // the start fill puts no jewel here
};

// Handed out while the board holds fewer than `min` of its type; drawn by `weight` while it holds fewer than
// `max`.
struct SupplyOption {
    ElementSpec element;
    int min = 0;
    int max = 0;
    int weight = 0;
};

// Where new elements enter. Without options they are jewels of drawn colours.
struct SupplyPoint {
    GridPos pos;
    std::vector<ElementSpec> forced; // handed out first, once, in this order
    std::vector<SupplyOption> options;
};

// What falls out of `from` enters `to` from above.
struct GateDesign {
    GridPos from;
    GridPos to;
};

struct BeltDesign {
    std::vector<GridPos> cells; // in the order in which elements travel; the last passes on to the first
    // Only where the two ends don't touch: how elements enter the first cell and leave the last.
    std::optional<Direction> headMove;
    std::optional<Direction> tailMove;
};

// LANDSCAPE closes the lower side of the cell, PORTRAIT its right side.
struct RopeDesign {
    GridPos pos;
    DoorHeading heading = DoorHeading::LANDSCAPE;
};

struct BearDesign {
    GridPos pos; // top left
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
    int num = 0; // ADD_STEPS: how many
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
        int limitSteps = 0; // reached by this round
        int rewardSteps = 0;
    };

    std::vector<GridPos> entries;
    GridPos exit;
    int nextLevel = 0; // file id; 0 for none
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
    std::vector<std::string> drawing; // the rows as the file draws them
    std::vector<SupplyPoint> supply;  // row by row
    std::vector<GridPos> gather;      // row by row
    std::vector<GateDesign> gates;
    std::vector<BeltDesign> belts;
    std::vector<RopeDesign> ropes;
    std::vector<std::vector<BearDesign>> bearGroups; // one of them is drawn when the level starts
    std::vector<VineDesign> vines;
    std::map<int, std::vector<VineDesign>> newVines; // by the round at whose end they appear
    std::optional<StreamDesign> stream;

    std::vector<GiftSpec> gifts;
    std::map<std::string, std::vector<GiftSpec>> specialGifts; // by the `weightsID` of a box
    std::vector<GridPos> bossBlackList;                        // where no boss casts
    std::map<int, ForcedBomb> forcedBombs;                     // by round
    // How likely an egg or a satchel charge picks a jewel there; 100 in every other cell.
    std::vector<CellWeight> eggWeights;
    std::vector<CellWeight> satchelWeights;

    bool contains(GridPos pos) const {
        return pos.row >= 1 && pos.row <= rows && pos.column >= 1 && pos.column <= columns;
    }
    const CellDesign& cell(GridPos pos) const {
        return cells.at(static_cast<size_t>(pos.row - 1) * columns + pos.column - 1);
    }
};

// The draw for a player at this difficulty; without a difficulty, or where the design has no record, all
// colours of the level come alike.
ColorDraw colorDrawOf(const LevelDesign& design, std::optional<int> difficulty);
