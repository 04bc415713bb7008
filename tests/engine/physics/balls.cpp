/*
 * Runs the simulation of balls in a closed outline and checks what can be seen of it: places,
 * speeds and spin. The fixture fills a square of 100 by 100 with twelve balls, and `seconds`
 * advances them in steps of a sixtieth while it checks that none has left the square.
 */
#include "engine/physics/balls.h"

#include <gtest/gtest.h>

namespace {

class BallsTest : public testing::Test {
protected:
    BallsTest() {
        // Four columns and three rows: ball 5 stands at 20 + 1 * 20 = 40 both across and up.
        // Neighbours are 20 apart, two radii, so they touch but don't overlap.
        for (int i = 0; i < 12; ++i)
            balls.add({20.0 + i % 4 * 20, 20.0 + i / 4 * 20}, 10);
    }

    void seconds(double time) {
        for (int i = 0; i < time * 60; ++i) {
            balls.advance(1.0 / 60);
            for (const Ball& ball : balls.all()) {
                ASSERT_TRUE(Rect({0, 0, 100, 100}).contains(ball.place));
                fastest = std::max(fastest, ball.velocity.length());
            }
        }
    }
    Vec2 middle() const {
        Vec2 sum;
        for (const Ball& ball : balls.all())
            sum += ball.place;
        return sum * (1.0 / static_cast<double>(balls.all().size()));
    }

    Balls balls{{{0, 0}, {100, 0}, {100, 100}, {0, 100}}, {0, -441}};
    double fastest = 0; // the highest speed since this was last set to 0
};

TEST_F(BallsTest, AHeapComesToRestWithoutSinkingIntoItself) {
    seconds(4);
    const Vec2 resting = middle();
    seconds(1);
    // The comparison is exact: a heap that still trembles a little would fail.
    EXPECT_EQ(middle(), resting);
    // Touching balls are 20 apart; they may sink into each other by less than 1.
    for (const Ball& one : balls.all())
        for (const Ball& other : balls.all())
            if (&one != &other)
                EXPECT_GT((one.place - other.place).length(), 19);
}

TEST_F(BallsTest, FallTowardsTheSideThatIsDown) {
    const Vec2 sides[] = {{-1, 0}, {0, 1}, {1, 0}, {0, -1}};
    for (const Vec2 side : sides) {
        balls.setGravity(side * 441);
        seconds(2);
        const Vec2 way = middle() - Vec2{50, 50};
        // The product measures how far the middle has gone towards `side`. For the left side, a
        // middle at x = 35 gives -15 * -1 = 15.
        EXPECT_GT(way.x * side.x + way.y * side.y, 10);
    }
}

TEST_F(BallsTest, NoPushDrivesThemOutOrBeyondTheTopSpeed) {
    for (int i = 0; i < 50; ++i) {
        // The signs change with different periods, so the pushes go into all four diagonal
        // directions.
        for (size_t ball = 0; ball < balls.all().size(); ++ball)
            balls.push(ball, {i % 2 ? 9000.0 : -9000.0, i % 3 ? 9000.0 : -9000.0});
        seconds(0.1);
    }
    fastest = 0;
    seconds(0.5);
    EXPECT_LE(fastest, 2 * Balls::TOP_SPEED); // a hit may add up the speeds of two balls for a moment
}

TEST(Ball, RollsInsteadOfSliding) {
    Balls balls({{0, 0}, {1000, 0}, {1000, 100}, {0, 100}}, {0, -441});
    balls.add({50, 10}, 10);
    balls.push(0, {90, 0});
    for (int i = 0; i < 60; ++i)
        balls.advance(1.0 / 60);
    const Ball& ball = balls.all()[0];
    EXPECT_NEAR(ball.velocity.x, 60, 1); // a third of the speed has become spin
    EXPECT_NEAR(ball.spin, -60, 1);      // the ball rolls: where it touches the ground, it doesn't move
    // Rolling 60 units on a radius of 10 makes 6 radians, about 344 degrees. The ball turns less
    // while it still slides.
    EXPECT_GT(ball.rotation, 180);
}

} // namespace
