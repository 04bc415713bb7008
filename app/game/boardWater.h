// The water on the board, below the pieces: standing and flowing water, the marks where it enters and leaves,
// and bubbles.
#pragma once

#include "app/game/define/commands/boardCommands.h"
#include "app/game/define/commands/waterCommands.h"
#include "app/game/model/waterState.h"
#include "base/geometry.h"
#include "base/random.h"

#include <functional>
#include <vector>

class LevelView;
class Node;
class Sprite;

// How long the animations of flowing water take. The rules use these times for the water.
FlowDurations measureWaterFlow();

class BoardWater {
public:
    using Callback = std::function<void()>;

    explicit BoardWater(LevelView& board) : levelView(board) {}

    // Must be called first on a board with a stream.
    void init(const StreamMarks& stream);
    // Used for a step back: afterwards exactly these cells hold water.
    void reinit(const std::vector<GridPos>& wetGrids);

    bool hasWater(GridPos grid) const;
    void fillWater(GridPos grid);
    enum class EntryLook { MARKED, PLAIN };
    void fillWaterToEntries(const std::vector<GridPos>& entries, EntryLook look);
    // Lets water run into the cell, and calls back when it has arrived. If the cell already holds water, it
    // calls back at once.
    void fillWaterWithAnimation(const WaterEdge& edge, Callback done);
    // Some flows wait for something else on the board. A cell that runs dry meanwhile doesn't stay wet when
    // their water comes. Each wait must end.
    void beginWait() { ++waitingFlows; }
    void endWait();
    // Lets the cells run dry, and calls back when the last one is dry.
    void cutWaters(const std::vector<GridPos>& grids, const Callback& done);

    // Shows water that isn't part of the rules' stream. It may also be outside of the board.
    void fakeFillWater(GridPos grid);
    void fakeFillWaterWithAnimcation(const WaterEdge& edge, Callback done);
    // Shows such water for a moment only: it runs dry at once.
    void runDry(GridPos grid);

    // Adds bubbles to some cells of a flow when the water arrives.
    void createWaterParticles(const std::vector<WaterStep>& path);

    // Shows the whirlpool that leads to a reward map, or out of it.
    void addRewardLevelSign(Vec2 position);

    // Keeps the water that a cannon has shot, until the cannon shoots again or a step back undoes the shot.
    void addShot(GridPos cannon, Node& water) { shots.push_back({cannon, &water}); }
    void removeShot(GridPos cannon);

private:
    struct Bubbles {
        GridPos grids[2];
        Node* view;
    };
    struct Shot {
        GridPos cannon;
        Node* water;
    };

    size_t indexOf(GridPos grid) const;
    Sprite* flow(const WaterEdge& edge, Callback done);
    Sprite* addStill(Vec2 position);
    void addMark(std::string_view animation, GridPos grid, double above);
    bool hasBubbles(GridPos grid) const;
    void removeWaterParticles(GridPos grid);

    LevelView& levelView;
    std::vector<Sprite*> waters; // by cell, row by row; empty on a board without a stream
    int waitingFlows = 0;
    std::vector<GridPos> driedEarly; // while a flow was waiting
    std::vector<Bubbles> bubbles;
    std::vector<Shot> shots;
    Random chance; // random numbers of its own, since those of the rules must not depend on what is drawn
};
