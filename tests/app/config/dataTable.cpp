
#include "app/models/models.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

// A misspelt key or item in a table doesn't stop the game. Only the log tells of it.
TEST_F(GameTest, TheTablesReadAtTheStartHaveNoFaults) {
    models().initFromDisk(""); // the shop reads its table for a player
    bootloader().rereadAssets();
    EXPECT_THAT(logLines, testing::Not(testing::Contains(testing::HasSubstr(".json:"))));
}
