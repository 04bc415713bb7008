#include "app/game/goalIcon.h"

#include "tests/app/game/shownBoard.h"

#include <map>

using GoalIconTest = ShownBoardTest; // fails when the log misses a picture

// Above the board, nothing else tells the player what to collect.
TEST_F(GoalIconTest, EveryGoalHasAPictureOfItsOwn) {
    using enum GoalType;
    std::vector<std::pair<std::string, GoalSpec>> goals;
    for (const auto& [type, name] : enumKeys<GoalType>) // RANDOM_JEWEL and INFINITE are never shown
        if (type != JEWEL && type != FENG_CHE && type != RANDOM_JEWEL && type != INFINITE)
            goals.push_back({std::string(name), {.type = type}});
    for (const ElementColor color : {RED, GREEN, BLUE, YELLOW, PURPLE, PINK})
        goals.push_back({std::string(keyOf(color)) + " JEWEL", {.type = JEWEL, .color = color}});
    for (const int blades : {3, 4, 5})
        goals.push_back(
            {"FENG_CHE with " + std::to_string(blades) + " blades", {.type = FENG_CHE, .hp = blades}});

    std::map<std::string_view, std::string> owners; // by picture
    for (const auto& [name, goal] : goals) {
        const std::string_view icon = goalIcon(goal);
        EXPECT_FALSE(icon.empty()) << name << " has none";
        const auto& [owner, isNew] = owners.emplace(icon, name);
        EXPECT_TRUE(isNew) << name << " looks like " << owner->second;
        Sprite{icon};
    }
}
