/*
 * Describes the chance to win as a list of steps over the difficulty number, and provides the
 * games to measure it. findEasingSteps tells which difficulties differ in their colours, and
 * playOften plays many games at one difficulty on several threads. Averages and expected plays
 * both look chances up through at.
 */
#include "tools/levelPlayers/winOdds.h"

#include <algorithm>
#include <atomic>
#include <future>

WinOdds WinOdds::between(const WinOdds& one, const WinOdds& other) {
    std::vector<Step> steps = one.steps;
    for (Step& step : steps)
        step.chance = (step.chance + other.at(step.difficulty)) / 2;
    return WinOdds(std::move(steps));
}

// The last step that isn't above the difficulty counts, which is why the steps must be sorted.
// With 0.2 from 0 and 0.5 from 3, difficulty 2 gives 0.2 and 7 gives 0.5. Without steps the chance
// is 0.
double WinOdds::at(int difficulty) const {
    double chance = 0;
    for (const Step& step : steps)
        if (step.difficulty <= difficulty)
            chance = step.chance;
    return chance;
}

double WinOdds::expectedPlays() const {
    double plays = 0;
    double stillLost = 1; // the chance that all earlier plays were lost
    for (int play = 0; play < MOST_PLAYS; ++play) {
        // Each play adds the chance that it is needed at all. A constant chance of 0.5 gives 1 +
        // 0.5 + 0.25 and so on, about 2; a chance of 0 gives MOST_PLAYS.
        plays += stillLost;
        stillLost *= 1 - at(play);
    }
    return plays;
}

std::vector<int> findEasingSteps(const LevelDesign& design) {
    std::vector<int> steps{0};
    if (!design.difficulty)
        return steps;
    // The longer list sets the range, so that a change in either one is found.
    const size_t weights =
        std::max(design.difficulty->initWeights.size(), design.difficulty->dropWeights.size());
    for (int difficulty = 1; difficulty < static_cast<int>(weights); ++difficulty) {
        const ColorDraw before = colorDrawOf(design, difficulty - 1);
        const ColorDraw now = colorDrawOf(design, difficulty);
        if (now.initWeight != before.initWeight || now.dropWeight != before.dropWeight)
            steps.push_back(difficulty);
    }
    return steps;
}

std::vector<PlayResult> playOften(PlayerKind player, const std::shared_ptr<const LevelDesign>& design,
                                  int difficulty, int plays, int threads, unsigned firstSeed) {
    std::vector<PlayResult> results(static_cast<size_t>(plays));
    std::atomic<size_t> next = 0;
    const auto work = [&] {
        // Each thread draws a fresh index and writes only to that slot, so the results need no
        // lock and stay in the order of the seeds.
        for (size_t play = next++; play < results.size(); play = next++)
            results[play] = playLevel(player, design, difficulty, firstSeed + static_cast<unsigned>(play));
    };
    std::vector<std::future<void>> workers;
    // Starts at 1 because the calling thread works too: three threads mean two workers.
    for (int thread = 1; thread < threads; ++thread)
        workers.push_back(std::async(std::launch::async, work));
    work();
    // Waits for the workers, which use local variables by reference, and rethrows what a worker
    // has thrown.
    for (std::future<void>& worker : workers)
        worker.get();
    return results;
}
