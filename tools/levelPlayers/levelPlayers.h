// Two simulated players, who play levels by the real rules without a screen. They show the makers of levels
// how hard a design is. The game itself never uses them.
#pragma once

#include "app/game/model/levelModel.h"

#include <memory>
#include <vector>

enum class PlayerKind {
    FOLLOWER, // taps the group that a hint would show, like a beginner
    PLANNER,  // tries every tap, and the next move after it, like an experienced player
};

struct PlayResult {
    bool isWon = false;
    int moves = 0;
    int stepsLeft = 0;          // after the last move
    int score = 0;              // for a win, includes the bonus for the remaining steps
    std::vector<int> goalsLeft; // for each goal, how many are missing; 0 or less when it was reached
};

// Plays one game. The same seed leads to the same game.
//
// On a map with water, both players try to reach the exit. The game ends there, or after `MAX_STREAM_MOVES`.
PlayResult playLevel(PlayerKind player, const std::shared_ptr<const LevelDesign>& design, int difficulty,
                     unsigned seed);

inline constexpr int MAX_STREAM_MOVES = 60;

// Chooses moves for a board that somebody else plays.
class Planner {
public:
    Planner(const LevelSetup& level, unsigned seed);
    ~Planner();

    // `followed` is the number of good taps for which the next move is tried as well.
    GridPos chooseTap(const LevelModel& model, size_t followed = 4);

private:
    class TrialBoard;

    bool isStream;
    std::unique_ptr<TrialBoard> trial;
};
