#include "engine/core/timers.h"

#include <gmock/gmock.h>

#include <memory>

using testing::DoubleNear;
using testing::ElementsAre;

namespace {

TEST(Timers, GiveTheSecondsSinceTheLastRun) {
    Timers timers;
    std::vector<double> everyFrame, everyHalfSecond;
    timers.every(
        0, [&](double seconds) { everyFrame.push_back(seconds); });
    timers.every(0.5, [&](double seconds) { everyHalfSecond.push_back(seconds); });
    for (const double seconds : {0.2, 0.2, 0.2, 0.4})
        timers.advance(seconds);
    EXPECT_THAT(everyFrame, ElementsAre(0.2, 0.2, 0.2, 0.4));
    EXPECT_THAT(everyHalfSecond, ElementsAre(DoubleNear(0.6, 1e-9), DoubleNear(0.4, 1e-9)));
}

TEST(Timers, MayBeStoppedStartedAndDestroyedInsideATick) {
    auto timers = std::make_unique<Timers>();
    std::string runs;
    Timer second;
    timers->every(
        0,
        [&](double) {
            runs += "a";
            second.stop();
            second.stop();
            timers->after(
                0,
                [&] {
                    runs += "c";
                    timers.reset();
                });
        });
    second = timers->every(0, [&](double) { runs += "b"; });
    timers->advance(0.1);
    EXPECT_EQ(runs, "a");
    timers->advance(0.1);
    EXPECT_EQ(runs, "aac");
    EXPECT_EQ(timers, nullptr);
}

} // namespace
