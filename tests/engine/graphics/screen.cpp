#include "tests/engine/graphics/screenTest.h"

namespace {

TEST_F(ScreenTest, DrawsInTheOrderOfTheStage) {
    Sprite* parent = square(*scene, RED, {1, 1}, 2);
    square(*parent, GREEN, {1, 0}, 2);                 // in front of its parent
    square(*parent, BLUE, {-1, 1}, 2, -1);             // behind it
    square(*scene, WHITE, {0, 0}, 1)->globalOrder = 1; // in front of all, though not added last
    square(*scene, GREEN, {0, 0}, 1);
    EXPECT_EQ(drawn(5, 4), "bb...\n"
                           "brgg.\n"
                           ".rgg.\n"
                           "w....\n");
}

} // namespace
