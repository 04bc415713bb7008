// What an infinite run shows besides the board: the ship's wheel with the steps left, the boat that sails
// from map to map, and the water between them. On a reward map also the rounds left, and the octopus that
// catches the boxes.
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
class Sprite;
struct LevelDesign;

// Reads the design of a map. Null when it is missing or faulty, or has no stream of water; the log says why.
std::shared_ptr<const LevelDesign> readMap(int designId);

// The water's way from a map's exit to the entry of the next map. The rows are counted on from those of the
// first map.
struct ExtraPath {
    std::vector<GridPos> grids; // the cells through which the boat sails
    std::vector<WaterEdge> edges;
};
// `seconds` is the time that the water takes for one cell.
ExtraPath calculateExtraPath(GridPos exit, GridPos nextEntry, double seconds);

class Voyage {
public:
    // Rows from the top of a map to the top of the next one.
    static constexpr int ROWS_BETWEEN_MAPS = 15;

    explicit Voyage(LevelDisplay& levelDisplay);

    void begin(); // for a new run
    void showLevelNo(int levelNo);
    Node& boat() const { return *boatNode; }

    // ---- Reward maps ----
    void showRewardLevelUi();
    void updateRewardLevelUi(int rounds, size_t boxes);
    // The boxes from the rounds before count now at the latest. While some of them are on their way to the
    // octopus, that waits until they are caught.
    void beginRewardRound(int rounds, size_t boxes);
    // Whether boxes are on their way to the octopus, or in its arms.
    bool isCatching() const { return numFlyingBoxes > 0 || octopusTimeline.isPlaying(); }
    void hideRewardLevelUi();
    void rudderThaws();
    Vec2 boxPlace() const; // the box beside the number of boxes, in the display
    // Lets a box fly to the octopus, which catches it.
    void collecteGiftBox(const std::shared_ptr<Sprite>& box, Vec2 source,
                         const std::function<void()>& caught);

private:
    void turnRudder();

    LevelDisplay& display;
    ClipPlayer rudderTimeline;
    ClipPlayer octopusTimeline;
    NodePtr boatNode;
    int numFlyingBoxes = 0;
    bool showing = false; // whether the panel of a reward map is shown
};

// Adds the whirlpool through which the boat comes to a reward map, or leaves a map for one.
void addRewardLevelSignToEntry(LevelBoard& level);
void addRewardLevelSignToExit(LevelBoard& level);
