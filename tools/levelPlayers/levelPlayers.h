// Two players who try a level by the real rules, without a screen. They tell those who make levels how hard a
// design is; the game never uses them.
#pragma once

#include "app/game/model/levelModel.h"

#include <memory>
#include <vector>

enum class PlayerKind {
    FOLLOWER, // taps the group that the idle hint would show, as a beginner does
    PLANNER,  // tries every tap and looks a move further, as somebody with practice does
};

struct PlayResult {
    bool isWon = false;
    int moves = 0;
    int stepsLeft = 0;          // after the last move
    int score = 0;              // of a win: with the bonus for the steps left
    std::vector<int> goalsLeft; // by goal; 0 or less when it was met
};

// One game. The same seed gives the same game.
//
// In a stream map both go for the exit, and a game ends there or after `MAX_STREAM_MOVES`.
PlayResult playLevel(PlayerKind player, const std::shared_ptr<const LevelDesign>& design, int difficulty,
                     unsigned seed);

inline constexpr int MAX_STREAM_MOVES = 60;

// The planner's choice on a board that somebody else plays.
class Planner {
public:
    Planner(const LevelSetup& level, unsigned seed);
    ~Planner();

    // Follows that many of the best taps a move further.
    GridPos chooseTap(const LevelModel& model, size_t followed = 4);

private:
    class TrialBoard;

    bool isStream;
    std::unique_ptr<TrialBoard> trial;
};
