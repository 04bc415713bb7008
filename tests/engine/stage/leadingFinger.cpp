/*
 * Feeds scripted touches to LeadingFinger and adds up the distances that `move` returns. Only the
 * leading finger moves things, so the sum shows who led and when. Each case begins with a new
 * LeadingFinger, and the fingers are told apart by their numbers.
 */
#include "engine/stage/leadingFinger.h"

#include "tests/engine/engineTest.h"

namespace {

enum Deed { DOWN, GO, LIFT };
struct Event {
    Deed deed;
    int finger;
    // Most cases give only x. `LIFT` needs no place.
    Vec2 place = {};
};

TEST_F(EngineTest, TheFingerThatMovesLeads) {
    // A move that wins the lead isn't counted itself, or things would jump. In "and takes the lead
    // back", finger 1 brings 50, finger 2 takes over with its way to 90 and adds nothing, finger 1
    // regains the lead at 70, again for nothing, and its last step adds 10: 60 together.
    const struct {
        const char* what;
        std::vector<Event> events;
        // The sum keeps its sign: the first case goes 1 forward and 3 back, which makes -2. Way
        // across doesn't count, and it doesn't win the lead either, as the case with y = 90 shows.
        double moved; // how far things have gone
    } cases[] = {
        {"a single finger, from its first point on", {{DOWN, 1, {100}}, {GO, 1, {101}}, {GO, 1, {98}}}, -2},
        {"the ball of a thumb touches and rests",
         {{DOWN, 1, {0}}, {GO, 1, {20}}, {DOWN, 2, {300}}, {GO, 1, {40}}, {GO, 2, {304}}, {GO, 1, {60}}},
         60},
        {"it touches and lifts",
         {{DOWN, 1, {0}}, {GO, 1, {20}}, {DOWN, 2, {300}}, {LIFT, 2}, {GO, 1, {40}}},
         40},
        {"a second finger also moves, but less",
         {{DOWN, 1, {0}},
          {GO, 1, {20}},
          {DOWN, 2, {0}},
          {GO, 2, {8}},
          {GO, 1, {40}},
          {GO, 2, {16}},
          {GO, 1, {60}}},
         60},
        {"two go together",
         {{DOWN, 1, {0}},
          {GO, 1, {20}},
          {DOWN, 2, {0}},
          {GO, 2, {10}},
          {GO, 1, {30}},
          {GO, 2, {20}},
          {GO, 1, {40}},
          {GO, 2, {30}},
          {GO, 1, {50}}},
         50},
        {"before anybody has gone far, the newest leads",
         {{DOWN, 1, {0}}, {GO, 1, {3}}, {DOWN, 2, {0}}, {GO, 2, {5}}, {GO, 1, {6}}},
         8},
        {"the leader lifts while another is down",
         {{DOWN, 1, {0}},
          {GO, 1, {50}},
          {DOWN, 2, {0}},
          {LIFT, 1},
          {GO, 2, {11}},
          {GO, 2, {15}},
          {GO, 2, {25}}},
         60},
        {"the leader rests while another goes on",
         {{DOWN, 1, {0}},
          {GO, 1, {50}},
          {DOWN, 2, {0}},
          {GO, 2, {11}},
          {GO, 2, {15}},
          {GO, 2, {25}},
          {GO, 1, {52}}},
         60},
        {"and takes the lead back",
         {{DOWN, 1, {0}}, {GO, 1, {50}}, {DOWN, 2, {0}}, {GO, 2, {90}}, {GO, 1, {70}}, {GO, 1, {80}}},
         60},
        {"another one goes across",
         {{DOWN, 1, {0}}, {GO, 1, {50}}, {DOWN, 2, {0}}, {GO, 2, {20, 90}}, {GO, 2, {30, 90}}, {GO, 1, {60}}},
         60},
        {"a new one comes when the leader has gone",
         {{DOWN, 1, {0}}, {DOWN, 2, {0}}, {GO, 2, {50}}, {LIFT, 2}, {DOWN, 2, {0}}, {GO, 2, {5}}},
         55},
    };
    const TouchListening nobody;
    for (const auto& [what, events, moved] : cases) {
        LeadingFinger fingers(nobody);
        double reached = 0;
        for (const auto& [deed, finger, place] : events)
            if (deed == DOWN)
                fingers.begin(finger, place);
            else if (deed == GO)
                reached += fingers.move(finger, place);
            else
                fingers.end(finger);
        // All places are whole numbers, so the sums are exact and need no tolerance.
        EXPECT_EQ(reached, moved) << what;
    }
}

} // namespace
