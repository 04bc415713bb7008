/*
 * Drives Timers by hand through advance() and checks when callbacks run and which seconds they
 * get. The later tests stop, start and destroy timers from inside callbacks and from the
 * destructors of closures, while the timers are still at work.
 */
#include "engine/core/timers.h"

#include <gmock/gmock.h>

#include <memory>

using testing::DoubleNear;
using testing::ElementsAre;

namespace {

TEST(Timers, GiveTheSecondsSinceTheLastRun) {
    Timers timers;
    std::vector<double> everyFrame, everyHalfSecond;
    const Timer fast = timers.every(0, [&](double seconds) { everyFrame.push_back(seconds); });
    const Timer slow = timers.every(0.5, [&](double seconds) { everyHalfSecond.push_back(seconds); });
    for (const double seconds : {0.2, 0.2, 0.2, 0.4})
        timers.advance(seconds);
    EXPECT_THAT(everyFrame, ElementsAre(0.2, 0.2, 0.2, 0.4));
    // The surplus counts towards the next run: 0.2 three times passes 0.5 at 0.6, and the 0.1 left
    // over plus 0.4 is due again, yet the callback gets the 0.4 since its last run.
    EXPECT_THAT(everyHalfSecond, ElementsAre(DoubleNear(0.6, 1e-9), DoubleNear(0.4, 1e-9)));
}

TEST(Timers, MayBeStoppedStartedAndDestroyedInsideATick) {
    auto timers = std::make_unique<Timers>();
    std::string runs;
    Timer second;
    const Timer first = timers->every(0, [&](double) {
        runs += "a";
        second.stop();
        second.stop();
        timers->later(0, [&] {
            runs += "c";
            timers.reset();
        });
    });
    second = timers->every(0, [&](double) { runs += "b"; });
    timers->advance(0.1);
    // "b" was stopped before its turn in this same tick, and "c", started during the tick, waits
    // for the next one.
    EXPECT_EQ(runs, "a");
    timers->advance(0.1);
    EXPECT_EQ(runs, "aac");
    EXPECT_EQ(timers, nullptr);
}

// Starts a timer when a callback that holds it is destroyed, as the end of a window may do.
struct StartsAtItsEnd {
    StartsAtItsEnd(Timers& usedTimers, int& usedRuns) : timers(usedTimers), runs(usedRuns) {}
    ~StartsAtItsEnd() {
        for (int i = 0; i < 20; ++i)
            timers.later(0, [&runs = runs] { ++runs; });
    }
    Timers& timers;
    int& runs;
};

TEST(Timers, MayBeStartedWhileAClosureGoes) {
    // Declared before the timers, so it outlives them and the closures that still refer to it when
    // they are destroyed.
    int runs = 0;
    const auto start = [&](Timers& timers) {
        return timers.every(0, [end = std::make_shared<StartsAtItsEnd>(timers, runs)](double) {});
    };
    Timers timers;
    Timer stopped = start(timers);
    stopped.stop();
    timers.advance(0.1);
    timers.advance(0.1);
    EXPECT_EQ(runs, 20);
    const Timer alsoStopped = start(timers);
    timers.stopAll();
    timers.advance(0.1);
    EXPECT_EQ(runs, 40);
    const Timer last = start(timers); // must end together with the timers
}

} // namespace
