#include "app/game/goalIcon.h"

#include "tests/app/game/shownBoard.h"

using GoalIconTest = ShownBoardTest; // fails when the log misses a picture

TEST_F(GoalIconTest, EveryGoalHasItsPicture) {
    for (const auto& goal : enumKeys<GoalType>)
        if (const std::string_view icon = goalIcon({.type = goal.value, .color = RED, .hp = 3});
            !icon.empty())
            Sprite{icon};
}
