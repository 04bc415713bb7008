/*
 * Asks for three tips at once and checks that they take turns: those that wait are already
 * children of the scene, but only one is within its height.
 */
#include "app/ui/task/taskDoneTip.h"

#include "app/config/taskConfig.h"
#include "tests/app/ui/windowTest.h"

namespace {

TEST_F(WindowTest, TasksCompletedAtOnceAreNamedOneAfterTheOther) {
    for (const int taskId : {1001, 1002, 1003})
        showTaskDoneTip(*taskConfig().getRow(taskId));
    const auto onScreen = [this] {
        return std::ranges::count_if(root().children(), [](const NodePtr& tip) {
            return part(*tip, "layer").worldPosition().y < Scene::SIZE.height;
        });
    };
    // A turn lasts 2.9 seconds here, and the count falls from 3 to 0.
    for (int shown = 0; shown < 3; ++shown) {
        EXPECT_EQ(root().children().size(), 3 - shown);
        seconds(1.5);
        EXPECT_EQ(onScreen(), 1);
        seconds(1.4);
    }
    EXPECT_TRUE(root().children().empty());
}

} // namespace
