// How likely a player wins a design. After a loss, the level becomes easier, so the chance depends on the
// player's difficulty number.
#pragma once

#include "tools/levelPlayers/levelPlayers.h"

class WinOdds {
public:
    struct Step {
        int difficulty = 0;
        double chance = 0; // from 0 to 1; valid until the next step
    };

    WinOdds() = default; // for a design that is never won
    // The steps must be sorted, and begin with difficulty 0.
    explicit WinOdds(std::vector<Step> risingSteps) : steps(std::move(risingSteps)) {}
    // The average of two players. Both must have the same steps.
    static WinOdds between(const WinOdds& one, const WinOdds& other);

    const std::vector<Step>& getSteps() const { return steps; }
    double at(int difficulty) const;
    // How many plays it takes on average to win, including the won one, when the first one has difficulty 0.
    // After MOST_PLAYS, the player gives up.
    double expectedPlays() const;

    static constexpr int MOST_PLAYS = 100;

private:
    std::vector<Step> steps;
};

// The difficulty numbers at which the design begins to give other colours. The first is always 0.
std::vector<int> findEasingSteps(const LevelDesign& design);

// Plays games with this seed, the next one and so on, several at the same time. The results are in the order
// of the seeds.
std::vector<PlayResult> playOften(PlayerKind player, const std::shared_ptr<const LevelDesign>& design,
                                  int difficulty, int plays, int threads, unsigned firstSeed = 1);
