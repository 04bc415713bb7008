// How likely a player wins a design. Whoever loses comes back to easier colours, so it depends on his
// difficulty.
#pragma once

#include "tools/levelPlayers/levelPlayers.h"

class WinOdds {
public:
    struct Step {
        int difficulty = 0;
        double chance = 0; // 0 to 1, until the next step
    };

    WinOdds() = default; // never
    // The steps rise from difficulty 0.
    explicit WinOdds(std::vector<Step> risingSteps) : steps(std::move(risingSteps)) {}
    // Somebody who wins as often as the mean of two players, whose steps are the same.
    static WinOdds between(const WinOdds& one, const WinOdds& other);

    const std::vector<Step>& getSteps() const { return steps; }
    double at(int difficulty) const;
    // The plays up to the first win, the won one included, when the first is played at difficulty 0. Nobody
    // plays more than MOST_PLAYS.
    double expectedPlays() const;

    static constexpr int MOST_PLAYS = 100;

private:
    std::vector<Step> steps;
};

// The difficulties from which on a design hands out other colours than before; always 0 first.
std::vector<int> findEasingSteps(const LevelDesign& design);

// Games with the seeds from 1 on, played side by side; the results come in the order of the seeds.
std::vector<PlayResult> playOften(PlayerKind player, const std::shared_ptr<const LevelDesign>& design,
                                  int difficulty, int plays, int threads);
