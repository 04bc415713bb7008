// Names a task that has just been completed: the line comes down from the screen's upper edge and goes again.
#pragma once

class Node;
struct TaskRow;

void showTaskDoneTip(Node& display, const TaskRow& task);
