// Names a task that has just been completed: the line comes down from the screen's upper edge and goes again.
// It stands above everything, since many a task is completed in a window. Several follow one another.
#pragma once

struct TaskRow;

void showTaskDoneTip(const TaskRow& task);
