// The water on the board, below the pieces: what stands and what flows, the marks where it comes in and goes
// out, and the bubbles in it.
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

// How long the flowing water of the animation table takes. The rules time the water by it.
FlowDurations measureWaterFlow();

class BoardWater {
public:
    using Callback = std::function<void()>;

    explicit BoardWater(LevelView& board) : levelView(board) {}

    // Before this, the board has no water.
    void init(const StreamMarks& stream);
    // After a step back: these cells are wet, and no others.
    void reinit(const std::vector<GridPos>& wetGrids);

    bool hasWater(GridPos grid) const;
    void fillWater(GridPos grid);
    enum class EntryLook { MARKED, PLAIN };
    void fillWaterToEntries(const std::vector<GridPos>& entries, EntryLook look);
    // Water runs into the cell, and calls back when it has arrived; at once when there is some already.
    void fillWaterWithAnimation(const WaterEdge& edge, Callback done);
    // The cells run dry. Calls back when the last one has.
    void cutWaters(const std::vector<GridPos>& grids, const Callback& done);

    // The same water where it doesn't count, also off the board.
    void fakeFillWater(GridPos grid);
    void fakeFillWaterWithAnimcation(const WaterEdge& edge, Callback done);

    // Some cells of a flow get bubbles when the water arrives.
    void createWaterParticles(const std::vector<WaterStep>& path);

    // The whirlpool that leads to a reward map and out of it.
    void addRewardLevelSign(Vec2 position);

    // What a cannon has shot stays, until it shoots again or a step back takes the shot away.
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
    std::vector<Sprite*> waters; // by cell, row by row; none on a board without a stream
    std::vector<Bubbles> bubbles;
    std::vector<Shot> shots;
    Random chance; // the rules' chance must not depend on looks
};
