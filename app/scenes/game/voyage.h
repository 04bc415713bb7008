// What an infinite run shows besides its board: the ship's wheel with the steps left, the boat that sails
// from map to map, the water between them, and on a reward map the rounds left and the octopus that catches
// boxes.
#pragma once

#include "app/game/define/commands/waterCommands.h"
#include "app/game/define/gridPos.h"
#include "engine/layout/clipPlayer.h"
#include "engine/stage/node.h"

#include <functional>
#include <memory>
#include <vector>

class LevelBoard;
class LevelDisplay;
struct LevelDesign;

// The design of a map. Null when it is missing or faulty, or no water leads through it; the log says why.
std::shared_ptr<const LevelDesign> readMap(int designId);

// The water's way from a map's exit to the entry of the next one, whose rows go on below those of the first.
struct ExtraPath {
    std::vector<GridPos> grids; // that the boat sails
    std::vector<WaterEdge> edges;
};
// `seconds` is what the water takes for a cell.
ExtraPath calculateExtraPath(GridPos exit, GridPos nextEntry, double seconds);

class Voyage {
public:
    // Rows from the top of a map to the top of the next one.
    static constexpr int ROWS_BETWEEN_MAPS = 15;

    explicit Voyage(LevelDisplay& levelDisplay);

    void begin(); // a new run
    void showLevelNo(int levelNo);
    Node& boat() const { return *boatNode; }

    // ---- Reward maps ----
    void showRewardLevelUi();
    void updateRewardLevelUi(int rounds, size_t boxes);
    void hideRewardLevelUi();
    void rudderThaws();
    Vec2 boxPlace() const; // of the box beside their number, in the display
    // A box flies to the octopus, which catches it.
    void collecteGiftBox(const NodePtr& box, Vec2 source, std::function<void()> caught);

private:
    void turnRudder();

    LevelDisplay& display;
    ClipPlayer rudderTimeline;
    ClipPlayer octopusTimeline;
    NodePtr boatNode;
    bool showing = false; // the reward map's panel
};

// The whirlpools that lead to reward maps and out of them.
void addRewardLevelSignToEntry(LevelBoard& level);
void addRewardLevelSignToExit(LevelBoard& level);
