// Announces a completed task with a line that comes down from the upper edge of the screen. It lies above
// everything, since many tasks are completed in a window. Several lines are shown one after another.
#pragma once

struct TaskRow;

void showTaskDoneTip(const TaskRow& task);
